/*
 * Puts a car among simple blocks and checks where the camera goes and what it sees, one update
 * after another. The car and the city are the camera's only sources here, and the tests change
 * their fields between updates. An update moves the camera a little towards its place, whereas
 * Settle brings it there at once; tests of smooth movement compare neighbouring updates. Lengths
 * are in feet, y is up, and angles are in tenths of a degree. The far clip belongs to the whole
 * program, so a test that sets it must put it back.
 */
#include "game/engine/camera.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <string>
#include <tuple>
#include <vector>

#include "game/engine/view.h"

namespace tarmavox {
namespace {

// The picture reaches 23 degrees up and down from its middle.
constexpr Angle kHalfPicture = 230_fx;

class Car : public CameraVehicle {
public:
    Vector3 CameraPosition() const override { return position; }
    Matrix4 CameraOrientation() const override {
        Matrix4 orientation = Matrix4::Identity();
        // Turned by the negative angle so that heading 0 looks along +z and heading 900 along +x.
        MatrixRotateY(-Fixed::FromInt(heading), orientation);
        return orientation;
    }
    int HeadingTenths() const override { return heading; }
    Situation CameraSituation() const override { return situation; }
    bool InReverse() const override { return reverse; }
    int Speed() const override { return speed; }
    int TopSpeed() const override { return topSpeed; }

    // The blocks of the city are placed around this x and z, so a test that moves the car doesn't
    // move them along.
    Vector3 position{1000_fx, 5_fx, 2000_fx};
    int heading = 0;
    Situation situation = Situation::Driving;
    bool reverse = false;
    int speed = 0, topSpeed = 100;
};

// A box along the axes. Its faces don't belong to it, so a car standing exactly on top of one
// isn't inside.
struct Block {
    Vector3 least, greatest;
    bool isHouse;

    bool Holds(Vector3 const& point) const {
        // Takes the axis as a pointer to a member, so one comparison serves x, y and z.
        auto const within = [&](Fixed Vector3::*axis) {
            return least.*axis < point.*axis && point.*axis < greatest.*axis;
        };
        return within(&Vector3::x) && within(&Vector3::y) && within(&Vector3::z);
    }
};

class City : public CameraSurroundings {
public:
    // Walks from one point to the other a foot at a time and gives the length of the free way.
    // Land ends it at once. A house ends it too, but never nearer than the clearing: with a
    // clearing of 60, one met at 20 still leaves 60 free, and the walk goes on to look for land up
    // to there. Two equal points give 0.
    Fixed FreeSight(Vector3 const& from, Vector3 const& to, Fixed clearing) const override {
        Vector3 direction = to - from;
        // Makes the direction one foot long and returns the length it had, so it must come before
        // the walk.
        Fixed const whole = FixedNormalize(direction);
        Fixed free = whole;
        for (Fixed way; way < free; way += 1_fx) {
            if (IsInLand(from + direction * way)) return way;
            if (Holds(from + direction * way, true)) free = Min(free, Max(way, clearing));
        }
        return free;
    }
    // Houses that hide the car aren't drawn.
    bool Sees(Vector3 const& from, Vector3 const& to) const {
        Fixed const distance = FixedDistance(from, to);
        // With the whole distance as clearing no house can shorten the way, so only land hides
        // anything. The extra foot makes up for the length of a step.
        return FreeSight(from, to, distance) + 1_fx >= distance;
    }
    std::optional<Fixed> GetNearbyExplosion() const override { return explosion; }
    void CockpitVisible(bool visible) override { cockpit = visible; }

    bool IsInLand(Vector3 const& point) const override { return point.y < 0_fx || Holds(point, false); }
    // In reach of the car's middle: x and z count from there.
    void Put(int west, int low, int south, int east, int high, int north, bool isHouse = false) {
        auto const at = [](int x, int y, int z) {
            return Vector3{Fixed::FromInt(1000 + x), Fixed::FromInt(y), Fixed::FromInt(2000 + z)};
        };
        blocks.push_back({at(west, low, south), at(east, high, north), isHouse});
    }

    std::vector<Block> blocks;
    std::optional<Fixed> explosion;
    bool cockpit = false;

private:
    bool Holds(Vector3 const& point, bool isHouse) const {
        return std::ranges::any_of(blocks,
                                   [&](Block const& b) { return b.isHouse == isHouse && b.Holds(point); });
    }
};

class CameraTest : public testing::Test {
protected:
    CameraTest() {
        camera_.SetSurroundings(&city_);
        camera_.SetVehicle(&car_);
    }
    void Steps(int count) {
        while (count-- > 0) camera_.Update();
    }
    // Measured along the axes of the world. At heading 0 a negative z is behind the car, but at
    // heading 900 behind is a negative x.
    Vector3 FromCar() const { return camera_.GetPosition() - car_.position; }
    // The angle below the picture's middle.
    Angle Below(Vector3 const& way) const {
        Vector3 const seen = TransformDirection(way, *camera_.GetViewMatrix());
        return WrapAngle(FixedAtan2(-seen.y, seen.z));
    }

    Car car_;
    City city_;
    CTarmavoxCamera camera_;
};

TEST_F(CameraTest, TheCockpitMovesWithTheCar) {
    car_.heading = 900;
    Steps(1);
    // Behind is -x at this heading, so the seat turns with the car.
    EXPECT_NEAR(FromCar().x.ToDouble(), -1, 0.01) << "one unit behind the middle, heading +x";
    EXPECT_EQ(FromCar().y, 4_fx);
    EXPECT_TRUE(city_.cockpit);
    Vector3 const ahead = TransformDirection({1_fx, 0_fx, 0_fx}, *camera_.GetViewMatrix());
    EXPECT_GT(ahead.z, 0.99_fx);
}

TEST_F(CameraTest, TheChaseViewSettlesBehindTheCarAndLooksAtIt) {
    Steps(1);
    camera_.NextView();
    EXPECT_EQ(camera_.CurrentView().kind, ViewKind::Chase);
    // Long enough for the camera to come to rest; what follows would fail while it is still on its
    // way.
    Steps(300);
    EXPECT_LT(FromCar().z, -40_fx);
    EXPECT_NEAR(FromCar().x.ToDouble(), 0, 1);
    Vector3 const car = TransformDirection(-FromCar(), *camera_.GetViewMatrix());
    EXPECT_GT(car.z, 40_fx);
    EXPECT_NEAR(car.x.ToDouble(), 0, 1);

    car_.reverse = true;
    Steps(100);
    EXPECT_GT(FromCar().z, 40_fx) << "driving backwards it is seen from the front";
}

TEST_F(CameraTest, TheViewsGoRound) {
    // Six changes must end at the first view again.
    for (int i = 0; i < 6; ++i) camera_.NextView();
    EXPECT_EQ(camera_.GetViewIndex(), 0);
}

TEST_F(CameraTest, NobodySeesTheCarFromWithinOnTheWayOutOfTheCockpitAndBack) {
    Steps(1);
    Vector3 const seat = FromCar();
    // Tries the way out to a near view and to the far one, each followed by the way back.
    for (int view : {1, 0, 3, 0}) {
        camera_.SetView(view);
        for (int step = 0; step < 30; ++step) {
            // Asked before the update, as the answer is about the place the camera will have after
            // it. The car is drawn or left out accordingly.
            bool const carIsHidden = camera_.WillBeInCockpit();
            Steps(1);
            EXPECT_EQ(FromCar() == seat, carIsHidden) << "to view " << view << ", step " << step;
            // There is nothing between the seat and 25 feet, where the camera would be inside the
            // car's body.
            EXPECT_TRUE(FromCar() == seat || FixedLength(FromCar()) > 25_fx)
                << "to view " << view << ", step " << step;
        }
        EXPECT_EQ(FromCar() == seat, view == 0);
    }
}

TEST_F(CameraTest, WhereverTheCarStandsItIsSeenAndSoIsTheWayBeforeIt) {
    struct {
        char const* where;
        std::array<int, 6> block;
        bool isHouse;
        int nearest;  // the camera may come in the far view
    } const cases[] = {
        {"with its tail at a house", {-100, 0, -200, 100, 100, -20}, true, 150},
        {"far before a high house", {-100, 0, -400, 100, 600, -100}, true, 150},
        {"below a highway", {-1000, 27, -100, 1000, 32, 100}, false, 35},
        {"below a wide roof", {-1000, 27, -1000, 1000, 32, 1000}, false, 35},
        {"before a lamp", {-1, 0, -41, 1, 60, -40}, false, 300},
    };
    for (auto const& c : cases) {
        city_.blocks.clear();
        // Spreads the six numbers over the sides that Put expects.
        std::apply([&](auto... sides) { city_.Put(sides..., c.isHouse); }, c.block);
        for (int view : {1, 2, 3}) {
            camera_.SetView(view);
            Steps(300);
            // A point beside and above the car's middle; a clear line to it means that more than a
            // sliver of the car shows.
            Vector3 const eye = camera_.GetPosition(), side = car_.position + Vector3{6_fx, 6_fx, {}};
            Steps(7);
            // A camera that swings between two places would be caught by these seven further
            // updates.
            EXPECT_LT(FixedDistance(camera_.GetPosition(), eye), 1_fx) << c.where << ", view " << view;
            EXPECT_FALSE(city_.IsInLand(eye)) << c.where << ", view " << view;
            EXPECT_TRUE(city_.Sees(eye, side)) << c.where << ", view " << view;
            // The point lies on the street, 5 below the car's middle and 50 ahead. It may not be
            // higher than the picture's upper edge.
            EXPECT_GT(Below(Vector3{{}, -5_fx, 50_fx} - FromCar()), -kHalfPicture)
                << "the street is seen " << c.where << ", view " << view;
        }
        // After the loop this is the far view, the last one tried. Behind the lamp it must stay
        // over 300 away, while the decks may bring it as near as 35.
        EXPECT_GT(FixedLength(FromCar()), Fixed::FromInt(c.nearest)) << c.where;
    }
}

TEST_F(CameraTest, BelowAHighwayTheCarStaysInSightAndTheViewChangesGently) {
    constexpr int kBefore = 400, kWidth = 128, kBeyond = 700;
    // A mile an hour is 1.47 feet a second, and there are 20 updates in one. At 80 the car thus
    // moves 5.88 feet each time.
    constexpr double kFeetPerMphStep = 1.47 / 20;
    city_.Put(-1000, 27, 0, 1000, 32, kWidth);
    car_.position.y = 1_fx;
    for (int speed : {30, 50, 80}) {
        for (int view : {2, 3}) {
            // Gives 3 to 8 tenths of a degree. Only the view is turned; the car still moves
            // straight along z.
            car_.heading = speed / 10;  // nobody drives quite straight
            car_.speed = speed;
            car_.position.z = Fixed::FromInt(2000 - kBefore);
            camera_.SetView(view);
            camera_.Settle();
            // The undisturbed distance, 400 feet before the deck. The camera has to be back near
            // it at the end of the way.
            Fixed const own = FixedLength(FromCar());
            while (car_.position.z < Fixed::FromInt(2000 + kWidth + kBeyond)) {
                std::string const when = "view " + std::to_string(view) + " at " + std::to_string(speed) +
                                         " mph, " + std::to_string(car_.position.z.Floor() - 2000) + " ft on";
                Fixed const before = FixedLength(FromCar());
                car_.position.z += Fixed::FromDouble(speed * kFeetPerMphStep);
                Steps(1);
                EXPECT_TRUE(city_.Sees(camera_.GetPosition(), car_.position + Vector3{6_fx, 6_fx, {}}))
                    << when;
                // Relative to the distance itself: from 100 feet away, a single update may change
                // it by less than 7.
                EXPECT_LT(Abs(FixedLength(FromCar()) - before), before * 0.07_fx) << when;
            }
            EXPECT_NEAR(FixedLength(FromCar()).ToDouble(), own.ToDouble(), 10);
        }
    }
}

TEST_F(CameraTest, WhoeverStopsBelowAHighwayOrJustBeyondItSeesHisCarFromBelowTheDeck) {
    city_.Put(-1000, 27, 0, 1000, 32, 128);
    // The deck ends at 128, so at 160 the car is already 32 feet beyond it while the camera's
    // place is still below or behind it.
    for (int place : {40, 80, 120, 160}) {
        for (int view : {2, 3}) {
            car_.position.z = Fixed::FromInt(2000 + place);
            camera_.SetView(view);
            camera_.Settle();
            std::string const where = std::to_string(place) + " ft on, view " + std::to_string(view);
            EXPECT_TRUE(city_.Sees(camera_.GetPosition(), car_.position + Vector3{6_fx, 6_fx, {}})) << where;
            EXPECT_LT(camera_.GetPosition().y, 27_fx) << where;
            EXPECT_GT(FixedLength(FromCar()), 60_fx) << where;
        }
    }
}

TEST_F(CameraTest, AcrossATunnelTheCameraStandsAsideInsteadOfAtTheWall) {
    // Two walls 60 feet apart and a ceiling at 28, long enough that the ends don't matter.
    city_.Put(-100, 0, -1000, -30, 60, 1000);
    city_.Put(30, 0, -1000, 100, 60, 1000);
    city_.Put(-100, 28, -1000, 100, 60, 1000);
    car_.situation = CameraVehicle::Situation::Tunnel;
    for (int heading = 0; heading < 3600; heading += 300) {
        for (int aside : {-14, 0, 14}) {
            car_.heading = heading;
            car_.position.x = Fixed::FromInt(1000 + aside);
            camera_.SetView(3);
            camera_.Settle();
            std::string const how = "heading " + std::to_string(heading) + ", aside " + std::to_string(aside);
            // Across the tunnel a wall is only 16 to 44 feet from the car's middle, so this
            // distance can't be kept straight behind it in every case.
            EXPECT_GE(FixedLength(FromCar()), 29_fx) << how;
            EXPECT_LT(FromCar().y, 15_fx) << how;
            auto const [sine, cosine] = SinCos(Fixed::FromInt(heading));
            // The sum is how far the camera is ahead along the heading. At 900 the sine is 1 and
            // the cosine 0, which leaves x alone.
            EXPECT_LT(FromCar().x * sine + FromCar().z * cosine, 5_fx) << "never from before it, " << how;
        }
    }
}

TEST_F(CameraTest, WhoDrivesIntoATunnelIsSeenFromBehindAllTheWay) {
    city_.Put(-1000, 8, -1000, 1000, 60, -20);  // the hill above its mouth
    car_.situation = CameraVehicle::Situation::Tunnel;
    car_.speed = 40;
    for (int view : {1, 2, 3}) {
        camera_.SetView(view);
        camera_.Settle();
        // Behind the car only the lowest 8 feet are free. The camera has to go down into them and
        // may not swing round to the side.
        EXPECT_LT(Abs(FromCar().x), 1_fx) << view;
    }
}

TEST_F(CameraTest, TheCameraNeitherLeapsNorSpinsWhereAHouseAppears) {
    camera_.SetView(2);
    Steps(200);
    // The block comes from one update to the next, right where the camera's line to the car runs.
    city_.Put(-100, 0, -110, 100, 60, -60);
    for (int step = 0; step < 100; ++step) {
        Vector3 const before = FromCar();
        // Turning to reverse while the camera is still adapting makes it cross to the other side
        // as well.
        car_.reverse = step > 50;
        Steps(1);
        EXPECT_LT(FixedDistance(FromCar(), before), FixedLength(before) * 0.7_fx) << step;
    }
}

TEST_F(CameraTest, WhereAWallTurnsTheCarTheCameraComesBesideItWithoutALeap) {
    city_.Put(20, 0, -400, 200, 200, 100);
    for (int view : {1, 2, 3}) {
        car_.heading = 0;
        camera_.SetView(view);
        camera_.Settle();
        // 20 degrees to the left. The place behind the car swings to the right by the same angle
        // and so into the wall.
        car_.heading = 3400;
        for (int step = 0; step < 60; ++step) {
            Vector3 const before = FromCar();
            Steps(1);
            // The camera may come closer, but by less than 30 percent in one update.
            EXPECT_GT(FixedLength(FromCar()), FixedLength(before) * 0.7_fx)
                << "view " << view << ", step " << step;
            EXPECT_FALSE(city_.IsInLand(camera_.GetPosition()));
        }
        // At 40 feet behind, the camera must be more than 10 to the right, so it has followed the
        // turn and doesn't stay straight back along the wall.
        EXPECT_GT(FromCar().x, -FromCar().z / 4) << "behind the car, in view " << view;
    }
}

TEST_F(CameraTest, InANarrowNookTooTheCameraComesBehindTheCar) {
    city_.Put(-200, 0, -200, -15, 200, 200);
    city_.Put(15, 0, -200, 200, 200, 200);
    city_.Put(-200, 0, -200, 200, 200, -15);
    // The roof begins at 14 and reaches to 12 feet before the car's middle, so the only way out is
    // to the front.
    city_.Put(-200, 14, -200, 200, 200, 12);
    for (int view : {1, 2, 3}) {
        // Facing the back wall, the car has the open side behind it. Turning it round leaves the
        // camera before it, and it has to find room in the 15 feet at the back.
        car_.heading = 1800;
        camera_.SetView(view);
        camera_.Settle();
        car_.heading = 0;
        Steps(200);
        EXPECT_LT(FromCar().z, 0_fx) << "view " << view;
    }
}

TEST_F(CameraTest, WhatHidesTheCarALittleOrForAMomentHardlyMovesTheCamera) {
    struct {
        char const* what;
        int halfWidth, steps;
        Fixed farthest;
    } const cases[]{{"a lamp post stands there", 1, 100, 1_fx}, {"a pillar passes", 8, 3, 60_fx}};
    for (auto const& [what, halfWidth, steps, farthest] : cases) {
        camera_.SetView(2);
        camera_.Settle();
        Vector3 const before = FromCar();
        city_.Put(-halfWidth, 0, -62, halfWidth, 100, -60);
        for (int step = 0; step < 100; ++step) {
            // The lamp post outlasts its 100 updates and is still there when the pillar comes. It
            // stands within the pillar's bounds, and both go at update 3.
            if (step == steps) city_.blocks.clear();
            Steps(1);
            EXPECT_LT(FixedDistance(FromCar(), before), farthest) << what << ", step " << step;
        }
        // Once the pillar has passed, the camera must return to where it was.
        EXPECT_LT(FixedDistance(FromCar(), before), 2_fx) << what;
    }
}

TEST_F(CameraTest, WhoeverSelectsReverseBetweenHousesKeepsSightOfHisCar) {
    city_.Put(-400, 0, -1000, -40, 70, 1000, true);
    city_.Put(40, 0, -1000, 400, 70, 1000, true);
    for (int view : {1, 2, 3}) {
        camera_.SetView(view);
        Steps(200);
        int hiddenSteps = 0;
        for (int step = 0; step < 200; ++step) {
            // Backwards for the first half and forwards for the second, so the camera has to
            // change sides twice between the rows.
            car_.reverse = step < 100;
            Steps(1);
            Vector3 const eye = camera_.GetPosition(), roof = car_.position + Vector3{0_fx, 4_fx, 0_fx};
            hiddenSteps += !city_.Sees(eye, roof);
        }
        EXPECT_LT(hiddenSteps, 8) << "view " << view;
    }
}

TEST_F(CameraTest, WhereTheLandFallsTheCarIsKeptInSightAndTheViewTipsGently) {
    constexpr int kStepsToEdge = 40, kFeetPerStep = 4, kDrop = 32;
    constexpr int kAheadForOneDown = 2;  // no street is steeper
    for (int view : {1, 2, 3}) {
        city_.blocks.clear();
        city_.Put(-1000, 0, -1000, 1000, kDrop, 0);
        // Builds the slope from slices 2 feet deep, each a foot lower than the one before: the
        // first is 31 high, the last 1.
        for (int down = 1; down < kDrop; ++down)
            city_.Put(-1000, 0, (down - 1) * kAheadForOneDown, 1000, kDrop - down, down * kAheadForOneDown);
        car_.position = {1000_fx, Fixed::FromInt(kDrop), Fixed::FromInt(2000 - kStepsToEdge * kFeetPerStep)};
        // Fits the movement: 4 feet an update, 20 times a second, are 80 feet a second or about 55
        // miles an hour.
        car_.speed = 55;
        camera_.SetView(view);
        camera_.Settle();
        for (int step = 0; step < 2 * kStepsToEdge; ++step) {
            std::string const when = "view " + std::to_string(view) + ", step " + std::to_string(step);
            Angle const before = Below({{}, {}, 1_fx});
            car_.position.z += Fixed::FromInt(kFeetPerStep);
            // Before the edge this is 0 and the car stays at 32. After it the car sinks 2 feet an
            // update, reaches the ground 64 feet on and drives level from there.
            Fixed const beyond = Max(car_.position.z - 2000_fx, Fixed());
            car_.position.y = Max(Fixed::FromInt(kDrop) - beyond / kAheadForOneDown, Fixed());
            Steps(1);
            Angle const horizon = Below({{}, {}, 1_fx});
            // The level direction may shift by less than 3 degrees in the picture between two
            // updates.
            EXPECT_LT(Abs(horizon - before), 30_fx) << when;
            EXPECT_GT(horizon, -kHalfPicture) << when;
            // Keeps the car itself between the upper and the lower edge of the picture.
            EXPECT_LT(Abs(Below(-FromCar())), kHalfPicture) << when;
            EXPECT_FALSE(city_.IsInLand(camera_.GetPosition())) << when;
        }
    }
}

TEST_F(CameraTest, TheCarSinksInThePictureNoFartherThanTheLandsEndNeeds) {
    constexpr Fixed kLandsEnd = 576_fx;
    camera_.SetView(3);
    city_.Put(-100, 0, -100, 100, 40, -60);
    camera_.Settle();
    Angle const withEndlessLand = Below(-FromCar());
    EXPECT_GT(withEndlessLand, 20_fx);
    SetFarClip(kLandsEnd);
    // No update comes between: the view matrix takes in the far clip when it is asked for. Looking
    // down more raises the car in the picture by over 2 degrees.
    EXPECT_LT(Below(-FromCar()), withEndlessLand - 20_fx);
    // Where the land ends, 576 feet away at the car's height, must not be above the picture.
    EXPECT_GT(Below({{}, -FromCar().y, kLandsEnd}), -kHalfPicture);
    SetFarClip({});
}

TEST_F(CameraTest, ACarThatIsPutElsewhereIsSeenFromBehindAtOnce) {
    camera_.SetView(2);
    Steps(200);
    Vector3 const behind = FromCar();
    car_.situation = CameraVehicle::Situation::Wreck;
    camera_.SetOffset({64_fx, 64_fx, 0_fx});
    Steps(100);
    car_.situation = CameraVehicle::Situation::Driving;
    car_.position.x += 3000_fx;
    // Must wipe out both the circling of the wreck and the old place, or the camera would travel
    // the 3000 feet.
    camera_.Settle();
    Steps(1);
    EXPECT_LT(FixedDistance(FromCar(), behind), 1_fx);
}

TEST_F(CameraTest, AfterADeathTheCameraRestsBeforeAHouseAtOnce) {
    camera_.SetView(3);
    car_.situation = CameraVehicle::Situation::Wreck;
    camera_.SetOffset({64_fx, 64_fx, 0_fx});
    Steps(100);
    car_.situation = CameraVehicle::Situation::Driving;
    // Added after the circling, so the camera can't have adapted to it; Settle has to find the
    // place before it alone.
    city_.Put(-100, 0, -300, 100, 300, -60, true);
    camera_.Settle();
    Vector3 const rested = FromCar();
    Steps(40);
    // Any movement in these updates would mean that Settle had stopped short of the resting place.
    EXPECT_LT(FixedDistance(FromCar(), rested), 1_fx);
}

TEST_F(CameraTest, InATunnelTheCameraHangsLow) {
    camera_.SetView(3);
    car_.situation = CameraVehicle::Situation::Tunnel;
    Steps(200);
    EXPECT_NEAR(FromCar().y.ToDouble(), 10, 1);
    // Ten up and 49 back make a distance of 50.
    EXPECT_NEAR(FromCar().z.ToDouble(), -49, 1);
}

TEST_F(CameraTest, AtSpeedTheCameraFallsBackButNotIntoTheFog) {
    camera_.SetView(3);
    car_.speed = car_.topSpeed;
    SetFarClip(2000_fx);
    Steps(300);
    EXPECT_NEAR(FromCar().z.ToDouble(), -670, 5);
    SetFarClip(576_fx);
    Steps(300);
    // The limit is 13/16 of the far clip, here 468 feet, well short of the 670 it takes with a
    // wide view.
    EXPECT_LT(FixedLength(FromCar()), 576_fx * 13 / 16);
    SetFarClip({});
}

TEST_F(CameraTest, AWreckIsCircled) {
    Steps(1);
    car_.situation = CameraVehicle::Situation::Wreck;
    for (int i = 0; i < 100; ++i) {
        // Given anew before each update, as the owner of a wreck would while it goes round.
        camera_.SetOffset({64_fx, 64_fx, 0_fx});
        Steps(1);
    }
    // The camera goes farther out than the 64 it was given but keeps the height.
    EXPECT_NEAR(FromCar().x.ToDouble(), 90, 1);
    EXPECT_NEAR(FromCar().y.ToDouble(), 64, 1);
    EXPECT_FALSE(city_.cockpit);
}

TEST_F(CameraTest, WhoCirclesAWreckBesideATunnelsWallStaysInTheTunnel) {
    city_.Put(-100, 0, -1000, -9, 40, 1000);
    city_.Put(50, 0, -1000, 100, 40, 1000);
    city_.Put(-100, 28, -1000, 100, 40, 1000);
    camera_.SetView(1);
    car_.situation = CameraVehicle::Situation::Tunnel;
    Steps(100);
    car_.situation = CameraVehicle::Situation::Wreck;
    for (int step = 0; step < 400; ++step) {
        auto const [sine, cosine] = SinCos(Fixed::FromInt(step * 20 % 3600));
        // Two degrees an update, so 400 of them are more than two rounds. The path reaches 64 feet
        // to the sides and 64 up, beyond both walls and the ceiling at 28, and the camera has to
        // be held back all along.
        camera_.SetOffset({-64_fx * sine, 64_fx, -128_fx * cosine});
        Steps(1);
        EXPECT_FALSE(city_.IsInLand(camera_.GetPosition())) << step;
    }
}

TEST_F(CameraTest, NothingIsDividedByZero) {
    // There is no share of the top speed to work out for such a car.
    car_.topSpeed = 0;
    camera_.SetView(1);
    Steps(100);
    // Entering and leaving the cockpit without an update between them is one more case where no
    // way has been covered.
    camera_.SetView(0);
    camera_.SetView(3);
    Steps(100);
    // Fails if a division has thrown the camera far off.
    EXPECT_LT(Abs(FromCar().z), 1000_fx);
}

TEST_F(CameraTest, AnExplosionShakesTheView) {
    Steps(1);
    Vector3 const still = camera_.GetPosition();
    // The reach ends just below 256: at this distance nothing moves, and a foot nearer the view
    // shakes, by no more than a foot along x.
    city_.explosion = 256_fx;
    Steps(1);
    EXPECT_EQ(camera_.GetPosition(), still);
    city_.explosion = 255_fx;
    Steps(1);
    EXPECT_NE(camera_.GetPosition(), still);
    EXPECT_LE(Abs(camera_.GetPosition().x - still.x), 1_fx);
}

// The car does nothing for this itself: the camera must notice that the vehicle ends with its
// block. Without one an update is harmless and yields no view matrix.
TEST(GameCameraTest, AVehicleThatGoesAwayIsForgotten) {
    {
        Car car;
        GameCamera().SetVehicle(&car);
    }
    EXPECT_EQ(GameCamera().Vehicle(), nullptr);
    GameCamera().Update();
    EXPECT_FALSE(GameCamera().GetViewMatrix());
}

}  // namespace
}  // namespace tarmavox
