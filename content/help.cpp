/*
 * Turns the help text of one language into bytes for the game: action names in braces become
 * numbers, and a page that does not explain the same actions as the English one is refused.
 */
#include "content/help.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "content/source.h"
#include "game/base/language.h"
#include "game/base/letters.h"
#include "game/input/action_table.h"

namespace content {

using namespace tarmavox;

namespace {

// Throws for a name that no action has; actions without a name id are passed over.
int ActionCalled(std::string_view name) {
    auto const found = std::ranges::find_if(AllActions(), [name](ActionFacts const& action) {
        return action.nameId && LocalText(action.nameId) == name;
    });
    if (found == AllActions().end()) throw std::runtime_error("help: no action " + std::string(name));
    return static_cast<int>(found->action);
}

struct HelpPage {
    std::string text;
    std::vector<int> actions;
};

// Puts the numbers of actions in place of their names: the game knows their keys.
HelpPage ReadPage(std::string_view language) {
    HelpPage page{ReadSource("help/" + ToLower(language) + ".txt"), {}};
    for (std::size_t open = 0; (open = page.text.find('{', open)) != std::string::npos; ++open) {
        std::size_t const length = page.text.find('}', open) - open - 1;
        // The view points into the text, so the lookup has to end before the replace changes it.
        // The braces stay: a name in them becomes {12} if its action is number 12.
        int const action = ActionCalled(std::string_view(page.text).substr(open + 1, length));
        page.text.replace(open + 1, length, std::to_string(action));
        page.actions.push_back(action);
    }
    return page;
}

}  // namespace

Bytes MakeHelp(std::string_view language) {
    HelpPage const page = ReadPage(language);
    // Order and repeats count too, not just which actions occur.
    if (page.actions != ReadPage("English").actions)
        throw std::runtime_error("help: other actions in " + std::string(language) + " than in English");
    auto const bytes = std::as_bytes(std::span(page.text));
    return {bytes.begin(), bytes.end()};
}

}  // namespace content
