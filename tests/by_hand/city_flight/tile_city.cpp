/*
 * Makes two cities in memory to look at: one that sets tile codes side by side, and a town of
 * streets and random blocks. Both start from flat land and write into the city's maps, indexed
 * [x][y], much of it from tables of codes laid at fixed corners. Separate calls raise or flood the
 * land, so a table and its Raise or Flood must move together: slopes, tunnel mouths and bridges
 * fit only at the edges of that land. Later writes replace earlier ones.
 */
#include "tests/by_hand/city_flight/tile_city.h"

#include <sstream>
#include <string>

#include "game/base/random.h"
#include "game/formats/tile_codes.h"
#include "tests/world/test_city.h"

namespace tarmavox {
namespace {

constexpr int kLevel = 4;

// Rows of codes; a dot leaves the tile as it is.
void Lay(CityGrids& city, Tile corner, char const* rows) {
    std::istringstream lines(rows);
    std::string line, word;
    // Each line is one step in y and each word one step in x, dots included; the number of blanks
    // doesn't matter. The table has to fit on the map, since nothing here checks the tile.
    for (Tile tile = corner; std::getline(lines, line); ++tile.y) {
        std::istringstream words(line);
        for (tile.x = corner.x; words >> word; ++tile.x) {
            if (word != ".") city.BuildMap[tile.x][tile.y] = static_cast<std::uint8_t>(std::stoi(word));
        }
    }
}

void Raise(CityGrids& city, Tile first, Tile last, int level) {
    for (int x = first.x; x <= last.x; ++x) {
        for (int y = first.y; y <= last.y; ++y) city.AltMap[x][y] = static_cast<std::uint16_t>(level);
    }
}

void Flood(CityGrids& city, Tile first, Tile last) {
    // The low five bits hold the level of the bed, two below the shore, and the bits above them
    // the shore's own: 2 | 4 << 5 = 130.
    Raise(city, first, last, (kLevel - 2) | kLevel << 5);
    for (int x = first.x; x <= last.x; ++x) {
        for (int y = first.y; y <= last.y; ++y) city.TerrainMap[x][y] = 16;
    }
}

void AddBuildings(CityGrids& city) {
    constexpr int kInRow = 24;
    for (int code = kFirstBuildingCode; code < 256; ++code) {
        int const place = code - kFirstBuildingCode;
        // Every building gets 5 by 6 tiles: place 25 is the second in the second row, at {8, 9}.
        Tile const corner{3 + 5 * (place % kInRow), 3 + 6 * (place / kInRow)};
        int const side = GetTileFootprint(code);
        PlaceBuilding(city, corner, static_cast<std::uint8_t>(code), side);
        for (int x = 0; x < side; ++x) {
            for (int y = 0; y < side; ++y)
                city.ZoneMap[corner.x + x][corner.y + y] = static_cast<std::uint8_t>(1 + place % 6);
        }
    }
    // Seven roads at y 2, 8 and so on to 38, so that six rows have one on either side.
    for (int row = 0; row <= 6; ++row) LayRoad(city, {2, 2 + 6 * row}, {123, 2 + 6 * row});
}

// Each ring has every curve, junction and crossing of its kind.
void AddRings(CityGrids& city) {
    // Codes 29 and 30 run along y and x in the first ring, 44 and 45 in the second, 14 and 15 in
    // the third; the tables below use them the same way. The codes to the right of the rings stand
    // alone.
    Lay(city, {4, 44},
        "36 30 41 30 37 .   51 45 56 45 52 .   21 15 26 15 22 .    1  2  3  4  5\n"
        "29  . 29  . 29 .   44  . 44  . 44 .   14  . 14  . 14 .    .  .  .  .  .\n"
        "40 30 43 30 42 .   55 45 58 45 57 .   25 15 28 15 27 .    6  7  8  9 10\n"
        "29  . 29  . 29 .   44  . 44  . 44 .   14  . 14  . 14 .    .  .  .  .  .\n"
        "35 30 39 30 38 .   50 45 54 45 53 .   20 15 24 15 23 .   11 12 13 13 13\n"
        "  .  .  .  .  . .    .  .  .  .  . .    .  .  .  .  . .  108 109 110 111 89");
}

void AddCrossings(CityGrids& city) {
    // Three kinds of line crossed two by two, with either one along y, make six codes, 67 to 72.
    // The fifth group holds two of them, one below the other.
    Lay(city, {30, 44},
        " . 29  . .   . 29  . .   . 14  . .   . 44  . .   . 44  .\n"
        "15 67 15 .  45 69 45 .  30 68 30 .  30 70 30 .  15 71 15\n"
        " . 29  . .   . 29  . .   . 14  . .   . 44  . .   . 44  .\n"
        " . 29  . .   . 29  . .   . 14  . .   . 44  . .  45 72 45\n"
        " . 29  . .   . 29  . .   . 14  . .   . 44  . .   . 14  .");
}

// Roads, rails and wires climb a hill from all four sides.
void AddHill(CityGrids& city) {
    // The raised land covers x 60 to 66 and y 47 to 53. The sloping pieces stand on the low tiles
    // just outside it: 34, 49 and 19 at y 46, 32, 47 and 17 at y 54, 33, 48 and 18 at x 59, 31, 46
    // and 16 at x 67.
    Raise(city, {60, 47}, {66, 53}, kLevel + 1);
    Lay(city, {56, 43},
        "  .  .  .  .  . 29 44 14  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 29 44 14  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 29 62 14  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 34 49 19  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 29 44 14  .  .  .  .  .  .  .\n"
        " 30 30 30 33 30 43 44 14 30 30 30 31 30 30 30\n"
        " 45 45 59 48 45 45 58 14 45 45 45 46 61 45 45\n"
        " 15 15 15 18 15 15 15 28 15 15 15 16 15 15 15\n"
        "  .  .  .  .  . 29 44 14  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 29 44 14  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 29 44 14  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 32 47 17  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 29 60 14  .  .  .  .  .  .  .\n"
        "  .  .  .  .  . 29 44 14  .  .  .  .  .  .  .");
}

// Two tunnels side by side, and one that runs below them.
void AddTunnels(CityGrids& city) {
    Raise(city, {80, 46}, {86, 54}, kLevel + 2);
    // Only the mouths are laid, one tile outside the raised land; the dots between them leave the
    // hill as it is. 65 at x 79 faces 63 at x 87, twice, and 66 at y 45 faces 64 at y 55.
    Lay(city, {76, 43},
        "  .  .  .  .  .  .  . 29  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  . 29  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  . 66  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  .  .  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  .  .  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  .  .  .  .  .  .  .  .  .\n"
        " 30 30 30 65  .  .  .  .  .  .  . 63 30 30 30\n"
        " 30 30 30 65  .  .  .  .  .  .  . 63 30 30 30\n"
        "  .  .  .  .  .  .  .  .  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  .  .  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  .  .  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  .  .  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  . 64  .  .  .  .  .  .  .\n"
        "  .  .  .  .  .  .  . 29  .  .  .  .  .  .  .");
}

void Turn(CityGrids& city, Tile first, Tile last) {
    for (int x = first.x; x <= last.x; ++x) {
        for (int y = first.y; y <= last.y; ++y) city.BitsMap[x][y] |= kTileTurned;
    }
}

// A ring of highways round another one that crosses it. They lead over roads, rails and wires, and ramps
// climb to them from all sides.
void AddHighways(CityGrids& city) {
    // Highways are two tiles wide, so their straight pieces stand in pairs, and the curves and the
    // crossing in blocks of two by two.
    Lay(city, {4, 64},
        "  .   .   .  29  44  14   .   .   .   .   .   .   .   .\n"
        "  .   .   .  29  44  14   .   .   .   .   .   .   .   .\n"
        "102 102  74  76  78  80  74  74  74  74  74  74 103 103\n"
        "102 102  74  76  78  80  74  74  74  74  74  74 103 103\n"
        " 73  73   .  29  44  14   .  73  73  93  30  94  73  73\n"
        " 73  73  93  29  44  14  96  73  73   .   .   .  73  73\n"
        " 75  75  43  43  70  68  43  75  75  30  30  30  75  75\n"
        " 73  73  94  29  44  14  95  73  73   .   .   .  73  73\n"
        " 77  77  45  69  58  71  45  77  77  45  45  45  77  77\n"
        " 79  79  15  67  72  28  15  79  79  15  15  15  79  79\n"
        " 73  73   .  29  44  14   .  73  73  96  30  95  73  73\n"
        "101 101  74  76  78  80  74 105 105  74  74  74 104 104\n"
        "101 101  74  76  78  80  74 105 105  74  74  74 104 104\n"
        "  .   .   .  29  44  14   .  73  73   .   .   .   .   .\n"
        "  .   .   .  29  44  14   .  73  73   .   .   .   .   .");
    // Each of the four ramp codes, 93 to 96, stands in the table twice; these four are turned,
    // those at y 68 and 74 aren't.
    for (Tile const ramp : {Tile{6, 69}, {10, 69}, {6, 71}, {10, 71}}) Turn(city, ramp, ramp);
    // A hill for the highway to climb, from all sides.
    Raise(city, {28, 68}, {33, 73}, kLevel + 1);
    Lay(city, {22, 64},
        "  .   .   .   .   .   .   .   .  73  73\n"
        "  .   .   .   .   .   .   .   .  73  73\n"
        "  .   .   .   .   .   .   .   . 100 100\n"
        "  .   .   .   .   .   .   .   . 100 100\n"
        "  .   .   .   .   .   .   .   .  73  73\n"
        "  .   .   .   .   .   .   .   .  73  73\n"
        " 74  74  74  74  99  99  74  74 105 105  74  74  97  97  74  74\n"
        " 74  74  74  74  99  99  74  74 105 105  74  74  97  97  74  74\n"
        "  .   .   .   .   .   .   .   .  73  73\n"
        "  .   .   .   .   .   .   .   .  73  73\n"
        "  .   .   .   .   .   .   .   .  98  98\n"
        "  .   .   .   .   .   .   .   .  98  98\n"
        "  .   .   .   .   .   .   .   .  73  73");
}

// A river with a bridge of every kind along x, and another one along y. One climbs to them on the shore.
void AddBridges(CityGrids& city) {
    Flood(city, {62, 62}, {68, 80});
    // Covers the rows of the bridges along x. Those along y, laid further down, stay unturned.
    Turn(city, {62, 64}, {68, 73});
    Lay(city, {60, 64},
        "30 33 87 85 84 83 82 81 87 31 30\n"
        " .  .  .  .  .  .  .  .  .  .  .\n"
        "30 33 87 86 88 88 88 86 87 31 30\n"
        " .  .  .  .  .  .  .  .  .  .  .\n"
        "45 48 90 90 91 91 91 90 90 46 45\n"
        " .  .  .  .  .  .  .  .  .  .  .\n"
        "15 18 92 92 92 92 92 92 92 16 15\n"
        " .  .  .  .  .  .  .  .  .  .  .\n"
        "74 74 106 106 107 107 106 106 74 74 74\n"
        "74 74 106 106 107 107 106 106 74 74 74\n"
        " .  .  .  .  .  .  .  .  .  .  .\n"
        " .  . 198 .  .  . 199 .  . 248 .");
    Flood(city, {76, 69}, {92, 75});
    Lay(city, {78, 67},
        "29  . 29  . 44  . 14\n34  . 34  . 49  . 19\n87  . 87  . 90  . 92\n85  . 86  . 90  . 92\n"
        "84  . 88  . 91  . 92\n83  . 88  . 91  . 92\n82  . 88  . 91  . 92\n81  . 86  . 90  . 92\n"
        "87  . 87  . 90  . 92\n32  . 32  . 47  . 17\n29  . 29  . 44  . 14");
}

// A block of six by six tiles: large buildings at its corners, small ones between them.
void AddBlock(CityGrids& city, Tile corner, int zone, ClassicRandom& random) {
    struct Codes {
        int small, smallCount, middle, middleCount, large, largeCount;
    };
    constexpr Codes kZones[]{{112, 12, 140, 8, 174, 4}, {124, 8, 148, 10, 178, 10}, {132, 4, 158, 8, 188, 6}};
    // Two zones share a row: zone 3 takes the second, with small buildings from 124 to 131.
    Codes const& codes = kZones[zone / 2];
    auto const pick = [&](int first, int number) {
        return static_cast<std::uint8_t>(first + random.Next() % number);
    };
    // Two large, two middle and ten small buildings take 18, 8 and 10 tiles, which fills the 36
    // without overlap.
    PlaceBuilding(city, corner, pick(codes.large, codes.largeCount), 3);
    PlaceBuilding(city, corner + Tile{3, 3}, pick(codes.large, codes.largeCount), 3);
    for (Tile const at : {Tile{3, 0}, {0, 4}})
        PlaceBuilding(city, corner + at, pick(codes.middle, codes.middleCount), 2);
    for (Tile const at : {Tile{5, 0}, {5, 1}, {3, 2}, {4, 2}, {5, 2}, {0, 3}, {1, 3}, {2, 3}, {2, 4}, {2, 5}})
        PlaceBuilding(city, corner + at, pick(codes.small, codes.smallCount), 1);
    for (int x = 0; x < 6; ++x) {
        for (int y = 0; y < 6; ++y)
            city.ZoneMap[corner.x + x][corner.y + y] = static_cast<std::uint8_t>(1 + zone);
    }
}

}  // namespace

std::unique_ptr<CityGrids> TownCity() {
    auto city = FlatCity(kLevel);
    ClassicRandom random;
    constexpr int kStreets = 12, kBlock = 7;
    // Streets lie 7 apart, one tile of road and six of block, from 20 to 104.
    int const first = 20, last = first + kBlock * kStreets;
    for (int street = 0; street <= kStreets; ++street) {
        int const place = first + kBlock * street;
        LayRoad(*city, {first, place}, {last, place});
        LayRoad(*city, {place, first}, {place, last});
    }
    for (int x = 0; x <= kStreets; ++x) {
        for (int y = 0; y <= kStreets; ++y) {
            city->BuildMap[first + kBlock * x][first + kBlock * y] = 43;
            if (x == kStreets || y == kStreets) continue;
            // Taking the larger distance makes the middle a square: blocks 4 to 8 each way get
            // zone 3. Block (2, 6) is 4 away and gets 5, block (3, 6) is 3 away and gets 1.
            int const fromMiddle = std::max(std::abs(x - kStreets / 2), std::abs(y - kStreets / 2));
            AddBlock(*city, {first + kBlock * x + 1, first + kBlock * y + 1},
                     fromMiddle < 3 ? 3
                     : x < 3        ? 5
                                    : 1,
                     random);
        }
    }
    return city;
}

std::unique_ptr<CityGrids> TileCity() {
    auto city = FlatCity(kLevel);
    // The parts must not overlap: the later ones start at y 43 or beyond, below the last road of
    // the buildings at y 38.
    AddBuildings(*city);
    AddRings(*city);
    AddCrossings(*city);
    AddHill(*city);
    AddTunnels(*city);
    AddHighways(*city);
    AddBridges(*city);
    return city;
}

}  // namespace tarmavox
