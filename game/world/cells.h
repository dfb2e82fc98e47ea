// The world as the engine draws it: 256 x 256 cells of one tile each. A cell holds the models of its tile
// and whatever moves there. All tiles of a large building share one record, and so does open land.
#pragma once

#include "game/engine/scene.h"
#include "game/world/tiles.h"

namespace tarmavox {

// CityCell::flags. Bits 1, 2 and 0x4000 are the engine's.
namespace CellFlag {
inline constexpr std::uint16_t kBuilding = CityCell::kCoversGround;  // also thin roads on flat ground
inline constexpr std::uint16_t kFar = CityCell::kFar;
inline constexpr std::uint16_t kInPieces = CityCell::kInPieces;
inline constexpr std::uint16_t kMoversDone = 4;  // its movers have been handed out in this frame
inline constexpr std::uint16_t kVisibilityKnown = 8;
inline constexpr std::uint16_t kHidden = 16;
inline constexpr std::uint16_t kBurning = 32;
// Above a tunnel: whether it runs along y or x, and whether a tunnel of the same level lies on its higher
// side, its lower side or on both.
inline constexpr std::uint16_t kTunnelAlongY = 64;
inline constexpr std::uint16_t kTunnelAlongYHigh = 256;
inline constexpr std::uint16_t kTunnelAlongYLow = 512;
inline constexpr std::uint16_t kTunnelAlongYBoth = 1024;
inline constexpr std::uint16_t kTunnelAlongX = 128;
inline constexpr std::uint16_t kTunnelAlongXHigh = 2048;
inline constexpr std::uint16_t kTunnelAlongXLow = 4096;
inline constexpr std::uint16_t kTunnelAlongXBoth = 8192;
inline constexpr std::uint16_t kTunnel = 0x3FC0;
}  // namespace CellFlag

// The cell of any tile; beyond 256 the world repeats. Before a city is built all cells are one empty cell.
CityCell& CellAt(Tile tile);
inline CityCell& CellAt(Fixed x, Fixed z) {
    return CellAt(WorldToTile(x, z));
}

inline Vector3 CellOrigin(CityCell const& cell) {
    return {Fixed::FromInt(cell.originX), Fixed::FromInt(cell.baseHeight), Fixed::FromInt(cell.originZ)};
}

// Whether its models stand on several tiles and are drawn at once.
inline bool IsDrawnWhole(CityCell const& cell) {
    return cell.size > 1 && cell.objects && !(cell.flags & CellFlag::kInPieces);
}

// Of the tiles that share a cell the one with the lowest x and y.
Tile FirstTileOf(CityCell const& cell);

// Fills the cells from the city's grids and the land. Broken buildings and lamp corners of highway junctions
// become empty tiles in the grids.
void BuildCellGrid();

// Puts a moving thing into a cell, and takes it out again. Taking out what isn't there does nothing.
void LinkObjectToCell(Tile tile, CellItem& item);
void UnlinkObjectFromCell(Tile tile, CellItem& item);

// The height of a cell's models above its base; 0 without models.
Fixed GetCellTopHeight(CityCell const& cell);

}  // namespace tarmavox
