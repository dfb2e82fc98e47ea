/*
 * Plays each sound through two OpenAL sources, one on either side of the listener, and splits
 * samples into a buffer for each. Both classes remember the number of the device on which their
 * names were made. Once that number has changed, the names are no longer theirs, and they neither
 * delete nor fill them. The number is 0 where there is no device, and then the objects exist but
 * stay silent.
 */
#include "platform/ears.h"

#include <AL/alc.h>

#include <cmath>
#include <vector>

namespace platform {

namespace {

// 2000 hundredths are 20 decibels, a factor of ten: -2000 gives 0.1. From kSilent down it is
// exactly nothing.
float Gain(int hundredthsOfDecibel) {
    return hundredthsOfDecibel <= kSilent
               ? 0.0f
               : std::pow(10.0f, static_cast<float>(hundredthsOfDecibel) / 2000.0f);
}

}  // namespace

Ears::Ears() {
    std::lock_guard const guard(SoundLock());
    if (SoundDeviceNumber() == 0) return;
    // Clears an older error, which would otherwise be taken for a failure of the next call.
    alGetError();
    alGenSources(2, sources_.data());
    if (alGetError() != AL_NO_ERROR) return;  // too many at once: this one stays silent
    // Set only now, so that Exist stays false if there were no sources to be had.
    device_ = SoundDeviceNumber();
    for (int ear = 0; ear < 2; ++ear) {
        alSourcei(sources_[ear], AL_SOURCE_RELATIVE, AL_TRUE);
        alSource3f(sources_[ear], AL_POSITION, ear == 0 ? -1.0f : 1.0f, 0, 0);
    }
}

Ears::~Ears() {
    std::lock_guard const guard(SoundLock());
    if (Exist()) alDeleteSources(2, sources_.data());
}

int Ears::Number(int ear, ALenum parameter) const {
    ALint value = 0;
    alGetSourcei(sources_[ear], parameter, &value);
    return value;
}

void Ears::SetNumber(ALenum parameter, int value) {
    // While the context is suspended, changes are gathered, so that both ears take them over
    // together.
    alcSuspendContext(alcGetCurrentContext());
    for (ALuint const source : sources_) alSourcei(source, parameter, value);
    alcProcessContext(alcGetCurrentContext());
}

void Ears::SetPitch(float pitch) {
    alcSuspendContext(alcGetCurrentContext());
    for (ALuint const source : sources_) alSourcef(source, AL_PITCH, pitch);
    alcProcessContext(alcGetCurrentContext());
}

// Pan only ever makes one side quieter: at volume -600 and pan 400 the left ear gets -1000 and the
// right one keeps -600.
void Ears::SetVolume(int hundredthsOfDecibel, int pan) {
    alSourcef(sources_[0], AL_GAIN, Gain(hundredthsOfDecibel - std::max(pan, 0)));
    alSourcef(sources_[1], AL_GAIN, Gain(hundredthsOfDecibel - std::max(-pan, 0)));
}

EarBuffers::EarBuffers() {
    std::lock_guard const guard(SoundLock());
    device_ = SoundDeviceNumber();
    if (device_ != 0) alGenBuffers(2, buffers_.data());
}

EarBuffers::~EarBuffers() {
    std::lock_guard const guard(SoundLock());
    if (device_ != 0 && device_ == SoundDeviceNumber()) alDeleteBuffers(2, buffers_.data());
}

void EarBuffers::Put(SoundFormat const& format, std::span<const std::byte> samples) {
    std::lock_guard const guard(SoundLock());
    if (device_ == 0 || device_ != SoundDeviceNumber()) return;
    std::size_t const sampleSize = format.bitsPerSample / 8;
    std::size_t const frameSize = sampleSize * format.channels;
    frames_ = static_cast<int>(samples.size() / frameSize);
    std::vector<std::byte> side(frames_ * sampleSize);
    for (int ear = 0; ear < 2; ++ear) {
        // In stereo the samples alternate, left first. With 16 bits the right ear starts at byte 2
        // and goes on in steps of 4; a mono sound gives both ears the same.
        std::byte const* from = samples.data() + (format.channels == 2 && ear == 1 ? sampleSize : 0);
        for (std::size_t at = 0; at < side.size(); at += sampleSize, from += frameSize)
            std::copy_n(from, sampleSize, &side[at]);
        alBufferData(buffers_[ear], format.bitsPerSample == 8 ? AL_FORMAT_MONO8 : AL_FORMAT_MONO16,
                     side.data(), static_cast<ALsizei>(side.size()), format.samplesPerSecond);
    }
}

}  // namespace platform
