// The city as the game's camera knows it, on a day without explosions.
#pragma once

#include "game/engine/camera.h"
#include "game/world/land/solid.h"

namespace tarmavox {

class CalmSurroundings : public CameraSurroundings {
public:
    Fixed FreeWay(Vector3 const& from, Vector3 const& to) const override {
        return tarmavox::FreeWay(from, to);
    }
    std::optional<Fixed> GetNearbyExplosion() const override { return std::nullopt; }
    void CockpitVisible(bool) override {}
};

}  // namespace tarmavox
