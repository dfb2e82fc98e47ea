#include "game/base/language.h"

#include <gtest/gtest.h>

#include "game/base/format_text.h"

namespace tarmavox {
namespace {

TEST(LanguageTest, ATextMovesToItsLanguagesBlock) {
    struct { int base, language, id; } const cases[] = {
        {603, 3, 2603}, {603, 44, 43603}, {603, 45, 0}, {603, -1, 0}, {50836, 11, 60836},
    };
    for (auto const& c : cases)
        EXPECT_EQ(LocalizeStringId(c.base, c.language), c.id) << c.base << " in " << c.language;
}

TEST(LanguageTest, TheGameSpeaksThePlayersLanguageAndEnglishWhereThatHasNoWord) {
    EXPECT_FALSE(SetLanguage(2));
    EXPECT_FALSE(SetLanguage(8));
    ASSERT_TRUE(SetLanguage(FindLanguageByName("german")));
    EXPECT_FALSE(SetLanguage(4));
    EXPECT_STREQ(LocalText(50836), "Stra\xDF" "enratte");
    EXPECT_STREQ(LoadLongString(52836), "Rat des rues");
    EXPECT_STREQ(LoadLongString(1997), "I thought Windows was a virus.");
    EXPECT_STREQ(LocalText(997000), "");
    EXPECT_TRUE(SetLanguage(0));
    EXPECT_STREQ(LocalText(50932), " Due North");
}

TEST(FormatTextTest, ValuesReplaceTheMarks) {
    EXPECT_EQ(FormatText("%s: Ended, Award: %ld Points", "Rescue 3", 40u), "Rescue 3: Ended, Award: 40 Points");
    EXPECT_EQ(FormatText("%02d:%-4s|%.02f|%%|%3x", 7, std::string("ab"), 1.5, 255), "07:ab  |1.50|%| ff");
}

TEST(FormatTextTest, WrongMarksDoNoHarm) {
    EXPECT_EQ(FormatText("%d %s %s, 100% sure, %", "Ten", 3), "Ten 3 , 100% sure, %");
    EXPECT_EQ(FormatText("%f of %d", 2, 3.0), "2.000000 of 3");
}

}  // namespace
}  // namespace tarmavox
