/*
 * Builds one bay of a house wall from small painters that work on a shared Wall, a Painting that
 * also knows its storey, tenant, hour and random numbers. SashWindow, ShopFront and Lobby put
 * larger parts together from panes, signs and the helpers; each paints over what was there, so the
 * order of calls is the order of layers. By night panes are filled with glowing texels, which
 * Spill and Repaint leave alone. Repaint recolours a wall that is already painted, and Texture
 * finishes it for one exposure.
 */
#include "content/textures/wall.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace content {
namespace {

Edges EdgesOf(Storey storey) {
    return storey == Storey::Ground ? Edges::JoinSides : Edges::JoinAll;
}

void Blinds(Wall& wall, Box box, int end) {
    wall.Fill({box.left, box.top, box.right, end}, Ramp::Concrete,
              [top = box.top](int, int y) { return (y - top) % 2 ? 10.5 : 9.2; });
}

// A figure against the light: a head on shoulders.
void Somebody(Wall& wall, int x, Box window, Ramp coat = Ramp::Earth, double shade = 1) {
    // A pane 7 high gives a height of 5.25: shoulders over the lowest 3 rows and a head on the 2
    // above.
    double const height = std::min(15., .75 * (window.bottom - window.top));
    int const shoulders = window.bottom - static_cast<int>(height * .7);
    int const left = x + (height > 10 ? 1 : 0);
    wall.Fill({x, shoulders, x + 3, window.bottom}, coat, shade, Light::Glows);
    wall.Fill({left, window.bottom - static_cast<int>(height), left + 2, shoulders}, Ramp::Earth, 1,
              Light::Glows);
}

// Light that spills from a window onto the wall around it.
void Spill(Wall& wall, Box box) {
    constexpr std::array<double, 3> light{1.3, .7, .4};
    // Each ring is the whole larger box, so the light adds up: 2.4 next to the pane, then 1.1,
    // then .4. Glowing texels are passed over, so the pane has to be filled before this.
    for (int reach = 1; reach <= 3; ++reach) {
        Box const ring{box.left - reach, box.top - reach, box.right + reach, box.bottom + reach};
        wall.ForEach(ring, [&](int, int, Texel& texel) {
            if (!texel.glows) texel.shade += light[static_cast<std::size_t>(reach - 1)];
        });
    }
}

void DarkPane(Wall& wall, Box box) {
    double const height = box.bottom - box.top;
    // Marked as glowing though it is dark, so that the Spill of a lit neighbour doesn't brighten
    // it.
    wall.Fill(
        box, Ramp::Night, [&](int, int y) { return .6 + 1.6 * (y - box.top) / height; }, Light::Glows);
}

void LitPane(Wall& wall, Box box, int blindEnd, Random& dice) {
    struct Room {
        Ramp ramp;
        double low, high;
    };
    // A reading tenant gets the yellow room without a throw of the dice; otherwise three rooms in
    // four are blue.
    Room const room = wall.Tenant() == Home::Reading ? Room{Ramp::Yellow, 10, 14.5}
                      : dice.Chance(.75)             ? Room{Ramp::Blue, 8, 13.5}
                                                     : Room{Ramp::Dusk, 7, 11};
    double const width = box.right - box.left, height = box.bottom - box.top;
    wall.Fill(
        box, room.ramp,
        [&](int x, int y) {
            double const offCentre = std::abs((x - box.left) / width - .5);
            // Brightest in the lower middle: close to 14.5 in a yellow room, against 10 + 4.5 * .4
            // * .55 = 11 in its upper left corner.
            return room.low +
                   (room.high - room.low) * (1 - 1.2 * offCentre) * (.55 + .45 * (y - box.top) / height);
        },
        Light::Glows);
    // Only darkens the glow, so that a drawn blind still lets the room shine through.
    wall.Lighten({box.left, box.top, box.right, blindEnd}, -3);
    if (room.ramp == Ramp::Yellow && width > 6 && dice.Chance(.35)) {
        Somebody(wall, box.left + dice.Whole(2, static_cast<int>(width) - 3), box);
    }
    Spill(wall, box);
}

void AirConditioner(Wall& wall, int x, int y) {
    wall.Fill({x, y, x + 7, y + 6}, Ramp::Asphalt, [y](int, int row) { return (row - y) % 2 ? 7.0 : 9.0; });
    wall.Bevel({x, y, x + 7, y + 6}, 1.5);
}

// Striped cloth that hangs in scallops and throws a shadow.
void Awning(Wall& wall, int top, Ramp ramp) {
    for (int x = 0; x < kBay; ++x) {
        // The hem is a texel shorter at both ends of each stripe of 4. Plain and coloured stripes
        // alternate, so they join the next bay only if kBay is a multiple of 8.
        int const hem = top + (x % 4 == 0 || x % 4 == 3 ? 6 : 7);
        bool const coloured = x / 4 % 2;
        wall.Fill({x, top, x + 1, hem}, coloured ? ramp : Ramp::Concrete,
                  [&](int, int y) { return (coloured ? 8.5 : 12) - .35 * (y - top); });
    }
    wall.Lighten({0, top + 7, kBay, top + 9}, -2.5);
}

}  // namespace

Wall::Wall(Storey storey, Home home, Hour hour, std::uint32_t seed)
    : Painting(kBay, kBay, Ramp::Concrete, 9, EdgesOf(storey)),
      random(seed),
      storey_(storey),
      home_(home),
      hour_(hour) {}

// Takes the ramp with the most texels for the wall's own and swaps it for the paint. Call it once
// the wall is painted, for what is added later keeps its colour.
void Wall::Repaint(Ramp paint) {
    std::array<int, kRampCount> texels{};
    std::array<double, kRampCount> shades{};
    // On the ground floor a gate may be larger than the wall around it: then its edge tells.
    Box const coat = IsGround() ? Box{0, 0, 2, kBay} : Whole();
    ForEach(coat, [&](int, int, Texel& texel) {
        if (texel.glows) return;
        ++texels[static_cast<std::size_t>(texel.ramp)];
        shades[static_cast<std::size_t>(texel.ramp)] += texel.shade;
    });
    auto const most = static_cast<std::size_t>(std::ranges::max_element(texels) - texels.begin());
    // Lifts a dark wall to a mean shade of 8: a mean of 5.5 adds 2.5, one of 9 adds nothing. If
    // the coat has glowing texels only, 0 / 0 is not a number and std::max keeps the 0.
    double const lighter = std::max(0., 8 - shades[most] / texels[most]);
    ForEach(Whole(), [&](int, int, Texel& texel) {
        if (!texel.glows && texel.ramp == static_cast<Ramp>(most)) texel.ramp = paint, texel.shade += lighter;
    });
}

// Leaves the wall as it is, so one wall can be finished for several exposures. By night the turn
// counts for a quarter: -1.6 becomes -.4 - .3 = -.7.
Picture Wall::Texture(Exposure exposure) const {
    double const turned = -1.6 * static_cast<int>(exposure);
    return IsNight() ? Finish(.36, turned / 4 - .3) : Finish(1, turned);
}

void Bricks(Wall& wall, Ramp ramp, double shade, double variety, double mortar) {
    wall.Fill(wall.Whole(), ramp, shade);
    // Courses are 4 texels high with mortar in the last row, and bricks are 8 long, shifted by 4
    // in every other course. The last brick of a shifted course runs over the right edge, so the
    // pattern counts on sides that join.
    for (int y = 0; y < kBay; y += 4) {
        int const offset = 4 * (y / 4 % 2);
        for (int x = offset; x < kBay; x += 8) {
            wall.Lighten({x, y, x + 8, y + 4}, wall.random.Bell(variety));
            wall.Lighten({x, y, x + 1, y + 3}, mortar * .7);
        }
        wall.Lighten({0, y + 3, kBay, y + 4}, mortar);
    }
}

void Grime(Wall& wall, double amount, double foot) {
    // Every bay of a wall has the same stains, so that all of them join.
    Random stains(7);
    // Both draw from one generator, so swapping them would change the stains.
    Noise const large(kBay, kBay, 16, 16, stains), small(kBay, kBay, 6, 6, stains);
    wall.Lighten(wall.Whole(), [&](int x, int y) {
        // On the ground floor splashes reach up to 14 rows from the foot: nearly full in the
        // lowest row, .5 seven rows from the lower edge.
        double const splashed = wall.IsGround() ? std::clamp(1 - (kBay - y) / 14., 0., 1.) : 0;
        return amount * (.7 * large(x, y) + .5 * small(x, y)) - foot * splashed;
    });
}

void Streaks(Wall& wall, int left, int right, int top, int count, int longest, double depth) {
    for (; count > 0; --count) {
        int const x = wall.random.Whole(left, right);
        // A double, so that the fade isn't cut to whole numbers: a streak of 4 takes 1, .75, .5
        // and .25 of the depth.
        double const length = wall.random.Whole(2, longest);
        wall.Lighten({x, top, x + 1, top + static_cast<int>(length)},
                     [&](int, int y) { return -depth * (1 - (y - top) / length); });
    }
}

void Pane(Wall& wall, Box box, Glass glass) {
    // A generator of its own, since day and night draw different amounts from it. The blinds are
    // drawn before the two part, so they hang the same in both.
    Random dice = wall.random.Split();
    double const height = box.bottom - box.top;
    double const hangs = dice.Chance(glass.blinds) ? dice.Pick({.25, .25, .4, .6, 1.}) : 0;
    // Rounded down: .4 of a pane 7 high covers 2 rows, and 0 leaves the blind's box empty.
    int const blindEnd = box.top + static_cast<int>(hangs * height);
    if (wall.IsNight()) {
        if (wall.Tenant() != Home::Nobody && dice.Chance(.8)) return LitPane(wall, box, blindEnd, dice);
        return DarkPane(wall, box);
    }
    int const slant = dice.Whole(0, 13);
    wall.Fill(box, Ramp::Glass, [&](int x, int y) {
        // A slanting band, 3 texels wide out of every 13; `slant` shifts it from pane to pane.
        bool const reflects = std::fmod(x + .6 * y + slant, 13) < 3;
        return glass.dark + (glass.light - glass.dark) * (y - box.top) / height + (reflects ? 1.6 : 0);
    });
    Blinds(wall, box, blindEnd);
    // The frame's shadow on the glass.
    wall.Lighten({box.left, box.top, box.right, box.top + 1}, -3);
    // Starts a row lower, for the corner already has its shadow.
    wall.Lighten({box.left, box.top + 1, box.left + 1, box.bottom}, -1.5);
}

void SashWindow(Wall& wall, int x, int y, double frame) {
    wall.Fill({x - 1, y, x + 12, y + 3}, Ramp::Concrete, 10);
    wall.Bevel({x - 1, y, x + 12, y + 3}, 1);
    wall.Fill({x, y + 3, x + 11, y + 19}, Ramp::Concrete, frame);
    Pane(wall, {x + 1, y + 4, x + 10, y + 10});
    // The row at y + 10 stays free between the panes and shows the frame as a bar.
    Pane(wall, {x + 1, y + 11, x + 10, y + 18});
    wall.Fill({x - 1, y + 19, x + 12, y + 21}, Ramp::Concrete, 11);
    wall.Lighten({x - 1, y + 21, x + 12, y + 22}, -3);
    Streaks(wall, x, x + 11, y + 22);
    // Comes after the panes, for it covers part of the lower one.
    if (wall.Tenant() == Home::Television) AirConditioner(wall, x + 2, y + 13);
    wall.MarkWindow({x, y + 3, x + 11, y + 19});
}

void FrontDoor(Wall& wall, int x, int y) {
    wall.Fill({x, y, x + 14, kBay}, Ramp::Concrete, 14);
    wall.Fill({x + 2, y + 2, x + 12, kBay}, Ramp::Red, 6);
    wall.Bevel({x + 2, y + 2, x + 12, kBay}, 1.5);
    Box const light{x + 4, y + 5, x + 10, y + 10};
    wall.IsNight() ? wall.Fill(light, Ramp::Yellow, 12, Light::Glows) : wall.Fill(light, Ramp::Glass, 7);
    wall.Dot(x + 9, y + 14, Ramp::Yellow, 14);
    wall.MarkWindow({x, y, x + 14, kBay});
}

void ShopWindow(Wall& wall, Box box, Inside inside) {
    // Split off before the branch: by day Pane splits wall.random once more, and the goods here
    // don't depend on that.
    Random dice = wall.random.Split();
    double const width = box.right - box.left, height = box.bottom - box.top;
    if (wall.IsNight()) {
        wall.Fill(
            box, Ramp::Yellow,
            [&](int x, int y) {
                // A shop is lit whoever the tenant is, so by night it doesn't go through Pane. The
                // light starts at 13.6 in the upper middle and loses up to 5 towards the bottom
                // and 1.5 towards the sides.
                return 13.6 - 5 * (y - box.top) / height - 3 * std::abs((x - box.left) / width - .5);
            },
            Light::Glows);
    } else {
        Pane(wall, box, {4, 8, 0});
    }
    if (inside == Inside::Goods) {
        for (int count = 0; count < 5; ++count) {
            int const x = dice.Whole(box.left + 1, box.right - 3);
            Box const ware{x, box.bottom - dice.Whole(2, 7), x + dice.Whole(2, 4), box.bottom};
            Ramp const ramp = dice.Pick({Ramp::Red, Ramp::Teal, Ramp::Yellow, Ramp::Blue, Ramp::Dusk});
            wall.Fill(ware, ramp, 7.5, wall.IsNight() ? Light::Glows : Light::Dims);
        }
    } else if (wall.IsNight() && width > 8) {
        // People show only by night and in panes wider than 8: the one in ShopFront's door is 6
        // wide and stays empty.
        Ramp const coat = dice.Pick({Ramp::Earth, Ramp::Brick, Ramp::Teal});
        Somebody(wall, dice.Whole(box.left + 1, box.right - 4), box, coat, 3);
    }
}

void Sign(Wall& wall, int top, int bottom, Ramp ramp, Ramp ink) {
    Light const light = wall.IsNight() ? Light::Glows : Light::Dims;
    wall.Fill({0, top, kBay, bottom}, ramp, wall.IsNight() ? 12 : 9, light);
    wall.Lighten({0, top, kBay, top + 1}, 1.5);
    wall.Lighten({0, bottom - 1, kBay, bottom}, -1.5);
    // Blocks of ink pass for letters, with a gap of 1, or now and then of 4 as between words. A
    // block starts at kBay - 5 at the latest and is at most 5 wide, so it ends within the bay.
    for (int x = 2; x < kBay - 4;) {
        int const width = wall.random.Whole(2, 5);
        wall.Fill({x, top + 2, x + width, bottom - 2}, ink, 14, light);
        x += width + (wall.random.Chance(.2) ? 4 : 1);
    }
}

void ShopFront(Wall& wall, Ramp sign, Ramp awning) {
    wall.Fill(wall.Whole(), Ramp::Asphalt, 4);
    ShopWindow(wall, {2, 13, wall.IsDoor() ? 19 : 30, 27}, Inside::Goods);
    if (wall.IsDoor()) {
        wall.MarkWindow({19, 12, 31, kBay});
        wall.Fill({20, 12, 30, 31}, Ramp::Earth, 4);
        ShopWindow(wall, {22, 14, 28, 23}, Inside::People);
        wall.Bevel({20, 12, 30, 31}, 1.5);
    }
    Sign(wall, 0, 7, sign);
    // Has to follow the windows, for its shadow falls on their rows 14 and 15.
    Awning(wall, 7, awning);
    wall.Fill({0, 28, kBay, 32}, Ramp::Concrete, [](int, int y) { return y == 28 ? 7 : 5; });
}

void Lobby(Wall& wall, Ramp post, int step) {
    wall.Fill(wall.Whole(), Ramp::Asphalt, 3);
    for (int x = 0; x < kBay; x += step) {
        // The pane fills what the post's 3 texels leave free, so a step of 12 is the least that
        // has room for a person. Posts stay evenly spaced from bay to bay if the step divides
        // kBay.
        ShopWindow(wall, {x + 3, 4, x + step, 28}, Inside::People);
        wall.Fill({x, 0, x + 3, kBay}, post, 9);
        wall.Bevel({x, 0, x + 3, kBay}, 1.5);
    }
    // Drawn last, so that the beam runs across the posts.
    wall.Fill({0, 0, kBay, 3}, post, 10);
}

}  // namespace content
