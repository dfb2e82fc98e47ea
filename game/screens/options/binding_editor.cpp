/*
 * Edits a copy of the key bindings, split into the player's own and the fixed ones. Toggle and
 * RestoreDefaults touch only own_, and changed_ records that they did.
 */
#include "game/screens/options/binding_editor.h"

#include <algorithm>

#include "game/screens/drive/play_keys.h"

namespace tarmavox {

BindingEditor::BindingEditor(BindingList const& all) : own_(PlayerBindings(all)) {
    std::ranges::copy_if(all, std::back_inserter(fixed_),
                         [](Binding const& binding) { return !FactsOf(binding.action).IsChosenByPlayer(); });
}

void BindingEditor::Toggle(int device, int control, int action) {
    auto const hasControl = [=](Binding const& binding) {
        return binding.device == device && binding.control == control;
    };
    auto const known = std::ranges::find_if(own_, hasControl);
    if (known == own_.end()) {
        Binding added{.device = device, .action = action, .control = control};
        // A refused binding leaves both the list and changed_ as they were.
        if (!IsValidBinding(added)) return;
        own_.push_back(added);
    } else if (known->action == action) {
        // Removes duplicates too, not just the one that was found.
        std::erase_if(
            own_, [&](Binding const& binding) { return hasControl(binding) && binding.action == action; });
    } else {
        return;
    }
    changed_ = true;
}

void BindingEditor::RestoreDefaults() {
    own_ = DefaultDrivingBindings();
    // Set even if the defaults equal what was there.
    changed_ = true;
}

}  // namespace tarmavox
