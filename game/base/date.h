// Days of the calendar, and how the players of each language write dates and times.
#pragma once

#include <compare>
#include <cstdint>
#include <string>

namespace tarmavox {

class MDate {
public:
    constexpr MDate() = default;
    // A day that the calendar lacks gives an invalid date. Years below 100 are those of the 1900s.
    MDate(int day, int month, int year);
    static MDate Today();

    explicit operator bool() const { return julianDay_ != 0; }
    auto operator<=>(MDate const&) const = default;

    int Day() const;
    int Month() const;
    int Year() const;
    // 1 is Monday, 7 Sunday.
    int WeekDay() const;
    // The latest day on or before this one that falls on a weekday.
    MDate Previous(int weekDay) const;
    std::uint32_t JulianDay() const { return julianDay_; }

private:
    explicit MDate(std::uint32_t julianDay) : julianDay_(julianDay) {}

    std::uint32_t julianDay_ = 0;
};

// In the player's language.
char const* DayName(int weekDay);
char const* MonthName(int month);

// Short, as the players of a language write it: " 1/ 5/97" in English, " 5. 1.97" in German.
std::string DateText(MDate date, int language = 0);
std::string TimeText(int hour, int minute, int language = 0);

}  // namespace tarmavox
