// The check-up: three sliders say how much money goes into repairs, fuel and tear gas for a helicopter.
#pragma once

#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/display/widgets/slider.h"
#include "game/screens/options/option_window.h"

namespace tarmavox {

// In dollars.
struct CheckupCosts {
    int damage = 0, fuel = 0, teargas = 0;

    std::int64_t Total() const { return std::int64_t{damage} + fuel + teargas; }
    bool operator==(CheckupCosts const&) const = default;
};

// All that the current helicopter lacks, as far as the player may buy it.
CheckupCosts FullCheckup();
// Takes the player's money and serves the current helicopter.
void BuyCheckup(CheckupCosts const& costs);

// It changes nothing itself, and can be confirmed only while the money reaches.
class CheckupWindow : public OptionWindow {
public:
    static constexpr int kId = 2017;

    explicit CheckupWindow(CheckupCosts const& offer = FullCheckup());
    void Initialize() override;

    CheckupCosts GetRepairCost() const;
    bool CanAfford() const;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

private:
    TextWindow& AddText(Rect const& place, std::string_view text, TextAlign align);
    SliderWindow& AddSlider(Rect const& place, int id, int most);
    void UpdateTexts();

    CheckupCosts offer_;
    SliderWindow *damage_ = nullptr, *fuel_ = nullptr, *teargas_ = nullptr;  // the last counts units
    TextWindow *funds_ = nullptr, *total_ = nullptr;
    TextWindow *damageCost_ = nullptr, *fuelCost_ = nullptr, *teargasCost_ = nullptr;
};

}  // namespace tarmavox
