/*
 * Turns the list of seen tiles into the painting order of one picture. Compose resets the marks of
 * the seen cells, walks the tiles from far to near, adding an entry for each cell that shows and
 * for a tunnel below it, and at last hangs the movers on the entries. Two grids remember which
 * entry shows each tile of the window, so that movers find theirs by position. The entries point
 * into the tunnel cells and the list of movers, which the next Compose clears.
 */
#include "game/world/view/city_scene.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "game/engine/lighting.h"
#include "game/world/cells.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "game/world/mover_flags.h"
#include "game/world/view/hidden_cells.h"

namespace tarmavox {
namespace {

// One brighter within its ramp; at the ramp's end, one darker.
std::uint8_t NextShade(std::uint8_t colour) {
    ShadeRamp const& ramp = *FindShadeRamp(colour);
    if (ramp.length < 2) return colour;
    return colour + 1 < ramp.first + ramp.length ? colour + 1 : colour - 1;
}

TextureId GroundTextureId(int groundClass) {
    return groundClass < 64 ? PageTile(20, groundClass) : PageTile(13, groundClass - 64);
}

// How far around the camera models show their details, in tiles; more from high up.
int DetailRadius(int heightAboveGround) {
    return heightAboveGround < 100 ? 10 : heightAboveGround < 160 ? 14 : 16;
}

// The tiles that an entry shows: those of its model, or one.
struct Square {
    Tile corner;
    int size;
};
Square SquareOf(CityCell const& cell, Tile tile) {
    return IsDrawnWhole(cell) ? Square{FirstTileOf(cell), cell.size} : Square{tile, 1};
}

}  // namespace

void CityScene::Prepare() {
    tunnels_.FindModels();
    InitGroundTextureIds();
}

void CityScene::InitGroundTextureIds() {
    ground_.assign(GroundClass::kCount, nullptr);
    TextureLibrary* const textures = GameTextures();
    for (int i = 0; textures && i < GroundClass::kCount; ++i)
        ground_[i] = GetTexture(*textures, GroundTextureId(i));
}

std::span<SceneTile const> CityScene::Compose(CityViewState const& seen, CityViewer const& viewer) {
    seen_ = &seen;
    viewer_ = viewer;
    scene_.clear();
    tunnels_.Clear();
    entries_.assign(seen.eye.windowSide * seen.eye.windowSide, kNone);
    tunnelEntries_ = entries_;
    // In a loop of its own, since several tiles can share a cell: cleared in the next loop, the
    // visibility and the count from an earlier tile would be lost at a later one.
    for (Tile const tile : seen.tiles) {
        CityCell& cell = CellAt(tile);
        cell.flags &= ~(CellFlag::kVisibilityKnown | CellFlag::kMoversDone);
        cell.visitCounter = 0;
    }
    for (Tile const tile : seen.tiles) AddTile(tile);
    AddMovers();
    return scene_;
}

void CityScene::AddTile(Tile tile) {
    CityCell& cell = CellAt(tile);
    // Compared by cell, so that in a large one it doesn't matter on which tile the car stands.
    bool const hasPlayer = viewer_.playerCar && &CellAt(WorldToTile(viewer_.playerCar->position)) == &cell;
    if (!hasPlayer && IsCellHidden(cell, seen_->eye.heightAboveGround)) return;

    // Later entries are painted over earlier ones: a closed tunnel goes in before its hill and is
    // covered by it, an open one after it.
    CityCell* const tunnel = cell.flags & CellFlag::kTunnel ? tunnels_.MakeDeckCell(tile) : nullptr;
    bool const tunnelIsOpen = tunnel && tunnels_.IsOpenTo(*tunnel, seen_->eye);
    if (tunnel && !tunnelIsOpen) AddTunnel(tile, *tunnel);
    ++cell.visitCounter;
    // The mark belongs to the cell and is set anew at each of its tiles, so the last one listed
    // decides.
    cell.flags &= ~CellFlag::kFar;
    if (IsFar(cell, tile)) cell.flags |= CellFlag::kFar;
    AddEntry(tile, cell);
    // Before an open tunnel is added, as NoteEntry takes the newest entry for that of this cell.
    NoteEntry(tile, cell);
    if (tunnelIsOpen) AddTunnel(tile, *tunnel);
}

void CityScene::AddTunnel(Tile tile, CityCell& tunnel) {
    AddEntry(tile, tunnel);
    if (int const place = PlaceInWindow(tile); place != kNone)
        tunnelEntries_[place] = static_cast<int>(scene_.size()) - 1;
}

void CityScene::AddEntry(Tile tile, CityCell& cell) {
    SceneTile entry = GroundOf(tile);
    entry.cell = &cell;
    scene_.push_back(entry);
}

// The last entry shows the cell on all tiles of a large building or junction, else on this one.
void CityScene::NoteEntry(Tile tile, CityCell const& cell) {
    // A large building is listed with one tile, but movers can touch its others too, and these
    // must lead to the same entry.
    auto const [corner, size] = SquareOf(cell, tile);
    for (int x = 0; x < size; ++x) {
        for (int y = 0; y < size; ++y) {
            int const place = PlaceInWindow(corner + Tile{x, y});
            if (place != kNone) entries_[place] = static_cast<int>(scene_.size()) - 1;
        }
    }
}

SceneTile CityScene::GroundOf(Tile tile) const {
    int const half = seen_->eye.windowSide / 2;
    Tile const camera = seen_->eye.CameraTile();
    int ground = Land().Ground(tile.x, tile.y);
    SceneTile entry;
    entry.isWater = ground == GroundClass::kStillWater || ground == GroundClass::kWater;
    if (entry.isWater) ground += seen_->waterPicture;
    entry.row = tile.y - camera.y + half;
    entry.column = tile.x - camera.x + half;
    entry.ground = ground_[ground];
    if (entry.ground) {
        entry.groundColours[0] = entry.ground->mainColour;
        entry.groundColours[1] = NextShade(entry.ground->mainColour);
    }
    return entry;
}

// The sum stands in for the true distance. Below height 100 the limit for a cell of size 1 is 10:
// at 4 tiles ahead and 2 aside it gives 10 and the details stay, at 4 and 3 it gives 11 and the
// cell is far. For size 2 the limit is 19.
bool CityScene::IsFar(CityCell const& cell, Tile tile) const {
    Tile const camera = seen_->eye.CameraTile();
    int const x = std::abs(tile.x - camera.x), y = std::abs(tile.y - camera.y);
    int const moreForSize = cell.size == 1 ? 0 : cell.size == 2 ? 9 : 15;
    return 2 * std::max(x, y) + std::min(x, y) > DetailRadius(seen_->eye.heightAboveGround) + moreForSize;
}

// Large cells can reach past the window; there the answer is kNone. With a side of 25, a tile 2
// east and 1 south of the camera has column 14, row 13 and place 339.
int CityScene::PlaceInWindow(Tile tile) const {
    int const side = seen_->eye.windowSide;
    Tile const camera = seen_->eye.CameraTile();
    int const column = tile.x - camera.x + side / 2, row = tile.y - camera.y + side / 2;
    return column >= 0 && column < side && row >= 0 && row < side ? row * side + column : kNone;
}

void CityScene::AddMovers() {
    movers_.clear();
    for (SceneTile const& entry : scene_) {
        CityCell& cell = *entry.cell;
        // A cell with several entries would otherwise hand over its movers once for each.
        if (cell.flags & CellFlag::kMoversDone) continue;
        cell.flags |= CellFlag::kMoversDone;
        for (CellItem const* item = cell.movers; item; item = item->next) {
            if (item->object) AddMover(*item);
        }
    }
    // Linked when all parts exist, since movers_ may move them as it grows, and the pointers would
    // dangle.
    for (Part& part : movers_) part.mover.next = std::exchange(scene_[part.entry].movers, &part.mover);
}

// With every tile that it reaches into. What isn't cut is shown by the nearest of them, or that one would be
// painted over it.
void CityScene::AddMover(CellItem const& item) {
    PlaceObject(*item.object, {.position = item.position, .orientation = item.orientation});
    Tile const first = WorldToTile(item.position.x - item.radius, item.position.z + item.radius);
    Tile const last = WorldToTile(item.position.x + item.radius, item.position.z - item.radius);
    auto const begin = std::ssize(movers_);
    for (Tile tile = first; tile.y <= last.y;
         tile = tile.x < last.x ? tile + Tile{1, 0} : Tile{first.x, tile.y + 1}) {
        int const entry = EntryFor(tile, item);
        auto const added = std::span(movers_).subspan(begin);
        if (entry == kNone || std::ranges::count(added, entry, &Part::entry) > 0) continue;
        auto const [corner, size] = SquareOf(*scene_[entry].cell, tile);
        GroundPoint const north = TileCentre(corner), south = TileCentre(corner + Tile{size - 1, size - 1});
        // A side is cut where the mover reaches on past it. If it spans the single tiles 10 and
        // 11, the part on 10 is cut in the east and that on 11 in the west.
        movers_.push_back({entry,
                           {.item = &item,
                            .west = {north.x - 32_fx, corner.x > first.x},
                            .east = {south.x + 32_fx, corner.x + size - 1 < last.x},
                            .south = {south.z - 32_fx, corner.y + size - 1 < last.y},
                            .north = {north.z + 32_fx, corner.y > first.y}}});
    }
    auto const added = std::span(movers_).subspan(begin);
    if (added.empty()) return;
    // One part alone shows what isn't cut: for an obstacle the one where it stands, for other
    // movers that with the highest entry, which is painted last.
    int const own = EntryFor(WorldToTile(item.position), item);
    int const thin = item.flags & MoverFlag::kObstacle && own != kNone
                         ? own
                         : std::ranges::max(added, {}, &Part::entry).entry;
    for (Part& part : added) part.mover.showsThin = part.entry == thin;
}

int CityScene::EntryFor(Tile tile, CellItem const& item) const {
    int const place = PlaceInWindow(tile);
    if (place == kNone) return kNone;
    // Hill and tunnel share the tile, so the height decides: what is less than the tunnel's room
    // above the deck belongs inside. Unless the viewer is driving, movers go to the upper cell.
    bool const isBelow = viewer_.driving && tunnelEntries_[place] != kNone &&
                         item.position.y < GetOverpassDeckHeight(tile) + kTunnelRoom;
    return isBelow ? tunnelEntries_[place] : entries_[place];
}

}  // namespace tarmavox
