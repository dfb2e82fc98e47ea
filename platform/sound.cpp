/*
 * A voice plays either a whole sound, kept in buffers that its duplicates share, or a stream that
 * a function fills. It has no impl_ when it was made empty or its format can't be played; its
 * calls then do nothing, or give false or 0. Volume, pan and frequency are remembered even while
 * there are no ears to apply them to. Methods call each other with SoundLock held, so the same
 * thread must be able to take it again.
 */
#include "platform/sound.h"

#include <algorithm>
#include <optional>

#include "platform/ears.h"
#include "platform/sound_stream.h"

namespace platform {

struct Voice::Impl {
    SoundFormat format;
    std::shared_ptr<EarBuffers const> samples;  // of a whole sound; outlives the ears that it hangs on
    // Shared with the stream, which plays through the same pair.
    std::shared_ptr<Ears> ears = std::make_shared<Ears>();
    std::optional<SoundStream> stream;
    // A frequency of 0 stands for the format's own.
    int volume = kLoudest, pan = 0, frequency = 0;

    explicit Impl(SoundFormat const& f) : format(f) {}
    // One sample for each channel: 16 bits in stereo make 2 * 16 / 8 = 4 bytes.
    std::size_t FrameSize() const {
        return static_cast<std::size_t>(format.channels * format.bitsPerSample / 8);
    }
    // The samples are kept even without ears, so that Duplicate can still pass them on. Both
    // callers hold the lock.
    void Attach(std::shared_ptr<EarBuffers const> whole) {
        samples = std::move(whole);
        if (!ears->Exist()) return;
        for (int ear = 0; ear < 2; ++ear)
            alSourcei(ears->Sources()[ear], AL_BUFFER, static_cast<ALint>(samples->For(ear)));
    }
};

Voice::Voice(SoundFormat const& format, std::span<const std::byte> samples) {
    if (!format.IsPlayable()) return;
    impl_ = std::make_unique<Impl>(format);
    std::lock_guard const guard(SoundLock());
    impl_->Attach(std::make_shared<EarBuffers const>(format, samples));
}

Voice::Voice(SoundFormat const& format, std::function<std::size_t(std::span<std::byte>)> fill) {
    if (!format.IsPlayable()) return;
    impl_ = std::make_unique<Impl>(format);
    impl_->stream.emplace(format, std::move(fill), impl_->ears);
}

Voice::Voice() = default;
Voice::~Voice() = default;
Voice::Voice(Voice&&) noexcept = default;
Voice& Voice::operator=(Voice&&) noexcept = default;

// The copy has ears of its own but shares the samples. A stream can't be shared in this way, so
// its duplicate is an empty voice.
Voice Voice::Duplicate() const {
    Voice copy;
    if (!impl_ || impl_->stream) return copy;
    std::lock_guard const guard(SoundLock());
    copy.impl_ = std::make_unique<Impl>(impl_->format);
    copy.impl_->Attach(impl_->samples);
    // Set directly, because SetVolume on the next line applies volume and pan together.
    copy.impl_->pan = impl_->pan;
    copy.SetVolume(impl_->volume);
    copy.SetFrequency(impl_->frequency);
    return copy;
}

bool Voice::Play(bool looping) {
    if (!impl_ || !impl_->ears->Exist()) return false;
    if (impl_->stream) {
        impl_->stream->Play();
        return true;
    }
    std::lock_guard const guard(SoundLock());
    // A sound that is already playing goes on undisturbed, and keeps the looping it was started
    // with.
    if (IsPlaying()) return true;
    impl_->ears->SetNumber(AL_LOOPING, looping);
    impl_->ears->Play();
    // Asks the ears again, so that a start which came to nothing gives false.
    return IsPlaying();
}

void Voice::Stop() {
    if (!impl_) return;
    if (impl_->stream) return impl_->stream->Stop();
    std::lock_guard const guard(SoundLock());
    // Pauses, so that the position is kept for the next Play; going back to the start is left to
    // Rewind.
    if (impl_->ears->Exist()) impl_->ears->Pause();
}

void Voice::Rewind() {
    if (!impl_) return;
    if (impl_->stream) return impl_->stream->Rewind();
    std::lock_guard const guard(SoundLock());
    if (!impl_->ears->Exist()) return;
    // A sound that is playing must go on from its beginning; rewinding its sources would halt it,
    // so only the offset is moved.
    if (IsPlaying())
        impl_->ears->SetNumber(AL_SAMPLE_OFFSET, 0);
    else
        impl_->ears->Rewind();
}

bool Voice::IsPlaying() const {
    if (!impl_) return false;
    if (impl_->stream) return impl_->stream->IsPlaying();
    std::lock_guard const guard(SoundLock());
    return impl_->ears->Exist() && impl_->ears->State() == AL_PLAYING;
}

// Counted in bytes of the original format: frame 1000 of a 16-bit stereo sound is byte 4000.
std::size_t Voice::PositionBytes() const {
    if (!impl_) return 0;
    if (impl_->stream) return impl_->stream->PositionFrames() * impl_->FrameSize();
    std::lock_guard const guard(SoundLock());
    if (!impl_->ears->Exist()) return 0;
    return static_cast<std::size_t>(impl_->ears->PositionFrames()) * impl_->FrameSize();
}

void Voice::SetVolume(int hundredthsOfDecibel) {
    if (!impl_) return;
    std::lock_guard const guard(SoundLock());
    impl_->volume = std::clamp(hundredthsOfDecibel, kSilent, kLoudest);
    if (impl_->ears->Exist()) impl_->ears->SetVolume(impl_->volume, impl_->pan);
}

void Voice::SetPan(int hundredthsOfDecibel) {
    if (!impl_) return;
    std::lock_guard const guard(SoundLock());
    impl_->pan = std::clamp(hundredthsOfDecibel, -10000, 10000);
    // Each side's loudness depends on both values, so either setter passes both on.
    if (impl_->ears->Exist()) impl_->ears->SetVolume(impl_->volume, impl_->pan);
}

void Voice::SetFrequency(int samplesPerSecond) {
    if (!impl_) return;
    std::lock_guard const guard(SoundLock());
    // 0 must pass the clamp untouched, or it would become 100. Duplicate relies on this when it
    // hands on a frequency that was never set.
    impl_->frequency = samplesPerSecond == 0 ? 0 : std::clamp(samplesPerSecond, 100, 100'000);
    int const wanted = impl_->frequency ? impl_->frequency : impl_->format.samplesPerSecond;
    // Pitch is relative to the format: 44100 wanted of a sound at 22050 gives 2.
    if (impl_->ears->Exist())
        impl_->ears->SetPitch(static_cast<float>(wanted) / impl_->format.samplesPerSecond);
}

}  // namespace platform
