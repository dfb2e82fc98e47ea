/*
 * Stands a model in the cell of its tile for as long as the marker lives. Constructor and
 * destructor both work out the cell from the stored position, which nothing changes in between, so
 * unlinking finds the cell that was linked.
 */
#include "game/world/course/cell_marker.h"

#include "game/engine/models/mesh_cache.h"
#include "game/world/cells.h"

namespace tarmavox {

CellMarker::CellMarker(std::uint32_t meshId, Vector3 const& position, std::int16_t owner,
                       Matrix4 const& orientation)
    : meshId_(meshId) {
    item_.object = GetMesh(meshId);
    item_.flags = 1;
    item_.owner = owner;
    item_.position = position;
    item_.orientation = orientation;
    // Without a mesh the marker only remembers its position; the destructor and SetTexture check
    // the same pointer.
    if (!item_.object) return;
    // It stands within its tile, however high it is: it must not be drawn with the houses beside it.
    item_.radius = Min(item_.object->radius, kTileSize / 2 - 1_fx);
    SetObjectState(*item_.object, ObjectState::Show);
    SetObjectState(*item_.object, ObjectState::OwnMatrix);
    PlaceObject(*item_.object, {.position = position, .orientation = orientation});
    LinkObjectToCell(WorldToTile(position), item_);
}

CellMarker::~CellMarker() {
    if (!item_.object) return;
    // Unlinked before the mesh is released, so that the cell holds no item whose model has been
    // given back.
    UnlinkObjectFromCell(WorldToTile(item_.position), item_);
    ReleaseMesh(meshId_, item_.object);
}

void CellMarker::SetTexture(Texture const& texture) {
    if (item_.object && !item_.object->faces.empty()) SetFaceTexture(item_.object->faces.front(), texture);
}

}  // namespace tarmavox
