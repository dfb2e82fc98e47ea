/*
 * Builds the dashboard of a car class on a canvas of screen size. DrawDashboard looks up the class
 * in kCockpits, lets AddBody paint the windscreen's frame and the face, and then calls the
 * furnishing function of that row. Those functions set plates first and instruments on top of
 * them, taking most positions from the DashLayout, while ornaments stand at fixed coordinates. The
 * canvas is returned unfinished, so that the caller can still open holes in it.
 */
#include "content/screens/dashboards.h"

#include <algorithm>
#include <cmath>

#include "content/paint/random.h"
#include "content/screens/dash_pictures.h"
#include "content/screens/gauges.h"
#include "content/textures/signs.h"

namespace content {
namespace {

using tarmavox::DashLayout;
using tarmavox::Point;

constexpr int kScreenWidth = 640, kScreenHeight = 480;
constexpr int kMapWidth = 112, kMapHeight = 94;

// Everything sags a little towards the doors.
double Bend(double x) {
    // Gives 0 at x = 300 and 1 at a distance of 330, so a caller's factor is the sag in pixels
    // there: 13 * Bend(x) lowers an edge by 13 at x = 630.
    double const across = (x - 300) / 330;
    return across * across;
}

// One row of the table below: what differs between the classes in AddBody, and the function that
// adds the rest.
struct Cockpit {
    int carClass;
    PartPaint face;
    int top;                      // of the dashboard, in the middle
    int leftPillar, rightPillar;  // where they meet the roof
    void (*furnish)(Canvas&, DashLayout const&);
};

// The frame around the windscreen, its padding, and the painted face below.
void AddBody(Canvas& canvas, Cockpit const& cockpit) {
    // The fixed seed gives the same grain each time a dashboard is drawn, which matters because
    // each layer of a cockpit is cut from a drawing of its own.
    Random random(2);
    Noise const noise(kScreenWidth, kScreenHeight, 5, 5, random);
    // The painters refer to the noise, so they must not be kept beyond this function.
    auto const grained = [&noise](double shade, double strength) {
        return [&noise, shade, strength](int x, int y) { return shade + strength * noise(x, y); };
    };
    Box const whole{-20, -20, kScreenWidth + 20, kScreenHeight + 20};
    double const top = cockpit.top;
    // The windscreen is where all four terms are negative: below the roof, above the dashboard and
    // between the pillars. The sign is turned round because the frame is everything else. With top
    // at 300, the point (300, 150) gives an opening of -134 and so lies 134 outside the frame.
    canvas.Add(Shape(whole,
                     [&](double x, double y) {
                         double const opening =
                             std::max({16 + 10 * Bend(x) - y, y - top - 13 * Bend(x),
                                       cockpit.leftPillar - .235 * y - x, x - cockpit.rightPillar - .12 * y});
                         return -opening;
                     }),
               {Ramp::Asphalt, grained(2.6, .35), 11, 3.2, 0});
    // A strip 42 pixels high in the middle that gets slightly narrower towards the doors, as its
    // lower edge sags less than its upper one.
    canvas.Add(Shape(whole,
                     [&](double x, double y) {
                         return std::max(top + 4 + 13 * Bend(x) - y, y - top - 46 - 9 * Bend(x));
                     }),
               {Ramp::Asphalt, grained(3.6, .5), 12, 3.2, .6});
    // Has no lower edge and so runs to the bottom of the screen. It covers the last 16 pixels of
    // the padding in the middle, which is why it comes after it.
    canvas.Add(Shape(whole, [&](double x, double y) { return top + 30 + 11 * Bend(x) - y; }),
               {cockpit.face.ramp, grained(cockpit.face.shade, .2), 9, 3, 1.2});
}

void AddChannelKeys(Canvas& canvas, double left, double top, double right, double bottom) {
    // The 5 has to agree with the number of entries in kChannels, or the keys miss the right edge.
    // A width of 120 gives steps of 24 and keys of 21.
    double const step = (right - left) / 5;
    for (Channel const& channel : kChannels) {
        canvas.Add(Plate(left + 1.5, top, left + step - 1.5, bottom, 3), {channel.ramp, channel.shade, 3, 3});
        left += step;
    }
}

// The map is a small television, and the clock its read-out. Keys fill what room there is between them.
void AddTelevision(Canvas& canvas, DashLayout const& layout) {
    Point const map = layout.map, clock = layout.clock;
    double const left = map.x - 14, right = map.x + kMapWidth + 14, bottom = map.y + kMapHeight + 13;
    // The room left between clock and map decides the form. A map 80 pixels below the clock leaves
    // 58, and each gets a housing of its own. At 60 it leaves 38, so one housing holds both with
    // keys between them. At 40 it leaves 18, too little for keys.
    int const between = map.y - clock.y - 22;
    bool const apart = between > 45;
    if (apart) AddPlate(canvas, left, clock.y - 8, right, clock.y + 27, 9, {Ramp::Concrete, 11.6});
    AddPlate(canvas, left, apart ? map.y - 13 : clock.y - 8, right, bottom, 16, {Ramp::Concrete, 11.6});
    AddRecess(canvas, map.x - 7, map.y - 7, map.x + kMapWidth + 7, map.y + kMapHeight + 7, 10, 2.4);
    AddRecess(canvas, map.x - 7, clock.y - 3, map.x + kMapWidth + 7, clock.y + 21, 5, .9);
    if (between > 20 && !apart)
        AddChannelKeys(canvas, map.x - 4, clock.y + 26, map.x + kMapWidth + 4, map.y - 10);
}

// The height follows from the number of cells, so four need 120 pixels. The recess shows 2 pixels
// around them and the plate 8.
void AddWeaponPanel(Canvas& canvas, DashLayout const& layout, PartPaint paint) {
    auto const [x, y] = layout.weaponStrip;
    int const height = layout.weaponCells * kWeaponCellHeight;
    AddPlate(canvas, x - 8, y - 8, x + kWeaponCellWidth + 8, y + height + 8, 8, paint);
    AddRecess(canvas, x - 2, y - 2, x + kWeaponCellWidth + 2, y + height + 2);
}

// Sized from the damage mask's constants, so a larger mask widens the recess with it.
void AddDamageRecess(Canvas& canvas, DashLayout const& layout) {
    auto const [x, y] = layout.damagePicture;
    AddRecess(canvas, x - 5, y - 4, x + kDamageWidth + 5, y + kDamageHeight + 4, 5);
}

// An egg of a car: one round instrument for everything, much bare paint.
void FurnishCompact(Canvas& canvas, DashLayout const& layout) {
    AddPlate(canvas, 44, 338, 312, 470, 34, kCreamPlate);
    // The face has to be down before the fuel's arc, which is only strokes and would vanish
    // beneath it.
    AddWideSpeedometer(canvas, layout);
    AddScaleArc(canvas, layout.fuelDial);
    AddGauge(canvas, layout.batteryDial);
    AddDamageRecess(canvas, layout);
    AddWeaponPanel(canvas, layout, kDarkPlate);
    AddTelevision(canvas, layout);
    for (int x : {440, 462, 484}) canvas.Add(Disc(x, 452, 7), {Ramp::Concrete, 12, 4, 3.4});
}

// Reads revolutionDial without asking whether there is one, as the race car and the van do too:
// their layouts must have it.
void FurnishSport(Canvas& canvas, DashLayout const& layout) {
    AddPlate(canvas, 34, 302, 334, 422, 30, kCreamPlate);
    AddDial(canvas, *layout.revolutionDial, 30, 3);
    AddDial(canvas, layout.speedDial, 30, 2);
    AddGauge(canvas, layout.fuelDial);
    AddGauge(canvas, layout.batteryDial);
    AddDamageRecess(canvas, layout);
    AddRadio(canvas, 352, 320, 134);
    AddWeaponPanel(canvas, layout, kDarkPlate);
    AddTelevision(canvas, layout);
}

// Bare aluminium with rivets, and only what wins races.
void FurnishRace(Canvas& canvas, DashLayout const& layout) {
    for (int x = 30; x < kScreenWidth; x += 58) {
        // The factor 11 is that of the painted face's upper edge, so the rivets keep the same
        // distance from it all the way across.
        double const y = 318 + 11 * Bend(x);
        canvas.Add(Disc(x, y, 2.6), {Ramp::Concrete, 13, 2, 3.5});
    }
    AddPlate(canvas, 56, 294, 424, 382, 16, kDarkPlate);
    AddDial(canvas, *layout.revolutionDial, 30, 3);
    AddRadio(canvas, 528, 318, 104);
    AddTelevision(canvas, layout);
    AddDial(canvas, layout.speedDial, 30, 2);
    AddGauge(canvas, layout.fuelDial);
    AddGauge(canvas, layout.batteryDial);
    AddDamageRecess(canvas, layout);
    AddWeaponPanel(canvas, layout, kDarkPlate);
    for (int x : {226, 250, 274}) {  // switches under red covers
        AddRecess(canvas, x - 9, 306, x + 9, 346, 4, 1);
        canvas.Add(Plate(x - 6, 310, x + 6, 330, 3), {Ramp::Red, 8, 4, 3.4});
    }
}

// Grey tin that tape holds together.
void FurnishVan(Canvas& canvas, DashLayout const& layout) {
    AddPlate(canvas, 92, 302, 396, 424, 12, {Ramp::Concrete, 9.4});
    AddDial(canvas, layout.speedDial, 30, 2);
    AddDial(canvas, *layout.revolutionDial, 30, 3);
    AddGauge(canvas, layout.fuelDial);
    AddGauge(canvas, layout.batteryDial);
    AddDamageRecess(canvas, layout);
    AddWeaponPanel(canvas, layout, {Ramp::Asphalt, 6});
    AddTelevision(canvas, layout);
    // Strips of tape, shaded in diagonal stripes that repeat every 7 pixels. They lie across the
    // left and right edges of the instruments' plate and so have to follow it.
    auto const tape = [&](double x0, double y0, double x1, double y1) {
        Shape const strip = Capsule(x0, y0, x1, y1, 9);
        canvas.Fill(
            strip, Ramp::Glass, [](int x, int y) { return 9 - (x + y) % 7 * .3; }, .95);
    };
    tape(60, 362, 106, 338);
    tape(392, 312, 440, 332);
    for (int x : {14, 34, 54}) canvas.Add(Disc(x, 372, 6), {Ramp::Asphalt, 8, 3, 3.4});
}

// Walnut, chrome, and a speedometer as long as the bonnet.
void FurnishSedan(Canvas& canvas, DashLayout const& layout) {
    for (int line = 0; line < 2; ++line) {
        canvas.Fill(
            Shape({-20, 300, kScreenWidth + 20, kScreenHeight},
                  [line](double x, double y) { return std::abs(y - 334 - 11 * Bend(x) - 126 * line) - 1.2; }),
            Ramp::Concrete, 14);
    }
    AddPlate(canvas, 56, 342, 410, 424, 14, kCreamPlate);
    constexpr int slotLeft = 233, slotRight = 380, slotTop = 385;
    AddRecess(canvas, slotLeft - 26, 352, slotRight + 26, slotTop + 12, 6, .9);
    // Thirteen marks, 12.25 pixels apart. Even ones are 6 pixels long and odd ones 3, and the last
    // three are red. The 147 pixels from end to end are the same travel that WriteSpeeds reckons
    // with, so change both together.
    for (int mark = 0; mark <= 12; ++mark) {
        double const x = slotLeft + (slotRight - slotLeft) * mark / 12.;
        canvas.Fill(Plate(x - .8, 390, x + .8, mark % 2 ? 393 : 396, 0),
                    mark > 9 ? Ramp::Red : Ramp::Concrete, mark > 9 ? 10 : 15);
    }
    AddGauge(canvas, layout.fuelDial);
    AddGauge(canvas, layout.batteryDial);
    AddPlate(canvas, 418, 360, 482, 448, 8, kDarkPlate);
    AddDamageRecess(canvas, layout);
    AddWeaponPanel(canvas, layout, kDarkPlate);
    AddTelevision(canvas, layout);
}

// Rows are found by their class number, not their position. A new class needs a row here, a
// layout, and a higher kCarClasses in cockpits.cpp.
constexpr std::array<Cockpit, 5> kCockpits{{{1, {Ramp::Teal, 7.5}, 300, 66, 610, FurnishCompact},
                                            {2, {Ramp::Glass, 9}, 276, 74, 602, FurnishRace},
                                            {3, {Ramp::Asphalt, 7.5}, 290, 58, 614, FurnishVan},
                                            {4, {Ramp::Earth, 5}, 296, 84, 604, FurnishSedan},
                                            {5, {Ramp::Red, 6.2}, 292, 70, 606, FurnishSport}}};

}  // namespace

Canvas DrawDashboard(DashLayout const& layout) {
    // The result is used without a check, so the layout's class must be in the table.
    Cockpit const& cockpit = *std::ranges::find(kCockpits, layout.carClass, &Cockpit::carClass);
    Canvas canvas(kScreenWidth, kScreenHeight);
    AddBody(canvas, cockpit);
    cockpit.furnish(canvas, layout);
    return canvas;
}

}  // namespace content
