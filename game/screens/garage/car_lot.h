// The cars of the lot, the player's own and those for sale, and the dealing in them.
#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

// Money and files change at once, the channel's cars only when the player drives off.
class CarLot {
public:
    struct Row {
        CCarConfig car;
        std::filesystem::path file;  // empty for the player's own

        bool IsForSale() const { return !file.empty(); }
    };

    // The first row is the car that the player came in; it stands for the channel's selected one.
    explicit CarLot(CCarConfig const& garageCar);

    std::vector<Row> const& Rows() const { return rows_; }
    bool IsOnlyOwnedCar(int row) const;
    bool IsPlateListed(std::string_view plate) const;
    // A car for sale that has the plate of one of the player's, and may be given another.
    bool HasPlateClash(int row) const;

    // The new car becomes the first row. The one for sale stays, to be bought again.
    bool BuyCar(int row, std::string const& plate);
    void SellCar(int row);
    // The player's own is sold. False when a file can't be deleted: the car then stays.
    bool DeleteCar(int row);
    // False when the new file can't be written: the old one then stays.
    bool RenameCarForSale(int row, std::string const& plate);
    // Stores the player's cars in the channel, with this one selected.
    void CommitOwnedCars(int row) const;

private:
    std::vector<Row> rows_;
};

}  // namespace tarmavox
