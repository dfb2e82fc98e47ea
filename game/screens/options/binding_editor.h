// The player's keys and joystick controls while he changes them.
#pragma once

#include "game/input/input_map.h"

namespace tarmavox {

class BindingEditor {
public:
    // Takes all keys that work while one drives. Those that nobody can change stay aside.
    explicit BindingEditor(BindingList const& all = {});

    // A free control gets the action, and one that has it loses it. Reserved keys and controls with another
    // action stay as they are.
    void Toggle(int device, int control, int action);
    void RestoreDefaults();

    BindingList const& Own() const { return own_; }
    BindingList const& Fixed() const { return fixed_; }
    bool IsChanged() const { return changed_; }

private:
    BindingList own_, fixed_;
    bool changed_ = false;
};

}  // namespace tarmavox
