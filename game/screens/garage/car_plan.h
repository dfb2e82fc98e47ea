// A car from above with the places for its parts. Those that are taken are marked.
#pragma once

#include "game/display/hot_spots.h"
#include "game/display/window.h"
#include "game/screens/garage/trading.h"

namespace tarmavox {

// Tells kActivated with the PartSlot that was clicked.
class CarPlanWindow : public GraphicWindow {
public:
    enum class Look { kPainted, kBlueprint };
    CarPlanWindow(Rect const& rect, int id, Look look);

    void UpdateCarPicture(CCarConfig const& car);
    bool OnMouseDown(Point at, MouseButton button) override;

private:
    void DrawInUseMarkers(CCarConfig const& car);

    Look look_;
    HotSpotMap hotSpots_;
};

}  // namespace tarmavox
