// The languages that the game has texts in.
#pragma once

#include <array>
#include <string_view>

namespace tarmavox {

struct LanguageName {
    int number;
    std::string_view name;    // of its folders too
    std::string_view locale;  // as desktops call it
};

inline constexpr int kEnglish = 1;

inline constexpr std::array<LanguageName, 7> kLanguageNames = {{
    {kEnglish, "English", "en"},
    {3, "French", "fr"},
    {4, "German", "de"},
    {5, "Italian", "it"},
    {6, "Spanish", "es"},
    {7, "Dutch", "nl"},
    {11, "Swedish", "sv"},
}};

// Every language has a block of 1000 ids, counted from 0, and a second one counted from 50000.
constexpr int MoveToLanguage(int englishId, int language) {
    return englishId + (language - 1) * 1000;
}
constexpr int MoveToEnglish(int id) {
    return id / 50000 * 50000 + id % 1000;
}

}  // namespace tarmavox
