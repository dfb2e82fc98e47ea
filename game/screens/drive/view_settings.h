// How the player wants the driving view drawn. Stored with the other settings.
#pragma once

namespace tarmavox {

enum class ViewDetail : int {
    kAlwaysLow = 0,    // half the width and height, stretched
    kWhileMoving = 1,  // low while the camera moves fast
    kAlwaysHigh = 2,
};

struct ViewSettings {
    ViewDetail detail = ViewDetail::kAlwaysHigh;
    bool sky = true;

    bool operator==(ViewSettings const&) const = default;
};
ViewSettings& DrivingView();

}  // namespace tarmavox
