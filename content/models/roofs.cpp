/*
 * Turns the plan of a rectangular wing into the faces of its roof, in a style that is looked up by
 * name. FindRoof gives an entry of a constant table; its build function adds geometry to the model
 * and answers with a height measured from the top of the walls, negative where one stands below
 * it. The shared level floor covers only the open rectangles of the plan, while raised shapes are
 * measured from the whole wing. Sloped and curved styles take the paint of the plan's cover, which
 * FindCover can supply, or fall back on one of their own.
 */
#include "content/models/roofs.h"

#include <algorithm>
#include <numbers>

#include "content/models/things.h"

namespace content {
namespace {

constexpr double kParapet = 1.6;  // a flat roof lies a little below the walls' top

struct Cover {
    std::string_view name;
    Paint paint;
};
// The order matters: Pitched takes one of the first four by seed where the plan names no cover.
// The rest are reached by name alone.
constexpr Cover kCovers[]{{"clay", {Ramp::Brick, -1}},   {"slate", {Ramp::Asphalt, -4}},
                          {"copper", {Ramp::Teal, -2}},  {"tiles", {Ramp::Fire, -2}},
                          {"thatch", {Ramp::Earth, -1}}, {"tin", {Ramp::Glass, 1}},
                          {"gold", {Ramp::Yellow, 0}},   {"tar", {Ramp::Asphalt, -7}}};

// Floors the open parts only, so that none lies inside a higher wing. With walls up to 30 the
// floor is at 28.4, and the answer is -1.6.
double Level(Model& m, RoofPlan const& plan, Soil soil) {
    for (Rectangle const& part : plan.open) {
        m.Floor(part.left, part.front, part.right, part.back, plan.wing.top - kParapet, soil);
    }
    return -kParapet;
}

double Flat(Model& m, RoofPlan const& plan) {
    return Level(m, plan, Soil::Gravel);
}
double Deck(Model& m, RoofPlan const& plan) {
    return Level(m, plan, Soil::Parking);
}

// Grass, and bushes along two edges, for people who have seen a garden.
double Garden(Model& m, RoofPlan const& plan) {
    Level(m, plan, Soil::Grass);
    int number = 0;
    for (Rectangle const& part : plan.open) {
        if (part.right - part.left < 12 || part.back - part.front < 12) continue;
        // A part 60 wide gets bushes 6 and 32 feet from its left edge; the next would be at 58,
        // past the limit of 56. The number runs on through all parts, so each bush is made from a
        // different one.
        for (double x = part.left + 6; x < part.right - 4; x += 26) {
            for (double const z : {part.front + 6, part.back - 6}) {
                Model bush;
                Shrub(bush, ++number);
                m.Put(bush, {x, plan.wing.top - kParapet, z});
            }
        }
    }
    return -kParapet;
}

// One looks down between the walls on what fell.
double Gone(Model& m, RoofPlan const& plan) {
    constexpr double floor = 2;
    constexpr Paint soot{Ramp::Asphalt, -4};
    Wing const& wing = plan.wing;
    m.Floor(wing.left, wing.front, wing.right, wing.back, floor, Soil::Cinders);
    // The four plates face inwards, since these walls are seen from above and from across the
    // hole.
    m.Plate({wing.left, floor, wing.back}, {wing.right, wing.top, wing.back}, soot, -1);
    m.Plate({wing.left, floor, wing.front}, {wing.right, wing.top, wing.front}, soot, 1);
    m.Plate({wing.left, floor, wing.front}, {wing.left, wing.top, wing.back}, soot, 1);
    m.Plate({wing.right, floor, wing.front}, {wing.right, wing.top, wing.back}, soot, -1);
    return floor - wing.top;
}

// Gables, hips and spires are one shape: a ridge along the longer side, drawn in from its ends.
double Pitched(Model& m, RoofPlan const& plan, double rise, double inset) {
    // The rise is height per foot across, and the inset is a share of half the shorter side. A hip
    // on 40 by 24 has half = 12 and height 8.4, with its ridge from 12 to 28 along the longer
    // side. On a square with inset 1 both ridge ends meet in one point.
    Wing const& wing = plan.wing;
    double const width = wing.right - wing.left, depth = wing.back - wing.front;
    double const length = std::max(width, depth), half = std::min(width, depth) / 2, height = rise * half;
    Paint const cover = plan.cover.value_or(kCovers[plan.seed % 4].paint);
    Vec const corner{wing.left, wing.top, wing.front};
    // Lets the rest reckon along and across the ridge, whichever of x and z is the longer side.
    auto const turned = [&](double along, double aside, double up) {
        return width >= depth ? Vec{along, up, aside} : Vec{aside, up, along};
    };
    Vec const ridge[]{corner + turned(inset * half, half, height),
                      corner + turned(length - inset * half, half, height)};
    // Only gables overhang. The eave drops by its width times the rise, 1.2 feet at a rise of .8,
    // which keeps the slope in one plane.
    double const eave = inset > 0 ? 0 : 1.5;
    for (double const out : {-1, 1}) {
        double const aside = half + out * (half + eave);
        m.Polygon({ridge[0], ridge[1], corner + turned(length + eave, aside, -eave * rise),
                   corner + turned(-eave, aside, -eave * rise)},
                  cover, turned(0, out * rise, 1));
    }
    // Without an inset the ends are upright triangles and belong to the wall, so they take its
    // paint. With one they lean back as roof, and the inset tilts their normal upwards.
    for (double const out : {-1, 1}) {
        double const along = out < 0 ? 0 : length;
        m.Polygon({corner + turned(along, 0, 0), corner + turned(along, 2 * half, 0), ridge[out < 0 ? 0 : 1]},
                  inset > 0 ? cover : plan.gable, turned(out * rise, 0, inset));
    }
    return height;
}
double Gable(Model& m, RoofPlan const& plan) {
    return Pitched(m, plan, .8, 0);
}
double Hip(Model& m, RoofPlan const& plan) {
    return Pitched(m, plan, .7, 1);
}
double Spire(Model& m, RoofPlan const& plan) {
    return Pitched(m, plan, 3.6, 1);
}

// Workshops get their light through the steep sides.
double Saw(Model& m, RoofPlan const& plan) {
    Wing const& wing = plan.wing;
    // Teeth are about 20 feet wide, and never fewer than two: 70 feet give four of 17.5. Each has
    // upright glass on its left and falls 8 feet to the right, hence the normal of 8 and width.
    int const teeth = std::max(2, static_cast<int>(std::lround((wing.right - wing.left) / 20)));
    double const width = (wing.right - wing.left) / teeth, low = wing.top, high = wing.top + 8;
    for (int tooth = 0; tooth < teeth; ++tooth) {
        double const left = wing.left + tooth * width, right = left + width;
        m.Plate({left, low, wing.front}, {left, high, wing.back}, {Ramp::Glass, 2}, -1);
        m.Polygon({{left, high, wing.front},
                   {right, low, wing.front},
                   {right, low, wing.back},
                   {left, high, wing.back}},
                  plan.cover.value_or(Paint{Ramp::Asphalt, 0}), Vec{8, width, 0});
        for (double const side : {-1, 1}) {
            double const z = side < 0 ? wing.front : wing.back;
            m.Polygon({{left, low, z}, {left, high, z}, {right, low, z}}, plan.gable, Vec{0, 0, side});
        }
    }
    return 0;
}

// Half a tube of tin over a hall.
double Vault(Model& m, RoofPlan const& plan) {
    Wing const& wing = plan.wing;
    constexpr int strips = 8;
    double const middle = (wing.front + wing.back) / 2, half = (wing.back - wing.front) / 2;
    auto const look = [](int strip) {
        double const angle = std::numbers::pi * strip / strips;
        return Vec{0, std::sin(angle), -std::cos(angle)};
    };
    // Strip 0 is the front edge, 4 the crown and 8 the back edge. Heights are pressed to .6 of a
    // half circle, so a hall 40 deep rises 12 feet.
    auto const at = [&](double x, int strip) {
        Vec const out = look(strip);
        return Vec{x, wing.top + .6 * half * out.y, middle + half * out.z};
    };
    std::vector<Vec> left, right;
    int const parts = std::max(1, static_cast<int>((wing.right - wing.left) / 40));
    for (int strip = 0; strip <= strips; ++strip) {
        left.push_back(at(wing.left, strip));
        right.push_back(at(wing.right, strip));
        // The last round only adds the final point of the two end outlines, as no strip follows
        // it.
        for (int part = 0; strip < strips && part < parts; ++part) {
            double const from = wing.left + (wing.right - wing.left) * part / parts,
                         to = wing.left + (wing.right - wing.left) * (part + 1) / parts;
            m.Polygon({at(from, strip), at(to, strip), at(to, strip + 1), at(from, strip + 1)},
                      plan.cover.value_or(Paint{Ramp::Glass, 1}),
                      std::vector{look(strip), look(strip), look(strip + 1), look(strip + 1)});
        }
    }
    // A fanlight at each end.
    for (double const side : {-1, 1}) {
        double const x = side < 0 ? wing.left : wing.right;
        m.Polygon(side < 0 ? left : right, plan.gable, Vec{side, 0, 0});
        // The pane is the end outline shrunk to .82 about a sill 1.5 feet up, and stands .1
        // outside the gable so that the two don't share a plane.
        Vec const sill{x + .1 * side, wing.top + 1.5, middle};
        std::vector<Vec> pane;
        for (int strip = 0; strip <= strips; ++strip) {
            Vec const rim = at(x, strip) - Vec{x, wing.top, middle};
            pane.push_back(sill + .82 * rim);
        }
        m.Polygon(pane, {Ramp::Sky, -3}, Vec{side, 0, 0});
        for (int strip = 1; strip < strips; ++strip) m.Line(sill, pane[strip], Entry(Ramp::Asphalt, 7));
    }
    return .6 * half;
}

// Copper on a drum, with a lantern.
double Dome(Model& m, RoofPlan const& plan) {
    Wing const& wing = plan.wing;
    // The gravel comes first because the drum stands on it, a parapet's depth below the walls'
    // top.
    Flat(m, plan);
    Vec const centre{(wing.left + wing.right) / 2, wing.top, (wing.front + wing.back) / 2};
    double const radius = .36 * std::min(wing.right - wing.left, wing.back - wing.front);
    m.Lathe(centre, {{radius, -kParapet}, {radius, .3 * radius}}, {Ramp::Concrete, 3}, 14);
    Model::Outline curve;
    for (int step = 0; step < 6; ++step) {
        // The curve stops at 1.4 radians, short of the crown. There it is still .17 of the radius
        // wide, just what the lantern needs to close it.
        double const angle = 1.4 * step / 5;
        curve.push_back({radius * std::cos(angle), radius * (.3 + std::sin(angle))});
    }
    m.Lathe(centre, curve, plan.cover.value_or(Paint{Ramp::Teal, 0}), 14);
    m.Lathe(centre, {{.17 * radius, 1.28 * radius}, {.17 * radius, 1.5 * radius}, {0, 1.8 * radius}},
            {Ramp::Concrete, 3}, 8);
    return 1.8 * radius;
}

// Fields left out stay false and 0. Only the plain roof sets isFlat, though deck and garden are
// level too.
constexpr Roof kRoofs[]{{"flat", Flat, true, kParapet},
                        {"deck", Deck, false, kParapet},
                        {"garden", Garden, false, kParapet},
                        {"gone", Gone},
                        {"gable", Gable},
                        {"hip", Hip},
                        {"spire", Spire},
                        {"saw", Saw},
                        {"vault", Vault},
                        {"dome", Dome, false, kParapet}};

}  // namespace

// The entry lives as long as the program, so nobody frees it. Names must match exactly; an unknown
// one gives null.
Roof const* FindRoof(std::string_view name) {
    auto const found = std::ranges::find(kRoofs, name, &Roof::name);
    return found == std::end(kRoofs) ? nullptr : found;
}

std::optional<Paint> FindCover(std::string_view name) {
    auto const found = std::ranges::find(kCovers, name, &Cover::name);
    return found == std::end(kCovers) ? std::nullopt : std::optional(found->paint);
}

}  // namespace content
