/*
 * Keeps one weapon's object in the world: its model, its link in the cell grid and the numbers
 * that the weapon reads and sets. The constructor links the item into a cell, SetPosition moves it
 * between cells and the destructor takes it out, each by the tile of the item's present position.
 * A new direction is only stored; Place turns it into the model's matrix.
 */
#include "game/weapons/world_object.h"

#include <cmath>

#include "game/engine/models/mesh_cache.h"
#include "game/vehicles/upper_floors.h"
#include "game/weapons/world_objects.h"
#include "game/world/cells.h"
#include "game/world/land/surface.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr std::int16_t kWeaponOwner = 666;
constexpr double kWorldSide = 16384;

std::uint32_t ToWord(double value) {
    return static_cast<std::uint32_t>(Fixed::FromDouble(value).Raw());
}

}  // namespace

CTarmavoxObjectInterface::CTarmavoxObjectInterface(int modelType, int id) : modelType_(modelType), id_(id) {
    item_.object = GetMesh(static_cast<std::uint32_t>(modelType));
    item_.flags = 1 | MoverFlag::kUntouchable;
    item_.owner = kWeaponOwner;
    if (item_.object) {
        item_.radius = item_.object->radius;
        SetObjectState(*item_.object, ObjectState::Show);
        SetObjectState(*item_.object, ObjectState::OwnMatrix);
    }
    radius_ = blastRadius_ = item_.radius.ToDouble();
    // Linked even without a mesh, since SetPosition and the destructor unlink in either case.
    LinkObjectToCell(WorldToTile(item_.position), item_);
}

CTarmavoxObjectInterface::~CTarmavoxObjectInterface() {
    // The cell holds a pointer to the item, which must not outlive it.
    UnlinkObjectFromCell(WorldToTile(item_.position), item_);
    if (item_.object) ReleaseMesh(static_cast<std::uint32_t>(modelType_), item_.object);
}

void CTarmavoxObjectInterface::Destroy() {
    // This erases the object itself from the map, so nothing may touch it after the call.
    WorldObjects().Remove(id_);
}

// The world is a ring both ways, with the city in its middle.
void CTarmavoxObjectInterface::SetPosition(double x, double y, double z) {
    // Each axis is shifted by one world width at most: x = 5000 becomes -11384.
    if (x > 4096) x -= kWorldSide;
    if (x < -12288) x += kWorldSide;
    if (z > 12288) z -= kWorldSide;
    if (z < -4096) z += kWorldSide;
    position_ = {x, y, z};
    // Must come before the item's position changes, or the item would be sought in the wrong cell.
    UnlinkObjectFromCell(WorldToTile(item_.position), item_);
    item_.position = {Fixed::FromDouble(x), Fixed::FromDouble(y), Fixed::FromDouble(z)};
    LinkObjectToCell(WorldToTile(item_.position), item_);
}

void CTarmavoxObjectInterface::SendState() {
    ServerEvent event;
    event.kind = EventKind::kObjectState;
    event.data = {static_cast<std::uint32_t>(id_),
                  ToWord(position_.x),
                  ToWord(position_.y),
                  ToWord(position_.z),
                  ToWord(direction_.x),
                  ToWord(direction_.y),
                  ToWord(direction_.z)};
    Above().server->PostEvent(event);
}

void CTarmavoxObjectInterface::SetRadius(double radius) {
    if (radius >= 0) radius_ = radius;
}

void CTarmavoxObjectInterface::SetBlastRadius(double radius) {
    if (radius >= 0) blastRadius_ = radius;
}

void CTarmavoxObjectInterface::FollowGround() {
    auto const [x, y, z] = item_.position;
    Fixed const dx = Fixed::FromDouble(direction_.x), dz = Fixed::FromDouble(direction_.z);
    // The slope is measured from one step behind to one step ahead. Facing (0, 0, 1) on ground
    // that rises 1 per step gives a rise of 2, so (0, 2, 2), and a direction of about (0, 0.71,
    // 0.71).
    double const rise =
        (GetSurfaceHeightAt(x + dx, y, z + dz) - GetSurfaceHeightAt(x - dx, y, z - dz)).ToDouble();
    Vector const along{2 * direction_.x, rise, 2 * direction_.z};
    double const length = std::hypot(along.x, along.y, along.z);
    // An object that faces straight up or down has no length here and keeps its direction.
    if (length > 0) direction_ = {along.x / length, along.y / length, along.z / length};
}

void CTarmavoxObjectInterface::SetVisible(int flag) {
    if (item_.object) SetObjectState(*item_.object, flag ? ObjectState::Show : ObjectState::Hide);
}

void CTarmavoxObjectInterface::Place() {
    if (!item_.object) return;
    item_.orientation = FixedMatrixFromDirection(
        {Fixed::FromDouble(direction_.x), Fixed::FromDouble(direction_.y), Fixed::FromDouble(direction_.z)});
    PlaceObject(*item_.object, {.position = item_.position, .orientation = item_.orientation});
}

}  // namespace tarmavox
