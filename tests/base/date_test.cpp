/*
 * Checks calendar arithmetic, the spelling of dates and times by language and format, and the
 * turning of local times into seconds and back. An invalid date or time converts to false, which
 * is how the tests recognize it.
 */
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
    // The day itself counts, so Wednesday gives the same date, while Thursday goes back six days.
    EXPECT_EQ(newYear.Previous(3), newYear);
    EXPECT_EQ(newYear.Previous(4), MDate(26, 12, 1996));
    EXPECT_EQ(MDate(29, 2, 2000).Month(), 2);
    for (int const year : {1900, 1996, 1997, 2000})
        EXPECT_EQ(MDate::IsLeapYear(year), bool(MDate(29, 2, year)));
    // 257 would pass as 1 if it were cut to a byte.
    for (MDate const invalid : {MDate(29, 2, 1900), MDate(0, 1, 2000), MDate(31, 4, 2000), MDate(1, 13, 2000),
                                MDate(257, 1, 2000), MDate(1, 257, 2000), MDate().Previous(3)})
        EXPECT_FALSE(invalid);
}

TEST(DateTest, EachLanguageWritesDatesAndTimesItsWay) {
    struct {
        int language;
        char const *date, *midnight, *afternoon;
    } const cases[] = {
        {1, " 1/ 5/97", "12:05 am", " 2:30 pm"}, {3, " 5. 1.97", " 0:05", "14:30"},
        {4, " 5. 1.97", " 0:05", "14:30"},       {5, " 5/ 1/97", " 0.05", "14.30"},
        {7, " 5- 1-97", " 0:05", "14:30"},       {11, "97. 1. 5", " 0.05", "14.30"},
        {8, " 5- 1-97", " 0.05", "14.30"},       {9, "97. 1. 5", " 0:05", "14:30"},
        {35, " 5. 1.97", " 0.05", "14.30"},
    };
    for (auto const& c : cases) {
        EXPECT_EQ(MDate(5, 1, 1997).AsLocalString(c.language), c.date) << GetLanguageName(c.language);
        // The flag decides whether the date is put in front of the time.
        EXPECT_EQ((MTimeLocalized{{MDate(5, 1, 1997), 0, 5}, false, c.language}.AsString()), c.midnight)
            << GetLanguageName(c.language);
        EXPECT_EQ((MTimeLocalized{{MDate(5, 1, 1997), 14, 30}, true, c.language}.AsString()),
                  std::string(c.date) + " " + c.afternoon)
            << GetLanguageName(c.language);
    }
}

TEST(DateTest, DatesAreWrittenInFiveWaysAndFoundByNumberOrName) {
    using enum MDate::Format;
    MDate const sunday(5, 1, 1997);
    std::pair<MDate::Format, char const*> const cases[] = {{kLong, "January 5, 1997"},
                                                           {kShort, " 5-Jan-97"},
                                                           {kMonthFirst, "1/5/97"},
                                                           {kDayFirst, "5/1/97"},
                                                           {kLongDayFirst, "5 January 1997"}};
    for (auto const& [format, text] : cases) EXPECT_EQ(sunday.AsString(format), text);
    // Two numbers are a day of the year and a year: 31 plus 29 makes 60. With year 0 the number
    // counts on from the first day of 1901, which is 0.
    EXPECT_EQ(MDate(60, 2000), MDate(29, 2, 2000));
    EXPECT_EQ(MDate(31, 0), MDate(1, 2, 1901));
    EXPECT_EQ(sunday.Previous("WED"), MDate(1, 1, 1997));
    EXPECT_EQ(sunday.PreviousLocal("Freitag", FindLanguageByName("german")), MDate(3, 1, 1997));
}

TEST(DateTest, MomentsFollowTheMachinesZoneBeyondTheYear2038) {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    // One o'clock here is midnight in UTC, and the seconds count from the start of 1901, 25567
    // days before.
    EXPECT_EQ(MTime(MDate(1, 1, 1971), 1, 0).Seconds(), std::int64_t{25567} * 86400);
    // The clocks skip this hour, so the time doesn't exist.
    EXPECT_FALSE(MTime(MDate(29, 3, 2026), 2, 30));
    EXPECT_FALSE(MTime(MDate(), 2, 30));
    // In UTC this is 22:30 of the day before, so the date comes back right only if the zone's
    // summer time is applied.
    MTime const late(MDate(1, 7, 2100), 0, 30);
    EXPECT_EQ(MDate(late), MDate(1, 7, 2100));
    EXPECT_EQ(late.Hour(), 0);
    unsetenv("TZ");
    tzset();
}

}  // namespace
}  // namespace tarmavox
