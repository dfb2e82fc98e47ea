// What the game camera asks of the city, and tells the dashboard.
#pragma once

#include "game/engine/camera.h"

namespace tarmavox {

class CameraLink : public CameraSurroundings {
public:
    Fixed SurfaceTopAt(Fixed x, Fixed z) const override;
    std::optional<Fixed> NearbyExplosion() const override { return std::nullopt; }
    void ViewKindChosen(ViewKind) override {}  // the dashboard asks the camera itself
    void CockpitVisible(bool visible) override;
};

}  // namespace tarmavox
