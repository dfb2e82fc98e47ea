// What weapons do in all players' worlds: their objects, explosions and smoke.
#include "game/net/game_server.h"
#include "game/sound/sound_effects.h"
#include "game/weapons/world_objects.h"

namespace tarmavox {
namespace {

Fixed FixedIn(ServerEvent const& event, int word) {
    return Fixed::FromRaw(static_cast<std::int32_t>(event.data[word]));
}
Vector3 VectorIn(ServerEvent const& event, int word) {
    return {FixedIn(event, word), FixedIn(event, word + 1), FixedIn(event, word + 2)};
}
int NumberIn(ServerEvent const& event, int word) {
    return static_cast<int>(event.data[word]);
}

void MoveObject(CTarmavoxObjectInterface& object, Vector3 const& position, Vector3 const& direction) {
    object.SetDirection(direction.x.ToDouble(), direction.y.ToDouble(), direction.z.ToDouble());
    object.SetPosition(position.x.ToDouble(), position.y.ToDouble(), position.z.ToDouble());
}

}  // namespace

void CGameServer::RegisterWeaponEvents() {
    RegisterHandler(EventKind::kSmokePuff, [](ServerEvent const& event) {
        Above().cityLife->SpawnSmokePuff(NumberIn(event, 4), VectorIn(event, 1));
    });
    RegisterHandler(EventKind::kExplosion, [](ServerEvent const& event) {
        Above().cityLife->SpawnExplosion(VectorIn(event, 1), NumberIn(event, 4), NumberIn(event, 5));
        if (int const sound = NumberIn(event, 6)) PlaySoundAt(sound, VectorIn(event, 1));
    });
    // Whoever has made an object also moves it.
    RegisterHandler(EventKind::kObjectCreated, [this](ServerEvent const& event) {
        if (!IsOwn(event)) WorldObjects().Add(NumberIn(event, 1), NumberIn(event, 2));
    });
    RegisterHandler(EventKind::kObjectState, [this](ServerEvent const& event) {
        CTarmavoxObjectInterface* const object = WorldObjects().Find(NumberIn(event, 0));
        if (object && !IsOwn(event)) MoveObject(*object, VectorIn(event, 1), VectorIn(event, 4));
    });
    RegisterHandler(EventKind::kObjectRemoved,
                    [](ServerEvent const& event) { WorldObjects().Remove(NumberIn(event, 0)); });
}

}  // namespace tarmavox
