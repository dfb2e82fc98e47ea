/*
 * Paints in true colours and turns them into palette entries at the end, so that soft edges and
 * shadows mix without loss before they are dithered. Beside its colour a pixel records whether
 * something covers it, which has no effect on painting and is read by CutOut alone to make holes.
 * Later calls paint over earlier ones, so their order is the order of the layers. Drawing goes
 * through ForEach, which clips to the canvas.
 */
#include "content/screens/canvas.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <unordered_map>

#include "content/textures/signs.h"

namespace content {
namespace {

double Coverage(double distance, double softness) {
    // Softness is the full width of the change: with 8, a pixel 4 inside counts wholly, one on the
    // edge half and one 4 outside not at all.
    return std::clamp(.5 - distance / softness, 0., 1.);
}

std::uint32_t Packed(Rgb colour) {
    auto const byte = [](double value) {
        return static_cast<std::uint32_t>(std::clamp(std::lround(value), 0l, 255l));
    };
    return byte(colour.red) << 16 | byte(colour.green) << 8 | byte(colour.blue);
}

}  // namespace

Canvas::Canvas(int width, int height)
    : width_(width), height_(height), pixels_(static_cast<std::size_t>(width) * height) {}

template <class Change>
void Canvas::ForEach(Box box, Change change) {
    // Clipping here lets shapes and pictures reach over the canvas without a check by the caller.
    for (int y = std::max(box.top, 0); y < std::min(box.bottom, height_); ++y)
        for (int x = std::max(box.left, 0); x < std::min(box.right, width_); ++x)
            change(x, y, pixels_[static_cast<std::size_t>(y) * width_ + x]);
}

void Canvas::Cover(Ramp ramp, Shades const& shade) {
    ForEach(Whole(), [&](int x, int y, Pixel& pixel) { pixel = {ShadeColour(ramp, shade(x, y)), true}; });
}

void Canvas::Fill(Shape const& shape, Ramp ramp, Shades const& shade, double strength, double softness) {
    ForEach(shape.Area(), [&](int x, int y, Pixel& pixel) {
        double const part = Coverage(shape.At(x, y), softness) * strength;
        if (part <= 0) return;
        pixel.colour = Mix(pixel.colour, ShadeColour(ramp, shade(x, y)), part);
        // Soft edges also tint pixels just outside, but those stay uncovered, so a cut-out has a
        // hard outline.
        if (shape.Has(x, y)) pixel.covered = true;
    });
}

// Darkens and leaves the cover alone: a shadow on bare canvas becomes a hole in CutOut.
void Canvas::Cast(Shape const& shape, Shadow const& shadow) {
    auto const [left, top, right, bottom] = shape.Area();
    Box const moved{left + shadow.right, top + shadow.down, right + shadow.right, bottom + shadow.down};
    ForEach(moved, [&](int x, int y, Pixel& pixel) {
        double const distance = shape.At(x - shadow.right, y - shadow.down);
        pixel.colour = Mix(pixel.colour, {0, 0, 0}, Coverage(distance, shadow.softness) * shadow.strength);
    });
}

void Canvas::Add(Shape const& shape, Mould const& mould) {
    int first = height_, last = 0;
    ForEach(shape.Area(), [&](int x, int y, Pixel&) {
        // Rows come from top to bottom, so the latest one is the last. A shape without pixels on
        // the canvas leaves first above last, and the limit of 1 below keeps the division valid.
        if (shape.Has(x, y)) first = std::min(first, y), last = y;
    });
    double const rows = std::max(1, last - first + 1);
    Fill(shape, mould.ramp, [&](int x, int y) {
        double const across = shape.At(x + 1, y) - shape.At(x - 1, y),
                     along = shape.At(x, y + 1) - shape.At(x, y - 1);
        // Distances grow outwards, so their slope points away from the shape. A top edge gives
        // about .83, a left edge .55, and the opposite edges the same negative. The tiny addend
        // prevents a division by zero where the slope is flat.
        double const towardsLight = -(.55 * across + .83 * along) / (std::hypot(across, along) + 1e-6);
        // From 1 at the edge to 0 at the edge's width inside, then smoothed so that the flat
        // middle begins without a crease. With a width of 6, a pixel 3 inside has depth .5 and
        // roundness .5.
        double const depth = std::clamp(1 + shape.At(x, y) / mould.edge, 0., 1.);
        double const roundness = depth * depth * (3 - 2 * depth);
        double const down = std::clamp((y + .5 - first) / rows, 0., 1.);
        // The gloss is a soft band about a quarter of the way down, faded out where the edge is
        // round.
        double const band = (down - .24) / .09;
        return mould.shade(x, y) + mould.relief * roundness * (mould.sunk ? -towardsLight : towardsLight) +
               mould.fall * (1 - 2 * down) + mould.gloss * std::exp(-band * band) * (1 - roundness);
    });
}

void Canvas::Dab(int x, int y, Rgb colour, double part) {
    ForEach({x, y, x + 1, y + 1}, [&](int, int, Pixel& pixel) {
        pixel = {Mix(pixel.colour, colour, part), pixel.covered || part >= .5};
    });
}

// Clears the cover but not the colour, so it shows in CutOut and not in Finish, and a later fill
// closes the hole again.
void Canvas::Open(Shape const& shape) {
    ForEach(shape.Area(), [&](int x, int y, Pixel& pixel) {
        if (shape.Has(x, y)) pixel.covered = false;
    });
}

void Canvas::Put(Picture const& picture, int left, int top, Shape const& where) {
    ForEach({left, top, left + picture.width, top + picture.height}, [&](int x, int y, Pixel& pixel) {
        std::uint8_t const entry = picture.At(x - left, y - top);
        // The picture's entries become true colours again, to be dithered anew with the rest. The
        // limiting shape is in canvas coordinates, not the picture's.
        if (where.Has(x, y) && entry != kOpen) pixel = {Palette()[entry], true};
    });
}

void Canvas::Face(double centreX, double centreY, double radius, double look, double degreesTurned) {
    Shape const dial = Disc(centreX, centreY, radius);
    Fill(dial, Ramp::Concrete, 15);
    double const turn = degreesTurned * std::numbers::pi / 180, sine = std::sin(turn),
                 cosine = std::cos(turn);
    Shape const ink(dial.Area(), [&](double x, double y) {
        double const across = (x - centreX) / radius, down = (y - centreY) / radius;
        // Turns the pixel back by the angle instead of turning the drawing, so positive degrees go
        // clockwise on a canvas whose rows count downwards. Multiplying by the radius brings the
        // result back to pixels, which Fill needs for its soft edge.
        return FaceInk(cosine * across + sine * down, cosine * down - sine * across, 7, look) * radius;
    });
    Fill(ink, Ramp::Asphalt, 0);
}

void Canvas::Bars(int left, int top, int right, int step) {
    for (Channel const& channel : kChannels) {
        Fill(Plate(left, top, right, top + step, 0), channel.ramp, channel.shade);
        top += step;
    }
}

// Each pixel mixes the two entries that its colour lies between.
Picture Canvas::Finish() const {
    Picture picture = BlankPicture(width_, height_);
    std::unordered_map<std::uint32_t, Blend> known;
    for (int y = 0; y < height_; ++y) {
        for (int x = 0; x < width_; ++x) {
            // Rounded to bytes, equal colours share a key, and BlendFor runs once for each of
            // them.
            std::uint32_t const colour = Packed(pixels_[static_cast<std::size_t>(y) * width_ + x].colour);
            auto const [found, isNew] = known.try_emplace(colour);
            if (isNew) {
                found->second =
                    BlendFor({static_cast<double>(colour >> 16), static_cast<double>(colour >> 8 & 255),
                              static_cast<double>(colour & 255)});
            }
            Blend const& blend = found->second;
            picture.At(x, y) = blend.part > Dither(x, y) + .5 ? blend.second : blend.first;
        }
    }
    return picture;
}

Picture Canvas::CutOut() const {
    Picture picture = Finish();
    // Relies on texels lying in the same row order as the canvas's pixels.
    for (std::size_t i = 0; i < pixels_.size(); ++i)
        if (!pixels_[i].covered) picture.texels[i] = kOpen;
    return picture;
}

// Nothing is clipped here, so the part has to lie within the picture.
Picture PartOf(Picture const& picture, Box part) {
    Picture cut = BlankPicture(part.right - part.left, part.bottom - part.top);
    for (int y = 0; y < cut.height; ++y)
        for (int x = 0; x < cut.width; ++x) cut.At(x, y) = picture.At(part.left + x, part.top + y);
    return cut;
}

// Works on finished entries through a map, without dithering again. The tube is in the picture's
// coordinates, and rows 0, 2, 4 and so on get darker.
void AddScanLines(Picture& picture, Shape const& tube, double steps) {
    ColourMap const darker = StepMap(-steps);
    for (int y = 0; y < picture.height; y += 2)
        for (int x = 0; x < picture.width; ++x)
            if (tube.Has(x, y)) picture.At(x, y) = darker[picture.At(x, y)];
}

}  // namespace content
