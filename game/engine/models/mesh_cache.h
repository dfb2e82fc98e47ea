// Lends out private copies of models, so that one model can stand in many places at once. Copies that were
// given back are lent again; what a rare crowd of one model has needed is freed when it has gone.
#pragma once

#include <cstdint>

#include "game/engine/models/object.h"

namespace tarmavox {

// Null when no model with that id exists, or when there are too many objects. Whoever borrows a copy takes it
// out of the world before giving it back; it comes back as it was left, so place and show it after borrowing.
VRObject* GetMesh(std::uint32_t id);
void ReleaseMesh(std::uint32_t id, VRObject* mesh);
// At the end of the program, when nothing is drawn any more.
void FreeAllMeshes();

}  // namespace tarmavox
