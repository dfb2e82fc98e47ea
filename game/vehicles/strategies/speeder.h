// Roams the streets, at peace until the player shoots at it. Couriers take the packages that they drive over.
#pragma once

#include "game/vehicles/strategies/ai_strategy.h"

namespace tarmavox {

class SpeederAIStrategyType : public AIStrategyType {
public:
    explicit SpeederAIStrategyType(CAIDriver& owner) : AIStrategyType(owner, kSpeederSkills) {}

    void Think() override;
    void Tick() override;
    int GetTargetSpeed() const override;
    void OnAttacked() override { attacked_ = true; }
    void SetCourierMode(bool on) override { isCourier_ = on; }

private:
    // Beside the road, and not in a tunnel.
    bool IsOnOpenGround() const;

    bool isCourier_ = false;
    bool attacked_ = false;
    Tile lastTile_{-1, -1};
};

}  // namespace tarmavox
