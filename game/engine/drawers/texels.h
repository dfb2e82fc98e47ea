// From a place in a texture to pixels of the picture: what all textured drawers share.
#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>

#include "game/engine/drawers/drawer.h"

namespace tarmavox {

// A place in a texture: texels with 16 fraction bits.
struct TexelPlace {
    std::int64_t u = 0, v = 0;
};

// A run of pixels: where the first one lies in the texture, and the way to each next one.
struct TexelRun {
    TexelPlace start, step;
};

// The place of a texel. uv holds v in its upper half and u in the lower one, so that one addition moves both.
inline std::uint32_t PlaceOf(std::uint64_t uv, std::uint32_t pitch) {
    return std::uint32_t(uv >> 48) * pitch + (std::uint32_t(uv) >> 16);
}

// The run between the places where a row meets the outlines, which are `width` (20.12) apart. It stays short
// of the right one by some pixels.
inline TexelRun RunBetween(TexelPlace const& left, TexelPlace const& right, std::int64_t width, int shortBy) {
    width += shortBy * kPixel;
    return {left, {(right.u - left.u) * kPixel / width, (right.v - left.v) * kPixel / width}};
}

// Paints a run of pixels. placeOf(uv) gives the place of a texel.
template <class PlaceOf, class Paint>
[[gnu::always_inline]] inline void DrawTexels(std::uint8_t const* texels, PlaceOf placeOf,
                                              TexelRun const& run, std::uint8_t* pixels, int count,
                                              Paint paint) {
    std::uint64_t uv = (std::uint64_t(run.start.v) << 32) + run.start.u;
    std::uint64_t const step = (std::uint64_t(run.step.v) << 32) + run.step.u;
    auto const next = [&](std::uint8_t& pixel) {
        paint(pixel, texels[placeOf(uv)]);
        uv += step;
    };
    constexpr int kBlock = 16;
    for (; count >= kBlock; count -= kBlock, pixels += kBlock) {
#pragma GCC unroll 16
        for (int i = 0; i < kBlock; ++i) next(pixels[i]);
    }
    for (int i = 0; i < count; ++i) next(pixels[i]);
}

struct Opaque {
    void operator()(std::uint8_t& pixel, std::uint8_t texel) const { pixel = texel; }
};

// An image that doesn't repeat. Its corners are held to its edges. Runs end short of where they lead to, and
// their steps are rounded toward zero, so what starts inside stays inside.
class TextureImage {
public:
    enum Lies { Upright, OnItsSide };  // on its side: u runs down the stored picture and v across it

    explicit TextureImage(TextureView const& texture, Lies lies = Upright) : texture_(texture), lies_(lies) {}

    TexelPlace At(ScreenVertex const& corner) const {
        auto const [across, down] =
            lies_ == Upright ? std::pair(corner.u, corner.v) : std::pair(corner.v, corner.u);
        return {std::clamp<std::int64_t>(across.Raw(), 0, Edge(texture_.width)),
                std::clamp<std::int64_t>(down.Raw(), 0, Edge(texture_.height))};
    }

    // Corners may lie on the far edges, just beyond the last texel.
    TexelPlace Inside(TexelPlace const& place) const {
        return {std::min(place.u, Edge(texture_.width) - 1), std::min(place.v, Edge(texture_.height) - 1)};
    }

    std::uint8_t const* Row(std::int64_t row) const { return texture_.texels + row * texture_.pitch; }

    TexelRun Run(TexelPlace const& left, TexelPlace const& right, std::int64_t width) const {
        return RunBetween(Inside(left), right, width, 2);
    }

    template <class Paint>
    void Draw(TexelRun const& run, std::uint8_t* pixels, int count, Paint paint) const {
        auto const placeOf = [pitch = std::uint32_t(texture_.pitch)](std::uint64_t uv) {
            return PlaceOf(uv, pitch);
        };
        DrawTexels(texture_.texels, placeOf, run, pixels, count, paint);
    }

private:
    static std::int64_t Edge(int size) { return std::int64_t{size} << 16; }

    TextureView const& texture_;
    Lies lies_;
};

// What follows where u falls below a tile's first column: its last one, of the same row or of the row above.
enum class TileWrap { SameRow, RowAbove };

// A tile that repeats in both directions.
template <TileWrap kWrap>
class TextureTile {
public:
    explicit TextureTile(TextureView const& texture)
        : texture_(texture), width_(std::bit_floor<unsigned>(texture.width)) {
        std::uint64_t const lastRow = std::bit_floor<unsigned>(texture.height) - 1;
        mask_ = lastRow << 48 | (width_ - 1) << 16;
    }

    TexelPlace At(ScreenVertex const& corner) const { return {corner.u.Raw(), corner.v.Raw()}; }
    std::uint8_t Texel(TexelPlace const& place) const {
        std::uint8_t texel;
        Draw({place, {}}, &texel, 1, Opaque());
        return texel;
    }
    TexelPlace Inside(TexelPlace const& place) const { return place; }

    TexelRun Run(TexelPlace const& left, TexelPlace const& right, std::int64_t width) const {
        return RunBetween(left, right, width, 1);
    }

    template <class Paint>
    void Draw(TexelRun run, std::uint8_t* pixels, int count, Paint paint) const {
        auto const sameRow = [mask = mask_, pitch = std::uint32_t(texture_.pitch)](std::uint64_t uv) {
            return PlaceOf(uv & mask, pitch);
        };
        // Whole tiles to the right, so that u stays positive.
        run.start.u = (run.start.u & ((width_ << 16) - 1)) + kFarRight;
        if (kWrap == TileWrap::SameRow || run.step.u >= 0) {
            DrawTexels(texture_.texels, sameRow, run, pixels, count, paint);
        } else {
            auto const rowAbove = [sameRow, bits = 16 + std::countr_zero(width_)](std::uint64_t uv) {
                std::uint64_t const tilesToTheLeft = (kFarRight >> bits) - (std::uint32_t(uv) >> bits);
                return sameRow(uv - (tilesToTheLeft << 48));
            };
            DrawTexels(texture_.texels, rowAbove, run, pixels, count, paint);
        }
    }

private:
    TextureView const& texture_;
    std::uint64_t width_, mask_;  // the mask leaves whole rows and columns of one tile
    static constexpr std::int64_t kFarRight = std::int64_t{1} << 31;
};

template <class Paint = Opaque>
struct Recoloured {
    std::uint8_t const* colours;
    Paint paint = {};
    void operator()(std::uint8_t& pixel, std::uint8_t texel) { paint(pixel, colours[texel]); }
};

// Each pixel through the fog table, at a level that runs along the row. In the thickest fog more and more
// pixels are left out, so that a tower comes out of the sky instead of standing before it at once.
class Fogged {
public:
    Fogged(DrawView const& view, std::int64_t level, std::int64_t levelStep, int row, int column)
        : table_(view.fogTable.data()),
          level_(level),
          step_(levelStep),
          pattern_(std::rotr(kPatterns[row & 3], 8 * (column & 3))) {}
    void operator()(std::uint8_t& pixel, std::uint8_t color) {
        if (std::int32_t(level_ - kFading) < std::int32_t((pattern_ & 0xFF) << kPatternShift))
            pixel = table_[(level_ >> 16) * 256 + color];
        level_ += step_;
        pattern_ = std::rotr(pattern_, 8);
    }

private:
    // From here to the last row of the table the pixels go, in the order of a 4 x 4 dither.
    static constexpr std::uint32_t kFading = (DrawView::kFogRows - 8) << 16;
    static constexpr int kPatternShift = 19 - 7;
    static constexpr std::uint32_t kPatterns[] = {0x54144404, 0x34742464, 0x4C0C5C1C, 0x2C6C3C7C};

    std::uint8_t const* table_;
    std::uint32_t level_, step_, pattern_;
};

// Texel 0 is transparent.
template <class Paint>
struct Keyed {
    Paint paint;
    void operator()(std::uint8_t& pixel, std::uint8_t texel) {
        std::uint8_t const behind = pixel;
        paint(pixel, texel);
        if (texel == 0) pixel = behind;
    }
};

// Whether all corners lie on the same texel, as those of a painted plate do.
inline bool ShowsOneTexel(std::span<ScreenVertex const> corners) {
    return std::ranges::all_of(corners, [&](ScreenVertex const& corner) {
        return corner.u == corners[0].u && corner.v == corners[0].v;
    });
}

// A texture that can be read. Polygons whose texture is missing are painted in their colour.
inline bool HasTexels(PolygonHeader const& polygon) {
    TextureView const* texture = polygon.texture;
    return texture && texture->texels && texture->width > 0 && texture->height > 0;
}

}  // namespace tarmavox
