// What a car runs into: the walls of buildings, tunnels and bridges, found by probing points of its outline.
#include <algorithm>

#include "game/base/angle.h"
#include "game/base/random.h"
#include "game/engine/models/object_shape.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/tile_models.h"

namespace tarmavox {
namespace {

Vector3 Toward(Angle direction) {
    auto const [s, c] = SinCos(direction);
    return {s, Fixed(), c};
}

// Scenery, power lines, tunnel mouths and buildings; roads are free.
constexpr bool MayHoldObstacle(int code) {
    return code <= 5 || IsPowerLine(code) || IsTunnelMouth(code) || code == 92 ||
           (IsBuilding(code) && !IsGarage(code));
}

struct Walls {
    std::uint16_t cellFlag = 0;
    bool alongX = false;
    bool low = false, high = false;  // on which sides, seen across
};
// Where another tunnel runs beside one, there is no wall between them.
constexpr Walls kTunnelWalls[] = {
    {CellFlag::kTunnelAlongY, false, true, true},      {CellFlag::kTunnelAlongX, true, true, true},
    {CellFlag::kTunnelAlongYHigh, false, true, false}, {CellFlag::kTunnelAlongYLow, false, false, true},
    {CellFlag::kTunnelAlongXLow, true, true, false},   {CellFlag::kTunnelAlongXHigh, true, false, true},
};

}  // namespace

bool CCar::ProbeOutline(Vector3 const& position, Angle direction) {
    Vector3 const ahead = Toward(direction);
    Vector3 const front = position + ahead * Size().frontReach;
    Vector3 const rear = position + ahead * (Size().frontReach - Size().length);
    Fixed const width = Size().halfWidth;
    auto const beside = [&](int tenths) { return Toward(direction + Fixed::FromInt(tenths)); };

    // Each point with the way out of the wall that it hits.
    struct {
        Vector3 point, normal, push;
        int turn;  // to which side that turns the car: 1 right, -1 left, 0 for the middle of an end
    } const outline[] = {
        {front, ahead, -ahead, 0},
        {front + beside(-900) * width, beside(-450), beside(900), 1},
        {front + beside(900) * width, beside(450), beside(-900), -1},
        {rear, -ahead, ahead, 0},
        {rear + beside(900) * width, beside(-1350), beside(-900), 1},
        {rear + beside(-900) * width, beside(1350), beside(900), -1},
    };
    step_.pushX = step_.pushZ = step_.normalX = step_.normalZ = 0;
    bool anyHit = false;
    for (auto const& probe : outline) {
        if (!TestObstaclePoint(probe.point, ahead)) continue;
        anyHit = true;
        step_.obstacle += probe.point - position;
        step_.normalX += probe.normal.x.ToDouble();
        step_.normalZ += probe.normal.z.ToDouble();
        if (!step_.wallEdgeHit) {
            step_.pushX += speed * probe.push.x.ToDouble();
            step_.pushZ += speed * probe.push.z.ToDouble();
        }
        step_.turn += probe.turn;
        if (probe.turn == 0) step_.outlineHit = true;
    }
    return anyHit;
}

// What lies behind doesn't stop a car: it may have turned into a wall, or have a hedge between its axles.
bool CCar::IsLeavingObstacle(Vector3 const& along) const {
    return along.x * step_.obstacle.x + along.z * step_.obstacle.z < Fixed();
}

bool CCar::TestObstaclePoint(Vector3 const& point, Vector3 const& direction) {
    Tile const tile = WorldToTile(point);
    if (!IsOnMap(tile)) return false;
    if (Fixed const road = GetOverpassDeckHeight(tile); road != Fixed()) {
        if (point.y < road - Size().height + 28_fx) return TestWallEdge(point);
        if (IsInTunnel(surface) && !IsUnderOverpass(point, Size().height)) return step_.roofHit = true;
    } else if (surface == Surface::kBridge && TestWallEdge(point)) {
        return true;
    }

    int const code = CodeAt(tile);
    CityCell const& cell = CellAt(tile);
    if (!MayHoldObstacle(code) || !cell.objects) return false;
    if (IsTunnelMouth(code)) {
        GroundPoint const centre = TileCentre(tile);
        Fixed const across = code == 63 || code == 65 ? point.z - centre.z : point.x - centre.x;
        return Abs(across) > 28_fx;
    }

    bool const isMast = code == 200;
    if (!isMast && point.y >= GetSurfaceTopAt(point.x, point.z) - 3_fx) return false;
    CellObject const* solid = cell.objects;
    while (!isMast && solid && !(solid->flags & ModelUse::kLayered)) solid = solid->next;
    if (!solid) return true;
    return IntersectObjectFaces(point, direction, Fixed(), CellOrigin(cell), *solid->object).has_value();
}

bool CCar::TestWallEdge(Vector3 const& point) {
    Tile const tile = WorldToTile(previousPosition_);
    GroundPoint const centre = TileCentre(tile);
    CityCell const& cell = CellAt(tile);
    Walls const* walls = std::find_if(std::begin(kTunnelWalls), std::end(kTunnelWalls),
                                      [&](Walls const& w) { return cell.flags & w.cellFlag; });
    Walls railing;
    if (walls == std::end(kTunnelWalls)) {
        // The high bridges have railings.
        if (CodeAt(tile) != kHighBridgeCode) return false;
        if (point.y <= Fixed::FromInt(cell.baseHeight - 5)) return false;
        railing = {0, (City().BitsMap[tile.x][tile.y] & kTileTurned) != 0, true, true};
        walls = &railing;
    }

    constexpr Fixed kWall = 30_fx;
    Fixed const across = walls->alongX ? point.z - centre.z : point.x - centre.x;
    if (!(walls->low && across < -kWall) && !(walls->high && across > kWall)) return false;
    step_.wallEdgeHit = true;
    step_.pushX = walls->alongX ? 0 : across.ToDouble();
    step_.pushZ = walls->alongX ? across.ToDouble() : 0;
    return true;
}

void CCar::CollisionResponse() {
    int const amount = speed / 2;
    Vector3 const ahead = Toward(Fixed::FromInt(heading));
    DamageVector push{step_.pushX, 0, step_.pushZ}, normal{step_.normalX, 0, step_.normalZ};
    if (push.IsZero()) {
        push = {-ahead.x.ToDouble(), 0, -ahead.z.ToDouble()};
        normal = {ahead.x.ToDouble(), 0, ahead.z.ToDouble()};
    }
    if (amount != 0) {
        if (step_.wallEdgeHit && surface != Surface::kBridge && !IsInTunnel(surface))
            push = {-push.x, 0, -push.z};
        if (normal.IsZero()) normal = {-push.x, 0, -push.z};
        ReportOwnDamage(DamageClass::kWeapon, amount, DamageCause::kCollision, normal, push);
        int const either = GameRandom().Next() & 1;
        PlayVehicleSound(*this, amount < 15
                                    ? (step_.wallEdgeHit ? CarSound::kScrape : CarSound::kSoftCrash + either)
                                : amount < 30 ? CarSound::kCrash + either
                                              : CarSound::kHardCrash);
    }

    if (!step_.outlineHit && !spinning) {
        speed -= speed >> 1;
        GetDriver()->throttle *= 0.25;
    } else {
        speed = 0;
        GetDriver()->throttle = 0;
        if (spinning && isPlayerCar) StopSound(CarSound::kSpin);
        spinning = false;
    }
    if (IsBetweenTenths(pitch, 600, 3000) || IsBetweenTenths(roll, 450, 3150)) {
        knockback.x -= lastDisplacement_.x / 4;
        knockback.z -= lastDisplacement_.z / 4;
    }
    PlaceWheels();
}

}  // namespace tarmavox
