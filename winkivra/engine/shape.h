// The pictures of city tiles and objects, packed in rows of runs. Index 252 is transparent.
//
// A shape is a row of pairs [count][code]: 1 begins a row and counts its bytes, 3 skips pixels, 4 is followed
// by pixels and, when their number is odd, a byte of padding, 2 ends the shape. 0 has no meaning.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/surface.h"

namespace winkivra {

inline constexpr std::uint8_t kTransparent = 252;
inline constexpr std::uint8_t kLikeTransparent = 97;  // the same blue, but seen

struct Shape {
    int width = 0;
    // One more than there are rows: the first row is drawn one below the point where a shape hangs.
    int height = 0;
    std::vector<std::uint8_t> runs;

    bool operator==(Shape const&) const = default;
};

// Packs the bottom rows of a picture, from a column on.
Shape mEncodeShape(platform::Surface const& picture, int rows, int left, int width);
// Rows from the bottom up to the highest pixel that isn't transparent.
int mDetermineShapeHeight(platform::Surface const& picture);

// Whether a shape from a file can be drawn: its runs end where they should and keep inside its width and
// height.
bool IsSound(Shape const& shape);

// Draws shapes into a picture, cut to a rectangle. A shape's first row lies one below y.
class ShapeDrawer {
public:
    ShapeDrawer(platform::Surface& target, platform::Rect const& clip);

    enum class Facing { kPlain, kMirrored };
    // False when nothing of it lies inside.
    bool Draw(Shape const& shape, int x, int y, Facing facing = Facing::kPlain) const;
    // Into a picture that may have holes: a pixel of the transparent colour, which files of other kits hold,
    // becomes one that looks the same.
    void DrawVisibly(Shape const& shape, int x, int y) const;
    // Only where the picture has the colour of a road's surface.
    void DrawMasked(Shape const& shape, int x, int y, Facing facing) const;
    // Changes the shape's own colours to others, and when drawn again back.
    void Highlight(Shape const& shape, int x, int y) const;

    platform::Rect const& Clip() const { return clip_; }
    platform::Surface& Target() const { return target_; }

private:
    template <typename Put>
    bool DrawRuns(Shape const& shape, int x, int y, Facing facing, Put put) const;

    platform::Surface& target_;
    platform::Rect clip_;
};

}  // namespace winkivra
