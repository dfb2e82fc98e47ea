/*
 * Paints a car's body flat, as five views on one skin, and tells where a point of the body lies on
 * it. PlaceOnSkin is the one rule for that: SkinPainter places its details through it by way of
 * Between, so a body mapped with the same function finds stripes, doors and lamps where they were
 * painted. The painter lays its coats from the light to the ends, later ones over earlier ones.
 * PaintSkin gives the upright Painting, SkinTexture the finished picture with its rows turned
 * over.
 */
#include "content/textures/skins.h"

#include <algorithm>
#include <array>

namespace content {
namespace {

// The views as areas of the skin.
constexpr std::array<Box, 5> kViews{
    {{0, 0, 256, 96}, {0, 96, 256, 152}, {0, 152, 256, 208}, {0, 208, 128, 256}, {128, 208, 256, 256}}};
constexpr int kMargin = 2;  // a panel never reaches into the next view

// The view's value is the index, so kViews must keep the order of SkinView.
Box const& AreaOf(SkinView view) {
    return kViews[static_cast<std::size_t>(view)];
}

// PlaceOnSkin takes this as the full height of a view, so it must be above 0; what lies higher
// sticks to the view's upper edge.
double Roof(Body const& body) {
    return body.cabin[2].height;
}

// The waist's second values count as half widths, for PlaceOnSkin divides by twice the largest.
// The waist must not be empty, since the result of max_element is read at once.
double Widest(Body const& body) {
    return std::ranges::max_element(body.waist, {}, &std::pair<double, double>::second)->second;
}

}  // namespace

SkinView ViewOf(Vec outward) {
    double const x = std::abs(outward.x), z = std::abs(outward.z);
    // Top wins only if it is strictly greater than both others, and the sides win a tie with the
    // ends. What looks straight down has 0 in x and z and falls to Left.
    if (outward.y > std::max(x, z)) return SkinView::Top;
    if (x >= z) return outward.x > 0 ? SkinView::Right : SkinView::Left;
    return outward.z < 0 ? SkinView::Rear : SkinView::Front;
}

SkinPlace PlaceOnSkin(Body const& body, SkinView view, Vec point) {
    // These shares run from 0 to 1: from tail to nose, from one side to the other, and from the
    // roof down to height 0. Nose and tail must not coincide.
    double const along = (point.z - body.Tail()) / (body.Nose() - body.Tail());
    double const across = .5 + point.x / (2 * Widest(body)), down = 1 - point.y / Roof(body);
    Box const& area = AreaOf(view);
    auto const at = [&](double u, double v) {
        double const width = area.right - area.left - 2 * kMargin,
                     height = area.bottom - area.top - 2 * kMargin;
        // The margins leave 252 by 92 of the top view's 256 by 96: the nose lands in column 254,
        // the middle line in row 48. Points beyond the body are clamped to the edge of that area.
        return SkinPlace{area.left + kMargin + std::clamp(u, 0., 1.) * width,
                         area.top + kMargin + std::clamp(v, 0., 1.) * height};
    };
    switch (view) {
        case SkinView::Top:
            return at(along, across);
        case SkinView::Right:
        case SkinView::Left:
            return at(along, down);
        case SkinView::Rear:
            return at(across, down);
        case SkinView::Front:
            // Seen from the front, left and right change places.
            return at(1 - across, down);
    }
    return {};
}

namespace {

class SkinPainter {
public:
    SkinPainter(BodyKind kind, SkinPaint paint)
        : body_(BodyOf(kind)), paint_(paint), skin_(256, 256, paint.main.ramp, 9 + paint.main.add) {}

    // Call it once, for it moves the skin out. The order counts: the light covers whole views and
    // would wipe out the rest, and the seams have to darken a stripe that is already there.
    Painting Paint() {
        Light();
        Stripe();
        Doors();
        Ends();
        return std::move(skin_);
    }

private:
    // The area between two points of the body, as one view shows it.
    Box Between(SkinView view, Vec one, Vec other) const {
        // The points may be any two opposite corners, and callers give 0 for a coordinate that the
        // view doesn't show. The far edge is rounded up so that thin seams survive: columns 100.2
        // and 100.3 give 100 to 101.
        SkinPlace const a = PlaceOnSkin(body_, view, one), b = PlaceOnSkin(body_, view, other);
        return {static_cast<int>(std::min(a.column, b.column)), static_cast<int>(std::min(a.row, b.row)),
                static_cast<int>(std::max(a.column, b.column) + .99),
                static_cast<int>(std::max(a.row, b.row) + .99)};
    }

    // Skins carry their own light: bonnet and roof are bright, sides less, sills dark.
    void Light() {
        double const add = paint_.main.add;
        skin_.Fill(AreaOf(SkinView::Top), paint_.main.ramp, 9.3 + add);
        for (SkinView const view : {SkinView::Right, SkinView::Left, SkinView::Rear, SkinView::Front}) {
            Box const& area = AreaOf(view);
            double const turned = view == SkinView::Right ? .6 : 0;
            skin_.Fill(area, paint_.main.ramp, [&](int, int y) {
                double const down = static_cast<double>(y - area.top) / (area.bottom - area.top);
                // The square keeps the upper half bright: half way down .84 of the light is left,
                // at the bottom about .35.
                return (8.6 - turned + add) * (1 - .65 * down * down);
            });
        }
    }

    void Stripe() {
        double const nose = body_.Nose(), tail = body_.Tail(), belt = body_.cabin[0].height;
        double const shade = 9.5 + paint_.second.add;
        skin_.Fill(Between(SkinView::Top, {-1.3, 0, tail}, {1.3, 0, nose}), paint_.second.ramp, shade);
        for (SkinView const view : {SkinView::Right, SkinView::Left}) {
            // The side stripe ends at .82 of the belt's height, below the handles, which begin at
            // .86.
            skin_.Fill(Between(view, {0, .62 * belt, tail}, {0, .82 * belt, nose}), paint_.second.ramp,
                       shade - 2);
        }
    }

    // Dark seams under the window posts, and handles.
    void Doors() {
        CabinLevel const& belt = body_.cabin[0];
        for (SkinView const view : {SkinView::Right, SkinView::Left}) {
            for (auto const& [start, end] : body_.windows) {
                for (double const part : {start, end}) {
                    // A window's ends are shares of the belt from rear to front: with a belt from
                    // -3 to 3, .25 lies at -1.5.
                    double const z = belt.rear + part * (belt.front - belt.rear);
                    skin_.Lighten(Between(view, {0, body_.sill, z}, {0, belt.height, z + .05}), -4);
                }
                // The handle starts 12 percent into the window from its rear end and reaches .9
                // forward.
                double const z = belt.rear + (start + .12 * (end - start)) * (belt.front - belt.rear);
                skin_.Fill(Between(view, {0, .86 * belt.height, z}, {0, .9 * belt.height, z + .9}),
                           Ramp::Asphalt, 13);
            }
        }
        // Two seams across the top view, .3 before the cabin's belt and .3 behind it.
        for (double const z : {belt.front + .3, belt.rear - .3}) {
            skin_.Lighten(
                Between(SkinView::Top, {-.8 * Widest(body_), 0, z}, {.8 * Widest(body_), 0, z + .05}), -2.5);
        }
    }

    void Ends() {
        double const width = Widest(body_);
        for (SkinView const view : {SkinView::Rear, SkinView::Front}) {
            bool const front = view == SkinView::Front;
            double const z = front ? body_.Nose() : body_.Tail(), top = body_.HeightAt(z);
            // Sides are shares of the greatest half width and heights are shares of the body's
            // height at this end, so one set of numbers serves each kind of body.
            auto const plate = [&](double left, double right, double low, double high, Ramp ramp,
                                   double shade) {
                skin_.Fill(Between(view, {left * width, low * top, z}, {right * width, high * top, z}), ramp,
                           shade);
            };
            // The dark panel goes first, since the lamps are set into it.
            plate(-.9, .9, .5, .9, Ramp::Asphalt, 1.5);
            for (double const side : {-1, 1}) {
                // For side 1 the left value, .86, is greater than the right one, .5; Between sorts
                // them.
                plate(side * .86, side * .5, .54, .87, front ? Ramp::Yellow : Ramp::Red, front ? 14 : 9.5);
                if (!front) plate(side * .47, side * .3, .54, .87, Ramp::Yellow, 11);
            }
            plate(-1, 1, .25, .44, Ramp::Asphalt, 12);
            plate(-.22, .22, .28, .41, Ramp::Concrete, 14);
        }
    }

    Body const& body_;
    SkinPaint paint_;
    Painting skin_;
};

}  // namespace

Painting PaintSkin(BodyKind kind, SkinPaint paint) {
    return SkinPainter(kind, paint).Paint();
}

std::span<SkinFile const> SkinFiles() {
    // Each class has the colours of the shows, and whatever its owners like.
    constexpr Paint black{Ramp::Asphalt, -6};
    static constexpr SkinFile files[]{
        {"games/skins/compact/Granny Smith.bmp", BodyKind::Compact, {{Ramp::Grass}, kCream}},
        {"games/skins/compact/Home Before Dark.bmp", BodyKind::Compact, {{Ramp::Dusk}, {Ramp::Yellow}}},
        {"games/skins/compact/Lemon Drop.bmp", BodyKind::Compact, {{Ramp::Yellow, 1}, {Ramp::Red}}},
        {"games/skins/race/Cold Front.bmp", BodyKind::Race, {{Ramp::Glass, 3}, {Ramp::Blue}}},
        {"games/skins/race/Number Two.bmp", BodyKind::Race, {{Ramp::Yellow}, black}},
        {"games/skins/race/Red Mist.bmp", BodyKind::Race, {{Ramp::Red}, kCream}},
        {"games/skins/sedan/Anything Goes.bmp", BodyKind::Sedan, {{Ramp::Teal}, {Ramp::Yellow}}},
        {"games/skins/sedan/Sunday Best.bmp", BodyKind::Sedan, {black, {Ramp::Concrete, 1}}},
        {"games/skins/sedan/Uncle Rust.bmp", BodyKind::Sedan, {{Ramp::Brick}, {Ramp::Earth}}},
        {"games/skins/sport/Black Coffee.bmp", BodyKind::Sport, {black, {Ramp::Brick}}},
        {"games/skins/sport/Sour Apple.bmp", BodyKind::Sport, {{Ramp::Grass}, {Ramp::Fire}}},
        {"games/skins/sport/White Knight.bmp", BodyKind::Sport, {{Ramp::Concrete, 4}, {Ramp::Blue}}},
        {"games/skins/van/Fresh Fish.bmp", BodyKind::Van, {{Ramp::Sky}, kCream}},
        {"games/skins/van/Moving Out.bmp", BodyKind::Van, {{Ramp::Earth}, {Ramp::Red}}},
        {"games/skins/van/Special Delivery.bmp", BodyKind::Van, {{Ramp::Teal}, {Ramp::Red}}}};
    // The array is static, so the span stays valid after the call.
    return files;
}

Picture SkinTexture(BodyKind kind, SkinPaint paint) {
    Picture const upright = PaintSkin(kind, paint).Finish(1, 0, .6);
    Picture texture = upright;
    for (int y = 0; y < upright.height; ++y) {
        // Row 0 goes to row 255. Reading from a second picture keeps rows from being overwritten
        // before they are copied.
        for (int x = 0; x < upright.width; ++x) texture.At(x, upright.height - 1 - y) = upright.At(x, y);
    }
    return texture;
}

}  // namespace content
