/*
 * Keeps the console's commands in a map by word, runs typed lines against it and prints diagnostic
 * lines. RunTypedCommand hands an input line to RunCommand, which looks up the first word and
 * passes the whole line to that command. consoleShown gates the typed input and, unless the
 * environment variable is set, the output too.
 */
#include "game/base/debug.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <map>

#include "platform/one_line.h"
#include "platform/terminal.h"
#include "platform/text.h"

namespace tarmavox {
namespace {

std::atomic<bool> consoleShown = false;

std::map<std::string, debug_command*>& Commands() {
    // Built on first use, so a command may be added while other static objects are still being
    // constructed.
    static std::map<std::string, debug_command*> commands;
    return commands;
}

}  // namespace

void ShowDebugWindow() {
    consoleShown = true;
}

void HideDebugWindow() {
    consoleShown = false;
}

void DebugWindow::AddCommand(debug_command* command) {
    Commands()[command->Word()] = command;
}

void DebugWindow::RunCommand(std::string const& line) {
    std::vector<std::string> words;
    if (SplitWords(line, words) == 0) return;
    if (auto const found = Commands().find(words[0]); found != Commands().end())
        return found->second->Run(line);
    for (auto const& [word, command] : Commands())
        DebugPrintf("%s: %s", word.c_str(), command->Usage().c_str());
}

// One line a frame, so that each finds done what the one before has posted. A command that waits runs the
// game's frames itself: the next line waits for it.
void DebugWindow::RunTypedCommand() {
    static bool running = false;
    // A hidden console has to return before running is set, because nothing would clear it again.
    if (!consoleShown || std::exchange(running, true)) return;
    if (auto const line = platform::NextInputLine()) RunCommand(platform::FromUtf8(*line));
    running = false;
}

void DebugPrintf(char const* format, ...) {
    static bool const shown = std::getenv("TARMAVOX_DEBUG") != nullptr;
    if (!shown && !consoleShown) return;
    std::array<char, 256> line;
    va_list values;
    va_start(values, format);
    std::vsnprintf(line.data(), line.size(), format, values);
    va_end(values);
    std::fprintf(stderr, "%s\n", platform::ToUtf8(platform::OneLine(line.data())).c_str());
}

int SplitWords(std::string_view line, std::vector<std::string>& words) {
    int count = 0;
    while (true) {
        // With only spaces left the search gives npos, which min cuts to the size, so the line
        // becomes empty and the loop ends.
        line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
        if (line.empty()) return count;
        std::string_view const word = line.substr(0, line.find(' '));
        words.emplace_back(word);
        line.remove_prefix(word.size());
        ++count;
    }
}

}  // namespace tarmavox
