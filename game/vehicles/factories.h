// Where vehicles and drivers come from, where they go, and how to find all that are in play.
#pragma once

#include <array>
#include <cstdint>
#include <iterator>
#include <memory>
#include <optional>
#include <vector>

#include "game/vehicles/drivers/driver.h"

namespace tarmavox {

class CCar;
class IVehicle;

// Makes objects of one kind and keeps them until they are given back. What is still out when the program ends
// isn't destroyed: the world that it stands in may be gone before it.
template <typename Made>
class IStandardFactory {
public:
    virtual ~IStandardFactory() = default;

    Made* Create() { return made_.emplace_back(Make()).get(); }
    void Destroy(Made* object) {
        std::erase_if(made_, [object](auto const& made) { return made.get() == object; });
    }
    // In the order in which they were made.
    std::vector<std::unique_ptr<Made>> const& Live() const { return made_; }

private:
    virtual std::unique_ptr<Made> Make() const = 0;

    std::vector<std::unique_ptr<Made>> made_;
};

template <typename Class, typename Made>
class TStandardFactory : public IStandardFactory<Made> {
    std::unique_ptr<Made> Make() const override { return std::make_unique<Class>(); }
};

IStandardFactory<IVehicle>& CarFactory();
IStandardFactory<IDriver>& PlayerDriverFactory();
IStandardFactory<IDriver>& NetworkDriverFactory();
IStandardFactory<IDriver>& ComputerDriverFactory();

// A whole car with its driver, known to the game server. Only another player's brings its id along.
IVehicle* CreateNewCar(IStandardFactory<IVehicle>& vehicles, IStandardFactory<IDriver>& drivers,
                       std::optional<int> driverId = std::nullopt);
// The driver goes first, then the vehicle. A vehicle without a driver only loses its equipment.
void DestroyVehicle(IVehicle* vehicle);

// The local player's driver, those of the computer, and those of other players.
// for (IDriver* driver : VehicleRegistry()): the visited driver may go meanwhile.
class VehicleRegistry {
public:
    class Iterator {
    public:
        Iterator() { Settle(); }
        IDriver* operator*() const { return driver_; }
        Iterator& operator++() {
            // When the driver has gone, the next one stands in its place.
            auto const& drivers = Drivers();
            if (at_ < drivers.size() && drivers[at_].get() == driver_) ++at_;
            Settle();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return !driver_; }

    private:
        std::vector<std::unique_ptr<IDriver>> const& Drivers() const { return kFactories[factory_]().Live(); }
        void Settle() {
            while (at_ >= Drivers().size() && factory_ + 1 < std::size(kFactories)) ++factory_, at_ = 0;
            driver_ = at_ < Drivers().size() ? Drivers()[at_].get() : nullptr;
        }

        static constexpr std::array kFactories{PlayerDriverFactory, ComputerDriverFactory,
                                               NetworkDriverFactory};
        std::size_t factory_ = 0, at_ = 0;
        IDriver* driver_ = nullptr;
    };
    Iterator begin() const { return {}; }
    std::default_sentinel_t end() const { return {}; }
};

// Null when there is none.
IDriver* FindDriver(int driverId);

// Finds a car by the number that its model carries in the world's cells.
namespace CarRegistry {
std::int16_t FindFreeCarEntryKey();
void Insert(std::int16_t key, CCar& car);
void Remove(std::int16_t key);
CCar* Find(std::int16_t key);
}  // namespace CarRegistry

}  // namespace tarmavox
