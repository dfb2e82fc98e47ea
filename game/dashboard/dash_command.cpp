/*
 * Links a command of the debug window to the dashboard. The line is split into words, the second
 * of which chooses what to do; each branch checks the number of words before it reads further
 * ones.
 */
#include "game/dashboard/dash_command.h"

#include <algorithm>
#include <cstdlib>

#include "game/base/debug.h"
#include "game/dashboard/dashboard.h"

namespace tarmavox {

namespace {

class DashCommand : public debug_command {
public:
    DashCommand() : debug_command("decorator", "decorator [text r,g,b]") {}
    void Run(std::string const& line) override { RunDashCommand(line); }
};

}  // namespace

void RegisterDashCommand() {
    // Static, because the window is given its address and may use it after this function has
    // returned.
    static DashCommand command;
    DebugWindow::AddCommand(&command);
}

void RunDashCommand(std::string_view line) {
    if (!DashDecorator()) return;
    std::vector<std::string> words;
    SplitWords(line, words);
    auto const byte = [&](std::size_t word) {
        // Clamped before the cast, so 300 becomes 255 and not 44. The index is not checked here:
        // callers must know that the word exists.
        return static_cast<std::uint8_t>(std::clamp(std::atoi(words[word].c_str()), 0, 255));
    };
    std::string const word = words.size() > 1 ? words[1] : "";
    if (word == "textout")
        DashDecorator()->ShowMessageText(kPlainMessage, std::string(line));
    else if (word == "text" && words.size() > 4)
        HeadsUpColor() = {byte(2), byte(3), byte(4)};
    else if (word == "fps" && words.size() > 2)
        DashDecorator()->ShowFrameRate(words[2] == "on");
    else if (word == "cockpit" && words.size() > 2)
        DashDecorator()->LoadDash(std::atoi(words[2].c_str()));
    else
        DebugPrintf("Unrecognized Decorator Command");
}

}  // namespace tarmavox
