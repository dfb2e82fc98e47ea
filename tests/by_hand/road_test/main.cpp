// Drives through a city as a player would, and writes a line for each step:
//   road_test CITY BODY X Y HEADING MOVE...
// CITY is a file, BODY the number of a car from 0 to 4, X and Y count tiles, HEADING is in tenths of a
// degree. A MOVE is the keys that are held and a number of steps: `up 40`, `up+right 8`, `down+shift 10`,
// `none 20`; `tab 1` changes the gear, `space 1` fires. `view 2` takes the camera's third view, `mph 60`
// the car to a speed. `film DIR 4` writes every fourth picture from there on.
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <string>
#include <vector>

#include "game/base/step.h"
#include "game/catalogue/item_catalogue.h"
#include "game/engine/camera.h"
#include "game/engine/ground_grid.h"
#include "game/engine/view.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/driver_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/city_import.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
#include "game/world/view/city_view.h"
#include "tests/by_hand/city_flight/calm_surroundings.h"
#include "tests/by_hand/city_flight/flight.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/stand_ins/stock_car.h"

namespace {

using namespace tarmavox;

// A hit reaches the car at once.
class Server : public QuietServer {
public:
    void PostEvent(ServerEvent const& event) override {
        if (event.kind != EventKind::kVehicleHit) return;
        damage += VehicleHit::From(event).damage.amount;
        ReceiveVehicleHit(event);
    }
    IDriver* FindPlayer(int driverId) override {
        return PlayerDriver() && PlayerDriver()->driverId == driverId ? PlayerDriver() : nullptr;
    }
    int damage = 0;
};

class RoadTest {
public:
    RoadTest(int body, double x, double y, int heading) {
        Above().server = &server_;
        Catalogue().BuildCatalog();
        controls_.SetBindings(DefaultDrivingBindings());
        SetPlayerControls(controls_);
        GameCamera().SetSurroundings(&surroundings_);
        CreateNewCar(CarFactory(), PlayerDriverFactory());
        car_ = dynamic_cast<CCar*>(PlayerVehicle());
        FitOut(*car_, body);
        Fixed const east = Fixed::FromDouble(64 * x - 8192), north = Fixed::FromDouble(8192 - 64 * y);
        car_->SetPosition({east, GetSurfaceHeightAt(east, north), north});
        car_->heading = heading;
        car_->restart = true;
        car_->SetEngineRunning(true);
        GameCamera().SetVehicle(car_);
        std::puts(
            "step       x       y  height    over  mph heading pitch  roll wheels state throttle steering "
            "damage  camera: behind above clear");
    }
    void Hold(std::string const& keys, int steps, CityFlight& flight) {
        static constexpr struct {
            char const* name;
            int key;
        } kKeys[] = {{"up", platform::kKeyUp},       {"down", platform::kKeyDown},
                     {"left", platform::kKeyLeft},   {"right", platform::kKeyRight},
                     {"shift", platform::kKeyShift}, {"ctrl", platform::kKeyControl},
                     {"space", platform::kKeySpace}};
        auto const each = [&](auto act) {
            for (auto const& k : kKeys)
                if (keys.find(k.name) != std::string::npos) act(k.key);
        };
        each([&](int key) { Keyboard().Press(key), controls_.KeyDown(key, Keyboard()); });
        if (keys == "tab") car_->SelectGear();
        for (int i = 0; i < steps; ++i) Step(flight);
        each([&](int key) { Keyboard().Release(key), controls_.KeyUp(key, Keyboard()); });
    }
    void SetMph(int mph) { car_->speed = mph, car_->GetDriver()->throttle = mph * 100.0 / car_->topSpeed; }
    void Film(std::string const& folder, int every) { film_ = folder, every_ = every; }

private:
    void Step(CityFlight& flight) {
        PlayerDriver()->Drive();
        controls_.EndStep();
        GameCamera().Update();
        UpdateViewWindow(kStepSeconds);
        auto const matrix = *GameCamera().GetViewMatrix();
        Vector3 const at = car_->Position(), eye = GameCamera().GetPosition();
        char wheels[5] = "----";
        for (int i = 0; i < 4; ++i)
            if (car_->wheels[i].inAir) wheels[i] = '^';
        std::printf("%4d %7.3f %7.3f %7.2f %7.2f %4d %7d %5d %5d   %s %5d %8.1f %8d %6d %15.1f %5.1f %5.1f\n",
                    step_, (at.x.ToDouble() + 8192) / 64, (8192 - at.z.ToDouble()) / 64, at.y.ToDouble(),
                    (at.y - GetTerrainHeight(at.x, at.z)).ToDouble(), car_->speed, car_->heading, car_->pitch,
                    car_->roll, wheels, VehicleState{car_->surface, car_->life}.Number(),
                    car_->GetDriver()->throttle, car_->GetDriver()->steering, server_.damage,
                    FixedDistance({at.x, {}, at.z}, {eye.x, {}, eye.z}).ToDouble(), (eye.y - at.y).ToDouble(),
                    (eye.y - GetSurfaceTopAt(eye.x, eye.z)).ToDouble());
        if (every_ > 0 && step_ % every_ == 0) {
            flight.Look(eye, matrix, {car_->GetModel()->Parts(), true});
            char name[16];
            std::snprintf(name, sizeof name, "%04d.ppm", step_);
            flight.WritePicture(std::filesystem::path(film_) / name);
        }
        ++step_;
    }

    Server server_;
    CalmSurroundings surroundings_;
    InputMap controls_;
    CCar* car_ = nullptr;
    int step_ = 0, every_ = 0;
    std::string film_;
};

}  // namespace

int main(int count, char** words) {
    auto const city = count > 5 ? LoadCity(words[1]) : nullptr;
    if (!city) return std::puts("road_test CITY BODY X Y HEADING MOVE..."), 2;
    CityFlight flight(Hour::kDay);
    flight.Enter(*city);
    SetGroundGridSize(25);
    SetViewDistance(ViewDistanceOfGround());
    static RoadTest test(std::atoi(words[2]), std::atof(words[3]), std::atof(words[4]), std::atoi(words[5]));
    for (int i = 6; i + 1 < count; i += 2) {
        std::string const what = words[i];
        if (what == "view") {
            GameCamera().SetView(std::atoi(words[i + 1]));
            GameCamera().Settle();
        } else if (what == "mph") {
            test.SetMph(std::atoi(words[i + 1]));
        } else if (what == "film" && i + 2 < count) {
            test.Film(words[i + 1], std::atoi(words[i + 2]));
            ++i;
        } else {
            test.Hold(what, std::atoi(words[i + 1]), flight);
        }
    }
    std::fflush(stdout), std::_Exit(0);
}
