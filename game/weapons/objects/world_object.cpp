/*
 * Gives a weapon's object its model and keeps it linked to the cell of the tile that it stands on.
 * PlainObject holds the position and direction as doubles, item_ holds the Fixed version that the
 * world uses, and the setters here update both. The cell is found from item_.position, so that
 * position must not change behind the back of SetPosition. The tilt with the ground is worked out
 * when the direction is set, from the position at that moment.
 */
#include "game/weapons/objects/world_object.h"

#include "game/engine/models/mesh_cache.h"
#include "game/engine/models/object_shape.h"
#include "game/vehicles/upper_floors.h"
#include "game/weapons/objects/boundary.h"
#include "game/weapons/objects/weapon_events.h"
#include "game/weapons/objects/world_objects.h"
#include "game/world/cells.h"
#include "game/world/land/solid.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr std::int16_t kWeaponOwner = 666;
constexpr double kWorldSide = 16384;

// How much the ground ahead of a point lies above that behind it.
Fixed RiseAlong(Vector3 const& point, Fixed dx, Fixed dz) {
    // One point lies a full way ahead and one a full way behind, so with a direction of length 1
    // the rise is spread over 2 units.
    Vector3 const way{dx, Fixed(), dz};
    return OpenSpaceAt(point + way).floor - OpenSpaceAt(point - way).floor;
}

// A direction has no roll. Without one, half of a puddle on a ramp that winds would lie inside the road.
void LeanWithGround(CellItem& item) {
    constexpr Fixed kFlat = 1_fx, kSteepest = 2_fx;
    if (!item.object || GetObjectTop(*item.object) > kFlat) return;
    // Something more than 1 above the floor is in the air and doesn't lie on the ground.
    if (item.position.y > OpenSpaceAt(item.position).floor + kFlat) return;
    // Column 0 is the model's sideways axis, since the roll has to follow the slope from side to
    // side.
    Fixed const rise = RiseAlong(item.position, item.orientation.m[0][0], item.orientation.m[2][0]);
    if (rise == Fixed() || Abs(rise) > kSteepest) return;  // level, or at an edge
    Matrix4 roll = Matrix4::Identity();
    // The 2 is the distance between the two points measured. A rise of 1 under a level model gives
    // a roll of about 27 degrees. A model that pitches has a smaller m[1][1] and rolls less.
    MatrixRotateZ(-FixedAtan2(rise * item.orientation.m[1][1], 2_fx), roll);
    item.orientation = MatrixMultiply(item.orientation, roll);
}

}  // namespace

CTarmavoxObjectInterface::CTarmavoxObjectInterface(int modelType, int id) : modelType_(modelType), id_(id) {
    item_.object = GetMesh(static_cast<std::uint32_t>(modelType));
    item_.flags = MoverFlag::kDrawable | MoverFlag::kUntouchable;
    item_.owner = kWeaponOwner;
    // Without a mesh the object still exists and can be moved, but it gets no radius here and
    // SetVisible never links it to a cell.
    if (!item_.object) return;
    item_.radius = item_.object->radius;
    SetRadius(item_.radius.ToDouble());
    SetBlastRadius(item_.radius.ToDouble());
    SetObjectState(*item_.object, ObjectState::Show);
    SetObjectState(*item_.object, ObjectState::OwnMatrix);
    SetVisible(1);
}

CTarmavoxObjectInterface::~CTarmavoxObjectInterface() {
    // Leaves its cell before the mesh is released, so that no cell still shows a model that has
    // gone.
    SetVisible(0);
    if (item_.object) ReleaseMesh(static_cast<std::uint32_t>(modelType_), item_.object);
}

void CTarmavoxObjectInterface::Destroy() {
    // This erases the map entry that contains the object itself, so nothing may use the object
    // afterwards. One with the default id of -1 isn't in the map and stays. No event is posted.
    WorldObjects().Remove(id_);
}

// The world is a ring both ways, with the city in its middle.
void CTarmavoxObjectInterface::SetPosition(double x, double y, double z) {
    // Keeps x between -12,288 and 4,096 and z between -4,096 and 12,288, each 16,384 wide: an x of
    // 5,000 becomes -11,384. At most one lap is taken off per call. A NaN passes these comparisons
    // and becomes 0 below.
    if (x > 4096) x -= kWorldSide;
    if (x < -12288) x += kWorldSide;
    if (z > 12288) z -= kWorldSide;
    if (z < -4096) z += kWorldSide;
    PlainObject::SetPosition(Tamed(x), Tamed(y), Tamed(z));

    // Has to be read before the position changes, because the object must be unlinked from the
    // cell that it was linked to.
    Tile const from = WorldToTile(item_.position);
    item_.position = ToFixed({x, y, z});
    Tile const to = WorldToTile(item_.position);
    if (!inCell_ || from == to) return;
    UnlinkObjectFromCell(from, item_);
    LinkObjectToCell(to, item_);
}

void CTarmavoxObjectInterface::SetDirection(double x, double y, double z) {
    PlainObject::SetDirection(Tamed(x), Tamed(y), Tamed(z));
    Place();
}

void CTarmavoxObjectInterface::Place() {
    // A direction of another length would stretch the model.
    Vector3 facing = ToFixed(DirectionOf(*this));
    // A direction without length says nothing about facing, so the model keeps its last
    // orientation.
    if (FixedNormalize(facing) == Fixed()) return;
    item_.orientation = FixedMatrixFromDirection(facing);
    LeanWithGround(item_);
}

void CTarmavoxObjectInterface::SendState() {
    Above().server->PostEvent(ObjectStateEvent{id_, item_.position, ToFixed(DirectionOf(*this))}.ToEvent());
}

void CTarmavoxObjectInterface::FollowGround() {
    RealVector const direction = DirectionOf(*this);
    Fixed const rise = RiseAlong(item_.position, ToFixed(direction.x), ToFixed(direction.z));
    // The level part is doubled because the rise is measured over two lengths. Direction (1, 0, 0)
    // with a rise of 1 gives (2, 1, 0), which is shortened to about (0.89, 0.45, 0). A vertical
    // direction leaves no length at all and is kept as it was.
    RealVector const along{2 * direction.x, rise.ToDouble(), 2 * direction.z};
    if (along.Length() > 0) SetDirectionOf(*this, along * (1 / along.Length()));
}

void CTarmavoxObjectInterface::SetVisible(int flag) {
    bool const shown = flag && item_.object;
    // Linking twice, or unlinking what isn't linked, is prevented here.
    if (shown == inCell_) return;
    inCell_ = shown;
    if (!shown) return UnlinkObjectFromCell(WorldToTile(item_.position), item_);
    item_.flags |= MoverFlag::kAppeared;
    LinkObjectToCell(WorldToTile(item_.position), item_);
}

}  // namespace tarmavox
