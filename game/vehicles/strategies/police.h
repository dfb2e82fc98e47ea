// Patrols the streets until the player speeds near it, then hunts him with its siren on until he is caught or
// gone.
#pragma once

#include "game/vehicles/strategies/hunter.h"
#include "game/vehicles/strategies/speeder.h"

namespace tarmavox {

class CopAIStrategyType : public AIStrategyType {
public:
    explicit CopAIStrategyType(CAIDriver& owner)
        : AIStrategyType(owner, kCopSkills), pursuit_(owner), patrol_(owner) {}

    void Think() override;
    void Tick() override;
    int GetTargetSpeed() const override;
    Fixed Headway() const override;
    void OnAttacked() override;
    void OnDestroyed() override;
    void SetChaseDelta(int tiles) override;
    void SetTargetTile(Tile tile) override;

private:
    int DistanceToPlayer() const;
    void Watch(IVehicle const& player);
    // True when the chase has ended with a catch.
    bool Chase(IVehicle const& player);
    void GiveTicket(IVehicle const& player);
    void SoundSiren() const;

    // They only plan; a patrol car shoots by its own skill.
    HunterAIStrategyType pursuit_;
    SpeederAIStrategyType patrol_;
    bool chasing_ = false;
    int closeSince_ = kLongAgo;
    int chaseSteps_ = 0;
};

// All police cars chase together. Ends it when a game begins or ends.
void ResetPoliceChase();

}  // namespace tarmavox
