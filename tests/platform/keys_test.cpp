/*
 * Checks that a key's number follows its symbol where that is a letter or sign with a number, and
 * its place on the keyboard otherwise.
 */
#include "platform/keys.h"

#include <gtest/gtest.h>

#include "platform/key_numbers.h"

namespace platform {
namespace {

// The French Q place types 'a' and gives 'A', while '&' and the Cyrillic letter 0x446 do not
// decide, so their places give '1' and 'W'.
TEST(KeysTest, LettersAndSignsGoByTheirNamesOnEveryKeyboard) {
    struct {
        char const* keyboard;
        SDL_Scancode place;
        SDL_Keycode symbol;
        int key;
    } const cases[] = {
        {"English", SDL_SCANCODE_EQUALS, '=', kKeyEquals},
        {"German", SDL_SCANCODE_RIGHTBRACKET, '+', kKeyEquals},
        {"Swedish", SDL_SCANCODE_MINUS, '+', kKeyEquals},
        {"Swedish", SDL_SCANCODE_SLASH, '-', kKeyMinus},
        {"French", SDL_SCANCODE_Q, 'a', 'A'},
        {"French", SDL_SCANCODE_1, '&', '1'},
        {"Russian", SDL_SCANCODE_W, 0x446, 'W'},
    };
    for (auto const& c : cases) {
        SDL_Keysym const pressed{.scancode = c.place, .sym = c.symbol, .mod = KMOD_NONE, .unused = 0};
        EXPECT_EQ(KeyNumber(pressed), c.key) << c.keyboard << ", place " << c.place;
    }
}

}  // namespace
}  // namespace platform
