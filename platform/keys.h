// Virtual-key numbers, as key-binding files store them. Digits and capital letters are their own ASCII codes.
#pragma once

namespace platform {

enum Key : int {
    kKeyBackspace = 8,
    kKeyTab = 9,
    kKeyClear = 12,
    kKeyEnter = 13,
    kKeyShift = 16,
    kKeyControl = 17,
    kKeyAlt = 18,
    kKeyPause = 19,
    kKeyCapsLock = 20,
    kKeyEscape = 27,
    kKeySpace = 32,
    kKeyPageUp = 33,
    kKeyPageDown = 34,
    kKeyEnd = 35,
    kKeyHome = 36,
    kKeyLeft = 37,
    kKeyUp = 38,
    kKeyRight = 39,
    kKeyDown = 40,
    kKeyPrintScreen = 44,
    kKeyInsert = 45,
    kKeyDelete = 46,
    kKeyNumpad0 = 96,
    kKeyMultiply = 106,
    kKeyAdd = 107,
    kKeySubtract = 109,
    kKeyDecimal = 110,
    kKeyDivide = 111,
    kKeyF1 = 112,
    kKeyF4 = 115,
    kKeyF12 = 123,
    kKeyNumLock = 144,
    kKeyScrollLock = 145,
    kKeySemicolon = 186,
    kKeyEquals = 187,
    kKeyComma = 188,
    kKeyMinus = 189,
    kKeyPeriod = 190,
    kKeySlash = 191,
    kKeyBackquote = 192,
    kKeyLeftBracket = 219,
    kKeyBackslash = 220,
    kKeyRightBracket = 221,
    kKeyQuote = 222,
};

inline constexpr int kKeyCount = 256;

enum ModifierMask : int { kShiftHeld = 1, kControlHeld = 2, kAltHeld = 4 };

// Asked at this moment, on the main thread.
int HeldModifiers();
bool LockKeyOn(Key key);  // Caps Lock, Num Lock, Scroll Lock

}  // namespace platform
