// Which blocks of land a highway can lie on, and the way it takes over them.
#include <algorithm>
#include <utility>

#include "winkivra/engine/highways.h"
#include "winkivra/engine/trace.h"

namespace winkivra {
namespace {

using tarmavox::kTileWater;

bool BlocksHighway(int code) {
    return !IsHighway(code) && (IsReserved(code) || IsBetween(code, 16, 28) || IsBetween(code, 31, 43) ||
                                IsBetween(code, 46, 72) || code > 80);
}

// Something to be crossed, or a highway that crosses it already. There is no room for a curve.
constexpr bool IsCrossing(int code) {
    return code >= 14 && (!IsHighway(code) || IsBetween(code, 75, 80));
}
// Only straight wires, roads and rails can be crossed, and only squarely.
constexpr bool CanCross(int code, int direction) {
    if (IsHighway(code)) return (code & 1) != IsAlongX(direction);
    int const along = code + IsAlongX(direction);
    return along == 15 || along == 30 || along == 45;
}

Tile BlockBeyond(Tile block, int direction) {
    return block + kDirectionSteps[direction] + kDirectionSteps[direction];
}

bool IsBlockOnMap(Tile block) {
    return IsOnMap(block) && IsOnMap(block + Tile{1, 1});
}

// One side of a block, in the order of the slope pieces that climb toward it: each of its two tiles, both,
// and the two tiles across from them.
struct Side {
    int a, b, both, across;
};
constexpr Side kSides[4] = {{8, 1, 9, 6}, {1, 2, 3, 12}, {2, 4, 6, 9}, {4, 8, 12, 3}};

bool LiesOn(Side const& side, int tiles) {
    return tiles == side.a || tiles == side.b || tiles == side.both;
}

}  // namespace

int FatAltitude(City const& city, Tile block) {
    int highest = 0;
    for (Tile const of : kBlockTiles) {
        highest = std::max(highest, city.Altitude(block + of) + (city.Terrain(block + of) != 0));
    }
    return highest;
}

int FatTerrain(City const& city, Tile block) {
    if (!IsBlockOnMap(block)) return kBlockedGround;
    // By the shape of the slope: along one side, three corners high, one corner high, two opposite corners
    // high.
    int shaped[5] = {}, levels[4] = {};
    for (int i = 0; i < 4; ++i) {
        Tile const tile = block + kBlockTiles[i];
        if (BlocksHighway(city.Code(tile))) return kBlockedGround;
        constexpr int kShapes[16] = {0, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 4, 0, 0};
        shaped[kShapes[city.Terrain(tile) & 15]] |= 1 << i;
        levels[i] = city.Altitude(tile);
    }
    int const sloped = shaped[1] | shaped[2] | shaped[3] | shaped[4];
    if (sloped == 0) return kFlatGround;

    // A slope must not lie below the corner across from it.
    for (int i = 0; i < 2; ++i) {
        int const a = levels[i], c = levels[i + 2];
        if ((c < a && (sloped >> i & 1)) || (a < c && (sloped >> (i + 2) & 1))) return kBlockedGround;
    }
    int const lowest = *std::ranges::min_element(levels);
    int high = 0;
    for (int i = 0; i < 4; ++i) high |= (levels[i] > lowest) << i;
    if (15 - high == shaped[4]) return kRaisedGround;

    int const climbing = shaped[1] | shaped[3];
    if (high == 0 && (shaped[4] & 1)) return kRaisedGround;
    int ways = 0;
    for (int i = 0; i < 4; ++i) {
        Side const& side = kSides[i];
        bool const climbsFromAcross = (climbing & side.across) == side.across;
        if (high == 0 ? LiesOn(side, climbing) : LiesOn(side, high) && climbsFromAcross) ways |= 1 << i;
    }
    // Three slopes around one flat tile: one corner high tells on which side the block climbs.
    constexpr struct {
        int sloped, corner, way;
    } kThreeSlopes[] = {{7, 1, 4},  {7, 4, 2},  {11, 8, 2}, {11, 2, 1},
                        {13, 4, 1}, {13, 1, 8}, {14, 8, 4}, {14, 2, 8}};
    for (auto const& three : kThreeSlopes) {
        if (sloped == three.sloped && (shaped[3] & three.corner)) ways |= three.way;
    }
    return ways;
}

BlockTrace::BlockTrace(City const& city, Tile from, Tile to)
    : before_(from), at_(from), end_{to.x & ~1, to.y & ~1}, direction_(GetBestDir(from, end_)) {
    low_ = {std::min(from.x, end_.x), std::min(from.y, end_.y)};
    high_ = {std::max(from.x, end_.x), std::max(from.y, end_.y)};
    if (FatTerrain(city, from) == kBlockedGround) end_ = from;
}

bool BlockTrace::CanGo(City const& city, int direction) const {
    Tile const next = BlockBeyond(at_, direction);
    return FatTerrain(city, next) != kBlockedGround &&
           IsBetween(FatAltitude(city, next) - FatAltitude(city, at_), -1, 1);
}

// A curve has no piece that climbs.
bool BlockTrace::CanTurnTo(City const& city, int direction) const {
    int const level = FatAltitude(city, at_);
    return before_ == at_ ||
           (FatAltitude(city, before_) == level && FatAltitude(city, BlockBeyond(at_, direction)) == level);
}

std::optional<int> BlockTrace::ChooseDirection(City const& city) const {
    int const ground = FatTerrain(city, at_);
    if (ground == kBlockedGround) return std::nullopt;
    bool mustGoStraight = ground != kFlatGround;
    if (!mustGoStraight) {
        for (Tile const of : kBlockTiles) {
            int const code = city.Code(at_ + of);
            if (!IsCrossing(code)) continue;
            if (!CanCross(code, direction_)) return std::nullopt;
            mustGoStraight = true;
        }
    }
    if (mustGoStraight) {
        Tile const next = BlockBeyond(at_, direction_);
        bool const isInside = IsBetween(next.x, low_.x, high_.x) && IsBetween(next.y, low_.y, high_.y);
        return isInside && CanGo(city, direction_) ? std::optional(direction_) : std::nullopt;
    }
    for (int const direction : {GetBestDir(at_, end_), NextBestDir(at_, end_)}) {
        if (CanGo(city, direction) && (direction == direction_ || CanTurnTo(city, direction)))
            return direction;
    }
    return std::nullopt;
}

bool BlockTrace::FatStepTrace(City const& city) {
    if (at_ == end_) return false;
    auto const direction = ChooseDirection(city);
    if (!direction) return false;
    direction_ = *direction;
    Tile const next = BlockBeyond(at_, direction_);
    for (Tile const of : kBlockTiles) {
        int const code = city.Code(next + of);
        if (city.Has(next + of, kTileWater) || (IsCrossing(code) && !CanCross(code, direction_)))
            return false;
    }
    before_ = std::exchange(at_, next);
    return true;
}

}  // namespace winkivra
