// Plain strips and blocks, of the right sizes, for all that photographs replace.
#include <cstdlib>
#include <string>

#include "content/kit/diagrams/painters.h"
#include "game/formats/buildings.h"

namespace content {
namespace {

using namespace kit;

constexpr int kRail = kEarth + 4;

int WallColor(std::string const& use) {
    // Only the ending counts for these three, while "power" and "city" must match whole; any other
    // use gets concrete.
    if (use.ends_with("residential")) return kBrick + 7;
    if (use.ends_with("commercial")) return kGlass + 8;
    if (use.ends_with("industrial")) return kYellow + 5;
    return use == "power" ? kRed + 6 : use == "city" ? kTeal + 7 : kConcrete + 9;
}

}  // namespace

void PaintStandIns(winkivra::cEditableTileSet& set, int zoom) {
    // One painting is stored under each code from first to last, so those tiles look the same.
    auto const strips = [&](int first, int last, Piece piece, int color, double lift = 0, int lots = 1) {
        TilePainting painting(zoom, lots);
        painting.Floor(
            [&](Sample const& at) { return IsOnStrips(piece.sides, .3, at) ? color : kConcrete + 11; },
            piece.slope, lift);
        for (int code = first; code <= last; ++code) painting.StoreIn(set, code);
    };
    for (int i = 0; i < 15; ++i) {
        strips(29 + i, 29 + i, kPieces[i], kRoad);
        strips(44 + i, 44 + i, kPieces[i], kRail);
    }
    // With no sides, just the middle square from .2 to .8 gets the colour.
    strips(1, 5, {0}, kEarth + 6);
    strips(59, 62, {kAllSides}, kRail);
    strips(63, 70, {kAllSides}, kRoad);
    strips(73, 96, {kAllSides}, kRoad, 1);
    strips(97, 107, {kAllSides}, kRoad, 1, 2);

    auto const block = [&](int code, int lots, double height, int wall) {
        TilePainting painting(zoom, lots);
        painting.Floor(Meadow);
        // The wall colours stand in the order top, left, right.
        painting.Box({.12, .12}, {.88, .88, height}, {wall - 4, wall, wall - 3});
        painting.StoreIn(set, code);
    };
    for (tarmavox::BuildingRow const& row : tarmavox::BuildingsTable()) {
        // A row with fewer than three words counts as no storeys and still gets a block .15 high;
        // two storeys make .15 + .9 = 1.05 levels.
        double const storeys = row.words.size() > 2 ? std::atof(row.words[2].c_str()) : 0;
        block(row.code, row.tiles, .15 + .45 * storeys, WallColor(row.use));
    }
}

}  // namespace content
