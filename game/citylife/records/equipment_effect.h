// What a helicopter's equipment does to everything around it.
#pragma once

#include <functional>

#include "game/engine/scene.h"
#include "game/world/tiles.h"

namespace tarmavox {

using ItemEffect = std::function<void(CellItem&)>;

// Hands over what moves in the 8 (kind 1) or 24 (kind 2) cells of a spiral that begins in the centre. Other
// kinds reach nothing. Left out are helicopters, and whatever belongs to something else.
void ApplyEffectInSpiral(int effectKind, Tile centre, CellItem const* excluded, ItemEffect const& apply);

// Around the current helicopter, and never while the player drives.
void UseEquipmentAround(ItemEffect const& apply);
// Whatever is reached is told to make way.
void UseEquipmentAround(int argument);

}  // namespace tarmavox
