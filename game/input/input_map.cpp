#include "game/input/input_map.h"

#include <algorithm>
#include <cstdlib>
#include <span>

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

// Fills in what an action determines. What is done in a hard turn or a drift counts with Shift and Ctrl held
// too.
void GetActionBindingDefaults(Binding& binding) {
    auto const action = static_cast<Action>(binding.action);
    bool const whileTurning =
        action <= Action::TargetNext && action != Action::LinkWeapons && action != Action::Chat;
    binding.isCommand = RunsOnce(action);
    binding.modifierMask = binding.device == 0 && whileTurning ? kAnyShiftOrControl : 0;
}

struct Control {
    Action action;
    int control;
};
constexpr Control kUsualKeys[] = {
    {Action::Accelerate, platform::kKeyUp},
    {Action::Brake, platform::kKeyDown},
    {Action::TurnRight, platform::kKeyRight},
    {Action::TurnLeft, platform::kKeyLeft},
    {Action::ToggleGear, platform::kKeyTab},
    {Action::Fire, platform::kKeySpace},
    {Action::NextWeapon, 'W'},
    {Action::LinkWeapons, 'L'},
    {Action::ChangeCamera, 'C'},
    {Action::ToggleMirror, 'M'},
    {Action::TargetNext, 'T'},
    {Action::Airfoil, 'A'},
    {Action::Hopper, 'H'},
    {Action::Shields, 'S'},
    {Action::Chat, 'Y'},
};
constexpr Control kUsualJoystickControls[] = {
    {Action::Fire, 6},   {Action::NextWeapon, 7}, {Action::JoystickTurn, 0}, {Action::JoystickThrottle, 1},
    {Action::Strafe, 8}, {Action::HardTurn, 9},
};

void AddDefaultBindings(BindingList& list, int device, std::span<Control const> controls) {
    for (auto const& [action, control] : controls)
        GetActionBindingDefaults(list.emplace_back(Binding{device, static_cast<int>(action), control}));
}

}  // namespace

BindingList DefaultDrivingBindings() {
    BindingList list;
    AddDefaultBindings(list, 0, kUsualKeys);
    for (int joystick = 1; joystick <= kBoundJoysticks; ++joystick)
        AddDefaultBindings(list, joystick, kUsualJoystickControls);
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
    GetActionBindingDefaults(binding);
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
            int const value = control < kFirstJoystickButton ? joysticks.GetAxis(j, control)
                              : joysticks.GetButton(j, control - kFirstJoystickButton)
                                  ? JoystickManager::kFullDeflection
                                  : 0;
            int& held = values_[static_cast<int>(action)];
            if (std::abs(value) > std::abs(held)) held = value;
        }
}

}  // namespace tarmavox
