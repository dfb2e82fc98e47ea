// The car lot, where the player buys and sells whole cars and chooses the one to drive.
#pragma once

#include "game/screens/garage/car_lot_list.h"
#include "game/screens/garage/screen_parts.h"

namespace tarmavox {

// Covers the screen until it has put the chosen car in place of the garage's and told kScreenDone.
class CarLotWindow : public PaintedWindow {
public:
    static constexpr int kId = 10004;

    CarLotWindow(GraphicWindowOwner& owner, CCarConfig& garageCar);
    void Initialize() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

private:
    enum class PlateUse { kOwnCar, kFileName };

    CarLot::Row const& Selected() const { return lot_.Rows()[list_.GetSelected()]; }
    void DrawFeatures();
    void UpdateButtons();
    // Until one is given that nobody has. Nothing when the lot or the program is closed meanwhile.
    std::optional<std::string> AskForPlate(std::string plate, PlateUse use);
    void ResolvePlateClashes();
    void BuyCar();
    void SellCar();
    void DeleteSelectedCar();
    void DriveOff();

    CCarConfig& garageCar_;
    CarLot lot_;
    CarLotListBoxWindow& list_;
    ButtonWindow &buy_, &sell_;
};

}  // namespace tarmavox
