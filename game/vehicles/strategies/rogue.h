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
    // It drives to the nearest road, however far that lies from the tile.
    void SetHomeTile(Tile tile) override { home_ = tile; }

private:
    void Strike();
    bool FindWayHome(Tile home);
    bool FindWayTo(Tile building);
    bool DriveTo(Tile road);

    std::optional<Tile> home_;
    std::optional<Tile> goal_;  // the road from which it reaches the building
    Tile victim_;               // the middle of the block that it blows up
};

}  // namespace tarmavox
