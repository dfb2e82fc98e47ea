// Measures how well the chase camera shows the car: drives through every city as a beginner would, comes to
// rest beside houses, dies there, and backs out of streets. The drives are the same each time.
//   camera_survey [FOLDER]
// With a folder it leaves the worst pictures there, named after what is wrong with them.
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <string>

#include "game/base/directories.h"
#include "game/engine/ground_grid.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_import.h"
#include "game/world/land/solid.h"
#include "platform/keys.h"
#include "tests/by_hand/camera_survey/beginner.h"
#include "tests/by_hand/camera_survey/witness.h"
#include "tests/by_hand/city_flight/calm_surroundings.h"

namespace {

using namespace tarmavox;

constexpr char const* kCities[] = {"zezediza",  "portantenna", "upperstatic", "sliproad",
                                   "mowerdale", "fivebars",    "islareplay"};
constexpr int kDrives = 9, kDriveSteps = 600;  // half an hour in all cities
constexpr int kRests = 143, kRestsPerWreck = 7, kOrbitSteps = 240;
constexpr int kStreets = 40, kSwingSteps = 20;
constexpr int kLookEvery = 4;  // steps between two pictures of a drive
constexpr int kTunnelMouths[] = {63, 64, 65, 66}, kInward[] = {2700, 0, 900, 1800};
constexpr double kHidden = 0.1;

enum Fault { kUnseen, kInCar, kInHouse, kBesideTunnel, kLeap, kWhip, kFaults };
constexpr char const* kFaultNames[] = {"car not visible",
                                       "camera inside the car",
                                       "camera in a house or hill",
                                       "camera outside the car's tunnel",
                                       "leaps",
                                       "whips"};

struct Column {
    int pictures = 0, steps = 0;
    std::array<int, kFaults> faults{};
    int longestUnseen = 0;  // steps

    void Add(Column const& other) {
        pictures += other.pictures, steps += other.steps;
        longestUnseen = std::max(longestUnseen, other.longestUnseen);
        for (int i = 0; i < kFaults; ++i) faults[i] += other.faults[i];
    }
};
enum Stage { kDriving, kAtRest, kInReverse, kWreck, kStages };
constexpr char const* kStageNames[] = {"driving", "at rest", "in reverse", "of a wreck"};
constexpr int kViews = 3;
using Table = std::array<std::array<Column, kViews>, kStages>;

double AngleBetween(Vector3 a, Vector3 b) {
    FixedNormalize(a);
    FixedNormalize(b);
    return std::acos(std::clamp(Dot(a, b).ToDouble(), -1.0, 1.0));
}

class Survey {
public:
    Survey(std::string city, Table& table, std::string folder)
        : city_(std::move(city)), table_(table), folder_(std::move(folder)) {
        witness_.Enter(*LoadCity(GetPath(DirCities, city_ + ".pvx")));
        SetGroundGridSize(25);
        SetViewDistance(ViewDistanceOfGround());
        for (int view = 0; view < kViews; ++view) {
            cameras_[view]->SetSurroundings(&surroundings_);
            cameras_[view]->SetVehicle(&beginner_.Car());
            cameras_[view]->SetView(view + 1);
        }
    }

    void DriveAround() {
        for (int drive = 0; drive < kDrives; ++drive) {
            Tile const place{16 + 48 * (drive % 3), 16 + 48 * (drive / 3)};
            auto const tunnel = FindNextTileOfType(kTunnelMouths[drive % 4], {place.x, place.y / 2});
            bool const throughTunnel = drive % 3 == 0 && tunnel;
            Begin(throughTunnel ? *tunnel : *FindNearestRoadTile(place), kInward[drive % 4], drive + 1);
            unseen_ = {};
            for (int step = 0; step < kDriveSteps; ++step) {
                beginner_.Drive();
                FollowInMotion();
                if (step % kLookEvery == 0) Look(kDriving, kLookEvery);
            }
        }
    }

    // With the nose, the side or the tail at a house, as hard as the car drives against it.
    void RestBesideHouses() {
        ClassicRandom random;
        random.Seed(1);
        for (int rest = 0; rest < kRests; ++rest) {
            Tile tile, house;
            do {
                tile = {random.Next() % kCitySide, random.Next() % kCitySide};
                house = tile + std::array<Tile, 4>{{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}}[random.Next() % 4];
            } while (!IsOnMap(house) || !IsBuilding(CodeAt(house)) || IsBuilding(CodeAt(tile)) ||
                     IsWaterTile(tile));
            int const toHouse = house.x > tile.x   ? 900
                                : house.x < tile.x ? 2700
                                : house.y > tile.y ? 1800
                                                   : 0;
            Begin(tile, toHouse + random.Next() % 1200 - 600, rest + 1);
            for (int step = 0; step < 40; ++step) beginner_.Hold({platform::kKeyUp}), Follow();
            if (rest % 3 == 0)
                beginner_.Car().heading = (beginner_.Car().heading + random.Next() % 3600) % 3600;
            for (int step = 0; step < 100; ++step) beginner_.Hold({platform::kKeyDown}), Follow();
            Look(kAtRest, 0);
            if (rest % kRestsPerWreck == 0) Die();
        }
    }

    // Between houses, backwards and forward again: the camera swings around the car each time.
    void ReverseInStreets() {
        ClassicRandom random;
        random.Seed(1);
        for (int street = 0; street < kStreets; ++street) {
            Tile tile;
            do {
                tile = {1 + random.Next() % (kCitySide - 2), random.Next() % kCitySide};
            } while (!IsStreet(CodeAt(tile)) || !IsBuilding(CodeAt(tile + Tile{1, 0})) ||
                     !IsBuilding(CodeAt(tile + Tile{-1, 0})));
            Begin(tile, street % 2 * 1800, street + 1);
            unseen_ = {};
            for (int step = 0; step < 4 * kSwingSteps; ++step) {
                if (step % (2 * kSwingSteps) == 0) beginner_.Car().SelectGear();
                beginner_.Hold({step / kSwingSteps % 2 == 0 ? platform::kKeyUp : platform::kKeyDown});
                Follow();
                if (step % kLookEvery == 0) Look(kInReverse, kLookEvery);
            }
        }
    }

private:
    // Every view shows a wreck alike.
    void Die() {
        beginner_.Car().life = Life::kDying;
        for (int step = 0; step < kOrbitSteps; ++step) {
            beginner_.Hold({});
            Follow();
            if (step % kLookEvery == 0) Look(kWreck, 0);
        }
    }

    static bool IsWaterTile(Tile tile) { return City().TerrainMap[tile.x][tile.y] >= 16; }

    void Begin(Tile tile, int heading, int seed) {
        GroundPoint const centre = TileCentre(tile);
        beginner_.Begin({centre.x, GetSurfaceHeightAt(centre.x, Fixed(), centre.z), centre.z}, heading % 3600,
                        seed);
        beginner_.Hold({});
        for (int step = 0; step < 100; ++step) Follow();
    }

    void Follow() {
        for (CTarmavoxCamera* const camera : cameras_) camera->Update();
    }

    void FollowInMotion() {
        for (int view = 0; view < kViews; ++view) {
            CTarmavoxCamera& camera = *cameras_[view];
            Column& column = table_[kDriving][view];
            Vector3 const before = fromCar_[view];
            camera.Update();
            Vector3 const now = fromCar_[view] = camera.GetPosition() - beginner_.Car().Position();
            if (before == Vector3()) continue;
            ++column.steps;
            if (FixedDistance(now, before) > FixedLength(before) / 3) Note(kDriving, view, kLeap);
            if (AngleBetween(now, before) > M_PI / 6) Note(kDriving, view, kWhip);
        }
    }

    void Look(Stage stage, int steps) {
        CCar& car = beginner_.Car();
        for (int view = 0; view < (stage == kWreck ? 1 : kViews); ++view) {
            Column& column = table_[stage][view];
            Vector3 const eye = cameras_[view]->GetPosition();
            ++column.pictures;
            bool const unseen = witness_.VisibleShare(car, *cameras_[view]) < kHidden;
            unseen_[view] = unseen ? unseen_[view] + steps : 0;
            column.longestUnseen = std::max(column.longestUnseen, unseen_[view]);
            bool const carInTunnel = IsUnderOverpass(car.Position() + Vector3{{}, 2_fx, {}}, Fixed());
            if (unseen) Note(stage, view, kUnseen);
            if (IsInCar(car, eye)) Note(stage, view, kInCar);
            if (IsInGround(eye) && carInTunnel)
                Note(stage, view, kBesideTunnel);
            else if (IsInGround(eye) || IsInHouse(eye))
                Note(stage, view, kInHouse);
        }
    }

    // Every so many of a kind leave a picture.
    void Note(Stage stage, int view, Fault fault) {
        int const count = table_[stage][view].faults[fault]++;
        if (folder_.empty() || count % 10 != 0) return;
        CCar& car = beginner_.Car();
        witness_.VisibleShare(car, *cameras_[view]);
        Tile const tile = car.GetTile();
        char name[200];
        std::snprintf(name, sizeof name, "%s/%s_%s_view%d_%s_%03d_at_%d_%d_%d.ppm", folder_.c_str(),
                      kFaultNames[fault], kStageNames[stage], view + 1, city_.c_str(), count, tile.x, tile.y,
                      car.heading);
        std::ranges::replace(name, ' ', '_');
        witness_.WritePicture(name);
    }

    std::string city_;
    Table& table_;
    std::string folder_;
    Witness witness_;  // first: it loads the models
    Beginner beginner_;
    CalmSurroundings surroundings_;
    CTarmavoxCamera middle_, far_;
    std::array<CTarmavoxCamera*, kViews> const cameras_{&GameCamera(), &middle_, &far_};
    std::array<Vector3, kViews> fromCar_{};
    std::array<int, kViews> unseen_{};
};

void Print(Table const& table) {
    std::printf("%-45s %9s %9s %9s\n", "chase view", "near", "middle", "far");
    for (int stage = 0; stage < kStages; ++stage) {
        auto const& row = table[stage];
        for (int fault = 0; fault < kFaults; ++fault) {
            bool const perStep = fault == kLeap || fault == kWhip;
            if (perStep && stage != kDriving) continue;
            std::printf("%-45s", (std::string(kFaultNames[fault]) + ", " + kStageNames[stage]).c_str());
            for (Column const& column : row) {
                int const chances = perStep ? column.steps : column.pictures;
                if (chances != 0) std::printf(" %7.2f %%", 100.0 * column.faults[fault] / chances);
            }
            std::puts("");
        }
    }
    for (Stage const stage : {kDriving, kInReverse}) {
        std::printf("%-45s", (std::string("longest time without the car, ") + kStageNames[stage]).c_str());
        for (Column const& column : table[stage]) std::printf(" %7.1f s", column.longestUnseen / 20.0);
        std::puts("");
    }
}

}  // namespace

int main(int count, char** words) {
    std::string const folder = count > 1 ? words[1] : "";
    // The game's world exists once in a program, so every city has one of its own.
    constexpr int kCityCount = std::size(kCities);
    auto* const tables = static_cast<Table*>(
        mmap(nullptr, kCityCount * sizeof(Table), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    for (int city = 0; city < kCityCount; ++city) {
        if (fork() != 0) continue;
        static Survey survey(kCities[city], *new (&tables[city]) Table, folder);
        survey.DriveAround();
        survey.RestBesideHouses();
        survey.ReverseInStreets();
        _exit(0);
    }
    bool whole = true;
    for (int status; wait(&status) > 0;) whole = whole && status == 0;
    Table sum;
    for (int city = 0; city < kCityCount; ++city)
        for (int stage = 0; stage < kStages; ++stage)
            for (int view = 0; view < kViews; ++view) sum[stage][view].Add(tables[city][stage][view]);
    Print(sum);
    return whole ? 0 : 1;
}
