/*
 * Paints the walls, floors and instrument parts from which the workshop's screens are put
 * together, and turns a drawing function into the maker of a bitmap file. A screen can start on
 * the canvas that Room returns; the Add functions then paint onto it in the order of their calls,
 * so shadows and lower layers have to come first. Outlines are shapes that give the distance to
 * their edge, negative inside, which lets them be filled, cast or cut with one another. Nothing is
 * kept between calls but the recipe in WorkshopBitmap.
 */
#include "content/workshop/furniture.h"

#include <algorithm>

#include "content/paint/bitmap_file.h"
#include "content/paint/random.h"
#include "content/recipes.h"
#include "content/workshop/solid.h"

namespace content {
namespace {

constexpr int kWidth = 640, kHeight = 480;
constexpr double kFocalLength = 554, kTableRadius = 17, kTableTilt = 30;

// A level disc as the game's camera sees it, `drop` feet under the car.
Shape TableDisc(Vec car, double radius, double drop) {
    Vec const up = TurnedAbout(kUp, kRight, -kTableTilt), middle = car - drop * up;
    // Follows the ray through a pixel to the tilted plane and measures how far outside the disc it
    // lands, in feet.
    auto const feetOut = [=](double x, double y) {
        Vec const ray{x - kWidth / 2, kHeight / 2 - y, kFocalLength};
        return Length((Dot(middle, up) / Dot(ray, up)) * ray - middle) - radius;
    };
    return {{0, 20, 260, 170}, [=](double x, double y) {
                double const out = feetOut(x, y);
                // Dividing by the change over one pixel turns feet into pixels: .5 feet out,
                // changing by .1 a pixel, is 5 pixels. The 1e-3 keeps the divisor from being zero.
                return out / std::hypot(feetOut(x + 1, y) - out, feetOut(x, y + 1) - out, 1e-3);
            }};
}

}  // namespace

Maker WorkshopBitmap(std::string const& name, std::function<Picture()> draw) {
    // Static, so the fingerprints are taken once and shared by the makers. A change in any of the
    // four gives the whole set a new recipe.
    static std::string const recipe = Fingerprint(CodeFingerprint("workshop") + CodeFingerprint("paint") +
                                                  CodeFingerprint("screens") + CodeFingerprint("data"));
    return {"bmp/" + name + ".bmp", [draw = std::move(draw)] { return MakeBitmap(draw()); }, recipe};
}

Canvas Room(Ramp wall, int floorTop) {
    Random random(2);
    Noise const blot(kWidth, kHeight, 60, 60, random);
    Canvas canvas(kWidth, kHeight);
    canvas.Cover(wall, [&](int x, int y) {
        int const across = (x + 24 * (y / 24 % 2)) % 48, down = y % 24;
        double const edge = down == 0 || across == 0 ? -.9 : down == 1 ? .5 : 0;
        return 3.8 - y / 190. + .5 * blot(x, y) + edge;
    });
    canvas.Fill(Plate(-9, floorTop, kWidth + 9, kHeight + 9, 0), Ramp::Concrete, [&](int x, int y) {
        // Boards widen from 28 pixels at the wall to 40 at 52 rows below it, as their joints
        // spread from a point 120 rows above the floor's edge. The 700 is fifty boards, so it
        // keeps fmod positive without moving the joints.
        bool const joint = std::fmod((x - 320) * 60. / (y + 120 - floorTop) + 700, 14) < .5;
        return 5.4 - (y - floorTop) / 82. + .5 * blot(x, y) - .9 * joint;
    });
    return canvas;
}

void AddHousing(Canvas& canvas, Box box, double radius, Ramp ramp, double shade) {
    Shape const shape = Plate(box.left, box.top, box.right, box.bottom, radius);
    canvas.Cast(shape);
    canvas.Add(shape, {ramp, shade, 7, 3.2});
}

void AddHollow(Canvas& canvas, Box box, double radius, Ramp ramp, double shade) {
    canvas.Add(Plate(box.left, box.top, box.right, box.bottom, radius), {ramp, shade, 3, 2, 0, 0, true});
}

void AddReadOut(Canvas& canvas, Box field) {
    AddHollow(canvas, {field.left - 3, field.top - 3, field.right + 3, field.bottom + 3}, 4, Ramp::Asphalt,
              2.5);
}

void BlackOut(Picture& picture, Box field) {
    for (int y = field.top; y < field.bottom; ++y)
        for (int x = field.left; x < field.right; ++x) picture.At(x, y) = 0;
}

void AddScrew(Canvas& canvas, double x, double y) {
    canvas.Add(Disc(x, y, 3.2), {Ramp::Asphalt, 9, 3, 4, 0});
    canvas.Fill(Capsule(x - 1.6, y + 1, x + 1.6, y - 1, .55), Ramp::Asphalt, 2);
}

void AddHazardStripes(Canvas& canvas, Shape const& shape) {
    canvas.Fill(shape, Ramp::Yellow, 10.5);
    // The 240 is ten periods and only keeps fmod positive. Half of each 24 is black. The .7 is
    // about one over the root of two, which turns a step in x + y into a distance across the
    // stripe.
    Shape const stripes(shape.Area(), [](double x, double y) {
        return (std::abs(std::fmod(x + y + 240, 24) - 12) - 6) * .7;
    });
    canvas.Fill(Common(shape, stripes), Ramp::Asphalt, 1.5);
}

void AddTurntable(Canvas& canvas, double x, double y, double z) {
    Vec const car{x, y, z};
    double const column = kWidth / 2 + kFocalLength * x / z, row = kHeight / 2 - kFocalLength * y / z;
    for (int down = 0; down < 170; ++down) {
        for (int across = 0; across < 280; ++across) {
            double const away = std::hypot((across - column) / 125, (down - row + 18) / 78);
            if (away < 1)
                canvas.Dab(across, down, ShadeColour(Ramp::Yellow, 14),
                           .34 * (1 - away * away) * (1 - away * away));
        }
    }
    canvas.Cast(TableDisc(car, kTableRadius, 1.6), {2, 4, 8, .6});
    // Stacks discs from the lowest up, so what stays visible of them forms the table's edge.
    // Rounding may leave one more near zero, which the top then covers.
    for (double drop = 1.6; drop > 0; drop -= .2)
        canvas.Fill(TableDisc(car, kTableRadius, drop), Ramp::Asphalt,
                    [=](int at, int) { return 3.4 - (at - column) / 45; });
    Shape const top = TableDisc(car, kTableRadius, 0);
    canvas.Add(top, {Ramp::Asphalt, 7.4, 3, 3, -.8});
    canvas.Fill(Rim(TableDisc(car, kTableRadius - 1.5, 0), 0, .8), Ramp::Yellow, 11);
    canvas.Cast(TableDisc(car, 8.5, 0), {0, 0, 12, .5});
}

// The list must not be empty, and neighbouring corners must differ, the last and the first
// included, since an edge of no length would divide by zero. The outline closes itself.
Shape Polygon(std::vector<std::pair<double, double>> const& corners) {
    constexpr int margin = 8;
    Box box{kWidth, kHeight, 0, 0};
    for (auto const& [x, y] : corners) {
        box = {std::min<int>(box.left, x - margin), std::min<int>(box.top, y - margin),
               std::max<int>(box.right, x + margin), std::max<int>(box.bottom, y + margin)};
    }
    return {box, [&](double x, double y) {
                double nearest = 1e9;
                bool inside = false;
                auto [fromX, fromY] = corners.back();
                for (auto const& [toX, toY] : corners) {
                    Vec const edge{toX - fromX, toY - fromY}, to{x - fromX, y - fromY};
                    nearest = std::min(
                        nearest, Length(to - std::clamp(Dot(to, edge) / Dot(edge, edge), 0., 1.) * edge));
                    // Counts the edges to the right of the point; an odd count is inside, so the
                    // notches of a star work. An edge counts one of its ends but not the other,
                    // which takes a shared corner once and keeps level edges, where edge.y is 0,
                    // out of the division.
                    if ((fromY > y) != (toY > y) && to.x < edge.x * to.y / edge.y) inside = !inside;
                    fromX = toX, fromY = toY;
                }
                return inside ? -nearest : nearest;
            }};
}

Shape Star(double x, double y, double radius) {
    std::vector<std::pair<double, double>> corners;
    for (int corner = 0; corner < 10; ++corner) {
        Vec const out = TurnedAbout({0, corner % 2 ? -.48 * radius : -radius, 0}, kAway, 36 * corner);
        corners.push_back({x + out.x, y + out.y});
    }
    return Polygon(corners);
}

}  // namespace content
