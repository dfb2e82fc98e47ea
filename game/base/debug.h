// Diagnostic lines, and the commands of the debug console. The console is the terminal of a game that was
// started with -d.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace tarmavox {

// A line of at most 255 characters. It goes to the error stream while the console is shown or
// TARMAVOX_DEBUG is set, else nowhere.
[[gnu::format(printf, 1, 2)]] void DebugPrintf(char const* format, ...);

// A command that the console offers: its word, and how it is used.
class debug_command {
public:
    debug_command(std::string word, std::string usage) : word_(std::move(word)), usage_(std::move(usage)) {}
    virtual ~debug_command() = default;
    virtual void Run(std::string const& line) = 0;
    std::string const& Word() const { return word_; }
    std::string const& Usage() const { return usage_; }

private:
    std::string word_, usage_;
};

namespace DebugWindow {

// The command has to stay until the program ends. It takes the place of an earlier one with its word.
void AddCommand(debug_command* command);
// Runs the command that the line's first word names. Any other word lists them all.
void RunCommand(std::string const& line);
// Once per frame: runs the next line of the standard input, if the console is shown.
void RunTypedCommand();

}  // namespace DebugWindow

void ShowDebugWindow();
void HideDebugWindow();

// Appends the words of a command line and returns their number.
int SplitWords(std::string_view line, std::vector<std::string>& words);

}  // namespace tarmavox
