/*
 * Runs the synthesiser as a child program, reads 16-bit samples from its standard output and turns
 * them into a trimmed wave. Speak asks Synthesise for the raw line, which calls OutputOf until two
 * runs in a row agree. The head size is used twice, once in the speed asked for and once in the
 * step of reading, and the two must match or the pace drifts.
 */
#include "content/sound/speaker.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include <utility>

namespace content::sound {
namespace {

// Everything that a program writes. Empty when it fails.
std::vector<std::int16_t> OutputOf(std::vector<std::string> const& command) {
    std::vector<char*> arguments;
    for (std::string const& word : command) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);
    int ends[2];
    // The child's own copies of both ends close when it starts, while the copy made by dup2 stays
    // open as its standard output.
    if (pipe2(ends, O_CLOEXEC) != 0) return {};
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    pid_t program = 0;
    bool const runs = posix_spawn(&program, arguments[0], &actions, nullptr, arguments.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&actions);
    // As long as this process holds a writing end, read never reports the end of the output.
    close(ends[1]);

    std::string output;
    std::array<char, 1 << 16> part;
    // Read to the end before waiting: a program blocked on a full pipe would never exit.
    for (ssize_t size; (size = read(ends[0], part.data(), part.size())) > 0;)
        output.append(part.data(), static_cast<std::size_t>(size));
    close(ends[0]);
    int status = 0;
    if (!runs || waitpid(program, &status, 0) != program || status != 0) return {};
    std::vector<std::int16_t> samples(output.size() / 2);
    std::copy_n(output.data(), 2 * samples.size(), reinterpret_cast<char*>(samples.data()));
    return samples;
}

Wave Synthesise(std::string const& words, Manner const& manner) {
    // 150 words a minute with head 0.9 asks for 167, and reading in steps of 0.9 brings that back
    // to about 150.
    int const speed = static_cast<int>(std::lround(manner.wordsPerMinute / manner.head));
    std::vector<std::string> const command{SPEAK_LINE,
                                           manner.accent,
                                           std::to_string(speed),
                                           std::to_string(manner.pitch),
                                           std::to_string(2 * manner.lively),
                                           words};
    // Once in thousands of times the synthesiser says a line a little otherwise. What it says twice counts.
    auto samples = OutputOf(command);
    // Two failures are equal too, both empty, so a broken synthesiser ends the loop and throws
    // below.
    for (auto again = OutputOf(command); again != samples; again = OutputOf(command))
        samples = std::move(again);
    if (samples.empty()) throw std::runtime_error("the speech synthesiser can't say " + words);
    Wave said(samples.size());
    std::ranges::transform(samples, said.begin(),
                           [](std::int16_t sample) { return static_cast<float>(sample) / 32768; });
    return said;
}

}  // namespace

// For a big head it speaks faster, and all of it is played slower.
Wave Speak(std::string const& words, Manner const& manner) {
    Wave const said = Synthesise(words, manner);
    auto const isHeard = [](float sample) { return std::abs(sample) > 0.01f; };
    auto const first = std::ranges::find_if(said, isHeard);
    if (first == said.end()) throw std::runtime_error("the speech synthesiser can't say " + words);
    // One past the last heard sample, so last - first counts both ends.
    auto const last = std::find_if(said.rbegin(), said.rend(), isHeard).base();
    // 90 heard samples with head 0.9 become 100, read at 0, 0.9, 1.8 and so on.
    Wave out(static_cast<std::size_t>(static_cast<double>(last - first) / manner.head));
    for (std::size_t i = 0; i < out.size(); ++i)
        out[i] =
            ReadAt(said, static_cast<double>(first - said.begin()) + static_cast<double>(i) * manner.head);
    return out;
}

}  // namespace content::sound
