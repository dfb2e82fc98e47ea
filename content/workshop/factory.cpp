// The car factory: a drawing office above, and the line where robots weld below.
#include "content/workshop/furniture.h"
#include "content/workshop/goods.h"
#include "content/workshop/studio.h"
#include "content/workshop/workshop.h"

namespace content {
namespace {

constexpr int kToolWidth = 78, kToolHeight = 78;

// Reaches from behind the belt for what lies on it.
Solid Robot(Vec elbow, Vec hand) {
    constexpr Vec shoulder{0, 13, 0};
    Material const paint = Enamel(Ramp::Fire, 10);
    Solid robot;
    robot.Lathe({}, kUp, {{7, 0}, {7, 3}, {5, 4}, {4, 12}, {0, 12}}, kDarkIron);
    robot.Rod(shoulder, elbow, 2.6, paint);
    robot.Rod(elbow, hand, 2, paint);
    robot.Pipe({shoulder + Vec{0, 2, -3}, elbow + Vec{0, 9, -3}, hand + Vec{0, 2, -2}}, .5, kRubber);
    // Each joint is a drum across the arm, from 3 behind it to 3 in front, with a chrome pin that
    // ends .6 further forward and so shows. The drums shrink from shoulder to hand.
    for (auto const& [joint, radius] : {std::pair{shoulder, 4.4}, {elbow, 3.6}, {hand, 2.6}}) {
        robot.Rod(joint + 3 * kAway, joint + 3 * kFront, radius, paint);
        robot.Rod(joint, joint + 3.6 * kFront, radius / 2, kChrome);
    }
    // Points down from the hand and ends 7 below it. The sparks are centred .4 under that tip and
    // 4 further forward, clear of the nozzle.
    robot.Lathe(hand, -1 * kUp, {{1.4, 0}, {1.4, 4.4}, {.3, 7}}, kChrome);
    Solid spark;
    spark.Lathe({}, kUp, {{.45, .6}, {0, 4.6}}, Lamp(Ramp::Yellow, 14), 6);
    robot.PutAround(spark, hand + Vec{0, -7.4, -4}, kAway, 7, 20);
    return robot;
}

Solid AssemblyLine() {
    constexpr double half = 84, belt = 9;
    Solid line;
    line.Block({-half, belt - 5, -9}, {half, belt, 9}, 2.4, kRubber);
    line.Block({2 - half, belt - 4.2, -9.6}, {half - 2, belt - .9, -8}, .6, Enamel(Ramp::Yellow, 10.5));
    // Rollers run from -78 to 78, and the legs below from -74 to 74 in steps of 37. Both rows come
    // out even because their steps divide 156 and 148, so a new `half` may need new steps.
    for (double x = 6 - half; x < half; x += 6)
        line.Rod({x, belt - 2.5, -9}, {x, belt - 2.5, -10.2}, .9, kChrome);
    for (double x = 10 - half; x < half; x += 37)
        line.Block({x - 1.5, 0, -8}, {x + 1.5, belt - 4, 8}, .4, kIron);
    line.Put(AirCooledEngine(Grade::Better), {-66, belt, -3}, kUp, 25);
    line.Put(BoreEngine(Grade::Better), {-16, belt, -4}, kUp, 50);
    line.Put(DraftEngine(Grade::Best), {30, belt, -4}, kUp, 50);
    for (double const y : {3, 9}) line.Put(Wheel(Tread::Standard), {70, belt + y, 0}, kRight, 90);
    // The robots stand at depth 17, behind the belt's edge at 9, and their hands are relative to
    // their feet: -38 + 25 is -13 and 54 - 19 is 35, close to the engines at -16 and 30.
    line.Put(Robot({-4, 40, -2}, {25, 33, -14}), {-38, 0, 17});
    line.Put(Robot({8, 38, -2}, {-19, 36, -14}), {54, 0, 17});
    return line;
}

Picture FactoryScreen() {
    Canvas canvas = Room(Ramp::Glass, 428);
    canvas.Bars(0, 308, 640, 3);
    // Ends on row 428, where the floor begins, and overruns both sides so that its ends stay out
    // of sight.
    AddHazardStripes(canvas, Plate(-9, 420, 649, 428, 0));
    AddTurntable(canvas, -37, 29, 103);
    Photograph(canvas, AssemblyLine(), {10, 326, 446, 472}, {0, 14});

    AddHousing(canvas, {12, 142, 216, 304}, 10);
    AddHousing(canvas, {28, 114, 204, 143}, 6, Ramp::Yellow, 10);
    AddHollow(canvas, {125, 118, 199, 139}, 3, Ramp::Concrete, 13.5);
    AddHousing(canvas, {232, 12, 424, 298}, 10);
    AddHollow(canvas, {240, 20, 415, 284}, 5, Ramp::Night, .6);
    for (double const x : {244, 412}) AddScrew(canvas, x, 290);
    AddHousing(canvas, {444, 8, 652, 329}, 10);
    AddHollow(canvas, {450, 36, 648, 323}, 4, Ramp::Night);

    // The licence plate.
    AddHousing(canvas, {484, 361, 600, 403}, 7, Ramp::Glass, 11.5);
    canvas.Add(Plate(489, 366, 595, 398, 4), {Ramp::Blue, 3, 3, 2, .4, 0, true});
    for (double const x : {496, 588}) AddScrew(canvas, x, 373);
    for (int star = -2; star <= 2; ++star) canvas.Fill(Star(542 + 11 * star, 373, 4.2), Ramp::Yellow, 12);
    return canvas.Finish();
}

Solid SteeringWheel() {
    Solid wheel, spoke, upright;
    wheel.Ring({}, kAway, 8, 1.15, Enamel(Ramp::Red, 8.5));
    spoke.Block({-.9, -7.6, .2}, {.9, 0, .9}, .3, kChrome);
    wheel.PutAround(spoke, {}, kAway, 3);
    wheel.Rod({0, 0, 1}, {0, 0, -.6}, 2.7, kChrome);
    wheel.Lathe({}, kFront, {{2, .6}, {1.5, 1.1}, {0, 1.4}}, Enamel(Ramp::Yellow, 12));
    // The wheel is built upright, facing the front, and then laid back by 70 degrees as a whole,
    // so hub, spokes and rim keep their places.
    upright.Put(wheel, {0, 2, 0}, kRight, 70);
    return upright;
}

Solid PaintPot() {
    Material const paint = Enamel(Ramp::Teal, 10.5);
    Solid pot, brush;
    pot.Rod({}, {0, 9, 0}, 5, kAlloy, 32);
    pot.Rod({0, 1.4, 0}, {0, 6.6, 0}, 5.06, kIvory, 32);
    // Reaches .2 above the tin's closed top at 9, which would otherwise cover the paint.
    pot.Rod({0, 8.6, 0}, {0, 9.2, 0}, 4.8, paint, 32);
    pot.Ring({0, 9.1, 0}, kUp, 4.9, .35, kChrome);
    // Each pair is an angle from the front and the height where a run of paint ends, so a smaller
    // height is a longer run: 3 hangs 6.3 down from 9.3, and 6.4 only 2.9.
    for (auto const& [degrees, end] : {std::pair{-10., 3.}, {12., 5.6}, {-34., 6.4}, {44., 4.4}}) {
        Vec const out = TurnedAbout({0, 0, -4.9}, kUp, degrees);
        pot.Rod(out + end * kUp, out + 9.3 * kUp, .7, paint);
        pot.Ball(out + end * kUp, .85, paint);
    }
    brush.Block({-2, 0, -.6}, {2, 3, .6}, .4, paint);
    brush.Block({-2.1, 2.8, -.7}, {2.1, 4.6, .7}, .3, kGold);
    brush.Block({-.8, 4, -.5}, {.8, 10, .5}, .45, Enamel(Ramp::Red));
    pot.Put(brush, {0, 8, 0}, kAway, -32);
    return pot;
}

Picture ToolStrip(Solid const& tool, Angle angle) {
    return Strip(kToolWidth, kToolHeight, 3, [&](Canvas& canvas, int frame) {
        // The frame number is taken as the look itself, so the three frames follow the order of
        // ButtonLook. A pressed key moves the tool 2 right and down without resizing it: its box
        // goes from 9..68 to 11..70.
        auto const look = static_cast<ButtonLook>(frame);
        int const sunk = look == ButtonLook::Pressed ? 2 : 0;
        AddButton(canvas, ButtonKind::Key, canvas.Whole(), look);
        Photograph(canvas, tool, {9 + sunk, 9 + sunk, kToolWidth - 10 + sunk, kToolHeight - 10 + sunk},
                   angle);
    });
}

Picture ArrowStrip(double way) {
    return Strip(38, 19, 3, [=](Canvas& canvas, int frame) {
        auto const look = static_cast<ButtonLook>(frame);
        AddButton(canvas, ButtonKind::Key, canvas.Whole(), look);
        // `way` is 1 or -1 and mirrors the arrow about column 19: the tip lies at 26 or 12, the
        // flat side at 14 or 24.
        canvas.Fill(Polygon({{19 + 7 * way, 9.5}, {19 - 5 * way, 5}, {19 - 5 * way, 14}}),
                    look == ButtonLook::Disabled ? Ramp::Asphalt : Ramp::Yellow,
                    look == ButtonLook::Disabled ? 7 : 12);
    });
}

}  // namespace

std::vector<Maker> FactoryMakers() {
    return {WorkshopBitmap("factory", FactoryScreen),
            WorkshopBitmap("factBtn", [] { return ButtonStrip(ButtonKind::Key, 90, 27); }),
            WorkshopBitmap("wheel",
                           [] {
                               // The model is built inside the lambda, so nothing is modelled
                               // until the maker draws.
                               return ToolStrip(SteeringWheel(), {0, 62});
                           }),
            WorkshopBitmap("paint",
                           [] {
                               return ToolStrip(PaintPot(), {0, 22});
                           }),
            WorkshopBitmap("lArrow", [] { return ArrowStrip(-1); }),
            WorkshopBitmap("rArrow", [] { return ArrowStrip(1); })};
}

}  // namespace content
