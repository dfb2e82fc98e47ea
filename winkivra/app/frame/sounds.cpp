/*
 * Turns sound numbers into file names, and plays wave files on a device that is opened when first
 * needed. The two timers double as the device's state: silence_ is active while it is open, pause_
 * while it runs. Play starts both, and their timeouts lead back to a paused and then a closed
 * device, so a change to one side must keep the other in step.
 */
#include "winkivra/app/frame/sounds.h"

#include "game/formats/wave_file.h"

namespace winkivra {

std::string_view SoundFileName(int number) {
    constexpr std::string_view kNames[] = {"505.wav", "503.wav", "501.wav", "500.wav", "504.wav", "506.wav",
                                           "508.wav", "509.wav", "511.wav", "514.wav", "523.wav"};
    if (number == kSoundShow) return "show.wav";
    // The names count from 1, so number 4 gives "500.wav".
    return IsBetween(number, 1, std::size(kNames)) ? kNames[number - 1] : "";
}

DeviceSpeaker::DeviceSpeaker() {
    // A voice ends before the device has played its last samples: the pause comes one look later.
    pause_.setInterval(std::chrono::milliseconds(250));
    pause_.callOnTimeout([this] {
        // Each look that finds the voice playing starts the ten seconds anew, so they run from the
        // end of the sound.
        if (voice_.IsPlaying()) return silence_.start();
        if (std::exchange(voice_, {})) return;
        platform::SetSoundDevicePaused(true);
        pause_.stop();
    });
    silence_.setInterval(std::chrono::seconds(10));
    silence_.callOnTimeout([this] { Close(); });
}

void DeviceSpeaker::Close() {
    voice_ = {};
    // Asked before silence_ is stopped, or an open device would be taken for a closed one.
    if (silence_.isActive()) platform::CloseSoundDevice();
    silence_.stop();
    pause_.stop();
}

void DeviceSpeaker::Play(int, platform::Path const& file) {
    auto wave = tarmavox::WaveFile::Open(file);
    // A file that can't be opened leaves the last sound playing and the timers alone.
    if (!wave) return;
    if (!silence_.isActive())
        platform::OpenSoundDevice();
    else if (!pause_.isActive())
        platform::SetSoundDevicePaused(false);
    silence_.start();
    pause_.start();
    std::vector<std::byte> samples(wave->DataSize());
    samples.resize(wave->Read(samples));
    voice_ = platform::Voice(wave->Format(), samples);
    voice_.Play(false);
}

}  // namespace winkivra
