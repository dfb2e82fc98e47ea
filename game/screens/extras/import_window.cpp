/*
 * Lets the player open a city, see its map and save it as a course. A successful LoadCourse leaves
 * its result in ImportedCity, which is drawn on the map and then searched for a road tile. That
 * search decides whether Save, Edit and Drive can be pressed. Failures and results of saving are
 * told in message boxes, while cancelling either dialog changes nothing.
 */
#include "game/screens/extras/import_window.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/display/widgets/message_box.h"
#include "game/display/window_manager.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/course/course_files.h"
#include "texts/game/import.h"

namespace tarmavox {
namespace {

enum Id { kMap = 102, kUnusableBox = 1001, kOpenFailedBox, kSavedBox };

constexpr Point kFirstButton{478, 100}, kMapPlace{50, 85};
constexpr int kButtonStep = 50;
constexpr Color kBoxText{211, 19, 19}, kBoxButtonText{173, 173, 173}, kPressedBoxButtonText{222, 222, 222};

bool HasRoad(CityGrids const& city) {
    return std::ranges::any_of(city.BuildMap,
                               [](auto const& column) { return std::ranges::any_of(column, IsRoadTile); });
}

}  // namespace

// A button's id is also its index in buttons_ and its offset from the first caption, so the Button
// enum, the captions and the places must keep one order. kDrive, number 3, stands at y = 100 + 3 *
// 50 = 250.
void ImportWindow::Initialize() {
    for (int button = 0; button < kButtons; ++button)
        buttons_[button] = &AddKey({kFirstButton.x, kFirstButton.y + kButtonStep * button}, button,
                                   text::kFirstImportButton + button, "iprtbutn.bmp");
    map_ = &Add<CityMapWindow>(kMapPlace, kMap);
    map_->Hide();
    SetUsable(false);
    WindowManager().PushKeyFocusWindow(*this);
}

bool ImportWindow::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId == kOpen) Open();
    if (senderId == kSave) Save();
    if (senderId == kBack) Tell(kScreenDone);
    // Ids of the message boxes start at 1001, so they fall outside this range and give false.
    return senderId >= kOpen && senderId < kButtons;
}

void ImportWindow::Open() {
    CourseResult const result = LoadCourse();
    if (result == CourseResult::kCancelled) return;
    if (result == CourseResult::kFailed) {
        SetUsable(false);
        map_->Hide();
        return Say(kOpenFailedBox, text::kOpenCityFailed);
    }
    map_->DrawCity(ImportedCity());
    map_->Show();
    // A city without a road is still shown, but nothing can be done with it.
    bool const usable = HasRoad(ImportedCity());
    SetUsable(usable);
    if (!usable) Say(kUnusableBox, text::kCityUnusable);
}

void ImportWindow::Save() {
    CourseResult const result = SaveCourse();
    if (result == CourseResult::kCancelled) return;
    Say(kSavedBox, result == CourseResult::kDone ? text::kSaveCitySucceeded : text::kSaveCityFailed);
}

void ImportWindow::SetUsable(bool usable) {
    for (Button const button : {kSave, kEdit, kDrive}) SetEnabled(*buttons_[button], usable);
}

void ImportWindow::Say(int boxId, int textId) {
    DebugPrintf("Import: %s", LocalText(textId));
    GraphicWindow& root = *WindowManager().ScreenRoot();
    // The place is provisional, as CenterIn moves the box below.
    auto& box = root.Add<MessageBoxWindow>(Point{}, kOk, LocalText(textId), boxId, this,
                                           MessageBoxLook{.frame = "IprtMbox.bmp"});
    box.SetTextColor(kBoxText);
    box.SetButtonTextColors(kBoxButtonText, kPressedBoxButtonText);
    box.CenterIn(root.GetRect());
    box.Initialize();
}

}  // namespace tarmavox
