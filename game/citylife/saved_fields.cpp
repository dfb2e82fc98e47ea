/*
 * Picks chunks out of a saved game and reads checked values from a record. A value out of range is
 * still returned, but it clears a flag that no later field can set again, so a caller may read on
 * and ask Ok() once before using anything.
 */
#include "game/citylife/saved_fields.h"

namespace tarmavox {

std::vector<std::span<std::byte const>> ChunksOf(KIFF const& saved, Tag id) {
    std::vector<std::span<std::byte const>> found;
    for (KiffChunk const& chunk : saved.Chunks())
        if (chunk.id == id) found.push_back(chunk.data);
    return found;
}

int SavedFields::Number(int least, int most) {
    int const number = Number();
    Require(number >= least && number <= most);
    return number;
}

Vector3 SavedFields::Direction() {
    Vector3 const direction = Position();
    for (Fixed const part : {direction.x, direction.y, direction.z})
        Require(part > -1.1_fx && part < 1.1_fx);  // rounding adds up in what has often turned
    return direction;
}

void SavedFields::Pose(CellItem& item) {
    // The steps add up to the item's hundred bytes: 24 skipped, 12 of position, three rows of 12
    // and 4, and 16 skipped. The matrix keeps its fourth row and column from the identity.
    Skip(24);
    item.position = Position();
    Matrix4& turn = item.orientation = Matrix4::Identity();
    for (int row = 0; row < 3; ++row) {
        Vector3 const axis = Direction();
        turn.m[row][0] = axis.x, turn.m[row][1] = axis.y, turn.m[row][2] = axis.z;
        Skip(4);
    }
    Skip(16);
}

}  // namespace tarmavox
