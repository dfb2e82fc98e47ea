/*
 * Holds one car as the radar's target and draws a frame and a label over it in the engine's view.
 * The selecting methods walk the other drivers and hand their choice to Select, which registers
 * this object as the car's observer. That registration lets OnVehicleReleased clear the pointer
 * when the car goes, so each change of target must pass through Select.
 */
#include "game/dashboard/radar/radar_target.h"

#include <cstdio>

#include "game/dashboard/radar/other_drivers.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

constexpr std::uint8_t kFrameColor = 224;
constexpr int kHalfWidth = 4000, kHalfHeight = 3000;  // of the frame at a distance of one unit
constexpr Fixed kFrameHeight = 2_fx;                  // above the car's place

double SquaredDistance(Vector3 const& a, Vector3 const& b) {
    double const x = (a.x - b.x).ToDouble(), y = (a.y - b.y).ToDouble(), z = (a.z - b.z).ToDouble();
    return x * x + y * y + z * z;
}

}  // namespace

void RadarTarget::Select(IVehicle* vehicle) {
    // The old car is left before the pointer changes, or it would keep an observer that no longer
    // follows it. The destructor relies on this by selecting null.
    if (vehicle_) vehicle_->RemoveObserver(this);
    vehicle_ = vehicle;
    if (vehicle_) vehicle_->AddObserver(this);
}

void RadarTarget::SelectNearest() {
    if (!PlayerVehicle()) return;
    IVehicle* nearest = nullptr;
    double smallest = 0;
    ForEachOtherDriver([&](IDriver& driver) {
        double const distance = SquaredDistance(driver.GetVehicle()->Position(), PlayerVehicle()->Position());
        // The first car is taken whatever its distance; of two equally near, the earlier one
        // stays. Without any other car the present target is kept.
        if (nearest && distance >= smallest) return;
        nearest = driver.GetVehicle();
        smallest = distance;
    });
    if (nearest) Select(nearest);
}

bool RadarTarget::SelectNext() {
    IVehicle *first = nullptr, *next = nullptr;
    bool passed = false;
    ForEachOtherDriver([&](IDriver& driver) {
        IVehicle* const vehicle = driver.GetVehicle();
        if (!first) first = vehicle;
        if (passed && !next) next = vehicle;
        // Set after the test for `next`, so that the target is not its own successor. With A, B
        // and C, target B gives C; target C leaves `next` empty and wraps to A.
        if (vehicle == vehicle_) passed = true;
    });
    if (!next) next = first;
    if (!next || next == vehicle_) return false;
    Select(next);
    return true;
}

void RadarTarget::Draw(CBackBuffer& target) {
    if (!vehicle_ || !vehicle_->IsInPlay()) return;
    ViewState const& view = View();
    Vector3 const place = vehicle_->Position() + Vector3{Fixed(), kFrameHeight, Fixed()};
    Vector3 const seen = TransformPoint(place, view.cameraMatrix);
    // Leaves out what is behind the camera or too near to divide by its depth.
    if (seen.z < 1_fx) return;
    double const depth = seen.z.ToDouble();
    // The view may be drawn smaller than the screen and then stretched.
    auto const onScreen = [depth](Fixed distance, std::int32_t focalLength, std::int32_t center, int size) {
        // The focal length gives pixels in the engine's view, and the centre turns them into a
        // share of half that view. A distance of 1 at depth 10, with focal length 320, centre 160
        // and size 640, gives 64 pixels.
        return static_cast<int>(distance.ToDouble() / depth * focalLength / center * size / 2);
    };
    Point const middle{target.Width() / 2 + onScreen(seen.x, view.focalX, view.centreX, target.Width()),
                       target.Height() / 2 - onScreen(seen.y, view.focalY, view.centreY, target.Height())};
    int const halfWidth = static_cast<int>(kHalfWidth / depth),
              halfHeight = static_cast<int>(kHalfHeight / depth);
    target.FrameRect(
        {middle.x - halfWidth, middle.y - halfHeight, middle.x + halfWidth, middle.y + halfHeight},
        kFrameColor, 2);
    IDriver* const driver = vehicle_->GetDriver();
    if (!driver) return;
    char label[128];
    std::snprintf(label, sizeof label, "%s %d%%", driver->GetName(), driver->GetDamagePercent());
    label_.Draw(target, label, middle, HeadsUpColor());
}

}  // namespace tarmavox
