/*
 * Checks the train: when it comes and goes, its crossing lamps, its sound, how it keeps to the
 * rails, and how it turns, rams and crashes. Most scenes lay one straight line along x = 64 or
 * enter a shipped city, then let the train come by itself, spawn it near a tile or load it from a
 * hand-made saved record. The record sets tile, direction and car positions, which have to agree
 * with the rails. Time is counted in steps, 20 to the second.
 */
#include "game/citylife/transit/train.h"

#include <cmath>
#include <set>

#include "game/citylife/effects/explosions.h"
#include "game/citylife/effects/projectiles.h"
#include "game/citylife/effects/smoke.h"
#include "game/citylife/transit/planes.h"
#include "game/citylife/transit/rails.h"
#include "platform/sound/sound.h"
#include "tests/city_scenes/saved_records.h"
#include "tests/city_scenes/scene.h"

namespace tarmavox {
namespace {

constexpr int kTrainSound = 39;

class TrainScene : public Scene {
protected:
    static TrainClass& Train() { return *GetTrain(0); }

    // A line along y, with a street across it in row 64.
    void EnterLine(int firstY, int lastY) {
        auto const city = FlatCity();
        // The road comes first, because the loop then replaces its tile at x = 64 with the
        // crossing, code 70. All other rows of the line get plain track, 44.
        LayRoad(*city, {50, 64}, {80, 64});
        for (int y = firstY; y <= lastY; ++y) city->BuildMap[64][y] = y == 64 ? 70 : 44;
        EnterBare(*city);
    }
    void StepBesideTrain() {
        // Moves along with the engine before every step, since a train left far behind goes away.
        PutCamera(Train().Engine().position + Offset(50, 110, -70), Train().Engine().position);
        Step();
    }
    // On its way north.
    static SavedRecord SavedTrain(Tile tile) {
        // North is towards smaller tile y but larger z, so the next tile at 85 has y - 1 while the
        // direction at 21 is +1 in z. The three cars are items 100 bytes apart, at 161, 261 and
        // 361, and each stands 52 units south of the one before.
        SavedRecord record(473);
        record.Flag(4).Flag(5).Put(17, 1).Put(21, Offset(0, 0, 1)).Put(45, 70_fx).Put(49, 70_fx);
        record.Put(53, tile).Put(85, tile + Tile{0, -1});
        for (int car = 0; car < 3; ++car) record.Item(161 + 100 * car, Above(tile) - Offset(0, 0, 52 * car));
        return record;
    }
};

// How far a place is from the nearest track of its tile.
double OffTrack(Vector3 const& place) {
    // Works in units from the tile's centre, with y turned to grow like tile y. Mask bits are the
    // sides with an exit: 5 joins sides 0 and 2, a straight along y, so |x| is the distance; 10 is
    // the straight along the other axis.
    Tile const tile = WorldToTile(place);
    double const x = (place.x - TileCentre(tile).x).ToDouble(), y = (TileCentre(tile).z - place.z).ToDouble();
    int const mask = RailExitMask(tile);
    // A tile without track keeps this value and so fails any limit used here.
    double nearest = 100;
    if ((mask & 5) == 5) nearest = std::abs(x);
    if ((mask & 10) == 10) nearest = std::min(nearest, std::abs(y));
    for (Direction side = 0; side < 4; ++side) {
        // Two neighbouring exits make a quarter circle of radius 32 about their shared corner.
        // With the corner at (32, -32), the point (0, -32) is 32 away from it and thus exactly on
        // the track.
        Tile const corner = kDirectionSteps[side] + kDirectionSteps[(side + 1) % 4];
        if (mask >> side & 1 && mask >> (side + 1) % 4 & 1)
            nearest = std::min(nearest, std::abs(std::hypot(x - 32 * corner.x, y - 32 * corner.y) - 32));
    }
    return nearest;
}

TEST_F(TrainScene, ItComesWithinHalfAMinuteAndGoesWhenLeftBehind) {
    EnterLine(10, 120);
    // 29 seconds without a train, then at most two more: together these bound its first arrival.
    Step(29 * 20);
    EXPECT_FALSE(Train().IsRunning());
    ASSERT_TRUE(StepUntil(2, [] { return Train().IsRunning(); }));
    EXPECT_TRUE(IsSoundPlaying(kTrainSound));
    EXPECT_EQ(WorldToTile(GetTrainItem()->position).x, 64);
    // The camera stays where Enter put it, so the train drives out of reach.
    EXPECT_TRUE(StepUntil(40, [] { return !Train().IsRunning(); }));
    EXPECT_FALSE(IsSoundPlaying(kTrainSound));

    ASSERT_TRUE(StepUntil(31, [] { return Train().IsRunning(); }));
    // One step has to remove the train as well as its sound: were it still running, the last
    // StepUntil would be true at once.
    SetSinglePlayer(false);
    Step();
    EXPECT_FALSE(IsSoundPlaying(kTrainSound));
    EXPECT_FALSE(StepUntil(40, [] { return Train().IsRunning(); }));
}

TEST_F(TrainScene, LevelCrossingsWarnOfItWhileItIsNear) {
    EnterLine(10, 120);
    PutCamera(Above({66, 65}, 10), Above({64, 64}, 10));
    // Collects the faces that show, by address, so two results are equal only if the very same
    // lamps are lit.
    auto const lit = [] {
        std::vector<VRFace const*> lamps;
        for (VRFace const& face : FindObject(518)->faces)
            if (!face.IsHidden()) lamps.push_back(&face);
        return lamps;
    };
    // Taken before there is a train, as the measure for both the start and the end of the warning.
    auto const none = lit();
    ASSERT_TRUE(LoadTrains(SavedGame({{"TRAN"_tag, SavedTrain({64, 78})}})));
    Step();
    EXPECT_EQ(lit(), none);
    ASSERT_TRUE(StepUntil(10, [&] { return lit() != none; }));
    // The train comes from row 78 and the crossing is in row 64, so the lamps must start more than
    // six rows ahead.
    EXPECT_GT(Train().Engine().GetTile().y, 70) << "in time";
    auto const first = lit();
    EXPECT_EQ(first.size(), none.size() + 2);
    Photograph("train_warns");
    // As many lamps as before, but not the same ones.
    EXPECT_TRUE(StepUntil(1, [&] { return lit() != first && lit().size() == first.size(); })) << "in turns";
    ASSERT_TRUE(StepUntil(30, [&] { return lit() == none; }));
    EXPECT_LT(Train().Engine().GetTile().y, 60);
}

TEST_F(TrainScene, NeitherItNorThePlaneIsHeardInAPause) {
    auto const loudest = [] {
        std::vector<std::int16_t> samples(2 * 4410);
        // Both rounds fill the same buffer, so only the second is measured.
        for (int tenth = 0; tenth < 2; ++tenth) platform::RenderSound(samples);  // the first one fades
        return std::ranges::max(samples);
    };
    EnterLine(10, 120);
    ASSERT_TRUE(StepUntil(31, [] { return Train().IsRunning(); }));
    // Train and plane both have to be there, or silence in the pause would say nothing about one
    // of them.
    ASSERT_TRUE(GetPlane(0)->SpawnNearView());
    Step(40);
    EXPECT_GT(loudest(), 100);
    MuteSoundGroup();
    EXPECT_LT(loudest(), 5);
    UnmuteSoundGroup();
    EXPECT_GT(loudest(), 100);
}

TEST_F(TrainScene, ItStaysOnTheRailsOfTheShippedCities) {
    std::set<int> codes;
    for (auto const& [name, start] : {std::pair{"zezediza", Tile{30, 71}}, {"mowerdale", Tile{41, 50}}}) {
        EnterShippedCity(name);
        ASSERT_TRUE(Train().SpawnNearTile(start));
        // Checks start only once settled reaches 0: 60 steps after spawning, and 100 steps after
        // the last one spent turning round. The run lasts 15 minutes of game time for each city.
        for (int step = 0, settled = -60; step < 15 * 60 * 20; ++step, ++settled) {
            // Kept to measure one step's travel: a speed of 70 at 20 steps a second is 3.5 units.
            Vector3 const before = Train().Engine().position;
            StepBesideTrain();
            ASSERT_TRUE(Train().IsRunning());
            if (Train().IsTurningRound()) settled = -100;
            if (settled < 0) continue;  // the wagons have yet to fall into line
            Vector3 const engine = Train().Engine().position;
            Tile const tile = WorldToTile(engine);
            SCOPED_TRACE(testing::Message() << name << " " << tile.x << " " << tile.y);
            ASSERT_LT(OffTrack(engine), 1);
            // Across the bottom of a dip the straight way is shorter.
            ASSERT_NEAR(FixedDistance(engine, before).ToDouble(), 3.55, .5);
            // Wagons may stray further than the engine, up to 4 units instead of 1.
            for (Mover const& car : Train().Cars()) ASSERT_LT(OffTrack(car.position), 4);
            int const code = City().BuildMap[tile.x][tile.y];
            if (code != 77 && code != 78) {
                // The floor is looked up from two units above the engine's place, so that a rail
                // slightly higher than it is still found.
                ASSERT_NEAR(engine.y.ToDouble(), OpenSpaceAt(engine + Offset(0, 2, 0)).floor.ToDouble(), 3);
            }
            Tile const wagon = Train().Cars()[1].GetTile();
            // insert reports true only for a code not yet seen, so each kind of track is
            // photographed once over both cities.
            if (int const passed = City().BuildMap[wagon.x][wagon.y]; codes.insert(passed).second)
                Photograph("train" + std::to_string(passed));
        }
    }
    struct {
        char const* what;
        int first, last;
    } const pieces[] = {
        {"slope", 46, 49}, {"curve", 50, 53}, {"switch", 54, 57}, {"crossing", 69, 70}, {"bridge", 90, 91}};
    // The two bounds are equal when no code of the range was passed. With 47 among the codes, 46
    // to 49 gives different ones. This shows that the run really covered every listed piece.
    for (auto const& piece : pieces)
        EXPECT_NE(codes.lower_bound(piece.first), codes.upper_bound(piece.last)) << piece.what;
}

TEST_F(TrainScene, ItDoesNotShowThroughTheHighwayAboveIt) {
    EnterShippedCity("zezediza");
    InitDebris();
    SavedRecord record(473);
    record.Put(49, 70_fx);
    // Eastbound: the next tile is x + 1 and the wagons trail towards smaller x.
    record.Flag(5).Put(17, 2).Put(21, Offset(1, 0, 0)).Put(53, Tile{82, 64}).Put(85, Tile{83, 64});
    for (int car = 0; car < 3; ++car) record.Item(161 + 100 * car, Above({82, 64}) - Offset(52 * car, 0, 0));
    LoadTrains(SavedGame({{"TRAN"_tag, record}}));
    for (int step = 0; step < 16; ++step) {
        for (int const lane : {84, 85}) {
            PutCamera(Above({lane, 65}, 6), Above({lane, 60}, 6));
            ASSERT_LT(CountPixelsOfMovers(), 50) << step << " " << lane;
        }
        Step(5);
    }
    // Proves that the train did pass the lanes looked at; otherwise the low pixel counts would
    // mean nothing.
    EXPECT_GT(Train().Engine().GetTile().x, 85);
}

TEST_F(TrainScene, ItTurnsRoundAtADeadEnd) {
    EnterLine(60, 70);
    // Starts two rows short of the line's northern end at row 60.
    ASSERT_TRUE(LoadTrains(SavedGame({{"TRAN"_tag, SavedTrain({64, 62})}})));
    ASSERT_TRUE(StepUntil(3, [] { return Train().IsTurningRound(); }));
    EXPECT_EQ(Train().Engine().GetTile(), (Tile{64, 60}));
    // Still turning after 17 steps, but by 37 it runs south at nearly full speed, hence the
    // negative z.
    Step(17);
    EXPECT_TRUE(Train().IsTurningRound());
    Step(20);
    EXPECT_LT(Train().Velocity().z, -69_fx);
}

TEST_F(TrainScene, ItRamsACarOnTheCrossing) {
    EnterLine(10, 120);
    PutCar(Above({64, 64}), 900);
    LoadTrains(SavedGame({{"TRAN"_tag, SavedTrain({64, 67})}}));
    // Three rows are 192 units, about 55 steps at 3.5 each, so after 45 the car is still whole.
    Step(45);
    EXPECT_TRUE(car->IsAlive());
    Photograph("train_comes");
    ASSERT_TRUE(StepUntil(1, CountExplosions));
    EXPECT_FALSE(car->IsAlive());
    Step(3);
    Photograph("train_rams");
    // The crash doesn't slow the train.
    EXPECT_GT(Train().Velocity().z, 69_fx);
}

TEST_F(TrainScene, ARunawayCrashes) {
    EnterLine(10, 120);
    PutCamera(Above({66, 62}, 30), Above({64, 59}));
    // The flag at 12 and the 3 at 113 make it crash after three seconds: not yet at step 59, but
    // under way by step 79.
    LoadTrains(SavedGame({{"TRAN"_tag, SavedTrain({64, 64}).Flag(12).Put(113, 3_fx)}}));
    Step(59);
    EXPECT_FALSE(Train().IsCrashing());
    Step(20);
    EXPECT_TRUE(Train().IsCrashing());
    EXPECT_GT(CountSmokePuffs(), 10);
    Photograph("train_derails");
    ASSERT_TRUE(StepUntil(1.1, [] { return !Train().IsRunning(); }));
    // As many explosions as the train has cars.
    EXPECT_EQ(CountExplosions(), 3);
    EXPECT_EQ(CountProjectiles(ProjectileKind::kFallingPiece), 9);
    EXPECT_FALSE(IsSoundPlaying(kTrainSound));
}

TEST_F(TrainScene, ADamagedRecordLeavesItOut) {
    EnterLine(10, 120);
    SavedRecord const sound = SavedTrain({64, 64});
    SavedRecord cut = sound;
    cut.bytes.pop_back();
    // The damage in turn: a byte short, a tile far off the map, a next tile off the line, a wrong
    // direction, a first car with 50 on its diagonal, and the same car moved to x = 0.
    for (SavedRecord const& record :
         {cut, SavedRecord(sound).Put(53, INT32_MAX), SavedRecord(sound).Put(85, Tile{65, 64}),
          SavedRecord(sound).Put(21, 9_fx), SavedRecord(sound).Put(197, 50_fx),
          SavedRecord(sound).Put(185, 0_fx)}) {
        // A good train is loaded first, so the later 0 shows that a bad record also clears the
        // train already there.
        LoadTrains(SavedGame({{"TRAN"_tag, sound}}));
        EXPECT_EQ(CountMovers(), 3);
        LoadTrains(SavedGame({{"TRAN"_tag, record}}));
        EXPECT_EQ(CountMovers(), 0);
    }
}

}  // namespace
}  // namespace tarmavox
