// Streets: 46 feet of road between pavements of 9, on one tile each.
//
// The uneven pieces carry a skirt of earth, since the land beside them may lie lower.
#include <algorithm>
#include <array>

#include "content/models/catalogue.h"
#include "content/models/pavements.h"
#include "content/models/sweep.h"

namespace content {
namespace {

constexpr double kHalf = 32, kCorner = 16;  // a corner of pavement, with its kerb and the gutter
// Exits of a tile, as the city counts them.
constexpr int kNorth = 1, kEast = 2, kSouth = 4, kWest = 8;

constexpr Strip kRoad[]{{-32, -16, Soil::Kerb, kFirstColumn, kLastColumn},
                        {-16, -2, Soil::Asphalt, 0, .875},
                        {-2, 2, Soil::Lane, .375, .625},
                        {2, 16, Soil::Asphalt, .125, 1},
                        {16, 32, Soil::Kerb, kLastColumn, kFirstColumn}};

// So that each thing on it keeps its corners together: one by one they give way to the eye.
void PutGroundFirst(Model& road) {
    std::ranges::stable_partition(road.faces, [](Face const& face) {
        return std::ranges::all_of(face.points, [](Vec const& point) { return point.y <= 0; });
    });
}

Model StraightRoad() {
    Model road;
    Sweep(road, kRoad, Straight({0, 0, -kHalf}, {0, 0, kHalf}));
    return road;
}

// From the north to the east, round the corner between them.
Model CurvedRoad() {
    Model road;
    std::vector<Station> const line = QuarterTurn(kHalf, {kHalf, 0, kHalf}, 0);
    Sweep(road, kRoad, line);
    // What lies outside the curve is pavement as well.
    for (std::size_t part = 0; part + 1 < line.size(); ++part) {
        Vec const one = line[part].at - kHalf * line[part].right,
                  other = line[part + 1].at - kHalf * line[part + 1].right;
        Vec const far{-kHalf, 0, -kHalf};
        std::vector<Uv> texture;
        for (Vec const point : {one, other, far}) texture.push_back({point.x / 16, -point.z / 16});
        road.TiledPolygon({one, other, far}, texture, TileOf(Soil::Paving), {0, 1, 0});
    }
    AddCurveBoard(road, {-27, 0, -13}, {-13, 0, -27});
    return road;
}

// A square field of a junction. The texture's columns and rows are given for its corners, from the west and
// the north.
void Field(Model& m, double left, double back, double right, double front, Soil soil,
           std::array<Uv, 4> texture) {
    m.TiledPolygon({{left, 0, back}, {right, 0, back}, {right, 0, front}, {left, 0, front}},
                   {texture.begin(), texture.end()}, TileOf(soil), {0, 1, 0});
}

// The west side of a junction: a zebra crossing where a street leaves, else pavement.
void AddSide(Model& m, bool leaves) {
    leaves ? Field(m, -kHalf, 16, -kCorner, -16, Soil::Crossing, {{{0, 0}, {0, 1}, {2, 1}, {2, 0}}})
           : Field(m, -kHalf, 16, -kCorner, -16, Soil::Kerb,
                   {{{kFirstColumn, 0}, {kLastColumn, 0}, {kLastColumn, 2}, {kFirstColumn, 2}}});
}

// The corner between the west and the north side.
void AddCorner(Model& m, bool westLeaves, bool northLeaves) {
    constexpr double first = kFirstColumn, last = kLastColumn;
    constexpr std::array<Uv, 4> whole{{{first, first}, {last, first}, {last, last}, {first, last}}},
        lying{{{first, 0}, {first, 1}, {last, 1}, {last, 0}}};
    Soil const soil = westLeaves && northLeaves   ? Soil::KerbCorner
                      : westLeaves || northLeaves ? Soil::Kerb
                                                  : Soil::Paving;
    Field(m, -kHalf, kHalf, -kCorner, kCorner, soil, westLeaves && !northLeaves ? lying : whole);
}

Model Junction(int exits) {
    Model junction;
    constexpr int sides[]{kWest, kNorth, kEast, kSouth};  // each is the one before, turned to the right
    Field(junction, -kCorner, kCorner, kCorner, -kCorner, Soil::Asphalt, {{{0, 0}, {2, 0}, {2, 2}, {0, 2}}});
    for (int side = 0; side < 4; ++side) {
        bool const leaves = exits & sides[side], nextLeaves = exits & sides[(side + 1) % 4];
        Model part;
        AddSide(part, leaves);
        AddCorner(part, leaves, nextLeaves);
        if (leaves && nextLeaves) AddTrafficLight(part, -24.5, 24.5);
        if (!leaves) AddHoarding(part, -27);
        junction.Put(part, {}, 90 * side);
    }
    PutGroundFirst(junction);
    return junction;
}

// What lies in the road: a drain at the kerb, a manhole in the lane.
void AddIronwork(Model& road) {
    constexpr Paint kIron{Ramp::Asphalt, -7};
    road.Polygon({{-22.6, 0, 5}, {-22.6, 0, 8}, {-21.2, 0, 8}, {-21.2, 0, 5}}, kIron, Vec{0, 1, 0});
    std::vector<Vec> lid;
    for (int side = 0; side < 8; ++side)
        lid.push_back(Vec{-8, 0, 21} + Turned({1.4, 0, 0}, 45 * side + 22.5));
    road.Polygon(lid, kIron, Vec{0, 1, 0});
}

// A lamp on either side. Its light lies on a square of 32 feet, one quarter a tile. Streets along x are
// avenues, those along z carry the channels' flags.
enum class Flair { None, Flags, Trees };
Model LampRoad(Flair flair) {
    constexpr double lit = .02, dark = .98;  // rows of the texture; whole numbers would begin again
    Model side;
    for (double const z : {-32., -16., 0., 16.}) {
        bool const inLight = z < 0;
        double const back = z == -32 ? lit : dark, front = z == -32 ? dark : lit;
        Field(side, -kHalf, z + 16, -kCorner, z, inLight ? Soil::KerbInLight : Soil::Kerb,
              {{{kFirstColumn, back}, {kLastColumn, back}, {kLastColumn, front}, {kFirstColumn, front}}});
        Field(side, -kCorner, z + 16, -2, z, inLight ? Soil::AsphaltInLight : Soil::Asphalt,
              {{{0, back}, {.875, back}, {.875, front}, {0, front}}});
    }
    AddIronwork(side);
    AddLamp(side, -24.5, -16);
    if (flair == Flair::Trees) AddStreetTree(side, -28, 16);
    Model road;
    road.Put(side, {});
    road.Put(side, {}, 180);
    if (flair == Flair::Flags) {
        AddBanner(road, -24.5, -16, Ramp::Yellow);
        AddBanner(road, 24.5, 16, Ramp::Dusk);
    }
    constexpr Strip line[]{{-2, 2, Soil::Lane, .375, .625}};
    for (double const z : {-32., -16., 0., 16.}) Sweep(road, line, Straight({0, 0, z}, {0, 0, z + 16}));
    PutGroundFirst(road);
    return road;
}

}  // namespace

void AddStreets(Catalogue& catalogue) {
    // A piece on a flat tile, and the same with its skirt on an uneven one.
    auto const add = [&](int uneven, int flat, std::function<Model()> make) {
        catalogue.Add(uneven, [make] { return WithSkirt(make()); });
        catalogue.Add(flat, make);
    };
    // Uneven ones also lead through the mouths of tunnels, where no tree grows.
    catalogue.Add(29, [] { return WithSkirt(LampRoad(Flair::None)); });
    catalogue.Add(30, [] { return WithSkirt(LampRoad(Flair::None).TurnedBy(90)); });
    catalogue.Add(59, [] { return LampRoad(Flair::Flags); });
    catalogue.Add(60, [] { return LampRoad(Flair::Trees).TurnedBy(90); });
    for (int slope = 0; slope < 4; ++slope) {
        catalogue.Add(31 + slope,
                      [slope] { return Sloped(StraightRoad().TurnedBy(slope % 2 ? 0 : 90), slope); });
    }
    for (int turn = 0; turn < 4; ++turn)
        add(35 + turn, 61 + turn, [turn] { return CurvedRoad().TurnedBy(90 * turn); });
    constexpr int exits[]{kNorth | kEast | kWest, kNorth | kEast | kSouth, kEast | kSouth | kWest,
                          kNorth | kSouth | kWest, kNorth | kEast | kSouth | kWest};
    for (int piece = 0; piece < 5; ++piece)
        add(39 + piece, 65 + piece, [mask = exits[piece]] { return Junction(mask); });
}

}  // namespace content
