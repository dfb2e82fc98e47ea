/*
 * Makes the cells that show the insides of tunnels in one picture. FindModels reserves the list
 * and looks up the models of a world; after that the scene clears the list for each picture and
 * asks for a cell tile by tile. A cell points at the model that is stored beside it, and the scene
 * points at the cell, so the list must not move while the picture is in use.
 */
#include "game/world/view/tunnel_cells.h"

#include <algorithm>

#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/land/tunnels.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

// Cells point into the list, so it never grows beyond this.
constexpr std::size_t kMostCells = 1024;

// models_ keeps this order, and the first four kinds run along y: the place in the table gives
// both the model and the axis.
struct {
    std::uint16_t cellFlag;
    std::uint32_t model;
} constexpr kTunnelModels[] = {
    {CellFlag::kTunnelAlongY, 398},    {CellFlag::kTunnelAlongYHigh, 521},
    {CellFlag::kTunnelAlongYLow, 520}, {CellFlag::kTunnelAlongYBoth, 519},
    {CellFlag::kTunnelAlongX, 399},    {CellFlag::kTunnelAlongXHigh, 524},
    {CellFlag::kTunnelAlongXLow, 523}, {CellFlag::kTunnelAlongXBoth, 522},
};
constexpr int kFirstAlongX = 4;

}  // namespace

void TunnelCells::FindModels() {
    cells_.clear();
    cells_.reserve(kMostCells);
    models_.clear();
    for (auto const& kind : kTunnelModels) models_.push_back(FindObject(kind.model));
}

CityCell* TunnelCells::MakeDeckCell(Tile tile) {
    // One more cell in a full list would move it and break those pointers, so the tile goes
    // without its tunnel.
    if (!IsOnMap(tile) || cells_.size() == cells_.capacity()) return nullptr;
    if (DeckField(City().AltMap[tile.x][tile.y]) == 0) return nullptr;

    std::uint16_t const flags = CellAt(tile).flags;
    auto const kind = std::ranges::find_if(kTunnelModels, [&](auto const& k) { return flags & k.cellFlag; });
    if (kind == std::end(kTunnelModels)) return nullptr;
    auto const number = kind - std::begin(kTunnelModels);
    Tile const end = FindTunnelEnd(tile, number < kFirstAlongX ? TunnelAxis::kY : TunnelAxis::kX);
    if (!IsOnMap(end) || !models_[number]) return nullptr;

    GroundPoint const centre = TileCentre(tile);
    TunnelCell& added = cells_.emplace_back();
    added.model = {nullptr, models_[number], ModelUse::kRoad};
    added.cell.flags = CityCell::kCoversGround;
    added.cell.originX = static_cast<std::int16_t>(centre.x.Floor());
    added.cell.originZ = static_cast<std::int16_t>(centre.z.Floor());
    // The tile's own cell has the height of the hill, so that of the tunnel's end is taken.
    added.cell.baseHeight = CellAt(end).baseHeight;
    added.cell.visitCounter = 1;
    added.cell.objects = &added.model;
    return &added.cell;
}

bool TunnelCells::IsOpenTo(CityCell const& tunnel, Eye const& eye) const {
    if (IsUnderOverpass(eye.position, Fixed())) return true;
    Vector3 const offset = eye.position - CellOrigin(tunnel);
    bool const inLine = Abs(offset.x) < kTunnelWall || Abs(offset.z) < kTunnelWall;
    return inLine && offset.y >= Fixed() && offset.y < kTunnelRoom;
}

}  // namespace tarmavox
