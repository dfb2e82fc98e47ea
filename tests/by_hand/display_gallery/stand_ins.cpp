/*
 * Draws plain plates, arrows, characters and squares and saves them as bitmaps where the game's
 * own lookup finds none. PaintMissingBitmaps walks a table of names, frame counts and sizes and
 * calls an entry's painter once per frame, with the frames side by side in one strip. The painters
 * mostly write palette indices, a ramp's first entry plus a shade, and Colors gives those indices
 * their colours when the strip is saved.
 */
#include "tests/by_hand/display_gallery/stand_ins.h"

#include <functional>

#include "game/base/directories.h"
#include "game/display/image.h"

namespace tarmavox {

namespace {

// First entries of ramps of sixteen shades, dark to bright.
enum Ramp { kRed = 96, kGray = 48, kCream = 64, kYellow = 112, kTeal = 128 };

// Built once, at the first call: the system palette with 80 entries replaced by the five ramps.
Palette const& Colors() {
    static Palette const colors = [] {
        Palette made = platform::SystemPalette();
        auto const ramp = [&](int first, Color bright) {
            for (int i = 0; i < 16; ++i) {
                auto const shade = [i](int channel) {
                    // The factor runs from 2/18 to 17/18, so a channel of 255 goes from 28 to 240
                    // and no ramp begins at black.
                    return static_cast<std::uint8_t>(channel * (i + 2) / 18);
                };
                made[first + i] = {shade(bright.red), shade(bright.green), shade(bright.blue)};
            }
        };
        ramp(kRed, {255, 90, 70});
        ramp(kGray, {200, 205, 215});
        ramp(kCream, {255, 244, 220});
        ramp(kYellow, {255, 210, 90});
        ramp(kTeal, {140, 230, 215});
        return made;
    }();
    return colors;
}

// A raised plate in a shade of a ramp, or a sunken one.
void Plate(CBackBuffer& image, Rect const& area, int ramp, int shade, bool sunken = false) {
    Rect const inner{area.left + 1, area.top + 1, area.right - 2, area.bottom - 2};
    // Light comes from the upper left: a raised plate of shade 8 gets 11 at the top and left and 5
    // at the bottom and right; a sunken one swaps them.
    int const light = sunken ? shade - 3 : shade + 3, dark = sunken ? shade + 3 : shade - 3;
    auto const color = [ramp](int s) { return static_cast<std::uint8_t>(ramp + s); };
    image.FillRect({area.left + 1, area.top + 1, area.right - 1, area.bottom - 1}, color(shade));
    image.DrawLine({inner.left, inner.top}, {inner.right, inner.top}, color(light));
    image.DrawLine({inner.left, inner.top}, {inner.left, inner.bottom}, color(light));
    image.DrawLine({inner.left, inner.bottom}, {inner.right, inner.bottom}, color(dark));
    image.DrawLine({inner.right, inner.top}, {inner.right, inner.bottom}, color(dark));
}

// Stacks four parallel lines of growing length into a triangle with its tip towards (dx, dy), of
// which one must be 0 and the other 1 or -1. For dx = -1 in a 16 by 16 cell at the origin, the tip
// is at x = 6 and the longest line at x = 9.
void Arrow(CBackBuffer& image, Rect const& cell, int dx, int dy) {
    Point const middle{cell.left + cell.Width() / 2, cell.top + cell.Height() / 2};
    for (int i = 0; i < 4; ++i) {
        Point const center{middle.x + dx * (2 - i), middle.y + dy * (2 - i)};
        image.DrawLine({center.x - dy * i, center.y - dx * i}, {center.x + dy * i, center.y + dx * i}, kGray);
    }
}

using PaintFrame = std::function<void(CBackBuffer&, Rect const&, int frame)>;

void Button(CBackBuffer& image, Rect const& area, int frame) {
    Plate(image, area, frame == 0 ? kGray : kYellow, frame == 1 ? 11 : 8, frame == 2);
}

void Box(CBackBuffer& image, Rect const& area, int frame) {
    // Frames 0 and 1 are the disabled box, off and on; 2 and 3 are the enabled one.
    bool const enabled = frame >= 2, on = frame % 2 == 1;
    Plate(image, area, kCream, enabled ? 11 : 6, true);
    if (on)
        image.FillRect({area.left + 5, area.top + 5, area.right - 5, area.bottom - 5},
                       enabled ? kRed + 10 : kGray + 4);
}

void ScrollCell(CBackBuffer& image, Rect const& cell, int frame) {
    // Frames 0 to 5 serve a horizontal bar, 6 to 11 a vertical one. Each six holds the arrow to
    // the start, plain and pressed, a raised plate, the sunken track, and the arrow to the end,
    // plain and pressed. Frame 11 is thus the pressed arrow down.
    bool const arrow = frame % 6 < 2 || frame % 6 > 3, pressed = arrow && frame % 2 == 1;
    bool const track = frame % 6 == 3;
    Plate(image, cell, kTeal, track ? 4 : pressed ? 7 : 10, track || pressed);
    int const towards = frame % 6 < 2 ? -1 : 1;
    if (arrow) Arrow(image, cell, frame < 6 ? towards : 0, frame < 6 ? 0 : towards);
}

void MessageFrame(CBackBuffer& image, Rect const& area, int) {
    Plate(image, area, kTeal, 8);
    Plate(image, {80, 60, 390, 210}, kTeal, 13, true);
}

void Digits(CBackBuffer& image, Rect const& area, int frame) {
    MFont const font("Arial", 16, 0, kBold);
    image.FillRect(area, StandardColors::black);
    // The 22 frames run through ASCII from '$' to '9', so the digit 0 is frame 12.
    image.DrawText(std::string(1, static_cast<char>('$' + frame)), area, font, {255, 210, 90});
}

void Face(CBackBuffer& image, Rect const& area, int frame) {
    image.FillRect(area, kGray + 3);
    // The square moves 20 pixels a frame; in frame 5 it covers 120 to 144 of the 149.
    int const x = area.left + 20 + frame * 20;
    Plate(image, Rect::Sized(x, 30, 24, 24), kRed, 10);
}

}  // namespace

void PaintMissingBitmaps(std::filesystem::path const& root) {
    struct {
        char const* name;
        int frames, width, height;
        PaintFrame paint;
    } const bitmaps[] = {
        {"button.bmp", 3, 101, 31, Button},
        {"check.bmp", 4, 22, 22, Box},
        {"radio.bmp", 4, 22, 22, Box},
        {"scroll.bmp", 12, 16, 16, ScrollCell},
        {"sliderbh.bmp", 1, 170, 26,
         [](auto& image, auto& area, int) { Plate(image, area, kGray, 6, true); }},
        {"sliderbv.bmp", 1, 26, 130,
         [](auto& image, auto& area, int) { Plate(image, area, kGray, 6, true); }},
        {"sliderth.bmp", 1, 12, 22, [](auto& image, auto& area, int) { Plate(image, area, kRed, 10); }},
        {"slidertv.bmp", 1, 22, 12, [](auto& image, auto& area, int) { Plate(image, area, kRed, 10); }},
        {"pb1_20.bmp", 1, 60, 60, [](auto& image, auto& area, int) { Plate(image, area, kGray, 3); }},
        {"MBox.bmp", 1, 436, 324, MessageFrame},
        {"gallery_face.bmp", 6, 149, 93, Face},
        {"gallery_digits.bmp", 22, 12, 16, Digits},
    };
    std::filesystem::create_directories(root / "bmp");
    for (auto const& bitmap : bitmaps) {
        // A bitmap that the game's lookup finds is left as it is, even if its size differs from
        // the table.
        if (std::filesystem::exists(GetPath(DirBitmaps, bitmap.name))) continue;
        CBackBuffer image(bitmap.frames * bitmap.width, bitmap.height);
        // Plate leaves a margin of one pixel unpainted, which keeps this background.
        image.FillRect(image.Bounds(), StandardColors::transparent);
        for (int frame = 0; frame < bitmap.frames; ++frame)
            bitmap.paint(image, Rect::Sized(frame * bitmap.width, 0, bitmap.width, bitmap.height), frame);
        platform::SaveBitmap(root / "bmp" / bitmap.name, image.Pixels(), Colors());
    }
}

}  // namespace tarmavox
