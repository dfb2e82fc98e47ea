#include "game/base/date.h"

#include <chrono>

#include "game/base/format_text.h"
#include "game/base/language.h"
#include "platform/clock.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr int kJulianDayOf1970 = 2440588;

std::chrono::year_month_day Calendar(std::uint32_t julianDay) {
    return std::chrono::sys_days(std::chrono::days(static_cast<int>(julianDay) - kJulianDayOf1970));
}

int OrCurrent(int language) {
    return language == 0 ? CurrentLanguage() : language;
}

}  // namespace

MDate::MDate(int day, int month, int year) {
    std::chrono::year_month_day const date{std::chrono::year(year < 100 ? year + 1900 : year),
                                           std::chrono::month(month), std::chrono::day(day)};
    if (date.ok()) julianDay_ = std::chrono::sys_days(date).time_since_epoch().count() + kJulianDayOf1970;
}

MDate MDate::Today() {
    platform::LocalTime const now = platform::Now();
    return {now.day, now.month, now.year};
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
    return static_cast<int>(julianDay_ % 7) + 1;
}

MDate MDate::Previous(int weekDay) const {
    return MDate(julianDay_ - (WeekDay() - weekDay + 7) % 7);
}

char const* DayName(int weekDay) {
    return LocalText(text::kMonday + weekDay - 1);
}
char const* MonthName(int month) {
    return LocalText(text::kJanuary + month - 1);
}

std::string DateText(MDate date, int language) {
    int const day = date.Day(), month = date.Month(), year = date.Year() % 100;
    switch (OrCurrent(language)) {
        case 1:
            return FormatText("%2d/%2d/%2d", month, day, year);
        case 3:
        case 4:
            return FormatText("%2d.%2d.%2d", day, month, year);
        case 7:
            return FormatText("%2d-%2d-%2d", day, month, year);
        case 11:
            return FormatText("%2d.%2d.%2d", year, month, day);
        default:
            return FormatText("%2d/%2d/%2d", day, month, year);
    }
}

std::string TimeText(int hour, int minute, int language) {
    switch (OrCurrent(language)) {
        case 1:
            return FormatText("%2d:%02d %s", (hour + 11) % 12 + 1, minute, hour < 12 ? "am" : "pm");
        case 5:
        case 11:
            return FormatText("%2d.%02d", hour, minute);
        default:
            return FormatText("%2d:%02d", hour, minute);
    }
}

}  // namespace tarmavox
