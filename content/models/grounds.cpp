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

// Slabs and heaps on soot. What is higher than three feet would stop a car.
Model Rubble(int tiles) {
    Random random(static_cast<std::uint32_t>(tiles) + 8);
    double const half = tiles * kTile / 2;
    Model rubble = Plot(tiles, Soil::Cinders);
    for (int piece = 0; piece < 14 * tiles; ++piece) {
        double const x = random.Between(-half + 9, half - 9), z = random.Between(-half + 9, half - 9);
        double const width = random.Between(4, 12), depth = random.Between(3, 9),
                     height = random.Between(1, 2.8);
        Ramp const ramp = random.Pick({Ramp::Brick, Ramp::Concrete, Ramp::Asphalt});
        rubble.Box({x - width / 2, 0, z - depth / 2}, {x + width / 2, height, z + depth / 2},
                   {ramp, random.Between(-6, -2)});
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
