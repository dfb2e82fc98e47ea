// Shows pictures through the graphics card, crisp at any size.
#pragma once

#include <SDL2/SDL.h>

#include "platform/graphics/presenter.h"

namespace platform {

class TexturePresenter : public Presenter {
public:
    static std::unique_ptr<Presenter> Make(SDL_Window* window);
    void Show(Surface const& picture, Palette const& palette, int offsetRows, Rect const& place) override;

private:
    template <auto Destroy>
    struct Destroyer {
        void operator()(auto* object) const { Destroy(object); }
    };
    using Renderer = std::unique_ptr<SDL_Renderer, Destroyer<SDL_DestroyRenderer>>;
    using Texture = std::unique_ptr<SDL_Texture, Destroyer<SDL_DestroyTexture>>;

    explicit TexturePresenter(Renderer renderer) : renderer_(std::move(renderer)) {}
    Texture MakeTexture(int access, int width, int height, char const* smoothing) const;
    bool Upload(Surface const& picture, Palette const& palette, int offsetRows);
    SDL_Texture* TextureFor(Rect const& place);

    Renderer renderer_;
    int width_ = 0, height_ = 0, enlargedTimes_ = 0;
    Texture picture_;
    Texture enlarged_;  // each pixel a whole number of times as large, to be shrunk smoothly
};

}  // namespace platform
