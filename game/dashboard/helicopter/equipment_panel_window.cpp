/*
 * Paints one flap and lets its buttons be pressed. The window's id is the flap's number, and it
 * selects the pictures, the rows of kButtons and what Read shows: a gauge on flap 0, lamps on flap
 * 3, nothing on the others. From press to release pressed_ points into kButtons and the window
 * holds the mouse capture; LetGo ends both.
 */
#include "game/dashboard/helicopter/equipment_panel_window.h"

#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"

namespace tarmavox {
namespace {

constexpr int kWaterFlap = 0, kLampFlap = 3, kWaterCells = 11, kLamps = 10;

constexpr struct {
    char const *flap, *buttons;
} kPictures[] = {{"flap0.bmp", "flapbtn0.bmp"},
                 {"flap1.bmp", "flapbtn1.bmp"},
                 {"flap2.bmp", "flapbtn2.bmp"},
                 {"flap3.bmp", "flapbtn1.bmp"}};

constexpr EquipmentPanelWindow::Button kButtons[] = {
    {0, {102, 10, 119, 24}, {102, 10}, {0, 0, 17, 14}, {17, 0, 34, 14}},
    {0, {102, 24, 119, 39}, {102, 24}, {0, 14, 17, 29}, {17, 14, 34, 29}},
    {0, {77, 4, 98, 26}, {77, 5}, {34, 0, 54, 21}, {54, 0, 74, 20}},
    {0, {10, 14, 32, 36}, {11, 15}, {34, 0, 54, 21}, {54, 0, 74, 20}},
    {1, {77, 9, 102, 40}, {81, 12}, {0, 0, 17, 24}, {17, 0, 34, 24}},
    {2, {80, 10, 99, 25}, {81, 11}, {0, 0, 17, 14}, {17, 0, 34, 14}},
    {2, {80, 25, 99, 41}, {81, 25}, {0, 14, 17, 29}, {17, 14, 34, 29}},
    {3, {77, 9, 102, 40}, {81, 12}, {0, 0, 17, 24}, {17, 0, 34, 24}},
};

}  // namespace

EquipmentPanelWindow::EquipmentPanelWindow(Point at, int flap)
    : InstrumentWindow(kPictures[flap].flap, at, flap), buttons_(LoadKeyedBitmap(kPictures[flap].buttons)) {
    for (Button const& button : kButtons)
        if (button.flap == flap) DrawButton(button, false);
}

void EquipmentPanelWindow::DrawButton(Button const& button, bool down) {
    // The old look must go first, as the two looks can differ in size: the large buttons of flap 0
    // have 21 rows up and 20 down, and the last row would stay behind.
    Wipe(Rect::Sized(button.at.x, button.at.y, button.up.Width(), button.up.Height()));
    buttons_.Blt(image_, button.at, down ? button.down : button.up);
}

void EquipmentPanelWindow::Read(unsigned step) {
    if (step % 4 != 0) return;
    VehicleRecord const& craft = CurrentVehicleRecord();
    if (Id() == kWaterFlap)
        DrawBar(gauge_, {16, 43}, kWaterCells,
                GaugeLevel(craft.counter, craft.Type().counterUnit, kWaterCells));
    if (Id() == kLampFlap) DrawLamps(CurrentCampaign().player.supplies);
}

// A lamp lights for each canister that is gone.
void EquipmentPanelWindow::DrawLamps(int supplies) {
    // With 7 supplies, 3 lamps are lit, from the first on. The clamp keeps odd amounts within the
    // ten lamps, which stand in two rows of five: lamp 6 is at 30, 25.
    int const lit = kLamps - std::clamp(supplies, 0, kLamps);
    for (int lamp = 0; lamp < kLamps; ++lamp)
        buttons_.Blt(image_, {12 * (lamp % 5) + 18, 13 * (lamp / 5) + 12},
                     Rect::Sized(34, lamp < lit ? 4 : 0, 4, 4));
}

bool EquipmentPanelWindow::OnMouseDown(Point at, MouseButton) {
    auto const hit = std::ranges::find_if(
        kButtons, [&](Button const& b) { return b.flap == Id() && b.grip.Contains(at); });
    // The order matters: a second press during the first mustn't replace pressed_, or the first
    // button would stay down, and the capture is asked for last so that a click beside the buttons
    // doesn't take it.
    if (pressed_ || hit == std::end(kButtons) || !WindowManager().SetCapture(*this)) return true;
    pressed_ = hit;
    DrawButton(*pressed_, true);
    return true;
}

bool EquipmentPanelWindow::OnMouseUp(Point, MouseButton) {
    LetGo();
    return true;
}

// It may be called with nothing pressed, as the cockpit does whenever it's shown or hidden; then
// no button is redrawn.
void EquipmentPanelWindow::LetGo() {
    InstrumentWindow::LetGo();
    if (pressed_) DrawButton(*pressed_, false);
    pressed_ = nullptr;
}

}  // namespace tarmavox
