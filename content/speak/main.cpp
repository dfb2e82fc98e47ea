// Says one line and writes its samples to the standard output: speak_line VOICE SPEED PITCH RANGE WORDS
//
// It is a program of its own because the synthesiser remembers what it has said and never says a line twice
// alike.
#include <espeak-ng/speak_lib.h>

#include <cstdio>
#include <cstdlib>
#include <string>

namespace {

int Write(short* samples, int count, espeak_EVENT*) {
    if (samples) std::fwrite(samples, sizeof *samples, static_cast<std::size_t>(count), stdout);
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    constexpr int kRate = 22050;
    if (count != 6 || espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, 0) != kRate) return 1;
    espeak_SetSynthCallback(Write);
    if (espeak_SetVoiceByName(arguments[1]) != EE_OK) return 1;
    espeak_SetParameter(espeakRATE, std::atoi(arguments[2]), 0);
    espeak_SetParameter(espeakPITCH, std::atoi(arguments[3]), 0);
    std::string const text =
        std::string("<speak><prosody range=\"") + arguments[4] + "%\">" + arguments[5] + "</prosody></speak>";
    return espeak_Synth(text.c_str(), text.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8 | espeakSSML,
                        nullptr, nullptr) == EE_OK
               ? 0
               : 1;
}
