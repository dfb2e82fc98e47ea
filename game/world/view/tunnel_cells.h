// The insides of tunnels. They lie under the hills' cells and have cells of their own in the picture.
#pragma once

#include <vector>

#include "game/engine/scene.h"
#include "game/world/view/visible_tiles.h"

namespace tarmavox {

class TunnelCells {
public:
    // The models of a newly loaded world.
    void FindModels();

    void Clear() { cells_.clear(); }
    // The tunnel under a tile; null when there is none.
    CityCell* MakeDeckCell(Tile tile);
    // Whether the eye is in a tunnel or looks along this one: then it is drawn over its hill. From elsewhere
    // the hill hides it.
    bool IsOpenTo(CityCell const& tunnel, Eye const& eye) const;

private:
    struct TunnelCell {
        CityCell cell;
        CellObject model;
    };
    std::vector<TunnelCell> cells_;
    std::vector<VRObject*> models_;
};

}  // namespace tarmavox
