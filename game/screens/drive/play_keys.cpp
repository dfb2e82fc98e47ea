#include "game/screens/drive/play_keys.h"

#include <algorithm>
#include <iterator>

namespace tarmavox {

namespace {

using namespace platform;

struct FixedKey {
    Action action;
    int key;
    int modifiers = 0;
    bool isCommand = true;
};

// The driver knows these moves by the pedals and the modifiers. They stand here to be listed, and every other
// meaning of their keys goes before them.
constexpr int kKeyTurnAndDown = 224;  // no key: only the name of two
constexpr FixedKey kMoves[] = {
    {Action::HardStop, kKeyDown, kShiftHeld, false},
    {Action::HardAccelerate, kKeyUp, kShiftHeld, false},
    {Action::Bootleg, kKeyTurnAndDown, kShiftHeld, false},
    {Action::StraightenOnRoad, kKeyUp, kControlHeld, false},
};

// The player may give these keys another meaning.
constexpr FixedKey kPlainKeys[] = {
    {Action::GameMenu, kKeyEscape},
    {Action::MachineGun, '1'},
    {Action::Missiles, '2'},
    {Action::SmokeScreen, '3'},
    {Action::Mines, '4'},
    {Action::OilSlick, '5'},
    {Action::ZoomMapIn, kKeyEquals},
    {Action::ZoomMapOut, kKeyMinus},
    {Action::ShowRequirements, kKeyF1 + 2},
    {Action::ToggleDashboard, kKeyF1 + 3},
    {Action::ToggleMapMode, kKeyF1 + 4},
    {Action::SelfDestroy, kKeyF1 + 9},
};

// These keep theirs, also where the plain key counts with any modifier.
constexpr FixedKey kChords[] = {
    {Action::ToggleObjectTextures, 'O', kControlHeld},
    {Action::ToggleGroundTextures, 'G', kControlHeld},
    {Action::ToggleSky, 'S', kControlHeld},
    {Action::FogOut, 'L', kControlHeld, false},
    {Action::FogIn, 'K', kControlHeld, false},
    {Action::ToggleNight, 'D', kControlHeld},
    {Action::ShowShortcuts, 'I', kControlHeld},
    {Action::ToggleResolution, 'Q', kControlHeld},
    {Action::TogglePriority, 'R', kControlHeld | kAltHeld},
    {Action::CheatCode, 'X', kControlHeld | kAltHeld},
};

// These work on every screen, and go before all others.
constexpr FixedKey kProgramKeys[] = {
    {Action::Help, kKeyF1},
    {Action::ToggleFullScreen, kKeyEnter, kAltHeld},
    {Action::ShowVersion, 'V', kControlHeld},
};

Binding BindingOf(FixedKey const& fixed) {
    return {0, static_cast<int>(fixed.action), fixed.key, fixed.modifiers, fixed.isCommand, 0};
}

}  // namespace

Action ProgramKeyAction(int key, int modifiers) {
    for (FixedKey const& fixed : kProgramKeys)
        if (fixed.key == key && (!fixed.modifiers || fixed.modifiers == modifiers)) return fixed.action;
    return Action::None;
}

BindingList PlayBindings(BindingList const& ofPlayer) {
    BindingList all;
    std::ranges::transform(kMoves, std::back_inserter(all), BindingOf);
    for (Binding const& own : ofPlayer)
        if (own.device == 0 && own.action == static_cast<int>(Action::TargetNext))
            all.push_back(BindingOf({Action::TargetNearest, own.control, kShiftHeld}));
    std::ranges::transform(kPlainKeys, std::back_inserter(all), BindingOf);
    all.insert(all.end(), ofPlayer.begin(), ofPlayer.end());
    std::ranges::transform(kChords, std::back_inserter(all), BindingOf);
    std::ranges::transform(kProgramKeys, std::back_inserter(all), BindingOf);
    return all;
}

BindingList PlayerBindings(BindingList const& all) {
    BindingList bindings;
    std::ranges::copy_if(all, std::back_inserter(bindings),
                         [](Binding const& b) { return IsBindableAction(b.action); });
    return bindings;
}

}  // namespace tarmavox
