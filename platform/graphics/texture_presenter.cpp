/*
 * Draws indexed pictures with SDL's renderer. Show uploads the converted colours into a streaming
 * texture, lets TextureFor choose between that and an enlargement of it, and copies the choice to
 * the window. Upload has to come first, because TextureFor divides by the size it stores.
 */
#include "platform/graphics/texture_presenter.h"

#include <algorithm>

namespace platform {

std::unique_ptr<Presenter> TexturePresenter::Make(SDL_Window* window) {
    Renderer renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC));
    if (!renderer) return nullptr;
    return std::unique_ptr<Presenter>(new TexturePresenter(std::move(renderer)));
}

TexturePresenter::Texture TexturePresenter::MakeTexture(int access, int width, int height,
                                                        char const* smoothing) const {
    // SDL reads this hint when a texture is created, so it has to be set before that and stays
    // with the texture.
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, smoothing);
    return Texture(SDL_CreateTexture(renderer_.get(), SDL_PIXELFORMAT_RGB888, access, width, height));
}

bool TexturePresenter::Upload(Surface const& picture, Palette const& palette, int offsetRows) {
    if (picture.Width() != width_ || picture.Height() != height_) {
        width_ = picture.Width(), height_ = picture.Height();
        picture_ = MakeTexture(SDL_TEXTUREACCESS_STREAMING, width_, height_, "nearest");
        // It was made for the old size; TextureFor makes a new one when it needs it.
        enlarged_.reset();
    }
    void* memory = nullptr;
    int pitch = 0;
    if (!picture_ || SDL_LockTexture(picture_.get(), nullptr, &memory, &pitch) != 0) return false;

    ColorTable const colors(palette);
    auto* row = static_cast<std::uint8_t*>(memory);
    for (int y = 0; y < height_; ++y, row += pitch) {
        auto* const pixels = reinterpret_cast<std::uint32_t*>(row);
        int const from = y - offsetRows;
        if (from < 0 || from >= height_)
            std::fill_n(pixels, width_, 0);
        else
            colors.Convert(picture.Row(from), width_, pixels);
    }
    SDL_UnlockTexture(picture_.get());
    return true;
}

// Pixels of unequal size look ragged, and plain smoothing looks blurred. Smoothing what was enlarged a whole
// number of times first leaves every pixel equal, with sharp edges.
SDL_Texture* TexturePresenter::TextureFor(Rect const& place) {
    if (place.Width() % width_ == 0 && place.Height() % height_ == 0) return picture_.get();
    // For 640x480 shown at 1440x1080 this is 1440 / 640 + 1 = 3: the picture grows to 1920x1440
    // and is then shrunk.
    int const times = place.Width() / width_ + 1;
    // Only the texture is kept between frames; its pixels are drawn again below for each picture.
    if (!enlarged_ || times != enlargedTimes_)
        enlarged_ = MakeTexture(SDL_TEXTUREACCESS_TARGET, times * width_, times * height_, "linear");
    enlargedTimes_ = times;
    if (!enlarged_ || SDL_SetRenderTarget(renderer_.get(), enlarged_.get()) != 0) return picture_.get();
    SDL_RenderCopy(renderer_.get(), picture_.get(), nullptr, nullptr);
    // Back to the window, or Show would clear and draw into the enlargement instead.
    SDL_SetRenderTarget(renderer_.get(), nullptr);
    return enlarged_.get();
}

void TexturePresenter::Show(Surface const& picture, Palette const& palette, int offsetRows,
                            Rect const& place) {
    if (!Upload(picture, palette, offsetRows)) return;
    SDL_Texture* const texture = TextureFor(place);
    SDL_RenderClear(renderer_.get());
    SDL_Rect const to = {place.left, place.top, place.Width(), place.Height()};
    SDL_RenderCopy(renderer_.get(), texture, nullptr, &to);
    SDL_RenderPresent(renderer_.get());
}

}  // namespace platform
