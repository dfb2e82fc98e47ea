// The city as the game's camera knows it, on a day without explosions.
#pragma once

#include "game/engine/camera.h"
#include "game/world/land/solid.h"

namespace tarmavox {

class CalmSurroundings : public CameraSurroundings {
public:
    Fixed FreeSight(Vector3 const& from, Vector3 const& to, Fixed clearing) const override {
        return tarmavox::FreeSight(from, to, clearing);
    }
    bool IsInLand(Vector3 const& point) const override { return !OpenSpaceInLand(point).Holds(point.y); }
    std::optional<Fixed> GetNearbyExplosion() const override { return std::nullopt; }
    void CockpitVisible(bool) override {}
};

}  // namespace tarmavox
