/*
 * Builds the cockpit as a full-size window whose children are the frame pieces and the
 * instruments. The raw pointers in instruments_ and flaps_ refer to those children: a step or a
 * release of the mouse goes through instruments_, while flaps_ serves to show or hide the flaps
 * apart from the rest.
 */
#include "game/dashboard/helicopter/cockpit_window.h"

#include "game/citylife/records/campaign.h"
#include "game/dashboard/helicopter/dial_window.h"
#include "game/dashboard/helicopter/equipment_panel_window.h"
#include "game/dashboard/helicopter/map_window.h"
#include "game/dashboard/helicopter/passenger_window.h"
#include "game/dashboard/helicopter/radio_compass_window.h"
#include "game/sound/radio.h"

namespace tarmavox {
namespace {

constexpr struct {
    char const* picture;
    Point at;
    int colorKey = StandardColors::transparent;
} kFrame[] = {{"dash0.bmp", {0, 0}},
              {"dash1.bmp", {494, 0}},
              {"dash2.bmp", {556, 0}, kNoColorKey},
              {"dash3.bmp", {530, 62}}};

constexpr int kEquipmentOfFlap[EquipmentPanelWindow::kFlaps] = {0x11, 0x2, 0x4, 0x8};  // any of these bits

}  // namespace

CockpitWindow::CockpitWindow() : GraphicWindow(Rect{0, 0, 640, 480}, kId) {
    for (auto const& piece : kFrame) Add<GraphicWindow>(piece.picture, piece.at, 0, nullptr, piece.colorKey);
    instruments_ = {&Add<RadioCompassWindow>(Point{0, 355}, GameRadio()), &Add<MapWindow>(Point{455, 290}),
                    &Add<DialWindow>(Point{0, 398})};
    // A missing flap leaves its place empty, as the row follows from the flap's number. Equipment
    // 0x12 shares bits with 0x11 and 0x2, which gives flaps 0 and 1 at rows 24 and 90.
    for (int flap = 0; flap < EquipmentPanelWindow::kFlaps; ++flap)
        if (CurrentCampaign().player.equipment & kEquipmentOfFlap[flap])
            flaps_.push_back(&Add<EquipmentPanelWindow>(Point{502, 24 + 66 * flap}, flap));
    instruments_.insert(instruments_.end(), flaps_.begin(), flaps_.end());
    seats_ = &Add<PassengerWindow>(Point{454, 437});
    instruments_.push_back(seats_);
    // The instruments read the world once here, so they don't first appear with bare pictures.
    Step();
}

void CockpitWindow::Step() {
    for (InstrumentWindow* const instrument : instruments_) instrument->Step();
}

void CockpitWindow::SetShown(bool cockpit, bool flaps) {
    // This comes before any hiding, so that no instrument keeps the mouse or a pressed button
    // while it's out of sight.
    for (InstrumentWindow* const instrument : instruments_) instrument->LetGo();
    for (InstrumentWindow* const flap : flaps_) flaps ? flap->Show() : flap->Hide();
    cockpit ? Show() : Hide();
}

}  // namespace tarmavox
