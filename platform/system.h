// What the machine says of itself, and the desktop's own boxes.
#pragma once

#include <string>
#include <vector>

namespace platform {

// The user's language as the two letters of its locale, such as "de"; "en" when nothing is said.
std::string UserLanguage();

struct Machine {
    std::string system, processor;
    long totalMemoryMb = 0, freeMemoryMb = 0;
    int cores = 1;
};
Machine DescribeMachine();

// For the time before the game's own window stands. Never blocks where nobody can answer.
// Texts in UTF-8.
void ShowSystemMessage(std::string const& caption, std::string const& text);

// Ctrl+C and a polite kill become a Quit message; a second one ends the program.
void TurnSignalsIntoMessages();

}  // namespace platform
