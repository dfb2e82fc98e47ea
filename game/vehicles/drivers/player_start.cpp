/*
 * Puts the player's car on the start tile of his career, at rest and facing along the road, and
 * hands it to the camera. If there is no car yet, a stock one is created first. The heading is
 * derived from the tile's code alone, except on bridges, where a map bit decides.
 */
#include "game/vehicles/drivers/player_start.h"

#include <algorithm>

#include "game/engine/camera.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/roads/roads.h"

namespace tarmavox {

namespace {

// For a city that is entered without a career.
void CreateStockCar() {
    IVehicle& car = *CreateNewCar(CarFactory(), PlayerDriverFactory());
    car.SetBodyType(car.bodyType);
    car.SetEngineType(car.engineType);
    car.SetTireType(car.tireType);
}

}  // namespace

int StartHeading(Tile tile) {
    // Has to come first: the tile is used as an index into the city's map below.
    if (!IsOnMap(tile)) return 0;
    // Roads, highways and tunnels that run along x, and corners without a way north.
    constexpr int kWestward[] = {30, 31, 33, 37, 41, 63, 65, 68, 70, 74, 76, 78, 80};
    constexpr int kBendToEast = 36;
    int const code = CodeAt(tile);
    // Headings are in tenths of a degree: 900 is a quarter circle, 2700 three quarters.
    if (code == kBendToEast) return 900;
    bool const isTurnedBridge = IsBridge(code) && (City().BitsMap[tile.x][tile.y] & kTileTurned);
    return isTurnedBridge || std::ranges::count(kWestward, code) ? 2700 : 0;
}

void PlacePlayerAtStart() {
    if (!PlayerVehicle()) CreateStockCar();
    IVehicle* const car = PlayerVehicle();
    if (!car) return;

    Tile const start = Above().career->StartTile();
    car->UnlinkFromCell();
    PlaceVehicleOnTile(*car, start);
    car->heading = StartHeading(start);
    car->speed = 0;
    car->spinning = false;
    car->spinOutTimer = Fixed();
    car->yawSpin = car->pitchSpin = car->rollSpin = 0;
    car->knockback = {};
    // Has the car seated on the ground again at its new place.
    car->restart = true;
    car->GetDriver()->steering = 0;
    // ReadPedals goes on from the last throttle, so a leftover would set the car moving again.
    car->GetDriver()->throttle = 0;
    GameCamera().SetVehicle(dynamic_cast<CameraVehicle*>(car));
}

void PlaceVehicleOnTile(IVehicle& vehicle, Tile tile) {
    GroundPoint const centre = TileCentre(tile);
    vehicle.GetDriver()->PlaceVehicle({centre.x, GetSurfaceHeightAt(centre.x, centre.z), centre.z});
}

}  // namespace tarmavox
