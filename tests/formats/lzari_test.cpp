/*
 * Checks the LZARI packer against fixed bytes, by round trips over data of different character,
 * and with spoiled input. The packed form begins with the unpacked length in four bytes, lowest
 * first, and LzariExpand takes the largest length its caller will accept. City makes data with
 * long repeats, to set beside plain runs and noise.
 */
#include "game/formats/lzari.h"

#include <gtest/gtest.h>

#include "game/base/random.h"

namespace tarmavox {
namespace {

Bytes FromText(std::string_view text) {
    auto const bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

// Something like a city: runs, repeated rows, and a few surprises.
Bytes City(std::size_t size) {
    ClassicRandom random;
    Bytes city(size);
    // Values come in runs of nine within rows of 128 bytes, and a row repeats 13 times (1664
    // bytes) before its values rise by one. About one byte in sixteen is random instead.
    for (std::size_t i = 0; i < size; ++i)
        city[i] =
            static_cast<std::byte>(random.Next() % 16 ? i % 128 / 9 * 7 + i / 1664 : random.Next() >> 4);
    return city;
}

TEST(LzariTest, PackedBytesAreThoseOfOtherPlayers) {
    // The length is given because the text holds zero bytes, at which a plain string_view would
    // stop.
    std::string_view const abc("\3\0\0\0\xB0\xA8\xC2\0", 8);
    EXPECT_EQ(LzariCompress(FromText("abc")), FromText(abc));
    // Matches that reach back before the first byte find blanks.
    std::string_view const hello("\x1E\0\0\0\x29\x93\xE1\x3C\xCD\x4F\xB6\x4F\x5F\x80", 14);
    EXPECT_EQ(LzariExpand(FromText(hello), 30), FromText("          hello          hello"));
}

TEST(LzariTest, WhatIsPackedComesBack) {
    Bytes noise(70000);
    for (std::byte& b : noise) b = static_cast<std::byte>(GameRandom().Next() >> 3);
    // An empty input must come back as an empty result, which differs from the refusal tested
    // below.
    for (Bytes const& data : {Bytes(), Bytes(1), Bytes(5000, std::byte{7}), City(200000), noise}) {
        Bytes const packed = LzariCompress(data);
        EXPECT_EQ(LzariExpand(packed, data.size()), data) << data.size();
    }
    EXPECT_LT(LzariCompress(Bytes(5000, std::byte{7})).size(), 150u);
}

TEST(LzariTest, DamagedOrEndlessBytesAreRefused) {
    Bytes packed = LzariCompress(City(3000));
    // The data unpacks to 3000 bytes, so a limit of 2999 is one too few.
    EXPECT_FALSE(LzariExpand(packed, 2999));
    EXPECT_FALSE(LzariExpand(std::span(packed).first(3), 3000));
    EXPECT_FALSE(LzariExpand(std::span(packed).first(packed.size() / 2), 3000));
    // This is the highest byte of the length, which now announces some 1.9 thousand million bytes.
    // With SIZE_MAX as limit, the refusal has to come from the packed bytes running out.
    packed[3] = std::byte{0x70};
    EXPECT_FALSE(LzariExpand(packed, SIZE_MAX));
    // Starting at 4 leaves the length alone. Once its highest byte is zero again, it says 3000 and
    // the decoder really works through the spoiled codes.
    for (std::size_t i = 4; i < packed.size(); i += 3) packed[i] ^= std::byte{0x55};
    packed[3] = std::byte{};
    LzariExpand(packed, 3000);  // whatever it gives, it ends and stays in bounds
}

}  // namespace
}  // namespace tarmavox
