// 8-bit pictures: the bitmaps of screens and widgets, off-screen views, and the screen itself.
#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>

#include "game/display/font.h"
#include "platform/palette.h"
#include "platform/surface.h"

namespace tarmavox {

using platform::Color;
using platform::kNoColorKey;
using platform::Palette;
using platform::Point;
using platform::Rect;

// Palette entries that every palette has.
struct StandardColors {
    static constexpr std::uint8_t black = 0, darkRed = 1, darkGreen = 2, darkBlue = 4, darkCyan = 6;
    static constexpr std::uint8_t lightGray = 7, gray = 248, white = 255;
    // The holes in the pictures of windows and widgets.
    static constexpr std::uint8_t transparent = 254;
};

inline constexpr Color kBlack{0, 0, 0}, kWhite{255, 255, 255};
// For widgets that may fill what lies below them.
inline constexpr int kNoFill = -2;

// Everything that draws cuts to the picture's edges. Without a picture all of it does nothing.
class CBackBuffer {
public:
    CBackBuffer() = default;
    CBackBuffer(int width, int height) : pixels_(width, height) {}
    // A missing file, or one that is no 8-bit bitmap, gives an image without a picture.
    explicit CBackBuffer(std::filesystem::path const& bitmapFile);
    virtual ~CBackBuffer() = default;
    CBackBuffer(CBackBuffer const&) = default;
    CBackBuffer& operator=(CBackBuffer const&) = default;

    int Width() const { return pixels_.Width(); }
    int Height() const { return pixels_.Height(); }
    Rect Bounds() const { return pixels_.Bounds(); }
    bool HasPicture() const { return !Bounds().Empty(); }

    // For those who draw by hand.
    platform::Surface& Pixels() { return pixels_; }
    platform::Surface const& Pixels() const { return pixels_; }

    // Copies of this image leave out the pixels of this palette entry; kNoColorKey copies all.
    void SetColorKey(int key) { colorKey_ = key; }
    int ColorKey() const { return colorKey_; }

    // Copies a part, or all, with its top left corner to a place in the target.
    void Blt(CBackBuffer& target, Point at, Rect const& area) const;
    void Blt(CBackBuffer& target, Point at) const { Blt(target, at, Bounds()); }
    // The same, but a right edge that lies left of the left edge mirrors the columns between them.
    void BltMirror(CBackBuffer& target, Point at, Rect const& area) const;
    void StretchBlt(CBackBuffer& target, Rect const& to, Rect const& from) const;

    virtual void FillRect(Rect const& area, std::uint8_t color);
    // Draws both end points. A thicker line grows to the right and downwards when it runs that way, else
    // to the left and upwards.
    virtual void DrawLine(Point from, Point to, std::uint8_t color, int thickness = 1);
    // The outline of a rectangle; its right and bottom edges lie just outside the area.
    void FrameRect(Rect const& area, std::uint8_t color, int thickness = 1);
    // Draws with word wrap in the palette's nearest colour.
    virtual void DrawText(std::string_view text, Rect const& area, MFont const& font, Color color,
                          TextAlign align = TextAlign::Left);

    // The colours that this picture's entries stand for: its bitmap's, else the screen's.
    Palette const& Colors() const;

protected:
    // Puts a part of another image here. `from` may be mirrored and of another size.
    virtual void Receive(CBackBuffer const& source, Rect const& to, Rect const& from);

private:
    platform::Surface pixels_;
    std::optional<Palette> ownColors_;
    int colorKey_ = kNoColorKey;
};

// A bitmap of the game's bitmap folder. A missing one is named in the debug output.
CBackBuffer LoadGameBitmap(std::string_view name);

// The colour table of a bitmap file.
std::optional<Palette> LoadBitmapPalette(std::filesystem::path const& bitmapFile);

}  // namespace tarmavox
