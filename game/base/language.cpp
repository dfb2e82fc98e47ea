/*
 * Keeps the current language and finds names, typefaces and texts by language number. kLanguages
 * describes every numbered language, while kLanguageNames lists those with texts, and only these
 * can be set. A text goes from its English id through LocalizeStringId into the language's block,
 * then to LoadLongString, which falls back to English. Queries that pass through OrCurrent take 0
 * as the current language, so their answers change after SetLanguage.
 */
#include "game/base/language.h"

#include <algorithm>

#include "game/base/letters.h"
#include "game/base/text_table.h"

namespace tarmavox {

namespace {

constexpr int kBritish = 2, kRussian = 16, kJapanese = 44, kLastLanguage = 44;

// All that have a number, whether the game speaks them or not.
struct Language {
    int number = 0;
    std::string_view name{}, locale{};
    // The language itself unless the table names another: 35, Swiss German, has base 4.
    int base = number;
};
// Describe takes entry number - 1, so the entries must stay in order and without gaps.
constexpr Language kLanguages[kLastLanguage] = {
    {1, "English", "english"},
    {2, "UKEnglish", "english-uk", 1},
    {3, "French", "french"},
    {4, "German", "german"},
    {5, "Italian", "italian"},
    {6, "Spanish", "spanish"},
    {7, "Dutch", "dutch"},
    {8, "Danish", "danish"},
    {9, "Polish", "polish"},
    {10, "Portuguese", "portuguese"},
    {11, "Swedish", "swedish"},
    {12, "Hebrew", ""},
    {13, "Arabic", ""},
    {14, "Bulgarian", "russian", 16},
    {15, "Cyrillic", "russian", 16},
    {16, "Russian", "russian"},
    {17, "Catalan", ""},
    {18, "Czech", "czech"},
    {19, "Greek", "greek"},
    {20, "Norwegian", "norwegian"},
    {21, "Finnish", "finnish"},
    {22, "Hungarian", "hungarian"},
    {23, "Icelandic", "icelandic"},
    {24, "Romanian", ""},
    {25, "Latin", ""},
    {26, "Slovak", "slovak"},
    {27, "Albanian", ""},
    {28, "Thai", ""},
    {29, "Turkish", "turkish"},
    {30, "Urdu", ""},
    {31, "Bahasa", ""},
    {32, "SwissFrench", "french-swiss", 3},
    {33, "CanadianFrench", "french-canadian", 3},
    {34, "BelgianFrench", "french-belgian", 3},
    {35, "SwissGerman", "german-swiss", 4},
    {36, "SwissItalian", "italian-swiss", 5},
    {37, "BelgianDutch", "dutch-belgian", 7},
    {38, "MexicanSpanish", "spanish-mexican", 6},
    {39, "BrazilianPortuguese", "portuguese-brazilian", 10},
    {40, "RhaetoRomanic", ""},
    {41, "Korean", "korean"},
    {42, "Chinese", "chinese", 43},
    {43, "SimplifiedChinese", "chinese-simplified"},
    {44, "Japanese", "japanese"},
};

int currentLanguage = kEnglish;

int OrCurrent(int language) {
    return language == 0 ? currentLanguage : language;
}

Language Describe(int language) {
    int const number = OrCurrent(language);
    // A number outside the table gets an empty name and locale, and itself as its base.
    return number >= 1 && number <= kLastLanguage ? kLanguages[number - 1] : Language{number};
}

// Of those that the game speaks, the one that a test accepts.
template <class Test>
LanguageName const* Find(Test test) {
    auto const found = std::ranges::find_if(kLanguageNames, test);
    // The pointer leads into a constant table and stays valid.
    return found == kLanguageNames.end() ? nullptr : &*found;
}

char const* FindText(int id) {
    auto const texts = GameTexts();
    // The binary search relies on the texts being sorted by id. It stops at the first id that
    // isn't below the one asked for, which may be a different one, hence the comparison after it.
    auto const entry = std::ranges::lower_bound(texts, id, {}, &TextEntry::id);
    return entry != texts.end() && entry->id == id ? entry->text : nullptr;
}

}  // namespace

int CurrentLanguage() {
    return currentLanguage;
}

bool SetLanguage(int language) {
    // Here 0 is English and not the current language. It has to be replaced before the test below,
    // since no entry has the number 0.
    if (language == 0) language = kEnglish;
    if (language == currentLanguage || !IsLanguageAvailable(language)) return false;
    currentLanguage = language;
    return true;
}

bool IsLanguageAvailable(int language) {
    return Find([&](LanguageName const& l) { return l.number == language; }) != nullptr;
}

int LanguageOfLocale(std::string_view locale) {
    // The match is exact, so a longer name such as "de_DE" gives English.
    auto const* language = Find([&](LanguageName const& l) { return l.locale == locale; });
    return language ? language->number : kEnglish;
}

int FindLanguageByName(std::string_view name) {
    // Searches only the languages with texts: "dutch" gives 7, but "Danish" gives 0 although
    // kLanguages has it.
    auto const* language = Find([&](LanguageName const& l) { return SameIgnoringCase(l.name, name); });
    return language ? language->number : 0;
}

std::string_view GetLanguageName(int language) {
    return Describe(language).name;
}

std::string_view GetLanguageLocaleName(int language) {
    return Describe(language).locale;
}

int GetBaseLanguage(int language) {
    return Describe(language).base;
}

bool IsLatinScriptLanguage(int language) {
    int const n = OrCurrent(language);
    return (n >= 1 && n <= 11) || (n >= 20 && n <= 25) || (n >= 32 && n <= 38);
}

std::string_view GetLanguageFontFace(int language) {
    if (IsLatinScriptLanguage(language)) return "Arial";
    // Bulgarian and Cyrillic have Russian as their base and so share its typeface.
    return GetBaseLanguage(language) == kRussian ? "Bulgarian Ariel" : "";
}

std::optional<std::string_view> GetLanguageFontFile(int language) {
    return OrCurrent(language) == kRussian ? std::optional<std::string_view>("Bariel.ttf") : std::nullopt;
}

char const* LocalText(int id) {
    return LoadLongString(LocalizeStringId(id));
}

int LocalizeStringId(int id, int language) {
    // Id 12 in German, number 4, becomes 12 + 3 * 1000 = 3012. The id passed must be the English
    // one, or it would be moved twice.
    return language < 0 || language > kLastLanguage ? 0 : MoveToLanguage(id, OrCurrent(language));
}

char const* LoadLongString(int localizedId) {
    if (char const* text = FindText(localizedId)) return text;
    // Undoes the move: 3012 goes back to 12, and 53012 to 50012. When English lacks the text too,
    // the caller gets an empty one and never null.
    char const* english = FindText(MoveToEnglish(localizedId));
    return english ? english : "";
}

bool DrivesOnRight(int language) {
    int const asked = OrCurrent(language);
    return asked != kBritish && asked != kJapanese;
}

}  // namespace tarmavox
