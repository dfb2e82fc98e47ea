#include "platform/graphics/presenter.h"

#include <GL/gl.h>
#include <SDL2/SDL_video.h>

#include <cstring>

#include "platform/graphics/plain_presenter.h"
#include "platform/graphics/texture_presenter.h"

namespace platform {

namespace {

// OpenGL without a graphics card spends more on showing a picture than plain copies do.
bool OpenGlIsSoftware() {
    auto const* name =
        reinterpret_cast<char const*>(SDL_GL_GetCurrentContext() ? glGetString(GL_RENDERER) : nullptr);
    return name &&
           (std::strstr(name, "llvmpipe") || std::strstr(name, "softpipe") || std::strstr(name, "swrast"));
}

}  // namespace

std::unique_ptr<Presenter> MakePresenter(SDL_Window* window) {
    auto presenter = TexturePresenter::Make(window);
    if (presenter && !OpenGlIsSoftware()) return presenter;
    presenter.reset();  // a window has one at a time
    return PlainPresenter::Make(window);
}

ColorTable::ColorTable(Palette const& palette) {
    for (std::size_t i = 0; i < colors_.size(); ++i)
        colors_[i] = palette[i].red << 16 | palette[i].green << 8 | palette[i].blue;
}

void ColorTable::Convert(std::uint8_t const* indices, int count, std::uint32_t* pixels) const {
    for (std::uint8_t const* end = indices + count; indices != end; ++indices, ++pixels)
        *pixels = colors_[*indices];
}

}  // namespace platform
