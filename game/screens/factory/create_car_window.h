// The car factory, where the player builds a car for the lot to sell. Nothing costs money here.
#pragma once

#include "game/screens/factory/car_design.h"
#include "game/screens/factory/hint_button.h"
#include "game/screens/garage/car_plan.h"
#include "game/screens/garage/parts_list.h"
#include "game/screens/garage/shop_window.h"
#include "game/screens/garage/show_car.h"

namespace tarmavox {

// The factory's counter.
class CarCatalogWindow : public ShopWindow {
public:
    static constexpr int kId = 10005;
    CarCatalogWindow(GraphicWindowOwner& owner, CarDesign& design, PartSlot slot);

protected:
    bool CanBuy(UniqueId const& id) const override { return design_.CanOfferSelectedItem(id); }
    bool CanSell(UniqueId const& id) const override;
    void Buy(UniqueId const& id) override { design_.BuySelectedItem(id); }
    void Sell(UniqueId const& id) override { design_.RemovePart(id); }

private:
    CarDesign& design_;
};

// Tells kScreenDone, or kTestDriveWanted once the car has engine and tires.
class CreateCarWindow : public PaintedWindow {
public:
    static constexpr int kId = 2207, kTestDriveWanted = 13;

    CreateCarWindow();
    void Initialize() override;

    CCarConfig const& Car() { return design_.Car(); }
    // It waits unseen during a test drive.
    void Suspend() { Hide(); }
    void Resume();

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;
    bool OnMouseMove(Point at) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    void Refresh();
    void OpenCatalogue(PartSlot slot);
    void ChangeSkin();
    void OpenCarFile();
    void DeleteCar();
    void Leave();

    CarDesign design_;
    ShowCar shownCar_;
    PartsListWindow& parts_;
    CarPlanWindow& blueprint_;
    ButtonWindow &previous_, &next_;
    HintBalloon& balloon_;
};

}  // namespace tarmavox
