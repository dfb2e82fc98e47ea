// Which key or joystick control does what, and which actions are held at this moment.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "game/input/action_table.h"
#include "game/input/joysticks.h"
#include "game/input/key_state.h"

namespace tarmavox {

// One binding, as binding files store it: six words in this order.
struct Binding {
    std::int32_t device = 0;  // 0: keyboard; 1 to 4: joystick
    std::int32_t action = 0;
    std::int32_t control = 0;       // a key; or an axis 0-5 or a button 6-13 of a joystick
    std::int32_t modifierSet = 0;   // the one set of held modifiers in which a key counts, when the mask is 0
    std::int32_t isCommand = 0;     // runs once when its key goes down; otherwise the game reads its state
    std::int32_t modifierMask = 0;  // the key counts whatever modifiers of the mask are held

    bool operator==(Binding const&) const = default;
};

using BindingList = std::vector<Binding>;

inline constexpr int kBoundJoysticks = 4;
inline constexpr int kJoystickControls = 14;
inline constexpr int kFirstJoystickButton = 6;

// The keys and controls of a new player.
BindingList DefaultDrivingBindings();
// An action's binding to a control of its own kind.
Binding BindingOf(ActionFacts const& action, int device, int control);
// No player can choose it.
bool IsReservedKey(int key);
// Checks a binding that came from a file and fills in what its action determines.
bool IsValidBinding(Binding& binding);

class InputMap {
public:
    // Later bindings win over earlier ones for the same key or control.
    void SetBindings(BindingList bindings);
    BindingList const& Bindings() const { return bindings_; }

    // What a key that went down does. A changed modifier re-reads all held keys and does nothing itself.
    struct KeyMeaning {
        Action action = Action::None;
        bool isCommand = false;
    };
    KeyMeaning KeyDown(int key, KeyState const& keyboard);
    void KeyUp(int key, KeyState const& keyboard);
    void ReleaseAll() {
        held_.fill(false);
        tapped_.fill(false);
    }

    // Several controls of one action count by the largest deflection; a button counts as 100.
    void ReadJoysticks(JoystickManager const& joysticks);

    bool IsHeld(Action action) const { return held_[static_cast<int>(action)]; }
    // The same for the world, which looks only once a step: a key that was tapped in between counts too.
    bool IsHeldInStep(Action action) const { return IsHeld(action) || tapped_[static_cast<int>(action)]; }
    void EndStep() { tapped_.fill(false); }
    int JoystickValue(Action action) const { return values_[static_cast<int>(action)]; }

private:
    Action KeyAction(int key, int modifiers) const;
    void HoldAgain(KeyState const& keyboard);

    BindingList bindings_;
    std::array<std::array<Action, platform::kKeyCount>, 8> keys_{};  // by held modifiers and key
    std::array<std::array<Action, kJoystickControls>, kBoundJoysticks> joysticks_{};
    std::array<bool, kActionCount> commands_{};
    std::array<bool, kActionCount> held_{}, tapped_{};
    std::array<int, kActionCount> values_{};
};

}  // namespace tarmavox
