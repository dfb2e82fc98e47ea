// The garage, where every drive begins: the player's car is repaired, refuelled, refitted or changed.
#pragma once

#include "game/screens/garage/car_plan.h"
#include "game/screens/garage/parts_list.h"
#include "game/screens/garage/price_button.h"
#include "game/screens/garage/service_window.h"
#include "game/screens/garage/show_car.h"

namespace tarmavox {

// Works on a copy of the player's car, and builds the car from it before it tells kScreenDone.
class GarageWindow : public PaintedWindow {
public:
    static constexpr int kId = 2208;

    GarageWindow();
    void Initialize() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;
    bool DecidesForGood() const override { return true; }  // Enter buys

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    // Shows money, gas and prices anew; with the parts, also the list and the plan.
    void Refresh();
    void RefreshWithParts();
    void DrawHeader();
    void DrawGasGauge();
    void PlaceCarModel();
    void ClearDents();
    void FullService();
    void Leave();
    template <class Screen, class... Arguments>
    void Open(Arguments&&... arguments);

    CCarConfig car_;
    UniqueId shownCarId_;
    ShowCar shownCar_;
    int shownCash_ = 0;
    bool firstEnter_ = true;
    CBackBuffer namePlate_, gaugeSegment_;
    FormattedTextButtonWindow& fullService_;
    PartsListWindow& parts_;
    CarPlanWindow& plan_;
    ServiceWindow& service_;
};

}  // namespace tarmavox
