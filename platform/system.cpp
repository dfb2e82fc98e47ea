/*
 * Gathers what the system says of the user's language and of the machine, and reports an error
 * when there may be no window yet. DescribeMachine asks ValueIn for lines of system files and
 * falls back on uname where they give nothing. ShowSystemMessage writes to the error stream first
 * and adds a box only for a desktop user without a terminal.
 */
#include "platform/system.h"

#include <SDL2/SDL_messagebox.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string_view>
#include <thread>

namespace platform {

namespace {

// The value behind "name" in a file of lines like "name : value" or "name=value".
std::string ValueIn(char const* file, std::string_view name) {
    // A file that can't be opened has no lines, so it gives an empty value just as a missing name
    // does.
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) {
        if (!line.starts_with(name)) continue;
        // PRETTY_NAME="Foo 1" gives Foo 1: the search starts behind the name, skips the equals
        // sign and the quote, and the closing quote is cut off.
        std::size_t const from = line.find_first_not_of("\t :=\"", name.size());
        return from == line.npos ? "" : line.substr(from, line.find_last_not_of('"') + 1 - from);
    }
    return {};
}

long Megabytes(int pageCountName) {
    return static_cast<long>(static_cast<long long>(sysconf(pageCountName)) * sysconf(_SC_PAGESIZE) /
                             (1024 * 1024));
}

}  // namespace

std::string UserLanguage() {
    for (char const* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        char const* const locale = std::getenv(variable);
        if (!locale || !*locale) continue;  // the next one speaks
        // "de_DE.UTF-8" gives "de". The tests run from left to right, so a locale of one letter is
        // never read past its end.
        bool const named = std::islower(static_cast<unsigned char>(locale[0])) &&
                           std::islower(static_cast<unsigned char>(locale[1])) &&
                           !std::isalpha(static_cast<unsigned char>(locale[2]));
        return named ? std::string(locale, 2) : "en";
    }
    return "en";
}

Machine DescribeMachine() {
    utsname kernel{};
    uname(&kernel);
    Machine machine;
    machine.system = ValueIn("/etc/os-release", "PRETTY_NAME");
    if (machine.system.empty()) machine.system = std::string(kernel.sysname) + " " + kernel.release;
    machine.processor = ValueIn("/proc/cpuinfo", "model name");
    if (machine.processor.empty()) machine.processor = kernel.machine;
    machine.totalMemoryMb = Megabytes(_SC_PHYS_PAGES);
    machine.freeMemoryMb = Megabytes(_SC_AVPHYS_PAGES);
    machine.cores = static_cast<int>(std::thread::hardware_concurrency());
    return machine;
}

void ShowSystemMessage(std::string const& caption, std::string const& text) {
    std::fprintf(stderr, "%s: %s\n", caption.c_str(), text.c_str());
    // Whoever started the program from a terminal has read it there, and without a desktop nobody would
    // answer.
    if (isatty(STDERR_FILENO) || !std::getenv("XDG_CURRENT_DESKTOP")) return;
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, caption.c_str(), text.c_str(), nullptr);
}

}  // namespace platform
