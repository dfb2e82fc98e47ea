// The whole game without a window: its data, its libraries and its step, and a player who holds keys.
#pragma once

#include <cstdlib>

#include "game/app/drive/game_step.h"
#include "game/app/wiring.h"
#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/citylife/city_life.h"
#include "game/citylife/effects/debris.h"
#include "game/engine/camera.h"
#include "game/engine/ground_grid.h"
#include "game/engine/view.h"
#include "game/net/game_server.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/objects/boundary.h"
#include "game/weapons/weapon_systems.h"
#include "game/world/city_world.h"
#include "game/world/land/surface.h"
#include "tests/by_hand/city_flight/flight.h"
#include "tests/stand_ins/quiet_floors.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {

// A test builds this once, enters a city, arms the player, and then holds keys or steps. The
// game's state is global, so only one may live at a time, and the destructor takes down what the
// constructor set up.
class Battlefield {
public:
    struct Dashboard : QuietDashboard {
        void ShowMessageText(int, std::string const& text) override { messages.push_back(text); }
        void SetWeaponIcons(std::vector<std::string> const& files) override { icons = files; }
        std::vector<std::string> messages, icons;
    };

    // The comma sets the data folders before the flight is built from them; members are built
    // before the body runs, so a call there would come too late.
    Battlefield(platform::Path const& data, Hour hour) : flight((SetDataRoots(data, data), hour)) {
        WireGame(dashboard);
        LoadWeaponPlugins(data / "weapons");
        GameServer().InitSession();
        StartCityLife();
        SetGroundGridSize(25);
        SetViewDistance(ViewDistanceOfGround());
        controls_.SetBindings(DefaultDrivingBindings());
        SetPlayerControls(controls_);
        Player().CreateCareer("Kim", GameKind::kSundayDrive);
    }
    ~Battlefield() {
        GameServer().ResetGameState();
        // The car goes before the weapon libraries are unloaded, because its weapons run code that
        // lives in them.
        DestroyVehicle(PlayerVehicle());
        GameServer().HandleMessages();
        UnloadWeaponPlugins();
        EndCityLife();
        // The global hooks outlive this object but its dashboard does not, so they are reset last.
        Above() = QuietFloors();
    }

    // Without cows and hydrants in the line of fire.
    void Enter(CityGrids const& city) {
        // Seeded anew for each city, so that a scene runs the same way every time.
        GameRandom().Seed(3);
        flight.Enter(city);
        AboveCity().CellsBuilt();
        InitDebris();
        Course().Build();
        GameServer().ResetGameState();
        // A test that keeps a pointer to the player's car has to fetch it again after this.
        PlacePlayerAtStart();
        PlayerVehicle()->SetEngineRunning(true);
    }

    // Tiles count from their corner: 40.5 is the middle of tile 40.
    static void Put(IVehicle& car, double tileX, double tileY, int headingTenths) {
        // Tile 20.5, 40.5 becomes x = 1312 - 8192 = -6880 and z = 8192 - 2592 = 5600. Rows count
        // against z, so a car facing north drives toward smaller rows.
        Fixed const x = Fixed::FromDouble(64 * tileX - 8192), z = Fixed::FromDouble(8192 - 64 * tileY);
        // The car leaves the cell of its old place before it moves and enters that of the new
        // place afterwards; otherwise it would stay listed where it no longer is.
        car.UnlinkFromCell();
        car.SetPosition({x, GetSurfaceHeightAt(x, z), z});
        car.heading = headingTenths;
        car.speed = 0;
        car.restart = true;
        car.LinkToCell();
    }

    // The player's only weapon, on so many mounts and fully loaded.
    void Arm(WeaponIdentity const& weapon, int mounts) {
        IVehicle& car = *PlayerVehicle();
        car.RemoveAllWeapons();
        // Room for more mounts than the scenes ask for.
        car.frame.mounts = {6, 4, 4};
        for (int i = 0; i < mounts; ++i) car.AddWeaponById(weapon.id);
        // Filled only after mounting, as each mount raises the limit. The step at the end belongs
        // to the arming, so a test counts its own steps from here.
        Ammo().DebugCommand("ammo full");
        Step();
    }

    void Step(int steps = 1) {
        for (int i = 0; i < steps; ++i) {
            StepGame();
            StepCityLife();
            controls_.EndStep();
        }
    }
    // The key is released after the last step, so two calls in a row are two presses, while one
    // call with more steps is a single long one.
    void Hold(int key, int steps) {
        Keyboard().Press(key);
        controls_.KeyDown(key, Keyboard());
        Step(steps);
        Keyboard().Release(key);
        controls_.KeyUp(key, Keyboard());
    }
    void Fire(int steps) { Hold(platform::kKeySpace, steps); }

    // What the player's camera sees.
    void Look() {
        Matrix4 turn = View().cameraMatrix;
        // The position is handed over by itself, so the matrix keeps only the rotation.
        turn.SetTranslation({});
        flight.Look(Vector3(View().cameraPosition), turn, {PlayerVehicle()->GetModel()->Parts(), true});
    }

    CityFlight flight;
    Dashboard dashboard;

private:
    InputMap controls_;
};

}  // namespace tarmavox
