// Races from checkpoint to checkpoint, lap after lap, and keeps pace with the player.
#pragma once

#include <optional>

#include "game/vehicles/strategies/ai_strategy.h"

namespace tarmavox {

class RacerAIStrategyType : public AIStrategyType {
public:
    explicit RacerAIStrategyType(CAIDriver& owner);

    void Think() override;
    void Tick() override;
    int GetTargetSpeed() const override;
    bool GetTargetTile(Tile& tile) const override;
    // It has no reason to turn about, and walls throw it far.
    Fixed Headway() const override { return 20_fx; }

private:
    bool IsOffRoad() const;
    bool LeadsOn(Tile road) const;
    void ChangeLane();

    std::size_t checkpoint_ = 1;  // the first is the start
    Tile lastTile_;
    Tile lastRoad_;                // from which the course can be reached
    std::optional<int> laneTime_;  // none while it waits on the grid
    int speedBonus_;
};

}  // namespace tarmavox
