/*
 * Works out what services cost, takes the money and then changes the car. The questions (prices
 * and the Can functions) leave everything as it is and serve to label and enable keys; the actions
 * work out their price anew and go through Pay, which refuses when the cash falls short. Gas is
 * counted in tenths of a gallon, ammunition in rounds.
 */
#include "game/screens/garage/services.h"

#include <algorithm>

#include "game/career/car_service.h"
#include "game/career/player.h"
#include "game/screens/garage/trading.h"

namespace tarmavox {
namespace {

constexpr int kPumpGallons = 5, kTenths = 10;

// Two returns are needed because tires and engine can share one conditional expression, and frame
// and armor another, but not all four. Any row other than the first three means the armor.
template <class Car, class Action>
auto WithPart(Car& car, int row, Action action) {
    if (row == kTiresRow || row == kEngineRow) return action(row == kTiresRow ? car.tires : car.engine);
    return action(row == kFrameRow ? car.frame : car.armor);
}

int FreeTenths(CCarConfig const& car) {
    return std::max(car.tankSize - car.gas, 0);
}

int UnitPrice(CCarConfig::Ammo const& ammo) {
    return Catalogue().PriceOf(ammo.id);
}

// A capacity of 30 gives steps of 7. Below 4 the division gives 0, so the step is raised to one
// round.
int StepOf(CCarConfig::Ammo const& ammo) {
    return std::max(ammo.capacity / 4, 1);
}

}  // namespace

bool IsAffordable(int price) {
    return price > 0 && price <= Player().GetCash();
}

// --- Repairs ---

int GetDamagePercent(CCarConfig const& car, RepairRow row) {
    return WithPart(car, row, [](auto const& part) { return GetDamagePercent(part); });
}

int GetRepairPrice(CCarConfig const& car, RepairChoice choice) {
    int price = 0;
    for (int row = 0; row < kRepairRows; ++row)
        if (choice[row]) price += WithPart(car, row, [](auto const& part) { return GetRepairPrice(part); });
    return price;
}

bool RepairChecked(CCarConfig& car, RepairChoice choice) {
    // The price is taken before the first repair, while the damage is still there to be counted.
    if (!Pay(GetRepairPrice(car, choice))) return false;
    for (int row = 0; row < kRepairRows; ++row)
        if (choice[row]) WithPart(car, row, [](auto& part) { Repair(part); });
    return true;
}

// --- Gas ---

int GetFillUpPrice(CCarConfig const& car) {
    // Half a gallon's step is added to round to the nearest whole amount: at a price of 1, 63
    // tenths cost 68 / 10 = 6 and 65 tenths cost 7.
    return (FreeTenths(car) * kGallonPrice + kTenths / 2) / kTenths;
}

bool CanPumpGas(CCarConfig const& car) {
    // Asks for more than five gallons cost, even if less fits, so some cash is left afterwards.
    return FreeTenths(car) > 0 && Player().GetCash() > kPumpGallons * kGallonPrice;
}

bool CanFillUp(CCarConfig const& car) {
    return CanPumpGas(car) && GetFillUpPrice(car) < Player().GetCash();
}

void PumpGas(CCarConfig& car) {
    // With 63 tenths free five gallons are paid, with 37 only three, and below 10 nothing. AddGas
    // is handed 50 tenths in each case.
    if (Pay(std::min(kPumpGallons, FreeTenths(car) / kTenths) * kGallonPrice))
        AddGas(car, kPumpGallons * kTenths);
}

void FillUp(CCarConfig& car) {
    if (Pay(GetFillUpPrice(car))) FillTank(car);
}

// --- Ammunition ---

std::vector<UniqueId> AmmoOfWeapons(CCarConfig const& car) {
    // Kinds stand in the order in which the weapons first mention them. ServiceWindow uses that
    // order for its rows, so sorting here would need the same order there.
    std::vector<UniqueId> kinds;
    for (CCarConfig::Weapon const& weapon : car.weapons) {
        ItemRecord const* const item = Catalogue().FindItem(weapon.id);
        if (item && Catalogue().FindItem(item->relatedId) && !std::ranges::count(kinds, item->relatedId))
            kinds.push_back(item->relatedId);
    }
    return kinds;
}

CCarConfig::Ammo* FindAmmo(CCarConfig& car, UniqueId const& id) {
    auto const found = std::ranges::find(car.ammo, id, &CCarConfig::Ammo::id);
    return found == car.ammo.end() ? nullptr : &*found;
}

bool CanBuyAmmoStep(CCarConfig::Ammo const& ammo) {
    return ammo.count < ammo.capacity && StepOf(ammo) * UnitPrice(ammo) < Player().GetCash();
}

void BuyAmmoStep(CCarConfig::Ammo& ammo) {
    // With a capacity of 30 and 26 aboard the step of 7 is cut to the 4 that fit. A full or
    // overfull load gives 0 rounds, never a negative purchase.
    int const rounds = std::clamp(ammo.capacity - ammo.count, 0, StepOf(ammo));
    if (Pay(rounds * UnitPrice(ammo))) AddAmmo(ammo, rounds);
}

void SellAmmoStep(CCarConfig::Ammo& ammo) {
    // The last step sells what is left, so the count doesn't fall below 0. Rounds bring the same
    // unit price that they cost.
    int const rounds = std::min(StepOf(ammo), ammo.count);
    ammo.count -= rounds;
    Player().Channel().AddCash(rounds * UnitPrice(ammo));
}

void BuyRefill(CCarConfig& car, CCarConfig::Ammo const& ammo) {
    int const price = GetAmmoRefillPrice(ammo);
    // Pay accepts a price of 0, so this test is what stops an order with nothing to fill.
    if (price > 0 && Pay(price)) RefillAmmoOf(car, ammo.id);
}

void BuyAllRefills(CCarConfig& car) {
    int const price = GetAmmoRepairPrice(car);
    if (price > 0 && Pay(price)) RefillAmmo(car);
}

// False means either that nothing needed doing or that the cash didn't reach.
bool BuyFullService(CCarConfig& car) {
    int const price = GetServiceCost(car);
    if (price <= 0 || !Pay(price)) return false;
    ServiceAll(car);
    return true;
}

}  // namespace tarmavox
