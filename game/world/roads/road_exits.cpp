/*
 * Tells on which sides a road piece can be left. The pieces are listed by extended code, and the
 * list is spread over a table of 512 places when the program is compiled, so that RoadExitMask is
 * a single look-up. A new piece needs only a row in the list.
 */
#include "game/world/roads/road_exits.h"

#include <array>
#include <cstdint>

#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

// A mask of 21 is 16 + 4 + 1: a climbing piece left in directions 0 and 2. 26 is the same for 1
// and 3.
struct {
    int code;
    std::uint8_t mask;
} constexpr RoadExitMasks[] = {
    // clang-format off
    {29, 5}, {30, 10},                                                           // straight
    {31, 26}, {32, 21}, {33, 26}, {34, 21},                                      // slopes
    {35, 3}, {36, 6}, {37, 12}, {38, 9},                                         // curves
    {39, 11}, {40, 7}, {41, 14}, {42, 13}, {43, 15},                             // junctions
    {64, 1}, {66, 4}, {63, 8}, {65, 2},                                          // tunnel mouths: the way in
    {67, 5}, {69, 5}, {68, 10}, {70, 10},                                        // below wires, across rails
    {87, 21}, {0x8057, 26}, {88, 21}, {0x8058, 26}, {89, 21}, {0x8059, 26},      // bridges
    {81, 21}, {0x8051, 26}, {82, 21}, {0x8052, 26}, {83, 21}, {0x8053, 26},
    {84, 21}, {0x8054, 26}, {85, 21}, {0x8055, 26}, {86, 21}, {0x8056, 26},
    {73, 5}, {74, 10}, {75, 10}, {76, 5}, {77, 5}, {78, 10}, {79, 5}, {80, 10},  // highways; 75, 76: the street
    {99, 26}, {100, 21}, {97, 26}, {98, 21},                                     // their slopes
    {101, 3}, {102, 6}, {103, 12}, {104, 9}, {105, 15},                          // their curves and crossing
    {106, 21}, {107, 21}, {0x806A, 26}, {0x806B, 26},                            // their bridges
    // clang-format on
};

constexpr int PlaceOf(int extendedCode) {
    // Turned codes fill the upper half: 0x8057 is 87 + 256 = 343. Other bits are ignored, so the
    // place stays within 0 to 511.
    return (extendedCode & 255) + (extendedCode & kTurnedCode ? 256 : 0);
}

constexpr auto kMaskByPlace = [] {
    std::array<std::uint8_t, 512> masks{};
    // Places without a row keep 0, no road. A turned code therefore needs a row of its own.
    for (auto const& piece : RoadExitMasks) masks[PlaceOf(piece.code)] = piece.mask;
    return masks;
}();

}  // namespace

int ExtendedTileCode(Tile tile) {
    if (!IsOnMap(tile)) return 0;
    return CodeAt(tile) + (City().BitsMap[tile.x][tile.y] & kTileTurned ? kTurnedCode : 0);
}

int RoadExitMask(int extendedCode) {
    return kMaskByPlace[PlaceOf(extendedCode)];
}

}  // namespace tarmavox
