/*
 * Keeps a mover's model and its link to a city cell in step. The link exists while inCity_ is set,
 * and linkedTo_ remembers its cell, because position may have moved on before the old link is
 * undone. Changing the model takes the mover out of the city, so Appear has to follow SetModel.
 */
#include "game/citylife/mover.h"

#include "game/engine/models/object_shape.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

bool Mover::SetModel(std::uint32_t id) {
    VRObject const* const original = FindObject(id);
    SetModel(original ? CloneObject(*original) : nullptr);
    return object != nullptr;
}

void Mover::SetModel(ObjectPtr model) {
    Leave();
    model_ = std::move(model);
    object = model_.get();
    if (!object) return;
    SetObjectState(*object, ObjectState::OwnMatrix);
    SetObjectState(*object, ObjectState::Show);
    radius = object->radius;
    top = GetObjectTop(*object);
}

void Mover::FreeModel() {
    SetModel(nullptr);
}

void Mover::Appear(Vector3 const& at) {
    // Without this, a mover that is already in the city would be linked a second time.
    Leave();
    position = at;
    flags |= MoverFlag::kAppeared;
    if (!object) return;
    linkedTo_ = GetTile();
    LinkObjectToCell(linkedTo_, *this);
    inCity_ = true;
}

void Mover::MoveTo(Vector3 const& to) {
    position = to;
    if (!inCity_ || GetTile() == linkedTo_) return;
    UnlinkObjectFromCell(linkedTo_, *this);
    linkedTo_ = GetTile();
    LinkObjectToCell(linkedTo_, *this);
}

void Mover::Leave() {
    if (inCity_) UnlinkObjectFromCell(linkedTo_, *this);
    inCity_ = false;
}

}  // namespace tarmavox
