// What a car drives on, and into which garage.
#include <utility>

#include "game/base/angle.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/physics/car_space.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"

namespace tarmavox {
namespace {

// Water with land beside it, where the ground isn't far below.
bool IsShore(Tile tile) {
    std::uint16_t const altitude = City().AltMap[tile.x][tile.y];
    // Water at level 5 over land at 4 can still be shore; over land at 3 it is too deep, whatever
    // lies beside it.
    if (WaterLevel(altitude) - 1 > LandAltitude(altitude)) return false;
    for (Tile const step : kDirectionSteps) {
        Tile const next = tile + step;
        // The edge of the map counts as land, and it is tested first so that BitsMap isn't read
        // outside the city.
        if (!IsOnMap(next) || !(City().BitsMap[next.x][next.y] & kTileWater)) return true;
    }
    return false;
}

}  // namespace

// The first test that fits decides, so their order matters: a tunnel is recognized before the code
// of what is built above it gets a say.
Surface CCar::SurfaceAt(Vector3 const& point) const {
    Tile const tile = WorldToTile(point);
    if (!IsOnMap(tile)) return Surface::kOffCity;
    int const code = CodeAt(tile);
    // A kerb isn't a roof, and a wheel may hang a little below its road.
    Vector3 const above = point + Vector3{Fixed(), kKerb, Fixed()};
    // Compares the floor with buildings to that of the land alone: over land at 100, a roof at 103
    // isn't on top, one at 104 is. On a garage tile both are the same, so nothing there counts as
    // on top.
    bool const onTop = SpaceForCar(above).floor > OpenSpaceInLand(above).floor + kKerb;
    if (IsTunnelMouth(code)) return onTop ? Surface::kUpper : Surface::kTunnelMouth;
    if (OpenSpaceInLand(point).ceiling != kOpenSky) return Surface::kTunnel;
    if (IsGarage(code)) return Surface::kGarage;
    if (IsBridge(code) && onTop) return Surface::kBridge;
    if (IsPowerLine(code) || code == 200) return Surface::kPowerLine;
    if (IsSlopedRoad(code)) return Surface::kSlopedRoad;
    if (CarriesRoad(code)) return Surface::kRoad;
    if (CarriesRail(code) || IsRailBridge(code)) return Surface::kRail;
    if (IsHighway(code)) return Surface::kHighway;
    if (City().BitsMap[tile.x][tile.y] & kTileWater && !StandsOnOpenGround(code))
        return IsShore(tile) ? Surface::kShore : Surface::kDeepWater;
    if (!IsBuilding(code)) return Surface::kOpenLand;
    return onTop ? Surface::kUpper : Surface::kYard;
}

// What counts is what the leading end of the car reaches.
void CCar::UpdateSurface() {
    auto const [s, c] = SinCos(Fixed::FromInt(heading));
    Fixed const rise = SinCos(Fixed::FromInt(pitch)).sine;
    // In reverse the rear leads: a front reach of 8 and a length of 15 give -7, a point behind the
    // car.
    Fixed const reach = movingBackward ? Size().frontReach - Size().length : Size().frontReach;
    Vector3 const end = Position() + Vector3{s, rise, c} * reach;
    // The old surface is kept so that a splash needs a change from something other than water.
    Surface const before = std::exchange(surface, SurfaceAt(end));
    aboveWater = IsWater(surface) && end.y >= GetTerrainHeight(end.x, end.z) + 1_fx;
    bool const splashes = surface == Surface::kShore && !IsWater(before) && !airborne && !airfoil.IsActive();
    if (isPlayerCar && splashes) PlaySound(CarSound::kSplash, PlayFlags::kRestart);
    // A car that leaves must be off the garage before it counts as driving; otherwise
    // MayEnterGarage could let it in again as soon as it stood.
    if (life == Life::kLeavingGarage && surface != Surface::kGarage) life = Life::kDriving;
    if (MayEnterGarage()) DriveIntoGarage();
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
