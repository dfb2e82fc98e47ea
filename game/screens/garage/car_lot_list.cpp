/*
 * Draws the car lot as a scrolling list whose visible rows look like parking bays on one pavement
 * picture. FillLot makes one row per car. DrawRow then reads the car straight from lot_, so the
 * list must be filled again whenever the lot gains or loses a car.
 */
#include "game/screens/garage/car_lot_list.h"

#include "game/display/keyed_bitmap.h"
#include "game/screens/garage/screen_parts.h"

namespace tarmavox {
namespace {

constexpr Rect kPlace{52, 41, 342, 442};
constexpr int kTagRight = 247;

struct Bay {
    int selectionDrop, tagDrop;  // below the top of its row
    Vector3 car;
};
constexpr Bay kBays[] = {
    {4, 37, {-22_fx, 17_fx, 80_fx}}, {1, 34, {-22_fx, 0_fx, 80_fx}}, {-2, 35, {-22_fx, -18_fx, 80_fx}}};

}  // namespace

CarLotListBoxWindow::CarLotListBoxWindow(int id, CarLot const& lot)
    : ListBoxWindow(kPlace, id),
      lot_(lot),
      pavement_(LoadGameBitmap("pavement.bmp")),
      selection_(LoadKeyedBitmap("selectCar.bmp")),
      forSale_(LoadKeyedBitmap("forSale.bmp")) {
    SetBorder(false);
    SetBackgroundColor(kNoFill);
    SetSelectionColor(kNoFill);
    AddScrollBar(kGarageScrollBar);
}

void CarLotListBoxWindow::FillLot(int selectedRow) {
    Clear();
    for (CarLot::Row const& row : lot_.Rows()) InsertRow(row.car.plate);
    // After the last of five cars is deleted, row 4 is asked for and row 3 gets selected.
    Select(std::min(selectedRow, GetRowCount() - 1));
}

void CarLotListBoxWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    pavement_.Blt(target, {area.left, area.top + 1});
    ListBoxWindow::DrawContent(target, area);
}

void CarLotListBoxWindow::DrawRow(CBackBuffer& target, Rect const& area, int index) {
    // The bay depends on the place on screen, not on the car: with row 4 on top, row 5 is drawn
    // with kBays[1]. There is an entry for three visible rows and no more.
    Bay const& bay = kBays[index - GetTopRow()];
    CarLot::Row const& row = lot_.Rows()[index];
    if (index == GetSelected()) selection_.Blt(target, {area.left, area.top + bay.selectionDrop});
    if (row.IsForSale())
        forSale_.Blt(target, {area.left + kTagRight - forSale_.Width(), area.top + bay.tagDrop});
    // Any three neighbouring rows get different entries, so scrolling from rows 0-2 to 1-3 gives
    // row 3 the entry of row 0 and leaves the other two alone.
    ShowCar& car = cars_[index % cars_.size()];
    car.Show(row.car);
    car.Draw(target, bay.car, ShowOrientation(900_fx, 900_fx));
}

}  // namespace tarmavox
