#include "platform/movies/movie.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <optional>

#include "platform/movies/media_reader.h"
#include "platform/movies/movie_picture.h"
#include "platform/movies/movie_sound.h"
#include "platform/sound/sound_device.h"
#include "platform/tell_once.h"

namespace platform {

namespace {

using FrameTime = std::chrono::duration<double, std::milli>;  // rarely a whole number

}  // namespace

struct Movie::Impl {
    MediaReader reader;
    MoviePicture picture;
    std::optional<MovieSound> sound;
    int frames = 0, current = 0;
    int decoded = 0;  // frames that the reader has given since its start; `picture` has the last one
    FrameTime frameTime{};
    SteadyTime due;
    bool jumped = true;  // the sound starts with the next frame drawn

    explicit Impl(MediaReader opened)
        : reader(std::move(opened)), picture(reader.Decoder().width, reader.Decoder().height) {}
    void DecodeCurrent();
    // Nobody has looked at it for a while: it goes on from where it was, and so must its sound.
    bool WasLeft() const { return SoundTime() - due > std::chrono::seconds(1); }
};

// Frames can only be reached one after the other, from the start on.
void Movie::Impl::DecodeCurrent() {
    if (decoded > current + 1) {
        reader.Rewind();
        decoded = 0;
    }
    while (decoded <= current) {
        AVFrame const* const frame = reader.Next();
        ++decoded;
        // Behind the end of a damaged file the last picture stays.
        if (frame && decoded > current) picture.Keep(*frame);
    }
}

Movie::Movie(std::filesystem::path const& file, bool withSound) {
    MediaReader reader(file, AVMEDIA_TYPE_VIDEO);
    int const frames = reader.IsOpen() ? reader.CountFrames() : 0;
    if (frames <= 0 || reader.Decoder().width <= 0 || reader.Decoder().height <= 0) {
        TellOnce("can't play " + file.string());
        return;
    }
    impl_ = std::make_unique<Impl>(std::move(reader));
    impl_->frames = frames;
    constexpr double kUsualRate = 15;
    impl_->frameTime = FrameTime(1000 / impl_->reader.FrameRate().value_or(kUsualRate));
    if (withSound) impl_->sound.emplace(file);
}

Movie::~Movie() = default;
Movie::Movie(Movie&&) noexcept = default;
Movie& Movie::operator=(Movie&&) noexcept = default;

bool Movie::IsOpen() const {
    return impl_ != nullptr;
}
int Movie::Width() const {
    return impl_ ? impl_->picture.Width() : 0;
}
int Movie::Height() const {
    return impl_ ? impl_->picture.Height() : 0;
}
int Movie::FrameCount() const {
    return impl_ ? impl_->frames : 0;
}
int Movie::CurrentFrame() const {
    return impl_ ? impl_->current : 0;
}
int Movie::FrameMs() const {
    return impl_ ? static_cast<int>(std::lround(impl_->frameTime.count())) : 0;
}

void Movie::SetFrameMs(int milliseconds) {
    if (impl_) impl_->frameTime = FrameTime(milliseconds);
}

bool Movie::FrameDue() const {
    return impl_ && SoundTime() >= impl_->due;
}

bool Movie::DrawFrame(Surface& target, Point at, Palette const& palette) {
    if (!impl_) return false;
    impl_->DecodeCurrent();
    if (impl_->picture.IsEmpty()) return false;
    impl_->picture.Draw(target, at, palette);
    if ((impl_->jumped || impl_->WasLeft()) && impl_->sound)
        impl_->sound->PlayFrom(impl_->current * impl_->frameTime.count() / 1000);
    impl_->jumped = false;
    return true;
}

Palette const* Movie::OwnPalette() const {
    return impl_ && impl_->picture.OwnPalette() ? &*impl_->picture.OwnPalette() : nullptr;
}

bool Movie::PaletteChanged() const {
    return impl_ && impl_->picture.PaletteChanged();
}

void Movie::Advance() {
    if (!impl_) return;
    impl_->current = (impl_->current + 1) % impl_->frames;
    if (impl_->current == 0) impl_->jumped = true;
    // Late frames follow each other at once, to stay with the sound.
    if (impl_->WasLeft()) impl_->due = SoundTime();
    impl_->due += std::chrono::duration_cast<SteadyTime::duration>(impl_->frameTime);
}

void Movie::Seek(int frame) {
    if (!impl_) return;
    impl_->current = std::clamp(frame, 0, impl_->frames - 1);
    impl_->jumped = true;
    impl_->due = SoundTime();
}

void Movie::SetVolume(int hundredthsOfDecibel) {
    if (impl_ && impl_->sound) impl_->sound->Output().SetVolume(hundredthsOfDecibel);
}

void Movie::SetPan(int hundredthsOfDecibel) {
    if (impl_ && impl_->sound) impl_->sound->Output().SetPan(hundredthsOfDecibel);
}

}  // namespace platform
