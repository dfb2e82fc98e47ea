/*
 * Builds the grid of cells from the city's maps and the land, and keeps the lists of what moves in
 * each cell. Records come from a pool and are shared by all tiles they cover; a tile without one
 * points to a common empty cell, which is also how the passes of BuildCellGrid tell what is still
 * free. Buildings are placed first, then bare ground between them, then the land around the city.
 * Rebuilding drops every record and its list of movers, so pointers to cells don't survive it.
 */
#include "game/world/cells.h"

#include <algorithm>

#include "game/engine/models/object_shape.h"
#include "game/formats/tile_codes.h"
#include "game/world/land/terrain.h"
#include "game/world/land/tunnels.h"
#include "game/world/memory_pool.h"
#include "game/world/tile_models.h"
#include "game/world/view/slopes.h"
#include "game/world/world_settings.h"

namespace tarmavox {
namespace {

constexpr int kOpenLandSide = 16;  // cells per record outside the city
constexpr std::size_t kPoolBlock = 1 << 20;

struct Cells {
    MemPool records{kPoolBlock};
    CityCell nowhere;
    SquareMap<CityCell*, kWorldSide> grid;

    Cells() { Clear(); }
    void Clear() {
        // The tiles must leave their records before the pool takes the memory back.
        for (auto& row : grid) row.fill(&nowhere);
        nowhere = CityCell();
        records.Reset();
    }
    // The mask makes the world repeat: 256 becomes 0 and -1 becomes 255.
    CityCell*& At(int i, int j) { return grid[i & 255][j & 255]; }
    bool IsTaken(int i, int j) { return At(i, j) != &nowhere; }

    CityCell* Place(Tile tile, int side, int baseHeight) {
        GroundPoint const corner = TileCentre(tile);
        // From the centre of the first tile to that of the square, at 64 units a tile: a side of 3
        // gives 64. It is taken from z, because z falls as a tile's y grows.
        int const toCentre = 32 * (side - 1);
        CityCell* const cell = records.Make(CityCell());
        cell->originX = static_cast<std::int16_t>(corner.x.Floor() + toCentre);
        cell->originZ = static_cast<std::int16_t>(corner.z.Floor() - toCentre);
        cell->baseHeight = static_cast<std::int16_t>(baseHeight);
        cell->size = static_cast<std::uint16_t>(side);
        for (int i = 0; i < side; ++i) {
            for (int j = 0; j < side; ++j) At(tile.x + i, tile.y + j) = cell;
        }
        return cell;
    }
};
Cells cells;

void AddModels(CityCell& cell, Tile tile, TilePiece const& piece) {
    // Points to the link to fill next, so the models keep their order and one that isn't found
    // leaves no gap.
    CellObject** end = &cell.objects;
    int const code = CodeAt(tile);
    bool const followsGround =
        IsGreen(code) || HasRailBank(code) || IsHighwaySlope(code) || IsPowerLine(code);
    int const count = CitySettings().simpleCells ? std::min(piece.modelCount, 1) : piece.modelCount;
    for (int i = 0; i < count; ++i) {
        VRObject* model = FindObject(piece.models[i].id);
        if (!model) continue;
        if (followsGround) model = &ModelOnSlope(*model, tile, piece.size, piece.baseHeight);
        *end = cells.records.Make(CellObject{nullptr, model, piece.models[i].use});
        end = &(*end)->next;
    }
}

// Highways are laid tile by tile, whatever lies beside them.
bool NeedsWholeSquare(int code) {
    return GetTileFootprint(code) > 1 && !IsHighway(code);
}

// Whether all tiles of a building are on the map and carry its code.
bool IsWhole(Tile tile, int side) {
    // The first tile is on the map already, so the far corner is enough to test.
    if (!IsOnMap(tile + Tile{side - 1, side - 1})) return false;
    int const code = CodeAt(tile);
    for (int i = 0; i < side; ++i) {
        for (int j = 0; j < side; ++j) {
            if (CodeAt(tile + Tile{i, j}) != code) return false;
        }
    }
    return true;
}

void BuildTile(Tile tile) {
    // A reference: setting it to 0 empties the tile in the city's own map.
    std::uint8_t& code = City().BuildMap[tile.x][tile.y];
    if (code == 63 || code == 64) SetOverpassDeckField(tile);
    if (IsHighway(code) && !IsHighwayJunction(code)) {
        City().BitsMap[tile.x][tile.y] &= ~kTileWater;
    }
    // Tiles are visited with x and y rising, so a whole building is met at its first tile and then
    // takes the others. A broken one gets no cell here and becomes bare ground in the next pass.
    if (NeedsWholeSquare(code) && !IsWhole(tile, GetTileFootprint(code))) {
        code = 0;
        return;
    }
    TilePiece const piece = PieceOfTile(tile);
    if (piece.modelCount == 0 && !IsSubwayMouth(code)) return;
    CityCell* const cell = cells.Place(tile, piece.size, piece.baseHeight);
    if (piece.coversGround || CitySettings().simpleCells) cell->flags = CellFlag::kBuilding;
    cell->deckHeight = static_cast<std::int16_t>(piece.deckHeight);
    AddModels(*cell, tile, piece);
    // Only after AddModels, which reads the code from the map again.
    if (piece.isHole) code = 0;
}

// The largest square of bare ground that begins on a tile, up to the size that the settings allow.
int FreeSquare(Tile tile) {
    int const largest = std::min({CitySettings().groundBlock, kCitySide - tile.x, kCitySide - tile.y});
    int side = largest;
    for (int i = 0; i < largest; ++i) {
        for (int j = 0; j < largest; ++j) {
            // A taken tile at offset (2, 1) limits the side to 2, which covers offsets 0 and 1
            // both ways.
            if (cells.IsTaken(tile.x + i, tile.y + j)) side = std::min(side, std::max(i, j));
        }
    }
    return side;
}

void BuildOpenLand(int firstX, int endX, int firstY, int endY) {
    for (int i = firstX; i < endX; i += kOpenLandSide) {
        for (int j = firstY; j < endY; j += kOpenLandSide) {
            cells.Place({i, j}, kOpenLandSide, Land().Height(i + 4, j + 4));
        }
    }
}

// Each tile is tested just before its visit, so tiles that an earlier visit has taken are passed
// over.
template <typename Visit>
void ForEachFreeTile(Visit visit) {
    for (int i = 0; i < kCitySide; ++i) {
        for (int j = 0; j < kCitySide; ++j) {
            if (!cells.IsTaken(i, j)) visit(Tile{i, j});
        }
    }
}

}  // namespace

CityCell& CellAt(Tile tile) {
    return *cells.At(tile.x, tile.y);
}

Tile FirstTileOf(CityCell const& cell) {
    // Undoes the shift to the centre that Place made.
    int const toCorner = 32 * (cell.size - 1);
    return WorldToTile(Fixed::FromInt(cell.originX - toCorner), Fixed::FromInt(cell.originZ + toCorner));
}

void BuildCellGrid() {
    cells.Clear();
    ForgetSlopes();
    ForEachFreeTile(BuildTile);
    ForEachFreeTile([](Tile tile) { cells.Place(tile, FreeSquare(tile), GroundHeight(tile)); });
    BuildOpenLand(kCitySide, kWorldSide, 0, kCitySide);
    BuildOpenLand(0, kWorldSide, kCitySide, kWorldSide);
    MarkOverpassCells();
}

void LinkObjectToCell(Tile tile, CellItem& item) {
    CityCell& cell = CellAt(tile);
    // The newest item comes first. It has one link only, so it must leave its old cell before it
    // enters another.
    item.next = cell.movers;
    cell.movers = &item;
}

void UnlinkObjectFromCell(Tile tile, CellItem& item) {
    // Looks in this one cell alone, so the tile must be the one under which the item was linked.
    for (CellItem** link = &CellAt(tile).movers; *link; link = &(*link)->next) {
        if (*link != &item) continue;
        *link = item.next;
        item.next = nullptr;
        return;
    }
}

Fixed GetCellTopHeight(CityCell const& cell) {
    Fixed top;
    for (CellObject const* object = cell.objects; object; object = object->next) {
        if (object->flags & ModelUse::kStanding) top = Max(top, GetObjectTop(*object->object));
    }
    return top;
}

}  // namespace tarmavox
