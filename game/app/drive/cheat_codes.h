// Words that change the rules.
#pragma once

#include <string_view>

namespace tarmavox {

// Asks the player for a word.
void OpenCheatBox();
// Only the exact word counts. Most do nothing while others play along.
void HandleCheatWord(std::string_view word);

}  // namespace tarmavox
