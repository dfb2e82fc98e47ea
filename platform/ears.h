// Sources and buffers of the sound device, in pairs: one for each ear.
#pragma once

#include <AL/al.h>

#include <algorithm>
#include <array>

#include "platform/sound.h"
#include "platform/sound_device.h"

namespace platform {

// One play as the device knows it: a source beside each ear, both fed with the same samples or with the two
// sides of a stereo sound. So volume and pan are exact, which a single source placed in space is not.
class Ears {
public:
    Ears();
    ~Ears();
    Ears(Ears const&) = delete;
    Ears& operator=(Ears const&) = delete;

    bool Exist() const { return device_ != 0 && device_ == SoundDeviceNumber(); }
    std::array<ALuint, 2> const& Sources() const { return sources_; }

    void Play() { alSourcePlayv(2, sources_.data()); }
    void Pause() { alSourcePausev(2, sources_.data()); }
    void Stop() { alSourceStopv(2, sources_.data()); }
    void Rewind() { alSourceRewindv(2, sources_.data()); }
    int State() const { return Number(0, AL_SOURCE_STATE); }
    int PositionFrames() const { return Number(0, AL_SAMPLE_OFFSET); }
    // Of a stream: those that neither side needs any more.
    int HeardBuffers() const {
        return std::min(Number(0, AL_BUFFERS_PROCESSED), Number(1, AL_BUFFERS_PROCESSED));
    }
    void SetNumber(ALenum parameter, int value);  // at the same sample on both sides
    void SetPitch(float pitch);
    void SetVolume(int hundredthsOfDecibel, int pan);

private:
    int Number(int ear, ALenum parameter) const;

    int device_ = 0;
    std::array<ALuint, 2> sources_{};
};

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

    void Put(SoundFormat const& format, std::span<const std::byte> samples);
    ALuint For(int ear) const { return buffers_[ear]; }
    int Frames() const { return frames_; }

private:
    int device_ = 0, frames_ = 0;
    std::array<ALuint, 2> buffers_{};
};

}  // namespace platform
