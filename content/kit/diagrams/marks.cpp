// The sign on what has no power, and the dust of a demolition.
#include <cmath>
#include <string_view>
#include <vector>

#include "content/kit/diagrams/painters.h"

namespace content {
namespace {

using namespace kit;

constexpr int kNoPower = 386, kClouds = 392;

// A flash, beside the foot of a pole.
TilePainting NoPowerSign(int zoom) {
    // One pattern for each zoom, of 1, 3 and 5 rows: o is bright, # its dark outline, and a blank
    // gives kNoPaint.
    std::vector<std::string_view> const kSigns[] = {
        {"o"}, {" o", "oo", "o "}, {"  #o#", " #o#", "#ooo#", " #o#", "#o#"}};
    TilePainting painting(zoom);
    platform::Point at = painting.PixelOf({.5, .5});
    for (std::string_view const row : kSigns[zoom]) {
        for (int column = 0; char const mark : row) {
            // Starts a pixel right of the tile's middle. Raised by zoom rows, a pattern of 2 *
            // zoom + 1 rows is centred on it.
            painting.Dot({at.x + 1 + column++, at.y - zoom}, mark == 'o'   ? kYellow + 9
                                                             : mark == '#' ? kYellow
                                                                           : kNoPaint);
        }
        ++at.y;
    }
    return painting;
}

// Balls of dust, the farther ones first, each lit from the upper left.
TilePainting Cloud(int zoom, int kind) {
    TilePainting painting(zoom);
    constexpr int kBalls = 7;
    for (int ball = 0; ball < kBalls; ++ball) {
        // Later balls lie farther forward and lower, so they cover the earlier ones. Moving x and
        // y by opposite amounts shifts a ball sideways only; the kind turns the angles, so that
        // the four clouds differ.
        double const angle = 2.4 * ball + 1.3 * kind, forward = .25 + .4 * ball / kBalls;
        double const aside = (ball ? .24 : .05) * std::sin(angle);
        platform::Point const middle = painting.PixelOf({forward + aside, forward - aside, .75 - .07 * ball});
        double const radius = (1.5 + .4 * std::cos(3 * angle)) * (1 << zoom);
        int const reach = static_cast<int>(radius) + 1;
        for (int y = -reach; y <= reach; ++y) {
            for (int x = -reach; x <= reach; ++x) {
                if (std::hypot(x, y) > radius) continue;
                // The distance from the bright spot at the upper left, in radii. It reaches 1.64
                // at most, so the entries stay between kConcrete + 8 and kConcrete + 15, within
                // the ramp.
                double const shadow = std::hypot(x / radius + .4, y / radius + .5);
                painting.Dot({middle.x + x, middle.y + y}, kConcrete + 15 - static_cast<int>(4.5 * shadow));
            }
        }
    }
    return painting;
}

}  // namespace

void PaintMarks(winkivra::cEditableTileSet& set, int zoom) {
    NoPowerSign(zoom).StoreIn(set, kNoPower);
    for (int kind = 0; kind < 4; ++kind) Cloud(zoom, kind).StoreIn(set, kClouds + kind);
}

}  // namespace content
