/*
 * Paints one bay of wall for each style of house, and the strips that crown the walls. A painter
 * gets a Wall, lays a ground colour over the whole bay, weathers it and then sets windows, frames
 * and signs on top, so the order of its calls decides what stays visible. The table kFacades ties
 * each painter to its name, crown and ground floor. GroundTile and DoorTile choose the tile that a
 * house needs, and PaintFacade seeds the wall's dice from a tile and calls the painter through the
 * table. A tile's facade must therefore point into that table.
 */
#include "content/textures/facades.h"

#include <algorithm>
#include <cmath>

#include "content/textures/fronts.h"

namespace content {
namespace {

void Walkup(Wall& wall) {
    if (wall.IsGround()) return ShopFront(wall, Ramp::Teal, Ramp::Red);
    Bricks(wall, Ramp::Brick, 6.6);
    // Weathering comes before the windows, so what they paint afterwards is not dimmed by it.
    Grime(wall, .8);
    SashWindow(wall, 3, 6, 12);
    SashWindow(wall, 18, 6, 12);
}

void Painted(Wall& wall) {
    if (wall.IsGround()) return ShopFront(wall, Ramp::Red, Ramp::Teal);
    Bricks(wall, Ramp::Yellow, 8.2, .3, -.8);
    Grime(wall, .8);
    SashWindow(wall, 3, 6, 5);
    SashWindow(wall, 18, 6, 5);
}

// Offices: ribbons of glass, two to a storey, between stained concrete.
void Slab(Wall& wall) {
    if (wall.IsGround()) return Lobby(wall, Ramp::Concrete);
    wall.Fill(wall.Whole(), Ramp::Concrete, 9);
    Grime(wall, .8);
    for (int top = 5; top < kBay; top += kBay / 2) {
        wall.Fill({0, top, kBay, top + 8}, Ramp::Asphalt, 4);
        // Panes are seven wide on a grid of eight, so one column of the dark fill stays between
        // them as a bar.
        for (int x = 0; x < kBay; x += 8) Pane(wall, {x, top, x + 7, top + 8}, {4, 8, .35});
        wall.Lighten({0, top - 1, kBay, top}, -2);
        wall.Lighten({0, top + 8, kBay, top + 9}, 2);
        Streaks(wall, 0, kBay, top + 9, 4, 5, 1.2);
        wall.MarkWindow({8, top, 31, top + 8});
    }
    // The pier goes on last and hides the left of the first pane; the windows marked above start
    // at the second, in column 8.
    wall.Fill({0, 0, 2, kBay}, Ramp::Concrete, 10.5);
    wall.Lighten({2, 0, 3, kBay}, -2);
}

// All glass: the sky lies in it, and each pane is set a little askew. Some offices work late.
void Curtain(Wall& wall) {
    if (wall.IsGround()) return Lobby(wall);
    wall.Fill(wall.Whole(), Ramp::Glass, 8.4);
    Grime(wall, .9);
    for (int top = 0; top < kBay; top += 8) {
        for (int left = 0; left < kBay; left += 8) {
            Box const pane{left, top, left + 8, top + 8};
            // Each pane has dice of its own. The night throws more of them than the day, and with
            // shared dice those extra throws would change the tint of every pane that follows.
            Random dice = wall.random.Split();
            wall.Lighten(pane, dice.Bell(.7));
            if (!wall.IsNight()) continue;
            wall.Fill(pane, Ramp::Night, 1.5, Light::Glows);
            if (!dice.Chance(.3)) continue;
            Ramp const lamp = dice.Pick({Ramp::Yellow, Ramp::Yellow, Ramp::Glass, Ramp::Blue});
            // The lit part starts one texel in and two down, so the dark fill remains as a rim.
            wall.Fill({left + 1, top + 2, left + 8, top + 8}, lamp, dice.Between(9.5, 12.5), Light::Glows);
        }
    }
    // The frame follows the same grid of eight as the panes and the table's paneStep, so a tile
    // moved by whole panes still lines up. Where two lines cross, both steps add up to -5.2.
    for (int line = 0; line < kBay; line += 8) {
        wall.Lighten({0, line, kBay, line + 1}, -3.2);
        wall.Lighten({line, 0, line + 1, kBay}, -2);
    }
}

// A cream frame filled with turquoise panels that have faded unevenly.
void Panels(Wall& wall) {
    if (wall.IsGround()) return ShopFront(wall, Ramp::Asphalt, Ramp::Yellow);
    wall.Fill(wall.Whole(), Ramp::Concrete, 12);
    Grime(wall, .5);
    for (int left : {0, 16}) {
        Box const panel{left + 2, 2, left + 15, 13};
        // The shade is drawn anew for each panel, so two neighbours can differ by up to 2.4.
        wall.Fill(panel, Ramp::Teal, wall.random.Pick({7., 8., 9.4}));
        wall.Bevel(panel, 1.4);
        Pane(wall, {left + 2, 14, left + 15, 29}, {4, 9, .55});
        wall.Fill({left + 8, 14, left + 9, 29}, Ramp::Concrete, 11);
        wall.Lighten({left + 1, 0, left + 2, kBay}, -2.5);
        Streaks(wall, left + 2, left + 14, 2, 2, 10, .9);
        wall.MarkWindow({left + 2, 14, left + 15, 29});
    }
}

// A peach seaside hotel with ribbons, and eyebrows over the windows.
void Deco(Wall& wall) {
    if (wall.IsGround()) return ShopFront(wall, Ramp::Dusk, Ramp::Teal);
    wall.Fill(wall.Whole(), Ramp::Skin, 9);
    Grime(wall, .5);
    wall.Fill({0, 0, kBay, 2}, Ramp::Teal, 9);
    wall.Fill({0, 3, kBay, 5}, Ramp::Concrete, 14);
    wall.Lighten({0, 5, kBay, 6}, -1.5);
    wall.Fill({5, 10, 27, 26}, Ramp::Concrete, 14);
    for (int left : {6, 13, 20}) Pane(wall, {left, 11, left + 6, 25});
    // The eyebrow reaches two texels past the frame on both sides. Its shadow darkens row 10, the
    // frame's top row, and so has to come after the frame.
    wall.Fill({3, 8, 29, 10}, Ramp::Concrete, 14.5);
    wall.Lighten({3, 10, 29, 11}, -3.5);
    Streaks(wall, 5, 27, 26);
    wall.MarkWindow({6, 11, 26, 25});
}

// Corrugated iron: four texels a wave. Rust gathers where two sizes of noise agree.
void Shed(Wall& wall) {
    constexpr double wave[]{1.3, .6, -.6, -1.6};
    // The last two bits of x choose the place in the wave: column 6 gives 2, so 8.2 - .6 = 7.6.
    wall.Fill(wall.Whole(), Ramp::Glass, [&](int x, int) { return 8.2 + wave[x & 3]; });
    Grime(wall, 1, 3);
    // A fixed seed keeps the rust in the same places on all tiles of this facade, whoever lives
    // there.
    Random rust(11);
    Noise const small(kBay, kBay, 8, 8, rust), large(kBay, kBay, 16, 16, rust);
    wall.ForEach(wall.Whole(), [&](int x, int y, Texel& texel) {
        // Noise of .5 in both sizes gives .85 and rusts; .7 in the small one alone does not. The
        // shade is lowered and not replaced, so waves and grime still show through.
        if (small(x, y) + .7 * large(x, y) > .75) texel.ramp = Ramp::Brick, texel.shade -= 1.5;
    });
    if (wall.IsGround()) return RollerDoor(wall);
    wall.Lighten({0, 0, kBay, 1}, -3);
    wall.Lighten({0, 1, kBay, 2}, 1.5);
    for (int left : {3, 19}) Pane(wall, {left, 8, left + 10, 15}, {3, 6, 0});
    wall.MarkWindow({3, 8, 13, 15});
}

// Cream and orange ribbons with a row of bulbs.
void Diner(Wall& wall) {
    if (wall.IsGround()) return ShopFront(wall, Ramp::Fire, Ramp::Fire);
    wall.Fill(wall.Whole(), Ramp::Concrete, 12.5);
    Grime(wall, .5);
    // Fades downwards, from 10.5 in row 2 to 7.5 in row 11.
    wall.Fill({0, 2, kBay, 12}, Ramp::Fire, [](int, int y) { return 10.5 - (y - 2) / 3.; });
    wall.Fill({0, 12, kBay, 14}, Ramp::Asphalt, 13);
    wall.Fill({0, 14, kBay, 15}, Ramp::Asphalt, 4);
    Pane(wall, {2, 16, 15, 29}, {5, 10, .55});
    Pane(wall, {17, 16, 30, 29}, {5, 10, .55});
    Light const light = wall.IsNight() ? Light::Glows : Light::Dims;
    for (int bulb = 4; bulb < kBay; bulb += 8) {
        wall.Fill({bulb, 6, bulb + 3, 9}, Ramp::Yellow, wall.IsNight() ? 14 : 12, light);
    }
    wall.MarkWindow({2, 16, 15, 29});
    wall.MarkWindow({17, 16, 30, 29});
}

// Painted boards, four texels each, blue shutters, and a red door.
void Clapboard(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Yellow, [](int, int y) {
        return y % 4 == 0 ? 10.4 : y % 4 == 1 ? 13.4 : 12.6;
    });
    Grime(wall, .7, 3);
    // A ground floor without a door goes on below and gets the same window as the storeys above.
    if (wall.IsDoor()) return FrontDoor(wall, 9, 7);
    wall.Fill({3, 7, 29, 25}, Ramp::Blue, [](int, int y) { return y % 2 ? 5.1 : 6.5; });
    // The shutters are a single blue box; this frame covers its middle and leaves six columns of
    // blue on either side.
    wall.Fill({9, 6, 23, 26}, Ramp::Concrete, 14);
    Pane(wall, {11, 8, 21, 15});
    Pane(wall, {11, 16, 21, 24});
    wall.Lighten({3, 26, 29, 27}, -3);
    Streaks(wall, 9, 23, 27, 2, 5, 1.2);
    wall.MarkWindow({9, 6, 23, 26});
}

// Balconies in whatever colour their owners found, and their washing.
void Tenement(Wall& wall) {
    wall.Fill(wall.Whole(), Ramp::Concrete, 10.5);
    Grime(wall, .7);
    for (int y = 0; y < kBay; y += kBay / 2) {
        wall.Fill({1, y + 1, 31, y + 15}, Ramp::Asphalt, 3.2);
        for (auto const& [left, right] : {std::pair(2, 10), std::pair(11, 19), std::pair(21, 30)}) {
            Pane(wall, {left, y + 2, right, y + 14}, {3, 7, .55});
        }
        // The upper balcony is dyed in any case, the lower one only when somebody is at home.
        bool const dyed = wall.Tenant() != Home::Nobody || y == 0;
        // Drawn even when the balcony stays grey, so that the throws for the washing do not depend
        // on it.
        Ramp const ramp = wall.random.Pick({Ramp::Red, Ramp::Yellow, Ramp::Teal, Ramp::Blue, Ramp::Fire});
        wall.Fill({2, y + 9, 20, y + 15}, dyed ? ramp : Ramp::Concrete, dyed ? 8.5 : 11);
        wall.Bevel({2, y + 9, 20, y + 15}, 1.6);
        // The line ends at the first failed throw, so washing hangs from the left without gaps,
        // five pieces at most. It is painted after the balcony because its last row hangs over the
        // edge.
        for (int shirt = 3; shirt < 17 && wall.random.Chance(.8); shirt += 3) {
            Ramp const dye = wall.random.Pick({Ramp::Concrete, Ramp::Red, Ramp::Blue, Ramp::Yellow});
            wall.Fill({shirt, y + 7, shirt + 2, y + 10}, dye, 12);
        }
        wall.Fill({0, y, kBay, y + 1}, Ramp::Concrete, 13);
        wall.MarkWindow({1, y + 1, 31, y + 15});
    }
}

// A television station: a dark wall, which the models hang the test card on.
void Studio(Wall& wall) {
    if (wall.IsGround()) {
        Lobby(wall, Ramp::Asphalt, kBay);
        return Sign(wall, 0, 6, Ramp::Red);
    }
    wall.Fill(wall.Whole(), Ramp::Dusk, 4.5);
    for (int line = 0; line < kBay; line += 16) {
        wall.Lighten({0, line, kBay, line + 1}, -1.5);
        wall.Lighten({0, line + 1, kBay, line + 2}, .8);
        wall.Lighten({line, 0, line + 1, kBay}, -1.2);
    }
    Grime(wall, .5);
    Pane(wall, {3, 6, 13, 24}, {4, 8, .55});
    Pane(wall, {19, 6, 29, 24}, {4, 8, .55});
    wall.MarkWindow({3, 6, 13, 24});
}

// Sooty brick and iron windows, where one pane in five is missing.
void Works(Wall& wall) {
    Bricks(wall, Ramp::Earth, 5.4, .8, -1.2);
    Grime(wall, 1.3, 3);
    if (wall.IsDoor()) {
        wall.Fill({4, 6, 28, kBay}, Ramp::Red, [](int, int y) { return y % 5 == 1 ? 2.5 : 4.5; });
        wall.Fill({4, 4, 28, 6}, Ramp::Concrete, 9);
        return wall.MarkWindow({4, 4, 28, kBay});
    }
    // Iron first: panes of six by five on steps of seven and six leave bars one texel thick.
    wall.Fill({5, 8, 27, 27}, Ramp::Asphalt, 5);
    for (int top : {9, 15, 21}) {
        for (int left : {6, 13, 20}) {
            Box const pane{left, top, left + 6, top + 5};
            wall.random.Chance(.2) ? wall.Fill(pane, Ramp::Asphalt, .6) : Pane(wall, pane, {4, 8, 0});
        }
    }
    wall.Fill({4, 6, 28, 8}, Ramp::Brick, 8);
    wall.Fill({4, 27, 28, 29}, Ramp::Concrete, 8);
    Streaks(wall, 5, 27, 29, 4, 3);
    wall.Lighten({8, 0, 24, 6}, -1.2);
    wall.MarkWindow({5, 8, 27, 27});
}

// The position of a row seeds its dice in PaintFacade, so a new facade belongs at the end: a row
// put in between gives all later ones new stains and windows. Names must differ, as FindFacade
// stops at the first match.
constexpr Facade kFacades[]{
    {"walkup", Walkup, Crown::Cornice, GroundFloor::Shops},
    {"painted", Painted, Crown::Cornice, GroundFloor::Shops},
    {"slab", Slab, Crown::Parapet, GroundFloor::Shops},
    {"curtain", Curtain, Crown::Iron, GroundFloor::Shops, 8},
    {"panels", Panels, Crown::Parapet, GroundFloor::Shops},
    {"deco", Deco, Crown::Parapet, GroundFloor::Shops},
    {"shed", Shed, Crown::Iron, GroundFloor::Own},
    {"diner", Diner, Crown::Iron, GroundFloor::Shops},
    {"clapboard", Clapboard, Crown::Parapet, GroundFloor::Own},
    {"tenement", Tenement, Crown::Parapet, GroundFloor::Shops},
    {"studio", Studio, Crown::Iron, GroundFloor::Shops},
    {"works", Works, Crown::Ledge, GroundFloor::Own},
    {"temple", Temple, Crown::Cornice, GroundFloor::Own},
    {"villa", Villa, Crown::Parapet, GroundFloor::Repeats},
    {"ward", Ward, Crown::Parapet, GroundFloor::Shops},
    {"cells", Cells, Crown::Ledge, GroundFloor::Repeats},
    {"gates", Gates, Crown::Parapet, GroundFloor::Own},
    {"lab", Lab, Crown::Parapet, GroundFloor::Repeats},
    {"decks", Decks, Crown::Parapet, GroundFloor::Repeats},
    {"frame", Frame, Crown::Ledge, GroundFloor::Repeats},
    {"netting", Netting, Crown::Ledge, GroundFloor::Repeats},
    {"boarded", Boarded, Crown::Ledge, GroundFloor::Repeats},
};

}  // namespace

std::span<Facade const> Facades() {
    return kFacades;
}

// Null when no facade has this name. GroundTile, DoorTile and PaintFacade need a real one.
Facade const* FindFacade(std::string_view name) {
    auto const found = std::ranges::find(kFacades, name, &Facade::name);
    return found == std::end(kFacades) ? nullptr : found;
}

FacadeTile GroundTile(Facade const* facade, std::optional<Ramp> paint) {
    switch (facade->groundFloor) {
        case GroundFloor::Shops:
            // The paint is dropped, so houses of all colours ask for one and the same tile, and
            // such tiles compare equal.
            return {facade, std::nullopt, Storey::Ground};
        case GroundFloor::Own:
            return {facade, paint, Storey::Ground};
        case GroundFloor::Repeats:
            break;
    }
    // Storey, home and reflection keep their defaults, which makes this the plain tile of the
    // storeys above.
    return {facade, paint};
}

FacadeTile DoorTile(Facade const* facade) {
    return {facade, std::nullopt, Storey::Ground, Home::Reading};
}

Wall PaintFacade(FacadeTile const& tile, Hour hour) {
    // Day and night must throw the same dice, and so must all paints of one facade.
    auto const style = static_cast<std::uint32_t>(tile.facade - kFacades);
    // A reflection counts four, so homes numbered below 4 never share a seed, and the sum stays
    // far below the 100 that separate two facades. The curtain is row 3: with home 0 and the
    // street's reflection it gets 300 + 8 = 308.
    auto const variant =
        static_cast<std::uint32_t>(tile.home) + 4 * static_cast<std::uint32_t>(tile.reflection);
    Wall wall(tile.storey, tile.home, hour, 100 * style + variant);
    tile.facade->paint(wall);
    // Paint comes after the painter has finished, so it cannot disturb the dice.
    if (tile.paint) wall.Repaint(*tile.paint);
    // Adds 1.7 for the sky, nothing for the clouds, and takes 1.7 away for the street.
    if (tile.facade->paneStep) wall.Lighten(wall.Whole(), 1.7 - 1.7 * static_cast<int>(tile.reflection));
    return wall;
}

Wall PaintCrowns(Hour hour) {
    Wall wall(Storey::Upper, Home::Nobody, hour, 3);
    auto const strip = [&](Crown crown, Ramp ramp, double shade) {
        // The number of a crown is its place in the tile: Ledge is 3 and starts at row 24.
        // Reordering the enum moves the strips.
        int const top = static_cast<int>(crown) * kCrownRows;
        wall.Fill({0, top, kBay, top + kCrownRows}, ramp, shade);
        wall.Lighten({0, top, kBay, top + 2}, 1.5);
        wall.Lighten({0, top + 5, kBay, top + kCrownRows}, -2.5);
        return top;
    };
    int const cornice = strip(Crown::Cornice, Ramp::Concrete, 10);
    // Brackets, set over the dark lower edge that strip has just drawn; between them it stays at
    // 7.5 against their 8.
    for (int x = 2; x < kBay; x += 8) wall.Fill({x, cornice + 5, x + 4, cornice + 8}, Ramp::Concrete, 8);
    strip(Crown::Parapet, Ramp::Concrete, 13);
    strip(Crown::Iron, Ramp::Asphalt, 10.5);
    strip(Crown::Ledge, Ramp::Concrete, 8);
    return wall;
}

}  // namespace content
