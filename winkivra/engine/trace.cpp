#include "winkivra/engine/trace.h"

#include <algorithm>
#include <cstdlib>

#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

using tarmavox::kTileWater;

// The ways in which a tile's ground can be shaped for a line in a direction, the best first. The line passes
// the corner of a hill on the level, or climbs there. What stands on a tile or lies below it stays as it is,
// and so does the land above a pipe if it can.
std::vector<int> LandForLine(City const& city, Network network, Tile tile, int direction) {
    int const terrain = city.Terrain(tile), slope = SlopeOf(terrain);
    if (!IsBareLand(city.Code(tile)) || (IsUnderground(network) && city.Under(tile))) return {terrain};
    std::vector<int> land;
    if (IsUnderground(network) && !IsStraightSlope(slope)) land.push_back(terrain);
    if (!IsUnderground(network) && IsOneCornerHigh(slope)) land.push_back(terrain - slope);
    land.push_back(ClimbingLand(terrain, direction));
    std::erase_if(land, [&](int shaped) {
        return shaped != terrain && !KeepsSlopesBeside(city, tile, city.Altitude(tile), shaped);
    });
    return land;
}

std::optional<int> LevelOn(City const& city, Tile tile, int terrain, int side) {
    int const code = city.Code(tile);
    bool const staysAsItIs = !IsBareLand(code) && AsCrossed(code) == code;
    return staysAsItIs ? LevelAtSide(city, tile, side) : LevelOfLine(city.Altitude(tile), terrain, side);
}

// The ground on which a line can go on that comes in a direction and on a level.
std::optional<int> LandToEnter(City const& city, Network network, Tile tile, int direction, int level) {
    for (int const terrain : LandForLine(city, network, tile, direction)) {
        if (LevelOn(city, tile, terrain, Opposite(direction)) == level) return terrain;
    }
    return std::nullopt;
}

// 1 for a slope that is climbed in that direction, -1 for one that is descended.
int RiseOf(int terrain, int direction) {
    int const slope = SlopeOf(terrain);
    if (!IsStraightSlope(slope) || IsAlongX(slope) != IsAlongX(direction)) return 0;
    return Uphill(slope) == direction ? 1 : -1;
}

// A straight piece of road, rail, wire or highway that lies across the direction of travel.
bool IsCrossedSquarely(int code, int direction) {
    return StraightAxis(AsCrossed(code)) == AxisAcross(direction);
}
bool IsPipeCrossedSquarely(int under, int direction) {
    int const along = under + IsAlongX(direction);
    return along == 17 || along == 2;
}

bool Carries(Network network, int code) {
    if (network == Network::kRoad) return CarriesRoad(code);
    return network == Network::kRail ? CarriesRail(code) : tarmavox::IsPowerLine(code);
}

class Trace {
public:
    Trace(City const& city, Network network, Tile from, Tile to) : city_(city), network_(network), end_(to) {
        int direction = GetBestDir(from, to);
        if (!LevelOfLine(0, city.Terrain(from), direction)) direction = NextBestDir(from, to);
        auto const land = LandForLine(city, network, from, direction);
        ahead_ = direction;
        if (MayBegin(from) && !land.empty()) way_ = {{from, direction, land.front()}};
    }

    // One tile on. False at the end, or where the land or a building is in the way.
    bool StepTrace() {
        if (way_.empty() || At() == end_) return false;
        auto const step = ChooseStep();
        if (!step) return false;
        ahead_ = step->direction;
        if (!MayTake(*step)) return false;
        way_.back().terrain = step->terrain;
        if (way_.size() == 1) way_.back().direction = step->direction;
        way_.push_back({At() + kDirectionSteps[step->direction], step->direction, step->nextTerrain});
        level_ = step->level;
        return true;
    }

    // A slope must lead somewhere: a line neither begins nor ends on one that meets a step.
    TracedLine EndTrace() {
        if (way_.size() > 1) ClimbToNeighbour();
        if (way_.size() > 1 && !LeadsOn(way_.front(), way_.front().direction)) return {};
        while (way_.size() > 1 && !LeadsOn(way_.back(), Opposite(Direction()))) {
            ahead_ = Direction();
            way_.pop_back();
        }
        if (way_.size() == 1 && !LeadsOn(way_.front(), std::nullopt)) return {};
        return {std::move(way_), ahead_};
    }

private:
    struct Step {
        int direction;
        int terrain, nextTerrain;  // of the tile that it leaves, and of the one that it enters
        int level;
    };

    Tile At() const { return way_.back().tile; }
    int Direction() const { return way_.back().direction; }

    bool MayBegin(Tile from) const {
        if (IsUnderground(network_)) return !IsBetween(city_.TunnelDepth(from), 1, 2);
        int const code = city_.Code(from);
        return code < 81 && !IsReserved(code) && !IsBetween(city_.Terrain(from), 16, 31);
    }

    bool MayEnter(Tile next, int direction) const {
        if (IsUnderground(network_)) {
            if (IsBetween(city_.TunnelDepth(next), 1, 2)) return false;
            return city_.Under(next) == 0 || IsPipeCrossedSquarely(city_.Under(next), direction);
        }
        if (city_.Has(next, kTileWater) && city_.Terrain(next) < 64) return false;
        int const code = city_.Code(next);
        return code != 5 && (IsWildLand(code) || IsCrossedSquarely(code, direction));
    }

    bool IsCrossing() const {
        if (IsUnderground(network_))
            return city_.Under(At()) > 0 && IsPipeCrossedSquarely(city_.Under(At()), Direction());
        return !IsBareLand(city_.Code(At())) && IsCrossedSquarely(city_.Code(At()), Direction());
    }

    // The other way round whatever is in the way. Where both are barred, a bridge may begin.
    std::optional<Step> ChooseStep() const {
        if (IsCrossing()) return StepToward(Direction());
        auto const best = StepToward(GetBestDir(At(), end_)), other = StepToward(NextBestDir(At(), end_));
        return best && (MayTake(*best) || !other || !MayTake(*other)) ? best : other;
    }
    bool MayTake(Step const& step) const {
        return MayEnter(At() + kDirectionSteps[step.direction], step.direction);
    }

    std::optional<Step> StepToward(int direction) const {
        Tile const at = At(), step = kDirectionSteps[direction], next = at + step;
        bool const leadsPastEnd = step.x * (end_.x - at.x) + step.y * (end_.y - at.y) <= 0;
        if (leadsPastEnd) return std::nullopt;
        for (int const terrain : LandForLine(city_, network_, at, direction)) {
            if (level_ && LevelOn(city_, at, terrain, Opposite(Direction())) != level_) continue;
            auto const level = LevelOn(city_, at, terrain, direction);
            auto const nextTerrain =
                level ? LandToEnter(city_, network_, next, direction, *level) : std::nullopt;
            if (nextTerrain && !TurnsAtFoot(direction, terrain, *nextTerrain))
                return Step{direction, terrain, *nextTerrain, *level};
        }
        return std::nullopt;
    }

    // A rail has a piece of its own at the foot of a slope, and that is no curve.
    bool TurnsAtFoot(int direction, int terrain, int nextTerrain) const {
        std::size_t const last = way_.size() - 1;
        if (network_ != Network::kRail || last == 0) return false;
        TracedTile const& before = way_[last - 1];
        if (direction != Direction())
            return RiseOf(before.terrain, Direction()) < 0 || RiseOf(nextTerrain, direction) > 0;
        return RiseOf(terrain, direction) > 0 && last > 1 && before.direction != direction;
    }

    // The last tile joins what lies straight ahead, if it can.
    void ClimbToNeighbour() {
        Tile const ahead = At() + kDirectionSteps[Direction()];
        if (!IsOnMap(ahead) || IsBareLand(city_.Code(ahead))) return;
        for (int const terrain : LandForLine(city_, network_, At(), Direction())) {
            if (LevelOn(city_, At(), terrain, Opposite(Direction())) != level_) continue;
            if (LevelOn(city_, At(), terrain, Direction()) ==
                LevelAtSide(city_, ahead, Opposite(Direction())))
                way_.back().terrain = terrain;
        }
    }

    // Whether no end of a slope, and no other tile's line, meets this one with a step. Where the line itself
    // goes on is no question.
    bool LeadsOn(TracedTile const& traced, std::optional<int> except) const {
        if (IsUnderground(network_) || Carries(network_, city_.Code(traced.tile))) return true;
        for (int side = 0; side < 4; ++side) {
            Tile const next = traced.tile + kDirectionSteps[side];
            if (side == except || !IsOnMap(next)) continue;
            auto const level = LevelOfLine(city_.Altitude(traced.tile), traced.terrain, side);
            auto const beyond = LevelAtSide(city_, next, Opposite(side));
            bool const facesOwnKind =
                beyond && Carries(network_, city_.Code(next)) && IsAlongX(side) == IsAlongX(traced.direction);
            if ((RiseOf(traced.terrain, side) != 0 || facesOwnKind) && level != beyond) return false;
        }
        return true;
    }

    City const& city_;
    Network network_;
    Tile end_;
    std::vector<TracedTile> way_;
    std::optional<int> level_;  // on which the last tile was entered
    int ahead_;
};

}  // namespace

int GetBestDir(Tile from, Tile to) {
    if (std::abs(from.y - to.y) < std::abs(from.x - to.x)) return to.x < from.x ? 3 : 1;
    return to.y < from.y ? 0 : 2;
}
int NextBestDir(Tile from, Tile to) {
    int const dx = std::abs(from.x - to.x), dy = std::abs(from.y - to.y);
    bool const alongX = dy < dx ? dy == 0 : dx > 0;
    if (alongX) return to.x < from.x ? 3 : 1;
    return to.y < from.y ? 0 : 2;
}

bool LeadsTo(Tile from, Tile to, int stride, std::function<bool(Tile, int direction)> const& goesOn) {
    Tile at = from;
    while (at != to) {
        int direction = GetBestDir(at, to);
        if (!goesOn(at, direction)) direction = NextBestDir(at, to);
        if (!goesOn(at, direction)) return false;
        for (int i = 0; i < stride; ++i) at = at + kDirectionSteps[direction];
    }
    return true;
}

TracedLine TraceLine(City const& city, Network network, Tile from, Tile to) {
    Trace trace(city, network, from, to);
    while (trace.StepTrace()) {
    }
    return trace.EndTrace();
}

void TraceEdit(City& city, Tile tile, int terrain) {
    if (city.Terrain(tile) == terrain) return;
    city.SetTerrain(tile, terrain);
    ConnectPipe(city, tile);
    ConnectSubway(city, tile);
    ReconnectUnder(city, tile);
}

int ClimbingLand(int terrain, int direction) {
    int const slope = SlopeOf(terrain), flat = terrain - slope;
    // The straight slope with the high corner on its high side.
    constexpr int kStraight[4][2] = {{2, 1}, {2, 3}, {4, 3}, {4, 1}};
    if (IsOneCornerHigh(slope)) return flat + kStraight[slope - 9][IsAlongX(direction)];
    return IsRaised(slope) ? flat + kRaisedLand : terrain;
}

}  // namespace winkivra
