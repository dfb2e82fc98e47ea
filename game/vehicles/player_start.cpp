/*
 * The start tile comes from the career and its build code picks one of two headings. A car made
 * here or one already in play goes through the same steps, so nothing of an earlier drive's speed
 * or controls is left.
 */
#include "game/vehicles/player_start.h"

#include "game/engine/camera.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/player_driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/world/city_grids.h"
#include "game/world/roads.h"

namespace tarmavox {

namespace {

// Along the road, for the roads that run from west to east.
int StartHeading(Tile tile) {
    if (!IsOnMap(tile)) return 0;
    int const code = City().BuildMap[tile.x][tile.y];
    // Headings are in tenths of a degree, so 2700 is 270 degrees.
    return code == 30 || code == 31 || code == 33 || code == 68 ? 2700 : 0;
}

}  // namespace

void PlacePlayerAtStart() {
    if (!PlayerVehicle()) CreateNewCar(CarFactory(), PlayerDriverFactory());
    IVehicle* const car = PlayerVehicle();
    if (!car) return;

    Tile const start = Above().career->StartTile();
    // Before the move, while the car's position still belongs to the cell that it leaves.
    car->UnlinkFromCell();
    PlaceVehicleOnTile(*car, start);
    car->heading = StartHeading(start);
    car->speed = 0;
    car->restart = true;
    car->GetDriver()->steering = 0;
    car->GetDriver()->throttle = 0;
    GameCamera().SetVehicle(dynamic_cast<CameraVehicle*>(car));
}

void PlaceVehicleOnTile(IVehicle& vehicle, Tile tile) {
    GroundPoint const centre = TileCentre(tile);
    vehicle.SetPosition({centre.x, GetSurfaceHeightAt(centre.x, Fixed(), centre.z), centre.z});
}

}  // namespace tarmavox
