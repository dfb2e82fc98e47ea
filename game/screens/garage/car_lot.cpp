/*
 * Keeps the player's cars and the cars for sale in one list. The player's cars have no file, while
 * each car for sale carries the path it was read from. Buying and selling move cash at once, but
 * the channel's own cars change only in CommitOwnedCars.
 */
#include "game/screens/garage/car_lot.h"

#include <algorithm>

#include "game/base/directories.h"
#include "game/career/car_file.h"
#include "game/career/player.h"
#include "game/screens/garage/trading.h"

namespace tarmavox {
namespace {

CCarConfig Registered(CCarConfig car, std::string const& plate) {
    car.carId = MakeUniqueId();
    car.name = car.plate = plate;
    return car;
}

}  // namespace

CarLot::CarLot(CCarConfig const& garageCar) : rows_{{garageCar, {}}} {
    CChannel const& channel = Player().Channel();
    for (CCarConfig const& car : channel.Cars())
        if (&car != channel.SelectedCar()) rows_.push_back({car, {}});
    // Runs before the cars for sale are added, so these keep the value they were read with.
    for (Row& row : rows_) row.car.UpdateValue();
    for (FoundFile const& file : ListFiles(DirNewCars, "*.car"))
        if (auto car = ReadCarFile(file.path)) rows_.push_back({std::move(*car), file.path});
}

bool CarLot::IsOnlyOwnedCar(int row) const {
    return !rows_[row].IsForSale() && std::ranges::count(rows_, false, &Row::IsForSale) == 1;
}

bool CarLot::IsPlateListed(std::string_view plate) const {
    return std::ranges::any_of(rows_, [=](Row const& row) { return row.car.plate == plate; });
}

bool CarLot::HasPlateClash(int row) const {
    Row const& offer = rows_[row];
    auto const clashes = [&](Row const& own) { return !own.IsForSale() && own.car.plate == offer.car.plate; };
    return offer.IsForSale() && std::ranges::any_of(rows_, clashes) && !IsShippedCarFile(offer.file);
}

bool CarLot::BuyCar(int row, std::string const& plate) {
    if (!rows_[row].IsForSale() || !Pay(rows_[row].car.value)) return false;
    // The offer stays in the list. The new car goes to the front and moves all other rows down, so
    // an offer in row 3 is then in row 4.
    rows_.insert(rows_.begin(), {Registered(rows_[row].car, plate), {}});
    return true;
}

void CarLot::SellCar(int row) {
    if (rows_[row].IsForSale() || IsOnlyOwnedCar(row)) return;
    Player().Channel().AddCash(rows_[row].car.value);
    rows_.erase(rows_.begin() + row);
}

bool CarLot::DeleteCar(int row) {
    if (!rows_[row].IsForSale()) return SellCar(row), true;
    if (!DeleteCarFile(rows_[row].file)) return false;
    rows_.erase(rows_.begin() + row);
    return true;
}

bool CarLot::RenameCarForSale(int row, std::string const& plate) {
    CCarConfig const renamed = Registered(rows_[row].car, plate);
    // The new file is written before the old one is deleted, so a failure leaves the offer as it
    // was. A plate that already has a file is refused.
    auto const file = HasCarFile(plate) ? std::nullopt : WriteCarFile(renamed);
    if (!file) return false;
    DeleteCarFile(rows_[row].file);
    rows_[row] = {renamed, *file};
    return true;
}

// Replaces the channel's cars with the owned rows and selects the given one. The row must be an
// owned car, since cars for sale are skipped before the selection.
void CarLot::CommitOwnedCars(int row) const {
    CChannel& channel = Player().Channel();
    channel.FreeCars();
    for (Row const& own : rows_) {
        if (own.IsForSale()) continue;
        channel.AddCar(own.car);
        if (&own == &rows_[row]) channel.SelectCar(static_cast<int>(channel.Cars().size()) - 1);
    }
}

}  // namespace tarmavox
