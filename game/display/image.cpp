/*
 * Wraps platform surfaces so that every copy between images ends in the target's Receive, which
 * picks a plain copy or a stretch and leaves out the source's colour key. Lines along an axis
 * become filled rectangles, others use the platform's pen. Text is matched to the image's own
 * palette, or to the screen's if it has none.
 */
#include "game/display/image.h"

#include <algorithm>
#include <utility>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/display/screen_buffer.h"

namespace tarmavox {

CBackBuffer::CBackBuffer(std::filesystem::path const& bitmapFile) {
    // On failure both picture and palette stay unset, so the image draws nothing and takes the
    // screen's colours.
    if (auto bitmap = platform::LoadBitmap(bitmapFile)) {
        pixels_ = std::move(bitmap->picture);
        ownColors_ = bitmap->palette;
    }
}

void CBackBuffer::Blt(CBackBuffer& target, Point at, Rect const& area) const {
    target.Receive(*this, area.Moved(at.x - area.left, at.y - area.top), area);
}

void CBackBuffer::BltMirror(CBackBuffer& target, Point at, Rect const& area) const {
    // The target keeps a positive width while the source part may have a negative one. From 10 to
    // 0 gives -10 against 10, and this difference sends Receive to Stretch.
    int const width = std::abs(area.Width());
    target.Receive(*this, Rect::Sized(at.x, at.y, width, area.Height()), area);
}

void CBackBuffer::StretchBlt(CBackBuffer& target, Rect const& to, Rect const& from) const {
    target.Receive(*this, to, from);
}

void CBackBuffer::Receive(CBackBuffer const& source, Rect const& to, Rect const& from) {
    // Signed widths are compared, so a mirrored part of equal size doesn't count as a plain copy.
    if (to.Width() == from.Width() && to.Height() == from.Height())
        platform::Copy(pixels_, {to.left, to.top}, source.pixels_, from, source.colorKey_);
    else
        platform::Stretch(pixels_, to, source.pixels_, from, source.colorKey_);
}

void CBackBuffer::FillRect(Rect const& area, std::uint8_t color) {
    platform::Fill(pixels_, area, color);
}

void CBackBuffer::DrawLine(Point from, Point to, std::uint8_t color, int thickness) {
    auto const [left, right] = std::minmax(from.x, to.x);
    auto const [top, bottom] = std::minmax(from.y, to.y);
    // The 1 is added because rectangles leave out their right and bottom edges, while a line
    // includes both ends. A single point ends up here too.
    if (from.y == to.y) return FillRect({left, top, right + 1, top + thickness}, color);
    if (from.x == to.x) return FillRect({left, top, left + thickness, bottom + 1}, color);

    // The platform's pen is centred on the line and stops before its end.
    int const half = (thickness - 1) / 2, grown = thickness - 1;
    // With thickness 3, a line from 10, 10 to 4, 2 has dx and dy of -2 and half 1, so the pen runs
    // from 9, 9 to 3, 1.
    int const dx = to.x > from.x ? 0 : -grown, dy = to.y > from.y ? 0 : -grown;
    platform::DrawLine(pixels_, {from.x + dx + half, from.y + dy + half},
                       {to.x + dx + half, to.y + dy + half}, color, thickness);
    // Adds the end that the pen leaves out; in the example above a square over columns 2 to 4 and
    // rows 0 to 2.
    FillRect(Rect::Sized(to.x + dx, to.y + dy, thickness, thickness), color);
}

// All four sides run along an axis, so they reach the picture through FillRect. An area 10 wide
// gets a frame 11 wide at thickness 1.
void CBackBuffer::FrameRect(Rect const& area, std::uint8_t color, int thickness) {
    DrawLine({area.left, area.top}, {area.right, area.top}, color, thickness);
    DrawLine({area.left, area.bottom}, {area.right, area.bottom}, color, thickness);
    DrawLine({area.right, area.top}, {area.right, area.bottom}, color, thickness);
    DrawLine({area.left, area.top}, {area.left, area.bottom}, color, thickness);
}

void CBackBuffer::DrawText(std::string_view text, Rect const& area, MFont const& font, Color color,
                           TextAlign align) {
    if (font.Loaded())
        font.Loaded()->Draw(pixels_, area, text, platform::NearestFadingColor(Colors(), color), align);
}

Palette const& CBackBuffer::Colors() const {
    // The screen's colours are looked up at each call, so the same text colour can give another
    // entry after the screen's palette has changed.
    return ownColors_ ? *ownColors_ : ScreenColors();
}

CBackBuffer LoadGameBitmap(std::string_view name) {
    CBackBuffer image(GetPath(DirBitmaps, name));
    // Only reported: the caller still gets an image and must ask HasPicture if it matters.
    if (!image.HasPicture()) DebugPrintf("No bitmap %.*s", static_cast<int>(name.size()), name.data());
    return image;
}

std::optional<Palette> LoadBitmapPalette(std::filesystem::path const& bitmapFile) {
    auto const bitmap = platform::LoadBitmap(bitmapFile);
    if (!bitmap) return std::nullopt;
    return bitmap->palette;
}

}  // namespace tarmavox
