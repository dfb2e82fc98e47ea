// Where vehicles and drivers come from, where they go, and how to find all that are in play.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/vehicles/driver.h"

namespace tarmavox {

class CCar;
class IVehicle;

// Makes objects of one kind and keeps them until they are given back.
template <typename Made>
class IStandardFactory {
public:
    explicit IStandardFactory(std::function<std::unique_ptr<Made>()> make) : make_(std::move(make)) {}

    Made* Create() { return made_.emplace_back(make_()).get(); }
    void Destroy(Made* object) {
        std::erase_if(made_, [object](auto const& made) { return made.get() == object; });
    }
    // In the order in which they were made.
    std::vector<std::unique_ptr<Made>> const& Live() const { return made_; }

private:
    std::function<std::unique_ptr<Made>()> make_;
    std::vector<std::unique_ptr<Made>> made_;
};

IStandardFactory<IVehicle>& CarFactory();
IStandardFactory<IDriver>& PlayerDriverFactory();
IStandardFactory<IDriver>& NetworkDriverFactory();
// Made by whoever makes the computer drivers.
IStandardFactory<IDriver>& ComputerDriverFactory();
void SetComputerDriverMaker(std::function<std::unique_ptr<IDriver>()> make);

// A whole car with its driver, known to the game server.
IVehicle* CreateNewCar(IStandardFactory<IVehicle>& vehicles, IStandardFactory<IDriver>& drivers);
// The driver goes first, then the vehicle. A vehicle without a driver only loses its equipment.
void DestroyVehicle(IVehicle* vehicle);

// The local player's driver and those of the computer; not those of other players, whom the server keeps.
// A copy: drivers may go while the list is walked.
std::vector<IDriver*> VehicleRegistry();

// Finds a car by the number that its model carries in the world's cells.
namespace CarRegistry {
std::int16_t FindFreeCarEntryKey();
void Insert(std::int16_t key, CCar& car);
void Remove(std::int16_t key);
CCar* Find(std::int16_t key);
}  // namespace CarRegistry

}  // namespace tarmavox
