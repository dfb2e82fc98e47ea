// Lends out private copies of models, so that one model can stand in many places at once. Copies that were
// given back are lent again; none is freed while the game runs.
#pragma once

#include <cstdint>

#include "game/engine/models/object.h"

namespace tarmavox {

// Null when no model with that id exists. Whoever borrows a copy takes it out of the world before giving it
// back; it comes back as it was left, so place and show it after borrowing.
VRObject* GetMesh(std::uint32_t id);
void ReleaseMesh(std::uint32_t id, VRObject* mesh);
// At the end of the program, when nothing is drawn any more.
void FreeAllMeshes();

}  // namespace tarmavox
