/*
 * Packs pictures into runs, checks such runs and draws them. Runs are pairs of a count and a code,
 * and the bytes of a pixel run follow its pair, padded to an even number. mEncodeShape writes
 * them, IsSound walks them with every bound checked, and DrawRuns walks them without those checks,
 * so a shape must be sound before it is drawn. The public drawing methods share DrawRuns with its
 * clipping and differ in what they do with the pixels it hands them.
 */
#include "winkivra/engine/shape.h"

#include <algorithm>

namespace winkivra {
namespace {

using platform::Surface;

// The values are the code bytes inside the runs, which are also kept in files, so their order
// can't change.
enum RunCode : std::uint8_t { kNothing, kRow, kEnd, kSkip, kPixels };
constexpr std::uint8_t kRoadSurface = 161;
// A row's count is a single byte.
constexpr std::size_t kLongestRow = 255;

}  // namespace

// Takes the lowest `rows` rows of the picture, from column `left` on. The caller must keep both
// ranges inside the surface.
Shape mEncodeShape(Surface const& picture, int rows, int left, int width) {
    Shape shape{width, rows + 1, {}};
    std::vector<std::uint8_t>& runs = shape.runs;
    for (int y = picture.Height() - rows; y < picture.Height(); ++y) {
        std::uint8_t const* const pixels = picture.Row(y) + left;
        std::size_t const rowAt = runs.size();
        runs.insert(runs.end(), {0, kRow});
        for (int at = 0; at < width;) {
            bool const isHole = pixels[at] == kTransparent;
            int end = at;
            while (end < width && (pixels[end] == kTransparent) == isHole) ++end;
            // Holes at the end of a row need no run, as the next row starts again at column 0.
            if (isHole && end == width) break;
            // Three pixels take 6 bytes: the pair, the pixels and one zero as padding.
            int const count = end - at, bytes = isHole ? 2 : 2 + count + (count & 1);
            // What the row's count can't hold is left out.
            if (runs.size() - rowAt - 2 + bytes > kLongestRow) break;
            runs.insert(runs.end(), {static_cast<std::uint8_t>(count), isHole ? kSkip : kPixels});
            if (!isHole) {
                runs.insert(runs.end(), pixels + at, pixels + end);
                if (count & 1) runs.push_back(0);
            }
            at = end;
        }
        runs[rowAt] = static_cast<std::uint8_t>(runs.size() - rowAt - 2);
    }
    // The end mark stands in an additional row of its own, which is why the height is rows + 1.
    runs.insert(runs.end(), {2, kRow, 2, kEnd});
    return shape;
}

int mDetermineShapeHeight(Surface const& picture) {
    for (int y = 0; y < picture.Height(); ++y) {
        std::uint8_t const* const row = picture.Row(y);
        bool const isEmpty =
            std::all_of(row, row + picture.Width(), [](auto pixel) { return pixel == kTransparent; });
        // Counted from the bottom: in a picture 100 high whose first pixel is in row 60, the
        // result is 40.
        if (!isEmpty) return picture.Height() - y;
    }
    return 0;
}

bool IsSound(Shape const& shape) {
    std::span<std::uint8_t const> left = shape.runs;
    int rows = 0, column = 0;
    while (left.size() >= 2) {
        std::size_t const count = left[0], code = left[1];
        left = left.subspan(2);
        if (code == kRow) {
            ++rows;
            column = 0;
        } else if (code == kSkip || code == kPixels) {
            column += static_cast<int>(count);
            std::size_t const bytes = code == kPixels ? count + (count & 1) : 0;
            // The bytes are checked before subspan, which must not go beyond what is left. Rows
            // are only checked here, so empty rows past the height do no harm.
            if (rows == 0 || rows > shape.height || column > shape.width || bytes > left.size()) return false;
            left = left.subspan(bytes);
        } else if (code != kNothing) {
            // The end mark or an unknown code ends the walk, just as in DrawRuns.
            return true;
        }
    }
    // Runs that stop without an end mark would lead DrawRuns past the data. No runs at all are
    // fine, since it returns early for them.
    return shape.runs.empty();
}

ShapeDrawer::ShapeDrawer(Surface& target, platform::Rect const& clip)
    : target_(target), clip_(clip.Cut(target.Bounds())) {}

// Gives every run inside the rectangle to `put`: where it goes, its pixels, how many, and the step between
// them.
template <typename Put>
bool ShapeDrawer::DrawRuns(Shape const& shape, int x, int y, Facing facing, Put put) const {
    // The row is raised before its pixels are drawn, so the first one lands on y + 1 and the last
    // may be on y + height. Hence the >= at the top.
    bool const meets =
        x < clip_.right && x + shape.width > clip_.left && y < clip_.bottom && y + shape.height >= clip_.top;
    if (!meets || shape.runs.empty()) return false;
    std::uint8_t const* run = shape.runs.data();
    int row = y, column = 0;
    for (;;) {
        int const count = run[0], code = run[1];
        run += 2;
        if (code == kRow) {
            // Rows only go down, so nothing after this one can be visible.
            if (++row >= clip_.bottom) return true;
            column = 0;
        } else if (code == kSkip) {
            column += count;
        } else if (code == kPixels) {
            if (row >= clip_.top) {
                bool const isPlain = facing == Facing::kPlain;
                // A mirrored run is measured from the right edge: 3 pixels at column 0 of a width
                // of 10 start at x + 7.
                int const left = isPlain ? x + column : x + shape.width - column - count;
                int const from = std::max(left, clip_.left), to = std::min(left + count, clip_.right);
                if (from < to) {
                    // The source pixel for `from`. When mirrored, the leftmost target takes the
                    // run's last pixel, and the source is then read backwards.
                    std::uint8_t const* const pixels =
                        isPlain ? run + (from - left) : run + (left + count - 1 - from);
                    put(target_.Row(row) + from, pixels, to - from, isPlain ? 1 : -1);
                }
            }
            // Clipped runs must move the column and the pointer as well, or the next pair would be
            // read from the wrong place.
            column += count;
            run += count + (count & 1);
        } else if (code != kNothing) {
            return true;
        }
    }
}

bool ShapeDrawer::Draw(Shape const& shape, int x, int y, Facing facing) const {
    if (facing == Facing::kPlain) {
        return DrawRuns(shape, x, y, facing,
                        [](std::uint8_t* to, std::uint8_t const* pixels, int count, int) {
                            std::copy_n(pixels, count, to);
                        });
    }
    // `pixels` is the last source byte here, so the range begins count - 1 before it.
    return DrawRuns(shape, x, y, facing, [](std::uint8_t* to, std::uint8_t const* pixels, int count, int) {
        std::reverse_copy(pixels - count + 1, pixels + 1, to);
    });
}

void ShapeDrawer::DrawVisibly(Shape const& shape, int x, int y) const {
    // Pixels with the transparent colour get a substitute, so that mEncodeShape won't take them
    // for holes later.
    DrawRuns(shape, x, y, Facing::kPlain, [](std::uint8_t* to, std::uint8_t const* pixels, int count, int) {
        std::replace_copy(pixels, pixels + count, to, kTransparent, kLikeTransparent);
    });
}

void ShapeDrawer::DrawMasked(Shape const& shape, int x, int y, Facing facing) const {
    DrawRuns(shape, x, y, facing, [](std::uint8_t* to, std::uint8_t const* pixels, int count, int step) {
        for (; count > 0; --count, ++to, pixels += step) {
            // Only road surface already on the target is painted over, so the road has to be drawn
            // first.
            if (*to == kRoadSurface) *to = *pixels;
        }
    });
}

void ShapeDrawer::Highlight(Shape const& shape, int x, int y) const {
    DrawRuns(shape, x, y, Facing::kPlain, [](std::uint8_t* to, std::uint8_t const* pixels, int count, int) {
        for (; count > 0; --count, ++to, ++pixels) {
            // Only pixels that still show this shape, plain or inverted, are changed, so whatever
            // covers it stays. A second call undoes the first: 40 becomes 215, then 40 again.
            if (*to == *pixels || *to == 255 - *pixels) *to = static_cast<std::uint8_t>(255 - *to);
        }
    });
}

}  // namespace winkivra
