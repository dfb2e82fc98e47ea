// What covers a lot before anything is built, what is left of it afterwards, and woods.
#include "content/models/buildings.h"
#include "content/models/catalogue.h"
#include "content/models/things.h"
#include "content/paint/random.h"

namespace content {
namespace {

Model Plot(int tiles, Soil soil) {
    double const half = tiles * kTile / 2;
    Model plot;
    plot.Floor(-half, -half, half, half, 0, soil);
    return plot;
}

// A denser wood has the trees of a thinner one and some more: far away the thinner one stands for it.
Model Wood(int density) {
    constexpr Vec places[]{{-17, 0, -13}, {15, 0, 17}, {17, 0, -15}, {-14, 0, 19}, {1, 0, 1},
                           {-25, 0, 3},   {25, 0, 3},  {1, 0, -24},  {2, 0, 25},   {-8, 0, -25}};
    Model wood;
    for (int number = 0; number < 4 + density; ++number) {
        Model tree;
        WoodTree(tree, number);
        wood.Put(tree, places[number], 50 * number);
    }
    return wood;
}

// The jagged rest of a wall, from a corner along one side. It is a sheet without a top, and so no obstacle.
void BrokenWall(Model& rubble, Vec corner, Vec along, double height, Paint paint) {
    auto const at = [&](double share, double rise) {
        return corner + share * along + Vec{0, rise * height, 0};
    };
    for (double const side : {90, -90}) {
        Vec const outward = Turned(Unit(along), side);
        rubble.Polygon({at(0, 0), at(0, 1), at(.3, .85), at(.45, .4), at(.45, 0)}, paint, outward);
        rubble.Polygon({at(.45, 0), at(.45, .4), at(.7, .5), at(1, 0)}, paint, outward);
    }
}

// Pale heaps and slabs on soot, between what still stands of the corners. A heap that is higher than three
// feet would stop a car.
Model Rubble(int tiles) {
    Random random(static_cast<std::uint32_t>(tiles) + 8);
    double const half = tiles * kTile / 2;
    Model rubble = Plot(tiles, Soil::Cinders);
    for (int piece = 0; piece < 12 * tiles; ++piece) {
        double const x = random.Between(-half + 15, half - 15), z = random.Between(-half + 15, half - 15);
        double const size = random.Between(4, 9), height = random.Between(2, 2.8);
        Paint const paint{piece % 3 ? Ramp::Concrete : Ramp::Brick, random.Between(-2, 1)};
        if (piece % 2)
            rubble.Tube({x, 0, z}, {x, height, z}, size, paint, size / 3, 5);
        else
            rubble.Box({x - size / 2, 0, z - size / 3}, {x + size / 2, height, z + size / 3}, paint);
    }
    for (double const turn : {0, 90, 180, 270}) {
        Vec const corner = Turned({5 - half, 0, 5 - half}, turn);
        double const height = random.Between(7, 11) + 2 * tiles;
        for (Vec const along : {Vec{1, 0, 0}, Vec{0, 0, 1}})
            BrokenWall(rubble, corner, random.Between(.3, .55) * half * Turned(along, turn), height,
                       {Ramp::Brick, -1});
    }
    return rubble;
}

// Trunks that a fire left.
Model BurntWood() {
    Random random(2);
    Model wood;
    for (int trunk = 0; trunk < 7; ++trunk) {
        Vec const foot{random.Between(-24, 24), 0, random.Between(-24, 24)};
        Vec const top = foot + Vec{random.Between(-2, 2), random.Between(8, 17), random.Between(-2, 2)};
        wood.Tube(foot, top, 1, {Ramp::Asphalt, -7}, .4, 4);
        wood.Tube(foot + .6 * (top - foot), top + Vec{4, -2, 2}, .4, {Ramp::Asphalt, -7}, .2, 3);
    }
    return wood;
}

}  // namespace

void AddGrounds(Catalogue& catalogue) {
    struct Row {
        int id, tiles;
        Soil soil;
    };
    for (Row const row : {Row{1, 1, Soil::Grass},
                          {2, 2, Soil::Grass},
                          {3, 3, Soil::Grass},
                          {4, 4, Soil::Grass},
                          {360, 1, Soil::Paving},
                          {361, 2, Soil::Paving},
                          {362, 3, Soil::Paving},
                          {363, 4, Soil::Paving},
                          {356, 1, Soil::Dry},
                          {357, 2, Soil::Dry},
                          {358, 3, Soil::Sand},
                          {359, 4, Soil::Dry}}) {
        catalogue.Add(row.id, [row] { return Plot(row.tiles, row.soil); });
    }
    for (int density = 0; density < 7; ++density) {
        catalogue.Add(269 + density, [density] { return Wood(density); });
    }
    for (int tiles = 1; tiles <= 4; ++tiles) catalogue.Add(334 + tiles, [tiles] { return Rubble(tiles); });
    catalogue.Add(334, BurntWood);
}

}  // namespace content
