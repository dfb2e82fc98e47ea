// Where a car may go. Every point of its way has a Surface; a move is allowed or refused by the surfaces
// before and after.
#include <cstdlib>

#include "game/base/angle.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

// Tenths of a degree, for each corner that touches. It straightens a car that is caught between two walls.
constexpr int kTurnOnWall = 30;

Vector3 Ahead(Angle direction) {
    auto const [s, c] = SinCos(direction);
    return {s, Fixed(), c};
}

// Water with land beside it, where the ground isn't far below.
bool IsShore(Tile tile) {
    std::uint16_t const altitude = City().AltMap[tile.x][tile.y];
    if (WaterLevel(altitude) - 1 > LandAltitude(altitude)) return false;
    for (Tile const step : kDirectionSteps) {
        Tile const next = tile + step;
        if (!IsOnMap(next) || !(City().BitsMap[next.x][next.y] & kTileWater)) return true;
    }
    return false;
}

}  // namespace

std::optional<Surface> CCar::ClassifySurface(Vector3 const& position, Angle direction) {
    // What counts is what the leading end of the car reaches.
    Fixed const reach = movingBackward ? Size().frontReach - Size().length : Size().frontReach;
    Vector3 const probe = position + Ahead(direction) * reach;
    step_.probe = probe;
    step_.obstacle = {};
    step_.turn = 0;
    Tile const tile = WorldToTile(probe);
    if (!IsOnMap(tile)) return Surface::kOffCity;
    if (step_.roofHit) return std::nullopt;

    int const code = CodeAt(tile);
    Fixed const base = Fixed::FromInt(CellAt(tile).baseHeight);
    // A car that is being put somewhere isn't stopped by what stands there.
    if (life == Life::kWaitingToRespawn || (life == Life::kLeavingGarage && !IsGarage(code)))
        step_.moveFreely = true;
    auto const unlessBlocked = [&](Surface open) {
        return !step_.moveFreely && ProbeOutline(position, direction) ? std::nullopt : std::optional(open);
    };

    if (IsTunnelMouth(code)) {
        step_.surfaceHeight = base + 32_fx;
        if (!IsInTunnel(surface) && probe.y >= base + 28_fx) return Surface::kUpper;
        if (surface == Surface::kUpper && step_.startedAirborne) return Surface::kUpper;
        auto const found = unlessBlocked(Surface::kTunnelMouth);
        if (found) step_.surfaceHeight = Fixed();
        return found;
    }
    if (IsUnderOverpass(probe, Size().height)) {
        if (!step_.moveFreely && !IsInTunnel(surface)) return std::nullopt;
        step_.surfaceHeight = Fixed();
        return unlessBlocked(Surface::kTunnel);
    }
    if (surface == Surface::kTunnel) {
        ProbeOutline(position, direction);  // tells where the wall is
        return std::nullopt;
    }
    if (IsGarage(code)) return Surface::kGarage;
    if (IsBridge(code)) {
        Fixed const top = step_.surfaceHeight = GetSurfaceTopAt(probe.x, probe.z);
        if (code == kHighBridgeCode)
            return probe.y < top + 32_fx ? unlessBlocked(Surface::kBridge) : Surface::kUpper;
        bool const wasOnBridge = surface == Surface::kBridge;
        if (surface == Surface::kSlopedRoad || probe.y >= top - (wasOnBridge ? 16_fx : 8_fx))
            return Surface::kBridge;
    }
    if (IsPowerLine(code) || code == 200) return Surface::kPowerLine;
    if (IsSlopedRoad(code)) {
        step_.surfaceHeight = GetCellObjectHeight(probe.x, probe.z);
        return Surface::kSlopedRoad;
    }
    if (CarriesRoad(code)) return Surface::kRoad;
    if (CarriesRail(code) || IsRailBridge(code)) return Surface::kRail;
    if (IsHighway(code)) return Surface::kHighway;

    aboveWater = false;
    if (City().BitsMap[tile.x][tile.y] & kTileWater && !StandsOnOpenGround(code)) {
        aboveWater = probe.y >= GetTerrainHeight(probe.x, probe.z) + 1_fx;
        return IsShore(tile) ? Surface::kShore : Surface::kDeepWater;
    }
    if (!IsBuilding(code)) return Surface::kOpenLand;

    Fixed const top = GetSurfaceTopAt(probe.x, probe.z);
    if (probe.y >= top - 3_fx && top > base + 3_fx) {
        step_.surfaceHeight = probe.y;
        return Surface::kUpper;
    }
    auto const found = unlessBlocked(Surface::kYard);
    if (!found) step_.surfaceHeight = top + 10_fx;
    return found;
}

// Follows the way of this step, two feet at a time, and stops the car where it may not go on.
void CCar::SweepMove() {
    Vector3 along = Position() - previousPosition_;
    Fixed const distance = FixedNormalize(along);
    Angle const end = Fixed::FromInt(heading);
    auto const [s, c] = SinCos(end);
    movingBackward = along.x * s + along.z * c < Fixed();
    if (distance == Fixed() && end == headingAtStart_) {
        Tile const tile = GetTile();
        if (!IsGarage(CodeAt(tile))) return;
        auto const found = ClassifySurface(Position(), end);
        if (found && found != surface && CheckSurfaceTransition(found, Position(), along) == Passage::kFree)
            StandOn(*found);
        if (MayEnterGarage()) DriveIntoGarage();
        return;
    }

    Angle turn = Fixed::FromInt(ShortWay(heading - headingAtStart_.Floor()));
    if (distance >= 1_fx) turn = turn / distance;
    Vector3 probe = previousPosition_;
    Angle direction = headingAtStart_;
    Fixed covered;
    while (covered < distance || direction != end) {
        Vector3 const lastGood = probe;
        Fixed const step = Min(2_fx, distance - covered);
        probe += along * step;
        direction = step == Fixed() ? end : direction + turn * step;
        covered += step;
        auto const found = ClassifySurface(probe, direction);
        if (found == surface) continue;
        Passage const passage = CheckSurfaceTransition(found, probe, along);
        if (passage == Passage::kFree) {
            if (found) StandOn(*found);
            continue;
        }
        if (step_.roofHit) return;
        if (!found && IsLeavingObstacle(along)) continue;
        // Back along the ground: a car that hops below a roof must not sink.
        SetPosition(lastGood - Vector3{along.x, Fixed(), along.z} * (step * 2));
        if (passage == Passage::kCrash) CollisionResponse();
        heading = WrapTenths(heading + step_.turn * kTurnOnWall);
        return;
    }
    if (MayEnterGarage()) DriveIntoGarage();
}

void CCar::StandOn(Surface found) {
    surface = found;
    if (life == Life::kLeavingGarage && found != Surface::kGarage) life = Life::kDriving;
}

CCar::Passage CCar::CheckSurfaceTransition(std::optional<Surface> to, Vector3 const& probe,
                                           Vector3 const& along) {
    if (step_.moveFreely) return Passage::kFree;
    if (!to) return step_.roofHit ? Passage::kRefused : Passage::kCrash;
    Fixed const height = step_.surfaceHeight;
    auto const crashUnless = [](bool free) { return free ? Passage::kFree : Passage::kCrash; };
    switch (*to) {
        case Surface::kUpper:
            return crashUnless(probe.y >= height);
        case Surface::kTunnel:
        case Surface::kTunnelMouth:
            return crashUnless(probe.y >= height && !step_.wallEdgeHit);
        case Surface::kSlopedRoad:
            return crashUnless(MayClimbOnto(probe, along));
        default:
            break;
    }
    if (surface == Surface::kBridge || IsInTunnel(surface)) {
        if (step_.wallEdgeHit) return Passage::kCrash;
    } else if (IsWater(surface) && to == Surface::kBridge) {
        if (probe.y > height) return Passage::kFree;
        return probe.y >= height - 5_fx ? Passage::kCrash : Passage::kRefused;
    }
    if (isPlayerCar && to == Surface::kShore && surface != Surface::kDeepWater && !airborne &&
        !airfoil.IsActive())
        PlaySound(CarSound::kSplash, PlayFlags::kRestart);
    return Passage::kFree;
}

// A sloped road is entered at its ends, or where its side isn't higher than the car can climb.
bool CCar::MayClimbOnto(Vector3 const& probe, Vector3 const& along) {
    if (probe.y >= step_.surfaceHeight - 8_fx) return true;
    Tile const tile = WorldToTile(step_.probe);
    GroundPoint const centre = TileCentre(tile);
    Fixed const x = step_.probe.x - centre.x, z = step_.probe.z - centre.z;
    constexpr Fixed kEnd = 28_fx;
    switch (CodeAt(tile)) {
        case 31:
            if (x > kEnd) return true;
            break;
        case 32:
            if (z < -kEnd) return true;
            break;
        case 33:
            if (x < -kEnd) return true;
            break;
        case 34:
            if (z > kEnd) return true;
            break;
    }
    if (step_.surfaceHeight <= probe.y + along.y * Size().frontReach + 2_fx) return true;
    double const sideX = x < kEnd ? 1 : -1, sideZ = z < kEnd ? 1 : -1;
    step_.pushX -= sideX;
    step_.pushZ -= sideZ;
    step_.normalX += sideX;
    step_.normalZ += sideZ;
    return false;
}

// Who stops in the yard drives in.
bool CCar::MayEnterGarage() const {
    bool const stands = speed == 0 && !spinning && Fixed::FromInt(heading) == headingAtStart_;
    return isPlayerCar && life == Life::kDriving && surface == Surface::kGarage && stands &&
           Above().career->MayEnterGarage();
}

void CCar::DriveIntoGarage() {
    EnterGarage();
    airfoil.Deactivate();
    shields.Deactivate();
    PlaySound(CarSound::kGarage);
    placement = {Position(), heading};
    Above().career->EnterGarage();
}

}  // namespace tarmavox
