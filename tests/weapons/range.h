// A shooting range without a game around it: a flat city with one road, the player's car and a rival on it,
// and a server that only remembers what is posted.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>

#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/demolition.h"
#include "game/weapons/host/weapon_host.h"
#include "game/weapons/objects/boundary.h"
#include "game/weapons/objects/world_objects.h"
#include "game/weapons/weapon_systems.h"
#include "game/world/cells.h"
#include "game/world/land/terrain.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {

struct RangeServer : QuietServer {
    void PostEvent(ServerEvent const& event) override { events.push_back(event); }
    // Copies the matching events in the order they were posted, so the result stays valid when
    // events is cleared.
    std::vector<ServerEvent> Of(EventKind kind) const {
        std::vector<ServerEvent> found;
        std::ranges::copy_if(events, std::back_inserter(found),
                             [&](auto const& e) { return e.kind == kind; });
        return found;
    }
    std::vector<ServerEvent> events;
};

class Range : public testing::Test {
protected:
    // Two tiles beside the road at 40, and six further along it than the player's car at 44.
    static constexpr Tile kHouse{50, 42};

    // The steps after SetCity take no city and work on the one just set, so they must follow it.
    // The cars come last, when there is ground and a cell grid to put them on.
    Range() {
        Above().server = &server;
        // The catalogue outlives a single test, so it is built by the first one and found by the
        // rest.
        if (!Catalogue().FindFirst(kBodyItem)) Catalogue().BuildCatalog();
        auto city = FlatCity();
        LayRoad(*city, {10, 40}, {80, 40});
        PlaceBuilding(*city, kHouse, 112, 1);
        SetCity(*city);
        BuildTerrain();
        BuildCellGrid();
        InitBuildingStrength();
        player = CreateNewCar(CarFactory(), PlayerDriverFactory());
        rival = CreateNewCar(CarFactory(), ComputerDriverFactory());
        Put(*player, {44, 40});
        Put(*rival, {42, 40});
        // Drops what making and placing the cars may have posted, so a test sees its own events.
        server.events.clear();
    }
    // Weapons are reset while the cars still exist, and the libraries are unloaded after that.
    // Above() must let go of the server, which dies with this fixture.
    ~Range() override {
        ResetWeaponSystems();
        ClearDemolitions();
        DestroyVehicle(rival);
        DestroyVehicle(player);
        UnloadWeaponPlugins();
        Above() = QuietFloors();
    }

    // Unlinks the car while it still stands in its old cell and links it again once it stands in
    // the new one.
    static void Put(IVehicle& car, Tile tile) {
        car.UnlinkFromCell();
        PlaceVehicleOnTile(car, tile);
        car.LinkToCell();
    }
    static int IdOf(IVehicle const* car) { return car->GetDriver()->driverId; }

    TestModels models;
    RangeServer server;
    CWeaponTarmavoxInterface& host = WeaponHost();
    // Both cars belong to the fixture, whose destructor destroys them.
    IVehicle* player;
    IVehicle* rival;
};

}  // namespace tarmavox
