// Textures drawn without perspective, for what is far away.
#include "game/engine/drawers/drawers.h"
#include "game/engine/drawers/outline.h"
#include "game/engine/drawers/texels.h"

namespace tarmavox {
namespace {

// Both walkers stand at the same row; values 0 and 1 are the texel across and down. The texture
// itself decides how far the run stays short of the right outline. For a tile, 32 texels over 32
// pixels give a step of 32/33, so the last pixel shows texel 30.06.
template <class Texture, class EdgeWalker>
TexelRun RunBetween(Texture const& texture, EdgeWalker const& left, EdgeWalker const& right) {
    return texture.Run({left.values[0], left.values[1]}, {right.values[0], right.values[1]},
                       right.X() - left.X());
}

template <class Texture, class Paint = Opaque>
void DrawTextured(DrawView const& view, PolygonHeader const& polygon, Texture const& texture,
                  Paint paint = {}) {
    // An image clamps its corners to its edges here, while a tile passes them on as they are and
    // wraps them when it draws.
    LinearValues const values([&](ScreenVertex const& corner) {
        auto const [u, v] = texture.At(corner);
        return std::array{Exact(u), Exact(v)};
    });
    DrawRows(Corners{view, polygon.vertices}, values,
             [&](int row, int first, int count, auto& left, auto& right) {
                 // The step is worked out anew for each row from both outlines, so an error in one
                 // row doesn't add up over the next ones.
                 texture.Draw(RunBetween(texture, left, right), view.Pixel(first, row), count, paint);
             });
}

// The fog of tiles, like their texels, stays short of the next corner's: by two rows and by one pixel.
template <class Texture>
void DrawFogged(DrawView const& view, PolygonHeader const& polygon, Texture const& texture, Texel0 texel0) {
    // Whatever isn't a TextureImage counts as a tile.
    constexpr bool kTile = !std::is_same_v<Texture, TextureImage>;
    LinearValues const values([&](ScreenVertex const& corner) {
        auto const [u, v] = texture.At(corner);
        // The fog level is the third value along the outlines, beside the two of the texel.
        return std::array{Exact(u), Exact(v), Stepped(FogLevel(view, corner.z).Raw(), kTile ? 2 : 0)};
    });
    DrawRows(Corners{view, polygon.vertices}, values,
             [&](int row, int first, int count, auto& left, auto& right) {
                 std::int64_t const level = left.values[2];
                 // From level 10 to 20 over 9 pixels, a tile steps by 1 and ends at 18, an image
                 // steps by 10/9 and ends just below 19. An image divides by the count itself, so
                 // this needs rows that aren't empty. Row and first pixel place the dither on the
                 // screen, not on the polygon.
                 Fogged const fogged(view, level, (right.values[2] - level) / (count + (kTile ? 1 : 0)), row,
                                     first);
                 TexelRun const run = RunBetween(texture, left, right);
                 // Decided once a row, which keeps the test for texel 0 out of the runs that show
                 // it.
                 if (texel0 == Texel0::Transparent) {
                     texture.Draw(run, view.Pixel(first, row), count, Keyed{fogged});
                 } else {
                     texture.Draw(run, view.Pixel(first, row), count, fogged);
                 }
             });
}

}  // namespace

void AffineTextureDrawer(DrawView const& view, PolygonHeader const& polygon) {
    // This has to come before the texture is dereferenced below.
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    DrawTextured(view, polygon, TextureImage(*polygon.texture));
}

void SkinDrawer(DrawView const& view, PolygonHeader const& polygon) {
    // Either lack leads to the plain drawer, which in turn falls back to a flat colour if it is
    // the texture that is missing.
    if (view.skinColours.size() < 256 || !HasTexels(polygon)) return AffineTextureDrawer(view, polygon);
    DrawTextured(view, polygon, TextureImage(*polygon.texture), Recoloured{view.skinColours.data()});
}

void TiledTextureDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    TextureTile<TileWrap::RowAbove> const tile(*polygon.texture);
    // With the same texel at all corners there is nothing to step through: that texel is read once
    // and becomes the colour of a flat polygon.
    if (ShowsOneTexel(polygon.vertices))
        return FlatDrawer(view, {polygon.vertices, nullptr, tile.Texel(tile.At(polygon.vertices[0]))});
    DrawTextured(view, polygon, tile);
}

void FoggedTextureDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FoggedFlatDrawer(view, polygon);
    DrawFogged(view, polygon, TextureImage(*polygon.texture), Texel0::Shown);
}

void FoggedTiledTextureDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FoggedFlatDrawer(view, polygon);
    DrawFogged(view, polygon, TextureTile<TileWrap::RowAbove>(*polygon.texture), Texel0::Shown);
}

void FoggedColumnDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FoggedFlatDrawer(view, polygon);
    // On its side, the image swaps u and v of the corners, so that the rest of the drawing needs
    // no case for it. The polygon says whether texel 0 is a hole.
    DrawFogged(view, polygon, TextureImage(*polygon.texture, TextureImage::OnItsSide),
               polygon.keyed ? Texel0::Transparent : Texel0::Shown);
}

void KeyedFoggedColumnDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FoggedFlatDrawer(view, polygon);
    // Here texel 0 is a hole whatever polygon.keyed says.
    DrawFogged(view, polygon, TextureImage(*polygon.texture, TextureImage::OnItsSide), Texel0::Transparent);
}

}  // namespace tarmavox
