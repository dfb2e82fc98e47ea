// The signs that stand in the city: a grey board on a post.
#include <string>

#include "platform/text.h"
#include "winkivra/engine/tile_painter.h"

namespace winkivra {
namespace {

using platform::Point;
using platform::Rect;
using platform::Surface;

// Greys of the kit's palette.
constexpr std::uint8_t gdBlack = 0, gdDark = 15, gdNeutral = 18, gdBar = 20, gdBack = 22, gdLight = 24;

constexpr int SignFontSize[3] = {12, 14, 16};

// The three fonts are built on the first call and kept, so the references stay good for the whole
// run. The zoom level indexes the array unchecked and must be 0, 1 or 2.
platform::Font const& SignFont(int zoomLevel) {
    static platform::Font const fonts[3] = {
        platform::Font({.height = SignFontSize[0], .bold = true}),
        platform::Font({.height = SignFontSize[1], .bold = true}),
        platform::Font({.height = SignFontSize[2], .bold = true}),
    };
    return fonts[zoomLevel];
}

// A bar with bevelled edges, lit from the upper left.
void GDrawBar(ShapeDrawer const& drawer, Rect const& box, std::uint8_t color) {
    // Each strip is cut to the clip by itself, so a bar that lies half outside still gets the
    // edges that show.
    auto const fill = [&](Rect const& part, std::uint8_t with) {
        Rect const inside = part.Cut(drawer.Clip());
        if (!inside.Empty()) platform::Fill(drawer.Target(), inside, with);
    };
    fill(box, color);
    // Later strips paint over earlier ones. The light edges stop two pixels short of the dark
    // ones, and the last two fills put one neutral pixel at the lower left and upper right, where
    // light meets dark.
    fill({box.left, box.bottom - 2, box.right, box.bottom}, gdDark);
    fill({box.right - 2, box.top, box.right, box.bottom}, gdDark);
    fill({box.left, box.top, box.right - 2, box.top + 2}, gdLight);
    fill({box.left, box.top, box.left + 2, box.bottom - 2}, gdLight);
    fill({box.left, box.bottom - 1, box.left + 1, box.bottom}, gdNeutral);
    fill({box.right - 1, box.top, box.right, box.top + 1}, gdNeutral);
}

// Which neighbour lies beyond the edge; later edges count more.
std::string NeighbourText(Tile tile, int compass) {
    // At tile (0, 0) both y < 2 and x < 2 hold, and the later test leaves 2. With compass 1 that
    // gives (1 + 2) & 3 = 3, the last name.
    int direction = 0;
    if (tile.y < 2) direction = 3;
    if (tile.x > 125) direction = 0;
    if (tile.y > 125) direction = 1;
    if (tile.x < 2) direction = 2;
    constexpr char const* kNames[4] = {"North", "East", "South", "West"};
    std::string const text = std::string(kNames[(compass + direction) & 3]) + " Neighbor ";
    return text + " " + static_cast<char>('5' + text.size() % 5);
}

}  // namespace

void TilePainter::DrawLabel(Tile tile, Point at) const {
    int const label = city_.Label(tile);
    bool const isSign = IsBetween(label, 1, kLastSignLabel);
    if (!layers_[kLayerSigns] || (!isSign && label != kNeighbourLabel)) return;
    tarmavox::CityLabel const& field = city_.LabelArray[label];
    // A sign's field holds its length in byte 0 and the characters after it; a length above 23 is
    // taken as 23.
    std::string const text =
        isSign ? std::string(field.begin() + 1, field.begin() + 1 + std::min<int>(field[0], 23))
               : NeighbourText(tile, city_.Compass());

    Point const foot{at.x + 2 * Unit(), at.y - Unit()};
    platform::Font const& font = SignFont(zoom_);
    // The post is 20, 35 or 50 pixels high by zoom level. In the large view a text 40 pixels wide
    // gets a board of 56, with its top 21 above its bottom.
    int const width = font.Measure(text).width, bottom = foot.y - 20 - 15 * zoom_;
    int const left = foot.x - width / 2 - 8, top = bottom - SignFontSize[zoom_] - 5;
    Rect const board{left, top, left + width + 16, bottom};
    GDrawBar(drawer_, board, gdBack);
    GDrawBar(drawer_, {foot.x - 2, bottom, foot.x + 2, foot.y}, gdBar);

    // The text is cut to the part of the picture that is being drawn.
    Rect const inside = board.Cut(drawer_.Clip());
    if (inside.Empty()) return;
    // The surface has the size of the whole board, not of the visible part, so the text starts at
    // the same place however the board is cut. Only the visible part is fetched and put back.
    Surface part(board.Width(), board.Height());
    platform::Copy(part, {inside.left - left, inside.top - top}, drawer_.Target(), inside);
    font.Draw(part, {4, 2, part.Width(), part.Height()}, text, gdBlack);
    platform::Copy(drawer_.Target(), {inside.left, inside.top}, part, inside.Moved(-left, -top));
}

}  // namespace winkivra
