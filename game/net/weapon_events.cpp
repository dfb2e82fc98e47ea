// What weapons do in all players' worlds: their objects, explosions, smoke and tracers, and the packs on the
// roads.
#include "game/weapons/objects/weapon_events.h"

#include "game/base/debug.h"
#include "game/citylife/effects/wreck_event.h"
#include "game/citylife/fire/fire.h"
#include "game/citylife/fire/ruins.h"
#include "game/formats/tile_codes.h"
#include "game/net/game_server.h"
#include "game/net/session/guest_session.h"
#include "game/sound/sound_effects.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/demolition.h"
#include "game/weapons/host/weapon_host.h"
#include "game/weapons/objects/world_objects.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

struct CDemolisionEventHandler {
    CGameServer const& server;

    void operator()(ServerEvent const& event) const {
        auto const demolition = DemolitionEvent::From(event);
        if (!demolition) return;
        Tile const tile = demolition->tile;
        bool const isSeen = !server.Guest() || !server.Guest()->IsJoining();
        if (isSeen && IsBuilding(CodeAt(tile))) return DemolishBuildingAt(tile);
        // What fell before a guest came lies there when he does. Trees and power lines never sink.
        if (IsBuilding(CodeAt(tile)) || IsFlammableTile(tile)) Ruin(tile);
    }
};

// Shows the other players' tracers. Its two other kinds only mark hit records, and nobody posts them.
struct CTarmavoxWorldInterface {
    CGameServer& server;

    void operator()(ServerEvent const& event) const {
        if (event.kind == EventKind::kDynamicObjectDamaged)
            DebugPrintf("Dynamic Object damaged");
        else if (event.kind == EventKind::kStaticObjectDamaged)
            DebugPrintf("Static Object damaged");
        else if (auto const flash = FlashEvent::From(event); flash && !server.IsOwn(event))
            WeaponHost().Flashes().Show(*flash);
    }
};

void RegisterWeaponEventKinds(CGameServer& server) {
    for (EventKind const kind :
         {EventKind::kDynamicObjectDamaged, EventKind::kStaticObjectDamaged, EventKind::kWeaponFlash})
        server.RegisterHandler(kind, CTarmavoxWorldInterface{server});
}

}  // namespace

void CGameServer::RegisterWeaponEvents() {
    RegisterHandler(EventKind::kSmokePuff, [](ServerEvent const& event) {
        if (auto const smoke = SmokeEvent::From(event))
            Above().cityLife->SpawnSmokePuff(smoke->puffKind, smoke->position);
    });
    RegisterHandler(EventKind::kExplosion, [](ServerEvent const& event) {
        auto const explosion = ExplosionEvent::From(event);
        if (!explosion) return;
        Above().cityLife->SpawnExplosion(explosion->position, explosion->sizeA, explosion->sizeB);
        PlaySoundAt(explosion->sound, explosion->position);
    });

    RegisterHandler(EventKind::kObjectCreated, [this](ServerEvent const& event) {
        // Who has left can't be thrown out again: his last words create nothing.
        auto const created = ObjectCreatedEvent::From(event);
        int const player = static_cast<int>(event.origin);
        if (created && !IsOwn(event) && FindVehicle(player) &&
            !WorldObjects().RegisterWorldObject(*created) && session_)
            session_->ThrowOut(player);
    });
    RegisterHandler(EventKind::kObjectState, [](ServerEvent const& event) {
        if (auto const state = ObjectStateEvent::From(event)) WorldObjects().Follow(*state);
    });
    RegisterHandler(EventKind::kObjectRemoved, [](ServerEvent const& event) {
        if (auto const removed = ObjectRemovedEvent::From(event)) WorldObjects().Follow(*removed);
    });

    RegisterHandler(EventKind::kDemolition, CDemolisionEventHandler{*this});
    RegisterHandler(EventKind::kFire, [](ServerEvent const& event) {
        if (auto const fire = FireEvent::From(event)) IgniteBuilding(fire->tile, -1);
    });
    RegisterHandler(EventKind::kWreckAtRest, [this](ServerEvent const& event) {
        if (auto const wreck = WreckEvent::From(event); wreck && !IsOwn(event)) PutWreck(*wreck);
    });
    RegisterWeaponEventKinds(*this);

    for (EventKind const kind : {EventKind::kAmmoPackPlaced, EventKind::kAmmoPackClaim,
                                 EventKind::kAmmoPackCollected, EventKind::kAmmoPackRemoved}) {
        RegisterHandler(kind, [this](ServerEvent const& event) {
            // All that reaches a guest was sent by the host, who posted only some of it.
            bool const byHost = Role() == NetworkRole::kGuest && event.origin == event.sender;
            Ammo().HandleEvent(event, IsOwn(event) ? Poster::kThisProgram
                                      : byHost     ? Poster::kHost
                                                   : Poster::kGuest);
        });
    }
}

}  // namespace tarmavox
