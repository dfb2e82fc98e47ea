// Pictures in ramps and shades, the way everything in the game is painted.
//
// Every texel has a ramp and a shade, which may be a fraction. Only at the end a dither turns fractions into
// palette entries: pixels then mix neighbours of one ramp, and a wall can still be dimmed or repainted.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "content/paint/ramps.h"

namespace content {

// A finished picture: palette entries, row after row from the top.
struct Picture {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> texels;

    std::uint8_t& At(int x, int y) { return texels[static_cast<std::size_t>(y) * width + x]; }
    std::uint8_t At(int x, int y) const { return texels[static_cast<std::size_t>(y) * width + x]; }
};
Picture BlankPicture(int width, int height, std::uint8_t entry = kHole);

struct Box {
    int left, top, right, bottom;  // right and bottom lie just outside
};

struct Texel {
    Ramp ramp = Ramp::Asphalt;
    double shade = 0;
    bool glows = false;  // lamps and lit windows are not dimmed at night
    bool solid = true;   // cut-out pictures have holes
};

// A shade for each texel, or one for all.
class Shades {
public:
    Shades(double shade) : all_(shade) {}
    template <class Function>
    requires std::is_invocable_r_v<double, Function, int, int> Shades(Function of) : of_(std::move(of)) {}
    double operator()(int x, int y) const { return of_ ? of_(x, y) : all_; }

private:
    double all_ = 0;
    std::function<double(int, int)> of_;
};

enum class Light { Dims, Glows };
// What happens to paint that runs over an edge: a tile's left edge meets its own right edge.
enum class Edges { Cut, JoinSides, JoinAll };

class Painting {
public:
    Painting(int width, int height, Ramp ramp, double shade, Edges edges = Edges::Cut);

    int Width() const { return width_; }
    int Height() const { return height_; }
    Box Whole() const { return {0, 0, width_, height_}; }
    Texel const& At(int x, int y) const { return texels_[static_cast<std::size_t>(y) * width_ + x]; }

    void Fill(Box box, Ramp ramp, Shades const& shades, Light light = Light::Dims);
    void Dot(int x, int y, Ramp ramp, double shade, Light light = Light::Dims) {
        Fill({x, y, x + 1, y + 1}, ramp, shade, light);
    }
    // Adds to the shades that are there.
    void Lighten(Box box, Shades const& by);
    // Light comes from the upper left: top and left edges go up, bottom and right ones down.
    void Bevel(Box box, double by);
    // Calls `change` for every texel of the box that lies on the painting.
    void ForEach(Box box, std::function<void(int x, int y, Texel& texel)> const& change);

    // The finished picture. Scale and shift put it into the shade or into the night.
    Picture Finish(double scale = 1, double shift = 0, double dither = 1) const;

private:
    int width_, height_;
    Edges edges_;
    std::vector<Texel> texels_;
};

// Smooth noise from -1 to 1 that tiles, in blots of about `cellWidth` by `cellHeight` texels.
class Noise {
public:
    Noise(int width, int height, double cellWidth, double cellHeight, class Random& random);
    double operator()(int x, int y) const;

private:
    int width_, height_, columns_, rows_;
    std::vector<double> grid_;
};

}  // namespace content
