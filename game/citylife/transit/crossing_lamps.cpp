/*
 * Collects the hidden faces of two crossing models as lamps and, while the train is within 640
 * units of the camera, shows every other one in turns.
 */
#include "game/citylife/transit/crossing_lamps.h"

#include "game/engine/models/object.h"
#include "game/engine/view.h"
#include "game/world/cells.h"

namespace tarmavox {

void CrossingLamps::Find() {
    for (std::uint32_t const crossing : {517, 518}) {
        VRObject* const model = FindObject(crossing);
        if (!model) continue;
        for (VRFace& face : model->faces)
            if (face.IsHidden()) lamps_.push_back(&face);
    }
}

void CrossingLamps::Step(CellItem const& train) {
    constexpr Fixed kNear = 640_fx;
    constexpr int kTurn = 8;  // steps
    if (FixedDistance(train.position, View().cameraPosition) > kNear) return GoOut();
    // Steps 8 to 15 show the lamps with odd places in the list, steps 16 to 23 those with even
    // ones.
    int const turn = ++steps_ / kTurn % 2;
    for (int lamp = 0; VRFace* const face : lamps_) face->Show(lamp++ % 2 == turn);
}

void CrossingLamps::GoOut() {
    for (VRFace* const lamp : lamps_) lamp->Show(false);
}

}  // namespace tarmavox
