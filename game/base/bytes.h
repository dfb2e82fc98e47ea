// Bounded reading and writing of bytes: everything that comes from a file or another player.
#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace tarmavox {

using Bytes = std::vector<std::byte>;

// Four characters that name a chunk, the first in the highest byte: "FORM"_tag.
using Tag = std::uint32_t;
constexpr Tag MakeTag(std::string_view text) {
    Tag tag = 0;
    for (std::size_t i = 0; i < 4; ++i)
        tag = tag << 8 | (i < text.size() ? static_cast<unsigned char>(text[i]) : ' ');
    return tag;
}
constexpr Tag operator""_tag(char const* text, std::size_t length) {
    return MakeTag({text, length});
}

// All bytes added up: a saved game knows by it whether its city has changed since.
inline std::uint32_t ByteSum(std::span<const std::byte> bytes) {
    std::uint32_t sum = 0;
    for (std::byte const b : bytes) sum += std::to_integer<std::uint32_t>(b);
    return sum;
}

// Reads values from a block of bytes and never past its end. After a short read Ok() is
// false and every later read gives zero, so a format is read straight through and tested once.
class ByteReader {
public:
    explicit ByteReader(std::span<const std::byte> bytes) : bytes_(bytes) {}

    std::uint8_t U8() { return static_cast<std::uint8_t>(Big(1)); }
    std::uint16_t U16Be() { return static_cast<std::uint16_t>(Big(2)); }
    std::uint32_t U32Be() { return Big(4); }
    std::uint16_t U16Le() { return static_cast<std::uint16_t>(Little(2)); }
    std::uint32_t U32Le() { return Little(4); }
    std::int16_t I16Be() { return static_cast<std::int16_t>(U16Be()); }
    std::int32_t I32Be() { return static_cast<std::int32_t>(U32Be()); }
    std::int16_t I16Le() { return static_cast<std::int16_t>(U16Le()); }
    std::int32_t I32Le() { return static_cast<std::int32_t>(U32Le()); }
    // Four characters in reading order.
    ::tarmavox::Tag Tag() { return Big(4); }

    // The next bytes, or none of them when fewer are left.
    std::span<const std::byte> Take(std::size_t count) {
        if (count > Left()) {
            ok_ = false;
            at_ = bytes_.size();
            return {};
        }
        at_ += count;
        return bytes_.subspan(at_ - count, count);
    }
    void Skip(std::size_t count) { Take(count); }
    // A text in a field of fixed length, up to its first zero.
    std::string Text(std::size_t fieldLength) {
        auto const field = Take(fieldLength);
        std::string text(reinterpret_cast<char const*>(field.data()), field.size());
        return text.substr(0, text.find('\0'));
    }

    std::size_t Position() const { return at_; }
    std::size_t Left() const { return bytes_.size() - at_; }
    bool Ok() const { return ok_; }

private:
    std::uint32_t Big(std::size_t count) {
        std::uint32_t value = 0;
        for (std::byte const b : Take(count)) value = value << 8 | std::to_integer<std::uint32_t>(b);
        return value;
    }
    std::uint32_t Little(std::size_t count) {
        std::uint32_t value = 0;
        int shift = 0;
        for (std::byte const b : Take(count)) value |= std::to_integer<std::uint32_t>(b) << shift, shift += 8;
        return value;
    }

    std::span<const std::byte> bytes_;
    std::size_t at_ = 0;
    bool ok_ = true;
};

// The mirror image: a file or message is built in memory first.
class ByteWriter {
public:
    void U8(std::uint32_t value) { Big(value, 1); }
    void U16Be(std::uint32_t value) { Big(value, 2); }
    void U32Be(std::uint32_t value) { Big(value, 4); }
    void U16Le(std::uint32_t value) { Little(value, 2); }
    void U32Le(std::uint32_t value) { Little(value, 4); }
    void Tag(::tarmavox::Tag tag) { Big(tag, 4); }
    void Put(std::span<const std::byte> bytes) { bytes_.insert(bytes_.end(), bytes.begin(), bytes.end()); }
    void Zeros(std::size_t count) { bytes_.resize(bytes_.size() + count); }
    // A text in a field of fixed length, always with a zero at its end.
    void Text(std::string_view text, std::size_t fieldLength) {
        text = text.substr(0, fieldLength ? fieldLength - 1 : 0);
        Put(std::as_bytes(std::span(text)));
        Zeros(fieldLength - text.size());
    }
    // Writes a length once it is known.
    void PatchU32Be(std::size_t position, std::uint32_t value) { Patch(position, value, 24, -8); }
    void PatchU32Le(std::size_t position, std::uint32_t value) { Patch(position, value, 0, 8); }

    std::size_t Size() const { return bytes_.size(); }
    Bytes const& Data() const { return bytes_; }
    Bytes Release() { return std::move(bytes_); }

private:
    void Big(std::uint32_t value, int count) {
        while (count-- > 0) bytes_.push_back(static_cast<std::byte>(value >> (8 * count)));
    }
    void Little(std::uint32_t value, int count) {
        for (int i = 0; i < count; ++i) bytes_.push_back(static_cast<std::byte>(value >> (8 * i)));
    }
    void Patch(std::size_t position, std::uint32_t value, int shift, int step) {
        for (int i = 0; i < 4; ++i, shift += step)
            bytes_.at(position + i) = static_cast<std::byte>(value >> shift);
    }

    Bytes bytes_;
};

}  // namespace tarmavox
