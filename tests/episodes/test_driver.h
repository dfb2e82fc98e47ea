// Sits in the player's car and does what a scenario asks. Routes and steering are the computer drivers'; it
// knows where everything is and aims perfectly, and that is all that it has over a person.
#pragma once

#include <optional>
#include <vector>

#include "game/career/scenarios/running_scenario.h"
#include "game/vehicles/drivers/ai_driver.h"

namespace tarmavox {

class TestDriver : private CAIDriver {
public:
    // With an event of a fail group it sets out to lose by that.
    explicit TestDriver(int topSpeed, std::optional<ScenarioEvent> mischief = std::nullopt);
    // Does first what was to be done last, wherever it can.
    void BeginAtTheEnd() { beginsAtTheEnd_ = true; }

    // Before every step of the world.
    void TakeWheel();

private:
    class Errand;

    std::optional<Tile> ChooseDestination();
    std::optional<Tile> DestinationOfLastTask();
    std::optional<Tile> DestinationFor(ScenarioEvent const& task);
    std::optional<Tile> NextPickupOrAddress(bool forMoney) const;
    std::optional<GroundPoint> ChoosePrize() const;
    std::optional<Tile> NearestAmmunition() const;
    Tile AvoidForbiddenAreas(Tile destination);
    bool IsForbidden(RoadPath const& route) const;
    bool WouldLoseBy(ScenarioEvent::Trigger trigger, int strategyType = -1) const;

    IVehicle const* ChooseVictim() const;
    bool HasClearShotAt(IVehicle const& victim) const;
    void Attack(IVehicle const& victim);

    int const topSpeed_;
    std::optional<ScenarioEvent> const mischief_;
    std::vector<ScenarioEvent> failures_;  // that it keeps clear of
    Errand* errand_;
    std::optional<Tile> detour_;
    std::optional<GroundPoint> prize_;  // it leaves its lane for that
    bool aimed_ = false, beginsAtTheEnd_ = false;
    int steps_ = 0;
};

}  // namespace tarmavox
