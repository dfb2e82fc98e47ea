// A saved record's layout is written down once, as a function template; these two make it read and write.
// All is little-endian. Numbers, flags and enums take four bytes, a tile two.
#pragma once

#include <array>

#include "game/base/bytes.h"
#include "game/base/vector.h"
#include "game/formats/city_tile.h"

namespace tarmavox {

class FieldReader {
public:
    explicit FieldReader(std::span<std::byte const> record) : in_(record) {}

    // Fields in a row. Offsets only grow.
    template <class... Fields>
    void At(std::size_t offset, Fields&... fields) {
        in_.Skip(offset - in_.Position());
        (Read(fields), ...);
    }
    bool Ok() const { return in_.Ok(); }

private:
    template <class Word>
    void Read(Word& word) {
        word = static_cast<Word>(in_.I32Le());
    }
    void Read(std::uint8_t& byte) { byte = in_.U8(); }
    void Read(Fixed& number) { number = Fixed::FromRaw(in_.I32Le()); }
    void Read(Vector3& vector) { Read(vector.x), Read(vector.y), Read(vector.z); }
    void Read(Tile& tile) { tile = {in_.U8(), in_.U8()}; }
    template <class Field, std::size_t kCount>
    void Read(std::array<Field, kCount>& fields) {
        for (Field& field : fields) Read(field);
    }

    ByteReader in_;
};

class FieldWriter {
public:
    template <class... Fields>
    void At(std::size_t offset, Fields const&... fields) {
        out_.Zeros(offset - out_.Size());
        (Write(fields), ...);
    }
    Bytes Release() { return out_.Release(); }

private:
    template <class Word>
    void Write(Word word) {
        out_.U32Le(static_cast<std::uint32_t>(word));
    }
    void Write(std::uint8_t byte) { out_.U8(byte); }
    void Write(Fixed number) { Write(number.Raw()); }
    void Write(Vector3 const& vector) { Write(vector.x), Write(vector.y), Write(vector.z); }
    void Write(Tile tile) { out_.U8(tile.x), out_.U8(tile.y); }
    template <class Field, std::size_t kCount>
    void Write(std::array<Field, kCount> const& fields) {
        for (Field const& field : fields) Write(field);
    }

    ByteWriter out_;
};

}  // namespace tarmavox
