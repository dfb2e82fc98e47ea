// Looks at a town tile by tile, and knows nothing of how it was built: which sides a tile's lines reach, at
// what height, and whether they meet their neighbours there.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "winkivra/engine/city.h"

namespace winkivra {

// The values index kLineNames, so both must keep the same order.
enum Line { kRoadLine, kRailLine, kWireLine, kHighwayLine };
inline constexpr char const* kLineNames[] = {"road", "rail", "wire", "highway"};

// Both questions rest on two answers worked out from a tile's code: which sides a line reaches
// (Sides) and how high it is there (Level). Sides are numbered 0 for lower y, 1 for higher x, 2
// for higher y and 3 for lower x. Nothing is stored, so each call sees the city as it is at that
// moment, and the city must outlive the check.
class LineCheck {
public:
    explicit LineCheck(City const& city) : city_(city) {}

    // What is torn on a tile, in words.
    std::vector<std::string> FaultsAt(Tile tile) const {
        std::vector<std::string> faults;
        auto const report = [&](Line line, char const* what) {
            faults.push_back(std::string(kLineNames[line]) + ' ' + what);
        };
        int const code = city_.Code(tile), slope = SlopeOfPiece(code);
        for (Line const line : {kRoadLine, kRailLine, kWireLine, kHighwayLine}) {
            if (!Sides(tile, line)) continue;
            // A slope piece needs the terrain of its own number: road 33 is slope 3 and belongs on
            // terrain 3. Other pieces mustn't lie on terrain 1 to 8, save the highway slopes 97 to
            // 100, which cover a whole block.
            if (slope ? city_.Terrain(tile) != slope : IsBetween(city_.Terrain(tile), 1, 8) && !IsSlope(code))
                report(line, "on the wrong ground");
            for (int side = 0; side < 4; ++side) {
                Tile const next = tile + kDirectionSteps[side];
                if (!(Sides(tile, line) >> side & 1) || !IsOnMap(next) || InOneBlock(tile, next, line))
                    continue;
                // The same border seen from the neighbour: side 1 faces its side 3, and side 3 its
                // side 1.
                int const back = (side + 2) & 3;
                if (Sides(next, line) >> back & 1) {
                    if (Level(tile, side) != Level(next, back)) report(line, "meets a step");
                } else if (IsSlope(code) && !city_.Has(next, tarmavox::kTileWater) &&
                           LandLevel(next, back) != Level(tile, side)) {
                    report(line, "climbs to nowhere");
                }
            }
        }
        return faults;
    }

    // Whether one gets along a line from a tile to the one beside it.
    bool IsJoined(Tile tile, Line line, int side) const {
        Tile const next = tile + kDirectionSteps[side];
        int const back = (side + 2) & 3;
        // Two tiles of one highway block give false here, so a joint within a block is never
        // counted as one that could be cut.
        return IsOnMap(next) && !InOneBlock(tile, next, line) && (Sides(tile, line) >> side & 1) &&
               (Sides(next, line) >> back & 1) && Level(tile, side) == Level(next, back);
    }

private:
    // Bits by side: 5 is sides 0 and 2, 10 is sides 1 and 3.
    static constexpr int kAlongY = 5, kAlongX = 10;

    static bool InOneBlock(Tile a, Tile b, Line line) {
        // Tiles 10 and 11 both halve to 5, while 12 begins the next block. Division rounds toward
        // zero, so -1 would fall into block 0; both callers ask IsOnMap first.
        return line == kHighwayLine && a.x / 2 == b.x / 2 && a.y / 2 == b.y / 2;
    }
    // Slopes 1 to 4 climb toward lower x, lower y, higher x and higher y.
    static int SlopeOfPiece(int code) {
        for (int const first : {16, 31, 46, 63})
            if (IsBetween(code, first, first + 3)) return code - first + 1;
        return 0;
    }
    // Codes 63 to 66 have a slope number but reach only the side at their foot, so nothing climbs
    // out of them.
    static bool IsSlope(int code) {
        return (SlopeOfPiece(code) && !IsBetween(code, 63, 66)) || IsBetween(code, 97, 100);
    }
    // Slope 3 gives 5 & 3, which is side 1, higher x; slope 1 gives side 3, lower x.
    static bool Climbs(int slope, int side) { return ((slope + 2) & 3) == side; }

    // Straight, on four slopes, then in curves and junctions.
    static int SidesOfPlain(int piece) {
        // The index must be from 0 to 14. Road 40 is piece 11, with the value 7: sides 0, 1 and 2.
        constexpr int kSides[15] = {5, 10, 10, 5, 10, 5, 3, 6, 12, 9, 11, 7, 14, 13, 15};
        return kSides[piece];
    }

    // The sides that a line reaches, as bits by direction.
    int Sides(Tile tile, Line line) const {
        int const code = city_.Code(tile);
        // Bridge pieces have one code for both directions, and this flag alone tells them apart.
        bool const isTurned = city_.Has(tile, tarmavox::kTileTurned);
        auto const isOneOf = [&](std::initializer_list<int> codes) {
            return std::ranges::find(codes, code) != codes.end();
        };
        int const first = line == kRoadLine ? 29 : line == kRailLine ? 44 : 14;
        // The 14 above is meant for wires; highways have no such run of fifteen codes and go
        // straight to the switch.
        if (line != kHighwayLine && IsBetween(code, first, first + 14)) return SidesOfPlain(code - first);
        switch (line) {
            case kRoadLine:
                // One side only, the foot of the slope: 65 gives 3, lower x, while its slope
                // climbs toward higher x.
                if (IsBetween(code, 63, 66)) return 1 << ((code - 62) & 3);
                if (IsBetween(code, 81, 89)) return isTurned ? kAlongX : kAlongY;
                // A crossing is listed under both of its lines, each with its own direction: 69
                // runs along y as a road and along x as a rail.
                return isOneOf({67, 69, 76}) ? kAlongY : isOneOf({68, 70, 75}) ? kAlongX : 0;
            case kRailLine:
                if (IsBetween(code, 59, 62)) return code % 2 ? kAlongX : kAlongY;
                if (IsBetween(code, 90, 91)) return isTurned ? kAlongX : kAlongY;
                if (IsBetween(code, 108, 111)) return 1 << ((code - 107) & 3);
                return isOneOf({70, 71, 78}) ? kAlongY : isOneOf({69, 72, 77}) ? kAlongX : 0;
            case kWireLine:
                if (code == 92) return isTurned ? kAlongX : kAlongY;
                return isOneOf({68, 72, 80}) ? kAlongY : isOneOf({67, 71, 79}) ? kAlongX : 0;
            case kHighwayLine:
                if (IsBetween(code, 73, 80)) return code % 2 ? kAlongY : kAlongX;
                if (IsBetween(code, 97, 100)) return code % 2 ? kAlongX : kAlongY;
                // Curves 101 to 104 become pieces 6 to 9, and the crossing 105 becomes piece 14,
                // which reaches all four sides.
                if (IsBetween(code, 101, 105)) return SidesOfPlain(code == 105 ? 14 : code - 95);
                return IsBetween(code, 106, 107) ? isTurned ? kAlongX : kAlongY : 0;
        }
        return 0;
    }

    // The height at which what lies on a tile reaches a side.
    int Level(Tile tile, int side) const {
        int const code = city_.Code(tile), altitude = city_.Altitude(tile);
        Tile const block{tile.x & ~1, tile.y & ~1};
        if (IsBetween(code, 81, 92)) return city_.Water(tile) + 1;
        // Highway pieces cover two by two tiles that may differ in height, so the block's lowest
        // land and highest water count. Water stays -1 if no part has the water flag.
        int lowest = altitude, water = -1;
        for (int i = 0; i < 4; ++i) {
            Tile const part = block + Tile{i / 2, i % 2};
            lowest = std::min(lowest, city_.Altitude(part));
            if (city_.Has(part, tarmavox::kTileWater)) water = std::max(water, city_.Water(part));
        }
        if (IsBetween(code, 106, 107)) return water + 1;
        if (IsBetween(code, 73, 74) && water >= 0) return water;
        if (IsBetween(code, 97, 100)) return lowest + Climbs(code - 96, side);
        if (int const slope = SlopeOfPiece(code)) return altitude + Climbs(slope, side);
        // Terrain 13 under a line counts as one level higher than the altitude says.
        return altitude + (city_.Terrain(tile) == 13);
    }

    // That of a tile where a line ends; nothing where the land isn't level along the side.
    std::optional<int> LandLevel(Tile tile, int side) const {
        constexpr int kHighCorners[16] = {0, 9, 3, 6, 12, 11, 7, 14, 13, 1, 2, 4, 8, 10, 15, 0};
        constexpr int kCornersOfSide[4] = {3, 6, 12, 9};
        int const terrain = city_.Terrain(tile), altitude = city_.Altitude(tile);
        if (city_.Code(tile) >= 14 && terrain == 13) return altitude + 1;
        // Corners are bits too, and a side has two of them. Terrain 3 has corners 6: side 1 needs
        // 6 and is a level higher, side 3 shares none and is at the altitude, and side 0 shares
        // just one, so it has no single height.
        int const high = kHighCorners[terrain & 15] & kCornersOfSide[side];
        if (high && high != kCornersOfSide[side]) return std::nullopt;
        return altitude + (high != 0);
    }

    City const& city_;
};

}  // namespace winkivra
