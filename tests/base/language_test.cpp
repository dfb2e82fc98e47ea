/*
 * Checks the numbering of texts by language, the switch between languages with its fallback to
 * English, the names and fonts of languages, and the formatter that fills values into texts. The
 * chosen language is shared state, so the test that changes it ends by going back to English.
 */
#include "game/base/language.h"

#include <gtest/gtest.h>

#include "game/base/format_text.h"

namespace tarmavox {
namespace {

TEST(LanguageTest, ATextMovesToItsLanguagesBlock) {
    // Each language has a block of 1000 ids, counted from language 1: 603 in language 3 is 603 + 2
    // * 1000 = 2603. Languages outside the range give 0.
    struct {
        int base, language, id;
    } const cases[] = {
        {603, 3, 2603}, {603, 44, 43603}, {603, 45, 0}, {603, -1, 0}, {50836, 11, 60836},
    };
    for (auto const& c : cases)
        EXPECT_EQ(LocalizeStringId(c.base, c.language), c.id) << c.base << " in " << c.language;
}

TEST(LanguageTest, TheGameSpeaksThePlayersLanguageAndEnglishWhereThatHasNoWord) {
    EXPECT_FALSE(SetLanguage(2));
    EXPECT_FALSE(SetLanguage(8));
    ASSERT_TRUE(SetLanguage(FindLanguageByName("german")));
    // German is already set, so nothing changes and the result is false.
    EXPECT_FALSE(SetLanguage(4));
    // The literal is split because a hex escape takes in every hex digit that follows, and the e
    // would become part of it.
    EXPECT_STREQ(LocalText(50836),
                 "Stra\xDF"
                 "enratte");
    // 52836 already lies in the block of language 3, so it stays French while German is set.
    EXPECT_STREQ(LoadLongString(52836), "Rat des rues");
    EXPECT_STREQ(LoadLongString(1997), "I thought Windows was a virus.");
    // An id without a text gives an empty string, not null.
    EXPECT_STREQ(LocalText(997000), "");
    EXPECT_TRUE(SetLanguage(0));
    EXPECT_STREQ(LocalText(50932), " Due North");
}

TEST(LanguageTest, LanguagesThatTheGameDoesNotSpeakHaveTheirNamesAndLetters) {
    struct {
        int language;
        char const *name, *locale;
        int base;
        char const *face, *file;
    } const cases[] = {
        {2, "UKEnglish", "english-uk", 1, "Arial", ""},
        {14, "Bulgarian", "russian", 16, "Bulgarian Ariel", ""},
        {16, "Russian", "russian", 16, "Bulgarian Ariel", "Bariel.ttf"},
        {25, "Latin", "", 25, "Arial", ""},
        {39, "BrazilianPortuguese", "portuguese-brazilian", 10, "", ""},
        {45, "", "", 45, "", ""},
    };
    for (auto const& c : cases) {
        SCOPED_TRACE(c.language);
        EXPECT_EQ(GetLanguageName(c.language), c.name);
        EXPECT_EQ(GetLanguageLocaleName(c.language), c.locale);
        EXPECT_EQ(GetBaseLanguage(c.language), c.base);
        EXPECT_EQ(GetLanguageFontFace(c.language), c.face);
        EXPECT_EQ(GetLanguageFontFile(c.language).value_or(""), c.file);
    }
    for (LanguageName const& spoken : kLanguageNames) EXPECT_EQ(GetLanguageName(spoken.number), spoken.name);
}

TEST(FormatTextTest, ValuesReplaceTheMarks) {
    // The value's own type counts, not the mark's: an unsigned int is fine for %ld.
    EXPECT_EQ(FormatText("%s: Ended, Award: %ld Points", "Rescue 3", 40u),
              "Rescue 3: Ended, Award: 40 Points");
    EXPECT_EQ(FormatText("%02d:%-4s|%.02f|%%|%3x", 7, std::string("ab"), 1.5, 255), "07:ab  |1.50|%| ff");
}

TEST(FormatTextTest, WrongMarksDoNoHarm) {
    // Values are used in order whatever their marks say. A mark without a value becomes empty, and
    // a percent sign that starts no mark stays as it is.
    EXPECT_EQ(FormatText("%d %s %s, 100% sure, %", "Ten", 3), "Ten 3 , 100% sure, %");
    EXPECT_EQ(FormatText("%f of %d", 2, 3.0), "2.000000 of 3");
}

}  // namespace
}  // namespace tarmavox
