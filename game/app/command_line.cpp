/*
 * Searches the arguments afresh for each question: SwitchLetter tells switches from files and
 * plain words, and Value builds on it.
 */
#include "game/app/command_line.h"

#include <algorithm>
#include <string_view>

#include "game/base/letters.h"

namespace tarmavox {

namespace {

constexpr std::string_view kSwitchMarks = "/\\-";
constexpr std::string_view kFileKinds[] = {".pvx", ".tvq", ".tmv", ".pvn"};

bool TakesValue(char letter) {
    return letter == 'o' || letter == 'l' || letter == 'm' || letter == 'g';
}

bool IsFile(std::string const& argument) {
    std::string const name = ToLower(argument);
    auto const hasEnding = [&](std::string_view ending) { return name.ends_with(ending); };
    return std::ranges::any_of(kFileKinds, hasEnding);
}

// The letter of a switch; 0 for everything else. Paths begin with a slash, too.
char SwitchLetter(std::string const& argument) {
    // Files are ruled out first, or "/maps/town.pvx" would pass for the switch m with a value.
    if (argument.size() < 2 || kSwitchMarks.find(argument[0]) == kSwitchMarks.npos || IsFile(argument))
        return 0;
    char const letter = CharToLower(argument[1]);
    // Longer arguments count only for letters with a value: "-o2" gives o, but "-wide" gives 0.
    return argument.size() == 2 || TakesValue(letter) ? letter : 0;
}

}  // namespace

std::optional<std::string> CommandLine::Value(char letter) const {
    auto const found = std::ranges::find(arguments_, CharToLower(letter), SwitchLetter);
    if (found == arguments_.end()) return std::nullopt;
    if (found->size() > 2) return found->substr(2);
    auto const next = found + 1;
    // A following switch or file is not taken as the value: "-l german" gives "german", "-l
    // town.pvx" an empty string.
    bool const hasValue = next != arguments_.end() && !SwitchLetter(*next) && !IsFile(*next);
    return hasValue && TakesValue(CharToLower(letter)) ? *next : std::string();
}

bool CommandLine::Has(char letter) const {
    return Value(letter).has_value();
}

std::filesystem::path CommandLine::File() const {
    // The error code keeps a path that can't be examined from throwing; the search just goes on.
    for (std::string const& argument : arguments_)
        if (std::error_code error; IsFile(argument) && std::filesystem::is_regular_file(argument, error))
            return argument;
    return {};
}

}  // namespace tarmavox
