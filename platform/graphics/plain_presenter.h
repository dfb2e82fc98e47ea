// Shows pictures without a graphics card: colours are written straight into the window's memory.
#pragma once

#include "platform/graphics/presenter.h"

namespace platform {

class PlainPresenter : public Presenter {
public:
    static std::unique_ptr<Presenter> Make(SDL_Window* window);
    void Show(Surface const& picture, Palette const& palette, int offsetRows, Rect const& place) override;

private:
    explicit PlainPresenter(SDL_Window* window) : window_(window) {}
    SDL_Window* window_;
};

}  // namespace platform
