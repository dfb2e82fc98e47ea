/*
 * Connects the factory's controls to one CarDesign. Messages from buttons, lists and the catalogue
 * arrive in OnChildMessage, which changes the design and then calls Refresh to bring picture,
 * lists, arrows and texts into line with it. The catalogue edits the same design while this window
 * is hidden, and its message brings the window back. Leaving and test driving are passed on as
 * messages to the window's owner.
 */
#include "game/screens/factory/create_car_window.h"

#include "game/base/debug.h"
#include "game/base/file_dialog.h"
#include "game/base/language.h"
#include "game/career/car_file.h"
#include "game/career/car_service.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "platform/keys.h"
#include "platform/text.h"
#include "texts/game/garage.h"
#include "texts/game/general.h"

namespace tarmavox {
namespace {

enum ChildId {
    kBlueprintId = 1,
    kExitId = 7,
    kPartsId,
    kPreviousId,
    kNextId,
    kSaveId,
    kNewId,
    kTestDriveId,
    kSkinId,
    kLoadId,
    kDeleteId
};

constexpr Rect kParts{244, 24, 410, 280}, kBlueprint{452, 38, 640, 321};
constexpr Rect kValueCaption{36, 121, 122, 137}, kValue{126, 121, 197, 137}, kFrameCaption{494, 18, 593, 34},
    kPlate{501, 379, 583, 395};
constexpr char kKey[] = "factBtn.bmp";
constexpr Vector3 kCarPlaces[] = {{-36_fx, 29_fx, 102_fx},
                                  {-37_fx, 29_fx, 103_fx},
                                  {-37_fx, 30_fx, 103_fx},
                                  {-42_fx, 33_fx, 117_fx},
                                  {-51_fx, 39_fx, 145_fx}};

// Gives an empty id when nothing is fitted. Any slot other than kMods is looked up among the
// weapons.
UniqueId FirstFitted(CCarConfig const& car, PartSlot slot) {
    if (slot == PartSlot::kMods) return car.mods.empty() ? UniqueId() : car.mods.front();
    return car.weapons.empty() ? UniqueId() : car.weapons.front().id;
}

}  // namespace

CarCatalogWindow::CarCatalogWindow(GraphicWindowOwner& owner, CarDesign& design, PartSlot slot)
    : ShopWindow(kId, owner, design.Car(), slot, FirstFitted(design.Car(), slot)), design_(design) {}

bool CarCatalogWindow::CanSell(UniqueId const& id) const {
    return HasItem(car_, id);
}

CreateCarWindow::CreateCarWindow()
    : PaintedWindow("factory.bmp", {0, 0}, kId),
      parts_(Add<PartsListWindow>(kParts, kPartsId)),
      blueprint_(Add<CarPlanWindow>(kBlueprint, kBlueprintId, CarPlanWindow::Look::kBlueprint)),
      previous_(Add<SoundButtonWindow>(Point{452, 16}, kPreviousId, "lArrow.bmp")),
      next_(Add<SoundButtonWindow>(Point{597, 16}, kNextId, "rArrow.bmp")),
      balloon_(Add<HintBalloon>()) {
    AddKey({529, 438}, kExitId, text::kLeaveWorkshop, kKey);
    AddKey({22, 239}, kSaveId, text::kSaveCar, kKey);
    AddKey({116, 239}, kNewId, text::kNewCar, kKey);
    AddKey({22, 268}, kLoadId, text::kLoadCar, kKey);
    AddKey({116, 268}, kDeleteId, text::kDelete, kKey);
    using Hint = HintButtonWindow::Hint;
    // The hint buttons keep a reference to the balloon, so it has to be created before them.
    Add<HintButtonWindow>(Point{34, 150}, kTestDriveId, "wheel.bmp", balloon_,
                          Hint{text::kTestDrive, {43, 126}});
    Add<HintButtonWindow>(Point{116, 150}, kSkinId, "paint.bmp", balloon_,
                          Hint{text::kChangeSkin, {115, 126}});
}

void CreateCarWindow::Initialize() {
    UseDaylightTextures();
    Refresh();
    WindowManager().PushKeyFocusWindow(*this);
}

// The contents are not refreshed here, because the design is left alone while the window waits.
void CreateCarWindow::Resume() {
    UseDaylightTextures();
    balloon_.HideHint();
    Show();
}

void CreateCarWindow::Refresh() {
    CCarConfig const& car = design_.Car();
    // The result is ignored here; ChangeSkin checks it when the player has just picked a skin.
    shownCar_.Show(car);
    parts_.FillPartsList(car);
    blueprint_.UpdateCarPicture(car);
    // The arrows stop at the ends of the frame table: frame 0 disables the left one and frame 4
    // the right one.
    SetEnabled(previous_, design_.Frame() > 0);
    SetEnabled(next_, design_.Frame() < CarDesign::kFrames - 1);
    // The old texts have to go before the new ones are written, or the two would overlap.
    Wipe();
    Write(LocalText(text::kCarValue), kValueCaption, {16, kBlack});
    Write(Dollars(car.value), kValue, {16, kBlack, TextAlign::Center});
    Write(LocalText(text::kFrameChoice), kFrameCaption, {16, kBlack, TextAlign::Center});
    Write(car.plate, kPlate, {16, {234, 234, 234}, TextAlign::Center});
    DebugPrintf("Factory: %s in \"%s\", $%d", car.plate.c_str(), platform::FromUtf8(car.skin).c_str(),
                car.value);
}

void CreateCarWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    // The background comes first, as it would otherwise cover the car.
    PaintedWindow::DrawContent(target, area);
    shownCar_.DrawOnTurntable(target, kCarPlaces);
}

// The catalogue becomes a sibling of this window, not a child, so hiding this one does not hide it
// too. It gets this window as its owner and reports back under CarCatalogWindow::kId.
void CreateCarWindow::OpenCatalogue(PartSlot slot) {
    Hide();
    Parent()->Add<CarCatalogWindow>(*this, design_, slot).Initialize();
}

void CreateCarWindow::ChangeSkin() {
    design_.NextSkin();
    // A skin that cannot be shown is reported but stays chosen, so the next press goes on to the
    // one after it.
    if (shownCar_.Show(Car())) return;
    RunMessageBox(kNoticeBox, platform::FromUtf8(Car().skin) + ' ' + LocalText(text::kInvalidSkin), kOk);
}

void CreateCarWindow::OpenCarFile() {
    FileQuestion question;
    question.title = LocalText(text::kLoadCar);
    question.filters = {{LocalText(text::kCarFiles), "*.car"}};
    question.kind = DirNewCars;
    // Cancelling the dialog leaves the design alone, and so does a file that cannot be read.
    if (auto const file = ShowOpenFileDialog(question)) design_.Load(*file);
}

void CreateCarWindow::DeleteCar() {
    std::error_code error;
    // A car that was never saved has an empty path, which does not exist either, so it gets the
    // same notice. The error argument keeps the check from throwing.
    if (!std::filesystem::exists(design_.File(), error)) {
        ShowMessageBoxById(kNoticeBox, text::kNoFileToDelete, kOk);
        return;
    }
    if (RunMessageBoxById(kNoticeBox, text::kSureToDeleteCar, kYes | kNo) != kYes) return;
    // Once the file is gone, the player starts again with a bare car on the same frame. If
    // deleting fails, the design and its path are kept.
    if (DeleteCarFile(design_.File()))
        design_.ResetCar(design_.Frame());
    else
        ShowMessageBoxById(kNoticeBox, text::kCannotDeleteFile, kOk);
}

void CreateCarWindow::Leave() {
    // The question is asked only for a changed car with engine and tires. A bare frame is dropped
    // without a word.
    bool const isWorthSaving = Car().engine.id && Car().tires.id && design_.IsChanged();
    // Answering yes keeps the player here if saving fails, so the car is not lost. Answering no
    // leaves at once.
    if (isWorthSaving && RunMessageBoxById(kNoticeBox, text::kSaveCarFirst, kYes | kNo) == kYes &&
        !design_.Save())
        return;
    Tell(kScreenDone);
}

bool CreateCarWindow::OnChildMessage(GraphicWindow&, int senderId, int message, int value) {
    balloon_.HideHint();
    // Cases that may have changed the design break out to the Refresh at the end. Those that
    // return have either opened another window, asked to go elsewhere or done nothing.
    switch (senderId) {
        case kBlueprintId:
            // The blueprint sends the slot itself as the value, whereas the parts list has to
            // translate its message into a row first.
            OpenCatalogue(static_cast<PartSlot>(value));
            return true;
        case kPartsId:
            if (auto const row = parts_.ChosenRow(message, value)) OpenCatalogue(row->slot);
            return true;
        case kExitId:
            Leave();
            return true;
        case kTestDriveId:
            if (CheckRoadworthy(Car())) Tell(kTestDriveWanted);
            return true;
        case CarCatalogWindow::kId:
            Show();
            break;
        case kPreviousId:
        case kNextId:
            // A new frame starts a new car, so the fitted parts, the skin and the path of the old
            // file are dropped.
            design_.ResetCar(design_.Frame() + (senderId == kNextId ? 1 : -1));
            break;
        case kNewId:
            design_.ResetCar(design_.Frame());
            break;
        case kSkinId:
            ChangeSkin();
            break;
        case kSaveId:
            design_.Save();
            break;
        case kLoadId:
            OpenCarFile();
            break;
        case kDeleteId:
            DeleteCar();
            break;
        default:
            return false;
    }
    Refresh();
    return true;
}

bool CreateCarWindow::OnKeyDown(int key, int) {
    if (key == platform::kKeyEscape) Leave();
    // Every key counts as handled, whether or not it did anything.
    return true;
}

bool CreateCarWindow::OnMouseMove(Point) {
    // Movement that reaches the window itself ends a waiting hint as well as a visible one.
    balloon_.HideHint();
    return true;
}

}  // namespace tarmavox
