#include "game/base/date.h"

#include <gtest/gtest.h>

#include "game/base/language.h"

namespace tarmavox {
namespace {

TEST(DateTest, DaysOfTheCalendar) {
    MDate const newYear(1, 1, 97);
    EXPECT_EQ(newYear, MDate(1, 1, 1997));
    EXPECT_EQ(newYear.JulianDay(), 2450450u);
    EXPECT_EQ(newYear.WeekDay(), 3);
    EXPECT_STREQ(DayName(newYear.WeekDay()), "Wednesday");
    EXPECT_EQ(newYear.Previous(3), newYear);
    EXPECT_EQ(newYear.Previous(4), MDate(26, 12, 1996));
    EXPECT_EQ(MDate(29, 2, 2000).Month(), 2);
    for (MDate const invalid : {MDate(29, 2, 1900), MDate(0, 1, 2000), MDate(31, 4, 2000), MDate(1, 13, 2000)})
        EXPECT_FALSE(invalid);
}

TEST(DateTest, EachLanguageWritesDatesAndTimesItsWay) {
    struct { int language; char const *date, *midnight, *afternoon; } const cases[] = {
        {1, " 1/ 5/97", "12:05 am", " 2:30 pm"}, {3, " 5. 1.97", " 0:05", "14:30"},
        {4, " 5. 1.97", " 0:05", "14:30"},       {5, " 5/ 1/97", " 0.05", "14.30"},
        {7, " 5- 1-97", " 0:05", "14:30"},       {11, "97. 1. 5", " 0.05", "14.30"},
    };
    for (auto const& c : cases) {
        EXPECT_EQ(DateText(MDate(5, 1, 1997), c.language), c.date) << GetLanguageName(c.language);
        EXPECT_EQ(TimeText(0, 5, c.language), c.midnight) << GetLanguageName(c.language);
        EXPECT_EQ(TimeText(14, 30, c.language), c.afternoon) << GetLanguageName(c.language);
    }
}

}  // namespace
}  // namespace tarmavox
