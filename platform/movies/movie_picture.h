// The last decoded picture of a movie, and its way into indexed colours.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "platform/palette.h"
#include "platform/surface.h"

struct AVFrame;
struct SwsContext;

namespace platform {

class MoviePicture {
public:
    MoviePicture(int width, int height) : width_(width), height_(height) {}
    ~MoviePicture();
    MoviePicture(MoviePicture const&) = delete;
    MoviePicture& operator=(MoviePicture const&) = delete;

    int Width() const { return width_; }
    int Height() const { return height_; }
    void Keep(AVFrame const& frame);
    bool IsEmpty() const { return !ownPalette_ && colors_.empty(); }
    void Draw(Surface& target, Point at, Palette const& palette);

    std::optional<Palette> const& OwnPalette() const { return ownPalette_; }
    bool PaletteChanged() const { return paletteChanged_; }

private:
    void KeepIndices(AVFrame const& frame);
    void FindNearestColors(Palette const& palette);

    int width_, height_;
    Surface indices_;  // of a movie with a palette
    std::optional<Palette> ownPalette_;
    bool paletteChanged_ = false;
    std::vector<std::uint8_t> colors_;  // red, green, blue of any other
    SwsContext* converter_ = nullptr;
    std::vector<std::uint8_t> nearest_;  // in nearestIn_, for all colours in steps of eight
    Palette nearestIn_{};
};

}  // namespace platform
