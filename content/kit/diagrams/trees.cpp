// Woods of one to seven trees. Photographs of the game's trees would be a few dots, lost in the grass.
#include <cmath>

#include "content/kit/diagrams.h"
#include "content/kit/diagrams/painters.h"

namespace content {
namespace {

using namespace kit;

struct Tree {
    Spot foot;
    int fromCount;  // a wood keeps the trees of the thinner ones
    bool isFir;
};
// The farther ones first.
constexpr Tree kTrees[] = {{{.22, .24}, 4, true},  {{.7, .2}, 2, true},    {{.2, .7}, 3, false},
                           {{.48, .52}, 1, false}, {{.84, .48}, 6, false}, {{.46, .86}, 5, true},
                           {{.8, .8}, 7, false}};

// The crown is lit from the upper left, and darker than the grass along its rim.
void Plant(TilePainting& painting, Tree const& tree) {
    double const unit = 1 << painting.Zoom(), halfWidth = 1.05 * unit,
                 halfHeight = (tree.isFir ? 1.6 : 1.15) * unit;
    platform::Point const foot = painting.PixelOf(tree.foot);
    int const trunk = painting.Zoom() + 1, rise = static_cast<int>(halfHeight),
              reach = static_cast<int>(halfWidth);
    for (int y = 0; y < trunk; ++y) painting.Dot({foot.x, foot.y - y}, kEarth + 3);
    for (int y = -rise; y <= rise; ++y) {
        for (int x = -reach; x <= reach; ++x) {
            double const across = x / halfWidth, down = y / halfHeight;
            double const out = tree.isFir ? 2 * std::abs(across) / (down + 1.01) : std::hypot(across, down);
            if (out > 1) continue;
            double const light = tree.isFir ? 4 - 5 * across : 12 - 7 * std::hypot(across + .35, down + .4);
            int const shade = out > .8 ? 2 : std::max(1, static_cast<int>(light));
            painting.Dot({foot.x + x, foot.y - trunk - rise + y}, kGrass + shade);
        }
    }
}

}  // namespace

void PaintTrees(winkivra::cEditableTileSet& set, int zoom) {
    for (int code = kFirstTrees; code <= kLastTrees; ++code) {
        TilePainting painting(zoom);
        for (Tree const& tree : kTrees)
            if (tree.fromCount <= code - kFirstTrees + 1) Plant(painting, tree);
        painting.StoreIn(set, code);
    }
}

}  // namespace content
