/*
 * Sets up a whole running city for a scene, steps it in a fixed order and draws it. The
 * constructor connects the game's global hooks, camera and controls to objects held in the
 * backstage, and the destructor disconnects them before those objects go. Entering a city clears
 * the old life, seeds chance again and populates the new grids, so it must come before placing a
 * car or camera. Each step then moves car, debris, camera, listener and city life in turn. Pixel
 * counts compare two drawings of the software picture.
 */
#include "tests/city_scenes/stage.h"

#include <cstdlib>
#include <fstream>
#include <set>
#include <utility>

#include "game/base/directories.h"
#include "game/catalogue/item_catalogue.h"
#include "game/citylife/city_life.h"
#include "game/citylife/city_life_link.h"
#include "game/citylife/effects/debris.h"
#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/fireworks.h"
#include "game/citylife/follow_camera.h"
#include "game/engine/camera.h"
#include "game/engine/light_points.h"
#include "game/engine/view.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/parts/damage_events.h"
#include "game/world/cells.h"
#include "game/world/city_import.h"
#include "game/world/land/solid.h"
#include "game/world/land/terrain.h"
#include "game/world/world_settings.h"
#include "platform/sound/sound.h"
#include "platform/window.h"
#include "tests/platform/virtual_display.h"
#include "tests/stand_ins/quiet_floors.h"
#include "tests/stand_ins/stock_car.h"

namespace tarmavox {
namespace {

// Finds the word anywhere in the variable, so "night,opengl" turns on both looks. An unset
// variable turns on none.
bool LooksLike(char const* word) {
    char const* const look = std::getenv("SCENE_LOOK");
    return look && std::string_view(look).find(word) != std::string_view::npos;
}

struct Server : QuietServer {
    // A hit is delivered at once, within the call that posts it, as there is no network between.
    void PostEvent(ServerEvent const& event) override {
        if (event.kind == EventKind::kVehicleHit) ReceiveVehicleHit(event);
    }
    IDriver* FindPlayer(int id) override {
        return PlayerDriver() && PlayerDriver()->driverId == id ? PlayerDriver() : nullptr;
    }
    bool IsSinglePlayerGame() const override { return single; }
    bool single = true;
};

struct Weapons : QuietWeaponHost {
    void ThrowDebris(Vector3 const& position, Vector3 const& direction, int count, int speed) override {
        BurstDebrisAlong(position, direction, count, speed);
    }
    void PostExplosion(Vector3 const& position, int size, int, int) override {
        SpawnExplosion(position, size);
    }
};

struct Surroundings : CameraSurroundings {
    Fixed FreeSight(Vector3 const& from, Vector3 const& to, Fixed clearing) const override {
        // The qualified name reaches the free function; without it the member of the same name
        // would be found instead. The same holds in GetNearbyExplosion.
        return tarmavox::FreeSight(from, to, clearing);
    }
    bool IsInLand(Vector3 const& point) const override { return !OpenSpaceInLand(point).Holds(point.y); }
    std::optional<Fixed> GetNearbyExplosion() const override {
        auto const nearest = tarmavox::GetNearbyExplosion();
        return nearest ? std::optional(nearest->distance) : std::nullopt;
    }
    void CockpitVisible(bool) override {}
};

// Several tiles may share one cell, so the set lets each cell be visited once. Without it
// CountMovers would count a shared chain once per tile. Cells without movers are left out.
template <class Visit>
void ForEachCell(Visit visit) {
    std::set<CityCell*> seen;
    for (int x = 0; x < kWorldSide; ++x)
        for (int y = 0; y < kWorldSide; ++y)
            if (CityCell& cell = CellAt({x, y}); cell.movers && seen.insert(&cell).second) visit(cell);
}

}  // namespace

// Members are destroyed from the last to the first, so the flight goes before the window whose
// hardware it draws with.
struct Stage::Backstage {
    std::unique_ptr<platform::Window> window;
    std::optional<CityFlight> flight;
    Server server;
    Weapons weapons;
    CityLifeLink cityLife;
    Surroundings surroundings;
    InputMap controls;
    std::uint32_t steps = 0;
};

Stage::Stage() : backstage_(std::make_unique<Backstage>()) {
    Backstage& b = *backstage_;
    SetDataRoots(GAME_DATA, GAME_DATA);
    // The window has to exist before the flight, which is given its hardware. Without a window the
    // flight gets null and draws in software.
    if (LooksLike("opengl") && platform::VirtualDisplay::Get().IsOpen())
        b.window = std::make_unique<platform::Window>("Scene", 640, 480, false);
    b.flight.emplace(LooksLike("night") ? Hour::kNight : Hour::kDay,
                     b.window ? b.window->Hardware() : nullptr);
    InitGameSound();
    // Sound is rendered on request into a buffer, which lets a test measure it.
    platform::OpenSoundIntoMemory();
    // These hooks are plain pointers into the backstage, so the destructor must replace them
    // before the backstage is freed.
    tarmavox::Above().server = &b.server;
    tarmavox::Above().weapons = &b.weapons;
    tarmavox::Above().cityLife = &b.cityLife;
    GameCamera().SetSurroundings(&b.surroundings);
    SetPlayerControls(b.controls);
    // The catalogue outlives a stage, so only the first scene of a run builds it.
    if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
    GameRandom().Seed(1);
    StartCityLife();
}

Stage::~Stage() {
    // The car goes first, while the server, weapons and city life it may call on are still
    // connected.
    DestroyVehicle(car);
    SetFireworksShow(false);
    EndCityLife();
    StopAllSounds();
    platform::CloseSoundDevice();
    GameCamera().SetSurroundings(nullptr);
    // The backstage is freed only after this body ends, so no global points to it by then. The
    // settings are put back as well, or one scene's would reach the next.
    tarmavox::Above() = QuietFloors();
    CitySettings() = {};
}

void Stage::Enter(CityGrids const& city) {
    ClearCityLife();
    backstage_->flight->Enter(city);
    // Seeds again because the constructor's start and any earlier city may have drawn numbers. The
    // population thus doesn't depend on what ran before.
    GameRandom().Seed(1);
    ResetDebris();
    PopulateCity();
    // Above reads the ground height, so the camera can be placed only once the new city is in.
    PutCamera(Above({64, 64}, 20), Above({64, 60}, 20));
    Draw();  // gives the view its frustum
}

void Stage::EnterShippedCity(std::string const& name) {
    Enter(*LoadCity(GetPath(DirCities, name + ".pvx")));
}

void Stage::SetSinglePlayer(bool single) {
    backstage_->server.single = single;
}

CCar& Stage::PutCar(Vector3 const& place, int headingTenths) {
    constexpr int kSportsCar = 1;
    // Only the first call creates a car. Later calls fit out and move the same one, so references
    // from earlier calls stay good.
    if (!car) CreateNewCar(CarFactory(), PlayerDriverFactory());
    car = dynamic_cast<CCar*>(PlayerVehicle());
    FitOut(*car, kSportsCar);
    car->SetPosition(place);
    // Tenths of a degree: 900 is a quarter turn.
    car->heading = headingTenths;
    car->restart = true;
    car->SetEngineRunning(true);
    PlayerDriver()->Drive();
    GameCamera().SetVehicle(car);
    GameCamera().SetView(1);
    // Comes last, since the follow camera starts afresh from the car's place, heading and chosen
    // view.
    ResetFollowCamera();
    return *car;
}

void Stage::PutCamera(Vector3 const& eye, Vector3 const& target) {
    // Eye and target must differ, as a direction without length can't be normalized.
    Vector3 direction = target - eye;
    FixedNormalize(direction);
    // The transpose of a rotation is its inverse, so this turns world directions into the
    // camera's; the move by -eye then brings the eye to the origin.
    SetCamera(eye, MatrixCopyMoveLocal(MatrixTranspose(FixedMatrixFromDirection(direction)), -eye));
}

void Stage::Step(int count) {
    for (int step = 0; step < count; ++step) {
        // The count runs on across calls and cities, so light time never goes back within a stage.
        SetLightTime({++backstage_->steps, CitySettings().night});
        if (car) PlayerDriver()->Drive(), car->Collide();
        UpdateDebris();
        // The camera follows after the car has moved, and the listener takes the camera's new
        // place. Swapping these would leave view and hearing a step behind.
        if (car) UpdateFollowCamera();
        SetListener({View().cameraPosition, View().cameraMatrix, View().cameraPosition});
        StepCityLife();
    }
}

void Stage::Draw() {
    Matrix4 turn = View().cameraMatrix;
    // The eye is passed on its own, so the matrix may hold only the turn.
    turn.SetTranslation({});
    Vector3 const eye = View().cameraPosition;
    backstage_->flight->Look(eye, turn, {car ? car->GetModel()->Parts() : nullptr, true});
}

void Stage::Photograph(std::string const& name) {
    char const* const folder = std::getenv("SCENE_PICTURES");
    // Returns before drawing, so a run without pictures pays nothing for these calls.
    if (!folder) return;
    Draw();
    std::filesystem::path const file = std::filesystem::path(folder) / name;
    if (backstage_->window)
        platform::VirtualDisplay::Get().Photograph(file.string() + ".xwd");
    else
        backstage_->flight->WritePicture(file.string() + ".ppm");
}

void Stage::Photograph(std::string const& name, Vector3 const& eye, Vector3 const& target) {
    // Puts the camera back afterwards, so a picture from elsewhere doesn't disturb the steps that
    // follow.
    ViewState const view = View();
    PutCamera(eye, target);
    Photograph(name);
    SetCamera(view.cameraPosition, view.cameraMatrix);
}

int Stage::CountPixelsOfMovers() {
    std::vector<std::pair<CityCell*, CellItem*>> chains;
    // Takes the movers out of their cells for the first drawing and hangs them back for the
    // second. Nothing may step in between, because the chains are held only here. Afterwards the
    // cells are as they were.
    ForEachCell([&](CityCell& cell) { chains.push_back({&cell, std::exchange(cell.movers, nullptr)}); });
    return CountPixelsChangedBy([&] {
        for (auto const& [cell, chain] : chains) cell->movers = chain;
    });
}

int Stage::CountPixelsChangedBy(std::function<void()> const& change) {
    platform::Surface const& picture = backstage_->flight->Picture();
    Draw();
    // The second drawing overwrites the same picture, so the first is copied out row by row. Pixel
    // 641 of the copy is column 1 of row 1.
    std::vector<std::uint8_t> bare;
    for (int row = 0; row < 480; ++row) bare.insert(bare.end(), picture.Row(row), picture.Row(row) + 640);
    change();
    Draw();
    int different = 0;
    for (int pixel = 0; pixel < 640 * 480; ++pixel)
        different += picture.Row(pixel / 640)[pixel % 640] != bare[pixel];
    return different;
}

int Stage::CountMovers() {
    int count = 0;
    ForEachCell([&](CityCell const& cell) {
        for (CellItem const* item = cell.movers; item; item = item->next) ++count;
    });
    return count;
}

Vector3 Stage::Above(Tile tile, int height) {
    // Takes the top of whatever surface is at the centre, so the result depends on the city
    // entered.
    auto const [x, z] = TileCentre(tile);
    return {x, GetSurfaceTopAt(x, z) + Fixed::FromInt(height), z};
}

}  // namespace tarmavox
