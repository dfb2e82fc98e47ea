// Measures how well the chase camera shows the car and the way ahead: drives through every city as a beginner
// would, on its roads and through its woods, comes to rest beside houses, dies there, and backs out of
// streets. The drives are the same each time. Behind the figures of all cities stands the worst of any.
//   camera_survey [FOLDER]
// With a folder it leaves the worst pictures there, named after what is wrong with them.
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <ranges>
#include <span>
#include <string>

#include "game/base/directories.h"
#include "game/engine/ground_grid.h"
#include "game/engine/view.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_import.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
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
constexpr int kWalks = 24, kWalkSteps = 160;  // through thin woods and dense ones
constexpr int kSlopes = 60, kSlopeSteps = 60;
constexpr int kTipSteps = 2, kCrestSteps = 40;
constexpr double kTip = 6 * M_PI / 180;
constexpr double kSudden = 0.1;                                // change of pace, as a share of the distance
double const kHorizonTilt = std::atan(0.75 / std::sqrt(3.0));  // half the height of a picture 60 degrees wide

enum Fault {
    kUnseen,
    kInCar,
    kInHouse,
    kBesideTunnel,
    kNoHorizon,
    kLeap,
    kLunge,
    kJolt,
    kWhip,
    kTips,
    kFaults
};
constexpr char const* kFaultNames[] = {"car not visible",
                                       "camera inside the car",
                                       "camera in a house or hill",
                                       "camera outside the car's tunnel",
                                       "no horizon",
                                       "leaps",
                                       "lunges at the car",
                                       "jolts",
                                       "whips",
                                       "tips at a crest"};

struct Column {
    int pictures = 0, steps = 0, crests = 0;
    std::array<int, kFaults> faults{};
    int longestUnseen = 0;  // steps
    double distances = 0;   // of each step

    void Add(Column const& other) {
        distances += other.distances;
        pictures += other.pictures, steps += other.steps, crests += other.crests;
        longestUnseen = std::max(longestUnseen, other.longestUnseen);
        for (int i = 0; i < kFaults; ++i) faults[i] += other.faults[i];
    }
    int Chances(int fault) const { return fault < kNoHorizon ? pictures : fault < kTips ? steps : crests; }
    double Share(int fault) const { return Chances(fault) ? 100.0 * faults[fault] / Chances(fault) : 0; }
};
enum Stage { kDriving, kDownhill, kThinWoods, kDenseWoods, kAtRest, kInReverse, kWreck, kStages };
constexpr char const* kStageNames[] = {"driving", "downhill",   "in thin woods", "in dense woods",
                                       "at rest", "in reverse", "of a wreck"};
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
                FollowInMotion(kDriving);
                if (step % kLookEvery == 0) Look(kDriving, kLookEvery);
            }
        }
    }

    // From the level street above a slope straight down.
    void DriveDownhill() {
        ClassicRandom random;
        random.Seed(1);
        for (int slope = 0; slope < kSlopes; ++slope) {
            constexpr int kSlopedStreets = 31;
            Tile const from{random.Next() % kCitySide, random.Next() % kCitySide};
            auto const tile = FindNextTileOfType(kSlopedStreets + slope % 4, from);
            if (!tile) continue;
            constexpr Tile kWays[]{{0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // by heading
            int const way = std::ranges::max(std::views::iota(0, 4), {}, [&](int number) {
                GroundPoint const before = TileCentre(*tile + kWays[(number + 2) % 4]);
                return GetTerrainHeight(before.x, before.z);
            });
            Tile const back = kWays[(way + 2) % 4], start = *tile + back + back;
            if (!IsStreet(CodeAt(start)) || !IsStreet(CodeAt(*tile + back))) continue;
            Begin(start, way * 900, slope + 1);
            beginner_.Car().speed = 25 + random.Next() % 30;
            unseen_ = {};
            for (int step = 0; step < kSlopeSteps; ++step) {
                beginner_.Car().speed < 50 ? beginner_.Hold({platform::kKeyUp}) : beginner_.Hold({});
                FollowInMotion(kDownhill);
                if (step % kLookEvery == 0) Look(kDownhill, kLookEvery);
            }
        }
    }

    // Straight on, with a turn now and then.
    void DriveThroughWoods() {
        ClassicRandom random;
        random.Seed(1);
        for (int walk = 0; walk < kWalks; ++walk) {
            constexpr int kThinnest = 6, kDense = 9, kDensest = 12;
            bool const dense = walk % 2 != 0;
            int const code = dense ? kDense + random.Next() % (kDensest + 1 - kDense)
                                   : kThinnest + random.Next() % (kDense - kThinnest);
            auto const wood =
                FindNextTileOfType(code, {random.Next() % kCitySide, random.Next() % kCitySide});
            if (!wood) continue;
            Begin(*wood, random.Next() % 3600, walk + 1);
            unseen_ = {};
            int turn = 0;
            for (int step = 0; step < kWalkSteps; ++step) {
                if (step % 20 == 0) turn = random.Next() % 6;
                beginner_.Hold({platform::kKeyUp, turn == 0   ? platform::kKeyLeft
                                                  : turn == 1 ? platform::kKeyRight
                                                              : platform::kKeyUp});
                int const here = CodeAt(beginner_.Car().GetTile());
                Stage const stage = here < kDense ? kThinWoods : kDenseWoods;
                bool const counts = IsBetween(here, kThinnest, kDensest);
                counts ? FollowInMotion(stage) : Follow();
                if (counts && step % kLookEvery == 0) Look(stage, kLookEvery);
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
        beginner_.Begin({centre.x, GetSurfaceHeightAt(centre.x, centre.z), centre.z}, heading % 3600, seed);
        beginner_.Hold({});
        for (int step = 0; step < 100; ++step) Follow();
        sinceCrest_ = kCrestSteps;
    }

    void Follow() {
        for (int view = 0; view < kViews; ++view) {
            cameras_[view]->Update();
            auto& last = last_[view];
            std::ranges::rotate(last, last.end() - 1);
            double const tilt = std::asin(-cameras_[view]->GetViewMatrix()->m[2][1].ToDouble());
            last[0] = {cameras_[view]->GetPosition() - beginner_.Car().Position(), tilt};
        }
    }

    void FollowInMotion(Stage stage) {
        Follow();
        bool const newCrest = stage <= kDownhill && sinceCrest_ >= kCrestSteps && IsBeforeCrest();
        sinceCrest_ = newCrest ? 0 : sinceCrest_ + 1;
        for (int view = 0; view < kViews; ++view) {
            Column& column = table_[stage][view];
            Vector3 const now = last_[view][0].fromCar, before = last_[view][1].fromCar;
            double const tilt = last_[view][0].tilt;
            ++column.steps;
            if (FixedDistance(now, before) > FixedLength(before) / 3) Note(stage, view, kLeap);
            if (FixedLength(now) * 3 < FixedLength(last_[view].back().fromCar) * 2) Note(stage, view, kLunge);
            double const share = FixedLength(now).ToDouble() / FixedLength(before).ToDouble();
            double const shareBefore =
                FixedLength(before).ToDouble() / FixedLength(last_[view].back().fromCar).ToDouble();
            if (std::abs(share - shareBefore) > kSudden) Note(stage, view, kJolt);
            column.distances += FixedLength(now).ToDouble();
            if (AngleBetween(now, before) > M_PI / 6) Note(stage, view, kWhip);
            double const toLandsEnd = std::atan2(now.y.ToDouble(), GetFarClip().ToDouble());
            if (tilt > kHorizonTilt + toLandsEnd) Note(stage, view, kNoHorizon);
            if (newCrest) ++column.crests, hasTipped_[view] = false;
            if (sinceCrest_ < kCrestSteps && !hasTipped_[view] &&
                std::abs(tilt - last_[view].back().tilt) > kTip)
                Note(stage, view, kTips), hasTipped_[view] = true;
        }
    }

    // On a street, at a usual speed, where the land begins to fall.
    bool IsBeforeCrest() {
        CCar& car = beginner_.Car();
        auto const [sine, cosine] = SinCos(Fixed::FromInt(car.heading));
        auto const landAt = [&](Fixed ahead) {
            Vector3 const place = car.Position();
            return GetTerrainHeight(place.x + sine * ahead, place.z + cosine * ahead);
        };
        return IsStreet(CodeAt(car.GetTile())) && IsBetween(car.speed, 25, 58) && !car.inReverse &&
               landAt(-30_fx) - landAt(0_fx) < 2_fx && landAt(0_fx) - landAt(30_fx) > 5_fx;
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
    struct Sight {
        Vector3 fromCar;
        double tilt = 0;  // downward
    };
    std::array<std::array<Sight, kTipSteps + 1>, kViews> last_{};  // the latest first
    std::array<bool, kViews> hasTipped_{};
    int sinceCrest_ = kCrestSteps;
    std::array<int, kViews> unseen_{};
};

void Print(Table const& sum, std::span<Table const> cities) {
    std::printf("%-45s %9s %9s %9s %27s\n", "chase view", "near", "middle", "far", "worst of any city");
    auto const print = [&](std::string const& name, Stage stage, char const* format, auto figure) {
        std::printf("%-45s", name.c_str());
        for (Column const& column : sum[stage]) std::printf(format, figure(column));
        std::printf(" ");
        for (int view = 0; view < kViews; ++view) {
            auto const inCity = [&](Table const& city) { return figure(city[stage][view]); };
            std::printf(format, std::ranges::max(cities | std::views::transform(inCity)));
        }
        std::puts("");
    };
    for (int number = 0; number < kStages; ++number) {
        Stage const stage = static_cast<Stage>(number);
        for (int fault = 0; fault < kFaults; ++fault)
            if (sum[stage][0].Chances(fault) != 0)
                print(std::string(kFaultNames[fault]) + ", " + kStageNames[stage], stage, " %7.2f %%",
                      [&](Column const& column) { return column.Share(fault); });
    }
    print("distance from the car, driving", kDriving, " %6.0f ft",
          [](Column const& column) { return column.distances / std::max(column.steps, 1); });
    for (Stage const stage : {kDriving, kDownhill, kThinWoods, kDenseWoods, kInReverse})
        print(std::string("longest time without the car, ") + kStageNames[stage], stage, " %7.1f s",
              [](Column const& column) { return column.longestUnseen / 20.0; });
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
        survey.DriveDownhill();
        survey.DriveThroughWoods();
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
    Print(sum, {tables, kCityCount});
    return whole ? 0 : 1;
}
