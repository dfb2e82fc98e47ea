// Reading the record of a moving thing from a saved game, in which any number may be wrong.
#pragma once

#include <span>
#include <vector>

#include "game/engine/scene.h"
#include "game/formats/kiff.h"
#include "game/world/tiles.h"

namespace tarmavox {

// All chunks with that id, in their order.
std::vector<std::span<std::byte const>> ChunksOf(KIFF const& saved, Tag id);

// A record is read straight through, and refused as a whole when it is short or a field is out of range.
class SavedFields {
public:
    explicit SavedFields(std::span<std::byte const> chunk) : in_(chunk) {}

    void Skip(std::size_t bytes) { in_.Skip(bytes); }
    bool Flag() { return in_.U8() != 0; }
    int Number() { return in_.I32Le(); }
    int Number(int least, int most);
    // Times and lengths aren't refused, but brought into their range.
    Fixed Amount(Fixed least, Fixed most) { return Clamp(Raw(), least, most); }
    Fixed Speed() { return Amount(0_fx, 1000_fx); }
    Vector3 Position() { return {Raw(), Raw(), Raw()}; }
    // No longer than one unit along any axis.
    Vector3 Direction();
    // Of the hundred bytes of an item only its position and its turn count.
    void Pose(CellItem& item);
    // A tile of the whole world, not only of the city.
    Tile WorldTile() { return {Number(0, 255), Number(0, 255)}; }

    void Require(bool sound) { sound_ = sound_ && sound; }
    bool Ok() const { return sound_ && in_.Ok(); }

private:
    Fixed Raw() { return Fixed::FromRaw(in_.I32Le()); }

    ByteReader in_;
    bool sound_ = true;
};

}  // namespace tarmavox
