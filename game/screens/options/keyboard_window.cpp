/*
 * Draws a keyboard from hot spot maps and reports the keys that are pressed on the real one or
 * clicked on the picture. Initialize loads the main keys and two versions of the number pad;
 * drawing and clicking both ask NumberPad for the one that fits Num Lock at that moment. Key codes
 * link the parts: they index the colours set from outside, choose the symbol and are the value
 * sent to the owner.
 */
#include "game/screens/options/keyboard_window.h"

#include <algorithm>
#include <utility>

#include "game/display/keyed_bitmap.h"
#include "game/display/window_manager.h"
#include "game/screens/options/key_names.h"

namespace tarmavox {

namespace {

using namespace platform;

constexpr int kKeysMap = 201, kDigitsMap = 301, kArrowsMap = 401;
constexpr int kNameHeight = 10;
constexpr int kCapRim = 3;  // how far a key's cap reaches beside its spot, where a long name may stand

// Keys with a sign in place of a name, and the sign's place in the strip.
constexpr int kSymbolWidth = 13, kSymbolHeight = 10;
struct Symbol {
    int key, index;
};
constexpr Symbol kSymbols[] = {{kKeyTab, 0},    {kKeyShift, 1},    {kKeyUp, 1},       {kKeyBackspace, 2},
                               {kKeyLeft, 2},   {kKeyEnter, 3},    {kKeyDown, 4},     {kKeyRight, 5},
                               {kKeyDivide, 6}, {kKeyMultiply, 7}, {kKeySubtract, 8}, {kKeyAdd, 9}};

struct Lamp {
    platform::Key key;
    int x;
};
constexpr Lamp kLamps[] = {{kKeyNumLock, 452}, {kKeyCapsLock, 468}, {kKeyScrollLock, 484}};
constexpr int kLampY = 30, kLampWidth = 5, kLampHeight = 8;

}  // namespace

KeyboardWindow::KeyboardWindow(Point at, int id)
    : GraphicWindow("keyboard.bmp", at, id, nullptr, StandardColors::transparent),
      lamps_(LoadGameBitmap("keylight.bmp")),
      symbols_(LoadKeyedBitmap("nontext.bmp")) {
    // The array has no initial values of its own, and DrawKey reads it even if SetKeyColors was
    // never called.
    colors_.fill(kNoFill);
}

void KeyboardWindow::Initialize() {
    keys_ = LoadKeys(kKeysMap);
    digits_ = LoadKeys(kDigitsMap);
    arrows_ = LoadKeys(kArrowsMap);
}

std::vector<KeyboardWindow::Key> KeyboardWindow::LoadKeys(int mapId) {
    HotSpotMap map;
    LoadHotSpotMap(map, mapId);
    std::vector<Key> keys;
    for (HotSpot const& spot : map) {
        // DrawKey uses the code as an index into colors_, so spots outside 0 to kKeyCount - 1 must
        // not get into the lists.
        if (spot.code < 0 || spot.code >= kKeyCount) continue;
        bool const hasSymbol =
            spot.code == kKeySpace || std::ranges::count(kSymbols, spot.code, &Symbol::key);
        Key key{spot, hasSymbol ? "" : GetKeyName(spot.code), MFont("Arial", kNameHeight)};
        Rect const room = spot.Bounds();
        // The name may use the rim on both sides, where DrawKey lets it stand: a spot 20 wide
        // leaves 26.
        key.font.FitText(key.name, {room.Width() + 2 * kCapRim, room.Height() + 1});
        keys.push_back(std::move(key));
    }
    return keys;
}

std::vector<KeyboardWindow::Key> const& KeyboardWindow::NumberPad() const {
    return LockKeyOn(kKeyNumLock) ? digits_ : arrows_;
}

void KeyboardWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    GraphicWindow::DrawContent(target, area);
    for (Lamp const& lamp : kLamps) {
        int const left = LockKeyOn(lamp.key) ? 0 : kLampWidth;
        lamps_.Blt(target, {area.left + lamp.x, area.top + kLampY},
                   {left, 0, left + kLampWidth, kLampHeight});
    }
    for (Key const& key : keys_) DrawKey(target, area, key);
    for (Key const& key : NumberPad()) DrawKey(target, area, key);
}

void KeyboardWindow::DrawKey(CBackBuffer& target, Rect const& area, Key const& key) const {
    Rect place = key.spot.Bounds().Moved(area.left, area.top);
    ++place.right, ++place.bottom;
    int const code = key.spot.code;
    // The test for kNoFill has to come before the cast, which keeps just the low eight bits.
    if (colors_[code] != kNoFill) target.FillRect(place, static_cast<std::uint8_t>(colors_[code]));
    auto const symbol = std::ranges::find(kSymbols, code, &Symbol::key);
    // Names in a smaller font start lower so that they end level with the others: a line height of
    // 7 starts 10 - 7 = 3 below the top, one of 10 at the top.
    if (symbol != std::end(kSymbols))
        symbols_.Blt(target, {place.left, place.top + 1},
                     Rect::Sized(symbol->index * kSymbolWidth, 0, kSymbolWidth, kSymbolHeight));
    else
        target.DrawText(key.name,
                        {place.left - kCapRim, place.top + kNameHeight - key.font.LineHeight(),
                         place.right + kCapRim, place.bottom},
                        key.font, kBlack, TextAlign::Center);
}

// No action can have Escape: it leaves the screen from here, too.
bool KeyboardWindow::OnKeyDown(int key, int) {
    if (key == kKeyEscape) return false;
    // heldKey_ is the latest key pressed: repeated calls with key 65 tell the owner once, until
    // OnKeyUp sets it back to 0.
    if (std::exchange(heldKey_, key) != key) Tell(kActivated, key);
    return true;
}

bool KeyboardWindow::OnKeyUp(int, int) {
    heldKey_ = 0;
    return true;
}

bool KeyboardWindow::OnMouseDown(Point at, MouseButton) {
    WindowManager().PushKeyFocusWindow(*this);
    // as_const gives both pointers the same type, which the braced list needs. The main keys are
    // tried first and the loop ends at a hit, so a click reports at most one key.
    for (std::vector<Key> const* keys : {&std::as_const(keys_), &NumberPad()}) {
        auto const hit = std::ranges::find_if(*keys, [at](Key const& key) { return key.spot.Contains(at); });
        if (hit == keys->end()) continue;
        Tell(kActivated, hit->spot.code);
        break;
    }
    return true;
}

}  // namespace tarmavox
