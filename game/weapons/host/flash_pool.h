// The tracers that are in the air during one step. They are each machine's own, and no hazard to anybody.
#pragma once

#include <deque>

#include "game/weapons/objects/weapon_events.h"
#include "game/weapons/objects/world_object.h"

namespace tarmavox {

class FlashPool {
public:
    // Gets the first few ready. More are made when they are needed.
    void Create();
    void Show(FlashEvent const& flash);
    void HideAll();
    void Destroy();

    int CountShown() const { return static_cast<int>(shown_); }

private:
    void AddFlash();

    std::deque<CTarmavoxObjectInterface> flashes_;  // the shown ones first
    std::size_t shown_ = 0;
};

}  // namespace tarmavox
