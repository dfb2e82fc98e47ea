// The player's language, and the game's texts in it.
#pragma once

#include <optional>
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
// "German": also the name of the folders that hold files in that language. Empty for no language.
std::string_view GetLanguageName(int language = 0);

// A text in the player's language, in bytes of the Western code page. English stands in where the language
// lacks it; an id without a text gives an empty one. It stays valid for the whole run.
char const* LocalText(int id);

// The id of a text in a language's own block; 0 when there is no such language.
int LocalizeStringId(int id, int language = 0);
// The text of an id that is in its language's block already.
char const* LoadLongString(int localizedId);

// What a system calls a language, "german-swiss"; empty for those that it has no name for.
std::string_view GetLanguageLocaleName(int language = 0);
// The language whose letters another one is written in: German for Swiss German.
int GetBaseLanguage(int language = 0);
bool IsLatinScriptLanguage(int language = 0);
// The typeface that texts are drawn in; empty when there is none for a language's letters.
std::string_view GetLanguageFontFace(int language = 0);
// The file in the folder of fonts that brings that typeface, when no system has it.
std::optional<std::string_view> GetLanguageFontFile(int language = 0);
// The side of the road that the players of a language expect. British English is 2, Japanese 44.
bool DrivesOnRight(int language = 0);

}  // namespace tarmavox
