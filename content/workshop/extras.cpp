// The check-up, the city import, and the two aliens on the bridge of their ship.
#include "content/paint/random.h"
#include "content/screens/boxes.h"
#include "content/workshop/furniture.h"
#include "content/workshop/studio.h"
#include "content/workshop/workshop.h"

namespace content {
namespace {

constexpr int kMapSide = 256;

// Bars that grow with what a slider buys.
void AddScale(Canvas& canvas, int left, int top, Ramp ramp) {
    for (int bar = 0; bar < 11; ++bar) {
        // The eleven bars lie 16.8 rows apart, from top + 16 to top + 184. The highest is 22 long
        // at shade 11 and the lowest 2 long at shade 7.
        double const y = top + 16 + 16.8 * bar;
        canvas.Fill(Capsule(left + 33, y, left + 55 - 2 * bar, y, 2), ramp, 11 - .4 * bar);
    }
}

Picture CheckupPanel() {
    Canvas canvas = Shell(456, 446);
    AddHollow(canvas, {26, 24, 430, 428}, 14, Ramp::Asphalt, 3);
    canvas.Fill(Capsule(48, 95, 408, 95, .8), Ramp::Asphalt, 6);
    for (Box const field : {Box{52, 322, 158, 362}, Box{292, 322, 402, 362}})
        AddHollow(canvas, field, 5, Ramp::Asphalt, 2);
    AddScale(canvas, 91, 108, Ramp::Red);
    AddScale(canvas, 191, 176, Ramp::Yellow);
    AddScale(canvas, 333, 108, Ramp::Teal);
    AddHazardStripes(canvas, Plate(52, 397, 168, 413, 3));
    return canvas.CutOut();
}

// An empty sheet of a surveyor's paper.
void AddGrid(Canvas& canvas, int left, int top) {
    // Lines are counted from the sheet's own corner, so the grid at 50, 85 falls like the one at
    // 0, 0. The first line lies on the edge and the last at 240, which leaves 16 squares each way.
    canvas.Fill(Plate(left, top, left + kMapSide, top + kMapSide, 0), Ramp::Blue,
                [=](int x, int y) { return (x - left) % 16 && (y - top) % 16 ? 3. : 5.; });
}

Picture EmptyMap() {
    Canvas canvas(kMapSide, kMapSide);
    AddGrid(canvas, 0, 0);
    return canvas.Finish();
}

Solid ModelTown() {
    Solid town;
    town.Block({-5, 0, -5}, {5, .5, 5}, .2, Enamel(Ramp::Grass, 7));
    town.Block({-5, .1, -.7}, {5, .56, .7}, .02, kDarkIron);
    town.Block({-.7, .1, -5}, {.7, .55, 5}, .02, kDarkIron);
    // The window bands stand .04 proud of the walls, which would hide them otherwise. With three
    // floors they start at 1.1, 2.3 and 3.5, and the roof at 4.7 leaves .7 of wall above the last
    // band.
    auto const house = [&](double x, double z, int floors, Ramp ramp) {
        town.Block({x - 1.3, .5, z - 1.3}, {x + 1.3, 1.1 + 1.2 * floors, z + 1.3}, .1, Enamel(ramp, 9.5));
        for (int floor = 0; floor < floors; ++floor)
            town.Block({x - 1.34, 1.1 + 1.2 * floor, z - 1.34}, {x + 1.34, 1.6 + 1.2 * floor, z + 1.34}, .05,
                       Lamp(Ramp::Yellow, 13));
    };
    house(-2.8, 2.8, 10, Ramp::Teal);
    house(2.8, 2.8, 6, Ramp::Brick);
    house(-2.8, -2.8, 3, Ramp::Red);
    house(2.8, -2.8, 1, Ramp::Blue);
    return town;
}

Picture ImportScreen() {
    Canvas canvas = Room(Ramp::Teal, 380);
    AddHousing(canvas, {30, 65, 326, 361}, 14);
    AddReadOut(canvas, {50, 85, 50 + kMapSide, 85 + kMapSide});
    AddGrid(canvas, 50, 85);
    AddHousing(canvas, {464, 82, 632, 349}, 14);
    for (double const x : {40, 316})
        for (double const y : {75, 351}) AddScrew(canvas, x, y);
    // Comes last because its frame, from 296 to 470, reaches over the edges of both housings.
    Photograph(canvas, ModelTown(), {296, 225, 470, 462});
    return canvas.Finish();
}

// It looks to the front and lifts its arm on one side, -1 or 1.
Solid Alien(Ramp skinRamp, Ramp robe, int eyes, double side) {
    Material const skin{skinRamp, 10, .6};
    Solid alien;
    alien.Lathe({}, kUp, {{0, 0}, {2.3, 0}, {2.1, 1}, {1.7, 2.6}, {1.2, 3.7}, {.4, 4.1}}, Enamel(robe));
    alien.Ring({0, 4, 0}, kUp, .9, .3, kGold);
    alien.Ball({0, 2.6, -1.6}, .4, kGold);
    alien.Ball({0, 6, 0}, 2.1, skin);
    alien.Pipe({{-.8, 5.5, -1.85}, {0, 5.1, -1.95}, {.8, 5.5, -1.85}}, .13, kRubber);
    for (int eye = 0; eye < eyes; ++eye) {
        // Three eyes sit at -1.5, 0 and 1.5, and a single one at 0. The outer ones lie .225 lower
        // and .45 further back, which follows the curve of the head.
        double const x = 1.5 * (eye - (eyes - 1) / 2.);
        Vec const middle{x, 6.8 - .15 * std::abs(x), -1.6 + .3 * std::abs(x)};
        alien.Ball(middle, .75, kIvory);
        alien.Ball(middle + Vec{.1 * side, 0, -.5}, .34, Enamel(Ramp::Asphalt, 1));
    }
    for (double const x : {-1., 1.}) {
        alien.Pipe({{.7 * x, 7.7, 0}, {x, 9, 0}, {1.8 * x, 9.5, 0}}, .11, skin);
        alien.Ball({1.8 * x, 9.5, 0}, .36, Enamel(Ramp::Yellow, 13));
        Vec const hand{3.3 * x, x == side ? 4.8 : 1, -1.2};
        alien.Pipe({{x, 3.3, 0}, {2.9 * x, 2.6, -.4}, hand}, .3, skin);
        alien.Ball(hand, .5, skin);
        for (double const finger : {-.6, 0., .6})
            alien.Rod(hand, hand + Vec{finger, x == side ? 1 : -.9, -.2}, .15, skin);
    }
    return alien;
}

void AddSpace(Canvas& canvas, Shape const& window) {
    Random random(29);
    canvas.Fill(window, Ramp::Blue, [](int, int y) { return .3 + y / 170.; });
    for (int star = 0; star < 160; ++star) {
        Shape const spark =
            Disc(random.Between(30., 610.), random.Between(20., 290.), random.Between(.5, 1.3));
        // Shapes measure negative inside, so a star is kept only if the corner of its area lies
        // more than 20 within the window. Its numbers are drawn before this test, so a changed
        // window does not shift the land, which takes its noise from the same generator.
        if (window.At(spark.Area().left, spark.Area().top) < -20) canvas.Fill(spark, Ramp::Concrete, 15);
    }
    Noise const land(640, 480, 40, 30, random);
    Shape const planet = Disc(320, 150, 88);
    // Brightest at 285, 115, up and left of the planet's middle, and one shade darker every 15
    // pixels, down to about 1.8 at the far edge. Sea and land share it.
    auto const light = [](int x, int y) { return 11 - std::hypot(x - 285, y - 115) / 15; };
    canvas.Fill(planet, Ramp::Sky, 10, .5, 7);
    canvas.Fill(planet, Ramp::Blue, light);
    // Land is where the noise exceeds .1: a value of .3 gives -5, which is inside. The noise knows
    // nothing of the planet's edge, so Common trims it.
    Shape const continents(planet.Area(), [&](double x, double y) {
        return 25 * (.1 - land(static_cast<int>(x), static_cast<int>(y)));
    });
    canvas.Fill(Common(planet, continents), Ramp::Grass, light);
}

Picture AlienBridge() {
    Canvas canvas(640, 480);
    canvas.Cover(Ramp::Dusk, [](int, int y) { return 4.5 - y / 140.; });
    canvas.Add(Tube(14, 8, 626, 300, 4), {Ramp::Glass, 8, 9, 4});
    AddSpace(canvas, Tube(28, 22, 612, 286, 4));
    Photograph(canvas, Alien(Ramp::Grass, Ramp::Red, 3, 1), {25, 50, 275, 340}, {-14, 6});
    Photograph(canvas, Alien(Ramp::Teal, Ramp::Fire, 1, -1), {375, 80, 615, 340}, {14, 6});
    // Painted after the aliens, whose frames reach down to 340, so that it covers them from its
    // top edge at 318. It runs past the canvas on the other three sides.
    AddHousing(canvas, {-20, 318, 660, 510}, 9, Ramp::Glass, 6);
    for (int lamp = 0; lamp < 20; ++lamp)
        canvas.Add(Disc(35 + 30 * lamp, 334, 4.5), {lamp % 3 ? Ramp::Yellow : Ramp::Red, 11, 3, 3});
    AddHollow(canvas, {20, 348, 282, 495}, 8, Ramp::Asphalt, 1);
    AddHollow(canvas, {342, 348, 620, 495}, 8, Ramp::Asphalt, 1);
    for (int slot = 0; slot < 12; ++slot)
        AddHollow(canvas, {294, 358 + 10 * slot, 330, 362 + 10 * slot}, 2, Ramp::Asphalt, 2);
    return canvas.Finish();
}

}  // namespace

std::vector<Maker> ExtraScreenMakers() {
    return {WorkshopBitmap("checkup", CheckupPanel),
            WorkshopBitmap("slidchk", [] { return SliderThumb(24, 16); }),
            WorkshopBitmap("martian", AlienBridge),
            WorkshopBitmap("import", ImportScreen),
            WorkshopBitmap("iprtbutn", [] { return ButtonStrip(ButtonKind::Key, 140, 31); }),
            WorkshopBitmap("IprtMbox", MessageBoxFrame),
            WorkshopBitmap("citymap", EmptyMap)};
}

}  // namespace content
