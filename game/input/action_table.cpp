/*
 * Holds the table of actions and checks it while compiling. Other code reads it through
 * AllActions, for all rows in order, or through FactsOf, for a single number. In input_map.cpp,
 * DefaultDrivingBindings makes the usual controls from the rows, while IsReservedKey and
 * IsValidBinding take from them what a player may bind. The table is constant, so neither function
 * needs anything to be set up first. An action without a row gets empty facts, and IsValidBinding
 * then refuses it.
 */
#include "game/input/action_table.h"

#include <algorithm>

#include "platform/keys.h"
#include "texts/game/actions.h"

namespace tarmavox {

namespace {

using namespace platform;
using enum Action;
using enum ControlRule;
using enum Runs;

// Axes and buttons share one range of control numbers. kFirstButton has to agree with
// kFirstJoystickButton, by which InputMap::ReadJoysticks tells them apart; otherwise the rows
// would name other buttons, or axes. Strafe, for example, has control 6 + 2 = 8, which is button 2
// when counted from 0. DefaultDrivingBindings gives these same numbers to every joystick that can
// be bound.
constexpr int kTurnAxis = 0, kThrottleAxis = 1, kFirstButton = 6;  // of a joystick
// Bootleg can't have kKeyDown with Shift in its row: HardStop has that very pair, and
// EachHasAKeyOfItsOwn would stop the build. This number keeps the two rows apart.
constexpr int kKeyTurnAndDown = 224;                               // no key: only the name of two

// clang-format off
constexpr ActionFacts kActions[] = {
    {Fire,             text::kFireAction,             kKeysAndButtons, kWhileHeld, kKeySpace, kInTurns, kFirstButton},
    {NextWeapon,       text::kNextWeaponAction,       kKeysAndButtons, kOnce,      'W',       kInTurns, kFirstButton + 1},
    {LinkWeapons,      text::kLinkWeaponsAction,      kKeysAndButtons, kOnce,      'L'},
    {Accelerate,       text::kAccelerateAction,       kKeys,           kWhileHeld, kKeyUp,    kInTurns},
    {Brake,            text::kBrakeAction,            kKeys,           kWhileHeld, kKeyDown,  kInTurns},
    {TurnRight,        text::kTurnRightAction,        kKeys,           kWhileHeld, kKeyRight, kInTurns},
    {TurnLeft,         text::kTurnLeftAction,         kKeys,           kWhileHeld, kKeyLeft,  kInTurns},
    {ChangeCamera,     text::kChangeCameraAction,     kKeys,           kOnce,      'C',       kInTurns},
    {ToggleMirror,     text::kToggleMirrorAction,     kKeys,           kOnce,      'M',       kInTurns},
    {Chat,             text::kChatAction,             kKeys,           kOnce,      'Y'},
    {Hopper,           text::kHopperAction,           kKeys,           kOnce,      'H',       kInTurns},
    {Shields,          text::kShieldsAction,          kKeys,           kOnce,      'S',       kInTurns},
    {Airfoil,          text::kAirfoilAction,          kKeys,           kOnce,      'A',       kInTurns},
    {ToggleGear,       text::kToggleGearAction,       kKeys,           kOnce,      kKeyTab,   kInTurns},
    {TargetNext,       text::kTargetNextAction,       kKeys,           kOnce,      'T',       kInTurns},
    {JoystickThrottle, text::kJoystickThrottleAction, kAxes,           kWhileHeld, 0, 0,      kThrottleAxis},
    {JoystickTurn,     text::kJoystickTurnAction,     kAxes,           kWhileHeld, 0, 0,      kTurnAxis},
    {HardTurn,         text::kHardTurnAction,         kButtons,        kWhileHeld, 0, 0,      kFirstButton + 3},
    {Strafe,           text::kStrafeAction,           kButtons,        kWhileHeld, 0, 0,      kFirstButton + 2},

    // The driver knows these moves by the pedals and the modifiers. They stand here to be listed.
    {HardStop,         text::kHardStopAction,         kOpenKey, kWhileHeld, kKeyDown,        kShiftHeld},
    {HardAccelerate,   text::kHardAccelerateAction,   kOpenKey, kWhileHeld, kKeyUp,          kShiftHeld},
    {Bootleg,          text::kBootlegAction,          kOpenKey, kWhileHeld, kKeyTurnAndDown, kShiftHeld},
    {StraightenOnRoad, text::kStraightenOnRoadAction, kOpenKey, kWhileHeld, kKeyUp,          kControlHeld},
    // Shift with any key of TargetNext.
    {TargetNearest,    text::kTargetNearestAction,    kOpenKey, kOnce,      0,               kShiftHeld},

    {SelfDestroy,      text::kSelfDestroyAction,      kOpenKey, kOnce, kKeyF1 + 9},
    {ZoomMapIn,        text::kZoomMapInAction,        kOpenKey, kOnce, kKeyEquals, kInTurns},
    {ZoomMapOut,       text::kZoomMapOutAction,       kOpenKey, kOnce, kKeyMinus, kInTurns},
    {ShowRequirements, text::kShowRequirementsAction, kOpenKey, kOnce, kKeyF1 + 2, kInTurns},
    {ToggleDashboard,  text::kToggleDashboardAction,  kOpenKey, kOnce, kKeyF1 + 3},
    {ToggleMapMode,    text::kToggleMapModeAction,    kOpenKey, kOnce, kKeyF1 + 4},
    {MachineGun,       text::kMachineGunAction,       kOpenKey, kOnce, '1'},
    {Missiles,         text::kMissilesAction,         kOpenKey, kOnce, '2'},
    {SmokeScreen,      text::kSmokeScreenAction,      kOpenKey, kOnce, '3'},
    {Mines,            text::kMinesAction,            kOpenKey, kOnce, '4'},
    {OilSlick,         text::kOilSlickAction,         kOpenKey, kOnce, '5'},
    {TogglePanels,     text::kTogglePanelsAction,     kOpenKey, kOnce},
    {ToggleEquipment,  text::kToggleEquipmentAction,  kOpenKey, kOnce},
    {CheckUp,          text::kCheckUpAction,          kOpenKey, kOnce},

    {GameMenu,             text::kGameMenuAction,             kKeptKey, kOnce,      kKeyEscape},
    {ToggleObjectTextures, text::kToggleObjectTexturesAction, kKeptKey, kOnce,      'O', kControlHeld},
    {ToggleGroundTextures, text::kToggleGroundTexturesAction, kKeptKey, kOnce,      'G', kControlHeld},
    {ToggleSky,            text::kToggleSkyAction,            kKeptKey, kOnce,      'S', kControlHeld},
    {FogOut,               text::kFogOutAction,               kKeptKey, kWhileHeld, 'L', kControlHeld},
    {FogIn,                text::kFogInAction,                kKeptKey, kWhileHeld, 'K', kControlHeld},
    {ToggleNight,          text::kToggleNightAction,          kKeptKey, kOnce,      'D', kControlHeld},
    {ShowShortcuts,        text::kShowShortcutsAction,        kKeptKey, kOnce,      'I', kControlHeld},
    {ToggleResolution,     text::kToggleResolutionAction,     kKeptKey, kOnce,      'Q', kControlHeld},
    {TogglePriority,       text::kTogglePriorityAction,       kKeptKey, kOnce,      'R', kControlHeld | kAltHeld},
    {CheatCode,            0,                                 kKeptKey, kOnce,      'X', kControlHeld | kAltHeld},

    {Help,             text::kHelpAction,             kProgramKey, kOnce, kKeyF1},
    {ToggleFullScreen, text::kToggleFullScreenAction, kProgramKey, kOnce, kKeyEnter, kAltHeld},
    {ShowVersion,      0,                             kProgramKey, kOnce, 'V',       kControlHeld},
};
// clang-format on

// Otherwise players who have saved their keys never get that of a new action.
static_assert(
    std::ranges::count_if(kActions,
                          [](ActionFacts const& a) { return a.IsChosenByPlayer() && a.since == 1; }) == 19,
    "A new action that the player chooses controls for needs the next `since`, the last value of its row");

// Compares each row with those after it, so that every pair is met once. Key 0 stands for no key
// and can't clash, which lets TogglePanels and JoystickTurn both have it. Joystick controls aren't
// compared and have to be kept apart by hand: InputMap::SetBindings keeps one action for each
// control of a joystick, the last in the list.
constexpr bool EachHasAKeyOfItsOwn() {
    // kInTurns isn't a key that is held, so it doesn't set two rows apart. Shields on 'S' counts
    // as 0 here and ToggleSky on 'S' as kControlHeld, so both can stay. A new row with 'S' and no
    // modifiers would clash with Shields, although their modifiers are 0 and 8.
    auto const held = [](ActionFacts const& action) { return action.modifiers & ~kInTurns; };
    for (ActionFacts const& a : kActions)
        for (ActionFacts const* b = &a + 1; b != std::end(kActions); ++b)
            if (a.key && a.key == b->key && held(a) == held(*b)) return false;
    return true;
}
static_assert(EachHasAKeyOfItsOwn(), "Two actions with the same usual key: one of them would never get it");

}  // namespace

// The span shows the constant table itself, so it stays valid while the program runs.
// DefaultDrivingBindings keeps the order of the rows within each device.
std::span<ActionFacts const> AllActions() {
    return kActions;
}

// Takes any number, even one read from a file. The first row with that action counts, so a second
// row for it would never be found here.
ActionFacts const& FactsOf(int action) {
    // Static because callers get a reference to it. Its rule is kOpenKey, so IsChosenByPlayer() is
    // false for it.
    static constexpr ActionFacts kNone;
    auto const found = std::ranges::find(kActions, static_cast<Action>(action), &ActionFacts::action);
    // An Action has 8 bits, so the cast above turns 258 into 2, which is Fire. Comparing the whole
    // number again refuses it. The test for the end must come first, since found points to no row
    // there.
    return found != std::end(kActions) && action == static_cast<int>(found->action) ? *found : kNone;
}

}  // namespace tarmavox
