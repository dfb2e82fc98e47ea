#include "game/base/language.h"

#include <algorithm>

#include "game/base/letters.h"
#include "game/base/text_table.h"

namespace tarmavox {

namespace {

constexpr int kLastLanguage = 44;

int currentLanguage = kEnglish;

int OrCurrent(int language) {
    return language == 0 ? currentLanguage : language;
}

// The language that a test accepts, or nothing.
template <class Test>
LanguageName const* Find(Test test) {
    auto const found = std::ranges::find_if(kLanguageNames, test);
    return found == kLanguageNames.end() ? nullptr : &*found;
}

char const* FindText(int id) {
    auto const texts = GameTexts();
    auto const entry = std::ranges::lower_bound(texts, id, {}, &TextEntry::id);
    return entry != texts.end() && entry->id == id ? entry->text : nullptr;
}

}  // namespace

int CurrentLanguage() {
    return currentLanguage;
}

bool SetLanguage(int language) {
    if (language == 0) language = kEnglish;
    if (language == currentLanguage || !IsLanguageAvailable(language)) return false;
    currentLanguage = language;
    return true;
}

bool IsLanguageAvailable(int language) {
    return Find([&](LanguageName const& l) { return l.number == language; }) != nullptr;
}

int LanguageOfLocale(std::string_view locale) {
    auto const* language = Find([&](LanguageName const& l) { return l.locale == locale; });
    return language ? language->number : kEnglish;
}

int FindLanguageByName(std::string_view name) {
    auto const* language = Find([&](LanguageName const& l) { return SameIgnoringCase(l.name, name); });
    return language ? language->number : 0;
}

std::string_view GetLanguageName(int language) {
    auto const* found = Find([&](LanguageName const& l) { return l.number == OrCurrent(language); });
    return found ? found->name : "";
}

char const* LocalText(int id) {
    return LoadLongString(LocalizeStringId(id));
}

int LocalizeStringId(int id, int language) {
    return language < 0 || language > kLastLanguage ? 0 : MoveToLanguage(id, OrCurrent(language));
}

char const* LoadLongString(int localizedId) {
    if (char const* text = FindText(localizedId)) return text;
    char const* english = FindText(MoveToEnglish(localizedId));
    return english ? english : "";
}

bool DrivesOnRight(int language) {
    int const asked = OrCurrent(language);
    return asked != 2 && asked != kLastLanguage;
}

}  // namespace tarmavox
