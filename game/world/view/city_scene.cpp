#include "game/world/view/city_scene.h"

#include <algorithm>
#include <cstdlib>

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

constexpr std::size_t kMostSpareCells = 30;

TextureId GroundTextureId(int groundClass) {
    return groundClass < 64 ? PageTile(20, groundClass) : PageTile(13, groundClass - 64);
}

// How far around the camera models show their details, in tiles; more from high up.
int DetailRadius(int heightAboveGround) {
    return heightAboveGround < 100 ? 10 : heightAboveGround < 160 ? 14 : 16;
}

// The items after a head that belong to it.
int PartsAfter(CellItem const& head) {
    return head.flags & MoverFlag::kCar ? 4 : head.flags & MoverFlag::kTenParts ? 9 : 0;
}

}  // namespace

void CityScene::Prepare() {
    tunnels_.FindModels();
    spareCells_.reserve(kMostSpareCells);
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
    spareCells_.clear();
    tunnels_.Clear();
    entries_.assign(seen.eye.windowSide * seen.eye.windowSide, kNone);
    for (Tile const tile : seen.tiles) {
        CityCell& cell = CellAt(tile);
        cell.flags &= ~(CellFlag::kVisibilityKnown | CellFlag::kMoversDone);
        cell.visitCounter = 0;
        cell.drawChain = nullptr;
    }
    for (Tile const tile : seen.tiles) AddTile(tile);
    AssignMovers();
    return scene_;
}

void CityScene::AddTile(Tile tile) {
    CityCell& cell = CellAt(tile);
    bool const hasPlayer = viewer_.playerCar && &CellAt(WorldToTile(viewer_.playerCar->position)) == &cell;
    if (!hasPlayer && IsCellHidden(cell, seen_->eye.heightAboveGround)) return;

    CityCell* const tunnel =
        cell.flags & CellFlag::kTunnel ? tunnels_.MakeDeckCell(tile, seen_->eye) : nullptr;
    bool const tunnelIsOpen = tunnel && tunnels_.IsOpenTo(*tunnel, seen_->eye);
    if (tunnel && !tunnelIsOpen) AddEntry(tile, *tunnel);
    ++cell.visitCounter;
    cell.flags &= ~CellFlag::kFar;
    if (IsFar(cell, tile)) cell.flags |= CellFlag::kFar;
    AddEntry(tile, cell);
    NoteEntry(tile, cell);
    if (tunnelIsOpen) AddEntry(tile, *tunnel);
}

void CityScene::AddEntry(Tile tile, CityCell& cell) {
    SceneTile entry = GroundOf(tile);
    entry.cell = &cell;
    scene_.push_back(entry);
}

// The last entry shows the cell on all tiles of a large building or junction, else on this one.
void CityScene::NoteEntry(Tile tile, CityCell const& cell) {
    int const entry = static_cast<int>(scene_.size()) - 1;
    if (!cell.objects) return SetEntryOf(tile, entry);
    Tile const corner = FirstTileOf(cell);
    for (int x = 0; x < cell.size; ++x) {
        for (int y = 0; y < cell.size; ++y) SetEntryOf(corner + Tile{x, y}, entry);
    }
}

SceneTile CityScene::GroundOf(Tile tile) const {
    int const half = seen_->eye.windowSide / 2;
    Tile const camera = seen_->eye.CameraTile();
    int ground = Land().Ground(tile.x, tile.y);
    if (ground == GroundClass::kStillWater || ground == GroundClass::kWater) ground += seen_->waterPicture;
    SceneTile entry;
    entry.row = tile.y - camera.y + half;
    entry.column = tile.x - camera.x + half;
    entry.ground = ground_[ground];
    if (entry.ground) {
        entry.groundColours[0] = entry.ground->mainColour;
        entry.groundColours[1] = NextShade(entry.ground->mainColour);
    }
    return entry;
}

bool CityScene::IsFar(CityCell const& cell, Tile tile) const {
    Tile const camera = seen_->eye.CameraTile();
    int const x = std::abs(tile.x - camera.x), y = std::abs(tile.y - camera.y);
    int const moreForSize = cell.size == 1 ? 0 : cell.size == 2 ? 9 : 15;
    return 2 * std::max(x, y) + std::min(x, y) > DetailRadius(seen_->eye.heightAboveGround) + moreForSize;
}

int CityScene::PlaceInWindow(Tile tile) const {
    int const side = seen_->eye.windowSide;
    Tile const camera = seen_->eye.CameraTile();
    int const column = tile.x - camera.x + side / 2, row = tile.y - camera.y + side / 2;
    return column >= 0 && column < side && row >= 0 && row < side ? row * side + column : kNone;
}

int CityScene::EntryOf(Tile tile) const {
    int const place = PlaceInWindow(tile);
    return place == kNone ? kNone : entries_[place];
}

void CityScene::SetEntryOf(Tile tile, int entry) {
    int const place = PlaceInWindow(tile);
    if (place != kNone) entries_[place] = entry;
}

// A thing that reaches into other cells is drawn with the nearest of them, or that cell would be drawn over
// it.
void CityScene::AssignMovers() {
    for (int entry = static_cast<int>(scene_.size()) - 1; entry >= 0; --entry) {
        CityCell& cell = *scene_[entry].cell;
        if (cell.flags & CellFlag::kMoversDone) continue;
        cell.flags |= CellFlag::kMoversDone;
        CellItem* item = cell.movers;
        while (item) {
            int const parts = PartsAfter(*item);
            HandOutMover(item, cell);
            for (int i = 0; i <= parts && item; ++i) item = item->next;
        }
    }
}

void CityScene::HandOutMover(CellItem* head, CityCell& home) {
    CityCell* taker = &home;
    Tile const tile = WorldToTile(head->position);
    bool const inTunnel = viewer_.driving && GetOverpassDeckAbove(tile, head->position) != Fixed();
    if (inTunnel) {
        if (CityCell* const tunnel = tunnels_.Find(tile)) taker = tunnel;
    } else if (seen_->eye.LooksStraightDown() && head == viewer_.playerCar) {
        taker = &TakerAt(static_cast<int>(scene_.size()) - 1);
    } else if (int const deck = FarthestDeckOver(*head); deck != kNone) {
        taker = scene_[deck].cell;
    } else if (!(head->flags & MoverFlag::kObstacle)) {
        int const entry = NearestEntryUnder(*head);
        if (entry != kNone) taker = &TakerAt(entry);
    }

    CellItem* item = head;
    for (int i = PartsAfter(*head); i >= 0 && item; --i, item = item->next) {
        item->flags &= ~CellItem::kDrawnElsewhere;
        if (taker != &home) {
            item->flags |= CellItem::kDrawnElsewhere;
            item->nextDrawn = taker->drawChain;
            taker->drawChain = item;
        }
        if (item->object)
            PlaceObject(*item->object, {.position = item->position, .orientation = item->orientation});
    }
}

int CityScene::NearestEntryUnder(CellItem const& item) const {
    Tile const first = WorldToTile(item.position.x - item.radius, item.position.z + item.radius);
    Tile const last = WorldToTile(item.position.x + item.radius, item.position.z - item.radius);
    int nearest = kNone;
    for (int x = first.x; x <= last.x; ++x)
        for (int y = first.y; y <= last.y; ++y) nearest = std::max(nearest, EntryOf({x, y}));
    return nearest;
}

// Seen from above a deck, what passes below it must be drawn before all its pieces, or it would show through.
int CityScene::FarthestDeckOver(CellItem const& item) const {
    int farthest = kNone;
    for (Fixed const x : {item.position.x - item.radius, item.position.x + item.radius}) {
        for (Fixed const z : {item.position.z - item.radius, item.position.z + item.radius}) {
            CityCell const& cell = CellAt(x, z);
            int const entry = cell.deckHeight != 0 ? EntryOf(WorldToTile(x, z)) : kNone;
            bool const isBetween = item.position.y.Floor() < cell.baseHeight + cell.deckHeight / 4 &&
                                   seen_->eye.position.y.Floor() > cell.baseHeight + cell.deckHeight;
            if (entry != kNone && isBetween && (farthest == kNone || entry < farthest)) farthest = entry;
        }
    }
    return farthest;
}

// A cell that is seen in several entries is drawn with the last of them. For what moves in another one the
// entry gets a cell of its own.
CityCell& CityScene::TakerAt(int entry) {
    CityCell& cell = *scene_[entry].cell;
    bool const isOpenLand = !cell.objects;
    if (cell.visitCounter == 1 || !isOpenLand || spareCells_.size() == kMostSpareCells) return cell;
    return SplitCellRecord(entry);
}

CityCell& CityScene::SplitCellRecord(int entry) {
    CityCell& cell = *scene_[entry].cell;
    --cell.visitCounter;
    CityCell& spare = spareCells_.emplace_back();
    spare.originX = cell.originX;
    spare.baseHeight = cell.baseHeight;
    spare.originZ = cell.originZ;
    spare.flags = cell.flags;
    spare.visitCounter = 1;
    scene_[entry].cell = &spare;
    return spare;
}

}  // namespace tarmavox
