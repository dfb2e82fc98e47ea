#include "winkivra/engine/trace.h"

#include <algorithm>
#include <cstdlib>

namespace winkivra {
namespace {

using tarmavox::kTileWater;

// Slopes, by the low four bits of a terrain code: 1 to 4 lie along one side, 5 to 8 have three corners high,
// 9 to 12 one, 13 two opposite ones.
constexpr bool IsStraightSlope(int slope) {
    return IsBetween(slope, 1, 4);
}
constexpr bool IsOneCornerHigh(int slope) {
    return IsBetween(slope, 9, 12);
}
// Straight, or made so for a line.
constexpr bool IsClimbedStraight(int slope) {
    return IsStraightSlope(slope) || IsOneCornerHigh(slope);
}
constexpr bool CountsOneHigher(int slope) {
    return IsBetween(slope, 5, 8) || slope == 13;
}

// A slope is entered along its axis only: 1 and 3 rise along x, 2 and 4 along y.
constexpr bool BlocksDirection(int terrain, int direction) {
    int const slope = terrain & 15;
    return terrain < 64 && IsStraightSlope(slope) && IsAlongX(slope) != IsAlongX(direction);
}

int LevelForTrace(City const& city, Tile tile) {
    return city.Altitude(tile) + CountsOneHigher(city.Terrain(tile) & 15);
}

// A straight piece of road, rail, wire or highway that lies across the direction of travel.
bool IsCrossedSquarely(int code, int direction) {
    int const along = code + IsAlongX(direction);
    return along == 30 || along == 45 || along == 15 || along == 74;
}
bool IsPipeCrossedSquarely(int under, int direction) {
    int const along = under + IsAlongX(direction);
    return along == 17 || along == 2;
}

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

std::optional<Trace> Trace::BeginTrace(City const& city, Network network, Tile from, Tile to) {
    int const code = city.Code(from), terrain = city.Terrain(from);
    if (!IsUnderground(network) && (code >= 81 || IsBetween(terrain, 16, 31) || code == 13 || code == 5)) {
        return std::nullopt;
    }
    if (IsUnderground(network) && IsBetween(city.TunnelDepth(from), 1, 2)) return std::nullopt;
    Trace trace;
    trace.network_ = network;
    trace.at_ = from;
    trace.end_ = to;
    trace.direction_ = GetBestDir(from, to);
    if (terrain < 16 && BlocksDirection(terrain, trace.direction_)) {
        trace.direction_ = NextBestDir(from, to);
        if (BlocksDirection(terrain, trace.direction_)) trace.end_ = from;
    }
    return trace;
}

bool Trace::MustGoStraight(City const& city) const {
    if (IsUnderground(network_)) {
        if (city.Under(at_) > 0 && IsPipeCrossedSquarely(city.Under(at_), direction_)) return true;
    } else if (city.Code(at_) >= 14 && IsCrossedSquarely(city.Code(at_), direction_)) {
        return true;
    }
    // A rail has a piece of its own at the foot of a slope, and that is no curve.
    return IsClimbedStraight(city.Terrain(at_) & 15) || (network_ == Network::kRail && comesFromSlope_);
}

bool Trace::CanTurnTo(City const& city, int direction) const {
    Tile const next = at_ + kDirectionSteps[direction];
    if (!IsOnMap(next)) return false;
    int const terrain = city.Terrain(next), rise = city.Altitude(next) - LevelForTrace(city, at_);
    if (BlocksDirection(terrain, direction)) return false;
    if (CountsOneHigher(terrain & 15) && (rise == 0 || rise == -2)) return false;
    return terrain != 0 || rise != -1;
}

std::optional<int> Trace::ChooseDirection(City const& city) const {
    bool const isRail = network_ == Network::kRail;
    if (MustGoStraight(city)) {
        Tile const next = at_ + kDirectionSteps[direction_];
        // Going on would lead past the end.
        bool const isBeyond = (next.x - at_.x) * (end_.x - at_.x) + (next.y - at_.y) * (end_.y - at_.y) <= 0;
        if (isBeyond || BlocksDirection(city.Terrain(next), direction_)) return std::nullopt;
        if (isRail && city.Terrain(next) != 0 && city.Altitude(next) != city.Altitude(at_))
            return std::nullopt;
        return direction_;
    }
    for (int const direction : {GetBestDir(at_, end_), NextBestDir(at_, end_)}) {
        if (!CanTurnTo(city, direction)) continue;
        bool const turns = direction != direction_;
        if (isRail && turns && city.Terrain(at_ + kDirectionSteps[direction]) != 0) return std::nullopt;
        return direction;
    }
    return std::nullopt;
}

bool Trace::MayEnter(City const& city, Tile next, int direction) const {
    if (IsUnderground(network_)) {
        if (IsBetween(city.TunnelDepth(next), 1, 2)) return false;
        return city.Under(next) == 0 || IsPipeCrossedSquarely(city.Under(next), direction);
    }
    if (city.Has(next, kTileWater) && city.Terrain(next) < 64) return false;
    int const code = city.Code(next);
    return code != 5 && (code < 13 || IsCrossedSquarely(code, direction));
}

bool Trace::StepTrace(City const& city) {
    if (at_ == end_) return false;
    auto const direction = ChooseDirection(city);
    if (!direction) return false;
    direction_ = *direction;
    Tile const next = at_ + kDirectionSteps[direction_];
    if (!MayEnter(city, next, direction_)) return false;
    comesFromSlope_ = IsClimbedStraight(city.Terrain(at_) & 15);
    at_ = next;
    return true;
}

void TraceEdit(City& city, Tile tile, int direction) {
    int const terrain = city.Terrain(tile), slope = terrain & 15;
    if (terrain >= 48) return;
    // A pipe may pass below a shore or the sea, which stay what they are.
    int const water = terrain - slope;
    if (IsOneCornerHigh(slope)) {
        // The straight slope with the high corner on its high side.
        constexpr int kStraight[4][2] = {{2, 1}, {2, 3}, {4, 3}, {4, 1}};
        city.SetTerrain(tile, water + kStraight[slope - 9][IsAlongX(direction)]);
    } else if (IsBetween(slope, 5, 8)) {
        city.SetTerrain(tile, water + 13);
    }
}

}  // namespace winkivra
