// A window of the helicopter's cockpit. It paints into its own picture when the world steps, so that a frame
// only copies it.
#pragma once

#include <algorithm>
#include <cstdint>

#include "game/display/keyed_bitmap.h"
#include "game/display/window_manager.h"

namespace tarmavox {

class InstrumentWindow : public GraphicWindow {
public:
    InstrumentWindow(std::string_view imageName, Point at, int id = 0,
                     int colorKey = StandardColors::transparent)
        : GraphicWindow(imageName, at, id, nullptr, colorKey), blank_(image_) {
        blank_.SetColorKey(kNoColorKey);
    }

    // The first step reads everything.
    void Step() { Read(steps_++); }
    // Ends what the mouse is doing, without any effect.
    virtual void LetGo() { WindowManager().ReleaseCapture(*this); }

protected:
    virtual void Read(unsigned step) = 0;
    // Makes a part of the picture what it was in its file.
    void Wipe(Rect const& area) { blank_.Blt(image_, {area.left, area.top}, area); }

    // A bar of cells from a strip of three: full, the next one, empty.
    void DrawBar(CBackBuffer const& strip, Point at, int cells, int full) {
        constexpr int width = 5;
        for (int cell = 0; cell < cells; ++cell) {
            int const look = cell < full ? 0 : cell == full ? 1 : 2;
            strip.Blt(image_, {at.x + width * cell, at.y},
                      Rect::Sized(width * look, 0, width, strip.Height()));
        }
    }

private:
    CBackBuffer blank_;
    unsigned steps_ = 0;
};

// How many of a gauge's parts an amount fills. Without a capacity it is empty.
constexpr int GaugeLevel(std::int64_t amount, std::int64_t capacity, int parts) {
    return capacity <= 0 ? 0
                         : static_cast<int>(std::clamp<std::int64_t>(amount * parts / capacity, 0, parts));
}

}  // namespace tarmavox
