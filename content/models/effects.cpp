// Fire, smoke, and the small pieces that fly about.
#include "content/models/catalogue.h"
#include "content/paint/random.h"
#include "content/textures/cutouts.h"

namespace content {
namespace {

// Each of the first three faces plays an explosion of its own.
Model Fireball(int shape) {
    struct Ball {
        double x, y, size;
    };
    // One row for each shape, so shape must be 0, 1 or 2; nothing checks it. The three balls of a
    // row become the model's faces in this order.
    constexpr Ball balls[3][3]{{{0, 8, 40}, {-9, 4, 24}, {8, 14, 26}},
                               {{0, 12, 34}, {7, 3, 30}, {-6, 18, 22}},
                               {{0, 10, 44}, {10, 10, 20}, {-11, 12, 20}}};
    Model m;
    // Half the size comes off the height given in the table: the first ball of shape 0 goes to
    // Sprite at 8 - 20 = -12.
    for (Ball const ball : balls[shape])
        m.Sprite({ball.x, ball.y - ball.size / 2, 0}, ball.size, ball.size, static_cast<TextureNumber>(15));
    return m;
}
// The game shows these faces in turn.
Model Flame(double width, double height) {
    Model m;
    // Row by row, so a frame's face is row * kFlameColumns + column. The counters are doubles to
    // keep the divisions below from dropping their fractions.
    for (double row = 0; row < kFlameRows; ++row) {
        for (double column = 0; column < kFlameColumns; ++column) {
            m.Sprite({}, width, height, TextureNumber::FlameFilm);
            // Replaces the whole picture by one frame of the film, given by two opposite corners.
            // This must follow its own Sprite at once, as it changes whichever face is last.
            m.faces.back().uvs = {{column / kFlameColumns, row / kFlameRows},
                                  {(column + 1) / kFlameColumns, (row + 1) / kFlameRows}};
        }
    }
    return m;
}
// The game shows one of these faces, by the puff's kind.
Model Smoke() {
    Model m;
    // The order is what a puff's kind refers to: put new faces at the end, or the kinds after them
    // show the wrong picture.
    m.Sprite({0, -4, 0}, 12, 12, TextureNumber::PaleSmoke);
    m.Sprite({0, -2, 0}, 11, 11, TextureNumber::Spray);
    m.Sprite({0, -3, 0}, 13, 13, TextureNumber::FirePuff);
    m.Sprite({0, 0, 0}, 18, 18, TextureNumber::Smoke);
    m.Sprite({0, -1, 0}, 5, 5, TextureNumber::ThinSmoke);
    m.Sprite({0, -4, 0}, 8, 8, TextureNumber::Jet);
    return m;
}

// A bent scrap, different for each seed.
Model Scrap(std::uint32_t seed, double size, Paint paint) {
    Random random(seed);
    // At most .3 of the size either way. The top corner stays at .7 or higher and the other three
    // at .3 or lower, so the scrap never goes flat.
    auto const jitter = [&] { return random.Between(-.3, .3) * size; };
    // Braces evaluate from left to right, so the random numbers are drawn in a fixed order and a
    // seed gives the same scrap each time.
    Vec const corners[]{{-size + jitter(), jitter(), -size},
                        {size, jitter(), -size + jitter()},
                        {jitter(), jitter(), size},
                        {jitter(), size + jitter(), jitter()}};
    Model m;
    // Four corners make a solid of four triangles, each of which leaves one corner out.
    for (std::size_t left = 0; left < 4; ++left) {
        std::vector<Vec> face;
        Vec middle;
        for (std::size_t corner = 0; corner < 4; ++corner) {
            if (corner == left) continue;
            face.push_back(corners[corner]);
            middle = middle + 1 / 3. * corners[corner];
        }
        // From the corner left out to the middle of the face is outward, whatever the jitter did.
        m.Polygon(face, paint, middle - corners[left]);
    }
    return m;
}
// Hundreds of these fly at once, so they have two faces only. A service's beacon is a large one.
Model Shard(double size, Paint front, Paint back) {
    std::vector<Vec> const corners{
        {-size, -.5 * size, -.3 * size}, {size, -.5 * size, .3 * size}, {.3 * size, size, 0}};
    Model m;
    // The same triangle twice, once for each side. It is tilted, but still looks mostly along z,
    // so that z alone tells front from back.
    m.Polygon(corners, front, Vec{0, 0, -1});
    m.Polygon(corners, back, Vec{0, 0, 1});
    return m;
}
Model Ember(int number) {
    Model m = Scrap(static_cast<std::uint32_t>(number), .8, {Ramp::Brick, -5});
    m.Put(Flame(3.5, 5), {0, -.5, 0});
    return m;
}

Model Hubcap() {
    Model m;
    m.Lathe({0, -.1, 0}, {{1, 0}, {.8, .2}, {0, .3}}, {Ramp::Glass, 3}, 8);
    return m;
}

}  // namespace

void AddEffects(Catalogue& catalogue) {
    catalogue.Add(127, [] { return Fireball(0); });
    catalogue.Add(512, [] { return Fireball(1); });
    catalogue.Add(513, [] { return Fireball(2); });
    catalogue.Add(288, [] { return Flame(26, 50); });
    catalogue.Add(328, Smoke);
    // The number is captured as a copy, since the loop's own is gone when a model is made later.
    for (int ember = 0; ember < 3; ++ember) catalogue.Add(329 + ember, [ember] { return Ember(ember); });
    constexpr Ramp ramps[]{Ramp::Concrete, Ramp::Red, Ramp::Glass, Ramp::Earth};
    for (int piece = 0; piece < 4; ++piece) {
        catalogue.Add(347 + piece, [piece, ramp = ramps[piece]] {
            return Scrap(static_cast<std::uint32_t>(piece) + 5, .9, {ramp, 1});
        });
    }
    catalogue.Add(510, [] { return Scrap(11, .5, {Ramp::Asphalt, 1}); });
    catalogue.Add(511, [] { return Shard(.55, Glow(Ramp::Fire, 11), Glow(Ramp::Asphalt, 2)); });
    catalogue.Add(289, [] { return Shard(.8, Glow(Ramp::Grass, 9), Glow(Ramp::Grass, 7)); });
    catalogue.Add(290, [] { return Shard(.7, Glow(Ramp::Glass, 9), Glow(Ramp::Blue, 3)); });
    catalogue.Add(291, [] { return Shard(.7, Glow(Ramp::Brick, 6), Glow(Ramp::Red, 3)); });
}

// Call this after everything else has added its models: the loop gives a hubcap to each number
// below kModels that is still free. 325 and 326 are added first so that it passes them over.
void AddSpares(Catalogue& catalogue) {
    // The small far models of parks, and then hubcaps: something always falls off.
    catalogue.Add(325, [&catalogue] { return catalogue.Make(323); });
    catalogue.Add(326, [&catalogue] { return catalogue.Make(3); });
    for (int id = 0; id < kModels; ++id) {
        if (!catalogue.Has(id)) catalogue.Add(id, Hubcap);
    }
}

}  // namespace content
