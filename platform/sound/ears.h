// Sources and buffers of the sound device, in pairs: one for each ear.
#pragma once

#include <AL/al.h>

#include <array>
#include <memory>
#include <utility>

#include "platform/sound/sound.h"
#include "platform/sound/sound_device.h"

namespace platform {

// The samples of a sound for each ear, in buffers of the device.
class EarBuffers {
public:
    EarBuffers();
    EarBuffers(SoundFormat const& format, std::span<const std::byte> samples) : EarBuffers() {
        Put(format, samples);
    }
    ~EarBuffers();
    EarBuffers(EarBuffers const&) = delete;
    EarBuffers& operator=(EarBuffers const&) = delete;

    bool Exist() const { return device_ != 0 && device_ == SoundDeviceNumber(); }
    void Put(SoundFormat const& format, std::span<const std::byte> samples);
    ALuint For(int ear) const { return buffers_[ear]; }

private:
    int device_ = 0;
    std::array<ALuint, 2> buffers_{};
};

// One play as the device knows it: a source beside each ear, both fed with the same samples or with the two
// sides of a stereo sound. So volume and pan are exact, which a single source placed in space is not.
class Ears {
public:
    // None: they don't exist. Neither do those that are opened while the device has no sources left.
    Ears() = default;
    static Ears Open();
    ~Ears();
    Ears(Ears&& other) noexcept { *this = std::move(other); }
    Ears& operator=(Ears&& other) noexcept;

    bool Exist() const { return device_ != 0 && device_ == SoundDeviceNumber(); }
    bool ArePlaying() const;
    int PlayedFrames() const;
    // While they play, too. A pitch of 1 is that of the samples.
    void Tune(int hundredthsOfDecibel, int pan, float pitch);
    void Play(EarBuffers const& samples, bool looping);
    void FallSilent();

    // For streams, which have the device locked: they play what is queued.
    void Queue(EarBuffers const& next);
    // Takes a buffer back that has been heard; false when there is none.
    bool Unqueue();
    void Play() { alSourcePlayv(2, sources_.data()); }
    void Rewind() { alSourceRewindv(2, sources_.data()); }
    int State() const { return Number(0, AL_SOURCE_STATE); }

private:
    int Number(int ear, ALenum parameter) const;
    void Close();

    int device_ = 0;
    std::array<ALuint, 2> sources_{};
};

// Ends a play. Cut off between two samples it would click, so the device is given the time to turn it down,
// and what it plays from is kept until then.
void FadeOut(Ears ears, std::shared_ptr<void const> samples);

}  // namespace platform
