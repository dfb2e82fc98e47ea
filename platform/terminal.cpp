/*
 * Collects bytes from standard input and hands them out line by line. NextInputLine serves stored
 * lines first and reads only when none is complete. The buffer and the end flag are shared without
 * a lock.
 */
#include "platform/terminal.h"

#include <poll.h>
#include <unistd.h>

namespace platform {
namespace {

constexpr std::size_t kLongestLine = 4096;

std::string typed;
bool ended = false;

// A program in the background that read from its terminal would be stopped.
bool MayRead() {
    // Negative when the input is no terminal, such as a pipe, which may be read from the
    // background.
    pid_t const inFront = tcgetpgrp(STDIN_FILENO);
    return inFront < 0 || inFront == getpgrp();
}

void ReadWhatWaits() {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    if (ended || poll(&input, 1, 0) != 1 || !MayRead()) return;
    char bytes[kLongestLine];
    ssize_t const count = read(STDIN_FILENO, bytes, sizeof bytes);
    ended = count <= 0;
    if (!ended) typed.append(bytes, static_cast<std::size_t>(count));
    bool const isUnfinished = !typed.empty() && typed.find('\n') == typed.npos;
    // The input's last line may lack its end, and an overlong one is cut here.
    if (isUnfinished && (ended || typed.size() >= kLongestLine)) typed += '\n';
}

}  // namespace

std::optional<std::string> NextInputLine() {
    if (typed.find('\n') == typed.npos) ReadWhatWaits();
    std::size_t const end = typed.find('\n');
    if (end == typed.npos) return std::nullopt;
    std::string line = typed.substr(0, end);
    typed.erase(0, end + 1);
    if (line.ends_with('\r')) line.pop_back();
    return line;
}

}  // namespace platform
