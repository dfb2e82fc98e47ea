// Water that the water tool places: its shores follow from the water around it.
#include "winkivra/engine/terrain.h"

namespace winkivra {
namespace {

using tarmavox::kTileWater;

constexpr int kPlacedWater = 48;  // plus a shape
constexpr int kSlopeShape = 14;

// By the neighbours that are water, in the order of directions.
constexpr int kShapeOfEdges[16] = {13, 21, 18, 8, 19, 16, 5, 1, 20, 7, 17, 4, 6, 3, 2, 0};
// With water on all four sides, by the corner that is dry, in the order of kCornerSteps.
constexpr int kShapeOfDryCorners[16] = {0, 9, 10, 0, 11, 0, 0, 0, 12};
constexpr Tile kCornerSteps[4] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};

int WaterShape(City const& city, Tile tile) {
    if (IsBetween(city.Terrain(tile), 1, 15)) return kSlopeShape;
    int wetEdges = 0, dryCorners = 0;
    for (int i = 0; i < 4; ++i) {
        Tile const beside = tile + kDirectionSteps[i], across = tile + kCornerSteps[i];
        if (IsOnMap(beside) && city.Has(beside, kTileWater)) wetEdges |= 1 << i;
        if (IsOnMap(across) && !city.Has(across, kTileWater)) dryCorners |= 1 << i;
    }
    return wetEdges == 15 ? kShapeOfDryCorners[dryCorners] : kShapeOfEdges[wetEdges];
}

}  // namespace

void PlaceWaterTile(City& city, Tile tile) {
    int const terrain = city.Terrain(tile);
    if (terrain == 32 + kSlopeShape || terrain == kPlacedWater + kSlopeShape) return;
    int const shape = WaterShape(city, tile);
    if (IsBetween(terrain, 32, 47)) {
        if ((terrain & 15) == (shape & 15)) return;
        city.SetTerrain(tile, terrain - 16);
    } else if (terrain < 16 || terrain >= kPlacedWater) {
        if (terrain == shape + kPlacedWater) return;
        city.SetTerrain(tile, shape + kPlacedWater);
    }
    city.DirtyTile(tile);
    if (city.Has(tile, kTileWater)) return;

    PlaceTile(city, tile, 0);
    city.SetWater(tile, city.Altitude(tile));
    city.Set(tile, kTileWater);
    city.DirtyTile(tile);
    constexpr Tile kShores[8] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}, {-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
    for (Tile const step : kShores) {
        Tile const neighbour = tile + step;
        if (IsOnMap(neighbour) && city.Has(neighbour, kTileWater)) PlaceWaterTile(city, neighbour);
    }
    for (Tile const step : kDirectionSteps) city.DirtyTile(tile + step);
}

}  // namespace winkivra
