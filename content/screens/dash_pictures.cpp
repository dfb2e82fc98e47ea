/*
 * Paints the small pictures of the dashboard, some entry by entry and some as shapes on a canvas.
 * The damage mask and the digits are written straight into a blank picture, because there the
 * exact entry of a pixel matters. The weapon icons share one dark cell as their ground, and the
 * two map markers are scaled to the size asked for. In each of them the later shapes cover the
 * earlier ones, so the order of the calls is part of the drawing.
 */
#include "content/screens/dash_pictures.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "content/screens/canvas.h"
#include "content/screens/lettering.h"

namespace content {
namespace {

// Entries that stand for parts. Zones count down from their first one.
constexpr int kArmour = 63, kFrame = 57, kEngine = 51, kTyres = 49, kShields[] = {194, 196, 198};
constexpr std::uint8_t kGold = 126;

}  // namespace

// Works out each pixel from its distance to the car's outline, negative inside, and its direction
// from the middle, then stamps engine and tyres on top. The entries carry meaning, so they must
// not be swapped for similar colours.
Picture DamageMask() {
    Picture mask = BlankPicture(kDamageWidth, kDamageHeight, kOpen);
    constexpr double middleX = kDamageWidth / 2., middleY = kDamageHeight / 2.;
    auto const car = [](double x, double y, double smaller) {
        // At 25 pixels ahead of the middle this takes 3 off the half width, leaving 13.5 of 16.5.
        double const nose = y < 0 ? .12 * -y : 0;  // it narrows to the front
        return PlateDistance(x, y, 16.5 - nose - smaller, 29 - smaller, 8);
    };
    for (int row = 0; row < kDamageHeight; ++row) {
        for (int column = 0; column < kDamageWidth; ++column) {
            double const x = column + .5 - middleX, y = row + .5 - middleY, distance = car(x, y, 0);
            // Six zones of 60 degrees, clockwise from straight ahead.
            double const degrees = std::atan2(x, -y) * 180 / std::numbers::pi;
            // A point straight to the left has -90 degrees, becomes 270 and falls in zone 4, so
            // its armour is 59 and its frame 53. The remainder brings an angle that rounds up to
            // 360 back to zone 0.
            int const zone = static_cast<int>(degrees < 0 ? degrees + 360 : degrees) / 60 % 6;
            int entry = kOpen;
            // These tests go from the outside in, and the last that holds wins. A distance of 2.5
            // gives the middle shield, 196. Deep inside the car 4 - distance grows far past 2, so
            // the clamp keeps the index within kShields even though the entry is replaced below.
            if (distance < 4) entry = kShields[std::clamp(static_cast<int>(4 - distance), 0, 2)];
            if (distance < 1.2) entry = kBlack;
            if (distance < 0) entry = kArmour - zone;
            if (distance < -4) entry = kBlack;
            if (distance < -5) entry = kFrame - zone;
            mask.At(column, row) = static_cast<std::uint8_t>(entry);
        }
    }
    // Fills a box, with right and bottom excluded, and gives it a black rim one pixel wide that
    // parts it from the zones beneath.
    auto const part = [&](int left, int top, int right, int bottom, int entry) {
        for (int y = top; y < bottom; ++y) {
            for (int x = left; x < right; ++x) {
                bool const edge = x == left || x == right - 1 || y == top || y == bottom - 1;
                mask.At(x, y) = edge ? kBlack : static_cast<std::uint8_t>(entry);
            }
        }
    };
    part(16, 10, 28, 22, kEngine);
    // All four tyres share one entry. The columns leave 3 pixels free on either side of the 44.
    for (int const x : {3, 35})
        for (int const y : {11, 42}) part(x, y, x + 6, y + 13, kTyres);
    return mask;
}

Picture MirrorFrame() {
    Canvas canvas(197, 90);
    canvas.Add(Without(Plate(0, 4, 193, 83, 17), Plate(6, 12, 187, 75, 11)),
               {Ramp::Asphalt, 3.2, 5, 3.6, .6});
    return canvas.CutOut();
}

// Digit n fills the 12 columns from 12 * n, so the 7 is centred at column 89.
Picture NumberStrip() {
    constexpr int pitch = 12, height = 20;
    Picture strip = BlankPicture(10 * pitch, height, kOpen);
    for (int digit = 0; digit < 10; ++digit) {
        // The frame around a chosen weapon's counter covers the first column, and would make a D of the 0.
        double const middle = digit == 0 ? 5.5 : 5;
        WriteAround(strip, pitch * digit + middle, height / 2., std::to_string(digit), Letters::Menu, 24,
                    kGold);
    }
    // So small, the 8 of this face is a B: it gets a waist.
    constexpr int eight = 8 * pitch + 5, waist = 9;
    // Cuts notches into both sides of the 8 around column 101: three pixels deep in row 9, two in
    // the rows above and below. They stay within the digit's own 12 columns.
    for (int y = waist - 1; y <= waist + 1; ++y)
        for (int aside = y == waist ? 3 : 4; aside <= 5; ++aside)
            strip.At(eight - aside, y) = strip.At(eight + aside, y) = kOpen;
    return strip;
}

namespace {

// The size repeats kWeaponCellWidth and kWeaponCellHeight from dashboards.h, to which the panel's
// recess is fitted. Change them together.
Canvas WeaponCell() {
    Canvas canvas(84, 30);
    canvas.Cover(Ramp::Asphalt, 1.2);
    return canvas;
}

}  // namespace

Picture GunIcon() {
    Canvas canvas = WeaponCell();
    for (int const y : {10, 18}) canvas.Add(Plate(4, y - 2.5, 38, y + 2.5, 2), {Ramp::Asphalt, 8, 2, 3, .5});
    canvas.Add(Plate(3, 6, 16, 23, 2), {Ramp::Asphalt, 6, 3, 3, .5});
    return canvas.Finish();
}

Picture MissileIcon() {
    Canvas canvas = WeaponCell();
    canvas.Add(Plate(5, 10, 32, 20, 4), {Ramp::Concrete, 11, 4, 3, 1});
    canvas.Add(Common(Plate(24, 9, 40, 21, 6), Plate(24, 0, 50, 30, 0)), {Ramp::Red, 8, 3, 3, .6});
    canvas.Add(Plate(4, 6, 10, 24, 1), {Ramp::Red, 7, 2, 2, 0});
    return canvas.Finish();
}

// The barrel that lies on the roads, and a drop from it.
Picture OilIcon() {
    Canvas canvas = WeaponCell();
    canvas.Add(Plate(5, 3, 23, 27, 2.5), {Ramp::Dusk, 9, 4, 3, 1});
    for (int const y : {10, 20}) canvas.Add(Plate(4, y - 1.2, 24, y + 1.2, 1), {Ramp::Dusk, 13, 1, 2, 0});
    // The smaller of two distances joins two shapes: a disc of radius 6 and a wedge that widens
    // downwards from its tip at (34, 5). At y = 17, where the wedge ends, both are about 5.4 wide
    // to each side, so the outline has no step.
    Shape const drop({26, 3, 42, 28}, [](double x, double y) {
        double const tip = std::max(std::abs(x - 34) - .45 * (y - 5), y - 17);
        return std::min(std::hypot(x - 34, y - 19.5) - 6, tip);
    });
    canvas.Add(drop, {Ramp::Yellow, 9, 3, 4, 1});
    return canvas.Finish();
}

Picture EmptyWeaponCell() {
    Canvas canvas = WeaponCell();
    canvas.Add(Plate(34, 13, 50, 17, 2), {Ramp::Asphalt, 4, 2, 2, 0});
    return canvas.Finish();
}

// Border, paper and the two bands of string are laid over one another in that order. Border and
// bands keep their width at any size.
Picture PackageMarker(int size) {
    Canvas canvas(size, size);
    double const middle = size / 2.;
    canvas.Fill(Plate(0, 0, size, size, 1), Ramp::Asphalt, 0);
    canvas.Fill(Plate(1, 1, size - 1, size - 1, 1), Ramp::Earth, 12);
    canvas.Fill(Plate(middle - 1, 1, middle + 1, size - 1, 0), Ramp::Red, 9);
    canvas.Fill(Plate(1, middle - 1, size - 1, middle + 1, 0), Ramp::Red, 9);
    return canvas.CutOut();
}

// Three discs, one on another: a size of 10 gives radii of 5, 4 and 2.75, which leaves a dark rim
// of one pixel.
Picture GoalMarker(int size) {
    Canvas canvas(size, size);
    double const middle = size / 2.;
    canvas.Fill(Disc(middle, middle, middle), Ramp::Asphalt, 0);
    canvas.Fill(Disc(middle, middle, middle - 1), Ramp::Concrete, 15);
    canvas.Fill(Disc(middle, middle, middle * .55), Ramp::Red, 9);
    return canvas.CutOut();
}

}  // namespace content
