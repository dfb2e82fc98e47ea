// Sounds that every player must hear travel as events of the game server.
#pragma once

#include <functional>

#include "game/events/server_event.h"
#include "game/sound/sound_effects.h"

namespace tarmavox::TarmavoxSounds {

// The game server hands down its way to post an event to all players. Until then nobody else hears anything.
void SetServer(std::function<void(ServerEvent const&)> post);

// Heard by all: here in the player's ears, by the others from the place of his car.
void PlayOwnForAll(int number, Vector3 const& car, PlayFlags flags);
void PlayAtForAll(int number, Vector3 const& position, PlayFlags flags, int maker = kHere);
void StopForAll(int number);

// Plays or stops what another player's program has posted. The local player's own events change nothing.
void HandleEvent(ServerEvent const& event, std::uint32_t localPlayer);
// He has left the game, perhaps with his finger on the trigger.
void StopSoundsOf(std::uint32_t player);

}  // namespace tarmavox::TarmavoxSounds
