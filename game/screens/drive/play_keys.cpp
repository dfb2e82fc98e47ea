/*
 * Merges the player's own driving keys with the fixed ones from the action table, and filters the
 * player's part back out of such a list. A control rule on each table entry decides which group it
 * belongs to.
 */
#include "game/screens/drive/play_keys.h"

#include <algorithm>
#include <iterator>

namespace tarmavox {

namespace {

void AddFixedKeys(BindingList& list, ControlRule rule) {
    for (ActionFacts const& action : AllActions())
        if (action.rule == rule && action.key) list.push_back(BindingOf(action, 0, action.key));
}

}  // namespace

// An entry without modifiers matches whatever modifiers are held; one with modifiers needs exactly
// those. The first match in table order is returned.
Action ProgramKeyAction(int key, int modifiers) {
    for (ActionFacts const& action : AllActions())
        if (action.rule == ControlRule::kProgramKey && action.key == key &&
            (!action.modifiers || action.modifiers == modifiers))
            return action.action;
    return Action::None;
}

// Of two meanings of a key the later one counts.
BindingList PlayBindings(BindingList const& ofPlayer) {
    BindingList all;
    AddFixedKeys(all, ControlRule::kOpenKey);
    // The player's TargetNext key is entered for TargetNearest too, ahead of the player's own
    // list, so that the player's meaning counts where both collide.
    for (Binding const& own : ofPlayer)
        if (own.device == 0 && own.action == static_cast<int>(Action::TargetNext))
            all.push_back(BindingOf(FactsOf(Action::TargetNearest), 0, own.control));
    all.insert(all.end(), ofPlayer.begin(), ofPlayer.end());
    // These come last so that no binding of the player can take over a kept or program key.
    AddFixedKeys(all, ControlRule::kKeptKey);
    AddFixedKeys(all, ControlRule::kProgramKey);
    return all;
}

BindingList PlayerBindings(BindingList const& all) {
    BindingList bindings;
    std::ranges::copy_if(all, std::back_inserter(bindings),
                         [](Binding const& b) { return FactsOf(b.action).IsChosenByPlayer(); });
    return bindings;
}

}  // namespace tarmavox
