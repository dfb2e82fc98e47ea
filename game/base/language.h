// The languages of the game, and its texts in the player's language.
#pragma once

#include <string>
#include <string_view>

namespace tarmavox {

// Languages are numbered 1 to kLanguageCount; 0 in an argument means the current one.
inline constexpr int kLanguageCount = 44;
inline constexpr int kEnglish = 1;

int CurrentLanguage();
// False, and no change, when it is the current language already or the game has no texts in it.
bool SetLanguage(int language);
bool IsLanguageAvailable(int language);
// The language of the player's desktop when the game speaks it, else English.
int GetUserLanguage();
// "german" or "German"; 0 when there is no such language.
int FindLanguageByName(std::string_view name);
// "German": also the name of the folders that hold files in that language.
std::string_view GetLanguageName(int language);
// The typeface that shows the language's letters, or an empty name when the game has none.
std::string_view GetLanguageFontFace(int language = 0);
// The side of the road that its players expect.
bool DrivesOnRight(int language = 0);

// A text in the player's language, in the bytes of the Western code page. English stands in where the
// language lacks it; an id without a text gives an empty one. It stays valid for the whole run.
char const* LocalText(int id);

// Every language has a block of 1000 ids: the id of an English text, moved to the language's block.
int LocalizeStringId(int id, int language = 0);
// The text of an id that has been moved already.
char const* LoadLongString(int localizedId);

}  // namespace tarmavox
