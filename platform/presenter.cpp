/*
 * Picks the presenter for a window, the one with textures first and the plain one when that can't
 * be made. The colour table turns a picture's indices into 32-bit pixels with one lookup each.
 */
#include "platform/presenter.h"

#include "platform/plain_presenter.h"
#include "platform/texture_presenter.h"

namespace platform {

std::unique_ptr<Presenter> MakePresenter(SDL_Window* window) {
    if (auto presenter = TexturePresenter::Make(window)) return presenter;
    return PlainPresenter::Make(window);
}

// Red is in the highest of the three bytes used: {255, 128, 0} becomes 0x00FF8000.
ColorTable::ColorTable(Palette const& palette) {
    for (std::size_t i = 0; i < colors_.size(); ++i)
        colors_[i] = palette[i].red << 16 | palette[i].green << 8 | palette[i].blue;
}

void ColorTable::Convert(std::uint8_t const* indices, int count, std::uint32_t* pixels) const {
    for (std::uint8_t const* end = indices + count; indices != end; ++indices, ++pixels)
        *pixels = colors_[*indices];
}

}  // namespace platform
