#include "content/textures/fronts.h"

namespace content {

// Columns from the steps to the frieze. Nobody was ever told a joke in here.
void Temple(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Concrete, 12);
    Grime(wall, .4);
    int const foot = wall.IsGround() ? kBay - 8 : kBay;
    wall.Fill({0, 0, kBay, foot}, Ramp::Asphalt, 3);
    if (wall.IsNight() && wall.Tenant() != Home::Nobody)
        wall.Fill({0, 0, kBay, foot}, Ramp::Yellow, 8, Light::Glows);
    for (int x = 0; x < kBay; x += kBay / 2) {
        wall.Fill({x + 2, 0, x + 13, foot}, Ramp::Concrete,
                  [x](int column, int) { return 14 - .6 * (column - x - 2); });
    }
    for (int y = foot; y < kBay; y += 3) {
        wall.Lighten({0, y, kBay, y + 1}, 2.5);
        wall.Lighten({0, y + 2, kBay, y + 3}, -2.5);
    }
}

// White, with more glass than neighbours can bear.
void Villa(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Concrete, 14);
    Grime(wall, .2, .5);
    wall.Fill({0, 28, kBay, 30}, Ramp::Earth, 7);
    Pane(wall, {3, 6, 15, 27}, {5, 10, .1});
    Pane(wall, {16, 6, 29, 27}, {5, 10, .1});
    wall.MarkWindow({3, 6, 15, 27});
    wall.MarkWindow({16, 6, 29, 27});
}

// Cream tiles, a green band on every floor, the same bed behind every window.
void Ward(Wall& wall) {
    if (wall.IsGround()) return Lobby(wall, Ramp::Grass);
    wall.Fill(wall.Whole(), Ramp::Concrete, 13);
    Grime(wall, .3);
    wall.Fill({0, 2, kBay, 7}, Ramp::Grass, 9);
    for (int left : {3, 18}) {
        Pane(wall, {left, 11, left + 11, 26}, {5, 9, .8});
        wall.Lighten({left, 26, left + 11, 27}, -3);
        wall.MarkWindow({left, 11, left + 11, 26});
    }
}

// Small windows, and bars before them.
void Cells(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Earth, 9);
    Grime(wall, 1.1);
    for (int y = 0; y < kBay; y += kBay / 2) {
        wall.Lighten({0, y, kBay, y + 1}, -2);
        for (int x = 0; x < kBay; x += kBay / 2) {
            Pane(wall, {x + 5, y + 5, x + 11, y + 11}, {2, 5, 0});
            wall.Lighten({x + 6, y + 5, x + 7, y + 11}, 6);
            wall.Lighten({x + 9, y + 5, x + 10, y + 11}, 6);
            Streaks(wall, x + 5, x + 11, y + 11, 2, 5);
        }
    }
    wall.MarkWindow({5, 5, 11, 11});
}

// A gate in every bay, tall enough for whatever is kept behind it.
void Gates(Wall& wall) {
    Bricks(wall, Ramp::Red, 7, .5);
    Grime(wall, .6);
    if (wall.IsGround()) {
        wall.Fill({3, 3, 29, kBay}, Ramp::Concrete, [](int, int y) { return y % 5 == 1 ? 10 : 14; });
        return ShopWindow(wall, {6, 12, 26, 16}, Inside::People);
    }
    Pane(wall, {5, 8, 27, 22});
    wall.Fill({4, 6, 28, 8}, Ramp::Concrete, 12);
    wall.MarkWindow({5, 8, 27, 22});
}

// White panels and one dark ribbon. What happens inside is not your business.
void Lab(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Concrete, 14);
    Grime(wall, .2, 1);
    for (int x : {0, 16}) wall.Lighten({x, 0, x + 1, kBay}, -2);
    wall.Fill({0, 10, kBay, 21}, Ramp::Blue, 3);
    for (int x : {0, 16}) Pane(wall, {x + 1, 11, x + 15, 20}, {3, 6, 0});
    wall.Fill({0, 24, kBay, 26}, Ramp::Teal, 9);
    wall.MarkWindow({1, 11, 15, 20});
}

// A car park: parapets, dark air between them, and roofs of cars.
void Decks(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Concrete, 10);
    Grime(wall, .9);
    for (int y = 0; y < kBay; y += kBay / 2) {
        wall.Fill({0, y + 8, kBay, y + 15}, Ramp::Asphalt, 1.5);
        for (int x = 4; x < kBay - 8; x += 10) {
            Ramp const paint =
                wall.random.Pick({Ramp::Red, Ramp::Blue, Ramp::Yellow, Ramp::Teal, Ramp::Concrete});
            if (wall.random.Chance(.6)) wall.Fill({x, y + 11, x + 8, y + 15}, paint, 8);
        }
        wall.Lighten({0, y + 7, kBay, y + 8}, -3);
        wall.MarkWindow({4, y + 8, 31, y + 15});
    }
    wall.Fill({0, 0, 3, kBay}, Ramp::Concrete, 8);
}

// Floors and posts; the walls are on their way.
void Frame(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Concrete, 9);
    Grime(wall, .3);
    wall.Fill({4, 6, kBay, kBay}, Ramp::Asphalt, [](int, int y) { return 1 + 3 * (y - 6) / 26.; });
    // Netting, so that nobody falls out, or the bricks so far.
    if (wall.Tenant() == Home::Reading) wall.Fill({4, 20, kBay, 25}, Ramp::Fire, 9);
    if (wall.Tenant() == Home::Television) wall.Fill({4, 15, kBay, kBay}, Ramp::Brick, 7);
    wall.MarkWindow({4, 6, 31, 31});
}

// Poles, planks and green cloth before a wall that nobody has seen for years.
void Netting(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Grass, [](int, int y) { return y % 4 ? 5 : 4.2; });
    Grime(wall, 1.2);
    for (int y = 0; y < kBay; y += kBay / 2) {
        wall.Fill({0, y, kBay, y + 3}, Ramp::Earth, 10);
        wall.Lighten({0, y + 3, kBay, y + 5}, -2);
    }
    for (int x = 0; x < kBay; x += kBay / 2) wall.Fill({x, 0, x + 2, kBay}, Ramp::Glass, 11);
}

// Planks over every window, soot above some.
void Boarded(Wall& wall) {
    Bricks(wall, Ramp::Asphalt, 6, .8);
    Grime(wall, 1.4, 3);
    wall.Fill({6, 7, 26, 27}, Ramp::Asphalt, .5);
    wall.MarkWindow({3, 1, 29, 27});
    if (wall.Tenant() == Home::Reading) return wall.Lighten({3, 0, 29, 7}, -3);
    for (int plank = 8; plank < 26; plank += 6) {
        int const slip = wall.random.Whole(-2, 3);
        wall.Fill({4 + slip, plank, 28 + slip, plank + 4}, Ramp::Earth, wall.random.Between(7, 10));
    }
}

void RollerDoor(Wall& wall) {
    wall.Fill({3, 4, 29, kBay}, Ramp::Asphalt, [](int, int y) {
        return y % 4 == 0 ? 5 : y % 4 == 1 ? 9.2 : 8;
    });
    for (int stripe = 3; stripe < 27; stripe += 6) {
        wall.Fill({stripe, kBay - 5, stripe + 3, kBay - 1}, Ramp::Yellow, 10);
        wall.Fill({stripe + 3, kBay - 5, stripe + 6, kBay - 1}, Ramp::Asphalt, 2);
    }
}

}  // namespace content
