// The paint of the cars: 256 x 256 texels that wrap a body from above, from both sides and from both ends.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "content/models/bodies.h"
#include "content/paint/painting.h"

namespace content {

enum class SkinView { Top, Right, Left, Rear, Front };
SkinView ViewOf(Vec outward);

// Where a point of a body lies on its skin, in texels from the upper left. On top and on the sides the nose
// looks to the right.
struct SkinPlace {
    double column, row;
};
SkinPlace PlaceOnSkin(Body const& body, SkinView view, Vec point);
constexpr double kSkinSize = 256;

struct SkinPaint {
    Paint main, second;
};
Painting PaintSkin(BodyKind kind, SkinPaint paint);
// The same as the engine stores it: its rows begin at the bottom.
Picture SkinTexture(BodyKind kind, SkinPaint paint);

// The paints to choose from, as files of the game.
struct SkinFile {
    std::string_view file;  // below the data folder
    BodyKind kind;
    SkinPaint paint;
};
std::span<SkinFile const> SkinFiles();

}  // namespace content
