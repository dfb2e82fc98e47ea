// The bays of the car lot, three at a time, with their cars from above.
#pragma once

#include <array>

#include "game/display/widgets/list_box.h"
#include "game/screens/garage/car_lot.h"
#include "game/screens/garage/show_car.h"

namespace tarmavox {

class CarLotListBoxWindow : public ListBoxWindow {
public:
    CarLotListBoxWindow(int id, CarLot const& lot);

    // After the lot has changed.
    void FillLot(int selectedRow);

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;
    void DrawRow(CBackBuffer& target, Rect const& area, int index) override;
    int RowHeight() const override { return 132; }

private:
    CarLot const& lot_;
    CBackBuffer pavement_, selection_, forSale_;
    std::array<ShowCar, 3> cars_;  // a row keeps its own while it can be seen
};

}  // namespace tarmavox
