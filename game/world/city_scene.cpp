/*
 * Turns the tiles in view into the list of entries that is drawn for one frame, the later ones
 * over the earlier. Compose first resets the cells in view, then adds an entry per visible tile,
 * with tunnels before or after it, and at last gives each moving thing to the cell it is drawn
 * with. A map from window places to entry numbers links the last two steps. Prepare must come
 * first, and the list holds until the next Compose.
 */
#include "game/world/city_scene.h"

#include <algorithm>
#include <cstdlib>

#include "game/world/cells.h"
#include "game/world/hidden_cells.h"
#include "game/world/mover_flags.h"
#include "game/world/surface.h"
#include "game/world/terrain.h"

namespace tarmavox {
namespace {

// Entries point into the vector of spare cells. It is reserved for this many and TakerAt stops
// there, so it never moves in memory.
constexpr std::size_t kMostSpareCells = 30;

TextureId GroundTextureId(int groundClass) {
    // Class 63 is tile 63 of page 20, and class 70 is tile 6 of page 13.
    return groundClass < 64 ? PageTile(20, groundClass) : PageTile(13, groundClass - 64);
}

// How far around the camera models show their details, in tiles; more from high up.
int DetailRadius(int heightAboveGround) { return heightAboveGround < 100 ? 10 : heightAboveGround < 160 ? 14 : 16; }

// The items after a head that belong to it.
int PartsAfter(CellItem const& head) {
    // The head itself isn't counted, so a car is five items in a row in its cell's list.
    return head.flags & MoverFlag::kCar ? 4 : head.flags & MoverFlag::kTenParts ? 9 : 0;
}

}  // namespace

void CityScene::Prepare() {
    tunnels_.FindModels();
    spareCells_.reserve(kMostSpareCells);
    ground_.assign(GroundClass::kCount, nullptr);
    TextureLibrary* const textures = GameTextures();
    // Without a texture library all entries stay null, and GroundOf then sets no colours.
    for (int i = 0; textures && i < GroundClass::kCount; ++i) ground_[i] = GetTexture(*textures, GroundTextureId(i));
}

std::span<SceneTile const> CityScene::Compose(CityViewState const& seen, CityViewer const& viewer) {
    seen_ = &seen;
    viewer_ = viewer;
    scene_.clear();
    spareCells_.clear();
    tunnels_.Clear();
    entries_.assign(seen.eye.windowSide * seen.eye.windowSide, kNone);
    // A pass of its own, because tiles can share a cell: resetting it in the next loop would wipe
    // the visits already counted for it.
    for (Tile const tile : seen.tiles) {
        CityCell& cell = CellAt(tile);
        cell.flags &= ~(CellFlag::kVisibilityKnown | CellFlag::kMoversDone | CellFlag::kFar);
        cell.visitCounter = 0;
        cell.drawChain = nullptr;
    }
    for (Tile const tile : seen.tiles) AddTile(tile);
    HandOutMovers();
    return scene_;
}

void CityScene::AddTile(Tile tile) {
    CityCell& cell = CellAt(tile);
    // The cell with the player's car is added even when it would count as hidden.
    bool const hasPlayer = viewer_.playerCar && &CellAt(WorldToTile(viewer_.playerCar->position)) == &cell;
    if (!hasPlayer && IsCellHidden(cell, seen_->eye.heightAboveGround)) return;

    // Seen from outside a hill hides its tunnel; from inside the tunnel hides what stands on the hill.
    bool const fromInside = IsUnderOverpass(seen_->eye.position, Fixed());
    bool const hasTunnel = cell.flags & CellFlag::kTunnel;
    if (hasTunnel && !fromInside) AddTunnel(tile);
    ++cell.visitCounter;
    // The flag belongs to the whole cell: one far tile marks it for this frame.
    if (IsFar(cell, tile)) cell.flags |= CellFlag::kFar;
    SceneTile entry = GroundOf(tile);
    entry.cell = &cell;
    scene_.push_back(entry);
    int const number = static_cast<int>(scene_.size()) - 1;
    SetEntryOf(tile, number);
    // All tiles of a large building lead to its newest entry, so that a thing touching any of them
    // is drawn with the last one, not under it.
    if (cell.flags & CellFlag::kBuilding && cell.size > 1) {
        int const reach = 32 * (cell.size - 1);
        Tile const corner = WorldToTile(Fixed::FromInt(cell.originX - reach), Fixed::FromInt(cell.originZ + reach));
        for (int x = 0; x < cell.size; ++x) {
            for (int y = 0; y < cell.size; ++y) SetEntryOf(corner + Tile{x, y}, number);
        }
    }
    if (hasTunnel && fromInside) AddTunnel(tile);
}

void CityScene::AddTunnel(Tile tile) {
    // The entry isn't entered in the window map. Things in the tunnel find its cell through
    // tunnels_ instead.
    CityCell* const tunnel = tunnels_.Add(tile, seen_->eye);
    if (!tunnel) return;
    SceneTile entry = GroundOf(tile);
    entry.cell = tunnel;
    scene_.push_back(entry);
}

SceneTile CityScene::GroundOf(Tile tile) const {
    int const half = seen_->eye.windowSide / 2;
    Tile const camera = seen_->eye.CameraTile();
    int ground = Land().Ground(tile.x, tile.y);
    if (ground == GroundClass::kStillWater || ground == GroundClass::kWater) ground += seen_->waterPicture;
    SceneTile entry;
    // The camera's tile stands in the middle: in a window of 32 it has row and column 16.
    entry.row = tile.y - camera.y + half;
    entry.column = tile.x - camera.x + half;
    entry.ground = ground_[ground];
    if (entry.ground) {
        entry.groundColours[0] = entry.ground->mainColour;
        entry.groundColours[1] = entry.ground->mainColour;
    }
    return entry;
}

bool CityScene::IsFar(CityCell const& cell, Tile tile) const {
    Tile const camera = seen_->eye.CameraTile();
    int const x = std::abs(tile.x - camera.x), y = std::abs(tile.y - camera.y);
    int const moreForSize = cell.size == 1 ? 0 : cell.size == 2 ? 9 : 15;
    // Twice the longer distance plus the shorter. With a limit of 10, five tiles straight ahead
    // are still near, while 4 by 3 gives 11 and is far; a cell of size 2 has a limit of 19 and
    // stays near there.
    return 2 * std::max(x, y) + std::min(x, y) > DetailRadius(seen_->eye.heightAboveGround) + moreForSize;
}

int CityScene::EntryOf(Tile tile) const {
    int const side = seen_->eye.windowSide;
    Tile const place = tile + Tile{side / 2 - seen_->eye.CameraTile().x, side / 2 - seen_->eye.CameraTile().y};
    bool const inWindow = place.x >= 0 && place.x < side && place.y >= 0 && place.y < side;
    // None for a place outside the window, and also for a tile that got no entry.
    return inWindow ? entries_[place.y * side + place.x] : kNone;
}

void CityScene::SetEntryOf(Tile tile, int entry) {
    int const side = seen_->eye.windowSide;
    Tile const place = tile + Tile{side / 2 - seen_->eye.CameraTile().x, side / 2 - seen_->eye.CameraTile().y};
    bool const inWindow = place.x >= 0 && place.x < side && place.y >= 0 && place.y < side;
    // A building can reach beyond the window; those tiles are left out.
    if (inWindow) entries_[place.y * side + place.x] = entry;
}

// A thing that reaches into other cells is drawn with the nearest of them, or that cell would be drawn over it.
void CityScene::HandOutMovers() {
    for (int entry = static_cast<int>(scene_.size()) - 1; entry >= 0; --entry) {
        CityCell& cell = *scene_[entry].cell;
        // A cell can stand in several entries, but its movers are handed out once.
        if (cell.flags & CellFlag::kMoversDone) continue;
        cell.flags |= CellFlag::kMoversDone;
        CellItem* item = cell.movers;
        while (item) {
            int const parts = PartsAfter(*item);
            HandOutMover(item, cell);
            // Steps over the head and its parts. The list is still whole, since handing out uses a
            // separate link.
            for (int i = 0; i <= parts && item; ++i) item = item->next;
        }
    }
}

void CityScene::HandOutMover(CellItem* head, CityCell& home) {
    CityCell* taker = &home;
    Tile const tile = WorldToTile(head->position);
    // Something in a tunnel goes to the tunnel's cell, or stays at home when there is none in
    // view.
    bool const inTunnel = viewer_.driving && GetOverpassDeckAbove(tile, head->position) != Fixed();
    if (inTunnel) {
        if (CityCell* const tunnel = tunnels_.Find(tile)) taker = tunnel;
    } else if (seen_->eye.LooksStraightDown() && head == viewer_.playerCar) {
        // Seen from straight above, the player's car goes to the last entry, so that nothing is
        // drawn over it.
        taker = &TakerAt(static_cast<int>(scene_.size()) - 1);
    } else if (!(head->flags & MoverFlag::kObstacle)) {
        int const entry = NearestEntryUnder(*head);
        if (entry != kNone) taker = &TakerAt(entry);
    }

    CellItem* item = head;
    for (int i = PartsAfter(*head); i >= 0 && item; --i, item = item->next) {
        // Left over from an earlier frame, perhaps, when the thing was drawn with another cell.
        item->flags &= ~CellItem::kDrawnElsewhere;
        if (taker != &home) {
            item->flags |= CellItem::kDrawnElsewhere;
            // Each item goes to the front, so the parts stand in the chain in reverse order.
            item->nextDrawn = taker->drawChain;
            taker->drawChain = item;
        }
        if (item->object) PlaceObject(*item->object, {.position = item->position, .orientation = item->orientation});
    }
}

int CityScene::NearestEntryUnder(CellItem const& item) const {
    int nearest = kNone;
    for (Fixed const x : {item.position.x - item.radius, item.position.x + item.radius}) {
        for (Fixed const z : {item.position.z - item.radius, item.position.z + item.radius}) {
            // The corners of the square around the thing are looked up. A higher number is drawn
            // later, so the highest wins.
            nearest = std::max(nearest, EntryOf(WorldToTile(x, z)));
        }
    }
    return nearest;
}

// A cell that is seen in several entries is drawn with the last of them. For what moves in another one the
// entry gets a cell of its own.
CityCell& CityScene::TakerAt(int entry) {
    CityCell& cell = *scene_[entry].cell;
    // The last entry left to a cell keeps the cell itself, and with it the models. When the spare
    // cells are used up, the shared cell must do.
    if (cell.visitCounter == 1 || cell.flags & CellFlag::kBuilding || spareCells_.size() == kMostSpareCells) return cell;
    --cell.visitCounter;
    // Gets the place and the flags, but not the models, which would otherwise be drawn twice.
    CityCell& spare = spareCells_.emplace_back();
    spare.originX = cell.originX;
    spare.baseHeight = cell.baseHeight;
    spare.originZ = cell.originZ;
    spare.flags = cell.flags;
    // Makes a second call for this entry return the same spare cell.
    spare.visitCounter = 1;
    scene_[entry].cell = &spare;
    return spare;
}

}  // namespace tarmavox
