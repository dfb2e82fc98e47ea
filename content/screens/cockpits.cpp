/*
 * Offers the still parts of the car's interior as makers, each a file name with a function that
 * paints that bitmap when it is called. A cockpit is drawn whole at screen size, gets its figures
 * and signs, is dimmed if it is for the night, and only then is cut into the layers of its layout.
 * The panels for a cockpit put away go the same way, with kBareDash for their layout. Steering
 * wheels arrive finished and at most pass through the dimming.
 */
#include "content/screens/cockpits.h"

#include <algorithm>
#include <cmath>

#include "content/paint/bitmap_file.h"
#include "content/screens/dash_pictures.h"
#include "content/screens/dashboards.h"
#include "content/screens/dial_signs.h"
#include "content/screens/gauges.h"
#include "content/screens/steering.h"

namespace content {
namespace {

using tarmavox::DashLayout;
using tarmavox::DashLayoutOf;
using tarmavox::DialLayout;
using tarmavox::kBareDash;
using tarmavox::Point;

constexpr int kScreenWidth = 640, kScreenHeight = 480;
constexpr int kMapWidth = 112, kMapHeight = 94;
constexpr int kCarClasses = 5;
constexpr double kNight = .45;

Shape MapHole(Point map) {
    return Plate(map.x, map.y, map.x + kMapWidth, map.y + kMapHeight, 0);
}

// By night the same drawing is dim, and the scales of the instruments are lit.
Picture DimmedForNight(Picture picture, std::vector<DialLayout> const& dials) {
    // The tests below need the undimmed entries, because dimming overwrites the ones that tell a
    // scale from its background.
    Picture const day = picture;
    ColourMap const dim = DimMap(kNight);
    for (std::uint8_t& entry : picture.texels)
        if (entry != kOpen) entry = dim[entry];
    RampRow const &ivory = RowOf(Ramp::Concrete), &red = RowOf(Ramp::Red);
    for (DialLayout const& layout : dials) {
        Point const dial = layout.center;
        // Three pixels beyond the needle's length, so that strokes just outside its tip are lit
        // too.
        int const reach = layout.length + 3;
        for (int y = std::max(dial.y - reach, 0); y < std::min(dial.y + reach, day.height); ++y) {
            for (int x = std::max(dial.x - reach, 0); x < std::min(dial.x + reach, day.width); ++x) {
                if (std::hypot(x - dial.x, y - dial.y) >= reach) continue;
                // Only the palest shades, from 14 up, count as scale or figure and turn yellow.
                // Strokes and signs are drawn in shade 15 for this reason; a darker one would stay
                // dim.
                if (day.At(x, y) >= ivory.first + 14 && day.At(x, y) < ivory.first + ivory.shades)
                    picture.At(x, y) = Entry(Ramp::Yellow, 12);
                // Bright red marks get their daytime entry back instead of turning yellow.
                if (day.At(x, y) >= red.first + 9 && day.At(x, y) < red.first + red.shades)
                    picture.At(x, y) = day.At(x, y);
            }
        }
    }
    return picture;
}

// Lists the circles that DimmedForNight lights. The length given for the speedometer is 45 when
// its figures stand outside the strokes, as they do at radius 39, and 31 otherwise. For a slider,
// 19 circles from x - 10 to x + 170 overlap into a band.
std::vector<DialLayout> DialsOf(DashLayout const& layout) {
    constexpr int large = 31;
    int const speedometer = HasWideSpeedometer(layout) ? 45 : large;
    std::vector<DialLayout> dials{layout.fuelDial, layout.batteryDial, {layout.speedDial, speedometer}};
    if (layout.revolutionDial) dials.push_back({*layout.revolutionDial, large});
    // A scale along a slot is as long as several dials.
    for (int x = -10; layout.hasSpeedSlider && x < 180; x += 10)
        dials.push_back({{layout.speedDial.x + x, layout.speedDial.y + 1}, 21});
    return dials;
}

// The hole for the map is opened while the drawing is still a canvas, and the signs go into the
// picture cut from it. Dimming has to come last, or the figures would not be lit.
Picture WholeCockpit(DashLayout const& layout, bool night) {
    Canvas canvas = DrawDashboard(layout);
    canvas.Open(MapHole(layout.map));
    Picture picture = canvas.CutOut();
    WriteSpeeds(picture, layout);
    AddGaugeSigns(picture, layout.fuelDial, layout.batteryDial);
    return night ? DimmedForNight(picture, DialsOf(layout)) : picture;
}

// A layer reaches as far as the next one to the right, and down to the next one.
Picture CutLayer(Picture const& whole, std::span<Point const> layers, std::size_t number) {
    // Layers whose tops differ by less than 10 pixels count as one row. With layers at (0, 0), (0,
    // 300) and (320, 305), the first is cut to 640 by 300, the second ends at x = 320, and the
    // third takes the rest.
    Point const at = layers[number];
    int right = whole.width, bottom = whole.height;
    for (Point const other : layers) {
        bool const beside = other.x > at.x && std::abs(other.y - at.y) < 10;
        if (beside) right = std::min(right, other.x);
        if (other.x <= at.x && other.y > at.y + 10) bottom = std::min(bottom, other.y);
    }
    return PartOf(whole, {at.x, at.y, right, bottom});
}

// The instruments of a player who has put the cockpit away, along the bottom of the screen.
enum class Side { Left, Right };
// Both panels are drawn at their true place on a full screen, so the coordinates of kBareDash
// hold, and are then cropped: the left one to 76 by 136 pixels, the right one to 346 by 136.
Picture BarePanel(Side side, bool night) {
    Canvas canvas(kScreenWidth, kScreenHeight);
    if (side == Side::Left) {
        AddPlate(canvas, 4, 350, 70, 476, 10, kDarkPlate);
        AddRecess(canvas, 10, 354, 15 + kDamageWidth + 5, 427, 5);
        AddRecess(canvas, 12, 431, 62, 458, 4, .9);
    } else {
        AddPlate(canvas, 296, 422, 404, 474, 12, kDarkPlate);
        AddGauge(canvas, kBareDash.fuelDial);
        AddGauge(canvas, kBareDash.batteryDial);
        AddPlate(canvas, 412, 368, 512, 474, 10, kDarkPlate);
        AddRecess(canvas, 419, 374, 507, 468);
        AddPlate(canvas, 508, 346, 638, 478, 10, {Ramp::Concrete, 11.6});
        AddRecess(canvas, 512, 350, 634, 373, 4, .9);
        AddRecess(canvas, 514, 375, 634, 475, 4, 2.4);
        canvas.Open(MapHole(kBareDash.map));
    }
    int const left = side == Side::Left ? 0 : 294, right = side == Side::Left ? 76 : kScreenWidth, top = 344;
    Picture all = canvas.CutOut();
    if (side == Side::Right) AddGaugeSigns(all, kBareDash.fuelDial, kBareDash.batteryDial);
    if (night) all = DimmedForNight(all, {kBareDash.fuelDial, kBareDash.batteryDial});
    return PartOf(all, {left, top, right, kScreenHeight});
}

}  // namespace

std::vector<Maker> CockpitMakers() {
    std::vector<Maker> makers;
    for (bool const night : {false, true}) {
        std::string const folder = night ? "bmp/darkdash/" : "bmp/dash/";
        for (int carClass = 1; carClass <= kCarClasses; ++carClass) {
            DashLayout const& layout = DashLayoutOf(carClass);
            for (std::size_t number = 0; number < layout.layers.size(); ++number) {
                // The layout is captured by reference and has to outlive the makers, while night
                // and number are copies. Each layer draws the whole cockpit anew when it is made,
                // so no maker depends on another having run before it.
                makers.push_back(
                    {folder + layout.name + "f" + std::to_string(number) + ".bmp", [&layout, night, number] {
                         Picture const whole = WholeCockpit(layout, night);
                         return MakeBitmap(CutLayer(whole, layout.layers, number));
                     }});
            }
        }
        makers.push_back(
            {folder + "light-1.bmp", [night] { return MakeBitmap(BarePanel(Side::Left, night)); }});
        makers.push_back(
            {folder + "light-2.bmp", [night] { return MakeBitmap(BarePanel(Side::Right, night)); }});
    }
    // Each frame is copied into its makers, which may run long after this loop has ended. A wheel
    // has no dials, so the empty list leaves it dim all over.
    for (SteeringFrame const& frame : SteeringFrames()) {
        makers.push_back(
            {"bmp/steer/" + frame.file, [frame] { return MakeBitmap(DrawSteeringWheel(frame)); }});
        makers.push_back({"bmp/darksteer/" + frame.file,
                          [frame] { return MakeBitmap(DimmedForNight(DrawSteeringWheel(frame), {})); }});
    }
    return makers;
}

}  // namespace content
