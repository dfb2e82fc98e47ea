/*
 * Puts the beginner's car into situations that are hard for a chase camera, and has the observer
 * watch each step. Every drive finds a suitable place in the city, calls Begin to set the car down
 * there, and then alternates one step of driving with one call of the observer, in that order.
 * Places, headings and keys come from generators with fixed seeds, so that two runs can be
 * compared. The loaded city is global, and the helpers for tiles and heights read it from there.
 */
#include "tests/by_hand/camera_survey/drives.h"

#include <algorithm>
#include <array>
#include <ranges>
#include <vector>

#include "game/base/directories.h"
#include "game/engine/ground_grid.h"
#include "game/formats/tile_codes.h"
#include "game/world/cells.h"
#include "game/world/city_import.h"
#include "game/world/land/surface.h"
#include "platform/keys.h"

namespace tarmavox {
namespace {

// The index times 900 is the heading that leads to that neighbour: way 1 is one tile on in x, at
// heading 900.
constexpr Tile kWays[]{{0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // by quarter of the heading

bool IsWaterTile(Tile tile) {
    return City().TerrainMap[tile.x][tile.y] >= 16;
}

// A short drive straight on, from tiles that suit, toward the next one that way.
struct Start {
    Stage stage;
    bool (*suits)(Tile tile, Tile next);
    int aside;     // of the way, in tenths of a degree
    int speed;     // to begin with
    int tabAfter;  // steps
};
// More than the steps that DriveAtWalls makes, so the gear stays as it is.
constexpr int kNever = 1000;
constexpr Start kStarts[]{
    {kOutOfGarage, [](Tile tile, Tile next) { return IsGarage(CodeAt(tile)) && CarriesRoad(CodeAt(next)); },
     0, 0, kNever},
    {kAtPumps, [](Tile tile, Tile next) { return IsStreet(CodeAt(tile)) && IsGarage(CodeAt(next)); }, 0, 0,
     40},
    {kAtWall, [](Tile tile, Tile next) { return IsStreet(CodeAt(tile)) && IsBuilding(CodeAt(next)); }, 200,
     20, 50},
    // Into it and backwards out, or out and backwards in.
    {kAtTunnelMouth,
     [](Tile tile, Tile next) {
         // The tile on the far side of the mouth, in line with the other two: from x = 4 over 5,
         // this is 6. The tunnel may lie there, for a drive in, or at the starting tile, for a
         // drive out.
         Tile const beyond{2 * next.x - tile.x, 2 * next.y - tile.y};
         auto const isInTunnel = [](Tile place) { return GetOverpassDeckHeight(place) != Fixed(); };
         return IsTunnelMouth(CodeAt(next)) && (isInTunnel(tile) || isInTunnel(beyond));
     },
     0, 20, 60},
    // A house stands on level ground, whose edge is a wall where the land falls.
    {kAtTerrace,
     [](Tile tile, Tile next) {
         constexpr int kHighWall = 8;
         GroundPoint const middle = TileCentre(tile);
         return IsBareLand(CodeAt(tile)) && !IsWaterTile(tile) && IsBuilding(CodeAt(next)) &&
                CellAt(next).baseHeight - GetTerrainHeight(middle.x, middle.z).Floor() > kHighWall;
     },
     0, 20, 30},
};

}  // namespace

Drives::Drives(std::string const& city, int view, FiguresOfView& figures, std::string const& folder)
    : observer_(witness_, beginner_.Car(), view, figures, city, folder), diesHere_(view == 0) {
    // The city must exist, as the result is used without a check. It is entered before any drive,
    // since they all search its map.
    witness_.Enter(*LoadCity(GetPath(DirCities, city + ".pvx")));
    SetGroundGridSize(25);
    SetViewDistance(ViewDistanceOfGround());
}

void Drives::DriveAround() {
    constexpr int kDrives = 9, kSteps = 600;  // half an hour in all cities
    constexpr int kTunnelMouths[] = {63, 64, 65, 66}, kInward[] = {2700, 0, 900, 1800};
    for (int drive = 0; drive < kDrives; ++drive) {
        // Nine starts in a grid of three by three, at 16, 64 and 112 each way.
        Tile const place{16 + 48 * (drive % 3), 16 + 48 * (drive / 3)};
        auto const tunnel = FindNextTileOfType(kTunnelMouths[drive % 4], {place.x, place.y / 2});
        // Drives 0, 3 and 6 start at a tunnel's mouth and head inward, if the city has one of that
        // kind; the others start on the nearest road.
        bool const throughTunnel = drive % 3 == 0 && tunnel;
        Begin(throughTunnel ? *tunnel : *FindNearestRoadTile(place), kInward[drive % 4], drive + 1);
        for (int step = 0; step < kSteps; ++step) {
            beginner_.Drive();
            observer_.Watch(kDriving);
        }
    }
}

// From the level street above a slope straight down.
void Drives::DriveDownhill() {
    constexpr int kSlopes = 60, kSteps = 60;
    ClassicRandom random;
    random.Seed(1);
    for (int slope = 0; slope < kSlopes; ++slope) {
        constexpr int kSlopedStreets = 31;
        Tile const from{random.Next() % kCitySide, random.Next() % kCitySide};
        auto const tile = FindNextTileOfType(kSlopedStreets + slope % 4, from);
        if (!tile) continue;
        // The way down is the one whose tile behind is highest. If that is the neighbour at x - 1,
        // way 1 wins and the car heads toward x + 1.
        int const way = std::ranges::max(std::views::iota(0, 4), {}, [&](int number) {
            GroundPoint const before = TileCentre(*tile + kWays[(number + 2) % 4]);
            return GetTerrainHeight(before.x, before.z);
        });
        Tile const back = kWays[(way + 2) % 4], start = *tile + back + back;
        // The run-up takes two tiles of street. Where it doesn't fit, the slope is skipped, so
        // there may be fewer than 60 drives.
        if (!IsStreet(CodeAt(start)) || !IsStreet(CodeAt(*tile + back))) continue;
        Begin(start, way * 900, slope + 1);
        // Set after Begin, which stops the car. It starts at 25 to 54 and is pushed on while below
        // 50.
        beginner_.Car().speed = 25 + random.Next() % 30;
        for (int step = 0; step < kSteps; ++step) {
            beginner_.Car().speed < 50 ? beginner_.Hold({platform::kKeyUp}) : beginner_.Hold({});
            observer_.Watch(kDownhill);
        }
    }
}

// Straight on, with a turn now and then.
void Drives::DriveThroughWoods() {
    constexpr int kWalks = 24, kSteps = 160;  // through thin woods and dense ones
    constexpr int kThinnest = 6, kDense = 9, kDensest = 12;
    ClassicRandom random;
    random.Seed(1);
    for (int walk = 0; walk < kWalks; ++walk) {
        bool const dense = walk % 2 != 0;
        // Odd walks look for codes 9 to 12, even ones for 6 to 8.
        int const code = dense ? kDense + random.Next() % (kDensest + 1 - kDense)
                               : kThinnest + random.Next() % (kDense - kThinnest);
        auto const wood = FindNextTileOfType(code, {random.Next() % kCitySide, random.Next() % kCitySide});
        if (!wood) continue;
        Begin(*wood, random.Next() % 3600, walk + 1);
        int turn = 0;
        for (int step = 0; step < kSteps; ++step) {
            // For twenty steps at a time he turns left or right, each with a chance of one in six.
            // Otherwise the forward key merely appears twice.
            if (step % 20 == 0) turn = random.Next() % 6;
            beginner_.Hold({platform::kKeyUp, turn == 0   ? platform::kKeyLeft
                                              : turn == 1 ? platform::kKeyRight
                                                          : platform::kKeyUp});
            int const here = CodeAt(beginner_.Car().GetTile());
            // The tile under the car decides the stage, not the wood where the walk began. Outside
            // the woods the camera still has to follow, but the step belongs to no stage.
            if (IsWood(here))
                observer_.Watch(here < kDense ? kThinWoods : kDenseWoods);
            else
                observer_.Follow();
        }
    }
}

// With the nose, the side or the tail at a house, as hard as the car drives against it.
void Drives::RestBesideHouses() {
    constexpr int kRests = 143, kRestsPerWreck = 7;
    ClassicRandom random;
    random.Seed(1);
    for (int rest = 0; rest < kRests; ++rest) {
        Tile tile, house;
        // Draws until a free, dry tile has a house beside it, so the city needs at least one such
        // place. The check against the map's edge comes first, because the neighbour may lie
        // beyond it.
        do {
            tile = {random.Next() % kCitySide, random.Next() % kCitySide};
            house = tile + std::array<Tile, 4>{{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}}[random.Next() % 4];
        } while (!IsOnMap(house) || !IsBuilding(CodeAt(house)) || IsBuilding(CodeAt(tile)) ||
                 IsWaterTile(tile));
        int const toHouse = house.x > tile.x ? 900 : house.x < tile.x ? 2700 : house.y > tile.y ? 1800 : 0;
        CCar& car = beginner_.Car();
        // Up to 60 degrees to either side of the direct way to the house.
        Begin(tile, toHouse + random.Next() % 1200 - 600, rest + 1);
        for (int step = 0; step < 40; ++step) beginner_.Hold({platform::kKeyUp}), observer_.Follow();
        // Every third car is turned on the spot, so that its side or tail can be the part that
        // touches.
        if (rest % 3 == 0) car.heading = (car.heading + random.Next() % 3600) % 3600;
        for (int step = 0; step < 100; ++step) beginner_.Hold({platform::kKeyDown}), observer_.Follow();
        // One look per rest, once the car has stopped moving about; the 140 steps before it are
        // only followed.
        observer_.Look(kAtRest);
        if (rest % kRestsPerWreck == 0 && diesHere_) Die();
    }
}

// Between houses, backwards and forward again: the camera swings around the car each time.
void Drives::ReverseInStreets() {
    constexpr int kStreets = 40, kSwingSteps = 20;
    ClassicRandom random;
    random.Seed(1);
    for (int street = 0; street < kStreets; ++street) {
        Tile tile;
        do {
            // Column 0 and the last one are left out, so that both neighbours in x are on the map.
            // The houses stand on those two sides, and the headings 0 and 1800 run along the
            // street between them.
            tile = {1 + random.Next() % (kCitySide - 2), random.Next() % kCitySide};
        } while (!IsStreet(CodeAt(tile)) || !IsBuilding(CodeAt(tile + Tile{1, 0})) ||
                 !IsBuilding(CodeAt(tile + Tile{-1, 0})));
        Begin(tile, street % 2 * 1800, street + 1);
        for (int step = 0; step < 4 * kSwingSteps; ++step) {
            // The gear changes at steps 0 and 40. In each gear he holds the up key for twenty
            // steps and the down key for the next twenty.
            if (step % (2 * kSwingSteps) == 0) beginner_.Car().SelectGear();
            beginner_.Hold({step / kSwingSteps % 2 == 0 ? platform::kKeyUp : platform::kKeyDown});
            observer_.Watch(kInReverse);
        }
    }
}

void Drives::DriveAtWalls() {
    constexpr std::size_t kMost = 16;
    constexpr int kSteps = 100;
    for (Start const& start : kStarts) {
        std::vector<std::pair<Tile, int>> places;
        // The border is left out, so that the tile ahead is on the map whichever way is tried.
        for (int x = 1; x < kCitySide - 1; ++x)
            for (int y = 1; y < kCitySide - 1; ++y)
                for (int way = 0; way < 4; ++way)
                    if (start.suits({x, y}, Tile{x, y} + kWays[way])) places.push_back({{x, y}, way});
        std::size_t const count = std::min(places.size(), kMost);
        for (std::size_t i = 0; i < count; ++i) {
            // Spreads the drives evenly over all places found: of 40 places, 16 are taken, at 0,
            // 2, 5, 7 and so on. With 16 or fewer each is used once, and with none the loop
            // doesn't run.
            auto const& [tile, way] = places[i * places.size() / count];
            Begin(tile, way * 900 + start.aside, static_cast<int>(i) + 1);
            beginner_.Car().speed = start.speed;
            for (int step = 1; step <= kSteps; ++step) {
                beginner_.Hold({platform::kKeyUp});
                observer_.Watch(start.stage);
                // Counted from 1, so a start with 60 makes 60 steps in the first gear and 40 in
                // the other.
                if (step == start.tabAfter) beginner_.Car().SelectGear();
            }
        }
    }
}

// Every view shows a wreck alike.
void Drives::Die() {
    constexpr int kOrbitSteps = 240;
    // The car stays a wreck until the next Begin respawns it.
    beginner_.Car().life = Life::kDying;
    for (int step = 0; step < kOrbitSteps; ++step) {
        beginner_.Hold({});
        observer_.Watch(kWreck);
    }
}

void Drives::Begin(Tile tile, int heading, int seed) {
    GroundPoint const centre = TileCentre(tile);
    beginner_.Begin({centre.x, GetSurfaceHeightAt(centre.x, centre.z), centre.z}, heading % 3600, seed);
    // One step without keys comes before the observer begins, so that it starts from a car the
    // game has already updated at its new place.
    beginner_.Hold({});
    observer_.Begin();
}

}  // namespace tarmavox
