/*
 * Builds smaller copies of a library's textures and chooses among them for each polygon. Make lays
 * all copies in one block and links them to their originals through narrower and lower. FitTexture
 * follows these links until the texels are no longer crowded, and scales the polygon's texture
 * coordinates to match. Another call of Make destroys the earlier copies, so no polygon may still
 * point to one.
 */
#include "game/engine/textures/small_textures.h"

#include <algorithm>

#include "game/engine/drawers/texels.h"
#include "game/engine/textures/texture.h"

namespace tarmavox {

namespace {

// A picture of 64 by 16 gets the widths 32 and 16, but only the height 8, as the next would fall
// below the smallest side.
constexpr int kHalvings = 2, kSmallestSide = 8;

// Texels from one pixel to the next from which on the next smaller size is taken.
constexpr double kCrowded = 1.6;

// How far a texture coordinate runs from one pixel to the next, on average over the polygon.
// Squared, which spares a root.
double SquaredTexelsPerPixel(std::span<ScreenVertex const> vertices, Fixed ScreenVertex::*coordinate) {
    // Sums along the edges give the area and, multiplied by it, the coordinate's slopes in x and
    // y. A square of side 10 whose coordinate runs from 0 to 20 across has area 100 and alongX
    // 200, thus 2 for each unit of x. Squaring removes the sign that the direction of the outline
    // brings.
    double area = 0, alongX = 0, alongY = 0;
    ScreenVertex const* from = &vertices.back();
    for (ScreenVertex const& to : vertices) {
        double const x = to.x - from->x, y = to.y - from->y;
        double const texel = ((to.*coordinate).ToDouble() + (from->*coordinate).ToDouble()) / 2;
        area += (double(from->x) + to.x) / 2 * y;
        alongX += texel * y;
        alongY += texel * x;
        from = &to;
    }
    return area == 0 ? 0 : (alongX * alongX + alongY * alongY) / (area * area) * kPixel * kPixel;
}

void Fit(PolygonHeader& polygon, std::span<ScreenVertex> vertices, Fixed ScreenVertex::*coordinate,
         TextureView const* TextureView::*smaller) {
    if (!(polygon.texture->*smaller)) return;
    double squared = SquaredTexelsPerPixel(vertices, coordinate);
    int halvings = 0;
    // Halving a size quarters the square: 5 texels to a pixel give 25, then 6.25, then 1.5625,
    // which is below 2.56, so two halvings are made if the chain is that long.
    for (; polygon.texture->*smaller && squared > kCrowded * kCrowded; squared /= 4, ++halvings)
        polygon.texture = polygon.texture->*smaller;
    if (halvings == 0) return;
    for (ScreenVertex& vertex : vertices)
        vertex.*coordinate = Fixed::FromRaw((vertex.*coordinate).Raw() >> halvings);
}

}  // namespace

ColourMixer::ColourMixer(platform::Palette const& colours) : colours_(colours), nearest_(1 << 16, -1) {}

std::uint8_t ColourMixer::Mix(std::uint8_t a, std::uint8_t b) {
    // A hole mixed with a colour gives the colour, so thin parts such as bars don't vanish in the
    // smaller sizes.
    if (a == b || b == 0) return a;
    if (a == 0) return b;
    std::int16_t& nearest = nearest_[a << 8 | b];
    if (nearest < 0) {
        auto const part = [](int one, int other) { return static_cast<std::uint8_t>((one + other) / 2); };
        platform::Color const &first = colours_[a], &second = colours_[b];
        platform::Color const mixture{part(first.red, second.red), part(first.green, second.green),
                                      part(first.blue, second.blue)};
        nearest = platform::NearestColor(colours_, mixture);
        // Entry 0 would turn a mixture of two solid texels into a hole.
        if (nearest == 0) nearest = a;
    }
    return static_cast<std::uint8_t>(nearest);
}

void SmallTextures::Make(TextureLibrary& library) {
    // Steps are rounded, so that a drawer may look one row above a picture or below it.
    constexpr std::size_t kMargin = kPageSide + 1;
    std::size_t total = 0;
    for (TextureLibrary::Entry const& entry : library.entries) {
        // A page may have taken the place of a smaller image.
        for (Texture const& tile : entry.tiles) total += std::size_t(tile.width) * tile.height;
        if (entry.tiles.empty()) total += std::size_t(entry.image.width) * entry.image.height;
    }
    // The sum is 1.75 squared less 1, about 2.06, so 3 leaves room to spare. The block must have
    // its full size now, because the views point into it.
    constexpr std::size_t kShareOfAllSizes = 3;  // (1 + 1/2 + 1/4) squared without the picture itself
    texels_.assign(total * kShareOfAllSizes + 2 * kMargin, 0);
    used_ = kMargin;
    views_.clear();
    for (TextureLibrary::Entry& entry : library.entries) {
        for (Texture& tile : entry.tiles) AddSizes(tile);
        if (entry.tiles.empty()) AddSizes(entry.image);
    }
}

void SmallTextures::AddSizes(TextureView& texture) {
    // Only the widest view of each height gets a link to the next lower one; the narrower ones
    // branch off from it.
    TextureView* widest = &texture;
    for (int down = 0; widest; ++down) {
        TextureView* narrowest = widest;
        for (int across = 0; across < kHalvings && narrowest->width / 2 >= kSmallestSide; ++across) {
            TextureView* const narrower = Halve(*narrowest, 1, 0);
            narrowest->narrower = narrower;
            narrowest = narrower;
        }
        bool const ends = down == kHalvings || widest->height / 2 < kSmallestSide;
        TextureView* const lower = ends ? nullptr : Halve(*widest, 0, 1);
        widest->lower = lower;
        widest = lower;
    }
}

TextureView* SmallTextures::Halve(TextureView const& larger, int across, int down) {
    int const width = larger.width >> across, height = larger.height >> down;
    std::uint8_t* texel = &texels_[used_];
    used_ += std::size_t(width) * height;
    views_.push_back(std::make_unique<TextureView>(TextureView{texel, width, height, width}));
    // The partner is the next texel, or the one a row below: with down = 1, row 3 is mixed from
    // rows 6 and 7.
    std::ptrdiff_t const other = across + std::ptrdiff_t{down} * larger.pitch;
    for (int y = 0; y < height; ++y) {
        std::uint8_t const* const row = larger.texels + std::ptrdiff_t{y << down} * larger.pitch;
        for (int x = 0; x < width; ++x) {
            std::uint8_t const* const first = row + (x << across);
            *texel++ = mixer_.Mix(first[0], first[other]);
        }
    }
    return views_.back().get();
}

void FitTexture(PolygonHeader& polygon, std::span<ScreenVertex> vertices, bool liesOnItsSide) {
    if (!polygon.texture || vertices.size() < 3 || ShowsOneTexel(vertices)) return;
    // The height has to be chosen first, since narrower views have no link to lower ones.
    Fit(polygon, vertices, liesOnItsSide ? &ScreenVertex::u : &ScreenVertex::v, &TextureView::lower);
    Fit(polygon, vertices, liesOnItsSide ? &ScreenVertex::v : &ScreenVertex::u, &TextureView::narrower);
}

}  // namespace tarmavox
