/*
 * Lends one mesh at a time from the cache to each floating model and draws it where the caller
 * says.
 */
#include "game/dashboard/floating/view_from_origin.h"

#include "game/engine/models/mesh_cache.h"
#include "game/engine/models/object.h"

namespace tarmavox {

bool FloatingModel::Take(std::uint32_t meshId) {
    // Asking for the same model in every picture keeps the one already held.
    if (IsThere() && meshId_ == meshId) return true;
    // Must come before meshId_ changes, since the old mesh is returned under its old number.
    Release();
    item_ = {};
    item_.object = GetMesh(meshId);
    meshId_ = meshId;
    return IsThere();
}

void FloatingModel::Release() {
    if (item_.object) ReleaseMesh(meshId_, item_.object);
    item_.object = nullptr;
}

void FloatingModel::Draw(Vector3 const& position, Matrix4 const& orientation) {
    if (!item_.object) return;
    item_.position = position;
    item_.orientation = orientation;
    PlaceObject(*item_.object, {.position = position, .orientation = orientation});
    SetObjectState(*item_.object, ObjectState::Show);
    SetObjectState(*item_.object, ObjectState::OwnMatrix);
    RenderFrameTextured(&item_);
}

}  // namespace tarmavox
