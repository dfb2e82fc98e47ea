/*
 * Runs the car lot screen: the list reports a selected row, the window writes that car's features
 * and enables the keys that apply, and the keys lead to buying, selling, deleting or driving off.
 * CarLot does the dealing, while this window asks the questions and refills the list after a
 * change. The garage's car stays untouched until DriveOff overwrites it, tells the owner and
 * closes.
 */
#include "game/screens/garage/car_lot_window.h"

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/career/car_file.h"
#include "game/career/car_service.h"
#include "game/career/player.h"
#include "game/display/boxes.h"
#include "game/display/modal_loop.h"
#include "game/display/window_manager.h"
#include "game/screens/garage/parts_list.h"
#include "platform/keys.h"
#include "texts/game/garage.h"
#include "texts/game/general.h"

namespace tarmavox {
namespace {

enum ChildId { kListId = 10, kBuyId = 34, kSellId, kDoneId, kDeleteId };

constexpr Rect kFirstLine{361, 50, 581, 65};
constexpr int kPriceLeft = 515, kLineStep = 16, kLetters = 14;
constexpr Color kFeatureColor{90, 90, 90};
constexpr int kGasToDriveOff = 10;  // tenths of a gallon

}  // namespace

// The garage's car is held by reference and written in DriveOff, so it must outlive this window.
// The list keeps a reference to lot_, which is declared before it and therefore built first.
CarLotWindow::CarLotWindow(GraphicWindowOwner& owner, CCarConfig& garageCar)
    : PaintedWindow("carLot.bmp", {0, 0}, kId, &owner),
      garageCar_(garageCar),
      lot_(garageCar),
      list_(Add<CarLotListBoxWindow>(kListId, lot_)),
      buy_(AddKey({415, 371}, kBuyId, text::kBuy)),
      sell_(AddKey({511, 371}, kSellId, text::kSell)) {
    AddKey({511, 407}, kDoneId, text::kDone);
    AddKey({415, 407}, kDeleteId, text::kDelete);
}

void CarLotWindow::Initialize() {
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
    list_.FillLot(0);
    // Clashes are settled once the window has been pushed and the list filled, because AskForPlate
    // opens message windows and gives up if this window isn't visible.
    ResolvePlateClashes();
}

void CarLotWindow::DrawFeatures() {
    CCarConfig const& car = Selected().car;
    Wipe();
    Rect line = kFirstLine;
    // Each call writes at the current line and then moves it down by 16, so the order of the calls
    // below is the order on the screen.
    auto const write = [&](std::string_view words, Color color = kFeatureColor) {
        Write(words, line, {kLetters, color});
        line = line.Moved(0, kLineStep);
    };
    auto const writeItem = [&](UniqueId const& id, std::string const& more = {}) {
        // An id that the catalogue doesn't know takes up no line, so an absent part leaves no gap.
        if (ItemRecord const* const item = Catalogue().FindItem(id)) write(item->name + more);
    };
    write(car.name);
    // The price goes on the same line as the label that follows, from x 515 to the right edge. It
    // uses Write directly because the write helper would move on to the next line.
    Write(Dollars(car.value, " "), {kPriceLeft, line.top, line.right, line.bottom},
          {kLetters, kFeatureColor});
    write(LocalText(text::kCarPrice));
    line = line.Moved(0, 4);
    write(LocalText(text::kCarFeatures), kWhite);
    for (UniqueId const& id : {car.frame.id, car.engine.id, car.tires.id}) writeItem(id);
    // Equal weapons share one line: three of a kind show the name followed by (3).
    for (auto const& [weapon, count] : CountWeapons(car))
        writeItem(weapon, "  (" + std::to_string(count) + ')');
    for (UniqueId const& mod : car.mods) writeItem(mod);
    writeItem(car.armor.id);
    DebugPrintf("Car lot: %s, %s, $%d", car.plate.c_str(), Selected().IsForSale() ? "for sale" : "owned",
                car.value);
}

void CarLotWindow::UpdateButtons() {
    // A price equal to the player's cash is still affordable.
    SetEnabled(buy_, Selected().IsForSale() && Selected().car.value <= Player().GetCash());
    SetEnabled(sell_, !Selected().IsForSale());
}

// Repeats the question until the plate passes, and returns a starting plate that already passes
// without asking. An own car needs a plate that is not empty and not in the lot. A file name must
// also be free among the car files and pass CanPlateNameFile.
std::optional<std::string> CarLotWindow::AskForPlate(std::string plate, PlateUse use) {
    bool const namesFile = use == PlateUse::kFileName;
    std::string const request = LocalText(namesFile ? text::kAskForUniquePlate : text::kAskForOwnPlate);
    while (true) {
        // An empty plate doesn't count as taken, so the player sees the plain request instead of a
        // clash message with empty quotes.
        bool const isTaken =
            !plate.empty() && (lot_.IsPlateListed(plate) || (namesFile && HasCarFile(plate)));
        if (!isTaken && (namesFile ? CanPlateNameFile(plate) : !plate.empty())) return plate;
        std::string const clash = isTaken ? LocalText(text::kPlateExists) + (" \"" + plate + "\".  ") : "";
        // The clash text has to be put together first, since it quotes the plate that is emptied
        // here for the new answer.
        plate.clear();
        ShowMessageWindow(clash + request, plate);
        // This must come before the next round: once the program or the lot is closing, the loop
        // would otherwise go on asking.
        if (HasPumpEnded() || !IsVisible()) return std::nullopt;
    }
}

void CarLotWindow::ResolvePlateClashes() {
    for (int row = 0; row < std::ssize(lot_.Rows()); ++row) {
        if (!lot_.HasPlateClash(row)) continue;
        auto const plate = AskForPlate(lot_.Rows()[row].car.plate, PlateUse::kFileName);
        // Giving up on one question ends the whole pass, and later clashes stay as they are. A
        // failed write, in contrast, is reported and the pass goes on to the next row.
        if (!plate) return;
        if (!lot_.RenameCarForSale(row, *plate)) RunMessageBoxById(kNoticeBox, text::kWriteError, kOk);
    }
}

void CarLotWindow::BuyCar() {
    auto const plate = AskForPlate({}, PlateUse::kOwnCar);
    // The bought car has become the first row, so row 0 selects it. If the plate question was
    // abandoned or the purchase failed, list and selection stay as they were.
    if (plate && lot_.BuyCar(list_.GetSelected(), *plate)) list_.FillLot(0);
}

void CarLotWindow::SellCar() {
    if (lot_.IsOnlyOwnedCar(list_.GetSelected())) {
        ShowMessageBoxById(kNoticeBox, text::kCannotSellOnlyCar, kOk);
        return;
    }
    std::string const question =
        LocalText(text::kSureToSellCar) + (' ' + Dollars(Selected().car.value) + '?');
    // RunMessageBox returns the answer, so nothing is sold before the player has said yes.
    if (RunMessageBox(kNoticeBox, question, kYes | kNo) != kYes) return;
    lot_.SellCar(list_.GetSelected());
    list_.FillLot(0);
}

void CarLotWindow::DeleteSelectedCar() {
    int const row = list_.GetSelected();
    if (lot_.IsOnlyOwnedCar(row)) {
        ShowMessageBoxById(kNoticeBox, text::kCannotDeleteOnlyCar, kOk);
        return;
    }
    if (RunMessageBoxById(kNoticeBox, text::kSureToDeleteFromLot, kYes | kNo) != kYes) return;
    // The same row number now selects the car that moved up into the gap, or the last one if the
    // end of the list was deleted.
    if (lot_.DeleteCar(row))
        list_.FillLot(row);
    else
        ShowMessageBoxById(kNoticeBox, text::kCannotDeleteFile, kOk);
}

void CarLotWindow::DriveOff() {
    if (Selected().IsForSale()) {
        RunMessageBoxById(kNoticeBox, text::kOnlyOwnCarsLeave, kOk);
        return;
    }
    // The lot's cars are stored before the gas is added, so the extra gallon goes into the
    // garage's copy alone.
    lot_.CommitOwnedCars(list_.GetSelected());
    garageCar_ = Selected().car;
    AddGas(garageCar_, kGasToDriveOff);
    // The garage reads its car while handling this message, so the car must be complete by now.
    Tell(kScreenDone);
    Close();
}

bool CarLotWindow::OnChildMessage(GraphicWindow&, int senderId, int message, int) {
    // Selected() uses the selected row as an index without a check, so this test for kNoRow
    // protects all the handlers below.
    if (message != kActivated || list_.GetSelected() == kNoRow) return false;
    if (senderId == kListId) DrawFeatures(), UpdateButtons();
    if (senderId == kBuyId) BuyCar();
    if (senderId == kSellId) SellCar();
    if (senderId == kDeleteId) DeleteSelectedCar();
    if (senderId == kDoneId) DriveOff();
    return true;
}

bool CarLotWindow::OnKeyDown(int key, int modifiers) {
    return list_.OnKeyDown(key, modifiers);
}

}  // namespace tarmavox
