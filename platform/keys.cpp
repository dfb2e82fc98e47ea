/*
 * Turns SDL keys into virtual-key numbers and reports modifier and lock states. KeyNumber tries
 * letters by symbol, then digits, number pad and function keys by place, then signs by symbol, and
 * falls back on the place for the rest. NamedKey's table serves both the signs and that fallback.
 */
#include "platform/keys.h"

#include <SDL2/SDL.h>

#include "platform/key_numbers.h"

namespace platform {

namespace {

// Left and right modifiers share one number, as do both Enter keys. Letters, digits and function
// keys give 0 here, so KeyNumber has to deal with them first.
int NamedKey(SDL_Scancode place) {
    switch (place) {
        case SDL_SCANCODE_BACKSPACE:
            return kKeyBackspace;
        case SDL_SCANCODE_TAB:
            return kKeyTab;
        case SDL_SCANCODE_RETURN:
        case SDL_SCANCODE_KP_ENTER:
            return kKeyEnter;
        case SDL_SCANCODE_LSHIFT:
        case SDL_SCANCODE_RSHIFT:
            return kKeyShift;
        case SDL_SCANCODE_LCTRL:
        case SDL_SCANCODE_RCTRL:
            return kKeyControl;
        case SDL_SCANCODE_LALT:
        case SDL_SCANCODE_RALT:
            return kKeyAlt;
        case SDL_SCANCODE_PAUSE:
            return kKeyPause;
        case SDL_SCANCODE_CAPSLOCK:
            return kKeyCapsLock;
        case SDL_SCANCODE_ESCAPE:
            return kKeyEscape;
        case SDL_SCANCODE_SPACE:
            return kKeySpace;
        case SDL_SCANCODE_PAGEUP:
            return kKeyPageUp;
        case SDL_SCANCODE_PAGEDOWN:
            return kKeyPageDown;
        case SDL_SCANCODE_END:
            return kKeyEnd;
        case SDL_SCANCODE_HOME:
            return kKeyHome;
        case SDL_SCANCODE_LEFT:
            return kKeyLeft;
        case SDL_SCANCODE_UP:
            return kKeyUp;
        case SDL_SCANCODE_RIGHT:
            return kKeyRight;
        case SDL_SCANCODE_DOWN:
            return kKeyDown;
        case SDL_SCANCODE_PRINTSCREEN:
            return kKeyPrintScreen;
        case SDL_SCANCODE_INSERT:
            return kKeyInsert;
        case SDL_SCANCODE_DELETE:
            return kKeyDelete;
        case SDL_SCANCODE_KP_MULTIPLY:
            return kKeyMultiply;
        case SDL_SCANCODE_KP_PLUS:
            return kKeyAdd;
        case SDL_SCANCODE_KP_MINUS:
            return kKeySubtract;
        case SDL_SCANCODE_KP_DIVIDE:
            return kKeyDivide;
        case SDL_SCANCODE_NUMLOCKCLEAR:
            return kKeyNumLock;
        case SDL_SCANCODE_SCROLLLOCK:
            return kKeyScrollLock;
        case SDL_SCANCODE_SEMICOLON:
            return kKeySemicolon;
        case SDL_SCANCODE_EQUALS:
            return kKeyEquals;
        case SDL_SCANCODE_COMMA:
            return kKeyComma;
        case SDL_SCANCODE_MINUS:
            return kKeyMinus;
        case SDL_SCANCODE_PERIOD:
            return kKeyPeriod;
        case SDL_SCANCODE_SLASH:
            return kKeySlash;
        case SDL_SCANCODE_GRAVE:
            return kKeyBackquote;
        case SDL_SCANCODE_LEFTBRACKET:
            return kKeyLeftBracket;
        case SDL_SCANCODE_BACKSLASH:
            return kKeyBackslash;
        case SDL_SCANCODE_RIGHTBRACKET:
            return kKeyRightBracket;
        case SDL_SCANCODE_APOSTROPHE:
            return kKeyQuote;
        default:
            return 0;
    }
}

// Where signs stand on the keyboard that the numbers were made for.
constexpr struct {
    // Compared with SDL's symbol, which is the key's character without Shift. That is why '+' is
    // listed beside '=': some layouts give it a key of its own.
    char sign;
    SDL_Scancode place;
} kSigns[] = {
    {';', SDL_SCANCODE_SEMICOLON},  {'=', SDL_SCANCODE_EQUALS},       {'+', SDL_SCANCODE_EQUALS},
    {',', SDL_SCANCODE_COMMA},      {'-', SDL_SCANCODE_MINUS},        {'.', SDL_SCANCODE_PERIOD},
    {'/', SDL_SCANCODE_SLASH},      {'`', SDL_SCANCODE_GRAVE},        {'[', SDL_SCANCODE_LEFTBRACKET},
    {'\\', SDL_SCANCODE_BACKSLASH}, {']', SDL_SCANCODE_RIGHTBRACKET}, {'\'', SDL_SCANCODE_APOSTROPHE},
};

// Num Lock chooses between digits and the way keys.
int NumberPadKey(int digit, bool numLock) {
    // Indexed by digit: 0 is Insert, 5 is Clear and 7 is Home. With Num Lock, 7 gives 96 + 7 = 103
    // instead.
    constexpr int kWays[] = {kKeyInsert, kKeyEnd,   kKeyDown, kKeyPageDown, kKeyLeft,
                             kKeyClear,  kKeyRight, kKeyHome, kKeyUp,       kKeyPageUp};
    return numLock ? kKeyNumpad0 + digit : kWays[digit];
}

}  // namespace

// A release may map differently from its press when Num Lock or the layout has changed, so AddKey
// keeps the number from the press.
int KeyNumber(SDL_Keysym const& keysym) {
    SDL_Scancode const place = keysym.scancode;
    SDL_Keycode const symbol = keysym.sym;
    bool const numLock = keysym.mod & KMOD_NUM;
    // Letters and signs follow the player's keyboard layout, digits and all others their place.
    if (symbol >= 'a' && symbol <= 'z') return symbol - 'a' + 'A';
    // SDL's places run from 1 to 9 with 0 behind them, unlike ASCII, so 0 needs a line of its own.
    // The number pad has the same order.
    if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) return '1' + (place - SDL_SCANCODE_1);
    if (place == SDL_SCANCODE_0) return '0';
    if (place >= SDL_SCANCODE_KP_1 && place <= SDL_SCANCODE_KP_9)
        return NumberPadKey(1 + place - SDL_SCANCODE_KP_1, numLock);
    if (place == SDL_SCANCODE_KP_0) return NumberPadKey(0, numLock);
    if (place == SDL_SCANCODE_KP_PERIOD) return numLock ? kKeyDecimal : kKeyDelete;
    if (place >= SDL_SCANCODE_F1 && place <= SDL_SCANCODE_F12) return kKeyF1 + (place - SDL_SCANCODE_F1);
    // Behind the digits, so that the 6 key of a French layout, whose symbol is '-', stays 6. Ahead
    // of the letter places, so that its comma, which stands where a US keyboard has M, isn't taken
    // for M.
    for (auto const& s : kSigns)
        if (symbol == s.sign) return NamedKey(s.place);
    // A layout without Latin letters still has the keys in their places.
    if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return 'A' + (place - SDL_SCANCODE_A);
    // Also reached by a key whose symbol has no entry above: the German ö stands at the
    // semicolon's place and gives 186.
    return NamedKey(place);
}

int HeldModifiers() {
    SDL_Keymod const held = SDL_GetModState();
    // Either side of the keyboard counts. Shift and Alt together give 1 | 4 = 5.
    return (held & KMOD_SHIFT ? kShiftHeld : 0) | (held & KMOD_CTRL ? kControlHeld : 0) |
           (held & KMOD_ALT ? kAltHeld : 0);
}

bool LockKeyOn(Key key) {
    SDL_Keymod const on = SDL_GetModState();
    // The masked bit becomes true when it isn't zero; a key that is none of the three locks gives
    // false.
    return key == kKeyCapsLock     ? on & KMOD_CAPS
           : key == kKeyNumLock    ? on & KMOD_NUM
           : key == kKeyScrollLock ? on & KMOD_SCROLL
                                   : false;
}

}  // namespace platform
