// A bomber: drives to a building, blows up what stands around it, and is gone.
#pragma once

#include <optional>

#include "game/vehicles/strategies/ai_strategy.h"

namespace tarmavox {

class RogueAIStrategyType : public AIStrategyType {
public:
    explicit RogueAIStrategyType(CAIDriver& owner) : AIStrategyType(owner, kRogueSkills) {}

    void Think() override;
    void Tick() override { FireAtPlayer(); }
    int GetTargetSpeed() const override { return cruiseSpeed_; }
    bool GetTargetTile(Tile& tile) const override;
    // A building, or a road beside it.
    void SetHomeTile(Tile tile) override { home_ = tile; }

private:
    void Strike(Tile place);
    bool FindWayTo(Tile building);

    std::optional<Tile> home_;
    std::optional<Tile> goal_;  // the road from which it reaches the building
};

}  // namespace tarmavox
