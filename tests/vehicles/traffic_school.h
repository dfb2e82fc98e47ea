// Computer drivers let loose in a city, with ears for all that they tell the floors above.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/catalogue/item_catalogue.h"
#include "game/events/world_clock.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/vehicles/drivers/player_start.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/vehicles/strategies/police.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/course/course.h"
#include "game/world/course/course_host.h"
#include "game/world/land/terrain.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/stand_ins/quiet_world.h"

namespace tarmavox {

// A step is a twentieth of a second, so a quarter of an hour is 15 * 60 * 20 = 18000 steps.
inline constexpr int kStepsPerSecond = 20, kQuarterHour = 15 * 60 * kStepsPerSecond;

class TrafficSchool {
protected:
    struct Server : QuietServer {
        // Hits are only queued here; Drive delivers them at the start of the next step.
        void PostEvent(ServerEvent const& event) override { events.push_back(event); }
        IDriver* FindPlayer(int) override { return nullptr; }
        bool PickRandomTarget(Tile& target) override {
            auto const tile = Course().PickRandomRoadTile();
            // Without a road tile the target keeps its old value and the caller gets false.
            target = tile.value_or(target);
            return tile.has_value();
        }
        bool PickAITarget(Tile& target) override { return PickRandomTarget(target); }
        void ReportScenarioEvent(ScenarioReport const& report) override { reports.push_back(report.kind); }

        std::vector<ServerEvent> events;
        std::vector<int> reports;
    } server;

    struct Weapons : QuietWeaponHost {
        void FireComputerWeapon(ComputerShot const& shot) override { shots.push_back(shot); }
        void DemolishBuildingAt(Tile tile) override { demolished.push_back(tile); }
        // The comparison becomes a count of 1 for the mined tile and 0 for others; at -1, -1 no
        // tile of the city is mined.
        int CountWeaponObjects(Tile tile) const override { return tile == mined; }

        std::vector<ComputerShot> shots;
        std::vector<Tile> demolished;
        Tile mined{-1, -1};
    } weapons;

    struct Dashboard : QuietDashboard {
        void ShowMessageText(int, std::string const& text) override { messages.push_back(text); }
        std::vector<std::string> messages;
    } dashboard;

    struct RaceTrack : QuietCourseHost {
        std::vector<Tile> Checkpoints() const override { return checkpoints; }
        int LapCount() const override { return 2; }
        std::vector<Tile> checkpoints;
    } track;

    TrafficSchool() : before_(Above()) {
        Above().server = &server;
        Above().weapons = &weapons;
        Above().dashboard = &dashboard;
        SetCourseHost(&track);
        if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
        // The same seed for each test makes its random choices repeatable.
        GameRandom().Seed(7);
        ResetPoliceChase();
    }
    ~TrafficSchool() {
        DestroyComputerCars();
        // Takes the first car again and again, because the list shrinks with each one destroyed.
        while (!PlayerDriverFactory().Live().empty())
            DestroyVehicle(PlayerDriverFactory().Live().front()->GetVehicle());
        Course().RemoveAllPickups();
        SetCourseHost(&quietCourseHost);
        Above() = before_;
    }

    // The models must be there already.
    void Enter(CityGrids const& city) {
        // Terrain, cells and course are derived from the grids, so the city is set first.
        SetCity(city);
        BuildTerrain();
        BuildCellGrid();
        Course().Build();
        // These are 320 full steps, and computer cars already there would drive through them, so
        // Put comes after Enter.
        Drive(16 * kStepsPerSecond);  // the police have forgotten the last test
    }
    CAIDriver& Put(StrategyType type, Tile tile, int skill = 1) {
        IVehicle& car = *CreateNewCar(CarFactory(), ComputerDriverFactory());
        // The cast holds because the driver has just come from ComputerDriverFactory.
        auto& driver = static_cast<CAIDriver&>(*car.GetDriver());
        driver.SetStrategy(type);
        driver.SetTargetTile(tile);
        driver.SetSkillLevel(skill);
        driver.SetStrategySpeeds(40, 70);
        driver.SetRespawns(true);
        PlaceVehicleOnTile(car, tile);
        return driver;
    }
    IVehicle& PutPlayer(Tile tile) {
        IVehicle& car = *CreateNewCar(CarFactory(), PlayerDriverFactory());
        PlaceVehicleOnTile(car, tile);
        return car;
    }
    // Every computer driver drives; the player's car stays as the test leaves it.
    template <typename Watch>
    void Drive(int steps, Watch watch) {
        for (int step = 0; step < steps; ++step) {
            StepWorldClock();
            // The queue is emptied before the hits are dealt with: an event posted meanwhile waits
            // for the next step and cannot disturb this loop.
            for (ServerEvent const& event : std::exchange(server.events, {}))
                if (event.kind == EventKind::kVehicleHit) ReceiveVehicleHit(event);
            for (IDriver* const driver : VehicleRegistry()) {
                if (driver->Kind() != DriverKind::kComputer) continue;
                driver->Drive();
                if (driver->GetVehicle()->removeRequested) DestroyVehicle(driver->GetVehicle());
            }
            // Collisions come after all computer cars have moved, and include the player's car.
            for (IDriver* const driver : VehicleRegistry()) driver->GetVehicle()->Collide();
            // The watcher sees each step when it is complete, with the events of this step still
            // in the queue.
            watch();
        }
    }
    void Drive(int steps) {
        Drive(steps, [] {});
    }

private:
    UpperFloors before_;
};

}  // namespace tarmavox
