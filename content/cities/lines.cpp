/*
 * Lays lines into a city along paths given by their corners: streets and other networks, highways
 * with ramps and bridges, and subways. The tiles are changed by the engine's functions, and
 * LineLayer hands itself to those that may need a bridge, so that BridgeDialog can choose the
 * kind. What can't be laid throws through Fail, with the city's name and the place.
 */
#include "content/cities/lines.h"

#include <stdexcept>

#include "winkivra/engine/highways.h"

namespace content {

using namespace winkivra;
using tarmavox::kTileWater;

Path TilesOf(Path const& corners) {
    // A corner between two legs appears once, so that Lay doesn't visit it twice in a row.
    Path tiles{corners.front()};
    for (std::size_t leg = 1; leg < corners.size(); ++leg) {
        while (tiles.back() != corners[leg])
            tiles.push_back(tiles.back() + Toward(tiles.back(), corners[leg]));
    }
    return tiles;
}

void Fail(City const& city, std::string const& what, Tile tile) {
    throw std::logic_error(city.CityStr + ": " + what + " at " + std::to_string(tile.x) + ", " +
                           std::to_string(tile.y));
}

std::optional<BridgeKind> LineLayer::BridgeDialog(int, unsigned allowedKinds) {
    // The grandest kinds take turns.
    std::vector<BridgeKind> kinds;
    for (int kind = kReinforced; kind >= 0; --kind) {
        if (allowedKinds >> kind & 1) kinds.push_back(static_cast<BridgeKind>(kind));
    }
    // The list runs from the highest kind down, so the two highest allowed remain, and the counter
    // alternates between them.
    if (kinds.size() > 2) kinds.resize(2);
    return kinds[static_cast<std::size_t>(bridges_++) % kinds.size()];
}

void LineLayer::Lay(Network network, Path const& corners) {
    Path const tiles = TilesOf(corners);
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        // The first tile has none before it and takes its direction from the second, so a path
        // needs at least two tiles.
        Tile const tile = tiles[i], step = i > 0 ? Toward(tiles[i - 1], tile) : Toward(tile, tiles[1]);
        if (city_.Code(tile) >= 81 && !tarmavox::IsHighwayJunction(city_.Code(tile)))
            continue;  // on a bridge
        if (city_.Has(tile, kTileWater)) {
            if (!AddBridge(city_, network, tile, DirectionOf(step), *this)) Fail(city_, "no bridge", tile);
            continue;
        }
        TraceEdit(city_, tile, ClimbingLand(city_.Terrain(tile), DirectionOf(step)));
        // Read again, since the edit above may have changed the slope.
        int const slope = city_.Terrain(tile);
        // A line may run up or down a slope, but not sideways along it.
        if (IsBetween(slope, 1, 4) && IsAlongX(slope) != IsAlongX(DirectionOf(step)))
            Fail(city_, "a line across a slope", tile);
        AddHere(city_, network, tile);
        if (network == Network::kWire) city_.Set(tile, tarmavox::kTilePowered);
    }
}

void LineLayer::LayHighway(Path const& corners) {
    for (std::size_t leg = 1; leg < corners.size(); ++leg) {
        Tile const step = Toward(corners[leg - 1], corners[leg]);
        for (Tile at = corners[leg - 1]; at != corners[leg];) {
            AddHiway(city_, at, corners[leg], *this);
            Tile const before = at;
            while (at != corners[leg] && IsHighway(city_.Code(at + step + step))) at = at + step + step;
            if (at == corners[leg]) break;
            if (at == before) Fail(city_, "a highway ends", at);
            at = at + step + step;
        }
    }
}

void LineLayer::AddRamps(Tile street) {
    bool const runsAlongX =
        IsHighway(city_.Code(street + Tile{1, 0})) || IsHighway(city_.Code(street + Tile{-1, 0}));
    int ramps = 0;
    // Tries both sides of the street, and one ramp is enough. For a street at (47, 26) with the
    // highway at x = 48, these are (47, 25) and (47, 27).
    for (int const side : {-1, 1})
        ramps += AddOnramp(city_, street + (runsAlongX ? Tile{0, side} : Tile{side, 0}));
    if (ramps == 0) Fail(city_, "no ramp", street);
}

void LineLayer::LayHighBridge(Tile block) {
    bridges_ = 0;  // the grandest kind
    if (!AddHiwayBridge(city_, block, std::nullopt, *this)) Fail(city_, "no high bridge", block);
}

void LineLayer::LaySubway(Path const& corners) {
    for (Tile const tile : TilesOf(corners)) AddSubwayHere(city_, tile);
    for (Tile const end : {corners.front(), corners.back()}) {
        if (!AddJuncture(city_, end)) Fail(city_, "no railway", end);
    }
}

}  // namespace content
