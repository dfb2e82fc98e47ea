/*
 * Finds the sloped line tiles that meet the ground beside them without a step, and takes down
 * those that no longer do once the land has changed. The constructor records each such tile and
 * side, so it must run before any altitude is touched; DemolishTorn runs afterwards and puts the
 * same question again.
 */
#include "winkivra/engine/slope_ends.h"

#include "winkivra/engine/demolition.h"

namespace winkivra {
namespace {

bool CarriesSlope(City const& city, Tile tile) {
    int const code = city.Code(tile);
    return tarmavox::IsHighwaySlope(code) || (IsBetween(code, 14, 62) && IsStraightSlope(city.Terrain(tile)));
}

// A wire may end beside a highway that climbs past it: the ground counts, and not the sides of what lies
// there.
std::optional<int> GroundAtSide(City const& city, Tile tile, int side) {
    return IsBareLand(city.Code(tile)) ? LevelAtSide(city, tile, side)
                                       : LevelOfLine(city.Altitude(tile), city.Terrain(tile), side);
}

bool LeadsOn(City const& city, Tile tile, int side) {
    Tile const next = tile + kDirectionSteps[side];
    auto const level = LevelAtSide(city, tile, side);
    // A side without a level never leads on. The map test comes before the neighbour is read.
    return level && IsOnMap(next) && level == GroundAtSide(city, next, Opposite(side));
}

}  // namespace

SlopeEnds::SlopeEnds(City const& city) {
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (!CarriesSlope(city, {x, y})) continue;
            for (int side = 0; side < 4; ++side)
                if (LeadsOn(city, {x, y}, side)) ends_.push_back({{x, y}, side});
        }
    }
}

void SlopeEnds::DemolishTorn(City& city) const {
    // Taking one tile down can change the level beside another recorded end, so passes repeat
    // until one finds nothing to demolish.
    for (bool isSettled = false; !isSettled;) {
        isSettled = true;
        for (auto const& [tile, side] : ends_) {
            if (!CarriesSlope(city, tile) || LeadsOn(city, tile, side)) continue;
            Demolish(city, tile);
            isSettled = false;
        }
    }
}

}  // namespace winkivra
