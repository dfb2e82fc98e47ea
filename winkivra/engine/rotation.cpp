/*
 * Turns a city by a quarter in place. The maps are moved tile by tile, and building, terrain and
 * underground codes also pass through tables that give each code its turned form. The order in
 * RotateCity matters: TurnAxis expects codes and flags that have already been moved, and corrects
 * bridges and ramps from there. Moving things and the compass value follow at the end.
 */
#include "winkivra/engine/rotation.h"

#include <algorithm>
#include <array>
#include <memory>
#include <numeric>

namespace winkivra {
namespace {

using tarmavox::kTileTurned;

using CodeTable = std::array<std::uint8_t, 256>;

// Codes that become each other when the city turns right: each the next one of its group, the last the first.
struct Cycle {
    // A pair leaves the last two places at zero, and count keeps them from being read as codes.
    int codes[4];
    int count;
};
constexpr Cycle Four(int first) {
    return {{first, first + 1, first + 2, first + 3}, 4};
}
constexpr Cycle Pair(int a, int b) {
    return {{a, b}, 2};
}

template <std::size_t kCount>
CodeTable MakeTable(Cycle const (&cycles)[kCount], Turn turn) {
    CodeTable table;
    // Every code starts as itself, so codes outside the cycles don't change.
    std::iota(table.begin(), table.end(), std::uint8_t{0});
    for (Cycle const& cycle : cycles) {
        for (int i = 0; i < cycle.count; ++i) {
            // For Four(16), right gives 16 to 17 and 19 to 16. Left enters the same steps
            // backwards, 17 to 16 and 16 to 19, so the two turns undo each other.
            int const from = cycle.codes[i], to = cycle.codes[(i + 1) % cycle.count];
            turn == Turn::kRight ? table[from] = static_cast<std::uint8_t>(to)
                                 : table[to] = static_cast<std::uint8_t>(from);
        }
    }
    return table;
}

CodeTable BuildTable(Turn turn) {
    constexpr Cycle kCycles[] = {
        Pair(14, 15), Four(16),     Four(20),     Four(24),                               // wires
        Pair(29, 30), Four(31),     Four(35),     Four(39),     Four(63),                 // roads
        Pair(44, 45), Four(46),     Four(50),     Four(54),     Four(59),     Four(108),  // rails
        Pair(67, 68), Pair(69, 70), Pair(71, 72), Pair(73, 74), Pair(75, 76), Pair(77, 78),
        Pair(79, 80), Pair(81, 85), Pair(82, 84), Four(97),     Four(101),
    };
    return MakeTable(kCycles, turn);
}

CodeTable TerrainTable(Turn turn) {
    constexpr Cycle kCycles[] = {
        Four(1),  Four(5),  Four(9),  Four(17), Four(21), Four(25),     Four(33),
        Four(37), Four(41), Four(49), Four(53), Four(57), Pair(64, 65), Four(66),
    };
    CodeTable table = MakeTable(kCycles, turn);
    // None of these codes is in a cycle. Without this line they would stay as they are instead of
    // becoming 0.
    for (int const unknown : {14, 15, 30, 31, 47, 63}) table[unknown] = 0;
    return table;
}

CodeTable UnderTable(Turn turn) {
    constexpr Cycle kCycles[] = {Pair(1, 2), Pair(16, 17), Pair(31, 32), Four(3), Four(7),
                                 Four(11),   Four(18),     Four(22),     Four(26)};
    return MakeTable(kCycles, turn);
}

template <typename Value, std::size_t kSide, typename Change>
void RotateMap(std::array<std::array<Value, kSide>, kSide>& map, Turn turn, Change change) {
    // Every value is read from a copy, because writing in place would overwrite tiles that haven't
    // been moved yet. It lies on the heap to spare the stack.
    auto const old = std::make_unique<std::array<std::array<Value, kSide>, kSide>>(map);
    int const side = static_cast<int>(kSide);
    for (int x = 0; x < side; ++x) {
        for (int y = 0; y < side; ++y) {
            // Each map turns within its own side: on one of 64 tiles, right takes (0, 0) to (63,
            // 0).
            Tile const to = Turned({x, y}, turn, side - 1);
            map[to.x][to.y] = change((*old)[x][y]);
        }
    }
}
template <typename Map>
void RotateMap(Map& map, Turn turn) {
    RotateMap(map, turn, [](auto value) { return value; });
}

void RotateCounts(City& city, CodeTable const& table) {
    auto const counts = city.MiscInfo.begin() + tarmavox::kMiscTileCounts;
    std::array<std::uint32_t, 256> old;
    std::copy_n(counts, old.size(), old.begin());
    // The counts follow their codes: after a right turn, what was counted for 14 stands at 15. The
    // copy keeps a count from being overwritten before it is moved. 14 is the lowest code in the
    // cycles of BuildTable.
    for (int code = 14; code < tarmavox::kFirstBuildingCode; ++code) counts[table[code]] = old[code];
}

// Bridges and ramps keep their axis in a flag.
void TurnAxis(City& city, Tile tile, Turn turn, CodeTable const& back) {
    // The code has been through the table already. The flag is read before PlaceTile is called,
    // and the old value decides everything below.
    int const code = city.Code(tile);
    bool const wasTurned = city.Has(tile, kTileTurned);
    if (tarmavox::IsBridge(code)) {
        // Every second quarter brings the code back that it had.
        if (wasTurned == (turn == Turn::kRight)) PlaceTile(city, tile, back[code]);
        // With a pair a and b, four right turns give b set, b clear, a set, and a clear again.
        wasTurned ? city.Clear(tile, kTileTurned) : city.Set(tile, kTileTurned);
    } else if (tarmavox::IsHighwayRamp(code)) {
        // Ramp codes are in no cycle and arrive here unchanged. The first four entries are for a
        // clear flag, the others for a set one. Turning right, 93 clear becomes 96 set, then 95
        // clear, 94 set, and 93 clear again.
        constexpr int kRight[8] = {96, 95, 94, 93, 94, 93, 96, 95},
                      kLeft[8] = {94, 93, 96, 95, 96, 95, 94, 93};
        PlaceTile(city, tile, (turn == Turn::kRight ? kRight : kLeft)[code - 93 + (wasTurned ? 4 : 0)]);
        wasTurned ? city.Clear(tile, kTileTurned) : city.Set(tile, kTileTurned);
    }
}

// Ships, planes and whatever else moves in the city game: 40 entries of 12 bytes, the first without a thing.
void RotateObjects(City& city, Turn turn) {
    int const quarter = turn == Turn::kRight ? 1 : -1;
    for (std::size_t at = 12; at < city.ThingList.size(); at += 12) {
        std::uint8_t* const thing = &city.ThingList[at];
        // Turns the point held in two neighbouring bytes. Only the low seven bits count, which
        // keeps it within 0 to 127.
        auto const turnPoint = [&](int place) {
            Tile const to = Turned({thing[place] & 127, thing[place + 1] & 127}, turn);
            thing[place] = static_cast<std::uint8_t>(to.x);
            thing[place + 1] = static_cast<std::uint8_t>(to.y);
        };
        int const kind = thing[0];
        if (kind == 0) continue;
        turnPoint(3);
        if (IsBetween(kind, 10, 13)) {
            turnPoint(6);
            // These kinds keep a direction in quarters in byte 1 and one in eighths in byte 8, so
            // the second moves by two steps. The mask wraps negative results too: 0 turned left
            // becomes 3 here and 6 below.
            thing[1] = static_cast<std::uint8_t>((thing[1] + quarter) & 3);
            thing[8] = static_cast<std::uint8_t>((thing[8] + 2 * quarter) & 7);
            continue;
        }
        turnPoint(8);
        thing[1] = static_cast<std::uint8_t>((thing[1] + 2 * quarter) & 7);
        if (kind != 1) continue;
        // Kind 1 has a further direction, in eighths, in the upper half of byte 2. The lower half
        // must be kept.
        int const second = ((thing[2] >> 4) + 2 * quarter) & 7;
        thing[2] = static_cast<std::uint8_t>((thing[2] & 15) | second << 4);
    }
}

}  // namespace

void RotateCity(City& city, Turn turn) {
    CodeTable const build = BuildTable(turn), terrain = TerrainTable(turn), under = UnderTable(turn);
    auto const by = [](CodeTable const& table) {
        // Holds only a reference, so the tables have to outlive the calls to RotateMap, as the
        // locals above do.
        return [&table](std::uint8_t code) { return table[code]; };
    };
    RotateMap(city.BuildMap, turn, by(build));
    RotateMap(city.TerrainMap, turn, by(terrain));
    RotateMap(city.UnderMap, turn, by(under));
    RotateMap(city.TextMap, turn);
    RotateMap(city.AltMap, turn);
    RotateMap(city.ZoneMap, turn);
    RotateMap(city.BitsMap, turn);
    RotateCounts(city, build);
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) TurnAxis(city, {x, y}, turn, build);
    }
    for (auto map : {&city.TrafficMap, &city.PolluteMap, &city.ValueMap, &city.CrimeMap})
        RotateMap(*map, turn);
    for (auto map : {&city.PoliceMap, &city.FireMap, &city.PopMap, &city.ROGMap}) RotateMap(*map, turn);
    RotateObjects(city, turn);
    // Right takes one off and left adds one, modulo 4. Adding 3 avoids a negative number: 0
    // becomes 3.
    city.SetValue(tarmavox::kMiscRotation, (city.Compass() + (turn == Turn::kRight ? 3 : 1)) & 3);
}

}  // namespace winkivra
