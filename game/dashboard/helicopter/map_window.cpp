/*
 * Shows the overhead map, a line with the selected mission's name, and six buttons. Read copies
 * the map on even steps and looks for another mission on every eighth. A click on a marker opens a
 * menu whose choice comes back through OnChildMessage, with marker_ remembering the vehicle
 * meanwhile. The toggles act when pressed; the four push buttons hold the capture and act on
 * release.
 */
#include "game/dashboard/helicopter/map_window.h"

#include "game/base/debug.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/missions/overhead_map.h"
#include "game/citylife/traffic/car_models.h"
#include "game/citylife/traffic/traffic.h"
#include "game/display/widgets/popup_menu.h"
#include "texts/game/instruments.h"

namespace tarmavox {
namespace {

// The buttons stand in two columns; the toggles are the last row.
constexpr void (*kPushButtons[])() = {DecreaseMapScale, IncreaseMapScale, SelectPreviousMission,
                                      SelectNextMission};
// Numbers 0 to 3 index kPushButtons, so the toggles have to follow directly after them.
constexpr int kLampToggle = 4, kMarkerToggle = 5, kButtons = 6;

constexpr Rect kMissionLine{30, 126, 175, 139};
constexpr std::uint8_t kLineGround = 49;
constexpr Color kLineText{255, 218, 111};
constexpr int kMenuId = 1;

// Even numbers stand left, odd ones right: button 3 is in the second column and second row, at 27,
// 73.
Rect PlaceOf(int button) {
    return Rect::Sized(9 + 18 * (button % 2), 54 + 19 * (button / 2), 15, 15);
}

}  // namespace

std::optional<int> MarkerKindText(int marker) {
    AutomobileClass const* const car = GetTrafficVehicle(marker);
    if (!car) return std::nullopt;
    // Ordinary models are told apart by their flag, the special ones by model. A marker without a
    // vehicle, or with a model not listed, has no text, and the menu then leaves out that row.
    if (IsOrdinaryCarModel(car->Model())) return car->Has(CarFlag::kOnCall) ? text::kSpeeder : text::kAuto;
    switch (car->Model()) {
        case CarModel::kFireEngine:
            return text::kFireTruck;
        case CarModel::kPoliceCar:
            return text::kPoliceCar;
        case CarModel::kCriminal:
            return text::kCriminalVehicle;
        case CarModel::kAmbulance:
            return text::kAmbulance;
        default:
            return std::nullopt;
    }
}

MapWindow::MapWindow(Point at) : InstrumentWindow("dash5.bmp", at) {
    // Both toggles start switched on and so are drawn down, in line with the initial lampOn_ and
    // markersOn_.
    for (int button = 0; button < kButtons; ++button) DrawButton(button, button >= kLampToggle);
    SetMapMarkersEnabled(markersOn_);
}

void MapWindow::DrawButton(int button, bool down) {
    Rect const place = PlaceOf(button);
    // The sheet has the same two columns twice, the pressed looks 32 pixels to the right: button 3
    // pressed is cut at 48, 16.
    buttons_.Blt(image_, {place.left, place.top},
                 Rect::Sized(16 * (button % 2) + (down ? 32 : 0), 16 * (button / 2), 16, 16));
}

void MapWindow::Read(unsigned step) {
    // The copy gets just a pointer and a pitch, not the picture's size, so the room for the map is
    // checked beforehand.
    bool const mapFits = image_.Width() >= kMapLeft + kMapWidth && image_.Height() >= kMapTop + kMapHeight;
    if (step % 2 == 0 && mapFits) CopyMapBuffer(image_.Pixels().Row(0), image_.Pixels().Pitch());
    if (step % 8 != 0) return;
    MissionRecord const* const mission = GetSelectedMission();
    int const id = mission ? mission->id : kNoMission;
    // An empty missionShown_ differs from kNoMission too, so the first read clears the line even
    // when no mission is selected.
    if (missionShown_ == id) return;
    missionShown_ = id;
    image_.FillRect(kMissionLine, kLineGround);
    if (mission) image_.DrawText(mission->name, kMissionLine, labelFont_, kLineText);
}

void MapWindow::ShowMarkerMenu(Point at) {
    // The menu hangs under the screen's root instead of this window, so its place must be in
    // screen coordinates.
    auto& menu = WindowManager().ScreenRoot()->Add<PopupMenuExtra>(WindowToScreen(at), kMenuId, this);
    menu.Initialize();
    menu.SetFont(20);
    if (auto const kind = MarkerKindText(marker_)) menu.InsertRowById(*kind);
    // The count before the insertion is the new row's index, whether or not a kind stands above
    // it. Choosing the kind does nothing.
    undispatchRow_ = menu.GetRowCount();
    menu.InsertRowById(text::kUndispatch);
}

bool MapWindow::OnChildMessage(GraphicWindow&, int senderId, int message, int value) {
    if (senderId != kMenuId || message != kChosen || value != undispatchRow_) return true;
    DebugPrintf("Undispatching vehicle %d", marker_);
    HandleTrafficCommand(marker_, kUndispatch, 0);
    return true;
}

bool MapWindow::OnMouseDown(Point at, MouseButton) {
    if (pressed_) return true;
    if (Rect::Sized(kMapLeft, kMapTop, kMapWidth + 1, kMapHeight + 1).Contains(at)) {
        marker_ = HitTestMapMarkers(at.x - kMapLeft, at.y - kMapTop);
        if (marker_ >= 0) ShowMarkerMenu(at);
    } else if (PlaceOf(kLampToggle).Contains(at)) {
        lampOn_ = !lampOn_;
        DrawButton(kLampToggle, lampOn_);
    } else if (PlaceOf(kMarkerToggle).Contains(at)) {
        markersOn_ = !markersOn_;
        DrawButton(kMarkerToggle, markersOn_);
        SetMapMarkersEnabled(markersOn_);
    }
    // The places don't overlap, so at most one button goes down. The capture brings the release
    // here even if the mouse has left the window.
    for (int button = 0; button < std::ssize(kPushButtons); ++button) {
        if (!PlaceOf(button).Contains(at) || !WindowManager().SetCapture(*this)) continue;
        pressed_ = button;
        DrawButton(button, true);
    }
    return true;
}

bool MapWindow::OnMouseUp(Point at, MouseButton) {
    // Releasing the mouse outside the button cancels it. LetGo follows, because it clears
    // pressed_.
    if (pressed_ && PlaceOf(*pressed_).Contains(at)) kPushButtons[*pressed_]();
    LetGo();
    return true;
}

void MapWindow::LetGo() {
    InstrumentWindow::LetGo();
    if (pressed_) DrawButton(*pressed_, false);
    pressed_.reset();
}

}  // namespace tarmavox
