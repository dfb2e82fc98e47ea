#include "game/vehicles/strategies/police.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/formats/tile_codes.h"
#include "game/sound/sound_numbers.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/ai_driver.h"
#include "game/world/city_grids.h"
#include "texts/game/banners.h"
#include "texts/game/drive.h"

namespace tarmavox {
namespace {

constexpr int kCatchMs = 4'000;
constexpr int kPeaceMs = 15'000;  // after a ticket
constexpr int kFine = 250;

bool PoliceChaseActive = false;
int LastPoliceChaseEnd = kLongAgo;

// Not on a street below a highway.
bool IsOnFastRoad(IVehicle const& car) {
    int const code = CodeAt(car.GetTile());
    return IsHighwayDeck(code) ? LevelOf(car) == StartLevel::kHighway : IsHighway(code);
}

void Tell(int textId, int style) {
    Above().dashboard->ShowMessageById(style, textId);
}

bool IsInPeace() {
    return WorldTimeMs() - LastPoliceChaseEnd <= kPeaceMs;
}

}  // namespace

void ResetPoliceChase() {
    PoliceChaseActive = false;
    StopSound(Sound::kSiren);
}

void CopAIStrategyType::SetChaseDelta(int tiles) {
    AIStrategyType::SetChaseDelta(tiles);
    pursuit_.SetChaseDelta(tiles);
    patrol_.SetChaseDelta(tiles);
}

void CopAIStrategyType::SetTargetTile(Tile tile) {
    AIStrategyType::SetTargetTile(tile);
    pursuit_.SetTargetTile(tile);
    patrol_.SetTargetTile(tile);
}

int CopAIStrategyType::DistanceToPlayer() const {
    IVehicle const* const player = LivingPlayerVehicle();
    return player ? DistanceInTiles(CarTile(), player->GetTile()) : kCitySide;
}

int CopAIStrategyType::GetTargetSpeed() const {
    IVehicle const* const player = LivingPlayerVehicle();
    if (!chasing_ || !player) return IsOnFastRoad(Car()) ? 80 : 50;
    int const following = player->speed + Skill().followSpeed;
    return DistanceToPlayer() < 2 ? following : std::max(following, 80);
}

// Beside the player it drives to and fro on the spot until he has his ticket. Beyond its leash it writes
// none, and would stay for good in a house that holds it.
Fixed CopAIStrategyType::Headway() const {
    bool const mayBeHeld = HasStrayed() && !IsOnRoad(CarTile());
    return chasing_ && !mayBeHeld && DistanceToPlayer() < 2 ? Fixed() : AIStrategyType::Headway();
}

void CopAIStrategyType::OnAttacked() {
    if (IsInPeace()) return;
    chasing_ = PoliceChaseActive = true;
    DebugPrintf("Don't shoot the police, dickweed");
}

// Another police car takes the siren up again, if there is one.
void CopAIStrategyType::OnDestroyed() {
    AIStrategyType::OnDestroyed();
    chasing_ = false;
    StopSound(Sound::kSiren);
}

void CopAIStrategyType::Tick() {
    // At the end of its leash it gives up and joins in again at every step, which is no news to the player.
    bool const wasChasing = chasing_;
    if (HasStrayed()) {
        chasing_ = false;
        owner_.SetRoute(RouteTo(targetTile_));
    }
    chasing_ = chasing_ && PoliceChaseActive;
    IVehicle const* const player = LivingPlayerVehicle();
    if (!player) {
        chasing_ = false;
    } else if (chasing_) {
        if (Chase(*player)) return;
    } else {
        Watch(*player);
        if (chasing_ && !wasChasing) Tell(text::kPoliceChase, kRedMessage);
    }
    SoundSiren();
}

void CopAIStrategyType::Watch(IVehicle const& player) {
    if (DistanceToPlayer() > 5 || !IsOnMap(player.GetTile()) || IsInPeace()) return;
    int const limit = IsOnFastRoad(player) ? secondSpeed_ : cruiseSpeed_;
    if (!PoliceChaseActive && player.speed <= limit) return;
    chasing_ = PoliceChaseActive = true;
}

bool CopAIStrategyType::Chase(IVehicle const& player) {
    constexpr int kStepsBetweenPlans = 25;
    if (++chaseSteps_ >= kStepsBetweenPlans) {
        chaseSteps_ = 0;
        Think();
    }
    FireAtPlayer();

    int const distance = DistanceToPlayer();
    if (distance >= 2) {
        closeSince_ = kLongAgo;
        if (distance > 10) {
            Tell(text::kEvadedPursuer, kGreenMessage);
            chasing_ = false;
        }
        return false;
    }
    if (closeSince_ == kLongAgo) closeSince_ = WorldTimeMs();
    if (WorldTimeMs() - closeSince_ <= kCatchMs) return false;
    GiveTicket(player);
    return true;
}

void CopAIStrategyType::GiveTicket(IVehicle const& player) {
    if (!IsInPeace() && IsInTunnel(player.surface) == IsInTunnel(Car().surface)) {
        Tell(text::kTicket, kRedMessage);
        Tell(text::kTicketBanner, kBannerMessage);
        LastPoliceChaseEnd = WorldTimeMs();
        Above().server->ReportScenarioEvent(ScenarioReport::Cash(-kFine));
    }
    chasing_ = PoliceChaseActive = false;
    closeSince_ = kLongAgo;
    StopSound(Sound::kSiren);
    PlaySoundAt(Sound::kSirenEnds, Car().Position(), PlayFlags::kRestart);
}

// From the police car nearest to the player.
void CopAIStrategyType::SoundSiren() const {
    KeepSound(Sound::kSiren, PoliceChaseActive);
    if (PoliceChaseActive) QueueSoundPosition(Sound::kSiren, Car().Position());
}

// Close behind the player it tries to cut him off on the road that he turns to.
void CopAIStrategyType::Think() {
    if (!chasing_) return patrol_.Think();
    IVehicle const* const player = LivingPlayerVehicle();
    if (player && closeSince_ != kLongAgo && !HasStrayed() && IsOnMap(player->GetTile())) {
        if (auto const road = SnapToRoadTile(player->GetTile(), WrapTenths(player->heading) / 900))
            owner_.SetRoute(RouteTo(*road));
    }
    pursuit_.Think();
}

}  // namespace tarmavox
