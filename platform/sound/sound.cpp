/*
 * Turns samples, or a function that makes them, into plays on the device. A Voice is a thin shell
 * around an Impl; for an unplayable format there is none, and the voice stays silent. The settings
 * live in the Impl and so outlast a play: Begin opens new ears, tunes them with those settings,
 * then plays the samples or hands the ears to a stream. End has to come before the next Begin.
 */
#include "platform/sound/sound.h"

#include <algorithm>
#include <optional>

#include "platform/sound/ears.h"
#include "platform/sound/sound_stream.h"

namespace platform {

struct Voice::Impl {
    SoundFormat format;
    SoundSource fill;                           // of a stream
    std::shared_ptr<EarBuffers const> samples;  // of any other sound
    int volume = kLoudest, pan = 0, frequency = 0;
    bool looping = false;

    // Of the present play; a stream keeps its own. The one before may still be fading in others.
    Ears ears;
    std::optional<SoundStream> stream;

    explicit Impl(SoundFormat const& f) : format(f) {}
    ~Impl() { End(); }

    // Needs End before it: with the old stream gone, Tune reaches the new ears, and does so before
    // they are heard.
    bool Begin() {
        ears = Ears::Open();
        if (!ears.Exist()) return false;
        Tune();
        if (fill)
            stream.emplace(format, fill, std::move(ears));
        else
            ears.Play(*samples, looping);
        return IsPlaying();
    }
    // The ears fade on with a share of the samples; a stream fades its own ears in its destructor.
    void End() {
        if (ears.Exist()) FadeOut(std::move(ears), samples);
        stream.reset();
    }
    bool IsPlaying() const { return stream ? stream->IsPlaying() : ears.ArePlaying(); }
    void Tune() {
        // A wanted 44100 for samples of 22050 gives a pitch of 2.
        int const wanted = frequency ? frequency : format.samplesPerSecond;
        (stream ? stream->GetEars() : ears)
            .Tune(volume, pan, static_cast<float>(wanted) / format.samplesPerSecond);
    }
};

Voice::Voice(SoundFormat const& format, std::span<const std::byte> samples) {
    if (!format.IsPlayable()) return;
    impl_ = std::make_unique<Impl>(format);
    impl_->samples = std::make_shared<EarBuffers const>(format, samples);
}

Voice::Voice(SoundFormat const& format, SoundSource fill) {
    if (!format.IsPlayable()) return;
    impl_ = std::make_unique<Impl>(format);
    impl_->fill = std::move(fill);
}

Voice::Voice() = default;
Voice::~Voice() = default;
Voice::Voice(Voice&&) noexcept = default;
Voice& Voice::operator=(Voice&&) noexcept = default;

Voice Voice::Duplicate() const {
    Voice copy;
    DuplicateInto(copy);
    return copy;
}

void Voice::DuplicateInto(Voice& copy) const {
    // For a stream or an empty voice the copy becomes empty too, whatever it held.
    if (!impl_ || impl_->fill) return copy.impl_.reset();
    if (!copy.impl_ || copy.impl_->samples != impl_->samples)
        copy.impl_ = std::make_unique<Impl>(impl_->format);
    // The settings below are merely stored; the copy's next Begin applies them.
    copy.Stop();
    copy.impl_->samples = impl_->samples;
    copy.impl_->volume = impl_->volume;
    copy.impl_->pan = impl_->pan;
    copy.impl_->frequency = impl_->frequency;
}

bool Voice::Play(bool looping) {
    if (!impl_) return false;
    if (impl_->IsPlaying()) return true;
    // The ears of a play that has reached its end still exist and are let go here.
    impl_->End();
    impl_->looping = looping;
    return impl_->Begin();
}

void Voice::Stop() {
    if (impl_) impl_->End();
}

void Voice::Restart() {
    if (!IsPlaying()) return;
    impl_->End();
    impl_->Begin();
}

bool Voice::IsPlaying() const {
    return impl_ && impl_->IsPlaying();
}

int Voice::PlayedFrames() const {
    return impl_ ? impl_->ears.PlayedFrames() : 0;
}

void Voice::SetVolume(int hundredthsOfDecibel) {
    if (!impl_) return;
    impl_->volume = std::clamp(hundredthsOfDecibel, kSilent, kLoudest);
    impl_->Tune();
}

void Voice::SetPan(int hundredthsOfDecibel) {
    if (!impl_) return;
    impl_->pan = std::clamp(hundredthsOfDecibel, -10000, 10000);
    impl_->Tune();
}

void Voice::SetFrequency(int samplesPerSecond) {
    if (!impl_) return;
    // 0 must get past the clamp, as it stands for the format's own rate; 50 becomes 100.
    impl_->frequency = samplesPerSecond == 0 ? 0 : std::clamp(samplesPerSecond, 100, 100'000);
    impl_->Tune();
}

}  // namespace platform
