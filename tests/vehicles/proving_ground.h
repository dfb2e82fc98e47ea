// A small world to drive in: flat land, straight roads, a building, a hill, with a car that the test steers.
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <vector>

#include "game/catalogue/item_catalogue.h"
#include "game/engine/models/object.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/stand_ins/stock_car.h"

namespace tarmavox {

// Corners clockwise, seen from outside.
inline void AddFace(Model& model, std::initializer_list<Vector3> corners) {
    ModelFace face;
    for (Vector3 const& corner : corners) {
        face.corners.push_back({static_cast<std::uint16_t>(model.vertices.size()), {}});
        model.vertices.push_back(corner);
    }
    model.faces.push_back(face);
}

// A plate whose height runs from `low` to `high` along x.
inline Model Plate(int id, int halfSide, int low, int high) {
    Model model;
    model.id = id;
    Fixed const s = Fixed::FromInt(halfSide), a = Fixed::FromInt(low), b = Fixed::FromInt(high);
    AddFace(model, {{-s, a, s}, {s, b, s}, {s, b, -s}, {-s, a, -s}});
    model.radius = Fixed::FromInt(halfSide * 3 / 2);
    return model;
}

inline Model Block(int id, int halfSide, int height) {
    Model model = Plate(id, halfSide, height, height);
    Fixed const s = Fixed::FromInt(halfSide), h = Fixed::FromInt(height), o;
    AddFace(model, {{s, h, -s}, {s, h, s}, {s, o, s}, {s, o, -s}});
    AddFace(model, {{-s, h, s}, {-s, h, -s}, {-s, o, -s}, {-s, o, s}});
    AddFace(model, {{s, h, s}, {-s, h, s}, {-s, o, s}, {s, o, s}});
    AddFace(model, {{-s, h, -s}, {s, h, -s}, {s, o, -s}, {-s, o, -s}});
    return model;
}

// Does what the test says, like a driver who never looks.
class TestDriver : public IDriver {
public:
    DriverKind Kind() const override { return kind; }
    void Drive() override { GetVehicle()->Update(); }
    void OnVehicleDestroyed() override {}
    char const* GetName() override { return "Test"; }

    DriverKind kind = DriverKind::kPlayer;
};

// Delivers every event at once, and remembers it.
class TestServer : public QuietServer {
public:
    void PostEvent(ServerEvent const& event) override {
        events.push_back(event);
        if (event.kind == EventKind::kVehicleHit) ReceiveVehicleHit(event);
    }
    IDriver* FindPlayer(int driverId) override {
        for (IDriver* const driver : drivers)
            if (driver->driverId == driverId) return driver;
        return nullptr;
    }
    int Count(EventKind kind) const {
        return static_cast<int>(std::count_if(events.begin(), events.end(),
                                              [&](ServerEvent const& event) { return event.kind == kind; }));
    }

    std::vector<IDriver*> drivers;
    std::vector<ServerEvent> events;
};

class ProvingGround : public testing::Test {
protected:
    static constexpr int kRoadRow = 64;  // a road along x through the middle of the city

    ProvingGround() {
        Above().server = &server;
        if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
        AddModel(Plate(30, 32, 0, 0));
        AddModel(Block(175, 30, 40));
        AddModel(Plate(356, 32, 0, 0));
        auto city = std::make_unique<CityGrids>();
        for (auto& row : city->AltMap) row.fill(4);
        for (int x = 0; x < kCitySide; ++x) city->BuildMap[x][kRoadRow] = 30;
        SetCity(*city);
    }
    ~ProvingGround() override {
        car.reset();
        static QuietServer silence;
        Above().server = &silence;
        SetCity(CityGrids());
        BuildTerrain();
        BuildCellGrid();
    }

    void AddModel(Model const& model) { models.push_back(CreateObject(model)); }
    // To be called when the city is as the test wants it.
    void Build() {
        BuildTerrain();
        BuildCellGrid();
    }
    // Lays deep water across the city and builds it.
    void FloodColumns(int first, int end) {
        for (int x = first; x < end; ++x) {
            City().AltMap[x].fill(2 | 4 << 5);
            City().TerrainMap[x].fill(16);
            City().BitsMap[x].fill(kTileWater);
            City().BuildMap[x].fill(0);
        }
        Build();
    }
    // A sports car with its driver, on the ground in the middle of a tile.
    void PutCar(Tile tile, int heading, int body = 1) {
        car = std::make_unique<CCar>();
        car->SetDriver(&driver);
        driver.SetVehicle(car.get());
        driver.driverId = 7;
        server.drivers = {&driver};
        FitOut(*car, body);
        car->isPlayerCar = true;
        GroundPoint const centre = TileCentre(tile);
        car->heading = heading;
        car->SetPosition({centre.x, GetSurfaceHeightAt(centre.x, centre.z), centre.z});
        car->SetEngineRunning(true);
    }
    void Drive(int steps) {
        for (int i = 0; i < steps; ++i) driver.Drive();
    }
    double X() const { return car->Position().x.ToDouble(); }
    double Y() const { return car->Position().y.ToDouble(); }
    double Z() const { return car->Position().z.ToDouble(); }

    TestServer server;
    TestDriver driver;
    std::unique_ptr<CCar> car;
    std::vector<ObjectPtr> models;
};

}  // namespace tarmavox
