// Movie files made by hand, small enough to be understood.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/palette.h"

namespace platform {

class MovieBytes {
public:
    void Put(std::uint32_t value, int size) {
        for (int i = 0; i < size; ++i) bytes_.push_back(static_cast<std::byte>(value >> (8 * i)));
    }
    // Bits are taken from the lowest of each byte up.
    void PutBits(std::uint32_t value, int count) {
        for (int i = 0; i < count; ++i, ++bit_) {
            if (bit_ % 8 == 0) bytes_.push_back({});
            bytes_.back() |= static_cast<std::byte>((value >> i & 1) << (bit_ % 8));
        }
    }
    std::size_t Size() const { return bytes_.size(); }
    std::vector<std::byte> const& Data() const { return bytes_; }

private:
    std::vector<std::byte> bytes_;
    int bit_ = 0;
};

// A Smacker movie of one color a frame, which is entry `index` (1 to 128) of a palette that changes with each
// frame, and a sound track of one constant value. Colors have 6 bits a part.
inline std::vector<std::byte> SmackerMovie(int side, int frameMs, int index,
                                           std::vector<Color> const& colors) {
    int const frames = static_cast<int>(colors.size());
    constexpr int kRate = 22050;
    std::uint32_t const soundBytes = static_cast<std::uint32_t>(kRate * frameMs / 1000 * 2);

    // Blocks of the picture are described by codes from trees. These trees have one leaf each: "fill the next
    // block with color `index`" and nothing for the other three kinds.
    MovieBytes trees;
    trees.PutBits(0, 3);
    trees.PutBits(1, 1);
    for (int byte : {3, index}) {  // of the leaf's value, the low one first
        trees.PutBits(1, 1);       // there is a tree for this byte
        trees.PutBits(0, 1);       // and it is a leaf
        trees.PutBits(static_cast<std::uint32_t>(byte), 8);
        trees.PutBits(0, 1);
    }
    for (int escape : {0xFFFD, 0xFFFE, 0xFFFF}) trees.PutBits(static_cast<std::uint32_t>(escape), 16);
    trees.PutBits(0, 2);

    MovieBytes movie;
    for (char c : {'S', 'M', 'K', '2'}) movie.Put(static_cast<std::uint8_t>(c), 1);
    for (int value : {side, side, frames, frameMs, 0}) movie.Put(static_cast<std::uint32_t>(value), 4);
    movie.Put(soundBytes, 4);
    for (int track = 1; track < 7; ++track) movie.Put(0, 4);
    movie.Put(static_cast<std::uint32_t>(trees.Size()), 4);
    for (int size : {0, 0, 0, 16}) movie.Put(static_cast<std::uint32_t>(size), 4);
    movie.Put(0x60000000u | kRate, 4);  // there is sound, and it has 16 bits
    for (int track = 1; track < 7; ++track) movie.Put(0, 4);
    movie.Put(0, 4);

    constexpr std::uint32_t kPaletteBytes = 8;
    std::uint32_t const frameBytes = kPaletteBytes + 4 + soundBytes + 4;
    for (int i = 0; i < frames; ++i) movie.Put(frameBytes | 1, 4);
    for (int i = 0; i < frames; ++i) movie.Put(3, 1);  // a palette and the first sound track
    for (std::byte b : trees.Data()) movie.Put(std::to_integer<std::uint32_t>(b), 1);
    for (Color const& color : colors) {
        movie.Put(kPaletteBytes / 4, 1);
        movie.Put(0x80u | (static_cast<std::uint32_t>(index) - 1), 1);  // keep the entries before
        for (int part : {color.red, color.green, color.blue})
            movie.Put(static_cast<std::uint32_t>(part) >> 2, 1);
        movie.Put(0x80u | 126u, 1), movie.Put(0x80u | 126u, 1), movie.Put(0x80u, 1);  // and those behind
        movie.Put(soundBytes + 4, 4);
        for (std::uint32_t i = 0; i < soundBytes; i += 2) movie.Put(5000, 2);
        movie.Put(0, 4);  // codes from trees of one leaf take no bits
    }
    return movie.Data();
}

}  // namespace platform
