// Sprites: upright rectangles of texture about one point, without texel 0.
#include "game/engine/drawers/drawers.h"
#include "game/engine/drawers/texels.h"

namespace tarmavox {
namespace {

// One direction of a sprite, cut to the view: pixels, and the texel that each shows.
struct Extent {
    // A count of zero or less means that nothing of this direction is in view, and the loops over
    // it then don't run.
    int first = 0, count = 0;
    std::int64_t start = 0, step = 0;  // texels with 16 fraction bits

    // The sprite spans centre - half to centre + half, in pixels with 12 fraction bits, and the
    // texels from `from` to `to` spread evenly over it. Centre 100.5 and half 10 give pixels 90 to
    // 109; 64 texels over these 20 pixels make a step of 3.2.
    Extent(std::int64_t centre, std::int64_t half, std::int64_t from, std::int64_t to, int viewSize) {
        if (half <= 0) return;
        std::int64_t const low = std::max(centre - half, std::int64_t{0});
        std::int64_t const high = std::min(centre + half, std::int64_t{viewSize} * kPixel);
        first = low >> 12;
        count = (high >> 12) - first;
        step = (to - from) * kPixel / (2 * half);
        // What the view cuts off on the low side is skipped in the texture too: centre 5 and half
        // 10 begin five steps in.
        start = from + (((low - (centre - half)) * step) >> 12);
        fraction_ = low & (kPixel - 1);
    }
    // The first pixel shows the sprite's edge itself, the others what lies at their own edge.
    std::int64_t At(int i) const { return i == 0 ? start : start + i * step - ((fraction_ * step) >> 12); }

private:
    std::int64_t fraction_ = 0;
};

template <class Paint>
void DrawSprite(DrawView const& view, PolygonHeader const& polygon, Paint const& paint) {
    // The two vertices aren't corners: the first is the centre with the texel of the upper left
    // edge, the second holds half the width and height with the texel of the lower right one.
    if (polygon.vertices.size() != 2 || !HasTexels(polygon)) return;
    TextureImage const image(*polygon.texture);
    ScreenVertex const& centre = polygon.vertices[0];
    ScreenVertex const& half = polygon.vertices[1];
    TexelPlace const from = image.At(centre), to = image.At(half);
    Extent const across(centre.x, half.x, from.u, to.u, view.viewWidth);
    Extent const down(centre.y, half.y, from.v, to.v, view.viewHeight);
    if (across.count <= 0) return;
    for (int i = 0; i < down.count; ++i) {
        std::uint8_t* const pixels = view.Pixel(across.first, down.first + i);
        std::int64_t const v = down.At(i);
        // The first pixel has a run of its own, since its texel doesn't lie on the even steps of
        // the others. A sprite one pixel wide leaves the second run empty.
        image.Draw({image.Inside({across.start, v}), {}}, pixels, 1, Keyed{paint});
        image.Draw({image.Inside({across.At(1), v}), {across.step, 0}}, pixels + 1, across.count - 1,
                   Keyed{paint});
    }
}

Fogged FogAround(DrawView const& view, PolygonHeader const& polygon) {
    // The whole sprite takes the fog of its centre, so the level has no step.
    return {view, FogLevel(view, polygon.vertices[0].z).Raw(), 0, 0, 0};
}

}  // namespace

void SpriteDrawer(DrawView const& view, PolygonHeader const& polygon) {
    DrawSprite(view, polygon, Opaque());
}

void FoggedSpriteDrawer(DrawView const& view, PolygonHeader const& polygon) {
    // FogAround reads the first vertex before DrawSprite can check their number.
    if (polygon.vertices.empty()) return;
    DrawSprite(view, polygon, FogAround(view, polygon));
}

void SkinSpriteDrawer(DrawView const& view, PolygonHeader const& polygon) {
    // A texel may be any byte, so a shorter table can't be used.
    if (view.skinColours.size() < 256) return SpriteDrawer(view, polygon);
    DrawSprite(view, polygon, Recoloured{view.skinColours.data()});
}

void FoggedSkinSpriteDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (view.skinColours.size() < 256 || polygon.vertices.empty()) return FoggedSpriteDrawer(view, polygon);
    // Keyed sees the texel before it is recoloured, so texel 0 stays transparent whatever colour
    // the table has for it. The fog comes last, over the skin's colour.
    DrawSprite(view, polygon, Recoloured{view.skinColours.data(), FogAround(view, polygon)});
}

}  // namespace tarmavox
