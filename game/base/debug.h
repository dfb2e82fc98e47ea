// Diagnostic lines, and the commands of a debug console. The game has no such console.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace tarmavox {

// A line of at most 255 characters. It goes to the error stream when TARMAVOX_DEBUG is set, else nowhere.
[[gnu::format(printf, 1, 2)]] void DebugPrintf(char const* format, ...);

// A command that a debug console would offer: its word, and how it is used.
class debug_command {
public:
    debug_command(std::string word, std::string usage) : word_(std::move(word)), usage_(std::move(usage)) {}
    virtual ~debug_command() = default;
    virtual void Run(std::string const& line) = 0;

private:
    std::string word_, usage_;
};

namespace DebugWindow {

// Keeps nothing, as there is no console to run the command from.
inline void AddCommand(debug_command*) {}

}  // namespace DebugWindow

// Appends the words of a command line and returns their number.
int SplitWords(std::string_view line, std::vector<std::string>& words);

}  // namespace tarmavox
