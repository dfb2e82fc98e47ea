/*
 * Renders a solid into a canvas with parallel rays, a depth buffer and a shadow map. Photograph
 * builds a Lens that fits the solid to the frame, a Negative with the nearest surface for every
 * sample, and a Lamplight, which is the same pair seen from the lamp. Then it goes over the
 * pixels, lays the shadow on the floor, shades the samples with ShadeOf and Openness, and dabs
 * their mean. Negatives point to materials inside the solid, so it must stay unchanged while they
 * are in use.
 */
#include "content/workshop/studio.h"

#include <algorithm>
#include <limits>

namespace content {
namespace {

constexpr double kFar = std::numeric_limits<double>::infinity();
constexpr int kFine = 2;  // samples along each side of a pixel
constexpr int kShadowSize = 320;

// Parallel rays. A point's place is its column, its row and its depth, all three in samples.
class Lens {
public:
    // The bounds are measured while scale_ is still 1; only then are scale_ and shift_ set. ahead
    // must not be vertical, or right_ has no direction, and the solid needs some width and height
    // to divide by.
    Lens(Vec ahead, Solid const& solid, Box frame) : ahead_(ahead), right_(Unit(Cross(kUp, ahead))) {
        down_ = Cross(right_, ahead_);
        Vec low{kFar, kFar, 0}, high{-kFar, -kFar, 0};
        for (auto const& triangle : solid.Triangles()) {
            for (auto const& corner : triangle.corners) {
                Vec const at = Place(corner.place);
                low = {std::min(low.x, at.x), std::min(low.y, at.y), 0};
                high = {std::max(high.x, at.x), std::max(high.y, at.y), 0};
            }
        }
        // The smaller ratio makes the solid fit both ways: 20 by 20 units in 180 by 156 samples
        // get a scale of 7.8. It is centred across, and its lowest point rests on the frame's
        // lower edge.
        scale_ = std::min((frame.right - frame.left) / (high.x - low.x),
                          (frame.bottom - frame.top) / (high.y - low.y));
        shift_ = {(frame.left + frame.right - scale_ * (low.x + high.x)) / 2, frame.bottom - scale_ * high.y,
                  0};
    }

    Vec Direction(Vec v) const { return {Dot(v, right_), Dot(v, down_), Dot(v, ahead_)}; }
    Vec Place(Vec point) const { return scale_ * Direction(point) + shift_; }
    Vec PointAt(Vec place) const {
        Vec const v = (1 / scale_) * (place - shift_);
        return v.x * right_ + v.y * down_ + v.z * ahead_;
    }
    Vec Ahead() const { return ahead_; }
    double Scale() const { return scale_; }

private:
    Vec ahead_, right_, down_, shift_;
    double scale_ = 1;
};

// What lies nearest behind every sample.
class Negative {
public:
    struct Sample {
        double depth = kFar;
        Vec normal;
        Material const* material = nullptr;
    };

    Negative(Solid const& solid, Lens const& lens, Box area)
        : area_(area), samples_(static_cast<std::size_t>(area.right - area.left) * (area.bottom - area.top)) {
        for (auto const& triangle : solid.Triangles()) Add(triangle, lens);
    }

    // Neighbours and shadow probes may lie outside the area; they get an empty sample at infinite
    // depth.
    Sample const& At(int x, int y) const {
        static constexpr Sample nothing;
        bool const inside = x >= area_.left && x < area_.right && y >= area_.top && y < area_.bottom;
        return inside ? samples_[Index(x, y)] : nothing;
    }

private:
    std::size_t Index(int x, int y) const {
        return static_cast<std::size_t>(y - area_.top) * (area_.right - area_.left) + x - area_.left;
    }

    void Add(Solid::Triangle const& triangle, Lens const& lens) {
        auto const& [first, second, third] = triangle.corners;
        Vec const a = lens.Place(first.place), b = lens.Place(second.place), c = lens.Place(third.place);
        // Twice the signed area. Dividing by it makes the weights positive inside, whichever way
        // the corners run; triangles seen edge on are dropped.
        double const size = Cross(b - a, c - a).z;
        if (std::abs(size) < 1e-9) return;
        auto const [left, right] = std::minmax({a.x, b.x, c.x});
        auto const [top, bottom] = std::minmax({a.y, b.y, c.y});
        for (int y = std::max<int>(area_.top, std::ceil(top)); y <= bottom && y < area_.bottom; ++y) {
            for (int x = std::max<int>(area_.left, std::ceil(left)); x <= right && x < area_.right; ++x) {
                double const ofA = ((b.x - x) * (c.y - y) - (c.x - x) * (b.y - y)) / size,
                             ofB = ((c.x - x) * (a.y - y) - (a.x - x) * (c.y - y)) / size,
                             ofC = 1 - ofA - ofB;
                double const depth = ofA * a.z + ofB * b.z + ofC * c.z;
                Sample& sample = samples_[Index(x, y)];
                // The small tolerance keeps samples on a shared edge from falling between two
                // triangles.
                if (std::min({ofA, ofB, ofC}) < -1e-9 || depth >= sample.depth) continue;
                sample = {depth, ofA * first.normal + ofB * second.normal + ofC * third.normal,
                          &triangle.material};
            }
        }
    }

    Box area_;
    std::vector<Sample> samples_;
};

// The solid seen from the lamp, against which At compares depths. lens_ must stay declared before
// negative_, which is built from it.
class Lamplight {
public:
    Lamplight(Solid const& solid, Vec towardsLamp)
        : lens_(-1 * towardsLamp, solid, kArea), negative_(solid, lens_, kArea) {}

    Vec TowardsLamp() const { return -1 * lens_.Ahead(); }
    // From 0 in the shadow to 1; the edge is `softness` samples wide.
    double At(Vec point, Vec normal, int softness) const {
        // Moves the point 2.5 samples off its surface; with the margin of 2 below, this keeps a
        // surface from shading itself.
        Vec const place = lens_.Place(point + (2.5 / lens_.Scale()) * normal);
        int lit = 0;
        for (int y = -1; y <= 1; ++y) {
            for (int x = -1; x <= 1; ++x) {
                // Nine probes on a grid that is slightly turned: for a softness of 4 by 4 / 3 = 1
                // sample. Five lit ones give 5 / 9.
                auto const& sample =
                    negative_.At(static_cast<int>(place.x) + softness * x + y * (softness / 3),
                                 static_cast<int>(place.y) + softness * y - x * (softness / 3));
                lit += sample.depth > place.z - 2;
            }
        }
        return lit / 9.;
    }

private:
    static constexpr Box kArea{0, 0, kShadowSize, kShadowSize};
    Lens lens_;
    Negative negative_;
};

// Corners and what lies close behind an edge get less light: from 0 there to 1 in the open.
double Openness(Negative const& negative, int x, int y, double reach) {
    constexpr int ways[][2]{{1, 0}, {0, 1}, {1, 1}, {1, -1}};
    // The sample itself must have hit something, since this depth has to be finite for the
    // differences below.
    double const depth = negative.At(x, y).depth;
    double hidden = 0;
    for (int const far : {2, static_cast<int>(reach / 2), static_cast<int>(reach)}) {
        for (auto const [right, down] : ways) {
            // Opposite neighbours together, so that a slope doesn't hide itself.
            auto const rise = [&](int step) {
                // Positive where the neighbour is nearer. The limits turn the infinite depth of
                // the background into -3 * far. On an even slope +5 and -5 cancel.
                return std::clamp(depth - negative.At(x + step * right, y + step * down).depth, -3. * far,
                                  6. * far);
            };
            hidden += std::clamp((rise(far) + rise(-far)) / (3. * far + 1), 0., 1.);
        }
    }
    return 1 - hidden / 12;
}

double ShadeOf(Material const& material, Vec normal, Vec ahead, Vec towardsLamp, double lit, double open) {
    double const facing = -Dot(normal, ahead);
    if (material.glows) return material.shade + 3 * (facing * facing - .6);
    Vec const reflected = ahead + 2 * facing * normal;
    double const light = .46 + .12 * normal.y + .62 * lit * std::max(Dot(normal, towardsLamp), 0.);
    // A bright sky that ends in a dark horizon, and a floor that is lighter near by.
    double const mirrored = reflected.y > -.05 ? 1.22 - .35 * reflected.y : .3 - .45 * reflected.y;
    double const spot = std::pow(std::max(Dot(reflected, towardsLamp), 0.), 14);
    double const rim = std::pow(1 - facing, 3) * material.gloss * 2;
    // Even a fully hidden corner keeps .35 of its light. The spot is added outside that and is
    // dimmed by shadow alone.
    return (material.shade * std::lerp(light, mirrored, .75 * material.mirror) + rim) * (.35 + .65 * open) +
           7 * material.gloss * spot * lit;
}

}  // namespace

void Photograph(Canvas& canvas, Solid const& solid, Box frame, Angle angle) {
    auto const turned = [&](Vec v) { return TurnedAbout(v, kUp, -angle.turn); };
    // The camera moves and the solid stays. A positive pitch looks down; it must lie between 0 and
    // 90, as the floor shadow divides by ahead.y and Lens can't look straight down.
    Vec const ahead = turned(TurnedAbout(kAway, kRight, angle.pitch));
    Box const fine{kFine * frame.left, kFine * frame.top, kFine * frame.right, kFine * frame.bottom};
    Lens const lens(ahead, solid, fine);
    Negative const negative(solid, lens, fine);
    // The lamp turns with the camera, so the light comes from the upper left at any angle.
    Lamplight const lamp(solid, turned(Unit({-.5, .85, -.5})));
    double const reach = std::max(4., (fine.bottom - fine.top) / 36.);

    // The shadow may leave the frame by half its height at the sides and a quarter below.
    int const margin = (frame.bottom - frame.top) / 2;  // for the shadow
    for (int y = frame.top; y < frame.bottom + margin / 2; ++y) {
        for (int x = frame.left - margin; x < frame.right + margin; ++x) {
            Vec const onRay = lens.PointAt({kFine * (x + .5), kFine * (y + .5), 0});
            // Follows the ray to the floor at y = 0 and asks there for the lamp's light. The dab
            // comes before the solid's own colour, which then covers it.
            double const shadow = 1 - lamp.At(onRay - (onRay.y / ahead.y) * ahead, kUp, 4);
            if (shadow > 0) canvas.Dab(x, y, {0, 0, 0}, .45 * shadow);

            Rgb colour{0, 0, 0};
            int covered = 0;
            for (int part = 0; part < kFine * kFine; ++part) {
                int const column = kFine * x + part % kFine, row = kFine * y + part / kFine;
                auto const& [depth, leaning, material] = negative.At(column, row);
                if (!material) continue;
                // Normals that clearly point away are turned round, so a face can be seen from
                // both sides; small leanings at a rounded rim are left.
                Vec const normal = Unit(Dot(leaning, ahead) > .3 ? -1 * leaning : leaning);
                double const lit = lamp.At(lens.PointAt({1. * column, 1. * row, depth}), normal, 1);
                double const shade = ShadeOf(*material, normal, ahead, lamp.TowardsLamp(), lit,
                                             Openness(negative, column, row, reach));
                // A running mean: the weights 1, 1/2, 1/3 and 1/4 give every covered sample the
                // same share.
                colour = Mix(colour, ShadeColour(material->ramp, shade), 1. / ++covered);
            }
            // Three of four samples covered give an opacity of .75, which smooths the outline.
            if (covered) canvas.Dab(x, y, colour, 1. * covered / (kFine * kFine));
        }
    }
}

}  // namespace content
