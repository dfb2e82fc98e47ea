// A car on every road of the cities that come with the game.
#include "game/world/roads/roads.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <filesystem>
#include <set>

#include "content/cities/cities.h"
#include "content/models/catalogue.h"
#include "content/models/model_file.h"
#include "game/catalogue/item_catalogue.h"
#include "game/formats/city_file.h"
#include "game/formats/road_levels.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/land/surface.h"
#include "game/world/land/terrain.h"
#include "tests/stand_ins/quiet_floors.h"

namespace tarmavox {
namespace {

class Driver : public IDriver {
public:
    DriverKind Kind() const override { return DriverKind::kComputer; }
    void Drive() override { GetVehicle()->Update(); }
    void OnVehicleDestroyed() override {}
    char const* GetName() override { return ""; }
};

// Takes the place of the game's server so that hits on the car can be read as a number. It answers
// each player number with the one driver of the fixture.
class DamageCounter : public QuietServer {
public:
    explicit DamageCounter(IDriver& driver) : driver_(driver) {}
    // The comparison adds one for a hit and zero for other events.
    void PostEvent(ServerEvent const& event) override { hits += event.kind == EventKind::kVehicleHit; }
    IDriver* FindPlayer(int) override { return &driver_; }
    int hits = 0;

private:
    IDriver& driver_;
};

class RoadsTest : public testing::TestWithParam<content::CityFile> {
protected:
    static void SetUpTestSuite() {
        for (int id = 0; id < content::kModels; ++id)
            models_.push_back(CreateObject(
                content::ToEngine(content::AllModels().Make(id), static_cast<std::uint32_t>(id))));
        // The catalogue outlives the suite, so it is built only if nothing has filled it yet.
        if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
    }
    static void TearDownTestSuite() { models_.clear(); }

    // The exchange keeps the former server for the destructor. The order in the body matters:
    // terrain and cells are built from the city that has just been set.
    RoadsTest() : silence_(std::exchange(Above().server, &server_)) {
        SetCity(*ReadCityImage(GetParam().make(), ""));
        BuildTerrain();
        BuildCellGrid();
    }
    ~RoadsTest() override { Above().server = silence_; }

    // At rest in the middle of a tile, on its highway or on its street.
    void PutCar(Tile tile, RoadLevel level, int heading) {
        // Car and driver must know each other before the first Drive, because the driver reaches
        // the car through GetVehicle.
        car_ = std::make_unique<CCar>();
        car_->SetDriver(&driver_);
        driver_.SetVehicle(car_.get());
        car_->EquipStockParts(1);
        car_->SetBodyType(1);
        car_->SetEngineType(3);
        GroundPoint const at = TileCentre(tile);
        Fixed const ground = Fixed::FromInt(CellAt(tile).baseHeight);
        // A bridge counts as high even when the street level is asked for, since its road does not
        // lie on the tile's base height.
        bool const isHigh = level == RoadLevel::kDeck || IsBridge(CodeAt(tile));
        car_->SetPosition({at.x, isHigh ? GetSurfaceHeightAt(at.x, at.z) : ground, at.z});
        car_->heading = heading;
        driver_.throttle = 0;
        // This step runs without throttle. Speed is set only afterwards, and the hits are cleared
        // last, so that bumps from settling are not blamed on the drive.
        driver_.Drive();  // it finds its place
        car_->speed = 40;
        driver_.throttle = 25;
        server_.hits = 0;
    }

    // From the middle of a tile over its edge to the middle of the next.
    void Cross(Tile tile, int direction) {
        RoadLevel const level = LevelAtEdge(City(), tile, direction);
        // A closed edge has no way across, so there is nothing to test and no car is made.
        if (LevelBeyond(City(), tile, level, direction) == RoadLevel::kClosed) return;
        Tile const step = kDirectionSteps[direction];
        // Turns a step into a heading in tenths of a degree: x of 1 gives 900, x of -1 gives 2700,
        // y of 1 gives 1800 and y of -1 gives 0.
        PutCar(tile, level, step.x != 0 ? 1800 - 900 * step.x : 900 + 900 * step.y);
        GroundPoint const start = TileCentre(tile);
        auto const way = [&] {
            // The car heads along one axis, so the sum of both differences is the way made,
            // whichever axis it is. Height is left out.
            Vector3 const moved = car_->Position() - Vector3{start.x, Fixed(), start.z};
            return std::abs((moved.x + moved.z).ToDouble());
        };
        int steps = 0, leaning = 0;
        // The way from middle to middle is 64 units. A car that gets stuck stops the loop at 60
        // steps, which the check below takes as a failure.
        for (; way() < 64 && steps < 60; ++steps) {
            driver_.Drive();
            // The largest lean of the whole crossing is kept, to either side. The limit of 600 is
            // 60 degrees.
            leaning = std::max(leaning, std::abs(ShortWay(car_->roll)));
        }
        EXPECT_TRUE(steps < 60 && server_.hits == 0 && leaning < 600)
            << "from " << tile.x << ", " << tile.y << " towards " << direction << ": " << steps << " steps, "
            << server_.hits << " hits, leans by " << leaning;
    }

    static inline std::vector<ObjectPtr> models_;
    Driver driver_;
    DamageCounter server_{driver_};
    std::unique_ptr<CCar> car_;
    IVehicleServer* silence_;
};

// Each pair of pieces once, in every direction and on every slope.
TEST_P(RoadsTest, CarryACarFromTileToTile) {
    std::set<std::array<int, 5>> driven;
    // The outermost tiles are left out, so a neighbour in each direction is on the map.
    for (int x = 1; x + 1 < kCitySide; ++x) {
        for (int y = 1; y + 1 < kCitySide; ++y) {
            for (int direction = 0; direction < 4; ++direction) {
                Tile const tile{x, y}, next = tile + kDirectionSteps[direction];
                if (!IsRoadTile(City().BuildMap[x][y]) || !IsRoadTile(City().BuildMap[next.x][next.y]) ||
                    !CanStepBetweenTiles(tile, next))
                    continue;
                // What is put above a tunnel comes to stand inside.
                if (GetOverpassDeckHeight(tile) != Fixed() && !IsTunnelMouth(City().BuildMap[x][y])) continue;
                int const rise = CellAt(next).baseHeight - CellAt(tile).baseHeight;
                // The key holds both codes, the direction, the turned bit and the rise. insert
                // reports true only for a new key, so a pairing that occurs a thousand times in a
                // city is driven once.
                if (driven
                        .insert({City().BuildMap[x][y], City().BuildMap[next.x][next.y], direction,
                                 City().BitsMap[x][y] & kTileTurned, rise})
                        .second)
                    Cross(tile, direction);
            }
        }
    }
}

TEST_P(RoadsTest, RailingsHoldACarOnAHighBridge) {
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (City().BuildMap[x][y] != 86) continue;
            bool const alongX = (City().BitsMap[x][y] & kTileTurned) != 0;
            // The heading is across the bridge, so the car runs straight at the railing: it has to
            // be hit and still be on the bridge after 20 steps.
            PutCar({x, y}, RoadLevel::kDeck, alongX ? 0 : 900);
            for (int step = 0; step < 20; ++step) driver_.Drive();
            EXPECT_EQ(car_->surface, Surface::kBridge) << x << ", " << y;
            EXPECT_GT(server_.hits, 0) << x << ", " << y;
        }
    }
}

TEST_P(RoadsTest, WhoFallsOffAHighwayDoesNotDanceOnHisNose) {
    auto const highway = FindNextTileOfType(73, {0, 0});
    if (!highway) return;  // not every city has one
    for (int throttle = 5; throttle <= 40; throttle += 5) {
        PutCar(*highway, RoadLevel::kDeck, 900);
        driver_.throttle = throttle;
        int onItsNose = 0;
        for (int step = 0; step < 300; ++step) {
            driver_.Drive();
            // Counts the steps with the pitch between -950 and -550, close to standing upright on
            // the nose. Passing through that range in a fall is fine, staying there for 100 of 300
            // steps is not.
            onItsNose += std::abs(ShortWay(car_->pitch) + 750) < 200;
        }
        EXPECT_LT(onItsNose, 100) << "throttle " << throttle;
    }
}

// Each piece of highway once, on the city's land and on the same land three levels higher.
TEST_P(RoadsTest, WhoHopsBelowAHighwayStaysBelow) {
    for (int const raised : {0, 3}) {
        for (auto& column : City().AltMap)
            for (auto& altitude : column) altitude += LandAltitude(altitude) < 28 ? raised : 0;
        // Terrain and cells are derived from the altitudes and have to be built anew after the
        // change.
        BuildTerrain();
        BuildCellGrid();
        for (int const code : {73, 74, 75, 76, 77, 78, 79, 80, 97, 98, 99, 100}) {
            auto const tile = FindNextTileOfType(code, {0, 0});
            if (!tile) continue;
            PutCar(*tile, RoadLevel::kStreet, 900);
            GroundPoint const at = TileCentre(*tile);
            // PutCar has already run a step, so the car is set down on the land once more, without
            // speed, directly below the deck.
            car_->SetPosition({at.x, GetTerrainHeight(at.x, at.z), at.z});
            car_->speed = driver_.throttle = 0;
            Fixed const deck = GetSurfaceHeightAt(at.x, at.z);
            car_->HandleRollover(true);
            Fixed highest;
            for (int step = 0; step < 80; ++step) {
                driver_.Drive();
                highest = Max(highest, car_->Position().y);
            }
            // The peak of the hop counts, not only the end, because a car that is caught by the
            // deck for a moment would be above this limit.
            EXPECT_LT(highest, deck - 5_fx) << code << " raised by " << raised;
            EXPECT_NEAR(car_->Position().y.ToDouble(), GetTerrainHeight(at.x, at.z).ToDouble(), 1) << code;
        }
    }
}

TEST_P(RoadsTest, WhoFallsOntoAHighwayLandsOnIt) {
    for (int const code : {73, 74, 75, 76, 77, 78, 79, 80, 97, 98, 99, 100}) {
        auto const tile = FindNextTileOfType(code, {0, 0});
        if (!tile) continue;
        for (int height = 100; height < 180; height += 5) {
            PutCar(*tile, RoadLevel::kDeck, 900);
            car_->speed = driver_.throttle = 0;
            // The height at which the car has settled on the deck is the measure for the landing.
            Vector3 const place = car_->Position();
            car_->SetPosition(place + Vector3{Fixed(), Fixed::FromInt(height), Fixed()});
            for (int step = 0; step < 60; ++step) driver_.Drive();
            EXPECT_NEAR(car_->Position().y.ToDouble(), place.y.ToDouble(), 2) << code << " from " << height;
        }
    }
}

TEST_P(RoadsTest, WhoDrivesUphillBelowASlopedHighwayStaysBelow) {
    for (int x = 1; x + 1 < kCitySide; ++x) {
        for (int y = 1; y + 1 < kCitySide; ++y) {
            if (!IsHighwaySlope(City().BuildMap[x][y])) continue;
            for (Tile const step : kDirectionSteps) {
                Tile const before{x - step.x, y - step.y};
                // The approach must start on a tile whose code is below the road codes, next to
                // the slope, so that the car comes in over the land and not along a road.
                if (City().BuildMap[before.x][before.y] >= kFirstRoadCode) continue;
                for (int const throttle : {15, 50, 100}) {
                    PutCar(before, RoadLevel::kStreet,
                           step.x != 0 ? 1800 - 900 * step.x : 900 + 900 * step.y);
                    // Speed starts equal to the throttle, so the car reaches the slope already
                    // moving.
                    car_->speed = driver_.throttle = throttle;
                    for (int i = 0; i < 40; ++i) {
                        driver_.Drive();
                        auto const [carX, carY, carZ] = car_->Position();
                        Tile const tile = car_->GetTile();
                        // Steps beside the slope say nothing about its deck. The map check comes
                        // first, since a fast car may leave the map.
                        if (!IsOnMap(tile) || !IsHighwaySlope(City().BuildMap[tile.x][tile.y])) continue;
                        ASSERT_LT(carY, GetSurfaceHeightAt(carX, carZ) - 5_fx)
                            << x << ", " << y << " at throttle " << throttle;
                    }
                }
            }
        }
    }
}

INSTANTIATE_TEST_SUITE_P(All, RoadsTest,
                         testing::ValuesIn(content::CityFiles().begin(), content::CityFiles().end()),
                         [](auto const& info) {
                             return std::filesystem::path(info.param.file).stem().string();
                         });

}  // namespace
}  // namespace tarmavox
