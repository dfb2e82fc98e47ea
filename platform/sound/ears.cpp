/*
 * Plays each sound through two OpenAL sources, one to the left of the listener and one to the
 * right, with a mono buffer for each. Both kinds of object note the number of the device they were
 * made on, and 0 means that they own nothing. Calls take SoundLock themselves and also call each
 * other while holding it. A sound that is cut short goes to FadeOut, which silences it and keeps
 * its sources and samples for a while in a ring.
 */
#include "platform/sound/ears.h"

#include <AL/alc.h>
#include <AL/alext.h>

#include <cmath>
#include <vector>

#include "platform/clock.h"

namespace platform {

namespace {

struct EndedPlay {
    std::shared_ptr<void const> samples;  // outlive the ears
    Ears ears;
    std::uint32_t sinceMs = 0;

    // The sources go first: OpenAL doesn't delete a buffer that a source still holds.
    void Forget() {
        ears = {};
        samples.reset();
    }
};
// A ring, so that ending a sound allocates nothing. When it is full the oldest is cut off.
std::array<EndedPlay, 32> endedPlays;
// Only ever counts up; the remainder by the ring's size gives the place.
std::size_t oldestEndedPlay = 0;

// 2000 hundredths of a decibel are a factor of ten, so -2000 gives 0.1 and -600 about 0.5. From
// kSilent downwards it is exactly 0, which the power would never reach.
float Gain(int hundredthsOfDecibel) {
    return hundredthsOfDecibel <= kSilent
               ? 0.0f
               : std::pow(10.0f, static_cast<float>(hundredthsOfDecibel) / 2000.0f);
}

// The device's own choice draws straight lines between samples, which adds a shrill mirror image to every
// bright sound. Its resamplers are listed from the roughest to the finest.
void ChooseFineResampler(ALuint source) {
    static bool const hasChoice = alIsExtensionPresent("AL_SOFT_source_resampler");
    if (hasChoice) alSourcei(source, AL_SOURCE_RESAMPLER_SOFT, alGetInteger(AL_NUM_RESAMPLERS_SOFT) - 1);
}

}  // namespace

Ears Ears::Open() {
    std::lock_guard const guard(SoundLock());
    Ears ears;
    if (SoundDeviceNumber() == 0) return ears;
    // Clears any earlier error, so that the next check speaks of alGenSources alone.
    alGetError();
    alGenSources(2, ears.sources_.data());
    if (alGetError() != AL_NO_ERROR) return ears;
    // Set only once the sources are there, so that Close never deletes names that weren't given
    // out.
    ears.device_ = SoundDeviceNumber();
    for (int ear = 0; ear < 2; ++ear) {
        // The positions are relative to the listener, so left stays left wherever he is.
        alSourcei(ears.sources_[ear], AL_SOURCE_RELATIVE, AL_TRUE);
        alSource3f(ears.sources_[ear], AL_POSITION, ear == 0 ? -1.0f : 1.0f, 0, 0);
        ChooseFineResampler(ears.sources_[ear]);
    }
    return ears;
}

Ears::~Ears() {
    Close();
}

Ears& Ears::operator=(Ears&& other) noexcept {
    Close();
    // The other gives up its number, so its destructor leaves the sources alone. Its source names
    // may stay, as they count for nothing without a device.
    device_ = std::exchange(other.device_, 0);
    sources_ = other.sources_;
    return *this;
}

void Ears::Close() {
    if (device_ == 0) return;
    std::lock_guard const guard(SoundLock());
    // Sources that no longer exist are merely forgotten.
    if (Exist()) alDeleteSources(2, sources_.data());
    device_ = 0;
}

int Ears::Number(int ear, ALenum parameter) const {
    ALint value = 0;
    alGetSourcei(sources_[ear], parameter, &value);
    return value;
}

bool Ears::ArePlaying() const {
    std::lock_guard const guard(SoundLock());
    return Exist() && State() == AL_PLAYING;
}

int Ears::PlayedFrames() const {
    std::lock_guard const guard(SoundLock());
    // The left side speaks for both.
    return Exist() ? Number(0, AL_SAMPLE_OFFSET) : 0;
}

void Ears::Tune(int hundredthsOfDecibel, int pan, float pitch) {
    std::lock_guard const guard(SoundLock());
    if (!Exist()) return;
    alcSuspendContext(alcGetCurrentContext());  // both sides change at the same sample
    // Pan only ever turns down the side it moves away from: 1000 takes 10 dB from the left, a
    // factor of about 0.32, and leaves the right as it is.
    alSourcef(sources_[0], AL_GAIN, Gain(hundredthsOfDecibel - std::max(pan, 0)));
    alSourcef(sources_[1], AL_GAIN, Gain(hundredthsOfDecibel - std::max(-pan, 0)));
    for (ALuint const source : sources_) alSourcef(source, AL_PITCH, pitch);
    alcProcessContext(alcGetCurrentContext());
}

void Ears::Play(EarBuffers const& samples, bool looping) {
    std::lock_guard const guard(SoundLock());
    if (!Exist() || !samples.Exist()) return;
    for (int ear = 0; ear < 2; ++ear) {
        alSourcei(sources_[ear], AL_BUFFER, static_cast<ALint>(samples.For(ear)));
        alSourcei(sources_[ear], AL_LOOPING, looping);
    }
    Play();
}

// The sources are not stopped here, only made mute; without looping they run out by themselves.
void Ears::FallSilent() {
    std::lock_guard const guard(SoundLock());
    if (!Exist()) return;
    for (ALuint const source : sources_) {
        alSourcef(source, AL_GAIN, 0);
        alSourcei(source, AL_LOOPING, AL_FALSE);
    }
}

// Neither this nor Unqueue takes the lock or asks whether the ears exist; both are left to the
// caller.
void Ears::Queue(EarBuffers const& next) {
    for (int ear = 0; ear < 2; ++ear) {
        ALuint const buffer = next.For(ear);
        alSourceQueueBuffers(sources_[ear], 1, &buffer);
    }
}

bool Ears::Unqueue() {
    // Both sides must have finished a buffer before either gives one up, or the two queues would
    // fall out of step.
    for (int ear = 0; ear < 2; ++ear)
        if (Number(ear, AL_BUFFERS_PROCESSED) == 0) return false;
    ALuint buffer;
    // The names are dropped. Buffers come back in the order they were queued, so the caller can
    // tell which pair is free.
    for (ALuint const source : sources_) alSourceUnqueueBuffers(source, 1, &buffer);
    return true;
}

EarBuffers::EarBuffers() {
    std::lock_guard const guard(SoundLock());
    device_ = SoundDeviceNumber();
    if (device_ != 0) alGenBuffers(2, buffers_.data());
}

EarBuffers::~EarBuffers() {
    std::lock_guard const guard(SoundLock());
    if (Exist()) alDeleteBuffers(2, buffers_.data());
}

void EarBuffers::Put(SoundFormat const& format, std::span<const std::byte> samples) {
    std::lock_guard const guard(SoundLock());
    if (!Exist()) return;
    std::size_t const sampleSize = format.bitsPerSample / 8;
    std::size_t const frameSize = sampleSize * format.channels;
    // Room for one side, in whole frames only: 10 bytes of 16-bit stereo are 2 frames of 4, so
    // each side gets 4 bytes and the last 2 are left out.
    std::vector<std::byte> side(samples.size() / frameSize * sampleSize);
    for (int ear = 0; ear < 2; ++ear) {
        // In stereo the right side starts one sample later; a mono sound gives both sides the same
        // samples.
        std::byte const* from = samples.data() + (format.channels == 2 && ear == 1 ? sampleSize : 0);
        for (std::size_t at = 0; at < side.size(); at += sampleSize, from += frameSize)
            std::copy_n(from, sampleSize, &side[at]);
        // OpenAL copies the data, so the vector can be used again for the other side.
        alBufferData(buffers_[ear], format.bitsPerSample == 8 ? AL_FORMAT_MONO8 : AL_FORMAT_MONO16,
                     side.data(), static_cast<ALsizei>(side.size()), format.samplesPerSecond);
    }
}

void FadeOut(Ears ears, std::shared_ptr<void const> samples) {
    constexpr std::uint32_t kFadeMs = 200;  // more than a device takes ahead
    std::uint32_t const now = Milliseconds();
    std::lock_guard const guard(SoundLock());
    for (EndedPlay& play : endedPlays)
        if (now - play.sinceMs > kFadeMs) play.Forget();
    if (!ears.ArePlaying()) return;
    ears.FallSilent();
    EndedPlay& play = endedPlays[oldestEndedPlay++ % endedPlays.size()];
    // Needed before the assignment, which would replace the old samples first, while the old
    // sources might still hold them.
    play.Forget();
    play = {std::move(samples), std::move(ears), now};
}

}  // namespace platform
