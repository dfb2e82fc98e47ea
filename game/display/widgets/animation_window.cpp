/*
 * Steps through a strip of frames by the clock, but only when it is drawn. DrawContent first makes
 * up for the delays that have passed by calling Advance, then draws the frame that frame_ names.
 * Start leaves frame_ and step_ alone, so a restart goes on from the frame shown.
 */
#include "game/display/widgets/animation_window.h"

#include <algorithm>

#include "platform/clock.h"

namespace tarmavox {

AnimationWindow::AnimationWindow(std::string_view imageName, Point at, int frameWidth, int id,
                                 GraphicWindowOwner* owner, int colorKey)
    : GraphicWindow(imageName, at, id, owner, colorKey),
      frameCount_(std::max(image_.Width() / frameWidth, 1)) {
    SetSize(frameWidth, Height());
}

void AnimationWindow::Start(int frameDelayMs, Playback mode) {
    frameDelayMs_ = static_cast<std::uint32_t>(frameDelayMs);
    mode_ = mode;
    frameStart_ = platform::Milliseconds();
    running_ = true;
}

void AnimationWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    // frameStart_ moves by whole delays and not to the present, so the remainder counts: 250 ms at
    // a delay of 83 give three steps and leave 1 ms.
    for (; running_ && platform::Milliseconds() - frameStart_ >= frameDelayMs_; frameStart_ += frameDelayMs_)
        Advance();
    image_.Blt(target, {area.left, area.top}, Rect::Sized(frame_ * Width(), 0, Width(), Height()));
}

void AnimationWindow::Advance() {
    int const next = frame_ + step_;
    if (next >= 0 && next < frameCount_) {
        frame_ = next;
        return;
    }
    switch (mode_) {
        case Playback::Once:
            running_ = false;
            return;
        case Playback::Loop:
            frame_ = 0;
            return;
        case Playback::BackAndForth:
            // Four frames run 0 1 2 3 3 2 1 0 0 1.
            step_ = -step_;
            return;  // the last frame shows once more
    }
}

}  // namespace tarmavox
