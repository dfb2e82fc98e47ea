// Hunts the player along the roads and shoots at him, at his own speed and a little more.
#pragma once

#include <optional>

#include "game/vehicles/strategies/ai_strategy.h"

namespace tarmavox {

class HunterAIStrategyType : public AIStrategyType {
public:
    explicit HunterAIStrategyType(CAIDriver& owner);

    void Think() override;
    void Tick() override;
    int GetTargetSpeed() const override;
    std::optional<GroundPoint> StraightAim() const override;

private:
    bool KeepsToItsArea(Tile prey) const;
    bool HasGivenUp() const;
    RoadPath PlanChase(Tile goal);
    RoadPath PlanDetour();

    int thinkTime_;
    bool atRoadsEnd_ = false;      // the player is near, but off the road
    int failureTime_ = kLongAgo;   // when there was no way to the player
    std::optional<Tile> wayBack_;  // the road that it makes for from open land
};

}  // namespace tarmavox
