/*
 * Draws an indexed picture into the window's surface by turning indices into 32-bit colours. Show
 * walks the rows of the place, finds the source row for each and converts, stretches, copies or
 * blackens it, then has SDL update the window.
 */
#include "platform/graphics/plain_presenter.h"

#include <SDL2/SDL.h>

#include <algorithm>

namespace platform {

namespace {

void StretchRow(ColorTable const& colors, std::uint8_t const* indices, int count, std::uint32_t* pixels,
                int width) {
    // Positions are in 1/65536 of a source pixel, starting half a step in. From 320 to 640 the
    // step is 32768, so each index is used twice. The count must stay below 32768 for the shift to
    // fit.
    int const step = (count << 16) / width;
    for (int x = 0, u = step / 2; x < width; ++x, u += step) pixels[x] = colors[indices[u >> 16]];
}

}  // namespace

std::unique_ptr<Presenter> PlainPresenter::Make(SDL_Window* window) {
    SDL_Surface const* const memory = SDL_GetWindowSurface(window);
    if (!memory || memory->format->BytesPerPixel != 4) return nullptr;
    return std::unique_ptr<Presenter>(new PlainPresenter(window));
}

void PlainPresenter::Show(Surface const& picture, Palette const& palette, int offsetRows, Rect const& place) {
    SDL_Surface* const memory = SDL_GetWindowSurface(window_);  // a new one after each change of size
    Rect const window = memory ? Rect{0, 0, memory->w, memory->h} : Rect{};
    // Rows are written below without bounds checks, so a place that Cut would change isn't drawn
    // at all.
    if (place.Empty() || place.Cut(window) != place) return;
    if (place != window) SDL_FillRect(memory, nullptr, 0);

    ColorTable const colors(palette);
    auto const rowAt = [&](int y) {
        auto* row = static_cast<std::uint8_t*>(memory->pixels) + std::size_t(y) * memory->pitch;
        return reinterpret_cast<std::uint32_t*>(row) + place.left;
    };
    int shown = -1;
    for (int y = 0; y < place.Height(); ++y) {
        std::uint32_t* const pixels = rowAt(place.top + y);
        int const from = y * picture.Height() / place.Height() - offsetRows;
        if (from < 0 || from >= picture.Height())
            std::fill_n(pixels, place.Width(), 0);
        else if (from == shown)
            std::copy_n(rowAt(place.top + y - 1), place.Width(), pixels);
        else if (place.Width() == picture.Width())
            colors.Convert(picture.Row(from), picture.Width(), pixels);
        else
            StretchRow(colors, picture.Row(from), picture.Width(), pixels, place.Width());
        // Set for black rows too, so a copy is made only when the row directly above has the same
        // source.
        shown = from;
    }
    SDL_UpdateWindowSurface(window_);
}

}  // namespace platform
