/*
 * Paints the square tiles that the ground is covered with: streets and soils by name in PaintSoil,
 * land and water by class number in PaintGroundClass. Both start from a Tile of one ramp and
 * shade, texture it with the tile's own dice, and turn it into a Picture for the hour through
 * Finished. Lamplight comes last, because it recolours the finished picture. All throws come from
 * one sequence seeded with the tile, so adding or moving a call changes everything painted after
 * it.
 */
#include "content/textures/ground.h"

#include <cmath>
#include <numbers>
#include <vector>

#include "content/paint/palette.h"

namespace content {
namespace {

// Many boxes below are written out for 32 texels, such as the squares of Plaza and the stripes of
// Crossing, and do not follow this constant.
constexpr int kSize = 32;
constexpr double kLampFromKerb = 34;  // two texels into the road

// A painting with dice of its own and the few kinds of texture that the soils share. The dice are
// public because painters also draw from them directly.
class Tile : public Painting {
public:
    Tile(Ramp ramp, double shade, std::uint32_t seed)
        : Painting(kSize, kSize, ramp, shade, Edges::JoinAll), random(seed) {}

    // The cell sets the size of the blotches, the amount their strength. It adds to the shade that
    // is there, so calls with different cells pile up, as in Grass.
    void Stain(double cell, double amount) {
        Noise const noise(kSize, kSize, cell, cell, random);
        Lighten(Whole(), [&](int x, int y) { return amount * noise(x, y); });
    }
    void Grain(double amount) {
        Lighten(Whole(), [&](int, int) { return random.Bell(amount); });
    }
    // Calls `place` for random texels.
    template <class Function>
    void Scatter(int count, Function place) {
        for (; count > 0; --count) {
            // Drawn in a statement of its own: C++ leaves the order of arguments open, so two
            // draws in one call could swap x and y from one compiler to another.
            int const x = random.Whole(0, kSize);
            place(x, random.Whole(0, kSize));
        }
    }
    // Paints where noise is above a limit.
    void Patches(double cell, double limit, Ramp ramp, double shade) {
        Noise const noise(kSize, kSize, cell, cell, random);
        ForEach(Whole(), [&](int x, int y, Texel& texel) {
            // Replaces ramp and shade, so whatever was painted there is gone.
            if (noise(x, y) > limit) texel = {ramp, shade + random.Bell(.5)};
        });
    }

    Random random;
};

// Tyres have polished it along the way. It repeats too often for anything that one would recognise.
void Asphalt(Tile& tile) {
    // The cells are narrow across and as long as the tile, which draws the noise out into streaks
    // along the road.
    Noise const tracks(kSize, kSize, 6, kSize, tile.random);
    tile.Lighten(tile.Whole(), [&](int x, int y) { return .35 * tracks(x, y); });
    tile.Stain(16, .15);
    tile.Grain(.14);
}

// Stones laid side by side, each with lit and dark edges.
void Flags(Tile& tile, Box part) {
    for (int y = part.top; y < part.bottom; y += 16) {
        for (int x = part.left; x < part.right; x += 16) {
            // Stones at the far edges are cut to the part. A pavement 18 wide gets stones of 16
            // and a sliver of 2.
            Box const stone{x, y, std::min(x + 16, part.right), std::min(y + 16, part.bottom)};
            tile.Lighten(stone, tile.random.Bell(.5));
            tile.Bevel(stone, 1.1);
        }
    }
}

void Paving(Tile& tile) {
    Flags(tile, tile.Whole());
    tile.Grain(.35);
    tile.Stain(16, .5);
    tile.Scatter(3, [&](int x, int y) { tile.Dot(x, y, Ramp::Concrete, 5); });  // chewing gum
}

void Plaza(Tile& tile) {
    // Two squares on the diagonal turn grey and the other two keep the starting colour. They match
    // the grid of Flags, so each stone has a single colour.
    tile.Fill({0, 0, 16, 16}, Ramp::Concrete, 10);
    tile.Fill({16, 16, 32, 32}, Ramp::Concrete, 10);
    Flags(tile, tile.Whole());
    tile.Grain(.35);
}

void Grass(Tile& tile) {
    tile.Stain(16, .4);
    tile.Stain(5, .5);
    tile.Scatter(40, [&](int x, int y) { tile.Dot(x, y, Ramp::Earth, 7.5); });
    // A blade: a light tip above its own shadow.
    tile.Scatter(70, [&](int x, int y) {
        tile.Lighten({x, y, x + 1, y + 1}, 1.2);
        tile.Lighten({x, y + 1, x + 1, y + 2}, -.8);
    });
    tile.Scatter(3, [&](int x, int y) {
        tile.Dot(x, y, tile.random.Pick({Ramp::Yellow, Ramp::Concrete, Ramp::Dusk}), 13);
    });
}

void Dry(Tile& tile) {
    tile.Stain(16, .9);
    tile.Stain(6, .7);
    tile.Grain(.3);
    tile.Scatter(9, [&](int x, int y) {
        tile.Dot(x, y, Ramp::Earth, 12.5);
        tile.Dot(x, y + 1, Ramp::Earth, 6);
    });
    // Tufts: a few blades side by side.
    tile.Scatter(11, [&](int x, int y) {
        tile.Fill({x, y, x + 2, y + 1}, Ramp::Grass, 7.5);
        // One taller blade stands over either the left or the right half of the tuft.
        tile.Dot(x + tile.random.Whole(0, 2), y - 1, Ramp::Grass, 9);
    });
}

// Three crossing waves with whole numbers of crests, so they tile. Phases from 0 to 1 make them move.
void Waves(Tile& tile, double phase) {
    constexpr double turn = 2 * std::numbers::pi / kSize;
    tile.ForEach(tile.Whole(), [&](int column, int row, Texel& texel) {
        // The phase moves the whole pattern sideways: a fifth is 6.4 columns, and 1 is a full
        // turn, which looks like 0 again.
        double const x = column * turn + phase * 2 * std::numbers::pi, y = row * turn;
        double const wave = std::sin(x + 2 * y + 1.2 * std::sin(2 * y)) +
                            .7 * std::sin(3 * y - x + std::sin(2 * x)) + .5 * std::sin(2 * x + 5 * y);
        texel.shade += .85 * wave;
        // Crests turn to foam. The three waves add up to 2.2 at most, so the shade stays below 15.
        if (wave > 1.35) texel = {Ramp::Glass, 11.5 + 4 * (wave - 1.35)};
    });
}

void Parking(Tile& tile) {
    tile.Stain(12, .7);
    tile.Grain(.35);
    // One line for each tile; the tile to the right brings the line that closes the bay.
    tile.Fill({0, 0, 2, 26}, Ramp::Concrete, 13);
    tile.Lighten(tile.Whole(), [](int x, int y) {  // an oil stain
        // Darkens by 3 in the middle and by 1.5 at half the radius. Without the maximum,
        // everything beyond seven texels would get lighter.
        return -3 * std::max(0., 1 - std::hypot(x - 18, y - 20) / 7);
    });
}

void Mud(Tile& tile) {
    tile.Stain(12, 1);
    tile.Grain(.4);
    tile.Lighten({4, 0, 7, kSize}, -1.6);
    tile.Lighten({18, 0, 21, kSize}, -1.6);
}

// The middle line: a worn yellow dash on asphalt.
void Lane(Tile& tile) {
    Asphalt(tile);
    tile.Fill({14, 0, 18, 20}, Ramp::Yellow, [&](int, int) { return 10.5 + tile.random.Bell(.9); });
    tile.Scatter(9, [&](int x, int y) {
        // Folds the random place into the dash: columns 14 to 17, and rows 0 to 19, as 31 * 20 /
        // 32 is 19.
        tile.Lighten({14 + x % 4, y * 20 / kSize, 15 + x % 4, y * 20 / kSize + 1}, -4);
    });
}

constexpr int kKerb = 18;  // texels of pavement: the widest car in its lane stays clear of it

void Kerb(Tile& tile) {
    Asphalt(tile);
    tile.Fill({0, 0, kKerb, kSize}, Ramp::Concrete, 10);
    Flags(tile, {0, 0, kKerb, kSize});
    // The kerbstone covers the sliver that Flags leaves in the last two columns, so it has to come
    // after the flags.
    tile.Fill({kKerb - 2, 0, kKerb, kSize}, Ramp::Concrete, 13.5);
    tile.Lighten({kKerb, 0, kKerb + 1, kSize}, -2);
    tile.Grain(.3);
}

void KerbCorner(Tile& tile) {
    Asphalt(tile);
    tile.Fill({0, 0, kKerb, kKerb}, Ramp::Concrete, 13.5);
    // The smaller square leaves a light rim of two texels on the right and below, as wide as the
    // kerbstone in Kerb.
    tile.Fill({0, 0, kKerb - 2, kKerb - 2}, Ramp::Concrete, 10);
    Flags(tile, {0, 0, kKerb - 2, kKerb - 2});
    tile.Grain(.3);
}

void Crossing(Tile& tile) {
    Asphalt(tile);
    // Stripes of ten with gaps of six. The gap across the seam is also six, 3 texels on each side,
    // so crossings can be laid side by side.
    for (int x : {3, 19}) {
        tile.Fill({x, 4, x + 10, 28}, Ramp::Concrete, [&](int, int) { return 13 + tile.random.Bell(.8); });
    }
    tile.Patches(4, .72, Ramp::Asphalt, 5.9);  // tyres have worn it through
}

// Where lanes meet: keep moving.
void Hatching(Tile& tile) {
    Asphalt(tile);
    tile.ForEach(tile.Whole(), [&](int x, int y, Texel& texel) {
        // Adding the size keeps the second remainder from going negative, as x - y can be as low
        // as -31.
        bool const isLine = (x + y) % kSize < 2 || (x - y + kSize) % kSize < 2;
        if (isLine && tile.random.Between(0, 1) < .85) texel = {Ramp::Yellow, 8.5 + tile.random.Bell(.8)};
    });
}

void Leaves(Tile& tile) {
    tile.Stain(8, 1.4);
    tile.Scatter(120, [&](int x, int y) {
        tile.Lighten({x, y, x + 2, y + 1}, 1.8);
        tile.Lighten({x, y + 1, x + 2, y + 2}, -1.6);
    });
}

// Sleepers on gravel.
void Track(Tile& tile) {
    // Grain and stains come first, so they roughen the gravel and leave the sleepers smooth.
    tile.Grain(1.1);
    tile.Stain(8, .6);
    for (int y = 0; y < kSize; y += 4) {
        // The shade is drawn once for each sleeper, so a sleeper has one tone and differs from the
        // next.
        tile.Fill({5, y, 27, y + 2}, Ramp::Earth, 4 + tile.random.Bell(.5));
        tile.Lighten({5, y, 27, y + 1}, 1.5);
    }
}

Tile PaintDay(Soil soil) {
    struct Start {
        Ramp ramp;
        double shade;
    };
    // Rows follow the order of Soil. The compiler accepts too few and fills the rest with zeros,
    // so a new soil needs a row here as well as a case below.
    constexpr Start starts[kSoils]{{Ramp::Asphalt, 5.9}, {Ramp::Concrete, 10}, {Ramp::Grass, 7.2},
                                   {Ramp::Earth, 9.2},   {Ramp::Sky, 5.6},     {Ramp::Teal, 8.5},
                                   {Ramp::Asphalt, 7.2}, {Ramp::Asphalt, 7.3}, {Ramp::Earth, 5.6},
                                   {Ramp::Earth, 11.8},  {Ramp::Asphalt, 2.8}, {Ramp::Grass, 8},
                                   {Ramp::Asphalt, 5.9}, {Ramp::Asphalt, 5.9}, {Ramp::Asphalt, 5.9},
                                   {Ramp::Asphalt, 5.9}, {Ramp::Asphalt, 5.9}, {Ramp::Asphalt, 5.9},
                                   {Ramp::Grass, 4.7},   {Ramp::Earth, 5.5},   {Ramp::Asphalt, 5.9}};
    auto const number = static_cast<std::size_t>(soil);
    // What lies in the light of a lamp is the same ground as beside it.
    Soil const ground = soil == Soil::KerbInLight      ? Soil::Kerb
                        : soil == Soil::AsphaltInLight ? Soil::Asphalt
                                                       : soil;
    // The colour is looked up under the soil's own number, but the seed comes from the plain
    // ground. A lit soil therefore needs the same row as its plain one, or the two would differ by
    // day.
    Tile tile(starts[number].ramp, starts[number].shade, static_cast<std::uint32_t>(ground));
    switch (soil) {
        case Soil::Asphalt:
        case Soil::AsphaltInLight:
            Asphalt(tile);
            break;
        case Soil::Paving:
            Paving(tile);
            break;
        case Soil::Grass:
            Grass(tile);
            break;
        case Soil::Dry:
            Dry(tile);
            break;
        case Soil::Water:
            Waves(tile, 0);
            break;
        case Soil::Plaza:
            Plaza(tile);
            break;
        case Soil::Gravel:
            tile.Grain(.9), tile.Stain(16, .6);
            break;
        case Soil::Parking:
            Parking(tile);
            break;
        case Soil::Mud:
            Mud(tile);
            break;
        case Soil::Sand:
            tile.Stain(16, .5), tile.Grain(.3);
            break;
        case Soil::Cinders:
            tile.Stain(10, .9), tile.Grain(.7);
            break;
        case Soil::Turf:
            // The lighter half makes a mown stripe of 16 columns, and the untouched half makes the
            // next one.
            tile.Fill({0, 0, 16, kSize}, Ramp::Grass, 9.6), tile.Grain(.3);
            break;
        case Soil::Lane:
            Lane(tile);
            break;
        case Soil::Kerb:
        case Soil::KerbInLight:
            Kerb(tile);
            break;
        case Soil::KerbCorner:
            KerbCorner(tile);
            break;
        case Soil::Crossing:
            Crossing(tile);
            break;
        case Soil::Hatching:
            Hatching(tile);
            break;
        case Soil::Leaves:
            Leaves(tile);
            break;
        case Soil::Track:
            Track(tile);
            break;
    }
    return tile;
}

// Both hours start from the same painted tile, so every stain and stone keeps its place at
// nightfall.
Picture Finished(Tile const& tile, Hour hour) {
    return hour == Hour::Night ? tile.Finish(.4, -.2, .3) : tile.Finish(1, 0, .5);
}

// Light falls round a lamp that hangs `lamp` texels from the left, over the first row.
void ShineOn(Picture& ground, double lamp) {
    constexpr double reach = 26;
    constexpr int steps = 12;
    std::vector<ColourMap> maps;
    // Thirteen maps, from no light to full light, made once and not for each texel.
    for (int step = 0; step <= steps; ++step) maps.push_back(LamplightMap(static_cast<double>(step) / steps));
    for (int y = 0; y < kSize; ++y) {
        for (int x = 0; x < kSize; ++x) {
            // Measured from the middle of the texel: 1 under the lamp, .5 at 13 texels, 0 from 26
            // on.
            double const light = std::max(0., 1 - std::hypot(x + .5 - lamp, y + .5) / reach);
            // The half rounds to the nearest step and the dither breaks up the rings between
            // steps. The clamp keeps the index within the maps.
            auto const step =
                static_cast<std::size_t>(std::clamp(steps * light + .5 + Dither(x, y), 0., steps + 0.));
            // A texel is a palette entry, and the map gives the entry that it becomes in this
            // light.
            ground.At(x, y) = maps[step][ground.At(x, y)];
        }
    }
}

// The bands of the land from the water up, sixteen ground classes each.
struct Band {
    Ramp ramp;
    double shade;
};
// The lowest is the shore, and also all flat land not far above the sea.
constexpr Band kBands[]{{Ramp::Grass, 8.1}, {Ramp::Grass, 7.1}, {Ramp::Grass, 6},
                        {Ramp::Earth, 8.4}, {Ramp::Brick, 6.5}, {Ramp::Concrete, 10.5}};

void Land(Tile& tile, Band band) {
    tile.Stain(11, .45);
    tile.Stain(5, .3);
    tile.Grain(.15);
    if (band.ramp != Ramp::Grass) return;
    tile.Scatter(3, [&](int x, int y) { tile.Dot(x, y, Ramp::Earth, 7.5); });
}

// The band below shows along the edges that touch it: bit 1 above, 2 right, 4 below, 8 left.
void BlendBelow(Tile& tile, Tile const& below, int edges, bool isBeach) {
    constexpr double deep = 9;
    tile.ForEach(tile.Whole(), [&](int x, int y, Texel& texel) {
        // Farther than the line ever reaches, so a tile without edges stays as it is.
        double nearest = 99;
        if (edges & 1) nearest = std::min(nearest, y + .5);
        if (edges & 2) nearest = std::min(nearest, kSize - .5 - x);
        if (edges & 4) nearest = std::min(nearest, kSize - .5 - y);
        if (edges & 8) nearest = std::min(nearest, x + .5);
        // The line meets the tile's corners at the same depth on every tile.
        constexpr double turn = 2 * std::numbers::pi / kSize;
        // Swings between 6 and 12 texels from the edge.
        double const line = deep + 2 * std::sin(turn * (x + y)) + std::sin(3 * turn * (x - y));
        if (nearest < line) texel = below.At(x, y);
        // Bands without a beach are done here. On the shore, with the line at 9, foam lies from 8
        // to 10, wet sand to 12 and dry sand to 16; beyond that the land stays.
        if (!isBeach || nearest < line - 1) return;
        if (nearest < line + 1)
            texel = {Ramp::Concrete, 14.5};
        else if (nearest < line + 7)
            texel = {Ramp::Earth, nearest < line + 3 ? 9.3 : 11.3};  // wet sand, then dry
    });
}

Tile Water(int phase) {
    Tile tile(Ramp::Sky, 5.6, 9);
    // Five phases make a full round, so the last leads back into the first.
    Waves(tile, phase / 5.);
    return tile;
}

// Variants of the five bands that have them, three each from class 112 on.
constexpr int kVariedBands[]{0, 1, 2, 3, 5};

}  // namespace

Picture PaintSoil(Soil soil, Hour hour, Exposure exposure) {
    Tile tile = PaintDay(soil);
    // Leaves get 1.6 darker with each step of exposure, starting from 1.4 lighter.
    if (soil == Soil::Leaves) tile.Lighten(tile.Whole(), 1.4 - 1.6 * static_cast<int>(exposure));
    Picture ground = Finished(tile, hour);
    if (hour == Hour::Night && soil == Soil::KerbInLight) ShineOn(ground, kLampFromKerb);
    // The same lamp as in the kerb tile, seen from the tile to its right: 34 - 32 puts it two
    // texels in, and the light runs on across the seam.
    if (hour == Hour::Night && soil == Soil::AsphaltInLight) ShineOn(ground, kLampFromKerb - kSize);
    return ground;
}

Picture PaintGroundClass(int groundClass, Hour hour) {
    // Classes 5 to 9 show the same five phases again.
    if (groundClass < 10) return Finished(Water(groundClass % 5), hour);
    bool const isVariant = groundClass >= 112;
    // Class 118 is six past 112: variant 1 of the third varied band. Classes past the last variant
    // stay in the last band.
    int const variant = isVariant ? 1 + (groundClass - 112) % 3 : 0;
    // Classes 10 and 11 are the bare lots of the city, and lie on meadow.
    int const band = isVariant          ? kVariedBands[std::min((groundClass - 112) / 3, 4)]
                     : groundClass < 16 ? 2
                                        : groundClass / 16 - 1;
    // Five seeds are set aside for each band, and variants go up to 3, so no two share one.
    Tile tile(kBands[band].ramp, kBands[band].shade, static_cast<std::uint32_t>(20 + 5 * band + variant));
    Land(tile, kBands[band]);
    // Sixteen classes to a band, with the edges in the remainder: class 53 is band 2 with edges 5,
    // above and below. A remainder of 0 has no edges.
    if (!isVariant && groundClass >= 16 && groundClass % 16 != 0) {
        Tile below = Water(0);
        if (band > 0) {
            // Seeded and painted exactly like the plain tile of the band below, so the part that
            // shows through continues the neighbour's texels.
            below = Tile(kBands[band - 1].ramp, kBands[band - 1].shade,
                         static_cast<std::uint32_t>(20 + 5 * (band - 1)));
            Land(below, kBands[band - 1]);
        }
        BlendBelow(tile, below, groundClass % 16, band == 0);
    }
    return Finished(tile, hour);
}

}  // namespace content
