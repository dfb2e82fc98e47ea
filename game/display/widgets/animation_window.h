// A strip of pictures shown one after another.
#pragma once

#include <cstdint>
#include <string_view>

#include "game/display/window.h"

namespace tarmavox {

enum class Playback { Once, Loop, BackAndForth };

class AnimationWindow : public GraphicWindow {
public:
    // The strip's width gives the number of frames.
    AnimationWindow(std::string_view imageName, Point at, int frameWidth, int id,
                    GraphicWindowOwner* owner = nullptr, int colorKey = kNoColorKey);

    void Start(int frameDelayMs = 83, Playback mode = Playback::Loop);
    int Frame() const { return frame_; }

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    void Advance();

    int frameCount_;
    int frame_ = 0;
    int step_ = 1;
    bool running_ = false;
    Playback mode_ = Playback::Loop;
    std::uint32_t frameDelayMs_ = 0, frameStart_ = 0;
};

}  // namespace tarmavox
