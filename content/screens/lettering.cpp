/*
 * Writes text into pictures with the platform's fonts. Ink first renders the text onto a surface
 * of its own, and Stamp then copies the marked pixels in the wanted palette entry, leaving the
 * ground untouched. Write places that surface by its top left corner, WriteAround by the middle of
 * the visible ink.
 */
#include "content/screens/lettering.h"

#include <algorithm>
#include <cmath>

#include "platform/text.h"

namespace content {
namespace {

platform::Font FontOf(Letters letters, int height) {
    platform::FontStyle style{.height = height};
    if (letters == Letters::Menu) style.face = "Bebas Neue";
    style.bold = letters != Letters::Plain;
    return platform::Font(style);
}

// The text alone, with its ink as ones.
platform::Surface Ink(std::string_view text, Letters letters, int height) {
    // The surface is wider than the measured text by one font height, which leaves room for
    // strokes that reach beyond it.
    platform::Font const font = FontOf(letters, height);
    platform::TextSize const size = font.Measure(text);
    platform::Surface ink(size.width + height, size.height);
    font.Draw(ink, ink.Bounds(), text, 1);
    return ink;
}

void Stamp(Picture& picture, int left, int top, platform::Surface const& ink, std::uint8_t entry) {
    // Both loops are cut to the overlap of ink and picture, so text may hang over any edge. With
    // top at -3 the first three rows are skipped.
    for (int y = std::max(0, -top); y < std::min(ink.Height(), picture.height - top); ++y)
        for (int x = std::max(0, -left); x < std::min(ink.Width(), picture.width - left); ++x)
            if (ink.Row(y)[x]) picture.At(left + x, top + y) = entry;
}

}  // namespace

void Write(Picture& picture, int x, int y, std::string_view text, Letters letters, int height,
           std::uint8_t entry) {
    Stamp(picture, x, y, Ink(text, letters, height), entry);
}

void WriteAround(Picture& picture, double x, double y, std::string_view text, Letters letters, int height,
                 std::uint8_t entry) {
    platform::Surface const ink = Ink(text, letters, height);
    // Finds the box of the ink, with right and bottom one past the last pixel. Ink in columns 2 to
    // 7 gives the middle 5, so for x 20 the surface goes to 15. Centring by the ink ignores the
    // font's own margins. Text without ink, such as a space, leaves the picture as it is.
    int left = ink.Width(), right = 0, top = ink.Height(), bottom = 0;
    for (int row = 0; row < ink.Height(); ++row) {
        for (int column = 0; column < ink.Width(); ++column) {
            if (!ink.Row(row)[column]) continue;
            left = std::min(left, column), right = std::max(right, column + 1);
            top = std::min(top, row), bottom = std::max(bottom, row + 1);
        }
    }
    Stamp(picture, static_cast<int>(std::lround(x - (left + right) / 2.)),
          static_cast<int>(std::lround(y - (top + bottom) / 2.)), ink, entry);
}

}  // namespace content
