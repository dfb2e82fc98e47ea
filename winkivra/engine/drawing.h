// What the painter does with its working picture, which holds one object at the bottom, around column 64.
#pragma once

#include <vector>

#include "platform/surface.h"

namespace winkivra {

inline constexpr int kDrawingWidth = 128, kDrawingHeight = 256, kDrawingCentre = 64;

// An empty working picture.
platform::Surface BlankDrawing();

// The ground of a lot of 4 x 4 tiles, as wide as the picture and at its bottom.
struct GroundColors {
    std::uint8_t sky, ground, lines;
};
platform::Surface GroundPicture(int width, int height, GroundColors colors);

// What lists show behind an object.
inline constexpr int kListTileSide = 64;
platform::Surface const& mTileBack();

// A drawing at a half or a quarter of its size, for the smaller zoom levels.
platform::Surface mShrink(platform::Surface const& drawing, int factor);

// A part of a picture, cut to its edges.
platform::Surface mCutIntoDib(platform::Surface const& picture, platform::Rect const& area);

// The pixels that have the colour of one pixel and are joined to it along their sides. None off the picture.
std::vector<platform::Point> mFillAt(platform::Surface const& picture, platform::Point at);

}  // namespace winkivra
