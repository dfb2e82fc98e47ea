// Turns indexed pictures into colours and puts them into a window.
#pragma once

#include <memory>

#include "platform/palette.h"
#include "platform/surface.h"

struct SDL_Window;

namespace platform {

class Presenter {
public:
    virtual ~Presenter() = default;
    // `place` is where the picture goes in the window. Rows that a vertical offset leaves free are black.
    virtual void Show(Surface const& picture, Palette const& palette, int offsetRows, Rect const& place) = 0;
};

// On the graphics card, or plain copies where there is none. Null when the window can't be drawn into.
std::unique_ptr<Presenter> MakePresenter(SDL_Window* window);

// The colours of the indices, each as 0x00RRGGBB.
class ColorTable {
public:
    explicit ColorTable(Palette const& palette);
    std::uint32_t operator[](std::uint8_t index) const { return colors_[index]; }
    void Convert(std::uint8_t const* indices, int count, std::uint32_t* pixels) const;

private:
    std::array<std::uint32_t, 256> colors_;
};

}  // namespace platform
