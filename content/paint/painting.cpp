/*
 * Paint is kept as ramps and fractional shades until Finish turns each texel into a palette entry.
 * Fill, Lighten and Bevel all reach the texels through ForEach, so its edge rule decides for each
 * of them what is cut off and what wraps round. Noise supplies shades that tile, and its operator
 * fits where a Shades function is asked for.
 */
#include "content/paint/painting.h"

#include <algorithm>
#include <cmath>

#include "content/paint/random.h"

namespace content {

Picture BlankPicture(int width, int height, std::uint8_t entry) {
    return {width, height, std::vector(static_cast<std::size_t>(width) * height, entry)};
}

Painting::Painting(int width, int height, Ramp ramp, double shade, Edges edges)
    : width_(width),
      height_(height),
      edges_(edges),
      texels_(static_cast<std::size_t>(width) * height, Texel{ramp, shade}) {}

// Wrapping applies only to the texel that is picked: `change` still gets the unwrapped x and y, so
// a pattern runs on smoothly across the seam. A joined box larger than the painting visits some
// texels more than once, and Lighten then adds up.
void Painting::ForEach(Box box, std::function<void(int, int, Texel&)> const& change) {
    auto const join = [](int place, int size) { return (place % size + size) % size; };
    if (edges_ == Edges::Cut) box.left = std::max(box.left, 0), box.right = std::min(box.right, width_);
    if (edges_ != Edges::JoinAll) box.top = std::max(box.top, 0), box.bottom = std::min(box.bottom, height_);
    for (int y = box.top; y < box.bottom; ++y) {
        Texel* const row = texels_.data() + static_cast<std::size_t>(join(y, height_)) * width_;
        for (int x = box.left; x < box.right; ++x) change(x, y, row[join(x, width_)]);
    }
}

void Painting::Fill(Box box, Ramp ramp, Shades const& shades, Light light) {
    ForEach(box, [&](int x, int y, Texel& texel) { texel = {ramp, shades(x, y), light == Light::Glows}; });
}

void Painting::Lighten(Box box, Shades const& by) {
    ForEach(box, [&](int x, int y, Texel& texel) { texel.shade += by(x, y); });
}

// The strips share two corners. The lower left one ends at .7 - 1 = -.3 of `by`, the upper right
// one at 1 - .8 = .2.
void Painting::Bevel(Box box, double by) {
    auto const [left, top, right, bottom] = box;
    Lighten({left, top, right, top + 1}, by);
    Lighten({left, top + 1, left + 1, bottom}, by * .7);
    Lighten({left, bottom - 1, right, bottom}, -by);
    Lighten({right - 1, top, right, bottom - 1}, -by * .8);
}

Picture Painting::Finish(double scale, double shift, double dither) const {
    Picture picture = BlankPicture(width_, height_);
    for (int y = 0; y < height_; ++y) {
        for (int x = 0; x < width_; ++x) {
            Texel const& texel = At(x, y);
            double const shade = texel.glows ? texel.shade : texel.shade * scale + shift;
            if (texel.solid) picture.At(x, y) = Entry(texel.ramp, shade, Dither(x, y) * dither);
        }
    }
    return picture;
}

// The blots are stretched so that a whole number of them fits: 64 texels at a cell width of 10
// give 6 columns.
Noise::Noise(int width, int height, double cellWidth, double cellHeight, Random& random)
    : width_(width),
      height_(height),
      columns_(std::max(1, static_cast<int>(std::lround(width / cellWidth)))),
      rows_(std::max(1, static_cast<int>(std::lround(height / cellHeight)))) {
    grid_.resize(static_cast<std::size_t>(columns_) * rows_);
    for (double& value : grid_) value = random.Between(-1, 1);
}

// The last cell blends back into the first, which makes the noise tile. With 64 texels and 4
// columns, x = 63 lies at 3.94, between columns 3 and 0.
double Noise::operator()(int x, int y) const {
    auto const between = [](int place, int size, int cells) {
        double const at = static_cast<double>((place % size + size) % size) * cells / size;
        int const low = static_cast<int>(at);
        double const part = at - low;
        return std::tuple(low, (low + 1) % cells, part * part * (3 - 2 * part));
    };
    auto const [left, right, across] = between(x, width_, columns_);
    auto const [top, bottom, down] = between(y, height_, rows_);
    auto const row = [&, l = left, r = right, a = across](int number) {
        double const* const cells = grid_.data() + static_cast<std::size_t>(number) * columns_;
        return cells[l] * (1 - a) + cells[r] * a;
    };
    return row(top) * (1 - down) + row(bottom) * down;
}

}  // namespace content
