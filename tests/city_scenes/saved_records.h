// Records of a saved game, written field by field at their offsets.
#pragma once

#include <cstring>
#include <initializer_list>

#include "game/formats/kiff.h"
#include "game/world/tiles.h"

namespace tarmavox {

// A record is a zeroed buffer of fixed size. Each setter writes through at(), so an offset past
// the end throws instead of growing the record, and returns the record so that calls can be
// chained.
struct SavedRecord {
    Bytes bytes;

    explicit SavedRecord(std::size_t size) : bytes(size) {}
    SavedRecord& Flag(std::size_t at) {
        bytes.at(at) = std::byte{1};
        return *this;
    }
    SavedRecord& Put(std::size_t at, std::int32_t word) {
        // Writes the lowest byte first: 258 becomes 2, 1, 0, 0.
        for (std::size_t i = 0; i < 4; ++i) bytes.at(at + i) = static_cast<std::byte>(word >> 8 * i);
        return *this;
    }
    SavedRecord& Put(std::size_t at, Fixed number) { return Put(at, number.Raw()); }
    SavedRecord& Put(std::size_t at, Tile tile) { return Put(at, tile.x).Put(at + 4, tile.y); }
    SavedRecord& Put(std::size_t at, Vector3 const& v) {
        return Put(at, v.x).Put(at + 4, v.y).Put(at + 8, v.z);
    }
    // An upright item.
    SavedRecord& Item(std::size_t at, Vector3 const& position) {
        // The ones land at 36, 56, 76 and 96 past the item's start, the diagonal of a 4 by 4
        // matrix of words; the position fills the 12 bytes before it.
        for (std::size_t diagonal = 0; diagonal < 4; ++diagonal) Put(at + 36 + 20 * diagonal, 1_fx);
        return Put(at + 24, position);
    }
};

struct SavedChunks {
    Tag id;
    SavedRecord record;
    int count = 1;
};

inline KIFF SavedGame(std::initializer_list<SavedChunks> chunks) {
    KiffWriter writer({"HVRN"_tag, "GAME"_tag, 1});
    for (SavedChunks const& chunk : chunks)
        for (int i = 0; i < chunk.count; ++i) writer.Add(chunk.id, chunk.record.bytes);
    return *KIFF::FromBytes(writer.Finish());
}

}  // namespace tarmavox
