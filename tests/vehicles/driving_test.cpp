/*
 * Drives one car step by step through small cities set up for each case and checks where it ends,
 * how it stands and which hits the server recorded. A test edits maps or models first and then
 * calls Build, since such edits count only from there; PutCar places the car, the shared driver
 * holds throttle and steering, and Drive advances the simulation. Twenty steps make a second.
 * Angles are tenths of a degree: heading 0 looks along +z, 900 along +x, and pitch and roll wrap
 * at 3600, so 3000 means 600 the other way.
 */
#include <cmath>

#include "game/base/step.h"
#include "game/engine/camera.h"
#include "game/vehicles/car/car_angles.h"
#include "game/world/land/terrain.h"
#include "game/world/land/tunnels.h"
#include "game/world/mover_flags.h"
#include "tests/vehicles/proving_ground.h"

namespace tarmavox {
namespace {

using DrivingTest = ProvingGround;

// Follows from terrain level 4. A level is 32 feet, so the tests that raise ground to level 5 or 6
// expect 192 or 224.
constexpr double kGround = 160;  // of the flat city

TEST_F(DrivingTest, ACarHoldsTheRoadUpToItsTopSpeedAndBrakesToAStand) {
    Build();
    PutCar({20, kRoadRow}, 900);
    // A second without throttle lets the car settle and shows that it doesn't creep away by
    // itself.
    Drive(20);
    EXPECT_EQ(car->speed, 0);
    EXPECT_DOUBLE_EQ(X(), TileCentre({20, kRoadRow}).x.ToDouble());

    driver.throttle = 100;
    Drive(25);
    EXPECT_GT(car->speed, 40);
    Drive(75);
    EXPECT_EQ(car->speed, 160);
    EXPECT_EQ(car->heading, 900);
    EXPECT_NEAR(Y(), kGround, 0.01);
    EXPECT_NEAR(Z(), TileCentre({20, kRoadRow}).z.ToDouble(), 0.01);

    // 235 feet per second
    double const x = X();
    // Speed is in miles per hour and positions are in feet: 160 * 5280 / 3600 = 234.7 feet in the
    // twenty steps of one second.
    Drive(20);
    EXPECT_NEAR(X() - x, 235, 1);

    driver.throttle = 0;
    Drive(50);
    EXPECT_EQ(car->speed, 0);
}

TEST_F(DrivingTest, TheFasterACarTheWiderItsTurns) {
    struct {
        int throttle;
        // Throttle is a percentage of the top speed. With a top speed of 160, 15 asks for 24 mph
        // and 90 for 144 mph.
        double smallest, largest;
    } const cases[] = {{15, 10, 40}, {40, 45, 80}, {90, 180, 350}};
    for (auto const& c : cases) {
        Build();
        PutCar({40, kRoadRow}, 0);
        driver.throttle = c.throttle;
        driver.steering = 0;
        Drive(100);
        driver.steering = 450;
        double lowest = X(), highest = X();
        // The run must cover a full circle, or the extent in x would fall short of the diameter.
        // At 144 mph the car covers about 4200 feet in 400 steps, and the largest circle allowed
        // here, of radius 350, is about 2200 feet round.
        for (int i = 0; i < 400; ++i) {
            Drive(1);
            lowest = std::min(lowest, X());
            highest = std::max(highest, X());
        }
        double const radius = (highest - lowest) / 2;
        EXPECT_GT(radius, c.smallest) << c.throttle;
        EXPECT_LT(radius, c.largest) << c.throttle;
    }
}

TEST_F(DrivingTest, ReverseGearIsAThirdAsFast) {
    Build();
    PutCar({40, kRoadRow}, 900);
    double const x = X();
    car->SelectGear();
    driver.throttle = 100;
    for (int i = 0; i < 60; ++i) {
        Drive(1);
        // Integer division gives 53, and the car reaches exactly that whole number.
        EXPECT_LE(car->speed, 160 / 3);
    }
    EXPECT_EQ(car->speed, 160 / 3);
    EXPECT_LT(X(), x - 50);
    // SelectGear switches between forward and reverse, but it refuses while the car is moving at
    // 53, so the car stays in reverse.
    car->SelectGear();
    EXPECT_TRUE(car->inReverse) << "too fast to change";
}

TEST_F(DrivingTest, AGearChosenByHandLimitsTheSpeedAndStallsBelowItsRange) {
    Build();
    struct {
        int gear, speed;
    } const cases[] = {{0, 30}, {2, 0}};
    for (auto const& c : cases) {
        PutCar({10, kRoadRow}, 900);
        car->SetAutomaticGears(false);
        car->SetGear(c.gear);
        driver.throttle = 100;
        Drive(200);
        EXPECT_EQ(car->GetGear(), c.gear);
        EXPECT_NEAR(car->speed, c.speed, 1);
    }
}

TEST_F(DrivingTest, AHillIsClimbedAndLeftBehind) {
    // Level 5 on four columns makes a ridge 32 feet above the street, with a slope on either side
    // that the car must take up and down.
    for (int x = 50; x < 54; ++x) City().AltMap[x].fill(5);
    City().BuildMap = {};
    Build();
    PutCar({45, kRoadRow}, 900);
    driver.throttle = 50;
    int steepest = 0;
    double highest = 0;
    while (X() < TileCentre({57, kRoadRow}).x.ToDouble()) {
        Drive(1);
        highest = std::max(highest, Y());
        // A pitch of 1800 or more is a nose pointing down, as on the far slope, and would swamp
        // the maximum; it counts as 0.
        steepest = std::max(steepest, car->pitch < 1800 ? car->pitch : 0);
        // On the bends of the slope the car's middle may dip below the ground, but by no more than
        // 3 feet.
        ASSERT_GE(Y(), GetTerrainHeight(car->Position().x, car->Position().z).ToDouble() - 3);
    }
    EXPECT_NEAR(highest, kGround + 32, 1);
    // Two tiles are 128 feet, and the arc tangent of 32 / 128 is 14.0 degrees, which is 140 here.
    EXPECT_NEAR(steepest, 140, 10);  // 32 feet over two tiles
    EXPECT_NEAR(Y(), kGround, 0.1);
    EXPECT_EQ(car->pitch, 0);
}

TEST_F(DrivingTest, AHopLastsTwoSecondsAndEndsOnTheWheels) {
    Build();
    PutCar({40, kRoadRow}, 900);
    Drive(2);
    // The argument says whether the car has a hopper. Without one, the call lifts only a car that
    // is overturned, too steep or held fast.
    car->HandleRollover(false);
    EXPECT_FALSE(car->airborne) << "a car on its wheels needs a hopper";
    car->HandleRollover(true);
    int steps = 0;
    double highest = 0;
    // The step that lands the car ends the loop before steps is raised, so 39 counted steps and
    // the landing make 40, or two seconds.
    do {
        Drive(1);
        highest = std::max(highest, Y());
    } while (car->airborne && ++steps < 100);
    EXPECT_NEAR(steps, 39, 2);
    EXPECT_NEAR(highest, kGround + 152, 5);
    Drive(10);
    EXPECT_NEAR(Y(), kGround, 0.01);
    EXPECT_EQ(car->roll, 0);
    EXPECT_EQ(car->pitch, 0);
}

TEST_F(DrivingTest, ACarOnItsRoofTurnsBackOntoItsWheels) {
    Build();
    PutCar({40, kRoadRow}, 900);
    Drive(2);
    car->roll = 1800;
    Drive(10);
    // Lying on the roof is a stable pose: nothing but HandleRollover turns the car back.
    EXPECT_NEAR(car->roll, 1800, 1);
    driver.throttle = 100;
    Drive(20);
    EXPECT_EQ(car->speed, 0) << "wheels in the air drive nothing";
    driver.throttle = 0;
    car->HandleRollover(false);
    Drive(60);
    EXPECT_FALSE(car->airborne);
    // Level lies at the wrap of the angle, so a roll just left of upright reads as almost 3600.
    // Both tests together allow 30 degrees to either side.
    EXPECT_TRUE(car->roll < 300 || car->roll > 3300) << car->roll;
}

TEST_F(DrivingTest, WhoLandsOnHisRoofAgainTurnsBackAtTheSecondTry) {
    Build();
    PutCar({40, kRoadRow}, 900);
    Drive(2);
    car->roll = 1800;
    Drive(10);
    car->HandleRollover(false);
    Drive(30);
    // Setting the roll in mid-flight undoes the turn that is under way, so the car comes down on
    // its roof once more. The second call must then start a fresh turn and not rely on what the
    // first one left behind.
    car->roll = 1800;  // a house was in the way
    do Drive(1);
    while (car->airborne);
    Drive(5);
    ASSERT_NEAR(car->roll, 1800, 100);
    car->HandleRollover(false);
    Drive(60);
    EXPECT_TRUE(car->roll < 300 || car->roll > 3300) << car->roll;
}

TEST_F(DrivingTest, ACarThatLeansBothWaysTurnsBackBothWays) {
    Build();
    // The pairs cover leans to both sides of each axis. ShortWay brings an angle into the range
    // around 0, so 3000 becomes -600 and has to turn the other way than 600.
    for (auto const& [pitch, roll] : {std::pair{600, 700}, {3000, 700}, {3000, 2900}, {400, 1700}}) {
        PutCar({40, kRoadRow}, 900);
        Drive(2);
        car->pitch = pitch, car->roll = roll;
        car->HandleRollover(false);
        // A hop lasts about 39 steps, so after 35 the car is still in the air. Both angles must be
        // almost level by then; if they weren't, the landing would decide the outcome.
        Drive(35);
        EXPECT_TRUE(car->airborne);
        EXPECT_NEAR(ShortWay(car->pitch), 0, 100) << pitch << ", " << roll;
        EXPECT_NEAR(ShortWay(car->roll), 0, 250) << pitch << ", " << roll;
    }
}

TEST_F(DrivingTest, WhoeverStandsTooSteeplyToDriveCanBeRighted) {
    Build();
    // Nose up by 76 and 89 degrees, then nose down by the same amounts. None of these is upside
    // down, so the steepness alone must be enough to allow a turn.
    for (int const pitch : {760, 890, 2710, 2840}) {
        PutCar({40, kRoadRow}, 900);
        Drive(2);
        car->pitch = pitch;
        car->HandleRollover(false);
        EXPECT_TRUE(car->airborne) << pitch;
        Drive(100);
        EXPECT_TRUE(car->pitch < 300 || car->pitch > 3300) << pitch << " ends at " << car->pitch;
    }
}

TEST_F(DrivingTest, AnOilSlideEndsWithItsDrive) {
    Build();
    PutCar({40, kRoadRow}, 900);
    car->spinning = true;
    // Both the flag and the remaining time have to go. A timer left at 5 could carry the slide
    // over to the car's next drive.
    car->spinOutTimer = 5_fx;
    car->StripEquipment();
    EXPECT_FALSE(car->spinning);
    EXPECT_EQ(car->spinOutTimer, Fixed());
}

TEST_F(DrivingTest, FromARoofACarFallsToTheStreetAndLands) {
    // This house has a flat roof 40 feet above the street, and its walls stand 30 feet from the
    // middle of the tile. Many tests below count on those two measures.
    City().BuildMap[44][kRoadRow] = 112;
    Build();
    PutCar({44, kRoadRow}, 900);
    Drive(5);
    EXPECT_EQ(car->surface, Surface::kUpper);
    EXPECT_NEAR(Y(), kGround + 40, 0.1);
    driver.throttle = 30;
    bool flew = false;
    for (int i = 0; i < 60; ++i) {
        Drive(1);
        // The flight is over before the loop ends, so it has to be noted as it happens.
        flew |= car->airborne;
    }
    EXPECT_TRUE(flew);
    EXPECT_NEAR(Y(), kGround, 0.1);
    EXPECT_EQ(car->pitch, 0);
    EXPECT_GT(X(), TileCentre({45, kRoadRow}).x.ToDouble());
}

// Until its middle is past the edge, it rests on its belly.
TEST_F(DrivingTest, WhoCreepsOffARoofDoesNotSinkIntoTheHouse) {
    City().BuildMap[44][kRoadRow] = 112;
    Build();
    GroundPoint const house = TileCentre({44, kRoadRow});
    for (int const heading : {900, 1200, 1350}) {
        for (int const throttle : {3, 6, 12}) {
            PutCar({44, kRoadRow}, heading);
            auto const isOver = [&] {
                // The bound of 28 feet lies 2 feet inside the walls, so as long as this holds, the
                // car's middle is surely above the roof.
                return std::abs(X() - house.x.ToDouble()) < 28 && std::abs(Z() - house.z.ToDouble()) < 28;
            };
            for (int i = 0; i < 400 && isOver(); ++i) {
                driver.throttle = throttle;
                Drive(1);
                // The position has to be asked again after the step: once the middle has left the
                // roof the car may drop, and the height check below would fail for a proper fall.
                if (!isOver()) break;
                ASSERT_GT(Y(), kGround + 40 - 5) << heading << " at " << throttle;
            }
            EXPECT_FALSE(isOver()) << heading << " at " << throttle;
        }
    }
}

TEST_F(DrivingTest, WithOneWheelOverAnEdgeACarStandsStill) {
    City().BuildMap[44][kRoadRow] = 112;
    Build();
    PutCar({44, kRoadRow}, 450);
    Drive(1);
    // The roof ends 30 feet from the middle of the tile. At 27 feet the car's middle is still 3
    // feet inside, while a wheel of the diagonal car already hangs over the street.
    car->SetPosition(car->Position() + Vector3{27_fx, Fixed(), Fixed()});
    double const roof = Y();
    for (int i = 0; i < 60; ++i) {
        Drive(1);
        ASSERT_NEAR(Y(), roof, 0.5) << i;
        ASSERT_TRUE(car->wheels[1].inAir) << i;
    }
}

TEST_F(DrivingTest, WhoLiesAcrossAnEdgeComesToRest) {
    constexpr int kHigh = 14, kToRest = 120;
    AddModel(Block(176, 30, kHigh));
    City().BuildMap[44][kRoadRow] = 113;
    Build();
    for (int body = 0; body < 5; ++body) {
        for (int heading = 0; heading < 3600; heading += 150) {
            // The edge is at 30, so the car's middle ranges from 6 feet inside it to 12 feet
            // outside. With 5 bodies and 24 headings, the 7 offsets make 840 poses.
            for (int over = 24; over <= 42; over += 3) {
                PutCar({44, kRoadRow}, heading, body);
                car->SetPosition(car->Position() + Vector3{Fixed::FromInt(over), Fixed(), Fixed()});
                Drive(kToRest);
                Vector3 const place = car->Position();
                int const pitch = car->pitch, roll = car->roll;
                Drive(7);
                // The comparison is exact on purpose. A car that still rocks or slides by the
                // smallest fraction within seven steps isn't at rest.
                EXPECT_EQ(car->Position(), place) << body << ", " << heading << ", " << over;
                EXPECT_EQ(car->pitch, pitch) << body << ", " << heading << ", " << over;
                EXPECT_EQ(car->roll, roll) << body << ", " << heading << ", " << over;
            }
        }
    }
}

TEST_F(DrivingTest, ACarAtRestHopsAndFallsWithTheHouseBelowIt) {
    City().BuildMap[44][kRoadRow] = 112;
    Build();
    PutCar({44, kRoadRow}, 450);
    // The car must have come to a full rest here, because that is the state under test: a hop has
    // to end it, and so does the loss of the ground.
    Drive(100);
    double const roof = Y();
    ASSERT_GT(roof, kGround + 30);
    car->HandleRollover(true);
    Drive(10);
    EXPECT_GT(Y(), roof + 10);
    Drive(100);
    ASSERT_NEAR(Y(), roof, 0.5);
    City().BuildMap[44][kRoadRow] = 0;
    // Building again takes the house away under the resting car, which gets no other push and must
    // notice by itself that nothing carries it.
    Build();
    Drive(60);
    EXPECT_NEAR(Y(), kGround, 1);
}

TEST_F(DrivingTest, WhoLeansOnAHouseFallsWhenItComesDown) {
    AddModel(Block(176, 26, 14));
    for (int const body : {1, 2}) {
        for (int heading = 2250; heading <= 3150; heading += 150) {
            // The house is put back for each heading, since the end of the previous round tore it
            // down.
            City().BuildMap[44][kRoadRow] = 113;
            Build();
            PutCar({44, kRoadRow}, heading, body);
            // This block reaches only 26 feet from the middle, so the car's middle is 1 foot past
            // the edge and part of the car leans on the house.
            car->SetPosition(car->Position() + Vector3{27_fx, Fixed(), Fixed()});
            Drive(160);
            // Makes sure that the car really hangs on the house before it goes; from the street it
            // couldn't fall.
            ASSERT_GT(Y(), kGround + 4);
            City().BuildMap[44][kRoadRow] = 0;
            Build();
            Drive(60);
            EXPECT_NEAR(Y(), kGround, 0.1) << body << ", " << heading;
        }
    }
}

TEST_F(DrivingTest, WhoStandsOnHisNoseBesideAWallIsNotLiftedOntoIt) {
    constexpr int kHigh = 20;
    AddModel(Block(176, 30, kHigh));
    City().BuildMap[44][kRoadRow] = 113;
    Build();
    for (int const pitch : {2750, 2800, 2850}) {
        for (int depth = -2; depth <= 2; ++depth) {
            PutCar({44, kRoadRow}, 2700);
            Drive(1);
            // The car's middle is set between 2 feet outside the wall and 2 feet inside it, at 30
            // - depth from the middle of the house, so that some poses already overlap it.
            car->SetPosition({car->Position().x + Fixed::FromInt(30 - depth), Fixed::FromInt(kGround + 9),
                              car->Position().z});
            car->pitch = pitch;
            for (int i = 0; i < 60; ++i) {
                Drive(1);
                // The house is 20 feet high. Staying below 15 proves that contact with the wall
                // pushed the car away and never up onto the roof.
                ASSERT_LT(Y(), kGround + 15) << pitch << ", " << depth << ", " << i;
            }
        }
    }
}

// Some wheels above, some below: whoever falls across an edge tips over or stays up, but isn't thrown.
TEST_F(DrivingTest, WhoFallsAcrossAnEdgeIsNotThrown) {
    constexpr int kHigh = 14;
    AddModel(Block(176, 30, kHigh));
    City().BuildMap[44][kRoadRow] = 113;
    Build();
    for (int heading = 0; heading < 3600; heading += 150) {
        for (int over = 24; over <= 42; over += 3) {
            PutCar({44, kRoadRow}, heading);
            Drive(1);
            car->SetPosition(car->Position() + Vector3{Fixed::FromInt(over), Fixed(), Fixed()});
            double lowest = Y();
            for (int i = 0; i < 160; ++i) {
                Drive(1);
                // The minimum is updated before the check, so the limit follows the fall: a car
                // that has sunk to 165 may rise to just under 169 later, but not back to the roof.
                lowest = std::min(lowest, Y());
                ASSERT_LT(Y(), lowest + 4) << heading << ", " << over << " after " << i;
            }
        }
    }
}

TEST_F(DrivingTest, WhoFallsFromATowerOntoHisNoseOrTailTipsOver) {
    for (int const height : {40, 90, 210}) {
        // From 70 degrees nose up, over the roof, to nearly 75 degrees nose down, so that the car
        // strikes with its tail, its roof or its nose first.
        for (int pitch = 700; pitch < 2900; pitch += 50) {
            PutCar({44, kRoadRow}, 900);
            Drive(1);
            car->SetPosition(car->Position() + Vector3{Fixed(), Fixed::FromInt(height), Fixed()});
            car->pitch = pitch;
            Drive(160);
            // Flat has three spellings here: pitch 0, pitch 1800 for a car that went over its nose
            // or tail, and roll 1800 for one that went over its side.
            EXPECT_TRUE(car->pitch == 0 || car->pitch == 1800 || car->roll == 1800)
                << height << ", " << pitch << ": " << car->pitch;
        }
    }
}

// Flat on the ground, with no wheel below it.
TEST_F(DrivingTest, WhoFallsOntoACornerDoesNotStandOnIt) {
    Build();
    for (int body = 0; body < 5; ++body) {
        // A roll of 900 is the car exactly on its side; 898 comes so close to it that the car
        // could balance there.
        for (int const roll : {600, 750, 898, 1000, 1300}) {
            for (int const lean : {0, 200, 370, 450}) {
                PutCar({44, kRoadRow}, 900, body);
                Drive(1);
                car->SetPosition(car->Position() + Vector3{Fixed(), 5_fx, Fixed()});
                car->roll = roll, car->pitch = lean;
                // The pose is written by hand, so the flight has to be declared as well.
                car->airborne = true;
                Drive(200);
                // The absolute value runs from 0 to 1800. Below 50 the car is level lengthways,
                // above 1750 it is level upside down, and everything between would be standing on
                // a corner.
                int const pitch = std::abs(ShortWay(car->pitch));
                EXPECT_TRUE(pitch < 50 || pitch > 1750)
                    << "body " << body << ", " << roll << ", " << lean << ": " << car->pitch;
            }
        }
    }
}

TEST_F(DrivingTest, AKerbIsClimbedAndAHighEdgeStopsACar) {
    struct {
        int edge, highest;
        bool passes;
    } const cases[] = {{2, 10, true}, {12, 1, false}, {30, 1, false}};
    for (auto const& c : cases) {
        AddModel(Plate(59, 32, c.edge, c.edge));
        City().BuildMap[44][kRoadRow] = 29;
        Build();
        PutCar({40, kRoadRow}, 900);
        driver.throttle = 60;
        double highest = 0;
        for (int i = 0; i < 120; ++i) {
            Drive(1);
            highest = std::max(highest, Y());
        }
        EXPECT_LT(highest, kGround + c.highest) << c.edge;
        EXPECT_EQ(X() > TileCentre({45, kRoadRow}).x.ToDouble(), c.passes) << c.edge;
        // The next case adds a plate with the same id but another height, so this one has to go
        // first.
        models.pop_back();
    }
}

// A ramp that turns rises there in steep ribs, which are no walls.
TEST_F(DrivingTest, TheInnerSideOfARampIsClimbed) {
    constexpr Fixed kHalf = 32_fx, kTread = 3_fx, kRib = 1_fx;
    Model ramp;
    ramp.id = 59;
    ramp.radius = 48_fx;
    Fixed height;
    // Each face starts at the height where the last one ended, which keeps the surface free of
    // gaps. The calls must therefore go from low x to high x.
    auto const rise = [&](Fixed from, Fixed to, Fixed top) {
        AddFace(ramp, {{from, height, kHalf}, {to, top, kHalf}, {to, top, -kHalf}, {from, height, -kHalf}});
        height = top;
    };
    // Sixteen rounds of 4 feet cross the tile. Each climbs 1 foot over a tread of 3 feet and 2.5
    // feet over a rib of 1 foot, so the ribs stand at about 68 degrees and the whole rises 56
    // feet.
    for (Fixed x = -kHalf; x < kHalf; x += kTread + kRib) {
        rise(x, x + kTread, height + 1_fx);
        rise(x + kTread, x + kTread + kRib, height + 2.5_fx);
    }
    AddModel(ramp);
    City().BuildMap[44][kRoadRow] = 29;
    Build();
    PutCar({42, kRoadRow}, 900);
    driver.throttle = 20;
    Drive(200);
    EXPECT_GT(X(), TileCentre({45, kRoadRow}).x.ToDouble());
}

TEST_F(DrivingTest, AWallStopsACarAndThrowsItBack) {
    City().BuildMap[44][kRoadRow] = 112;
    Build();
    double const wall = TileCentre({44, kRoadRow}).x.ToDouble() - 30;
    // Every way along the city's grid and one in between.
    for (int const heading : {900, 870, 960}) {
        server.events.clear();
        PutCar({40, kRoadRow}, heading);
        driver.throttle = 50;
        for (int i = 0; i < 120; ++i) {
            Drive(1);
            // Letting go at the first hit keeps the car from driving into the wall again, which is
            // why exactly one hit can be expected afterwards.
            if (server.Count(EventKind::kVehicleHit) > 0) driver.throttle = 0;
            ASSERT_LT(X(), wall) << heading;
        }
        EXPECT_EQ(car->speed, 0) << heading;
        EXPECT_LT(X(), wall - 12) << heading << ": the nose is out of the wall";
        ASSERT_EQ(server.Count(EventKind::kVehicleHit), 1) << heading;
        EXPECT_GT(car->frame.GetDamage(), 0) << heading;
    }
}

TEST_F(DrivingTest, WhoIsPushedAgainstAWallDoesNotBounceThereForLong) {
    City().BuildMap[44][kRoadRow] = 112;
    Build();
    PutCar({43, kRoadRow}, 2700);
    // The wall is 34 feet east of the middle of this tile, so the car's middle is now 14 feet from
    // it, with its tail towards the wall and the push going the same way.
    car->SetPosition(car->Position() + Vector3{20_fx, Fixed(), Fixed()});
    car->knockback = {45_fx, Fixed(), Fixed()};
    int bounces = 0;
    for (int i = 0; i < 60; ++i) {
        double const before = X();
        Drive(1);
        // A step that ends farther west than it began counts as a bounce. One is allowed; more
        // would mean that the car keeps jumping between the push and the wall.
        bounces += X() < before;
    }
    EXPECT_EQ(bounces, 1);
}

TEST_F(DrivingTest, WhoSteersIntoAWallScrapesAlongItAndIsHitOnce) {
    constexpr int kToRest = 200;
    constexpr double kFace = 34;  // between the wall and the middle of the street
    constexpr Tile kEastward{44, kRoadRow}, kSouthward{20, 70};
    City().BuildMap[kSouthward.x].fill(30);
    // Rows count southward and columns eastward. The left of a car going east is therefore the row
    // before it, and that of a car going south is the column after it.
    for (int i = 0; i < 26; ++i)  // on the left of the car
        City().BuildMap[kEastward.x + i][kEastward.y - 1] =
            City().BuildMap[kSouthward.x + 1][kSouthward.y + i] = 112;
    Build();
    for (Tile const start : {kEastward, kSouthward}) {
        bool const southward = start == kSouthward;
        GroundPoint const from = TileCentre(start);
        for (int body = 0; body < 5; ++body) {
            SCOPED_TRACE(testing::Message() << "body " << body << (southward ? " southward" : " eastward"));
            server.events.clear();
            int const along = southward ? 1800 : 900;
            // Five degrees to the left of the street, so that the car meets the wall at a shallow
            // angle without any steering.
            PutCar(start, along - 50, body);
            double way = 0, aside = 0;
            for (int i = 0; i < 250; ++i) {
                driver.throttle = 50;
                // Steering to the left begins with the first hit and presses the car against the
                // wall for the rest of the run, yet that lasting contact must still count as one
                // hit.
                driver.steering = server.Count(EventKind::kVehicleHit) > 0 ? -200 : 0;
                Drive(1);
                double const east = X() - from.x.ToDouble(), north = Z() - from.z.ToDouble();
                // Both streets are measured alike from here: way runs along the street and aside
                // runs towards the wall on the left. Going south, the way is the negative of north
                // and the wall lies to the east.
                way = southward ? -north : east;
                aside = southward ? east : north;
                ASSERT_LT(aside, kFace);
                // The nose rests at the wall.
                if (i >= kToRest) ASSERT_LE(std::abs(ShortWay(car->heading - along)), 30);
            }
            driver.steering = 0;
            EXPECT_EQ(server.Count(EventKind::kVehicleHit), 1);
            EXPECT_GT(way, 6 * 64);
            // Without this, a car that the wall had thrown back into the street would pass as one
            // that scrapes along it.
            EXPECT_GT(aside, kFace - 20);
        }
    }
}

TEST_F(DrivingTest, ATouchEndsWithALife) {
    for (int x = 44; x < 60; ++x) City().BuildMap[x][kRoadRow - 1] = 112;
    Build();
    PutCar({50, kRoadRow}, 750);
    // One unbroken contact is reported once. The second life meets the same wall in the same way
    // and has to report it again, so the contact of the first must not outlive it.
    for (int life = 0; life < 2; ++life) {
        server.events.clear();
        car->heading = 750;
        GroundPoint const centre = TileCentre({50, kRoadRow});
        // The wall face is 34 feet from the middle of the street, which leaves 20 feet to drive
        // before the touch.
        car->SetPosition({centre.x, Fixed::FromDouble(kGround), centre.z + 14_fx});
        car->speed = 60;
        for (int i = 0; i < 20 && server.Count(EventKind::kVehicleHit) == 0; ++i)
            driver.throttle = 40, Drive(1);
        EXPECT_EQ(server.Count(EventKind::kVehicleHit), 1) << life;
        car->life = Life::kDead;
        Drive(100);
        car->Respawn();
    }
}

TEST_F(DrivingTest, ACornerThatTheNoseClipsIsPassed) {
    City().BuildMap[48][kRoadRow - 1] = 112;
    Build();
    double const wall = TileCentre({48, kRoadRow - 1}).z.ToDouble() - 30;
    for (int const heading : {900, 2700}) {
        PutCar({heading == 900 ? 45 : 51, kRoadRow}, heading);
        // Only 3 feet lie between the car's middle and the line of the wall, so part of its front
        // meets the corner while the rest has a free way.
        car->SetPosition({car->Position().x, car->Position().y, Fixed::FromDouble(wall - 3)});
        server.events.clear();
        for (int i = 0; i < 150; ++i) driver.throttle = 50, Drive(1);
        EXPECT_EQ(server.Count(EventKind::kVehicleHit), 1) << heading;
        // The starts lie three tiles west and east of the house. Having passed it means being east
        // of it for heading 900 and west of it for 2700.
        EXPECT_EQ(X() > TileCentre({48, kRoadRow}).x.ToDouble(), heading == 900);
    }
}

TEST_F(DrivingTest, ABrushedWallTurnsTheCarAsideAndLetsItGoOn) {
    for (int x = 40; x < 60; ++x) City().BuildMap[x][kRoadRow - 1] = 112;
    Build();
    double const wall = TileCentre({44, kRoadRow - 1}).z.ToDouble() - 30;
    for (int const along : {900, 2700}) {
        for (int const angle : {50, 150, 250}) {
            for (int body = 0; body < 5; ++body) {
                server.events.clear();
                // The houses are to the north, at heading 0 or 3600. From 900 the car gets there
                // by turning to smaller angles, from 2700 by turning to larger ones.
                int const toward = along == 900 ? -angle : angle;
                PutCar({50, kRoadRow}, along + toward, body);
                car->SetPosition({car->Position().x, car->Position().y, Fixed::FromDouble(wall - 20)});
                car->speed = 60;
                double before = X();
                while (server.Count(EventKind::kVehicleHit) == 0) {
                    before = X();
                    // Asks for 60 mph from every body, whatever its top speed: at 160, 6000 / 160
                    // is 37.5 percent.
                    driver.throttle = 6000.0 / car->topSpeed;
                    Drive(1);
                    // Also ends the loop if the car goes astray and never meets the wall.
                    ASSERT_LT(std::abs(X() - TileCentre({50, kRoadRow}).x.ToDouble()), 500);
                }
                for (int i = 0; i < 20; ++i) driver.throttle += 5, Drive(1);
                EXPECT_GT(along == 900 ? X() - before : before - X(), 30)
                    << along << ", " << angle << ", " << body;
                // The range is centred halfway between the approach and the street. For an angle
                // of 50 it is 25 + 150 around that middle, so the car may point up to 15 degrees
                // beyond its approach or 15 degrees away from the wall.
                EXPECT_LT(std::abs(ShortWay(car->heading - along - toward / 2)), angle / 2 + 150);
                EXPECT_LT(Z(), wall);
                EXPECT_EQ(server.Count(EventKind::kVehicleHit), 1);
            }
        }
    }
}

TEST_F(DrivingTest, AWallTurnsACarAtOnceAndOneSeesItTurnAfterIt) {
    for (int x = 40; x < 60; ++x) City().BuildMap[x][kRoadRow - 1] = 112;
    Build();
    PutCar({50, kRoadRow}, 400);
    Drive(1);
    car->speed = 40;
    // The heading that the camera shows, taken from the x and z parts of the third column of its
    // matrix. It may differ from car->heading for a while after a hit.
    auto const seen = [this] {
        Matrix4 const body = car->CameraOrientation();
        return FixedAtan2(body.m[0][2], body.m[2][2]).Floor();
    };
    // Returns the largest turn within a single step, first of the heading itself and then of the
    // heading as seen. ShortWay keeps a change across 3600 from looking like a full turn.
    auto const steps = [&](int count) {
        int hardest = 0, hardestSeen = 0;
        for (int i = 0; i < count; ++i) {
            int const before = car->heading, seenBefore = seen();
            driver.throttle = 40, Drive(1);
            hardest = std::max(hardest, std::abs(ShortWay(car->heading - before)));
            hardestSeen = std::max(hardestSeen, std::abs(ShortWay(seen() - seenBefore)));
        }
        return std::pair(hardest, hardestSeen);
    };
    int hardest = 0;
    while (server.Count(EventKind::kVehicleHit) == 0) {
        auto const [turn, seenTurn] = steps(1);
        EXPECT_LE(seenTurn, 150);
        hardest = std::max(hardest, turn);
    }
    // The hit turns the car by 40 degrees or more within one step, while the view never turns by
    // more than 15 degrees per step and catches up during the next thirty.
    EXPECT_GE(hardest, 400);
    EXPECT_LE(steps(30).second, 150);
    EXPECT_NEAR(ShortWay(seen() - car->heading), 0, 2);
}

TEST_F(DrivingTest, AWreckLiesAsOneSawTheCar) {
    for (int x = 40; x < 60; ++x) City().BuildMap[x][kRoadRow - 1] = 112;
    Build();
    PutCar({50, kRoadRow}, 400);
    Drive(1);
    car->speed = 40;
    while (server.Count(EventKind::kVehicleHit) == 0) driver.throttle = 40, Drive(1);
    int const seen = car->SeenHeading();
    // The view must still lag behind here, or the check after the death would hold even if the
    // wreck snapped round to its true heading.
    ASSERT_GT(std::abs(ShortWay(car->heading - seen)), 50);
    car->EnterDeathState();
    EXPECT_EQ(car->SeenHeading(), seen);
}

TEST_F(DrivingTest, WhoIsPutElsewhereAfterAHitLooksAheadAtOnce) {
    for (int const again : {0, 1}) {
        SCOPED_TRACE(again ? "a new life" : "put there");
        PutCar({50, kRoadRow}, 900);
        Drive(1);
        // Leaves the view 40 degrees off, as after a hit, without needing a wall. Both a new life
        // and a restart have to drop that lag within one step.
        car->unseenTurn.Follow(car->heading + 400, true);
        if (again)
            car->Respawn();
        else
            car->restart = true;
        Drive(1);
        EXPECT_EQ(car->SeenHeading(), car->heading);
    }
}

TEST_F(DrivingTest, ACarThatTouchesAWallDrivesAwayFromItButNotIntoIt) {
    City().BuildMap[44][kRoadRow] = 112;
    Build();
    double const wall = TileCentre({44, kRoadRow}).x.ToDouble() - 30;
    for (int const heading : {900, 2700}) {
        PutCar({43, kRoadRow}, heading);
        Vector3 place = car->Position();
        place.x = Fixed::FromDouble(wall - 9);  // one end is in the wall
        car->SetPosition(place);
        driver.throttle = 0;
        Drive(2);
        for (int i = 0; i < 60; ++i) {
            driver.throttle = 20;
            Drive(1);
            ASSERT_LT(X(), wall - 5) << heading;
        }
        // Away from the wall the car must gain more than 40 feet; towards it, it must not,
        // although it has the same throttle.
        EXPECT_EQ(X() < wall - 50, heading == 2700);
    }
}

TEST_F(DrivingTest, ACarCaughtInAnAlleyIsTurnedAlongIt) {
    // Blocks that reach 26 feet from the middle of 64-foot tiles leave an alley of 64 - 52 = 12
    // feet between the two rows.
    AddModel(Block(176, 26, 40));
    for (int x = 44; x < 47; ++x)
        for (int y : {kRoadRow + 1, kRoadRow + 2}) City().BuildMap[x][y] = 113;
    Build();
    for (int const heading : {700, 1100}) {
        PutCar({45, kRoadRow + 1}, heading);
        Vector3 place = car->Position();
        // Row numbers grow as z falls, so half a tile down is the line between this row and the
        // next. There the car stands 20 degrees askew.
        place.z -= 32_fx;  // between the two rows
        car->SetPosition(place);
        for (int i = 0; i < 400; ++i) {
            driver.throttle = 15;
            Drive(1);
        }
        EXPECT_GT(X(), TileCentre({47, kRoadRow}).x.ToDouble()) << heading;
    }
}

// Whoever has come in through the gate and turned.
TEST_F(DrivingTest, WhoIsWalledInIsThrownOut) {
    Tile const yard{44, kRoadRow - 2};
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y)
            if (x != 0 || y != 0) City().BuildMap[yard.x + x][yard.y + y] = 112;
    Build();
    PutCar(yard, 900);
    auto const drive = [&](int steps) {
        for (int i = 0; i < steps; ++i) driver.throttle = 40, Drive(1);
        driver.throttle = 0;
    };
    drive(300);
    // The long pause makes the bumps of the first drive too old to count. A car that merely stands
    // in a yard isn't held fast, so the call below must refuse.
    Drive(250);
    ASSERT_EQ(car->GetTile(), yard);
    car->HandleRollover(false);
    EXPECT_FALSE(car->airborne) << "those bumps are long ago";
    // Fresh bumps against the houses are what entitles a car without a hopper to be thrown out.
    drive(150);
    car->HandleRollover(false);
    Drive(80);
    EXPECT_NE(car->GetTile(), yard);
    car->heading = 900;
    drive(100);  // down from a roof, if it must be
    EXPECT_NEAR(Y(), kGround, 1);
    EXPECT_GT(X(), TileCentre({46, yard.y}).x.ToDouble());
}

TEST_F(DrivingTest, AHopperFreesItsOwnerTooAndThenHopsAsEver) {
    Tile const yard{44, kRoadRow - 2};
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y)
            if (x != 0 || y != 0) City().BuildMap[yard.x + x][yard.y + y] = 112;
    Build();
    PutCar(yard, 900);
    for (int i = 0; i < 150; ++i) driver.throttle = 40, Drive(1);
    driver.throttle = 0;
    for (int i = 0; i < 80; ++i) {
        Vector3 const before = car->Position();
        if (i % 10 == 0) car->HandleRollover(true);
        Drive(1);
        // Getting free must look like a hop. A car set down outside in one go would cover far more
        // than 20 feet in a single step.
        ASSERT_LT(FixedDistance(car->Position(), before), 20_fx) << "it flies " << i;
    }
    EXPECT_NE(car->GetTile(), yard);
    Drive(100);
    Vector3 const place = car->Position();
    car->HandleRollover(true);
    Drive(20);
    // Twenty steps are about the top of a hop. Now that nothing holds the car, it must go straight
    // up and no longer sideways.
    EXPECT_GT(Y(), place.y.ToDouble() + 100);
    EXPECT_LT(std::hypot(X() - place.x.ToDouble(), Z() - place.z.ToDouble()), 10);
}

TEST_F(DrivingTest, WhoIsHeldUnderEavesHopsFromBesideThem) {
    Model eaves = Block(176, 30, 60);
    AddFace(eaves,
            {{-30_fx, 12_fx, -30_fx}, {30_fx, 12_fx, -30_fx}, {30_fx, 12_fx, 30_fx}, {-30_fx, 12_fx, 30_fx}});
    AddModel(eaves);
    City().BuildMap[44][kRoadRow - 1] = 113;
    Build();
    PutCar({43, kRoadRow - 1}, 900);
    // The middle is 39 feet from that of the house, so the nose is close to its wall or under the
    // eaves, where a hop straight up would be caught.
    car->SetPosition(car->Position() + Vector3{25_fx, Fixed(), Fixed()});
    Drive(2);
    Vector3 const before = car->Position();
    car->HopTo(TileCentre({40, kRoadRow}));
    // HopTo may first shift the car sideways to get clear, but by less than 20 feet and without
    // changing its height; the climb is left to the steps that follow.
    EXPECT_LT(FixedDistance(car->Position(), before), 20_fx);
    EXPECT_EQ(car->Position().y, before.y);
    Drive(20);
    EXPECT_GT(Y(), kGround + 100);
}

// A box on wheels of the city's own.
class TrafficOnTheRoadTest : public DrivingTest {
protected:
    // The van is filled in but not yet linked to a cell, so cars meet nothing until PutVan has
    // been called. It borrows the box by a plain pointer, so box_ has to live as long as van_.
    TrafficOnTheRoadTest() {
        Build();
        van_.object = box_.get();
        van_.radius = box_->radius;
        van_.flags = MoverFlag::kDrawable | MoverFlag::kRoadVehicle;
        van_.orientation = FixedMatrixFromDirection({1_fx, Fixed(), Fixed()});
    }
    // The cell must let go of the van before the fixture and its members are destroyed.
    ~TrafficOnTheRoadTest() override { UnlinkObjectFromCell(WorldToTile(van_.position), van_); }
    void PutVan(Tile tile, Fixed ahead = {}) {
        // The cell is found from the position, so unlinking has to come before the move;
        // afterwards the wrong cell would be searched.
        UnlinkObjectFromCell(WorldToTile(van_.position), van_);
        GroundPoint const centre = TileCentre(tile);
        van_.position = {centre.x + ahead, Fixed::FromDouble(kGround), centre.z};
        LinkObjectToCell(WorldToTile(van_.position), van_);
    }

    ObjectPtr const box_ = CreateObject(Block(176, 8, 10));
    CellItem van_;
};

TEST_F(TrafficOnTheRoadTest, StopsWhoeverDrivesIntoItAndLetsHimBackAway) {
    PutVan({48, kRoadRow});
    PutCar({44, kRoadRow}, 900);
    for (int i = 0; i < 100; ++i) {
        driver.throttle = 60;
        Drive(1);
        ASSERT_LT(X(), van_.position.x.ToDouble() - 8);
        ASSERT_NEAR(Y(), kGround, 1);
    }
    EXPECT_GT(server.Count(EventKind::kVehicleHit), 0);
    double const stopped = X();
    driver.throttle = 0;
    while (car->speed != 0) Drive(1);
    // The gear changes only at a standstill, hence the wait for speed 0.
    car->SelectGear();
    for (int i = 0; i < 60; ++i) driver.throttle = 30, Drive(1);
    EXPECT_LT(X(), stopped - 40);
}

TEST_F(TrafficOnTheRoadTest, WhoeverIsCaughtInItCanHopAway) {
    PutCar({44, kRoadRow}, 900);
    // The van appears in the very tile where the car stands, so the two overlap from the start,
    // and driving alone doesn't get the car out of the tile.
    PutVan({44, kRoadRow});
    for (int i = 0; i < 20; ++i) driver.throttle = 40, Drive(1);
    ASSERT_EQ(car->GetTile(), WorldToTile(van_.position));
    driver.throttle = 0;
    car->HandleRollover(false);
    Drive(80);
    EXPECT_GT(std::abs(X() - van_.position.x.ToDouble()), 40);
    EXPECT_NEAR(Y(), kGround, 0.1);
}

TEST_F(TrafficOnTheRoadTest, NeitherHurtsNorThrowsWhoeverItDrivesThrough) {
    PutCar({44, kRoadRow}, 0);
    Drive(2);
    Vector3 const place = car->Position();
    // The van is moved a foot per step across the parked car, from one tile before it to one
    // behind. It may push the car a little, but must not lift it or count as a hit.
    for (int way = -64; way <= 64; ++way) {
        PutVan({44, kRoadRow}, Fixed::FromInt(way));
        Drive(1);
        ASSERT_NEAR(Y(), kGround, 1) << way;
    }
    EXPECT_EQ(server.Count(EventKind::kVehicleHit), 0);
    EXPECT_LT(FixedDistance(car->Position(), place), 32_fx);
}

TEST_F(DrivingTest, WhoIsWalledInIsNotThrownAgainstATower) {
    Model tower = Block(176, 30, 300);
    // The radius has to reach the top corners: the root of 300² + 30² + 30² is about 303.
    tower.radius = 310_fx;
    AddModel(tower);
    Tile const yard{44, kRoadRow - 2};
    // Towers stand beside the yard and to its south, and houses 40 feet high only to the north. A
    // hop rises about 152 feet, so that is the one side where it can clear the top.
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y)
            if (x != 0 || y != 0) City().BuildMap[yard.x + x][yard.y + y] = y < 0 ? 112 : 113;
    City().BuildMap[yard.x][yard.y - 3] = 29;  // farther than the road behind the towers
    Build();
    PutCar(yard, 900);
    for (int i = 0; i < 300; ++i) driver.throttle = 40, Drive(1);
    ASSERT_EQ(car->GetTile(), yard);
    driver.throttle = 0;
    car->HandleRollover(false);
    Drive(80);
    EXPECT_NE(car->GetTile(), yard);
}

ObjectPtr Hedge() {
    Model hedge = Block(176, 30, 6);
    // Squeezes the block from 30 to 2 feet on either side in x, which leaves a hedge 4 feet thick,
    // 60 feet long and 6 feet high across the road.
    for (Vector3& corner : hedge.vertices) corner.x = corner.x / 15;
    return CreateObject(hedge);
}

TEST_F(DrivingTest, WhoFallsAstrideAHedgeLiesOnItAndDrivesOn) {
    models.push_back(Hedge());
    City().BuildMap[44][kRoadRow] = 113;
    Build();
    PutCar({44, kRoadRow}, 900);
    car->SetPosition(car->Position() + Vector3{Fixed(), 4_fx, Fixed()});
    for (int i = 0; i < 40; ++i) {
        Drive(1);
        // The wheels hang on both sides of the hedge while the body rests on it, so the car has to
        // stay up without counting as airborne.
        ASSERT_GT(Y(), kGround + 3) << i;
    }
    EXPECT_FALSE(car->airborne);
    for (int i = 0; i < 60; ++i) driver.throttle = 30, Drive(1);
    EXPECT_GT(X(), TileCentre({45, kRoadRow}).x.ToDouble());
    EXPECT_NEAR(Y(), kGround, 0.1);
}

TEST_F(DrivingTest, WhoHitsAWallOnTheWayUpAHillStopsThere) {
    // The levels rise by one per column from 5 at column 50 to 12 at column 57, then stay there.
    // That is 32 feet per 64, about 27 degrees.
    for (int x = 50; x < 60; ++x) City().AltMap[x].fill(static_cast<std::uint16_t>(std::min(x - 45, 12)));
    City().BuildMap = {};
    City().BuildMap[54][kRoadRow] = 112;
    Build();
    PutCar({45, kRoadRow}, 900);
    double highest = 0;
    for (int i = 0; i < 150; ++i) {
        driver.throttle = 100;
        Drive(1);
        // Height is taken above the slope at the car's place, because the climb itself would hide
        // a car that is lifted up the wall.
        highest =
            std::max(highest, (Y() - GetTerrainHeight(car->Position().x, car->Position().z).ToDouble()));
    }
    EXPECT_LT(X(), TileCentre({54, kRoadRow}).x.ToDouble());
    EXPECT_LT(highest, 8);
}

TEST_F(DrivingTest, AHedgeBetweenTheAxlesHoldsNobodyFast) {
    models.push_back(Hedge());
    City().BuildMap[44][kRoadRow] = 113;
    Build();
    for (int const heading : {900, 2700}) {
        // The car stands across the hedge from the start, with its front wheels on one side and
        // its rear wheels on the other.
        PutCar({44, kRoadRow}, heading);
        Drive(2);
        for (int i = 0; i < 40; ++i) {
            driver.throttle = 30;
            Drive(1);
        }
        EXPECT_GT(std::abs(X() - TileCentre({44, kRoadRow}).x.ToDouble()), 60) << heading;
    }
}

TEST_F(DrivingTest, AHopBelowARoofDoesNotSinkTheCar) {
    City().BuildMap[44][kRoadRow] = 112;
    Build();
    PutCar({43, kRoadRow}, 900);
    Vector3 place = car->Position();
    // The wall is 30 feet from the middle of the house, so the car's middle is 8 feet from it and
    // its nose gets in the way of the roof during the hop.
    place.x = TileCentre({44, kRoadRow}).x - 38_fx;
    car->SetPosition(place);
    Drive(2);
    car->HandleRollover(true);
    for (int i = 0; i < 80; ++i) {
        Drive(1);
        ASSERT_GT(Y(), kGround - 1);
    }
}

// A hill two levels high with a tunnel below it.
class TunnelTest : public ProvingGround {
protected:
    // The hill fills columns 50 to 56 at level 6, 64 feet above the street. Only the two mouths
    // are cut back down to level 4, which must happen after the fill. Their roofs lie at 40 feet
    // and have a lower face at 30, so there is something to meet from below.
    TunnelTest() {
        AddModel(Plate(29, 32, 0, 0));
        for (int const mouth : {376, 378}) {
            // Its roof has an underside.
            Model roof = Plate(mouth, 32, 40, 40);
            AddFace(roof, {{-32_fx, 30_fx, -32_fx},
                           {32_fx, 30_fx, -32_fx},
                           {32_fx, 30_fx, 32_fx},
                           {-32_fx, 30_fx, 32_fx}});
            AddModel(roof);
        }
        AddModel(Plate(399, 32, 30, 30));
        for (int x = 50; x <= 56; ++x) {
            City().AltMap[x].fill(6);
            City().BuildMap[x][kRoadRow] = 0;
        }
        for (int const mouth : {50, 56}) City().AltMap[mouth][kRoadRow] = 4;
        City().BuildMap[50][kRoadRow] = 65;
        City().BuildMap[56][kRoadRow] = 63;
        Build();
        MarkOverpassCells();
    }
};

TEST_F(TunnelTest, ACarDrivesThroughOnTheLevelOfTheRoad) {
    PutCar({47, kRoadRow}, 900);
    driver.throttle = 40;
    bool wasInside = false;
    for (int i = 0; i < 250; ++i) {
        Drive(1);
        // The hill is 64 feet higher here, so a car that took its height from the terrain would
        // jump at once.
        ASSERT_NEAR(Y(), kGround, 0.1) << X();
        wasInside |= car->surface == Surface::kTunnel;
    }
    EXPECT_TRUE(wasInside);
    EXPECT_GT(X(), TileCentre({58, kRoadRow}).x.ToDouble());
    EXPECT_EQ(server.Count(EventKind::kVehicleHit), 0);
}

TEST_F(TunnelTest, ItsSideWallsHoldTheCar) {
    PutCar({47, kRoadRow}, 900);
    driver.throttle = 40;
    while (car->surface != Surface::kTunnel) Drive(1);
    // Takes the car well past the mouth, so that it meets a side wall and not the entrance.
    Drive(8);
    car->heading = 1100;
    double const wall = TileCentre({50, kRoadRow}).z.ToDouble() - 32;
    for (int i = 0; i < 100 && car->surface == Surface::kTunnel; ++i) {
        driver.throttle = 40;
        Drive(1);
        ASSERT_GT(Z(), wall);
        ASSERT_NEAR(Y(), kGround, 0.5);
    }
    EXPECT_GT(server.Count(EventKind::kVehicleHit), 0);
}

TEST_F(TunnelTest, OthersMayPushItAgainstTheWallButNotOutOntoTheHill) {
    PutCar({47, kRoadRow}, 900);
    driver.throttle = 40;
    while (X() < TileCentre({52, kRoadRow}).x.ToDouble()) Drive(1);
    for (int i = 0; i < 400; ++i) {
        driver.throttle = 0;
        // The push is set anew in every step, so it never fades, and it changes sides every 50
        // steps to try both walls.
        car->knockback.z = i % 100 < 50 ? 40_fx : -40_fx;
        car->yawSpin = 900;  // so that every corner meets the wall
        Drive(1);
        // The ceiling is at 30 feet; a car above 28 would be on its way through it to the hill.
        ASSERT_LT(Y(), kGround + 28) << i;
    }
}

// There is less room to turn over than under the sky.
TEST_F(TunnelTest, WhoLiesOnHisRoofIsRightedAtOnce) {
    // On the roof by pitch, on the roof by roll, on its side and on its nose.
    for (auto const& [pitch, roll] : {std::pair{1800, 0}, {0, 1800}, {0, 900}, {2700, 0}}) {
        PutCar({47, kRoadRow}, 900);
        driver.throttle = 40;
        while (X() < TileCentre({53, kRoadRow}).x.ToDouble()) Drive(1);
        driver.throttle = car->speed = 0;
        car->pitch = pitch, car->roll = roll;
        Drive(10);
        car->HandleRollover(false);
        Drive(40);
        EXPECT_FALSE(IsLeaning(car->pitch) || IsLeaning(car->roll)) << pitch << ", " << roll;
    }
}

TEST_F(TunnelTest, TheHillAboveIsDrivenOverOnTop) {
    PutCar({53, kRoadRow - 3}, 1800);
    driver.throttle = 30;
    for (int i = 0; i < 160; ++i) {
        Drive(1);
        // Two levels of 32 feet above the street, even where the tunnel runs below: the car must
        // keep to the surface it came on.
        ASSERT_NEAR(Y(), kGround + 64, 1) << Z();
    }
    EXPECT_LT(Z(), TileCentre({53, kRoadRow + 1}).z.ToDouble());
}

TEST_F(DrivingTest, ACarSinksInDeepWater) {
    FloodColumns(45, 60);
    PutCar({43, kRoadRow}, 900);
    driver.throttle = 30;
    for (int i = 0; i < 200 && car->life != Life::kDead; ++i) Drive(1);
    EXPECT_EQ(car->life, Life::kDead);
    EXPECT_EQ(car->surface, Surface::kDeepWater);
    EXPECT_LT(X(), TileCentre({47, kRoadRow}).x.ToDouble()) << "it doesn't swim";

    for (int i = 0; i < 40; ++i) {
        // The waves change the height of the water, and the wreck has to follow it exactly in
        // every step.
        AnimateWater(kStepSeconds);
        Drive(1);
        Vector3 const wreck = car->Position();
        ASSERT_EQ(wreck.y, GetTerrainHeight(wreck.x, wreck.z)) << "no wave hides it from the camera";
    }
}

TEST_F(DrivingTest, AWreckInATunnelIsCircledSoCloselyThatTheCameraStaysInIt) {
    PutCar({43, kRoadRow}, 900);
    car->life = Life::kDead;
    car->surface = Surface::kTunnel;
    CTarmavoxCamera& camera = GameCamera();
    camera.SetVehicle(car.get());
    for (int i = 0; i < 300; ++i) {
        Drive(1);
        camera.Update();
        // The camera gets three seconds to draw in from wherever it was before the distance
        // counts.
        if (i > 60) {
            ASSERT_LT(FixedDistance(camera.GetPosition(), car->Position()), 36_fx) << i;
        }
    }
    // The camera is shared and would keep pointing to a car that goes away with this test.
    camera.SetVehicle(nullptr);
}

TEST_F(DrivingTest, WhoStopsInAGaragesYardDrivesInAndComesOutForGood) {
    City().BuildMap[44][kRoadRow] = 124;
    Build();
    PutCar({42, kRoadRow}, 900);
    driver.throttle = 15;
    while (X() < TileCentre({44, kRoadRow}).x.ToDouble() - 20) Drive(1);
    // Being in the yard isn't enough: the garage takes the car only once it has stopped.
    EXPECT_EQ(car->life, Life::kDriving);
    driver.throttle = 0;
    for (int i = 0; i < 100 && car->life == Life::kDriving; ++i) Drive(1);
    EXPECT_EQ(car->life, Life::kOutOfPlay);
    EXPECT_FALSE(car->IsEngineRunning());

    car->LeaveGarage();
    car->SetEngineRunning(true);
    Drive(20);
    // Until it has left the garage's ground the car keeps this state. If it counted as driving at
    // once, standing in the yard would take it straight back in.
    EXPECT_EQ(car->life, Life::kLeavingGarage) << "it may wait in the yard";
    driver.throttle = 15;
    for (int i = 0; i < 200 && car->surface == Surface::kGarage; ++i) Drive(1);
    EXPECT_EQ(car->life, Life::kDriving);
    EXPECT_LT(X(), TileCentre({44, kRoadRow}).x.ToDouble()) << "back on the way it came";
}

TEST_F(DrivingTest, ABootlegTurnEndsFacingBack) {
    Build();
    PutCar({40, kRoadRow}, 900);
    driver.throttle = 40;
    Drive(60);
    double const z = Z();
    car->SetHardTurn(true);
    car->SetBrakeSlide(true);
    driver.steering = 60;
    // Hard turn, brake slide and steering have to come together. Twelve steps, or 0.6 seconds,
    // must then suffice for half a turn from 900 to 2700 and for the stop.
    Drive(12);
    EXPECT_EQ(car->heading, 2700);
    EXPECT_EQ(car->speed, 0);
    EXPECT_FALSE(car->spinning);
    EXPECT_NEAR(Z(), z, 0.01) << "it slides on in its old direction";
    EXPECT_GT(car->tires.GetDamage(), 0);
}

TEST_F(DrivingTest, WithoutFuelACarRollsOut) {
    Build();
    PutCar({40, kRoadRow}, 900);
    driver.throttle = 50;
    Drive(60);
    EXPECT_EQ(car->speed, 80);
    car->fuel = 0;
    // The throttle still asks for 80, but without fuel the speed falls by at least 5 per step.
    Drive(16);
    EXPECT_EQ(car->speed, 0);
}

TEST_F(DrivingTest, TheWorldIsARing) {
    Build();
    struct {
        double x, z;
        int heading;
        double newX, newZ;
    } const cases[] = {
        {4095.9, 0, 900, -12288, 0},
        {-12287.9, 0, 2700, 4096, 0},
        {0, 12287.9, 0, 0, -4096},
        {0, -4095.9, 1800, 0, 12288},
    };
    for (auto const& c : cases) {
        PutCar({40, kRoadRow}, c.heading);
        car->SetPosition({Fixed::FromDouble(c.x),
                          GetTerrainHeight(Fixed::FromDouble(c.x), Fixed::FromDouble(c.z)),
                          Fixed::FromDouble(c.z)});
        driver.throttle = 20;
        GameCamera().SetVehicle(car.get());
        GameCamera().SetView(1);
        // Brings the camera up to the car first, so that a large distance later can only come from
        // the crossing, when it has to change sides together with the car.
        for (int step = 0; step < 100; ++step) GameCamera().Update();
        for (int step = 0; step < 10; ++step) {
            Drive(1);
            GameCamera().Update();
            EXPECT_LT(FixedDistance(GameCamera().GetPosition(), car->Position()), 100_fx) << step;
        }
        GameCamera().SetView(0);
        EXPECT_NEAR(X(), c.newX, 10) << c.heading;
        EXPECT_NEAR(Z(), c.newZ, 10) << c.heading;
        EXPECT_EQ(car->odometer, 0) << "the way round the world doesn't count";
    }
}

TEST_F(DrivingTest, TheAirfoilCarriesTheCarOverWater) {
    FloodColumns(45, 50);
    PutCar({43, kRoadRow}, 900);
    car->InstallModById(Catalogue().FindItemIdByName("airfoil"));
    car->airfoil.Activate();
    Drive(10);
    // The car floats a foot above the street even before it reaches the water.
    EXPECT_NEAR(Y(), kGround + 1, 0.01);
    driver.throttle = 40;
    Drive(200);
    EXPECT_GT(X(), TileCentre({51, kRoadRow}).x.ToDouble());
    // The same kind of water kills a car without an airfoil; with one, not even the engine may
    // suffer.
    EXPECT_EQ(car->engine.GetDamage(), 0);
}

}  // namespace
}  // namespace tarmavox
