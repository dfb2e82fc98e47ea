// From the route to the wheel: a point in the next tile, and the heading and speed that lead there.
#include <algorithm>
#include <cstdlib>

#include "game/base/angle.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/strategies/ai_strategy.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

constexpr int kMostTurn = 320;  // tenths of a degree in one step
constexpr int kLowestSpeed = 5;

}  // namespace

void CAIDriver::Steer(Tile tile) {
    int const code = CodeAt(tile), nextCode = CodeOfNextStep();
    if (IsTunnelMouth(code) || IsTunnelMouth(nextCode)) lane_ = 0;
    int const lookAhead = IsCorner(code) && IsCorner(nextCode) ? 96 : 32;
    AimAtNextTile(tile, waypoint_);
    if (int const distance = DistanceToAimPoint(); IsRoadTile(code) && distance < lookAhead) {
        // The closer the point, the more the next one counts: the car turns in one sweep.
        GroundPoint const near = aim_;
        AimAlongRoute();
        Fixed const share = 1_fx - Fixed::FromInt(distance) / lookAhead;
        aim_ = {near.x + (aim_.x - near.x) * share, near.z + (aim_.z - near.z) * share};
    }
    SteerAndThrottle();
}

// A little beyond the edge between the two tiles, on the driver's lane. Ramps bend too sharply for lanes.
void CAIDriver::AimAtNextTile(Tile tile, Tile next) {
    constexpr Fixed kAhead = 48_fx;
    bool const onRamp = IsHighwayRamp(CodeAt(tile)) || IsHighwayRamp(CodeAt(next));
    Fixed const aside = (IsCorner(CodeAt(next)) ? 8_fx : 16_fx) * (onRamp ? 0 : lane_);
    GroundPoint const centre = TileCentre(tile);
    if (next.x != tile.x && next.y != tile.y)
        aim_ = TileCentre(next);  // no road leads there
    else if (next.y < tile.y)
        aim_ = {centre.x + aside, centre.z + kAhead};
    else if (next.y > tile.y)
        aim_ = {centre.x - aside, centre.z - kAhead};
    else if (next.x > tile.x)
        aim_ = {centre.x + kAhead, centre.z - aside};
    else if (next.x < tile.x)
        aim_ = {centre.x - kAhead, centre.z + aside};
}

void CAIDriver::AimAlongRoute() {
    if (routeIndex_ + 1 < route_.size()) {
        AimAtNextTile(waypoint_, route_[routeIndex_ + 1].tile);
    } else if (!route_.empty()) {
        Replan();
        AimAtNextTile(startTile_, waypoint_);
    }
}

int CAIDriver::DistanceToAimPoint() const {
    Vector3 const& place = GetVehicle()->Position();
    return FixedLength({aim_.x - place.x, Fixed(), aim_.z - place.z}).Floor();
}

// The car turns on the spot a little in each step, the less the slower it goes.
void CAIDriver::SteerAndThrottle() {
    IVehicle& vehicle = *GetVehicle();
    if (DistanceToAimPoint() < 8 && vehicle.speed != 0) return;
    Vector3 const& place = vehicle.Position();
    int const heading = WrapTenths(vehicle.heading);
    int const wanted = FixedAtan2(aim_.x - place.x, aim_.z - place.z).Floor();
    int const off = std::clamp(ShortWay(wanted - heading), -kMostTurn, kMostTurn);

    throttle = 0;
    int const targetSpeed = strategy_->GetTargetSpeed();
    if (targetSpeed <= 0) return;
    int const speed =
        std::min(std::max((900 - std::abs(off)) * targetSpeed / 900, kLowestSpeed), vehicle.topSpeed);
    int const turn = speed * off / targetSpeed;
    vehicle.heading = turn == 0 ? WrapTenths(wanted) : WrapTenths(heading + turn);
    if (vehicle.spinOutTimer == Fixed()) throttle = speed * 100 / std::max(vehicle.topSpeed, 1);
}

}  // namespace tarmavox
