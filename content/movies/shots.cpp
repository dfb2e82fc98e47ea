/*
 * Directs the nine shots of the opening film. A function here hires the cars a shot needs and
 * returns a closure, which for a given second adds cars, models and blasts to the stage and gives
 * the camera's place. Paths are formulas of the second, so a moment can be staged without those
 * before it. Only the cars remember something, their last position, from which their wheels get
 * their spin. The stage is emptied after a picture, so the closure places everything again when it
 * is called.
 */
#include "content/movies/shots.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>

#include "content/movies/models.h"

namespace content {
namespace {

using namespace models;

constexpr double kLane = 9;  // from the middle of the road

using Car = std::shared_ptr<StageCar>;
// A `Direction` is a `std::function`, which must be copyable; copies of a closure share the car
// through the pointer. The pointer also lets a const closure move the car.
Car Hire(int model, char const* skin = "") {
    return std::make_shared<StageCar>(model, skin);
}

// Starts and stops gently, and stays at 0 before and at 1 after: .25 gives .156, .5 gives .5. The
// difference of two of these, one later than the other, goes up, holds and comes back.
double Ease(double part) {
    part = std::clamp(part, 0., 1.);
    return part * part * (3 - 2 * part);
}

// The height of something that fell from `height` feet, bouncing back to a third each time.
double Bounce(double height, double seconds) {
    // Before zero seconds the thing hangs at its height. From 55 feet it lands after 1 second at a
    // speed of 110, leaves the ground again with 38.5, flies for .7 seconds and reaches 6.7 feet.
    // Once the speed is down to 2 it lies still.
    constexpr double kGravity = 110;
    if (seconds < 0) return height;
    double fall = std::sqrt(2 * height / kGravity);
    if (seconds < fall) return height - kGravity / 2 * seconds * seconds;
    seconds -= fall;
    for (double speed = kGravity * fall * .35; speed > 2; speed *= .35) {
        double const flight = 2 * speed / kGravity;
        if (seconds < flight) return speed * seconds - kGravity / 2 * seconds * seconds;
        seconds -= flight;
    }
    return 0;
}

}  // namespace

// Port Antenna, with the bridge that everybody wants to cross first.
Direction OverTheBay() {
    return [](Stage& stage, double t) {
        for (int boat = 0; boat < 4; ++boat)
            stage.Add(kBoat, {-190. + 130 * boat + 9 * t, 0, -420. + 160 * boat + 30 * t, 15}, 1.5);
        // The last value is the blast's age, from 0 to 1; `AddBlast` ignores others, so it can be
        // called in all frames. This one burns from .6 to 1.8 seconds.
        stage.AddBlast({70, 24, -150}, 70, (t - .6) / 1.2);
        // Without `Ease` the camera moves evenly, and past 2.4 seconds it would go on beyond the
        // second place.
        return Between({90, 140, -580, 15, -7}, {150, 105, -130, 19, -2}, t / 2.4);
    };
}

// Slip Road, where somebody lives in every cell.
Direction AroundTheBeehive() {
    return [](Stage& stage, double t) {
        stage.Add(kPlane, {772 - 150 * t, 190, 1084, 280, 0, 12}, 1.2);
        stage.AddBlast({655, 165, 1000}, 70, (t - .8) / 1.2);
        return Between({712, 120, 1324, 200, -4}, {705, 150, 1400, 190, -7}, t / 2.4);
    };
}

// Down from the clouds into the main street.
Direction OverTheCity() {
    Car const traffic[]{Hire(kSedan), Hire(kVan), Hire(kSport), Hire(kCompact), Hire(kPolice)};
    return [=](Stage& stage, double t) {
        // Odd cars drive north on the right, even ones south on the left, 190 apart in their
        // start. Car 1 begins at -700 + 190 = -510.
        for (int car = 0; car < 5; ++car) {
            bool const north = car % 2;
            double const way = 70 * t + 190 * car;
            stage.Add(*traffic[car],
                      {north ? kLane : -kLane, 0, north ? way - 700 : 500 - way, north ? 0. : 180.});
        }
        stage.Add(kPlane, {-260 + 130 * t, 260, 120 - 20 * t, 95, 0, -8}, 1.4);
        stage.AddBlast({30, 24, 260}, 70, (t - 2.2) / 1.2);
        stage.AddBlast({-190, 130, 330}, 110, (t - 3.4) / 1.4);
        return Between({-30, 430, -1250, 4, -17}, {0, 34, -420, 0, -2}, Ease(t / 5));
    };
}

// Missiles miss a sedan, and the sedan misses a cow.
Direction AnythingGoes() {
    Car const sedan = Hire(kSedan, "Anything Goes.bmp"), hunter = Hire(kSport, "Sour Apple.bmp");
    return [=](Stage& stage, double t) {
        // The cow stands 30 beyond the place the sedan reaches after 2.5 seconds, so they meet at
        // about 2.8. The swerve is complete from 2.3 to 2.9 seconds, with the sedan at 9 - 19 =
        // -10 and the cow at 5. A change of speed must be made in all the places where 95 stands.
        double const z = -560 + 95 * t, cowZ = -560 + 95 * 2.5 + 30;
        double const swerve = Ease((t - 1.7) / .6) - Ease((t - 2.9) / .7);
        // Positive while the sedan leaves its lane, negative while it returns, zero between: it
        // steers the heading, the lean and the wheels.
        double const turning =
            (Ease((t - 1.7) / .3) - Ease((t - 2.1) / .3)) - (Ease((t - 2.9) / .3) - Ease((t - 3.3) / .4));
        stage.Add(*sedan, {kLane - 19 * swerve, 0, z, -24 * turning, 0, 7 * turning}, -20 * turning);
        stage.Add(*hunter,
                  {kLane - 2 * std::sin(3 * t), 0, z - 95 + 6 * std::sin(2 * t), 4 * std::cos(3 * t)});
        stage.Add(kCow, {5, 0, cowZ, 80});
        for (int shot = 0; shot < 6; ++shot) {
            double const fired = .2 + .75 * shot, side = shot % 2 ? 1 : -1;
            // A missile hits .3 seconds after it is fired, 30 behind where the sedan is then. The
            // first, fired at .2, hits at -560 + 47.5 - 30 = -542.5. It is shown for its last 60
            // feet and gives way to the blast as `flown` reaches 1.
            double const hitZ = -560 + 95 * (fired + .3) - 30;
            stage.AddBlast({side * 24, 14, hitZ}, 44, (t - fired - .3) / .8);
            double const flown = (t - fired) / .3;
            if (flown > 0 && flown < 1)
                stage.Add(kMissile, {kLane + (side * 24 - kLane) * flown, 8, hitZ - 60 * (1 - flown), 0});
        }
        return Place{-3 + 5 * swerve, 8 + .3 * std::sin(31 * t), z + 46 - 8 * Ease(t / 4), 180, -1};
    };
}

// Parcels leave a van faster than its driver knows.
Direction SpecialDelivery() {
    Car const van = Hire(kVan);
    return [=](Stage& stage, double t) {
        // Functions of the time, because a parcel needs the van's place at the moment it fell out,
        // not the present one.
        auto const vanZ = [](double second) { return -480 + 80 * second; };
        auto const vanX = [](double second) { return 7 * std::sin(1.9 * second); };
        double const hop = std::abs(std::sin(4.2 * t));
        stage.Add(*van, {vanX(t), 2.4 * hop, vanZ(t), 11 * std::cos(1.9 * t), 3 * std::cos(8.4 * t),
                         6 * std::sin(3.1 * t)});
        for (int parcel = 0; parcel < 14; ++parcel) {
            double const fell = .25 + .3 * parcel, since = t - fell;
            if (since < 0) continue;
            double const side = std::sin(parcel * 2.4), still = 1.6;
            // A parcel slides for 1.6 seconds. Its way forward, 34 * moved * (1 - moved / 3.2),
            // has run out of speed just then, after 27.2 feet, so it stops without a jerk.
            double const moved = std::min(since, still);
            stage.Add(kParcel,
                      {vanX(fell) + 14 * side * moved, 1 + Bounce(9, since),
                       vanZ(fell) - 12 + 34 * moved * (1 - moved / 3.2), 300 * moved * side, 240 * moved, 0},
                      1.3);
        }
        stage.Add(kFruitStand, {27, 0, -250, 20});
        return Place{2 * std::sin(t), 15, vanZ(t) - 58, 0, -6};
    };
}

// A cow, and a driver with manners.
Direction WhiteKnight() {
    Car const knight = Hire(kSport, "White Knight.bmp"), rude = Hire(kRace, "Number Two.bmp");
    return [=](Stage& stage, double t) {
        double const way = Ease(t / 1.9);
        // The knight brakes from -190 to -50, short of the cow at -22, and its pitch changes while
        // it does.
        stage.Add(*knight, {kLane, 0, -190 + 140 * way, 0, t > 1.3 && t < 2 ? -2. : 0.});
        stage.Add(kCow, {13 * t - 28, std::abs(.5 * std::sin(7 * t)), -22});
        // `std::max` keeps the other car waiting at 420 until 2.3 seconds have gone.
        stage.Add(*rude, {-kLane, 0, 420 - 190 * std::max(0., t - 2.3), 180});
        stage.AddBlast({-14, 18, 60}, 60, (t - 3.9) / 1.1);
        return Between({17, 6, 2, 206, 3}, {13, 6, 8, 198, 2}, Ease(t / 4.6));
    };
}

// Three police cars can't keep up with a grandmother.
Direction HomeBeforeDark() {
    Car const gran = Hire(kCompact, "Granny Smith.bmp");
    Car const police[]{Hire(kPolice), Hire(kPolice), Hire(kPolice)};
    return [=](Stage& stage, double t) {
        auto const z = [](double second) { return -600 + 110 * second; };
        auto const x = [](double second) { return 13 * std::sin(1.6 * second); };
        stage.Add(*gran, {x(t), 0, z(t), 10 * std::cos(1.6 * t)});
        for (int car = 0; car < 3; ++car) {
            // The police drive along her own path, .42, .72 and 1.02 seconds late, and the second
            // and third lose another 6 and 12 feet a second.
            double const late = t - .42 - .3 * car;
            stage.Add(*police[car], {x(late) + 7 * std::sin(2.3 * t + 2 * car), 0, z(late) - 6 * t * car,
                                     16 * std::cos(1.6 * late + car)});
        }
        for (int thing = 0; thing < 16; ++thing) {
            double const hit = .3 + .28 * thing, since = t - hit, side = thing % 2 ? 1 : -1;
            // Before it is hit, a thing stands beside the spot she will pass at `hit`. Then it
            // flies up to about 13 feet and is down again after 1.15 seconds, where `std::max`
            // keeps it from sinking into the road.
            double const flies = std::max(since, 0.), size = thing % 3 ? 1.6 : 1.3;
            stage.Add(thing % 3 ? kCone : kBin,
                      {x(hit) + side * (2 + 34 * flies),
                       since < 0 ? 0 : std::max(0., 46 * flies - 40 * flies * flies), z(hit) + 60 * flies,
                       400 * flies, 300 * flies * side, 0},
                      size);
        }
        return Place{x(t - .5) * .5, 52 - 4 * std::sin(t), z(t) - 175, 0, -13, 3 * std::sin(1.6 * t)};
    };
}

// One of them takes the corner. A hubcap looks for its way.
Direction RedMist() {
    Car const first = Hire(kRace, "Red Mist.bmp"), second = Hire(kRace, "Cold Front.bmp"),
              third = Hire(kRace, "Number Two.bmp");
    return [=](Stage& stage, double t) {
        // `way` is the distance driven, zero where the bend begins. Below zero the car comes
        // straight along z; for the next 56.5 feet it follows the quarter circle; after that it
        // leaves along x. The extra angle `slide` starts 14 feet before the bend, ends 46 after
        // it, and turns the wheels the other way.
        auto const corner = [&stage](StageCar& car, double way, double wide) {
            constexpr double kRadius = 36;
            double const bend = std::numbers::pi / 2 * kRadius;
            double const turned = std::clamp(way / bend, 0., 1.), angle = turned * std::numbers::pi / 2;
            double const before = std::min(way, 0.), behind = std::max(way - bend, 0.);
            double const slide =
                34 * std::sin(std::numbers::pi * std::clamp((way + 14) / (bend + 60), 0., 1.));
            stage.Add(car,
                      {-kRadius + 9 + wide + kRadius * (1 - std::cos(angle)) + behind, 0,
                       -kRadius - 9 + before + kRadius * std::sin(angle) + wide, turned * 90 + slide, 0,
                       -slide / 6},
                      -slide);
        };
        corner(*first, -90 + 130 * t, 0);
        corner(*third, -190 + 128 * t, 7);
        // This car misses the corner: it gets to the wall at about 2.86 seconds and stays there
        // with another pitch. The blasts and the hubcap are timed to that moment by hand.
        double const straight = -290 + 135 * t, wall = 96;
        stage.Add(*second, {-18 + 20 * Ease((t - 1.9) / .8), straight > wall ? -40. : 0.,
                            std::min(straight, wall), 14 * Ease((t - 1.9) / .6)});
        stage.AddBlast({6, 22, 104}, 86, (t - 2.8) / 1.2);
        stage.AddBlast({-14, 14, 96}, 50, (t - 3.0) / 1.);
        double const rolled = t - 2.85;
        if (rolled > 0) {
            double const way = std::min(rolled / 1.3, 1.);
            stage.Add(
                kHubcap,
                {2 + 31 * way, 4 + Bounce(30, rolled), 96 - 122 * way, 75, way < 1 ? 90. : 0., 900 * way}, 4);
        }
        return Between({44, 9, -62, 322, -2}, {40, 8, -58, 338, -1}, Ease((t - 1.3) / 1.3));
    };
}

// The title comes from above, letter by letter. A taxi has seen worse.
Direction FallingTitle() {
    Car const taxi = Hire(kSedan);
    return [=](Stage& stage, double t) {
        constexpr char kTitle[] = "TARMAVOX";
        for (int letter = 0; letter < 8; ++letter) {
            // The first four letters are already falling when the shot begins. A fall from 130
            // feet takes 1.54 seconds, so the first lands at .84 and the last at 2.24. The models
            // of the letters must be numbered in the order of the alphabet.
            double const start = .2 * letter - .7;
            stage.Add(kLetterA + kTitle[letter] - 'A', {-59.5 + 17 * letter, 38 + Bounce(130, t - start), 0},
                      5.4);
        }
        stage.Add(*taxi, {-230 + 52 * t, 0, -9, 90});
        return Between({0, 30, -164, 0, 2}, {0, 28, -140, 0, 3}, Ease(t / 5));
    };
}

}  // namespace content
