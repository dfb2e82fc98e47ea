// A town of nine junctions for the city's own vehicles and fires, and saved games that bring them into it.
#pragma once

#include <gtest/gtest.h>

#include <set>

#include "game/base/random.h"
#include "game/base/step.h"
#include "game/citylife/city_life.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/follow_camera.h"
#include "game/citylife/traffic/traffic.h"
#include "game/formats/tile_codes.h"
#include "game/world/land/terrain.h"
#include "game/world/world_settings.h"
#include "tests/citylife/saved_town.h"
#include "tests/world/test_models.h"

namespace tarmavox {

// Cars of a car's size, each with a lamp and a flashing light; the rest are boxes.
class TownModels {
public:
    TownModels() {
        for (std::uint32_t const id : {122, 125, 126, 298, 299, 300, 284, 285, 286, 287, 288}) {
            Model car = BoxModel(id, 14, 8);
            small_.push_back(CreateObject(car));
            small_.back()->faces[0].polygonType = kLamp;
            small_.back()->faces[1].polygonType = kFlashingLight;
        }
        rest_.emplace();
    }
    static constexpr int kLamp = 11, kFlashingLight = 25;

private:
    std::vector<ObjectPtr> small_;
    std::optional<TestModels> rest_;
};

// In how many of the world's cells an item stands.
inline int CountCellsWith(CellItem const& wanted) {
    int count = 0;
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (FirstTileOf(CellAt({x, y})) != Tile{x, y}) continue;
            for (CellItem const* item = CellAt({x, y}).movers; item; item = item->next)
                count += item == &wanted;
        }
    }
    return count;
}

// The parameter is the activity level.
class SmallTownTest : public testing::TestWithParam<int> {
protected:
    SmallTownTest() {
        CitySettings().activityLevel = GetParam();
        StartCityLife();
        Enter(*SmallTown());
    }
    ~SmallTownTest() override {
        EndCityLife();
        CitySettings() = {};
    }

    // Without its cows and cones.
    static void Enter(CityGrids const& city) {
        ClearCityLife();
        SetCity(city);
        BuildTerrain();
        BuildCellGrid();
        PopulateCity();
        SetViewMode(ViewMode::kCar);
        GameRandom().Seed(7);
    }
    static void Restore(SavedTown const& saved) { RestoreCityLife(*KIFF::FromBytes(saved.ToBytes())); }

    static void Step() {
        UpdateFires();
        UpdateTraffic();
        UpdateProjectiles();
        UpdateEffects();
    }
    static bool RunUntil(double seconds, auto done) {
        for (int steps = 0; steps < seconds * 1000 / kStepMs && !done(); ++steps) Step();
        return done();
    }
    static void Run(double seconds) {
        RunUntil(seconds, [] { return false; });
    }

    template <class Class = AutomobileClass>
    static Class& Car(int index) {
        return static_cast<Class&>(*GetTrafficVehicle(index));
    }
    static bool Shows(AutomobileClass const& car, int polygonType) {
        return !std::ranges::find(car.Item().object->faces, polygonType, &VRFace::polygonType)->IsHidden();
    }

    TownModels models_;
};

}  // namespace tarmavox
