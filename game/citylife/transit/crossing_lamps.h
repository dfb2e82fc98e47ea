// The lamps of level crossings. They warn of a train that is near the camera, the two of a post in turns.
#pragma once

#include <vector>

namespace tarmavox {

struct CellItem;
struct VRFace;

class CrossingLamps {
public:
    // Where the models of the crossings hide them.
    void Find();
    void Step(CellItem const& train);
    void GoOut();

private:
    std::vector<VRFace*> lamps_;
    int steps_ = 0;
};

}  // namespace tarmavox
