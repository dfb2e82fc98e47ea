/*
 * Shows a car's frame from above, marks the part places that are in use and turns clicks on them
 * into messages. UpdateCarPicture loads the hot spots and pictures for the frame and then has the
 * markers painted into the same image. OnMouseDown later searches those same hot spots.
 */
#include "game/screens/garage/car_plan.h"

#include <climits>

#include "game/career/car_service.h"
#include "game/display/keyed_bitmap.h"

namespace tarmavox {
namespace {

// In the program's data, by the frame's kind.
constexpr int kHotSpotMaps[] = {107, 111, 108, 110, 109};

}  // namespace

CarPlanWindow::CarPlanWindow(Rect const& rect, int id, Look look) : GraphicWindow(rect, id), look_(look) {}

void CarPlanWindow::UpdateCarPicture(CCarConfig const& car) {
    ItemRecord const* const frame = Catalogue().FindItem(car.frame.id);
    if (!frame) return;
    hotSpots_.clear();
    // A frame of any other kind has no hot spots, and so neither markers nor places to click.
    if (frame->kind >= 0 && frame->kind < std::ssize(kHotSpotMaps))
        LoadHotSpotMap(hotSpots_, kHotSpotMaps[frame->kind]);
    image_ = LoadGameBitmap((look_ == Look::kBlueprint ? "f" : "") + frame->largeBitmap);
    // Without a picture for the frame, a blank one of the window's size still gives the layer and
    // the markers something to be drawn on.
    if (!image_.HasPicture()) image_ = CBackBuffer(Width(), Height());
    LoadKeyedBitmap(frame->layerBitmap).Blt(image_, {0, 0});
    DrawInUseMarkers(car);
}

void CarPlanWindow::DrawInUseMarkers(CCarConfig const& car) {
    CBackBuffer const marker = LoadKeyedBitmap("inUse.bmp");
    auto const [guns, missiles, rear] = car.mountsTaken;
    // How many spots of each PartSlot are still to be marked.
    int left[] = {
        0,   car.engine.id ? INT_MAX : 0, car.tires.id ? INT_MAX : 0, GetModSlotsUsed(car), missiles, guns,
        rear};
    for (HotSpot const& spot : hotSpots_) {
        // The range tests come first, so an unknown code never reaches the array. The count drops
        // with each spot that is looked at.
        if (spot.code < 0 || spot.code >= std::ssize(left) || left[spot.code]-- <= 0) continue;
        Rect const place = spot.Bounds();
        marker.Blt(image_, {place.left + place.Width() / 2 - marker.Width() / 2,
                            place.top + place.Height() / 2 - marker.Height() / 2});
    }
}

bool CarPlanWindow::OnMouseDown(Point at, MouseButton) {
    auto const spot =
        std::ranges::find_if(hotSpots_, [=](HotSpot const& shape) { return shape.Contains(at); });
    if (ContainsPoint(at) && spot != hotSpots_.end()) Tell(kActivated, spot->code);
    return true;
}

}  // namespace tarmavox
