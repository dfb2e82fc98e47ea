// The places of gauges and keys are those of game/dashboard/helicopter.
#include <cmath>
#include <numbers>

#include "content/paint/bitmap_file.h"
#include "content/screens/gauges.h"
#include "content/screens/helicopter.h"
#include "content/screens/lettering.h"
#include "content/screens/television.h"

namespace content {
namespace {

// The two moulds that several panels share: the tangerine shell and the cream plates on it. A
// change here reaches all panels that use them, which keeps neighbours alike.
Mould const kHull{Ramp::Fire, 7.6, 7, 3, .6};
Mould const kCream{Ramp::Concrete, 11.6, 4, 2.6, .5};

// All that is tangerine, as it lies on the screen. The panels are cut out of it, so that their edges meet.
Picture const& Hull() {
    // Painted once, on the first call, and kept for later ones. Cutting the panels from one shared
    // picture lets the shading run on across their edges, which separate paintings could not
    // promise.
    static Picture const hull = [] {
        Canvas canvas(640, 480);
        // Distances are negative inside a shape, so the smallest one joins the four parts: the
        // strip on the right, the top left corner, the block from (455, 290) on and all below y
        // 355. The 99 stands for far outside and lets the other parts decide. At (0, 0) the corner
        // gives 16 - 22.6 = -6.6, which is tangerine.
        canvas.Add(Shape(canvas.Whole(),
                         [](double x, double y) {
                             // Multiplying by -1 turns the rounded plate inside out. It reaches
                             // 300 to the right of x 240, so the strip begins at x 540 and widens
                             // where the plate's corners curve away. The second term ends it at y
                             // 300.
                             double const side =
                                 std::max(PlateDistance(x - 240, y - 220, 300, 240, 70) * -1, y - 300);
                             double const corner = x < 16 && y < 16 ? 16 - std::hypot(x - 16, y - 16) : 99;
                             return std::min({x < 494 ? 99 : side, corner,
                                              PlateDistance(x - 600, y - 450, 145, 160, 12), 355 - y});
                         }),
                   kHull);
        canvas.Bars(0, 394, 456, 1);
        // Four groups of slots, with their tops at 30, 96, 162 and 228.
        for (int top = 30; top < 280; top += 66) AddSlots(canvas, 566, top, 628, 5, 9, Ramp::Fire, 3);
        return canvas.CutOut();
    }();
    return hull;
}

// A canvas that starts as a piece of the hull. From here on a panel is painted in its own
// coordinates: a point of the screen less the place's left and top. In the radio strip (400, 12)
// is therefore (400, 367) on the screen.
Canvas HullAt(Box place) {
    Canvas canvas(place.right - place.left, place.bottom - place.top);
    canvas.Put(PartOf(Hull(), place), 0, 0, Plate(0, 0, canvas.Width(), canvas.Height(), 0));
    return canvas;
}

// A dark rim around a place that the game fills.
void AddBezel(Canvas& canvas, Box place) {
    // The recess is three pixels larger on each side, so that the rim stays visible around what is
    // drawn into the place itself.
    AddRecess(canvas, place.left - 3, place.top - 3, place.right + 3, place.bottom + 3);
}

// The strokes of a round gauge. Angles count from the right, with 90 at the top, and each step is
// taken off the first angle. Strokes from redFrom up to, but not including, redTo are red; equal
// values give none.
struct Scale {
    double x, y, radius;
    double firstDegrees, stepDegrees;  // clockwise
    int strokes, redFrom, redTo;
};

void AddFace(Canvas& canvas, Scale const& scale) {
    canvas.Add(Disc(scale.x, scale.y, scale.radius + 5), {Ramp::Asphalt, 9, 3, 4, 1.2});
    canvas.Add(Disc(scale.x, scale.y, scale.radius + 2), {Ramp::Asphalt, 1, 3, 1.5, 0, 0, true});
    for (int stroke = 0; stroke < scale.strokes; ++stroke) {
        // The step is subtracted to go clockwise, and the sine is negated because y grows
        // downwards. With a first angle of 90 and steps of 18, stroke 5 stands at 0 degrees, which
        // is at the right.
        double const angle = (scale.firstDegrees - stroke * scale.stepDegrees) * std::numbers::pi / 180;
        // Strokes 0, 5, 10 and so on are six pixels long, the others three. All end at the full
        // radius and grow inwards.
        double const x = std::cos(angle), y = -std::sin(angle), inner = scale.radius - (stroke % 5 ? 3 : 6);
        bool const red = stroke >= scale.redFrom && stroke < scale.redTo;
        canvas.Fill(Capsule(scale.x + x * inner, scale.y + y * inner, scale.x + x * scale.radius,
                            scale.y + y * scale.radius, .8),
                    red ? Ramp::Red : Ramp::Yellow, red ? 10 : 13);
    }
    canvas.Add(Disc(scale.x, scale.y, 4), {Ramp::Asphalt, 7, 3});
}

// Painted in the coordinates of its place on the hull, 456 by 43 pixels. The lettering comes last
// because WriteAround works on a picture, not on a canvas.
Picture RadioStrip() {
    Canvas canvas = HullAt({0, 355, 456, 398});
    canvas.Add(Plate(10, 7, 190, 46, 7), {Ramp::Asphalt, 4.5, 4, 3, .6});
    canvas.Add(Plate(17, 14, 89, 38, 3), {Ramp::Yellow, 13, 2, 2, 0, 0, true});
    for (int x = 20; x < 86; x += 4)
        canvas.Fill(Plate(x, 25, x + 1, x % 16 == 4 ? 34 : 30, 0), Ramp::Earth, 4);
    // The seven bars below shrink from seven pixels to one and leave a free row between them,
    // which makes a wedge that points down to the red dot.
    canvas.Add(Plate(97, 16, 111, 43, 2), {Ramp::Yellow, 13, 2, 2, 0, 0, true});
    for (int row = 0; row < 7; ++row)
        canvas.Fill(Plate(103, 19 + 2 * row, 110 - row, 20 + 2 * row, 0), Ramp::Earth, 4);
    canvas.Fill(Disc(106, 38, 2), Ramp::Red, 8);
    AddSlots(canvas, 120, 14, 182, 4, 7);
    AddPlate(canvas, 200, 7, 384, 35, 7, kCreamPlate);
    canvas.Face(218, 21, 11);
    AddBezel(canvas, {400, 12, 440, 28});
    canvas.Fill(Capsule(420, 7, 420, 11, 1.2), Ramp::Concrete, 15);
    canvas.Fill(Capsule(420, 29, 420, 33, 1.2), Ramp::Concrete, 15);
    Picture picture = canvas.CutOut();
    WriteAround(picture, 304, 21, "TARMAVOX AIR", Letters::Menu, 24, kBlack);
    return picture;
}

Picture DialPanel() {
    Canvas canvas = HullAt({0, 398, 456, 480});
    // The plate ends at 90 while the canvas is only 82 high. Its lower edge and corners fall
    // outside, so the cream runs straight off the bottom of the screen.
    canvas.Add(Plate(3, 1, 452, 90, 9), kCream);
    for (Box const place : {Box{20, 12, 94, 26}, {20, 37, 95, 50}, {11, 63, 96, 77}}) AddBezel(canvas, place);
    // Twenty-one strokes from 258 down to 258 - 20 * 16.75 = -77 degrees, which leaves a gap at
    // the bottom. The first three are red.
    AddFace(canvas, {161, 47, 29, 258, 16.75, 21, 0, 3});
    // Twenty strokes of 18 degrees close the full circle, without a red part.
    AddFace(canvas, {316, 38, 27, 90, 18, 20, 0, 0});
    // Twenty-six strokes of 14 degrees span 350 degrees. Strokes 21 to 25 are red, at the end of
    // the round.
    AddFace(canvas, {398, 32, 26, 90, 14, 26, 21, 26});
    canvas.Add(Plate(209, 10, 267, 68, 10), {Ramp::Asphalt, 9, 3, 4, 1.2});
    AddRecess(canvas, 212, 13, 264, 65, 8);
    canvas.Fill(Plate(299, 33, 309, 44, 0), Ramp::Asphalt, 7);
    Picture picture = canvas.Finish();
    WriteAround(picture, 12, 19, "$", Letters::Bold, 13, kBlack);
    WriteAround(picture, 161, 35, "%", Letters::Bold, 12, 57);
    WriteAround(picture, 318, 52, "FT", Letters::Bold, 10, 57);
    WriteAround(picture, 398, 44, "KT", Letters::Bold, 10, 57);
    return picture;
}

Picture MapPanel() {
    // The place begins at (455, 290), where the hull's lower right block has its corner.
    Canvas canvas = HullAt({455, 290, 640, 438});
    canvas.Add(Plate(3, 4, 184, 146, 9), kCream);
    AddBezel(canvas, {54, 13, 178, 111});
    AddBezel(canvas, {9, 54, 43, 108});
    AddBezel(canvas, {30, 126, 175, 139});
    canvas.Face(27, 28, 16);
    canvas.Add(Disc(16, 132, 5), {Ramp::Red, 8.6, 3, 3});
    return canvas.CutOut();
}

// The ground of the seats is flat: the game clears every cell with a copy of the last.
Picture SeatPanel() {
    Canvas canvas(187, 115);
    canvas.Cover(Ramp::Fire, 7);
    // This plate and the dark one on it reach down to 130, past the canvas height of 115, so
    // neither shows a lower edge.
    canvas.Add(Plate(0, 0, 187, 130, 3), kHull);
    canvas.Fill(Plate(10, 7, 172, 130, 3), Ramp::Asphalt, 2);
    canvas.Add(Plate(173, 3, 186, 26, 3), {Ramp::Concrete, 12, 2, 3, 0});
    // Two chevrons on the light plate: the upper one has its tip at y 7 and points up, the lower
    // one has it at 22 and points down.
    for (double const side : {-3., 3.}) {
        canvas.Fill(Capsule(179.5, 7, 179.5 + side, 11, .9), Ramp::Asphalt, 0);
        canvas.Fill(Capsule(179.5, 22, 179.5 + side, 18, .9), Ramp::Asphalt, 0);
    }
    return canvas.Finish();
}

void AddWaterBucket(Canvas& canvas) {
    AddBezel(canvas, {16, 43, 71, 53});
    // The handle is a thin ring cut off at the height of its centre, y 19, so that only the upper
    // half remains. The bucket is painted over its ends.
    canvas.Fill(Common(Rim(Disc(54, 19, 10), 0, .8), Plate(40, 5, 68, 19, 0)), Ramp::Asphalt, 2);
    canvas.Add(Plate(44, 18, 64, 35, 4), {Ramp::Blue, 9, 3});
}

void AddMegaphone(Canvas& canvas) {
    canvas.Add(Plate(24, 28, 30, 44, 2), {Ramp::Asphalt, 4, 2});
    canvas.Add(Shape({12, 6, 64, 48},
                     [](double x, double y) {
                         // A cone lying on its side from x 18 to 58. Its half height grows from 4
                         // at the narrow end to 4 + 40 * .28 = 15.2 at the wide one.
                         return std::max(std::abs(x - 38) - 20, std::abs(y - 26) - 4 - (x - 18) * .28);
                     }),
               {Ramp::Red, 8.6, 3});
}

void AddHarness(Canvas& canvas) {
    canvas.Fill(Capsule(40, 6, 40, 20, 1), Ramp::Asphalt, 2);
    canvas.Add(Rim(Disc(40, 33, 12), 0, 4.5), {Ramp::Red, 8.6, 3});
    for (int const x : {28, 52}) canvas.Add(Plate(x - 5, 30, x + 5, 36, 1), {Ramp::Concrete, 15, 2, 1});
}

void AddCanisters(Canvas& canvas) {
    for (int canister = 0; canister < 10; ++canister) {
        // Two rows of five: canister 7 lies in column 2 of row 1, at (44, 27).
        int const x = 12 * (canister % 5) + 20, y = 13 * (canister / 5) + 14;
        canvas.Add(Disc(x, y, 5.4), {Ramp::Asphalt, 3, 2});
    }
    AddSlots(canvas, 15, 39, 73, 2, 6, Ramp::Concrete, 6);
}

// The common body of the four flaps. The plate and its hinge run past the right edge of the canvas
// and so end straight there. The emblem goes on last, on top of the cream.
Picture Flap(void (*addEmblem)(Canvas&)) {
    Canvas canvas(138, 58);
    canvas.Add(Plate(0, 0, 150, 58, 11), kCream);
    canvas.Add(Plate(127, 5, 142, 53, 4), {Ramp::Asphalt, 8, 4, 4});  // the hinge
    addEmblem(canvas);
    return canvas.CutOut();
}

// One row for each bitmap. The first four are bare pieces of the hull whose boxes must go on
// meeting: dash1 ends at x 556, where dash2 begins, and at y 62, where dash3 begins.
constexpr struct {
    char const* file;
    Picture (*draw)();
} kPanels[] = {
    {"bmp/dash0.bmp",
     [] {
         return PartOf(Hull(), {0, 0, 16, 16});
     }},
    {"bmp/dash1.bmp",
     [] {
         return PartOf(Hull(), {494, 0, 556, 62});
     }},
    {"bmp/dash2.bmp",
     [] {
         return PartOf(Hull(), {556, 0, 640, 292});
     }},
    {"bmp/dash3.bmp",
     [] {
         return PartOf(Hull(), {530, 62, 556, 292});
     }},
    {"bmp/dash4.bmp", RadioStrip},
    {"bmp/dash5.bmp", MapPanel},
    {"bmp/dash6.bmp", DialPanel},
    {"bmp/seatwin2.bmp", SeatPanel},
    {"bmp/flap0.bmp", [] { return Flap(AddWaterBucket); }},
    {"bmp/flap1.bmp", [] { return Flap(AddMegaphone); }},
    {"bmp/flap2.bmp", [] { return Flap(AddHarness); }},
    {"bmp/flap3.bmp", [] { return Flap(AddCanisters); }},
};

}  // namespace

// Nothing is drawn here; a panel is painted when its maker is called. The makers keep references
// into kPanels, which lives as long as the program. With a loop variable that is a copy they would
// dangle.
std::vector<Maker> HelicopterPanelMakers() {
    std::vector<Maker> makers;
    for (auto const& panel : kPanels)
        makers.push_back({panel.file, [&panel] { return MakeBitmap(panel.draw()); }});
    return makers;
}

}  // namespace content
