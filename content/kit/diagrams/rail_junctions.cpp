// Where a railway goes down into the subway: a hood over the end of the track.
#include "content/kit/diagrams/painters.h"

namespace content {

void PaintRailJunctions(winkivra::cEditableTileSet& set, int zoom) {
    using namespace kit;
    constexpr int kRailAlongY = 44, kRailAlongX = 45;
    constexpr double kHeight = .6;
    int number = 108;
    // The order gives the tile numbers: 108 opens to the east, 109 to the south, 110 to the west
    // and 111 to the north.
    for (int const open : {kEast, kSouth, kWest, kNorth}) {
        // From the closed end toward the open side, and across.
        auto const spot = [open](double along, double across, double level) {
            // Along 0 is the closed end in all four directions, so west and north are turned
            // round: the mouth at .65 lies at x = .35 when it opens to the west.
            if (open == kWest || open == kNorth) along = 1 - along;
            return open & kAlongX ? Spot{along, across, level} : Spot{across, along, level};
        };
        TilePainting painting(zoom);
        painting.Put(
            set.mGetTile(winkivra::kShapeBank * zoom + (open & kAlongX ? kRailAlongX : kRailAlongY)));
        int const wall = kConcrete + (open & kAlongX ? 11 : 7), front = kConcrete + (open & kAlongX ? 7 : 11);
        painting.Triangle(spot(0, .78, 0), spot(.65, .78, 0), spot(.65, .78, kHeight), Plain(wall));
        painting.Quad(spot(0, .22, 0), spot(.65, .22, kHeight), spot(.65, .78, kHeight), spot(0, .78, 0),
                      Plain(kRed + (open == kWest || open == kNorth ? 5 : 7)));
        // To the west and north the mouth faces away from the viewer. Where it does show, the
        // opening must follow the front, since both lie in one plane and the later paint wins.
        if (open == kEast || open == kSouth) {
            auto const face = [&](double from, double to, double height, int color) {
                painting.Quad(spot(.65, from, 0), spot(.65, to, 0), spot(.65, to, height),
                              spot(.65, from, height), Plain(color));
            };
            face(.22, .78, kHeight, front);
            face(.32, .68, .45, kGrey);
        }
        painting.StoreIn(set, number++);
    }
}

}  // namespace content
