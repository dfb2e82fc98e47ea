// Days of the calendar and moments, and how the players of each language write them.
#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace tarmavox {

class MTime;

class MDate {
public:
    // "January 5, 1997", " 5-Jan-97", "1/5/97", "5/1/97", "5 January 1997"
    enum class Format { kLong, kShort, kMonthFirst, kDayFirst, kLongDayFirst };

    constexpr MDate() = default;
    // A day that the calendar lacks gives an invalid date. Years below 100 are those of the 1900s.
    MDate(int day, int month, int year);
    // 1 is the first of January. Without a year, the days since the first of January 1901.
    MDate(int dayNumber, int year);
    explicit MDate(MTime time);
    static MDate Today();
    static bool IsLeapYear(int year);

    explicit operator bool() const { return julianDay_ != 0; }
    auto operator<=>(MDate const&) const = default;

    int Day() const;
    int Month() const;
    int Year() const;
    // 1 is Monday, 7 Sunday.
    int WeekDay() const;
    std::uint32_t JulianDay() const { return julianDay_; }

    // The latest day on or before this one that falls on a weekday.
    MDate Previous(int weekDay) const;
    // By the start of its English name, in any letter case; invalid for an unknown one.
    MDate Previous(std::string_view dayName) const;
    // By its whole name in a language; today for an unknown one.
    MDate PreviousLocal(std::string_view dayName, int language = 0) const;

    // In English.
    std::string AsString(Format format = Format::kLong) const;
    // Short, as the players of a language write it: " 1/ 5/97" in English, " 5. 1.97" in German.
    std::string AsLocalString(int language = 0) const;

private:
    static MDate FromJulianDay(std::uint32_t julianDay);

    std::uint32_t julianDay_ = 0;
};

char const* DayName(int weekDay, int language = 0);
char const* MonthName(int month, int language = 0);

// A moment, in seconds since 1901 began at Greenwich. Its date and hour are those of the machine's zone.
class MTime {
public:
    constexpr MTime() = default;
    // Invalid with an invalid date, or in the hour that summer time leaves out.
    MTime(MDate date, int hour, int minute, int second = 0);
    static MTime Now();

    explicit operator bool() const { return seconds_ != 0; }
    auto operator<=>(MTime const&) const = default;

    std::int64_t Seconds() const { return seconds_; }
    int Hour() const;
    int Minute() const;

private:
    std::int64_t seconds_ = 0;
};

struct MTimeLocalized {
    MTime time;
    bool showDate = false;
    int language = 0;

    std::string AsString() const;
};

}  // namespace tarmavox
