#include "content/sound/speaker.h"

#include <espeak-ng/speak_lib.h>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace content::sound {
namespace {

// Samples go straight into a pipe.
int pipeEnd = -1;
int Pass(short* samples, int count, espeak_EVENT*) {
    auto const bytes = static_cast<std::size_t>(samples ? count : 0) * sizeof *samples;
    return write(pipeEnd, samples, bytes) == static_cast<ssize_t>(bytes) ? 0 : 1;
}

bool SpeakInto(int pipe, std::string const& words, Manner const& manner) {
    pipeEnd = pipe;
    if (espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, 0) != kRate) return false;
    espeak_SetSynthCallback(Pass);
    if (espeak_SetVoiceByName(manner.accent.c_str()) != EE_OK) return false;
    espeak_SetParameter(espeakRATE, static_cast<int>(std::lround(manner.wordsPerMinute / manner.head)), 0);
    espeak_SetParameter(espeakPITCH, manner.pitch, 0);
    std::string const text = "<speak><prosody range=\"" + std::to_string(2 * manner.lively) + "%\">" + words +
                             "</prosody></speak>";
    return espeak_Synth(text.c_str(), text.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8 | espeakSSML,
                        nullptr, nullptr) == EE_OK;
}

// The synthesiser remembers what it has said and never says a line twice alike. So each line is spoken by a
// fresh one, in a process of its own.
Wave Synthesise(std::string const& words, Manner const& manner) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("no pipe for the speech synthesiser");
    pid_t const speaker = fork();
    if (speaker == 0) _exit(SpeakInto(ends[1], words, manner) ? 0 : 1);
    close(ends[1]);
    std::vector<std::int16_t> samples(1 << 16);
    std::size_t size = 0;
    for (ssize_t got; (got = read(ends[0], reinterpret_cast<char*>(samples.data()) + size,
                                  2 * samples.size() - size)) > 0;) {
        size += static_cast<std::size_t>(got);
        if (size == 2 * samples.size()) samples.resize(2 * samples.size());
    }
    close(ends[0]);
    int status = 1;
    if (speaker < 0 || waitpid(speaker, &status, 0) != speaker || status != 0)
        throw std::runtime_error("the speech synthesiser can't say " + words + " as " + manner.accent);
    Wave said(size / 2);
    for (std::size_t i = 0; i < said.size(); ++i) said[i] = static_cast<float>(samples[i]) / 32768;
    return said;
}

}  // namespace

// For a big head it speaks faster, and all of it is played slower.
Wave Speak(std::string const& words, Manner const& manner) {
    Wave const said = Synthesise(words, manner);
    auto const isHeard = [](float sample) { return std::abs(sample) > 0.01f; };
    auto const first = std::ranges::find_if(said, isHeard);
    if (first == said.end()) throw std::runtime_error("the speech synthesiser can't say " + words);
    auto const last = std::find_if(said.rbegin(), said.rend(), isHeard).base();
    Wave out(static_cast<std::size_t>(static_cast<double>(last - first) / manner.head));
    for (std::size_t i = 0; i < out.size(); ++i)
        out[i] =
            ReadAt(said, static_cast<double>(first - said.begin()) + static_cast<double>(i) * manner.head);
    return out;
}

}  // namespace content::sound
