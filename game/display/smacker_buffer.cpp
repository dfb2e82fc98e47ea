/*
 * Plays a movie as its owner keeps calling, into memory or onto the current screen. PlayToWindow
 * rests on PlayToMemory, which draws only when a frame is due and then moves the movie on.
 * finished_ is false only while movie_ holds an open movie, which is why PlayToMemory can use
 * movie_ without a check of its own.
 */
#include "game/display/smacker_buffer.h"

#include <utility>

#include "game/base/debug.h"
#include "game/display/screen_buffer.h"
#include "game/sound/sound_effects.h"

namespace tarmavox {

SmackerBuffer::SmackerBuffer(std::filesystem::path file, End end) : file_(std::move(file)), end_(end) {
    if (std::error_code error; !std::filesystem::exists(file_, error)) return;
    if (!movie_.emplace(file_).IsOpen()) movie_.reset();
    finished_ = !movie_;
    SetVolume(EffectsVolume());
}

bool SmackerBuffer::PlayToMemory(platform::Surface& target, Point at) {
    if (finished_ || !movie_->FrameDue()) return false;
    if (!movie_->DrawFrame(target, at, ScreenColors())) {
        DebugPrintf("Bad Smacker File - %s", file_.c_str());
        finished_ = true;
        return false;
    }
    // With 100 frames and End::Stay, frame 99 is still drawn, but then finished_ is set and the
    // movie does not advance.
    finished_ = end_ == End::Stay && movie_->CurrentFrame() + 1 == movie_->FrameCount();
    if (!finished_) movie_->Advance();
    return true;
}

void SmackerBuffer::PlayToWindow() {
    if (!movie_) return;
    ScreenBuffer& screen = *CurrentScreen();
    if (finished_ && fill_) return screen.FillRect(Place(), *fill_);
    if (!frame_.HasPicture()) frame_ = CBackBuffer(movie_->Width(), movie_->Height());
    if (!PlayToMemory(frame_.Pixels(), {0, 0})) return;
    // The palette goes first, because a hardware screen looks up the frame's colours in it while
    // drawing.
    if (MovieColors() && movie_->PaletteChanged()) screen.SetPalette(*MovieColors());
    frame_.StretchBlt(screen, Place(), frame_.Bounds());
}

Rect SmackerBuffer::FrameBounds() const {
    return movie_ ? Rect{0, 0, movie_->Width(), movie_->Height()} : Rect{};
}

Rect SmackerBuffer::Place() const {
    return Rect::Sized(at_.x, at_.y, zoom_ * FrameBounds().Width(), zoom_ * FrameBounds().Height());
}

void SmackerBuffer::CenterIn(Rect const& area) {
    // Place already includes the zoom, so SetZoom has to come before this. In a 640 by 480 area at
    // the origin, a 320 by 200 movie lands at (160, 140).
    at_ = {(area.left + area.right - Place().Width()) / 2, (area.top + area.bottom - Place().Height()) / 2};
}

void SmackerBuffer::SetVolume(int volume) {
    volume_ = volume;
    if (movie_) movie_->SetVolume(heard_ ? volume - kFullVolume : platform::kSilent);
}

void SmackerBuffer::SetSound(bool on) {
    // volume_ outlasts the silence, so switching the sound on again brings back the former
    // loudness.
    heard_ = on;
    SetVolume(volume_);
}

void SmackerBuffer::SetFrameRate(int framesPerSecond) {
    if (movie_ && framesPerSecond > 0) movie_->SetFrameMs(1000 / framesPerSecond);
}

void SmackerBuffer::GoToFrame(int frame) {
    if (movie_) movie_->Seek(frame);
}

void SmackerBuffer::Stop() {
    SetSound(false);
    finished_ = !movie_;
}

}  // namespace tarmavox
