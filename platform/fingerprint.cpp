/*
 * Hashes a picture's pixels, palette and colour key into one 64-bit number, mixing in eight bytes
 * at a time so that their order counts too.
 */
#include "platform/fingerprint.h"

#include <bit>
#include <cstddef>
#include <cstring>
#include <span>

namespace platform {

namespace {

class Fingerprint {
public:
    void Add(std::span<std::uint8_t const> bytes) {
        for (; bytes.size() >= sizeof(std::uint64_t); bytes = bytes.subspan(sizeof(std::uint64_t)))
            AddWord(bytes, sizeof(std::uint64_t));
        if (!bytes.empty()) AddWord(bytes, bytes.size());
    }
    std::uint64_t Value() const { return value_; }

private:
    void AddWord(std::span<std::uint8_t const> bytes, std::size_t count) {
        std::uint64_t word = 0;
        // A short rest leaves the upper bytes zero: a row of 10 pixels gives one full word and one
        // of two bytes.
        std::memcpy(&word, bytes.data(), count);
        value_ = std::rotl((value_ ^ word) * 0x9E3779B97F4A7C15u, 29);
    }
    std::uint64_t value_ = 1;
};

}  // namespace

std::uint64_t FingerprintOf(std::uint8_t const* texels, int width, int height, int pitch,
                            Palette const& palette, int colorKey) {
    Fingerprint print;
    // Row by row, so the bytes between width and pitch don't count.
    for (int y = 0; y < height; ++y)
        print.Add({texels + std::ptrdiff_t{y} * pitch, static_cast<std::size_t>(width)});
    print.Add({reinterpret_cast<std::uint8_t const*>(palette.data()), sizeof palette});
    // The second byte tells -1 from 255, whose low bytes are alike.
    std::uint8_t const key[] = {static_cast<std::uint8_t>(colorKey), colorKey >= 0};
    print.Add(key);
    return print.Value();
}

}  // namespace platform
