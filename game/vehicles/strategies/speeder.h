// Roams the streets, at peace until the player shoots at it. Couriers take the packages that they drive over.
#pragma once

#include "game/vehicles/strategies/ai_strategy.h"

namespace tarmavox {

enum class SpeederErrand { kNone, kCollectPackages };

class SpeederAIStrategyType : public AIStrategyType {
public:
    explicit SpeederAIStrategyType(CAIDriver& owner, SpeederErrand errand = SpeederErrand::kNone)
        : AIStrategyType(owner, kSpeederSkills), errand_(errand) {}

    void Think() override;
    void Tick() override;
    int GetTargetSpeed() const override;
    void OnAttacked() override { attacked_ = true; }

private:
    // Beside the road, and not in a tunnel.
    bool IsOnOpenGround() const;

    SpeederErrand errand_;
    bool attacked_ = false;
    Tile lastTile_{-1, -1};
};

}  // namespace tarmavox
