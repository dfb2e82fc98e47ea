// Textures drawn in perspective. The place in the texture is exact where a row meets the outlines and, except
// in the edge drawers, at every 16th or 32nd pixel; between those places it runs evenly.
#include "game/engine/drawers/drawers.h"
#include "game/engine/drawers/outline.h"
#include "game/engine/drawers/perspective.h"
#include "game/engine/drawers/texels.h"

namespace tarmavox {
namespace {

// The place in the texture, and the depth, where an outline meets the bottom of each row.
template <class Texture>
class PerspectiveValues {
public:
    explicit PerspectiveValues(Texture const& texture) : texture_(&texture) {}

    void Start(Edge const& edge) {
        from_ = texture_->At(edge.from);
        to_ = texture_->At(edge.to);
        fromDepth_ = Depth(edge.from);
        toDepth_ = Depth(edge.to);
        double const height = edge.to.y - edge.from.y;
        double const firstRow = edge.ToFirstRow() / height;
        fraction_ = WorldFraction(firstRow, fromDepth_, toDepth_);
        step_ = WorldFraction(firstRow + kPixel / height, fromDepth_, toDepth_) - fraction_;
        Find();
    }
    void Step() {
        fraction_ += step_;
        Find();
    }

    TexelPlace place;
    double depth = 0;

private:
    void Find() {
        double const fraction = fraction_.Value();
        place = Between(from_, to_, fraction);
        depth = fromDepth_ + (toDepth_ - fromDepth_) * fraction;
    }
    // Nothing in front of the eye has a depth of 0.
    static double Depth(ScreenVertex const& corner) { return std::max(corner.z.Raw(), 1); }

    Texture const* texture_;
    TexelPlace from_, to_;
    double fromDepth_ = 0, toDepth_ = 0;
    WorldFraction fraction_, step_;
};

// Where v falls, a run that starts within a texture row leaves the row a moment early, and one that starts on
// the edge of a row shows that row first.
TexelRun Adjusted(TextureImage const&, TexelRun run) {
    if (run.step.v < 0) run.start.v = (run.start.v & ~0xffff) | ((run.start.v - 1) & 0xffff);
    return run;
}
TexelRun Adjusted(TextureTile<TileWrap::SameRow> const&, TexelRun const& run) {
    return run;
}

template <int kRun, class Texture, class Paint = Opaque>
void DrawPerspective(DrawView const& view, PolygonHeader const& polygon, Texture const& texture,
                     Paint paint = {}) {
    auto const drawRow = [&](int row, int first, int count, auto& left, auto& right) {
        TexelPlace const from = texture.Inside(left.values.place), to = right.values.place;
        double const pixel = kPixel / double(right.X() - left.X());
        double const firstPixel = pixel * -(left.X() & (kPixel - 1)) / kPixel;
        auto const fractionAt = [&](int i) {
            return WorldFraction(firstPixel + i * pixel, left.values.depth, right.values.depth);
        };
        int const rest = count % kRun;  // the run that isn't full comes first
        WorldFraction fraction = fractionAt(rest > 0 ? rest : kRun);
        WorldFraction const step = fractionAt(kRun) - fractionAt(0);
        auto const nextPlace = [&] {
            TexelPlace const place = Between(from, to, fraction.Value());
            fraction += step;
            return place;
        };
        TexelPlace start = from, end = nextPlace();
        std::uint8_t* pixels = view.Pixel(first, row);
        auto const drawRun = [&](auto length) {
            TexelPlace const nextEnd = nextPlace();  // early: its division goes on while this run is drawn
            TexelRun const run{start, {(end.u - start.u) / length, (end.v - start.v) / length}};
            texture.Draw(Adjusted(texture, run), pixels, length, paint);
            start = end;
            end = nextEnd;
            pixels += length;
        };
        if (rest > 0) drawRun(rest);
        for (int run = 0; run < count / kRun; ++run) drawRun(std::integral_constant<int, kRun>());
    };
    DrawRows(Corners{view, polygon.vertices}, PerspectiveValues(texture), drawRow);
}

}  // namespace

void FinePerspectiveTextureDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    DrawPerspective<16>(view, polygon, TextureImage(*polygon.texture));
}

void PerspectiveTextureDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    DrawPerspective<32>(view, polygon, TextureImage(*polygon.texture));
}

void FinePerspectiveTiledDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    DrawPerspective<16>(view, polygon, TextureTile<TileWrap::SameRow>(*polygon.texture));
}

void PerspectiveTiledDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    DrawPerspective<32>(view, polygon, TextureTile<TileWrap::SameRow>(*polygon.texture));
}

void EdgePerspectiveTextureDrawer(DrawView const& view, PolygonHeader const& polygon) {
    if (!HasTexels(polygon)) return FlatDrawer(view, polygon);
    TextureImage const image(*polygon.texture);
    auto const drawRow = [&](int row, int first, int count, auto& left, auto& right) {
        TexelRun const run = image.Run(left.values.place, right.values.place, right.X() - left.X());
        image.Draw(run, view.Pixel(first, row), count, Opaque());
    };
    DrawRows(Corners{view, polygon.vertices}, PerspectiveValues(image), drawRow);
}

void DrawCutWall(DrawView const& view, PolygonHeader const& polygon, Texel0 texel0) {
    TextureImage const image(*polygon.texture, TextureImage::OnItsSide);
    if (texel0 == Texel0::Transparent) {
        DrawPerspective<16>(view, polygon, image, Keyed{Opaque()});
    } else {
        DrawPerspective<16>(view, polygon, image);
    }
}

}  // namespace tarmavox
