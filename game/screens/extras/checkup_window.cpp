/*
 * Works out what a helicopter lacks, lets the player choose how much of it to pay for, and carries
 * out the purchase. FullCheckup gives the upper limits, which the window turns into sliders that
 * start at their maximum. Each slider message refreshes the costs, and confirming is refused while
 * the total exceeds the player's money. The window only reports the choice through GetRepairCost;
 * BuyCheckup is what takes money and changes the vehicle.
 */
#include "game/screens/extras/checkup_window.h"

#include <algorithm>
#include <string>

#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/citylife/people/population.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"
#include "texts/game/checkup.h"

namespace tarmavox {
namespace {

// OnChildMessage tests the sliders as a range, so their ids must stay consecutive, with kDamage
// first and kTeargas last.
enum Id { kDamage = 3, kFuel, kTeargas };

constexpr Color kAmber{218, 133, 10}, kRed{252, 28, 28};
constexpr int kTitleHeight = 30, kTextHeight = 14;
constexpr int kMayBuyTeargas = 1 << 3;

void Write(TextWindow& field, std::string const& text) {
    field.SetText(text);
    // The full height is set again each time, so that a short text isn't left at the size an
    // earlier long one was shrunk to.
    field.SetFont(kTextHeight);
    field.ShrinkToFit();
}

}  // namespace

CheckupCosts FullCheckup() {
    PlayerRecord const& player = CurrentCampaign().player;
    // GetServiceBaseCost() is used here as a number of units. If it were 20 with 5 carried, 15
    // units would be offered; the clamp keeps the difference from going below zero or above the
    // full load.
    int const carried = std::clamp(player.supplies, 0, GetServiceBaseCost());
    return {std::max(GetRepairCost(CurrentVehicleRecord()), 0),
            std::max(GetRefuelCost(CurrentVehicleRecord()), 0),
            player.flags & kMayBuyTeargas ? CostOfUnits(GetServiceBaseCost() - carried) : 0};
}

void BuyCheckup(CheckupCosts const& costs) {
    int bought = 0;
    // Zero or negative costs take no money and report false, so that the service is skipped. The
    // balance isn't checked here; the caller must have made sure that the money reaches.
    auto const pay = [&](int cost) {
        if (cost <= 0) return false;
        AddMoney(-cost);
        ++bought;
        return true;
    };
    // Repairs and fuel are passed on as the amount of money paid, not as units.
    if (pay(costs.damage)) CurrentVehicleRecord().Repair(costs.damage);
    if (pay(costs.fuel)) CurrentVehicleRecord().AddFuel(costs.fuel);
    if (pay(costs.teargas)) AddSessionAmount(costs.teargas);
    // The number is that of the services paid for, from 1 to 3, whatever each has cost.
    if (bought > 0) SpawnWaitingPassengers(bought);
}

CheckupWindow::CheckupWindow(CheckupCosts const& offer) : OptionWindow("checkup.bmp", kId), offer_(offer) {}

void CheckupWindow::Initialize() {
    TextWindow& title = AddText({112, 36, 344, 66}, LocalText(text::kCheckup), TextAlign::Center);
    // AddText has already set the amber colour and the small font, so the title's own look has to
    // be set afterwards.
    title.SetTextColor(kRed);
    title.SetFont(kTitleHeight);
    title.ShrinkToFit();
    AddText({72, 70, 148, 85}, LocalText(text::kFunds), TextAlign::Center);
    AddText({236, 70, 328, 85}, LocalText(text::kCheckupTotal), TextAlign::Center);
    AddText({52, 327, 154, 347}, LocalText(text::kCheckupDamage), TextAlign::Center);
    AddText({147, 107, 268, 127}, LocalText(text::kCheckupFuel), TextAlign::Center);
    AddText({287, 327, 405, 347}, LocalText(text::kTeargas), TextAlign::Center);

    funds_ = &AddText({154, 70, 206, 85}, "", TextAlign::Left);
    total_ = &AddText({332, 70, 380, 85}, "", TextAlign::Left);
    damageCost_ = &AddText({64, 341, 147, 358}, "", TextAlign::Center);
    fuelCost_ = &AddText({167, 122, 255, 138}, "", TextAlign::Center);
    teargasCost_ = &AddText({305, 341, 389, 358}, "", TextAlign::Center);

    damage_ = &AddSlider({91, 108, 117, 310}, kDamage, offer_.damage);
    fuel_ = &AddSlider({191, 176, 217, 378}, kFuel, offer_.fuel);
    // This slider must be created last: UpdateTexts takes its pointer as the sign that all three
    // exist. It counts units, so the price is divided by that of one unit, which mustn't be zero:
    // at 10 a unit, 150 gives 15.
    teargas_ = &AddSlider({333, 108, 359, 310}, kTeargas, offer_.teargas / CostOfUnits(1));
    AddKeyButton(*this, {186, 390}, kOk, text::kCheckupOk).SetTextColors(kAmber, kRed);
    AddKeyButton(*this, {288, 390}, kCancel, text::kCheckupCancel).SetTextColors(kAmber, kRed);
    // Messages sent during the setup were ignored, so the cost fields are first filled here.
    UpdateTexts();
    TakeInput();
}

TextWindow& CheckupWindow::AddText(Rect const& place, std::string_view text, TextAlign align) {
    auto& field = Add<TextWindow>(place, 0, "");
    field.SetTextColor(kAmber);
    field.SetAlign(align);
    Write(field, std::string(text));
    return field;
}

SliderWindow& CheckupWindow::AddSlider(Rect const& place, int id, int most) {
    auto& slider = Add<SliderWindow>(place, id, SlideAxis::Vertical, SliderLook{.thumb = "slidchk.bmp"});
    slider.SetMaximum(most);
    slider.SetValue(most);
    return slider;
}

CheckupCosts CheckupWindow::GetRepairCost() const {
    // The first two sliders hold dollars already; only the tear gas has to be converted from
    // units.
    return {damage_->GetValue(), fuel_->GetValue(), CostOfUnits(teargas_->GetValue())};
}

bool CheckupWindow::CanAfford() const {
    // The total is summed in 64 bits, so large costs can't overflow. Having exactly the total is
    // enough.
    return GetRepairCost().Total() <= CurrentCampaign().player.money;
}

void CheckupWindow::UpdateTexts() {
    if (!teargas_) return;  // the sliders are still being set up
    CheckupCosts const costs = GetRepairCost();
    Write(*funds_, std::to_string(CurrentCampaign().player.money));
    Write(*total_, std::to_string(costs.Total()));
    total_->SetTextColor(CanAfford() ? kAmber : kRed);
    Write(*damageCost_, FormatText(LocalText(text::kCost), costs.damage));
    Write(*fuelCost_, FormatText(LocalText(text::kCost), costs.fuel));
    Write(*teargasCost_, FormatText(LocalText(text::kCost), costs.teargas));
}

bool CheckupWindow::OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) {
    if (senderId >= kDamage && senderId <= kTeargas) {
        UpdateTexts();
        return true;
    }
    // The click counts as handled, so the base class never sees it and the window stays open.
    if (senderId == kOk && !CanAfford()) return true;
    return OptionWindow::OnChildMessage(sender, senderId, message, value);
}

bool CheckupWindow::OnKeyDown(int key, int modifiers) {
    // Enter gets the same check as the OK button, since it reaches the window as a key and not as
    // a button message.
    if (key == platform::kKeyEnter && !CanAfford()) return true;
    return OptionWindow::OnKeyDown(key, modifiers);
}

}  // namespace tarmavox
