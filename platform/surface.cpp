/*
 * Draws into 8-bit pictures: fills, lines, copies and stretched copies. Each function first cuts
 * its work to what lies within the pictures and then writes without checking single pixels, so the
 * cutting is what keeps memory intact. DrawLine leaves the exact cut to Fill, and Stretch leaves
 * it to one StretchedAxis for columns and one for rows.
 */
#include "platform/surface.h"

#include <cstdlib>
#include <cstring>

namespace platform {

namespace {

// How the columns (or rows) of a stretched copy find theirs in the source. Steps are 32.32: fine enough
// that no width a picture can have is off by a pixel.
struct StretchedAxis {
    int begin, end;  // where the target is drawn
    // Two pixels stretched to six need steps of 1/3. Rounded down, three of them would fall just
    // short of 1 and show pixel 0 again; the extra one lifts them to pixel 1.
    std::int64_t start, step;

    StretchedAxis(int to, int toSize, int from, int fromSize, int targetSize, int sourceSize) {
        bool const mirrored = fromSize < 0;
        // One more than exact, so that whole steps never fall just below their pixel.
        step = (static_cast<std::int64_t>(std::abs(fromSize)) << 32) / toSize + 1;
        if (mirrored) step = -step;
        // The source position for target 0, so that `to` falls on `from`. Mirrored from 8, the
        // first pixel has to be 7: taking off the smallest fraction does that.
        start = (static_cast<std::int64_t>(from) << 32) - (mirrored ? 1 : 0) - step * to;
        // Cut to the target here, then to the source from both ends. Positions run in one
        // direction, so what remains between two good ends is good too.
        begin = std::max(to, 0);
        end = std::min(to + toSize, targetSize);
        while (begin < end && !Inside(begin, sourceSize)) ++begin;
        while (begin < end && !Inside(end - 1, sourceSize)) --end;
    }
    bool Inside(int at, int size) const { return At(at) >= 0 && At(at) < size; }
    // The shift rounds down, so a position just left of the picture gives -1 and not 0.
    int At(int at) const { return static_cast<int>((start + step * at) >> 32); }
};

// Copies a row without the pixels of the colour key, in blocks that the processor compares at once.
void CopyKeyedRow(std::uint8_t* to, std::uint8_t const* from, int width, std::uint8_t colorKey) {
    typedef std::uint8_t Block [[gnu::vector_size(16)]];
    int x = 0;
    for (; x + static_cast<int>(sizeof(Block)) <= width; x += sizeof(Block)) {
        Block source, target;
        std::memcpy(&source, from + x, sizeof source);
        std::memcpy(&target, to + x, sizeof target);
        // Chosen byte by byte: where the source has the key, the target keeps its own. A row of 40
        // takes two such blocks and 8 single pixels.
        target = source == colorKey ? target : source;
        std::memcpy(to + x, &target, sizeof target);
    }
    for (; x < width; ++x)
        if (from[x] != colorKey) to[x] = from[x];
}

}  // namespace

void Fill(Surface& target, Rect area, std::uint8_t color) {
    area = area.Cut(target.Bounds());
    // The width becomes an unsigned size below, where a negative one would be huge.
    if (area.Empty()) return;
    for (int y = area.top; y < area.bottom; ++y)
        std::memset(target.Row(y) + area.left, color, static_cast<std::size_t>(area.Width()));
}

void DrawLine(Surface& target, Point from, Point to, std::uint8_t color, int penWidth) {
    std::int64_t const dx = std::int64_t{to.x} - from.x, dy = std::int64_t{to.y} - from.y;
    std::int64_t const length = std::max(std::abs(dx), std::abs(dy));
    // Also keeps `rounded` from dividing by zero.
    if (length == 0) return;
    // Only the steps that lie within the picture along the longer direction.
    bool const flat = std::abs(dx) >= std::abs(dy);
    std::int64_t const start = flat ? from.x : from.y;
    std::int64_t const size = (flat ? target.Width() : target.Height()) + penWidth;
    bool const forward = (flat ? dx : dy) > 0;
    // From -100 to 100 in a picture 50 wide with a pen of 1, steps 99 to 150 remain of 200. The
    // margin of a pen's width keeps squares that reach in from outside.
    std::int64_t const first = forward ? -penWidth - start : start - size;
    std::int64_t const last = forward ? size - start : start + penWidth;

    auto const rounded = [length](std::int64_t product) {
        // To the nearest, halves away from zero: with a length of 4, 6 gives 2 and -6 gives -2.
        return static_cast<int>((2 * product + (product < 0 ? -length : length)) / (2 * length));
    };
    for (std::int64_t i = std::max<std::int64_t>(first, 0); i < std::min(last, length); ++i) {
        int const x = from.x + rounded(dx * i) - (penWidth - 1) / 2;
        int const y = from.y + rounded(dy * i) - (penWidth - 1) / 2;
        Fill(target, Rect::Sized(x, y, penWidth, penWidth), color);
    }
}

void Copy(Surface& target, Point at, Surface const& source, Rect area, int colorKey) {
    int const dx = at.x - area.left, dy = at.y - area.top;
    // Both cuts are made in the source's coordinates. With area.left 10 and at.x -4, dx is -14, so
    // copying begins at column 14, which lands on 0.
    area = area.Cut(source.Bounds()).Cut(target.Bounds().Moved(-dx, -dy));
    if (area.Empty()) return;
    for (int y = area.top; y < area.bottom; ++y) {
        std::uint8_t const* from = source.Row(y) + area.left;
        std::uint8_t* to = target.Row(y + dy) + area.left + dx;
        // Has to be told apart here: as a byte, -1 would become the colour 255.
        if (colorKey == kNoColorKey)
            std::memcpy(to, from, static_cast<std::size_t>(area.Width()));
        else
            CopyKeyedRow(to, from, area.Width(), static_cast<std::uint8_t>(colorKey));
    }
}

void Stretch(Surface& target, Rect to, Surface const& source, Rect from, int colorKey) {
    // StretchedAxis divides by the target's width and height.
    if (to.Empty()) return;
    StretchedAxis const columns(to.left, to.Width(), from.left, from.Width(), target.Width(), source.Width());
    StretchedAxis const rows(to.top, to.Height(), from.top, from.Height(), target.Height(), source.Height());
    for (int y = rows.begin; y < rows.end; ++y) {
        std::uint8_t const* texels = source.Row(rows.At(y));
        std::uint8_t* pixel = target.Row(y) + columns.begin;
        // Adding the step for each pixel gives the same as At without a multiplication.
        std::int64_t u = columns.start + columns.step * columns.begin;
        for (int x = columns.begin; x < columns.end; ++x, ++pixel, u += columns.step) {
            std::uint8_t const texel = texels[u >> 32];
            // kNoColorKey is -1, which no byte equals, so without a key every pixel is copied.
            if (texel != colorKey) *pixel = texel;
        }
    }
}

}  // namespace platform
