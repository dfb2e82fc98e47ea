/*
 * Feeds words to the cheat handler and reads the shared rules and the player's cash to see what
 * each word has changed.
 */
#include "game/app/drive/cheat_codes.h"

#include <gtest/gtest.h>

#include "game/career/player.h"
#include "game/vehicles/rules.h"

namespace tarmavox {
namespace {

TEST(CheatCodesTest, OnlyTheExactWordCounts) {
    for (char const* const word : {"Plax", " plax", "plax ", "pla", ""}) HandleCheatWord(word);
    EXPECT_EQ(Rules().gravity, 16_fx);
    HandleCheatWord("plax");
    EXPECT_LT(Rules().gravity, 3_fx);
    // Undoes the word before, so the low gravity doesn't stay in the shared rules for later tests.
    HandleCheatWord("quilb");
    EXPECT_EQ(Rules().gravity, 16_fx);
}

TEST(CheatCodesTest, ASwitchGoesBackWithTheSecondWord) {
    HandleCheatWord("ox tenderly");
    EXPECT_FALSE(Rules().playerDamage);
    HandleCheatWord("ox tenderly");
    EXPECT_TRUE(Rules().playerDamage);
}

// No car is created here, so the handler must cope without one.
TEST(CheatCodesTest, WordsForACarDoNothingWithoutOne) {
    HandleCheatWord("no wilt");
    HandleCheatWord("pelt the rams");
    HandleCheatWord("drelk");
    EXPECT_EQ(Player().GetCash(), 999'999);
}

}  // namespace
}  // namespace tarmavox
