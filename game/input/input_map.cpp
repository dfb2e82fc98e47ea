/*
 * Turns keys and joystick controls into actions. SetBindings spreads a list of bindings over
 * tables, one for each set of held modifiers and one for each joystick. KeyDown and KeyUp look
 * keys up there and note which actions are held, and ReadJoysticks collects a value for each
 * action. Device 0 is the keyboard; joysticks count from 1 in bindings but from 0 in the tables.
 */
#include "game/input/input_map.h"

#include <algorithm>
#include <cstdlib>

namespace tarmavox {

namespace {

constexpr int kAnyShiftOrControl = platform::kShiftHeld | platform::kControlHeld;

bool KeepsItsKey(ActionFacts const& action) {
    return action.rule == ControlRule::kKeptKey || action.rule == ControlRule::kProgramKey;
}

}  // namespace

// An action with kInTurns gets modifier set 0 and, on the keyboard, a mask of Shift and Ctrl, by
// which SetBindings finds its sets. Other modifiers go into the set as they are.
Binding BindingOf(ActionFacts const& action, int device, int control) {
    bool const inTurns = action.modifiers == kInTurns;
    return {.device = device,
            .action = static_cast<int>(action.action),
            .control = control,
            .modifierSet = inTurns ? 0 : action.modifiers,
            .isCommand = action.runs == Runs::kOnce,
            .modifierMask = device == 0 && inTurns ? kAnyShiftOrControl : 0};
}

BindingList DefaultDrivingBindings() {
    BindingList list;
    for (ActionFacts const& action : AllActions())
        if (action.IsChosenByPlayer() && action.key) list.push_back(BindingOf(action, 0, action.key));
    for (int joystick = 1; joystick <= kBoundJoysticks; ++joystick)
        for (ActionFacts const& action : AllActions())
            if (action.joystickControl >= 0)
                list.push_back(BindingOf(action, joystick, action.joystickControl));
    return list;
}

bool IsReservedKey(int key) {
    return key == platform::kKeyNumLock || key == platform::kKeyPrintScreen || IsModifierKey(key) ||
           std::ranges::any_of(AllActions(), [key](ActionFacts const& action) {
               // Only keys kept without modifiers are reserved. Escape is, but 'O' stays free,
               // since ToggleObjectTextures needs Ctrl with it.
               return action.key == key && action.modifiers == 0 && KeepsItsKey(action);
           });
}

bool IsValidBinding(Binding& binding) {
    int const controls = binding.device == 0 ? platform::kKeyCount : kJoystickControls;
    ActionFacts const& action = FactsOf(binding.action);
    if (binding.device < 0 || binding.device > kBoundJoysticks || binding.control < 0 ||
        binding.control >= controls || binding.modifierSet != 0 || !action.IsChosenByPlayer())
        return false;
    if (binding.device == 0 && IsReservedKey(binding.control)) return false;
    // Only device, action and control are taken from the caller's binding. The rest comes from the
    // action's row, whatever a file said.
    binding = BindingOf(action, binding.device, binding.control);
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
            // A mask stands for all sets within it: with Shift and Ctrl these are none, either and
            // both, but none with Alt. Without a mask only the exact set fits. A later binding
            // replaces an earlier one for the same key and set.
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
        // A modifier changes what the other held keys mean, so held_ is made anew. With the usual
        // controls, pressing Alt while kKeyUp is down ends Accelerate. The keyboard must already
        // show the change.
        HoldAgain(keyboard);
        return {};
    }
    Action const action = KeyAction(key, keyboard.Modifiers());
    if (action == Action::None) return {};
    // KeyUp and HoldAgain leave tapped_ alone, so a short press can still be noticed after the key
    // is up.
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
    // Held keys without a meaning have marked None above.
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
            // The strongest control wins and keeps its sign: of -300 and 200 for the same action,
            // -300 stays.
            if (std::abs(value) > std::abs(held)) held = value;
        }
}

}  // namespace tarmavox
