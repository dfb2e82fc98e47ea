// The car lot: three bays seen from above, under bunting in the channels' colours.
#include <cmath>

#include "content/paint/random.h"
#include "content/textures/signs.h"
#include "content/workshop/furniture.h"
#include "content/workshop/workshop.h"

namespace content {
namespace {

constexpr int kBayWidth = 274, kBayHeight = 132, kPavementHeight = 400;
// AddReadOut and BlackOut must agree on this area, so both take it from here. BlackOut works on
// the finished picture and so has to follow Finish.
constexpr Box kFeatures{351, 42, 597, 359};

void AddBunting(Canvas& canvas, double left, double right, int firstChannel) {
    auto const rope = [=](double x) {
        // The rope is a parabola that hangs from row 1 at both ends to row 12 in the middle.
        // Between 0 and 320, x = 160 makes along 0, and x = 0 makes it -1.
        double const along = 2 * (x - left) / (right - left) - 1;
        return 12 - 11 * along * along;
    };
    std::size_t channel = static_cast<std::size_t>(firstChannel);
    // Flags are 18 wide with gaps of 3, and the last must end before the right edge: from 0 to 320
    // there are fifteen, the last from 297 to 315. Each piece of rope is 24 long, 3 more than the
    // step, so the pieces overlap.
    for (double x = left + 3; x + 18 < right; x += 21) {
        auto const [ramp, shade] = kChannels[channel++ % kChannels.size()];
        Shape const flag = Polygon({{x, rope(x)}, {x + 18, rope(x + 18)}, {x + 9, rope(x + 9) + 22}});
        canvas.Cast(flag, {2, 3, 3, .4});
        canvas.Add(flag, {ramp, shade, 3, 1.5, 1});
        canvas.Fill(Capsule(x - 3, rope(x - 3), x + 21, rope(x + 21), .7), Ramp::Concrete, 14);
    }
}

Picture LotScreen() {
    Canvas canvas = Room(Ramp::Brick, 430);
    AddHousing(canvas, {26, 16, 624, 468}, 22, Ramp::Teal, 7);
    // A fairground's lamps.
    for (int along = 0; along <= 2 * 412 + 580; along += 27) {
        // The way is 1404 pixels long: 412 down the left side, 580 along the bottom and 412 up the
        // right, with the top left out. Halfway, at 702, the lamp is at 325, 459. The row keeps to
        // the middle of the rim that stays free once the inner housing is put on.
        double const x = 35 + std::clamp(along - 412, 0, 580), y = 47 + std::min({along, 412, 1404 - along});
        canvas.Fill(Disc(x, y, 6), Ramp::Yellow, 13, .5, 6);
        canvas.Add(Disc(x, y, 3.4), {Ramp::Yellow, 14, 3, 2});
    }
    AddHousing(canvas, {43, 32, 607, 451}, 10);
    AddHollow(canvas, {49, 39, 345, 445}, 4, Ramp::Asphalt, 2.5);
    AddReadOut(canvas, kFeatures);
    for (int slot = 0; slot < 9; ++slot)
        AddHollow(canvas, {354, 373 + 7 * slot, 406, 376 + 7 * slot}, 1.5, Ramp::Concrete, 5);
    AddBunting(canvas, 0, 320, 0);
    AddBunting(canvas, 320, 640, 0);
    Picture picture = canvas.Finish();
    BlackOut(picture, kFeatures);
    return picture;
}

Picture Pavement() {
    Random random(11);
    Noise const blot(kBayWidth, kPavementHeight, 40, 40, random);
    Canvas canvas(kBayWidth, kPavementHeight);
    canvas.Cover(Ramp::Asphalt,
                 [&](int x, int y) { return 5 + .5 * blot(x, y) + random.Between(-.45, .45); });
    for (int bay = 0; bay < 3; ++bay) {
        double const y = 70 + 129 * bay;
        for (int drop = 0; drop < 3; ++drop)
            canvas.Cast(Disc(random.Between(90, 170), y + random.Between(-16, 16), random.Between(4, 13)),
                        {0, 0, 7, .3});
        AddHousing(canvas, {254, static_cast<int>(y) - 38, 266, static_cast<int>(y) + 38}, 4, Ramp::Concrete,
                   9);
    }
    for (int line = 0; line <= 3; ++line) {
        // The right end lies 9 pixels outside the canvas, so the line runs off the edge without
        // showing an end.
        canvas.Fill(
            Plate(8, 2 + 129 * line, kBayWidth + 9, 6 + 129 * line, 1), Ramp::Concrete,
            [&](int x, int y) { return 12 + 1.5 * blot(3 * x, y); }, .85);
    }
    return canvas.Finish();
}

// The chosen bay is lit, between yellow corners.
Picture LitBay() {
    Random random(12);
    Canvas canvas(kBayWidth, kBayHeight);
    Shape const bay = Plate(1, 7, 251, 125, 10);
    canvas.Fill(bay, Ramp::Yellow, [&](int x, int y) {
        // Brightest at 122, 66 with 10.4, falling to 6 at 130 pixels to the side. The divisors are
        // fractions because x and y are whole numbers, and whole divisors would drop the
        // remainder.
        return 10.4 - 4.4 * std::hypot((x - 122) / 130., (y - 66) / 78.) + random.Between(-.3, .3);
    });
    canvas.Fill(Rim(bay, 1.5, 1.5), Ramp::Yellow, 14);
    return canvas.CutOut();
}

// A price tag with a dollar sign, which every language of the game counts in.
Picture ForSaleTag() {
    Canvas canvas(34, 60);
    canvas.Add(Without(Polygon({{1, 14}, {11, 1}, {23, 1}, {33, 14}, {33, 59}, {1, 59}}), Disc(17, 10, 3)),
               {Ramp::Red, 8.5, 3, 3});
    auto const ink = [&](Shape const& shape) { canvas.Fill(shape, Ramp::Concrete, 15); };
    // The S is made of two rings that meet at row 36. The upper loses its lower right quarter and
    // the lower its upper left, so each gives half of the bar in the middle.
    ink(Without(Rim(Tube(9, 24, 25, 36, 2.4), 0, 1.8), Plate(17, 29, 30, 42, 0)));
    ink(Without(Rim(Tube(9, 36, 25, 48, 2.4), 0, 1.8), Plate(4, 30, 17, 43, 0)));
    ink(Capsule(17, 19, 17, 53, 1.1));
    return canvas.CutOut();
}

}  // namespace

std::vector<Maker> CarLotMakers() {
    return {WorkshopBitmap("carLot", LotScreen), WorkshopBitmap("pavement", Pavement),
            WorkshopBitmap("selectCar", LitBay), WorkshopBitmap("forSale", ForSaleTag)};
}

}  // namespace content
