// One sound from a WAV file: loaded whole, or streamed while it plays.
#pragma once

#include <array>

#include "game/formats/wave_file.h"
#include "platform/sound/sound.h"

namespace tarmavox {

enum class LoadMode {
    kWhole,  // what has been streamed before goes on being streamed
    kStreamed,
    kStreamedWhenLarge,
};

// A set. Without kRestart and kOverlap a sound that plays already is left alone.
enum class PlayFlags : unsigned { kOnce = 0, kLoop = 1, kRestart = 2, kOverlap = 4 };
constexpr PlayFlags operator|(PlayFlags a, PlayFlags b) {
    return static_cast<PlayFlags>(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}
constexpr bool Has(PlayFlags flags, PlayFlags flag) {
    return (static_cast<unsigned>(flags) & static_cast<unsigned>(flag)) != 0;
}

// Volumes go from 0 to 10000 and count in hundredths of a decibel: 10000 is full, 9400 half as much.
inline constexpr int kFullVolume = 10000;

class DigitalSound {
public:
    DigitalSound() = default;
    DigitalSound(platform::Path file, LoadMode mode) { SetSource(std::move(file), mode); }

    // What plays goes on until the next Play.
    void SetSource(platform::Path file, LoadMode mode);
    // To have no delay at the first Play. False for a missing file or one that is no sound.
    bool Load();
    // With the samples of another sound from the same file.
    bool LoadLike(DigitalSound& same);
    void Unload();

    // Once looped, a sound loops at every Play until it gets another source or PlayOnce. False when there is
    // nothing to hear: no file, no device, eight overlapping plays, or a stream that plays already and isn't
    // to be restarted.
    bool Play(PlayFlags flags);
    bool PlayOnce() {
        Stop();
        looping_ = false;
        return Play(PlayFlags::kRestart);
    }
    void Stop();
    bool IsPlaying() const;
    // Milliseconds. All of them while it is silent or streams, and the greatest number while it loops.
    int RemainingTime() const;

    int GetVolume() const { return volume_; }
    void SetVolume(int volume);
    // Full at the listener, silent from 1773 units on.
    void SetVolumeByDistance(int x, int y, int z);
    // Ten steps. Returns when the time has passed.
    void FadeVolume(int from, int to, int durationMs);
    void SetPan(int hundredthsOfDecibel);  // positive is right
    void SetFrequency(int hertz);          // until the sound is loaded anew
    int GetBaseFrequency() const { return format_.samplesPerSecond; }

private:
    using Voice = platform::Voice;
    static constexpr int kMostOverlapping = 8;

    std::optional<WaveFile> OpenFile();
    bool PlayStream(PlayFlags flags);
    Voice* FindPlaying();

    platform::Path file_;
    bool streamed_ = false, looping_ = false;
    bool sourceChanged_ = false, unplayable_ = false;
    int volume_ = kFullVolume, pan_ = 0;
    std::size_t frames_ = 0;
    platform::SoundFormat format_{.samplesPerSecond = 0};
    std::array<Voice, kMostOverlapping> voices_;  // the first holds the samples, the others are its copies
};

}  // namespace tarmavox
