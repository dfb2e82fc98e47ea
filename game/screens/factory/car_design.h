// The car under construction, and the file that it is kept in.
#pragma once

#include <filesystem>

#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

// Works only while the factory is the current mode.
class CarDesign {
public:
    static constexpr int kFrames = 5;  // compact, sedan, van, sport, race

    // A bare compact, which is nothing to save yet.
    CarDesign();

    CCarConfig& Car() { return car_; }
    int Frame() const;
    bool IsChanged() const { return changed_; }
    // Empty while the car has never been saved.
    std::filesystem::path const& File() const { return file_; }

    // A bare frame in its default paint, with a new plate.
    void ResetCar(int frame);
    // Each skin of the frame in turn, and then the default paint.
    void NextSkin();

    bool CanOfferSelectedItem(UniqueId const& id) const;
    // Asks before it replaces an engine or tires.
    void BuySelectedItem(UniqueId const& id);
    void RemovePart(UniqueId const& id);

    // When one of these fails, all stays as it was. Saving talks to the player.
    bool Save();
    bool Load(std::filesystem::path const& file);

private:
    CCarConfig car_;
    std::filesystem::path file_;
    bool changed_ = false;
};

}  // namespace tarmavox
