// What follows when a car is destroyed: the player's score, and who gets to hear of it.
#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/base/random.h"
#include "game/net/game_server.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/parts/damage_events.h"
#include "texts/game/banners.h"

namespace tarmavox {
namespace {

// The taunts need consecutive text ids: a remainder from 0 to 7 is added to kFirstTaunt.
constexpr int kTaunts = 8;

// The score is kept in the driver's auxiliary value, so without a player driver nothing is
// counted.
void CountKills(int change) {
    if (CPlayerDriver* const driver = PlayerDriver()) driver->SetAuxValue(driver->GetAuxValue() + change);
}

}  // namespace

void CGameServer::RegisterKillEvents() {
    RegisterHandler(EventKind::kKill, [this](ServerEvent const& event) {
        auto const report = KillReport::From(event);
        if (!report) return;
        auto const [kind, victim, killer] = *report;
        IDriver* const dead = kind == KillKind::kByOther ? FindPlayer(victim) : nullptr;
        // Only a kill by another can be refused this way. A victim who isn't found here doesn't
        // stop the report.
        if (dead && !dead->MayDie()) return;
        int const self = LocalPlayerId();
        // Tells a record that this program posted from one that another program passed on.
        bool const sentHere = event.sender == static_cast<std::uint32_t>(self);
        SendPlayerStateSoon();
        switch (kind) {
            case KillKind::kByOther:
                DebugPrintf("%x killed %x", killer, victim);
                // Destroying oneself earns neither the point nor the bounty, and the bounty is
                // paid in network games only.
                if (killer == self && victim != self) {
                    if (GameRandom().Next() < 3276)
                        Above().dashboard->ShowMessageById(kBannerMessage,
                                                           text::kFirstTaunt + GameRandom().Next() % kTaunts);
                    CountKills(1);
                    if (!IsSinglePlayerGame()) Above().career->AddCash(bounty_);
                }
                // A guest whose car was destroyed tells so himself.
                if (role_ == NetworkRole::kHost ||
                    (role_ == NetworkRole::kGuest && (victim != self || sentHere)))
                    Above().dashboard->ShowKillMessage(killer, victim);
                break;
            case KillKind::kOwnHit:
                DebugPrintf("%x died", victim);
                break;
            case KillKind::kSelfDestruction:
                DebugPrintf("%x commited suicide", victim);
                // The point is taken off only for the record posted here, so the same report
                // arriving from another program doesn't cost a second one.
                if (victim == self && sentHere) CountKills(-1);
                break;
        }
    });
}

}  // namespace tarmavox
