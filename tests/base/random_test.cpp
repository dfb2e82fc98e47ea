/*
 * Pins the sequences of three random generators to known numbers, so that a seed keeps giving the
 * same results.
 */
#include "game/base/random.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

TEST(RandomTest, TheSubtractiveGeneratorKeepsItsSequence) {
    RandomGenerator generator(12345);
    for (std::uint32_t const expected : {758, 403, 440, 435, 406}) EXPECT_EQ(generator.Next(1000), expected);
    // Five numbers are drawn above and 94 here, so the next check sees the hundredth.
    for (int i = 5; i < 99; ++i) generator.Next(1000);
    EXPECT_EQ(generator.Next(1000), 501u);
    EXPECT_EQ(generator.Next(1), 0u);
}

TEST(RandomTest, HillsDependOnTheClassicSequence) {
    ClassicRandom random(1);
    for (int const expected : {41, 18467, 6334, 26500, 19169}) EXPECT_EQ(random.Next(), expected);
    random.Seed(0);
    for (int const expected : {38, 7719, 21238}) EXPECT_EQ(random.Next(), expected);
}

TEST(RandomTest, TheSixteenBitGeneratorKeepsItsSequence) {
    SeedRandom16(1);
    for (int const expected : {2, 6, 10}) EXPECT_EQ(Random16(), expected);
    SeedRandom16(0xFFFF8001);
    // Doubling 0x8001, the seed's low half, overflows sixteen bits and leaves 2.
    EXPECT_EQ(Random16(), 0x0002 ^ 0x1BF5);
    SeedRandom16(1);
    // These are the 2, 6 and 10 from above, modulo 4.
    for (int const expected : {2, 2, 2}) EXPECT_EQ(RandomMod(4), expected);
}

}  // namespace
}  // namespace tarmavox
