// What the weapons do in the running game. With TARMAVOX_PICTURES set to a folder the scenes leave pictures
// there; TARMAVOX_NIGHT makes it dark.
#include <gtest/gtest.h>

#include <list>
#include <map>
#include <numbers>
#include <numeric>

#include "game/catalogue/item_catalogue.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/fire/ruins.h"
#include "game/formats/tile_codes.h"
#include "game/sound/sound_effects.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/weapons/host/weapon_host.h"
#include "game/weapons/objects/world_objects.h"
#include "game/world/cells.h"
#include "game/world/city_import.h"
#include "game/world/course/bombs.h"
#include "game/world/roads/roads.h"
#include "platform/sound/sound.h"
#include "tests/by_hand/city_flight/tile_city.h"
#include "tests/weapon_scenes/battlefield.h"
#include "tests/world/test_city.h"

namespace tarmavox {
namespace {

constexpr int kSecond = 20;  // steps
constexpr int kBlack = 48, kBrightYellow = 127;
constexpr int kNorth = 0, kEast = 900;
constexpr int kBlastSound = 0, kOilSound = 20, kGunSound = 23, kFlightSound = 31, kMissileBlastSound = 32;

// Headings run clockwise from north: 0 gives z = 1 and 900 gives x = 1. Adding 900 therefore gives
// the direction to the right.
RealVector Ahead(int headingTenths) {
    double const angle = headingTenths * std::numbers::pi / 1800;
    return {std::sin(angle), 0, std::cos(angle)};
}
double Dot(RealVector const& a, RealVector const& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

int DamageOf(IVehicle const& car) {
    return car.armor.GetDamage() + car.frame.GetDamage() + car.engine.GetDamage();
}

// Passes on what the city is to show, and notes where.
struct Witness : IVehicleCityLife {
    // Steps into the hook and keeps the one who was there, so that the city still shows
    // everything.
    explicit Witness(IVehicleCityLife*& hook) : city(std::exchange(hook, this)) {}
    void SpawnSmokePuff(int kind, Vector3 const& at) override {
        puffs.push_back(ToReal(at));
        city->SpawnSmokePuff(kind, at);
    }
    void SpawnExplosion(Vector3 const& at, int sizeA, int sizeB) override {
        ++explosions;
        city->SpawnExplosion(at, sizeA, sizeB);
    }
    void Throw(ThrownPiece const& piece) override { city->Throw(piece); }
    Vector3 TrainVelocity(int train) override { return city->TrainVelocity(train); }

    IVehicleCityLife* city;
    std::vector<RealVector> puffs;
    int explosions = 0;
};

// The player stands on a road that leads east, at 20.5, 40.5.
class WeaponScene : public testing::Test, protected Battlefield {
protected:
    // The house covers one tile, four rows north of the player; the block covers 60 to 63 both
    // ways.
    static constexpr Tile kHouse{20, 36}, kBlock{60, 60};

    WeaponScene() : Battlefield(GAME_DATA, std::getenv("TARMAVOX_NIGHT") ? Hour::kNight : Hour::kDay) {
        // Makes OpenAL Soft do without a sound card. It has to be set before the sound is opened.
        setenv("ALSOFT_DRIVERS", "null", 1);
        InitGameSound();
        platform::OpenSoundIntoMemory();  // nobody listens, so a sound that has begun plays until it is
                                          // stopped
        auto city = FlatCity();
        LayRoad(*city, {5, 40}, {120, 40});
        PlaceBuilding(*city, kHouse, 130, 1);
        PlaceBuilding(*city, kBlock, 251, 4);
        // Height 4 at column 100, one level more with each tile up to 12 at column 108, and level
        // from there on.
        for (int x = 100; x < kCitySide; ++x)  // a hill that rises to the east
            for (int y = 90; y < 110; ++y)
                city->AltMap[x][y] = static_cast<std::uint16_t>(4 + std::min(x - 100, 8));
        Enter(*city);
        player = PlayerVehicle();
        Put(*player, 20.5, 40.5, kEast);
        Step(kSecond);
    }
    ~WeaponScene() override { platform::CloseSoundDevice(); }

    void Picture(std::string const& name) {
        // Drawn even when no folder is set, because CountPixels reads this picture.
        Look();
        if (char const* const folder = std::getenv("TARMAVOX_PICTURES"))
            flight.WritePicture(platform::Path(folder) / (name + ".ppm"));
    }
    // In some rows of the last picture.
    int CountPixels(int colour, int top = 0, int bottom = 480) const {
        int count = 0;
        for (int y = top; y < bottom; ++y)
            count +=
                static_cast<int>(std::count(flight.Picture().Row(y), flight.Picture().Row(y) + 640, colour));
        return count;
    }
    // One that waits to be hit.
    static IVehicle& PutRival(double tileX, double tileY) {
        // A computer car with both strategy speeds at 0.
        IVehicle& rival = *CreateNewCar(CarFactory(), ComputerDriverFactory());
        auto& driver = static_cast<CAIDriver&>(*rival.GetDriver());
        driver.SetStrategy(StrategyType::kCourier);
        driver.SetSkillLevel(1);
        driver.SetStrategySpeeds(0, 0);
        driver.SetRespawns(true);
        Put(rival, tileX, tileY, kEast);
        return rival;
    }
    static std::vector<CTarmavoxObjectInterface*> Objects() {
        std::vector<CTarmavoxObjectInterface*> objects;
        // Looks up each object number the player can have and leaves out the free ones, so objects
        // of other drivers are never among them.
        for (int number = 0; number < kObjectIdsPerDriver; ++number)
            if (auto* const object = WorldObjects().Find(ObjectIdOf(PlayerDriver()->driverId, number)))
                objects.push_back(object);
        return objects;
    }
    void Cruise(int mph) {
        // The top speed is raised where needed, and stays so; the throttle is a share of it in
        // percent and thus never passes 100.
        player->topSpeed = std::max(player->topSpeed, mph);
        player->speed = mph;
        player->GetDriver()->throttle = mph * 100.0 / player->topSpeed;
    }
    // Counts only the ammunition of the chosen weapon.
    int RoundsUsedIn(int steps) {
        int const before = player->GetCurrentAmmo();
        Fire(steps);
        return before - player->GetCurrentAmmo();
    }

    // Built after the Battlefield base and before the constructor's body, so it already sees what
    // happens while the city is entered.
    Witness witness{Above().cityLife};
    IVehicle* player;
};

// A gun fires every second step, so one mount makes 10 rounds in 20 steps and four make 40. Two
// launchers take turns unless linked: one missile at once and two in a second, against two
// together. Oil flows on each step from each mount.
TEST_F(WeaponScene, EachMountAddsToTheRateOfFire) {
    struct {
        WeaponIdentity weapon;
        int mounts;
        bool linked;
        int atOnce, inASecond;
    } const cases[] = {{kMachineGun, 1, false, 1, 10},     {kMachineGun, 4, true, 4, 40},
                       {kMachineGun, 4, false, 4, 40},     {kMissileLauncher, 1, false, 1, 1},
                       {kMissileLauncher, 2, false, 1, 2}, {kMissileLauncher, 2, true, 2, 2},
                       {kOilSlick, 1, false, 1, 20},       {kOilSlick, 2, false, 2, 40}};
    for (auto const& c : cases) {
        player->weaponsLinked = c.linked;
        Arm(c.weapon, c.mounts);
        GameServer().SetupSession();
        // One press of a single step comes first, then a second press held for 20 steps.
        EXPECT_EQ(RoundsUsedIn(1), c.atOnce) << &c - cases;
        EXPECT_EQ(RoundsUsedIn(kSecond), c.inASecond) << &c - cases;
    }
}

TEST_F(WeaponScene, TwinGunsStrikeSideBySideWhereverTheCarFaces) {
    player->weaponsLinked = true;
    for (int const heading : {0, 450, 900, 2250}) {
        // Stands four tiles back from the middle of the block, which is at 62, 62. Facing east
        // that is 58, 62; the sign of z turns round because rows count against it.
        Put(*player, kBlock.x + 2 - 4 * Ahead(heading).x, kBlock.y + 2 + 4 * Ahead(heading).z, heading);
        Arm(kMachineGun, 2);
        Step(5);
        // Puffs from arming and settling must not be counted.
        witness.puffs.clear();
        Fire(1);
        Step();
        ASSERT_EQ(witness.puffs.size(), 2u) << heading;
        // Only the distance across the line of fire counts, 8 units between the two guns; how far
        // along it each shot struck does not matter.
        EXPECT_NEAR(std::abs(Dot(witness.puffs[0] - witness.puffs[1], Ahead(heading + 900))), 8, 0.1)
            << heading;
    }
}

TEST_F(WeaponScene, ShotsLeaveTheirMarkOnTheWallsOfARuin) {
    Ruin(kBlock);
    Put(*player, kBlock.x + 0.3, kBlock.y + 6, kNorth);
    Arm(kMachineGun, 1);
    Fire(1);
    Step();
    ASSERT_EQ(witness.puffs.size(), 1u);
    // The block's south side is the edge of row 64, so the wall stands at z = 8192 - 4096 = 4096.
    EXPECT_NEAR(witness.puffs[0].z, 8192 - 64 * (kBlock.y + 4), 10);
}

TEST_F(WeaponScene, OneShootsThroughADriveThroughFromOutsideAndFromWithin) {
    auto city = FlatCity();
    PlaceBuilding(*city, {30, 30}, 129, 1);
    PlaceBuilding(*city, {30, 27}, 130, 1);
    Enter(*city);
    // Entering another city can replace the car, so the pointer from the constructor is fetched
    // again.
    player = PlayerVehicle();
    // Row 30.7 lies inside the tile of the drive-through, 32.5 south of it.
    for (double const from : {30.7, 32.5}) {
        GameServer().SetupSession();
        Put(*player, 30.5, from, kNorth);
        Arm(kMachineGun, 1);
        witness.puffs.clear();
        Fire(1);
        Step();
        ASSERT_EQ(witness.puffs.size(), 1u) << from;
        // The south wall of the house in row 27 is at z = 8192 - 64 * 28 = 6400; a puff near row
        // 30 or 31 would mean that the drive-through stopped the shot.
        EXPECT_NEAR(witness.puffs[0].z, 8192 - 64 * 28, 20) << "the house beyond it, from " << from;
        Arm(kMissileLauncher, 1);
        Fire(1);
        Step(kSecond);
        // A missile that burst on the drive-through would hurt the car beside or inside it.
        EXPECT_EQ(DamageOf(*player), 0) << from;
    }
}

TEST_F(WeaponScene, TracersAreSeenForOneStep) {
    player->weaponsLinked = true;
    Arm(kMachineGun, 4);
    Look();
    // The scene may hold yellow of its own, so the tracers have to add to this number.
    int const before = CountPixels(kBrightYellow);
    for (int volley = 0; volley < 6; ++volley) {
        Fire(1);
        GameServer().HandleMessages();  // as before every picture
        Picture("tracers-" + std::to_string(volley));
        EXPECT_GT(CountPixels(kBrightYellow), before) << volley;
        Step();
        // One step after the shot no flash may be left.
        EXPECT_EQ(WeaponHost().Flashes().CountShown(), 0);
        Step();
    }
}

TEST_F(WeaponScene, ARivalTwoHundredUnitsAheadIsShotAndCountsOnce) {
    // 200 units are 3.125 tiles.
    IVehicle& rival = PutRival(20.5 + 200 / 64., 40.5);
    player->weaponsLinked = true;
    Arm(kMachineGun, 4);
    Fire(3);
    Picture("rival-hit");
    // Fires with short presses until the rival is dead, for at most ten seconds.
    for (int step = 0; step < 10 * kSecond && rival.IsAlive(); ++step) Fire(1);
    EXPECT_FALSE(rival.IsAlive());
    Fire(5);
    Picture("rival-destroyed");
    // The wreck is shot at further, and still the player's count must stay at 1.
    Fire(kSecond);
    EXPECT_EQ(PlayerDriver()->GetAuxValue(), 1);
}

TEST_F(WeaponScene, TheThirdMissileBringsAHouseDownAndACarDrivesOverItsRubble) {
    Put(*player, 20.5, 40.5, kNorth);
    Arm(kMissileLauncher, 1);
    auto const stands = [] { return IsBuilding(City().BuildMap[kHouse.x][kHouse.y]); };
    Fire(3);
    Picture("missile-flies");
    EXPECT_TRUE(IsSoundPlaying(kFlightSound));
    // Together with the first 3 steps this makes 40, two seconds at one missile a second, so two
    // have exploded and the house still stands.
    Fire(2 * kSecond - 3);
    EXPECT_EQ(witness.explosions, 2);
    EXPECT_TRUE(IsSoundPlaying(kMissileBlastSound));
    // The sound of flight loops, so it must be stopped when the missile is gone.
    EXPECT_FALSE(IsSoundPlaying(kFlightSound));
    EXPECT_TRUE(stands());
    Picture("house-stands");
    // Set on fire first, to see that the flames go out with the house.
    ASSERT_TRUE(IgniteBuilding(kHouse, -1));
    Fire(1);
    Step(kSecond);
    // The city map loses the building at once, while the pictures that follow show it shaking and
    // sinking.
    EXPECT_FALSE(stands());
    EXPECT_EQ(CountFlames(), 0);
    Picture("house-shakes");
    Step(kSecond - 4);
    Picture("house-sinks");
    Step(3 * kSecond);
    Picture("rubble");
    ASSERT_TRUE(CellAt(kHouse).objects);
    EXPECT_EQ(CellAt(kHouse).objects->object->id, 335u);

    int const damage = DamageOf(*player);
    // Drives north with the key held for eight seconds. The car must come out beyond the house, in
    // the same column and with no new damage, so the rubble does not block it.
    Hold(platform::kKeyUp, 8 * kSecond);
    EXPECT_EQ(DamageOf(*player), damage);
    EXPECT_LT(player->GetTile().y, kHouse.y - 1);
    EXPECT_EQ(player->GetTile().x, kHouse.x);
}

TEST_F(WeaponScene, AMissilesBlastReachesTheCarsAroundItsTarget) {
    // The target is 4 tiles or 256 units ahead; the second car is 50 units beside it and the third
    // 2.5 tiles or 160 units, which is out of reach.
    IVehicle &target = PutRival(24.5, 40.5), &near = PutRival(24.5, 40.5 + 50 / 64.),
             &far = PutRival(24.5, 43);
    Arm(kMissileLauncher, 1);
    Fire(1);
    Step(13);
    Picture("missile-hits");
    EXPECT_GT(witness.explosions, 0);
    EXPECT_GT(DamageOf(target), 0);
    EXPECT_GT(DamageOf(near), 0);
    EXPECT_EQ(DamageOf(far), 0);
    EXPECT_EQ(DamageOf(*player), 0);
}

TEST_F(WeaponScene, OilMakesATrailWithoutGapsAtAnySpeedAndHeading) {
    for (int const mph : {30, 100}) {
        for (int heading = 0; heading < 3600; heading += 450) {
            // Objects() returns whatever the player owns, so slicks of the last run must not be
            // there when the trail is measured.
            GameServer().SetupSession();
            Put(*player, 40.5, 80.5, heading);
            Arm(kOilSlick, 1);
            // The speed is set again before each step, since the car would not hold it by itself.
            for (int step = 0; step < 15; ++step) Cruise(mph), Fire(1);
            std::vector<double> places;
            // Reduces each slick to its distance along the heading, so that sorting puts them in
            // their order on the road whatever their numbers.
            for (auto* const slick : Objects()) places.push_back(Dot(PositionOf(*slick), Ahead(heading)));
            std::ranges::sort(places);
            // In 15 steps the trail must be longer than 24 units at 30 mph and 80 at 100 mph.
            EXPECT_GT(places.back() - places.front(), 0.8 * mph) << mph << " toward " << heading;
            // Neighbours lie at most one radius apart, so they overlap even when the car is fast.
            for (std::size_t i = 1; i < places.size(); ++i)
                EXPECT_LE(places[i] - places[i - 1], RadiusOf(*Objects()[0])) << mph << " toward " << heading;
        }
    }
}

TEST_F(WeaponScene, WhoeverFollowsSlidesOnOil) {
    Arm(kOilSlick, 2);
    for (int step = 0; step < 18; ++step) Cruise(60), Fire(1);
    EXPECT_TRUE(IsSoundPlaying(kOilSound));
    EXPECT_EQ(player->spinOutTimer, Fixed()) << "he gets away from his own";
    // The key is up by now, so the looping sound has to end.
    Step(kSecond);
    EXPECT_FALSE(IsSoundPlaying(kOilSound));

    Cruise(0);
    // The trail began at 20.5 and runs east. The player goes back behind its start, and the rival
    // is set down on it at 21.2.
    Put(*player, 19.7, 40.5, kEast);
    IVehicle const& rival = PutRival(21.2, 40.5);
    Step(kSecond);
    Picture("oil");
    EXPECT_GT(rival.spinOutTimer, Fixed());
    EXPECT_EQ(player->spinOutTimer, Fixed());
}

TEST_F(WeaponScene, OilFromAHeightLandsAndLiesAlongTheSlope) {
    Arm(kOilSlick, 1);
    player->UnlinkFromCell();
    auto const [x, z] = TileCentre({104, 100});
    player->SetPosition({x, GetTerrainHeight(x, z) + 60_fx, z});
    // Fired directly and not by key, so that no step passes while the car hangs 60 units above the
    // slope.
    player->FireCurrentWeapon();
    // Brings the car down to the slope again; only the oil is left in the air.
    Put(*player, 103.6, 100.5, kEast);
    Step(3);
    ASSERT_EQ(Objects().size(), 1u);
    CTarmavoxObjectInterface& slick = *Objects()[0];
    auto const height = [&] {
        // Measured over the ground below the slick itself, which is not where the car stands.
        return slick.Position().y - GetTerrainHeight(slick.Position().x, slick.Position().z);
    };
    // Three steps later it is still falling, and after another second it lies exactly on the
    // ground.
    EXPECT_GT(height(), 30_fx);
    Step(kSecond);
    EXPECT_EQ(height(), Fixed());
    // The hill climbs one level a tile, a slope of 0.5, and the slick has to tilt with it.
    EXPECT_NEAR(DirectionOf(slick).y / DirectionOf(slick).x, 0.5, 0.01);
    Picture("oil-on-slope");
}

TEST_F(WeaponScene, OnEveryKindOfRoadOilStaysAndShotsGetAway) {
    for (char const* const city : {"zezediza.pvx", "portantenna.pvx", "sliproad.pvx"}) {
        Enter(*LoadCity(GetPath(DirCities, city)));
        std::map<int, Tile> samples;
        // Keeps one tile for each road code, the last one found, so that a city is tested by its
        // kinds of road and not tile by tile.
        for (int x = 0; x < kCitySide; ++x)
            for (int y = 0; y < kCitySide; ++y)
                if (IsRoadTile(City().BuildMap[x][y])) samples[City().BuildMap[x][y]] = {x, y};
        for (auto const& [code, tile] : samples) {
            GameServer().SetupSession();
            Put(*player, tile.x + 0.5, tile.y + 0.5, StartHeading(tile));
            Arm(kOilSlick, 1);
            Step(3);
            Fire(1);
            RealVector const road = ToReal(player->Position());
            Step(kSecond / 2);
            // Half a second later the oil must still be within 3 units of the road's height,
            // neither fallen through a bridge nor lifted off.
            EXPECT_NEAR(Objects().at(0)->Position().y.ToDouble(), road.y, 3) << code << " in " << city;
            // Looks from 28 units behind the car and 16 above it, 25 degrees downward.
            flight.Look(ToFixed(road - Ahead(player->heading) * 28 + kUpward * 16),
                        MakeRotationMatrix(Fixed::FromInt(player->heading), 250_fx, Angle()));
            EXPECT_GT(CountPixels(kBlack, 200, 340), 2000) << "oil is seen on " << code << " in " << city;

            // The bullet starts 3 units over the road at the car's own place and bears the
            // player's id. It must hit nothing there, or no shot would leave the car.
            PlainObject bullet;
            bullet.SetOwner(PlayerDriver()->driverId);
            SetPositionOf(bullet, road + kUpward * 3);
            HitRecord* hits;
            EXPECT_EQ(WeaponHost().HitTest(&bullet, &hits), 0) << code << " in " << city;
        }
    }
}

TEST_F(WeaponScene, TheNearChaseViewNeverLosesItsCar) {
    struct {
        char const* way;
        double tileX, tileY;
        int tiles;
    } const drives[] = {
        {"through a tunnel", 77.5, 49.7, 12},
        {"below a highway", 8.5, 70.7, 6},
        {"below lamps and through a checkpoint", 21.5, 2.75, 4},
    };
    Enter(*TileCity());
    // A list keeps its markers at their addresses while more are added, and they have to last
    // through the drives.
    std::list<CellMarker> checkpoint;
    for (Angle const turn : {450_fx, -450_fx})
        checkpoint.emplace_back(477, CellOrigin(CellAt({23, 2})), 0, MakeRotationMatrix(turn, {}, {}));
    auto const pixels = [&] { return std::vector(flight.Picture().Row(0), flight.Picture().Row(479)); };
    // Draws the scene twice, with the car and without it, and counts the pixels that differ. This
    // finds the car whatever its colours, and a car hidden behind a wall gives 0.
    auto const pixelsOfCar = [&] {
        Look();
        auto const with = pixels();
        // Out of its cell the car is not drawn; it has to be linked again before the next step.
        player->UnlinkFromCell();
        Look();
        player->LinkToCell();
        return std::inner_product(with.begin(), with.end(), pixels().begin(), 0, std::plus(),
                                  std::not_equal_to());
    };
    GameCamera().SetView(1);
    for (auto const& drive : drives) {
        Put(*player, drive.tileX, drive.tileY, kEast);
        Step(4 * kSecond);
        for (int step = 0; step < 15 * drive.tiles; ++step) {  // a tile takes 15 steps
            Cruise(60);
            Step();
            // Looks at every other step only, as each look takes two pictures.
            if (step % 2 != 0) continue;
            ASSERT_GT(pixelsOfCar(), 1500) << drive.way << ", step " << step;
        }
    }
    // The camera is global, so the usual view is put back.
    GameCamera().SetView(0);
}

TEST_F(WeaponScene, AWreckInATunnelIsNotCircledOnTheHill) {
    Enter(*TileCity());
    Put(*player, 77.5, 49.6, kEast);
    // Four tiles at 15 steps each bring the car well into the tunnel, which the next line makes
    // sure of.
    for (int step = 0; step < 4 * 15; ++step) Cruise(60), Step();
    ASSERT_EQ(player->surface, Surface::kTunnel);
    Cruise(0);
    player->life = Life::kDying;
    for (int second = 0; second < 12; ++second) {
        Step(kSecond);
        ASSERT_FALSE(player->IsAlive());
        // For twelve seconds the camera must stay less than 28 units above the wreck; on the hill
        // it would be higher.
        EXPECT_LT(View().cameraPosition.y, player->Position().y + 28_fx) << second;
        Picture("tunnel-wreck-" + std::to_string(second));
    }
}

TEST_F(WeaponScene, OnTheSecondLevelPacksLieOnEightInAHundredRoadTiles) {
    Enter(*LoadCity(GetPath(DirCities, "zezediza.pvx")));
    GameServer().RestartPlay(PlayLevel::kBadHairDay);
    Step(10 * kSecond);
    // Given in percent: between 7.3 and 8.7 packs on a hundred road tiles.
    EXPECT_NEAR(100. * Ammo().Packs().size() / CountRoadTiles(), 8, 0.7);
    for (AmmoPack const& pack : Ammo().Packs()) {
        Tile const tile = WorldToTile(pack.place.x, pack.place.z);
        EXPECT_TRUE(IsRoadTile(City().BuildMap[tile.x][tile.y]));
    }
}

TEST_F(WeaponScene, EveryKindOfPackIsTakenByACarThatNeedsItAndByNoOther) {
    struct {
        PackItem item;
        int amount, sound;
        char const* message;
    } const cases[] = {{PackItem::kMachineGunAmmo, 25, 57, "Picked up 25 x 50 Caliber Bullets"},
                       {PackItem::kMissiles, 8, 57, "Picked up 8 x Missiles"},
                       {PackItem::kOil, 3, 57, "Picked up 3 x Oil Cans"},
                       {PackItem::kBatteryPack, 25, 57, "Picked up 25 x Battery Packs"},
                       {PackItem::kArmor, 150, 19, "Picked up Armor Add"},
                       {PackItem::kMonkeyWrench, 150, 18, "Picked up Monkey Wrench"},
                       {PackItem::kGasCan, 50, 82, "Picked up 5 gallons of gas"}};
    for (auto const& c : cases) {
        // Lays the seven packs two tiles ahead in a row across the road, from -36 to 36 in steps
        // of 12.
        Vector3 const at = player->Position() + Vector3{128_fx, 0_fx, Fixed::FromInt(12 * (&c - cases) - 36)};
        AboveCourse().SpawnAmmoPack(c.item, c.amount, {at.x, at.z});
    }
    Step();
    Picture("packs-far");
    Put(*player, 21.6, 40.5, kEast);
    Step(kSecond);
    Picture("packs-near");
    Ammo().RemoveAllAmmoPacks();

    for (auto const& c : cases) {
        // First the car lacks nothing, with full ammunition, armor and tank, so the pack 5 units
        // away must stay.
        Ammo().DebugCommand("ammo full");
        player->SetArmorItem(Catalogue().FindFirst(kArmorItem));
        player->fuel = player->tankSize;
        AboveCourse().SpawnAmmoPack(c.item, c.amount, {player->Position().x + 5_fx, player->Position().z});
        // Sounds and messages of the case before would otherwise be taken for this one's.
        StopAllSounds();
        dashboard.messages.clear();
        Step(3);
        EXPECT_EQ(Ammo().Packs().size(), 1u) << c.message;

        // Now everything is wanting, and the same pack must be taken.
        Ammo().DebugCommand("ammo empty");
        player->SetArmorItem({});
        // Only the wrench case has a damaged engine, so in the end the damage is 0 for each kind
        // of pack.
        player->engine.SetDamage(c.item == PackItem::kMonkeyWrench ? 5 : 0);
        player->fuel -= 60;
        Step(3);
        EXPECT_TRUE(Ammo().Packs().empty()) << c.message;
        EXPECT_EQ(dashboard.messages, std::vector<std::string>{c.message});
        EXPECT_TRUE(IsSoundPlaying(c.sound)) << c.message;
        EXPECT_EQ(player->engine.GetDamage(), 0);
        EXPECT_EQ(bool(player->armor.itemId), c.item == PackItem::kArmor);
        // Of the 60 missing from the tank the can brings back 50, told as 5 gallons, and 10 are
        // still missing. Other packs leave it at 60.
        EXPECT_EQ(player->tankSize - player->fuel, c.item == PackItem::kGasCan ? 10 : 60);
    }
}

TEST_F(WeaponScene, ABombDestroysTheCarBesideItAndItsAmmunitionLiesAround) {
    Arm(kMachineGun, 2);
    // Empties all slots first, so that only the 370 bullets can become packs.
    Ammo().DebugCommand("ammo empty");
    player->GetCurrentWeapon()->ammo->count = 370;
    DetonateBomb(player->Position() + Vector3{40_fx, 0_fx, 0_fx});
    Step(4);
    Picture("bomb");
    EXPECT_FALSE(player->IsAlive());
    EXPECT_GE(witness.explosions, 8);
    EXPECT_TRUE(IsSoundPlaying(kBlastSound));
    std::vector<int> amounts;
    for (AmmoPack const& pack : Ammo().Packs()) amounts.push_back(pack.amount);
    // The packs hold 200 + 100 + 25 + 25 = 350 of the 370 bullets; the last 20 are fewer than the
    // smallest pack here and are lost.
    EXPECT_EQ(amounts, (std::vector{200, 100, 25, 25}));
}

TEST_F(WeaponScene, TheStripFollowsTheWeaponsOfTheCar) {
    EXPECT_EQ(dashboard.icons.size(), 0u);
    GameServer().MaxOutPlayerCar();
    Step();
    EXPECT_EQ(dashboard.icons.size(), 3u);
    Arm(kOilSlick, 1);
    // Arm has stepped the game already, so the strip shows the new weapon without another step.
    ASSERT_EQ(dashboard.icons.size(), 1u);
    EXPECT_TRUE(exists(platform::Path(dashboard.icons[0])));
}

TEST_F(WeaponScene, NothingOfOnePlayIsLeftInTheNextAndTheFirstPressFires) {
    // Three ways to begin again: a new play, a reset, and another city.
    std::function<void()> const beginnings[] = {[] { GameServer().RestartPlay(PlayLevel::kSundayDriver); },
                                                [] { GameServer().ResetGameState(); },
                                                [this] { Enter(*SampleCity()); }};
    for (auto const& begin : beginnings) {
        Put(*player, 20.5, 40.5, kEast);
        Step();
        GameServer().MaxOutPlayerCar();
        AboveCourse().SpawnAmmoPack(PackItem::kGasCan, 50, TileCentre({90, 40}));
        // Fires oil, missile and gun one after another so that their three loops all sound at
        // once, and leaves objects and a pack behind as well.
        for (int const key : {4, 1, 0}) player->SelectWeapon(key), Fire(1);
        for (int const loop : {kOilSound, kGunSound, kFlightSound}) EXPECT_TRUE(IsSoundPlaying(loop)) << loop;

        begin();
        EXPECT_EQ(WorldObjects().Count() + WeaponHost().Flashes().CountShown(), 0);
        EXPECT_TRUE(Ammo().Packs().empty());
        for (int const loop : {kOilSound, kGunSound, kFlightSound})
            EXPECT_FALSE(IsSoundPlaying(loop)) << loop;
        GameServer().MaxOutPlayerCar();
        GameServer().SetupSession();
        // The first step of the first press must already use ammunition; nothing may be left of
        // the waiting time between shots.
        EXPECT_GT(RoundsUsedIn(1), 0);
        GameServer().ResetGameState();
    }
}

}  // namespace
}  // namespace tarmavox
