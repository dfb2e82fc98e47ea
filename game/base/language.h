// The player's language, and the game's texts in it.
#pragma once

#include <string_view>

#include "game/base/language_names.h"

namespace tarmavox {

// Languages are numbered 1 to 44; 0 in an argument means the current one.
int CurrentLanguage();
// False, and no change, when it is the current language already or the game has no texts in it. 0 is English.
bool SetLanguage(int language);
bool IsLanguageAvailable(int language);
// "de" is German. English when the game doesn't speak the desktop's language.
int LanguageOfLocale(std::string_view locale);
// "german" or "German"; 0 when the game doesn't speak it.
int FindLanguageByName(std::string_view name);
// "German": also the name of the folders that hold files in that language.
std::string_view GetLanguageName(int language = 0);

// A text in the player's language, in bytes of the Western code page. English stands in where the language
// lacks it; an id without a text gives an empty one. It stays valid for the whole run.
char const* LocalText(int id);

// The id of a text in a language's own block; 0 when there is no such language.
int LocalizeStringId(int id, int language = 0);
// The text of an id that is in its language's block already.
char const* LoadLongString(int localizedId);

// The typeface that texts are drawn in.
constexpr std::string_view GetLanguageFontFace() {
    return "Arial";
}
// The side of the road that the players of a language expect. British English is 2, Japanese 44.
bool DrivesOnRight(int language = 0);

}  // namespace tarmavox
