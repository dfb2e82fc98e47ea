/*
 * Keeps an offscreen picture of the slanted city and turns tiles into points and points back into
 * tiles. All positions come from the map's corner in HOFFX and HOFFY, the zoom level and, while
 * magnified, a factor of two. A changed tile only widens dirtyRect; UpdateHouse later draws that
 * part anew, while DrawHouse draws everything. Whatever alters the picture also widens changed_,
 * which the window collects. The outline is drawn by inverting, so it must be put back exactly
 * once wherever the ground was wiped.
 */
#include "winkivra/engine/city_view.h"

#include <algorithm>

namespace winkivra {

using platform::Point;
using platform::Rect;
using platform::Surface;

namespace {

// Of the kit's palette.
constexpr std::uint8_t kBackground = 220, kWhite = 255;
constexpr int kFirstCloud = 392;
// The highest building reaches this far above its tile at the large zoom level.
constexpr int kTallest = 256;

// The longest sign reaches this far to both sides of its tile.
constexpr int kSignReach = 160;

// The left corner of a tile's ground at level 0, and its bottom row.
constexpr Point GroundPoint(Tile tile, Point origin, int zoom) {
    // One step in x goes right and down, one step in y left and down. At level 2 these are 16
    // pixels across and 8 down, so tile (3, 1) lies at (32, 32) from the origin.
    return {(tile.x - tile.y) * (4 << zoom) + origin.x, (tile.x + tile.y) * (2 << zoom) + origin.y};
}

// An empty box adds nothing; otherwise a cleared dirtyRect would stretch every union to the corner
// at 0, 0.
constexpr Rect Union(Rect const& a, Rect const& b) {
    if (a.Empty() || b.Empty()) return a.Empty() ? b : a;
    return {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right),
            std::max(a.bottom, b.bottom)};
}

// Blank paper.
void mNukeOutTheBits(Surface& picture) {
    platform::Fill(picture, picture.Bounds(), kWhite);
}

// A different number for each tile on the map. Sorting and comparing outlines must both use this
// order.
constexpr int PlaceInMap(Tile tile) {
    return tile.x * kCitySide + tile.y;
}

}  // namespace

CityView::CityView(City& city, cEditableTileSet const& set, int width, int height) : city_(city), set_(set) {
    SetViewSize(width, height);
    CenterWorld();
}

void CityView::SetViewSize(int width, int height) {
    mOffscreen = Surface(width, height);
    FitView();
}

void CityView::FitView() {
    // Rounded up, so that an odd last column is drawn too: 641 pixels magnified need 321 of the
    // picture.
    mViewRect = {0, 0, (mOffscreen.Width() + Scale() - 1) / Scale(),
                 (mOffscreen.Height() + Scale() - 1) / Scale()};
    Point const middle{mOffscreen.Width() / 2 / Scale(), mOffscreen.Height() / 2 / Scale()};
    // The map moves along with the middle: when a width of 640 becomes 800, the middle goes from
    // 320 to 400 and HOFFX grows by 80.
    HOFFX += middle.x - std::exchange(WINCENTERX, middle.x);
    HOFFY += middle.y - std::exchange(WINCENTERY, middle.y);
}

void CityView::CenterWorld() {
    mMagnified = false;
    FitView();
    HOFFX = WINCENTERX;
    // At level 0 the corner goes 216 pixels above the middle, which puts tile (54, 54) there if
    // its land is at height 0: (54 + 54) * 2 = 216.
    HOFFY = WINCENTERY - (216 << mZoomLevel);
}

Point CityView::TileToPoint(Tile tile) const {
    Point const ground = GroundPoint(tile, {HOFFX, HOFFY}, mZoomLevel);
    return {ground.x * Scale(), (ground.y - city_.Altitude(tile) * (3 << mZoomLevel)) * Scale()};
}

// Terrain from 16 on hangs at the height of its water, anything else at that of its land.
// Underground the land height counts everywhere. The result is the upper left corner, hence the
// shape's height is taken off.
CityView::Ground CityView::GroundOf(Tile tile) const {
    int const terrain = city_.Terrain(tile);
    bool const underground = DisplayLayer[kLayerUnderground], isWater = terrain >= 16 && !underground;
    Shape const& shape =
        set_.mGetTile(kShapeBank * mZoomLevel + (underground ? UTab(terrain) : STab(terrain)));
    Point const at = GroundPoint(tile, {HOFFX, HOFFY}, mZoomLevel);
    int const level = isWater ? city_.Water(tile) : city_.Altitude(tile);
    return {shape, {at.x, at.y - level * (3 << mZoomLevel) - shape.height}};
}

// The tile whose ground is drawn there last.
std::optional<Tile> CityView::PointToTile(Point point) const {
    if (mMagnified) point = {point.x >> 1, point.y >> 1};
    // Each ground is drawn shifted into a picture of a single pixel; if that pixel is no longer
    // transparent, the tile covers the point. So the answer follows the real outline of the shape.
    Surface pixel(1, 1);
    auto const covers = [&](Tile tile) {
        platform::Fill(pixel, pixel.Bounds(), kTransparent);
        auto const [ground, at] = GroundOf(tile);
        ShapeDrawer(pixel, pixel.Bounds()).Draw(ground, at.x - point.x, at.y - point.y);
        return *pixel.Row(0) != kTransparent;
    };
    // Tiles with the same x - y stand in one column, and two columns reach every point.
    int const column = (point.x - HOFFX) >> (2 + mZoomLevel);
    std::optional<Tile> found;
    for (int row = 0; row < 2 * kCitySide - 1; ++row) {
        // The sum and the difference of x and y are both even or both odd, so each row has a tile
        // in just one of the two columns. For column 5, row 7 gives tile (6, 1), and row 8 takes
        // column 4 and gives (6, 2).
        int const across = (row + column) % 2 == 0 ? column : column - 1;
        Tile const tile{(row + across) / 2, (row - across) / 2};
        // The search goes on after a hit, since a nearer hill may hide the tile found so far.
        if (IsOnMap(tile) && covers(tile)) found = tile;
    }
    return found;
}

// From the far corner to the near one, each row of tiles from left to right: what is nearer is drawn later.
void CityView::DrawAll(ShapeDrawer const& drawer, Point origin, int zoomLevel) const {
    bool const underground = DisplayLayer[kLayerUnderground];
    Rect const clip = drawer.Clip();
    if (clip.Empty()) return;
    TilePainter const painter(city_, set_, DisplayLayer, zoomLevel, drawer);
    // A piece reaches to the right of its tile, a sign to both sides.
    int const widest = std::max(32 << zoomLevel, kSignReach);
    // Land is at most 31 levels high.
    int const lowest = clip.bottom + (kTallest >> (2 - zoomLevel)) + 31 * (3 << zoomLevel);
    for (int row = 0; row < 2 * kCitySide - 1; ++row) {
        for (int x = std::max(0, row - kCitySide + 1); x <= std::min(row, kCitySide - 1); ++x) {
            Tile const tile{x, row - x};
            Point const at = GroundPoint(tile, origin, zoomLevel);
            // Tiles below the clip still count while something on them could reach up into it: at
            // level 2 that is 256 + 31 * 12 = 628 pixels.
            if (at.x <= clip.left - widest || at.x >= clip.right + kSignReach || at.y > lowest) continue;
            underground ? painter.DrawUnderTile(tile, at) : painter.DrawTile(tile, at);
        }
    }
    // Tunnels come in a second pass, after all the ground, or nearer tiles would be drawn over
    // them.
    for (int x = 0; underground && x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y)
            painter.DrawTunnel({x, y}, GroundPoint({x, y}, origin, zoomLevel));
    }
}

void CityView::mShitAllOverTheCity(Rect const& area) {
    platform::Fill(mOffscreen, area, DisplayLayer[kLayerUnderground] ? kWhite : kBackground);
}

// The order matters: wiping the area also removes the outline there, so it is inverted once
// afterwards, and only inside the area. Outside it a second inversion would put the light out.
void CityView::Redraw(Rect const& area) {
    mShitAllOverTheCity(area);
    DrawAll(ShapeDrawer(mOffscreen, area), {HOFFX, HOFFY}, mZoomLevel);
    InvertZoneList(outline_, area);
    changed_ = Union(changed_, area);
}

void CityView::DrawHouse() {
    Redraw(mViewRect);
    dirtyRect = {};
    ++timesDrawn_;
}

// Dirt outside the view is dropped here, because moving the view needs a full drawing anyway.
Rect CityView::UpdateHouse() {
    Rect const changed = dirtyRect.Cut(mViewRect);
    dirtyRect = {};
    if (changed.Empty()) return {};
    Redraw(changed);
    return changed;
}

// Uses the caller's origin and level and leaves the view's own state alone. The layers still
// apply, but the outline is not drawn.
void CityView::DrawInto(Surface& picture, Point origin, int zoomLevel) const {
    mNukeOutTheBits(picture);
    DrawAll(ShapeDrawer(picture, picture.Bounds()), origin, zoomLevel);
}

void CityView::SetOutline(std::vector<Tile> tiles) {
    std::erase_if(tiles, [](Tile tile) { return !IsOnMap(tile); });
    std::ranges::sort(tiles, {}, PlaceInMap);
    // A tile listed twice would be inverted twice and stay dark.
    tiles.erase(std::unique(tiles.begin(), tiles.end()), tiles.end());
    std::vector<Tile> switched;
    // Only tiles in one of the two lists are inverted. Going from A, B to B, C puts out A, lights
    // C and leaves B alone.
    std::ranges::set_symmetric_difference(outline_, tiles, std::back_inserter(switched), {}, PlaceInMap,
                                          PlaceInMap);
    InvertZoneList(switched, mViewRect);
    outline_ = std::move(tiles);
}

void CityView::InvertZoneList(std::span<Tile const> tiles, Rect const& area) {
    for (Tile const tile : tiles) InvertTerrain(tile, area);
}

void CityView::InvertTerrain(Tile tile, Rect const& area) {
    auto const [ground, at] = GroundOf(tile);
    ShapeDrawer(mOffscreen, area).Highlight(ground, at.x, at.y);
    changed_ = Union(changed_, Rect{at.x, at.y, at.x + ground.width, at.y + ground.height + 1}.Cut(area));
}

void CityView::DrawClouds(std::span<Tile const> tiles, int frame) {
    ShapeDrawer const drawer(mOffscreen, mViewRect);
    for (Tile const tile : tiles) {
        int const level = city_.Has(tile, tarmavox::kTileWater) ? city_.Water(tile) : city_.Altitude(tile);
        Point const at = GroundPoint(tile, {HOFFX, HOFFY}, mZoomLevel);
        Shape const& cloud = set_.mGetTile(kShapeBank * mZoomLevel + kFirstCloud + random_.Next() % 4);
        // Each frame lifts the cloud by 2 << zoom pixels: at level 2, frame 3 stands 24 pixels
        // higher than frame 0.
        int const top = at.y - level * (3 << mZoomLevel) - frame * (2 << mZoomLevel) - cloud.height;
        drawer.Draw(cloud, at.x, top,
                    random_.Next() & 1 ? ShapeDrawer::Facing::kMirrored : ShapeDrawer::Facing::kPlain);
        // The clouds are dirt from the start, so the next UpdateHouse wipes them away.
        AddDirt({at.x, top, at.x + cloud.width, top + cloud.height + 1});
    }
    changed_ = Union(changed_, dirtyRect.Cut(mViewRect));
}

void CityView::AddDirt(Rect const& box) {
    // There is just one dirty box, so two tiles far apart have everything between them drawn anew
    // too.
    if (!box.Cut(mViewRect).Empty()) dirtyRect = Union(dirtyRect, box);
}

// The box of a tile's ground, of the piece that it draws, and of its sign.
void CityView::DirtyTile(Tile tile) {
    int const bank = kShapeBank * mZoomLevel, unit = 2 << mZoomLevel, step = 3 << mZoomLevel;
    int const terrain = city_.Terrain(tile), code = city_.Code(tile);
    Point const at = GroundPoint(tile, {HOFFX, HOFFY}, mZoomLevel);
    int const land = at.y - city_.Altitude(tile) * step;
    int const surface =
        terrain < 16 || DisplayLayer[kLayerUnderground] ? land : at.y - city_.Water(tile) * step;
    Rect box{at.x, surface - 6 * unit, at.x + 4 * unit, std::max(land, surface) + 1};
    if (city_.TunnelDepth(tile)) box.bottom = std::max(box.bottom, land + city_.TunnelDepth(tile) * step);
    if (code != 0) {
        Shape const& piece = set_.mGetTile(bank + code);
        box.top = std::min(box.top, surface - unit - piece.height - step);
        box.right = std::max(box.right, at.x + piece.width);
        // A wide piece hangs below its tile: one of 128 pixels reaches 32 further down.
        box.bottom = std::max(box.bottom, surface + piece.width / 4);
    }
    if (IsBetween(city_.Label(tile), 1, kLastSignLabel) || city_.Label(tile) == kNeighbourLabel) {
        constexpr int kSignHeight = 90;
        box = {box.left - kSignReach, box.top - kSignHeight, box.right + kSignReach, box.bottom};
    }
    AddDirt(box);
}

bool CityView::SetDisplayLayer(DisplayLayerNumber layer, bool on) {
    if (DisplayLayer[layer] == on) return false;
    DisplayLayer[layer] = on;
    DrawHouse();
    return true;
}

// The factor is always two, so the level may only change by one. With the centre at 320, an offset
// of 100 becomes -120 going in and 210 going out. Halving drops a remainder: 101 goes out to 211
// and comes back in as 102.
void CityView::ZoomTo(int level) {
    auto const scale = [&](int offset, int centre) {
        return level > mZoomLevel ? (offset - centre) * 2 + centre : (offset - centre) / 2 + centre;
    };
    HOFFX = scale(HOFFX, WINCENTERX);
    HOFFY = scale(HOFFY, WINCENTERY);
    mZoomLevel = level;
}

void CityView::ScaleIn() {
    if (mMagnified) return;
    if (mZoomLevel < kLargeView) {
        ZoomTo(mZoomLevel + 1);
    } else {
        // Must be set before FitView, which reads it through Scale() and moves the map so that the
        // old middle lands in the middle of the upper left quarter.
        mMagnified = true;
        FitView();
    }
    DrawHouse();
}

void CityView::ScaleOut() {
    if (mMagnified) {
        mMagnified = false;
        FitView();
    } else if (mZoomLevel > kTinyView) {
        ZoomTo(mZoomLevel - 1);
    } else {
        return;
    }
    DrawHouse();
}

void CityView::RotateHouse(Turn turn) {
    int const scale = Scale();
    // Turned on and on, hills hide now one and now another tile in the middle: the first one stays there.
    if (!pivot_ || pivot_->view != Point{HOFFX, HOFFY}) {
        Point const middle{WINCENTERX * scale, WINCENTERY * scale};
        pivot_ = {PointToTile(middle).value_or(Tile{kCitySide / 2, kCitySide / 2}), {}};
    }
    // Taken before the turn, since the heights and the tile's place change with it. The difference
    // afterwards is in window pixels and is divided back into pixels of the picture.
    Point const before = TileToPoint(pivot_->tile);
    RotateCity(city_, turn);
    pivot_->tile = Turned(pivot_->tile, turn);
    Point const after = TileToPoint(pivot_->tile);
    HOFFX += (before.x - after.x) / scale;
    HOFFY += (before.y - after.y) / scale;
    pivot_->view = {HOFFX, HOFFY};
    DrawHouse();
}

}  // namespace winkivra
