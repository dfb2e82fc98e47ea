#include "game/input/input_map.h"

#include <algorithm>
#include <cstdlib>

namespace tarmavox {

namespace {

constexpr int kAnyShiftOrControl = platform::kShiftHeld | platform::kControlHeld;

bool RunsOnce(Action action) {
    switch (action) {
        case Action::NextWeapon:
        case Action::LinkWeapons:
        case Action::ChangeCamera:
        case Action::ToggleMirror:
        case Action::Chat:
        case Action::Hopper:
        case Action::Shields:
        case Action::Airfoil:
        case Action::ToggleGear:
        case Action::TargetNext:
        case Action::TargetNearest:
        case Action::SelfDestroy:
            return true;
        default:
            return false;
    }
}

// What is done in a hard turn or a drift counts with Shift and Ctrl held too.
int ModifierMask(Action action) {
    bool const whileTurning =
        action <= Action::TargetNext && action != Action::LinkWeapons && action != Action::Chat;
    return whileTurning ? kAnyShiftOrControl : 0;
}

Binding Key(Action action, int key) {
    return {0, static_cast<int>(action), key, 0, RunsOnce(action), ModifierMask(action)};
}

}  // namespace

BindingList DefaultDrivingBindings() {
    using namespace platform;
    BindingList list = {
        Key(Action::Accelerate, kKeyUp), Key(Action::Brake, kKeyDown),     Key(Action::TurnRight, kKeyRight),
        Key(Action::TurnLeft, kKeyLeft), Key(Action::ToggleGear, kKeyTab), Key(Action::Fire, kKeySpace),
        Key(Action::NextWeapon, 'W'),    Key(Action::LinkWeapons, 'L'),    Key(Action::ChangeCamera, 'C'),
        Key(Action::ToggleMirror, 'M'),  Key(Action::TargetNext, 'T'),     Key(Action::Airfoil, 'A'),
        Key(Action::Hopper, 'H'),        Key(Action::Shields, 'S'),        Key(Action::Chat, 'Y'),
    };
    for (int joystick = 1; joystick <= kBoundJoysticks; ++joystick) {
        struct {
            Action action;
            int control;
        } const controls[] = {
            {Action::Fire, 6},         {Action::NextWeapon, 7},
            {Action::JoystickTurn, 0}, {Action::JoystickThrottle, 1},
            {Action::Strafe, 8},       {Action::HardTurn, 9},
        };
        for (auto const& c : controls)
            list.push_back({joystick, static_cast<int>(c.action), c.control, 0, RunsOnce(c.action), 0});
    }
    return list;
}

bool IsBindableAction(int action) {
    return (action >= 2 && action <= 16) || action == 21 || action == 22 || action == 37 || action == 38;
}

bool IsReservedKey(int key) {
    using namespace platform;
    int const reserved[] = {kKeyNumLock, kKeyPrintScreen, kKeyEscape, kKeyControl, kKeyShift, kKeyAlt};
    return std::ranges::find(reserved, key) != std::end(reserved);
}

bool IsValidBinding(Binding& binding) {
    int const controls = binding.device == 0 ? platform::kKeyCount : kJoystickControls;
    if (binding.device < 0 || binding.device > kBoundJoysticks || binding.control < 0 ||
        binding.control >= controls || binding.modifierSet != 0 || !IsBindableAction(binding.action))
        return false;
    if (binding.device == 0 && IsReservedKey(binding.control)) return false;
    Action const action = static_cast<Action>(binding.action);
    binding.isCommand = RunsOnce(action);
    binding.modifierMask = binding.device == 0 ? ModifierMask(action) : 0;
    return true;
}

void InputMap::SetBindings(BindingList bindings) {
    *this = InputMap();
    bindings_ = std::move(bindings);
    for (Binding const& b : bindings_) {
        int const controls = b.device == 0 ? platform::kKeyCount : kJoystickControls;
        if (b.action < 0 || b.action >= kActionCount || b.control < 0 || b.control >= controls) continue;
        Action const action = static_cast<Action>(b.action);
        if (b.device == 0) {
            commands_[b.action] = b.isCommand;
            for (int set = 0; set < 8; ++set)
                if (b.modifierMask ? (set & b.modifierMask) == set : set == (b.modifierSet & 7))
                    keys_[set][b.control] = action;
        } else if (b.device > 0 && b.device <= kBoundJoysticks) {
            joysticks_[b.device - 1][b.control] = action;
        }
    }
}

Action InputMap::KeyAction(int key, int modifiers) const {
    return key >= 0 && key < platform::kKeyCount ? keys_[modifiers & 7][key] : Action::None;
}

InputMap::KeyMeaning InputMap::KeyDown(int key, KeyState const& keyboard) {
    if (IsModifierKey(key)) {
        HoldAgain(keyboard);
        return {};
    }
    Action const action = KeyAction(key, keyboard.Modifiers());
    if (action == Action::None) return {};
    held_[static_cast<int>(action)] = tapped_[static_cast<int>(action)] = true;
    return {action, commands_[static_cast<int>(action)]};
}

void InputMap::KeyUp(int key, KeyState const& keyboard) {
    if (IsModifierKey(key)) return HoldAgain(keyboard);
    held_[static_cast<int>(KeyAction(key, keyboard.Modifiers()))] = false;
}

void InputMap::HoldAgain(KeyState const& keyboard) {
    held_.fill(false);
    for (int const key : keyboard.Held())
        if (!IsModifierKey(key)) held_[static_cast<int>(KeyAction(key, keyboard.Modifiers()))] = true;
    held_[static_cast<int>(Action::None)] = false;
}

void InputMap::ReadJoysticks(JoystickManager const& joysticks) {
    int const count = std::min(joysticks.Count(), kBoundJoysticks);
    values_.fill(0);
    for (int j = 0; j < count; ++j)
        for (int control = 0; control < kJoystickControls; ++control) {
            Action const action = joysticks_[j][control];
            if (action == Action::None) continue;
            int const value = control < kFirstJoystickButton ? joysticks.Axis(j, control)
                              : joysticks.Button(j, control - kFirstJoystickButton)
                                  ? JoystickManager::kFullDeflection
                                  : 0;
            int& held = values_[static_cast<int>(action)];
            if (std::abs(value) > std::abs(held)) held = value;
        }
}

}  // namespace tarmavox
