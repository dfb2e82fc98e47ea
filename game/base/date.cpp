/*
 * Turns calendar days into Julian day numbers and moments into seconds, and writes both for the
 * player. A zero in either means invalid, so MDate(day, month, year) and the MTime constructor
 * leave the zero in place for input they refuse. The platform counts seconds from 1970 and MTime
 * from 1901, so each crossing adds or subtracts kSecondsOf1970. Conversions between the two
 * classes go through the machine's local time.
 */
#include "game/base/date.h"

#include <algorithm>
#include <chrono>

#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/base/letters.h"
#include "platform/time_zone.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr int kJulianDayOf1901 = 2415386, kJulianDayOf1970 = 2440588;
// 25202 days make 2177452800 seconds, more than a signed 32-bit number can hold, so the product is
// taken in 64 bits.
constexpr std::int64_t kSecondsOf1970 = std::int64_t{kJulianDayOf1970 - kJulianDayOf1901} * 86400;

platform::LocalTime WallClock(MTime time) {
    return platform::ToLocalTime(time.Seconds() - kSecondsOf1970);
}

std::chrono::year_month_day Calendar(std::uint32_t julianDay) {
    // The cast to int comes first so that days before 1970 give a negative count instead of
    // wrapping.
    return std::chrono::sys_days(std::chrono::days(static_cast<int>(julianDay) - kJulianDayOf1970));
}

bool IsOneOf(int language, std::initializer_list<int> languages) {
    // Language 0 is replaced by the current one here, so callers may pass it on unchanged.
    return std::ranges::count(languages, language == 0 ? CurrentLanguage() : language) > 0;
}

}  // namespace

MDate::MDate(int day, int month, int year) {
    // The calendar below would take only the low bits of each.
    if (day < 1 || day > 31 || month < 1 || month > 12 || year < 0 || year > 9999) return;
    std::chrono::year_month_day const date{std::chrono::year(year < 100 ? year + 1900 : year),
                                           std::chrono::month(month), std::chrono::day(day)};
    // A day that the month lacks, such as 30 February, fails ok() and leaves the date invalid.
    if (date.ok()) julianDay_ = std::chrono::sys_days(date).time_since_epoch().count() + kJulianDayOf1970;
}

// The day number may run past the year: 366 in 1997 is 1 January 1998. With year 0 the count
// starts at zero, so 0 is 1 January 1901.
MDate::MDate(int dayNumber, int year)
    : julianDay_(year == 0 ? kJulianDayOf1901 + dayNumber : MDate(1, 1, year).julianDay_ + dayNumber - 1) {}

MDate::MDate(MTime time) {
    platform::LocalTime const local = WallClock(time);
    if (time) *this = MDate(local.day, local.month, local.year);
}

MDate MDate::FromJulianDay(std::uint32_t julianDay) {
    MDate date;
    date.julianDay_ = julianDay;
    return date;
}

MDate MDate::Today() {
    return MDate(MTime::Now());
}

bool MDate::IsLeapYear(int year) {
    return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
}

int MDate::Day() const {
    return static_cast<int>(static_cast<unsigned>(Calendar(julianDay_).day()));
}
int MDate::Month() const {
    return static_cast<int>(static_cast<unsigned>(Calendar(julianDay_).month()));
}
int MDate::Year() const {
    return static_cast<int>(Calendar(julianDay_).year());
}
int MDate::WeekDay() const {
    // A Julian day number divisible by 7 is a Monday: 2440588, 1 January 1970, leaves 3 and gives
    // 4, a Thursday.
    return static_cast<int>(julianDay_ % 7) + 1;
}

MDate MDate::Previous(int weekDay) const {
    if (!*this || weekDay < 1 || weekDay > 7) return {};
    // Adding 7 keeps the remainder from going negative: from Wednesday, 3, back to Friday, 5, is
    // (3 - 5 + 7) % 7 = 5 days. The same weekday gives 0.
    return FromJulianDay(julianDay_ - (WeekDay() - weekDay + 7) % 7);
}

MDate MDate::Previous(std::string_view dayName) const {
    // Several names can share a start, and the later weekday wins: "T" gives Thursday and "S"
    // Sunday.
    for (int weekDay = 7; weekDay >= 1; --weekDay)
        if (ToLower(DayName(weekDay, kEnglish)).starts_with(ToLower(dayName))) return Previous(weekDay);
    return {};
}

MDate MDate::PreviousLocal(std::string_view dayName, int language) const {
    for (int weekDay = 1; weekDay <= 7; ++weekDay)
        if (dayName == DayName(weekDay, language)) return Previous(weekDay);
    return Today();
}

std::string MDate::AsString(Format format) const {
    std::string const month = MonthName(Month(), kEnglish);
    switch (format) {
        case Format::kShort:
            // Only this form pads the year: 2005 is 05 here and 5 between slashes.
            return FormatText("%2d-%s-%02d", Day(), month.substr(0, 3), Year() % 100);
        case Format::kMonthFirst:
            return FormatText("%d/%d/%d", Month(), Day(), Year() % 100);
        case Format::kDayFirst:
            return FormatText("%d/%d/%d", Day(), Month(), Year() % 100);
        case Format::kLongDayFirst:
            return FormatText("%d %s %d", Day(), month, Year());
        default:
            return FormatText("%s %d, %d", month, Day(), Year());
    }
}

char const* DayName(int weekDay, int language) {
    // Needs the weekday texts to have consecutive ids, from Monday on.
    return LoadLongString(LocalizeStringId(text::kMonday + weekDay - 1, language));
}
char const* MonthName(int month, int language) {
    return LoadLongString(LocalizeStringId(text::kJanuary + month - 1, language));
}

std::string MDate::AsLocalString(int language) const {
    int const day = Day(), month = Month(), year = Year() % 100;
    if (IsOneOf(language, {kEnglish})) return FormatText("%2d/%2d/%2d", month, day, year);
    if (IsOneOf(language, {3, 4, 18, 20, 21, 32, 33, 35, 36}))
        return FormatText("%2d.%2d.%2d", day, month, year);
    if (IsOneOf(language, {7, 8, 10})) return FormatText("%2d-%2d-%2d", day, month, year);
    if (IsOneOf(language, {9, 11, 22, 23})) return FormatText("%2d.%2d.%2d", year, month, day);
    return FormatText("%2d/%2d/%2d", day, month, year);
}

MTime::MTime(MDate date, int hour, int minute, int second) {
    auto const since1970 =
        platform::FromLocalTime({date.Year(), date.Month(), date.Day(), 0, hour, minute, second});
    if (date && since1970) seconds_ = *since1970 + kSecondsOf1970;
}

MTime MTime::Now() {
    MTime now;
    now.seconds_ = platform::SecondsSince1970() + kSecondsOf1970;
    return now;
}

int MTime::Hour() const {
    return WallClock(*this).hour;
}
int MTime::Minute() const {
    return WallClock(*this).minute;
}

std::string MTimeLocalized::AsString() const {
    std::string const date = showDate ? MDate(time).AsLocalString(language) + ' ' : "";
    int const hour = time.Hour(), minute = time.Minute();
    // In English, midnight gives (0 + 11) % 12 + 1 = 12 am, and hour 13 gives 1 pm.
    if (IsOneOf(language, {kEnglish}))
        return date + FormatText("%2d:%02d %s", (hour + 11) % 12 + 1, minute, hour < 12 ? "am" : "pm");
    bool const withPoint = IsOneOf(language, {5, 8, 11, 21, 22, 32, 35, 36});
    return date + FormatText(withPoint ? "%2d.%02d" : "%2d:%02d", hour, minute);
}

}  // namespace tarmavox
