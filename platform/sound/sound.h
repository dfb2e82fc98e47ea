// The sound device: buffers that play, overlap and change while they play, and streams.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>

namespace platform {

struct SoundFormat {
    int samplesPerSecond = 22050;
    int bitsPerSample = 16;  // 8 (unsigned) or 16 (signed)
    int channels = 1;        // 1 or 2
    bool IsPlayable() const {
        return (bitsPerSample == 8 || bitsPerSample == 16) && (channels == 1 || channels == 2) &&
               samplesPerSecond >= 100 && samplesPerSecond <= 200'000;
    }
};

inline constexpr int kLoudest = 0, kSilent = -10000;  // hundredths of a decibel

// Opens the default device. Without one the game is silent: everything below still answers.
// Says once, on the error stream, that there is none.
bool OpenSoundDevice();
void CloseSoundDevice();
// A paused device takes no processor time, and goes on at once. Its sounds stand still.
void SetSoundDevicePaused(bool paused);
// While nobody is to hear them, sounds run on.
void SetSoundsHeard(bool heard);
// Of all sounds together.
void SetPrimaryVolume(int hundredthsOfDecibel);
int GetPrimaryVolume();
// Renders into memory instead of a device, for tests: 16-bit stereo at 44100 Hz.
bool OpenSoundIntoMemory();
void RenderSound(std::span<std::int16_t> stereoSamples);

// One play of some samples: its own place, volume, pan and pitch. Copies share the samples.
// In a format that isn't playable it is empty and silent.
class Voice {
public:
    Voice();
    Voice(SoundFormat const& format, std::span<const std::byte> samples);
    // Fills itself while it plays: `fill` writes up to the span's size and gives the bytes written; fewer end
    // the sound. It is called on a thread of the sound device, never after Stop or the destructor returned.
    Voice(SoundFormat const& format, std::function<std::size_t(std::span<std::byte>)> fill);
    ~Voice();
    Voice(Voice&&) noexcept;
    Voice& operator=(Voice&&) noexcept;

    // The same samples with the present volume, pan and frequency, and a life of its own. Not for streams.
    Voice Duplicate() const;
    // The same without an allocation, if the copy has been one of this voice before.
    void DuplicateInto(Voice& copy) const;

    // From the start. Playing what already plays changes nothing.
    bool Play(bool looping);
    // Without a click.
    void Stop();
    // Plays on from the start, if it plays.
    void Restart();
    // True at once after Play, false as soon as the end is reached.
    bool IsPlaying() const;
    // How far the present play has come, in samples of one channel. Always 0 for a stream.
    int PlayedFrames() const;

    void SetVolume(int hundredthsOfDecibel);
    void SetPan(int hundredthsOfDecibel);     // positive turns the left side down
    void SetFrequency(int samplesPerSecond);  // 100..100,000; 0 for the format's own
    explicit operator bool() const { return impl_ != nullptr; }

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace platform
