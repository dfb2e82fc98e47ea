/*
 * Builds a car's visible parts from a table of bodies, moves them with the car and throws them
 * about when it is wrecked. Create picks the meshes; after that the body's position and
 * orientation lead, and UpdatePlacement derives the places of wheels, shadow and shield from them.
 * Link and Unlink keep the parts together in one cell. Changes to the player's own model are also
 * announced to the other players, through events or the player state.
 */
#include "game/vehicles/car/car_model.h"

#include <algorithm>

#include "game/base/angle.h"
#include "game/base/random.h"
#include "game/engine/models/mesh_cache.h"
#include "game/sound/sound_numbers.h"
#include "game/vehicles/car/car_look.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/parts/car_tables.h"
#include "game/vehicles/physics/car_space.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

struct BodyModelRecord {
    int modelId;
    int frontWheel, rearWheel, shadow, shield;  // meshes
    int dashboardClass;
    int wreck;  // the shell that flies off
};
constexpr BodyModelRecord BodyModelRegistry[] = {
    {418, 408, 409, 491, 498, 5, 485}, {419, 410, 411, 488, 495, 1, 483}, {420, 412, 413, 489, 496, 2, 484},
    {421, 414, 415, 492, 499, 4, 482}, {422, 416, 417, 490, 497, 3, 486}, {423, 408, 409, 494, 496, 2, 500},
    {476, 414, 415, 493, 499, 4, 487},
};

// Gives null for a model that is no body; Create then refuses it, and ThrowWreckDebris falls back
// on the first record's shell.
BodyModelRecord const* FindBody(int modelId) {
    auto const found = std::find_if(std::begin(BodyModelRegistry), std::end(BodyModelRegistry),
                                    [&](BodyModelRecord const& body) { return body.modelId == modelId; });
    return found == std::end(BodyModelRegistry) ? nullptr : found;
}

// The wheels lie flat below the car.
constexpr Matrix4 kFoldedWheel{{{Fixed(), -1_fx, Fixed(), Fixed()},
                                {1_fx, Fixed(), Fixed(), Fixed()},
                                {Fixed(), Fixed(), 1_fx, Fixed()},
                                {Fixed(), Fixed(), Fixed(), 1_fx}}};

constexpr Fixed kWheelRadius = 5_fx;
constexpr int kExplosionSize = 64;
constexpr int kLooseWheel = 408;

// The model whose dashboard is loaded. Create loads the dashboard anew when this model changes its
// body, and the destructor clears the pointer.
CCarModel* playerModel = nullptr;

Vector3 Axis(Matrix4 const& m, int column) {
    return {m.m[0][column], m.m[1][column], m.m[2][column]};
}
// The life that has ended decides, so that all players see the same wreck.
ClassicRandom DiceOf(IDriver const* driver) {
    constexpr std::uint32_t kSpread = 2'654'435'761;  // alike seeds would give alike wrecks
    if (!driver) return ClassicRandom();
    auto const id = static_cast<std::uint32_t>(driver->driverId);
    // Driver 3 in life 2 gives 3 * 65536 + 2 = 196610 before the spreading. Only the low 16 bits
    // of the life count, so that they don't run into the driver's id.
    return ClassicRandom((id << 16 | (driver->lifeclock & 0xFFFF)) * kSpread);
}

}  // namespace

CCarModel::CCarModel() {
    for (CellItem& part : parts_) part.flags = MoverFlag::kUntouchable;
    // Must follow the loop, which marks the body untouchable like the other parts.
    Body().flags = MoverFlag::kCar;
    Body().owner = CarRegistry::FindFreeCarEntryKey();
    Create(418);
}

CCarModel::~CCarModel() {
    Unlink();
    if (playerModel == this) playerModel = nullptr;
    // The faces of the mesh may still point to the texture inside skin_, which dies with this
    // model, so they get their old texture back before the mesh is released.
    if (Body().object) skin_.RestoreBodyTexture(*Body().object);
    for (int part = 0; part < kPartCount; ++part) SetMesh(part, 0);
}

void CCarModel::SetMesh(int part, int meshId) {
    CellItem& item = parts_[part];
    // The release needs the old mesh number, so meshIds_ is overwritten last. Number 0 leaves the
    // part without a mesh.
    if (item.object) ReleaseMesh(meshIds_[part], item.object);
    item.object = meshId ? GetMesh(meshId) : nullptr;
    meshIds_[part] = meshId;
}

bool CCarModel::IsPlayerModel() const {
    // A model without an owner is never the player's, even while there is no player vehicle.
    return owner_ && owner_ == PlayerVehicle();
}

bool CCarModel::Create(int modelId) {
    if (IsPlayerModel())
        Above().server->PostEvent(BodyReport{owner_->GetDriver()->driverId, modelId}.ToEvent());
    SetShieldShown(false);
    SetWheelsFolded(false);
    SetShadowShown(true);
    // A locked model reports success and keeps its body, but shield, wheels and shadow have been
    // reset by now.
    if (locked_) return true;
    BodyModelRecord const* const body = FindBody(modelId);
    if (!body) return false;

    bool const wasLinked = linked_;
    Unlink();
    // The skin comes off while the old mesh is still held. Create doesn't paint the new body; that
    // takes another SetSkin.
    if (Body().object) skin_.RestoreBodyTexture(*Body().object);
    modelId_ = modelId;
    dashboardClass_ = body->dashboardClass;
    // Loads the dashboard of the class set just above, so it can't come earlier.
    if (playerModel == this) MakePlayerModel();
    // In the order of the enum Part. Body 419 gives 419, 410, 410, 411, 411, 488, 495.
    int const meshes[kPartCount] = {modelId,         body->frontWheel, body->frontWheel, body->rearWheel,
                                    body->rearWheel, body->shadow,     body->shield};
    for (int part = 0; part < kPartCount; ++part) SetMesh(part, meshes[part]);

    // Half the car's length stands in for the radius of a body without a mesh.
    Body().radius =
        Body().object ? Body().object->radius : ModelDimensions()[DimensionIndexOf(modelId)].length / 2;
    for (int wheel = kFirstWheel; wheel < kShadow; ++wheel) parts_[wheel].radius = kWheelRadius;
    parts_[kShadow].radius = Body().radius * 0.75_fx;
    parts_[kShield].radius = Body().radius;
    // Visibility belongs to the mesh objects, so the new ones have to be told, the shield
    // included.
    SetBodyHidden(false);
    if (wasLinked) Link();
    return true;
}

void CCarModel::MakePlayerModel() {
    playerModel = this;
    Above().dashboard->LoadDash(dashboardClass_);
}

void CCarModel::UpdatePlacement() {
    ModelDimension const& size = ModelDimensions()[DimensionIndexOf(modelId_)];
    Vector3 const place = Position();
    // The columns of the orientation are the car's own axes in the world: sideways, up and
    // forward.
    Vector3 const x = Axis(Orientation(), 0), y = Axis(Orientation(), 1), z = Axis(Orientation(), 2);
    Vector3 const front = place + y * size.frontWheelHeight + z * size.frontAxle;
    Vector3 const rear = place + y * size.rearWheelHeight - z * size.rearAxle;
    parts_[kFrontWheels].position = front + x * size.frontHalfTrack;
    parts_[kFrontWheels + 1].position = front - x * size.frontHalfTrack;
    parts_[kRearWheels].position = rear + x * size.rearHalfTrack;
    parts_[kRearWheels + 1].position = rear - x * size.rearHalfTrack;

    // An angle of 3590 with a spin of 3 goes to 3620 and wraps to 20. A negative spin can leave a
    // negative angle, down to -3599. Folded wheels keep the angle they had.
    if (!wheelsFolded_) wheelAngle_ = (wheelAngle_ + 10 * wheelSpin_) % 3600;
    Matrix4 const steered = ComputeWheelMatrix(steering_ / 2), straight = ComputeWheelMatrix(0);
    for (int i : {0, 1}) {
        parts_[kFrontWheels + i].orientation = steered;
        parts_[kRearWheels + i].orientation = straight;
    }

    // The shadow stays on the floor below the body, however high the car flies.
    parts_[kShadow].position = {place.x, SpaceForCar(place).floor, place.z};
    parts_[kShield].position = place;
    parts_[kShadow].orientation = parts_[kShield].orientation = Orientation();
}

Matrix4 CCarModel::ComputeWheelMatrix(int steering) const {
    if (wheelsFolded_) return kFoldedWheel;
    Matrix4 wheel = Matrix4::Identity();
    MatrixRotateX(Fixed::FromInt(-wheelAngle_), wheel);
    if (steering != 0) MatrixRotateY(Fixed::FromInt(-steering), wheel);
    // Rolling and steering are set up in the car's own frame; this product carries them into the
    // world.
    return MatrixMultiply(Orientation(), wheel);
}

void CCarModel::Link() {
    if (linked_) Unlink();
    linked_ = true;
    // The cell is remembered because the body may move on before Unlink, which must search the
    // cell where the parts were put.
    cell_ = WorldToTile(Position());
    // Each goes to the front: the body comes first, its wheels follow.
    for (int part = kPartCount - 1; part >= 0; --part) LinkObjectToCell(cell_, parts_[part]);
}

void CCarModel::Unlink() {
    if (!linked_) return;
    linked_ = false;
    for (CellItem& part : parts_) UnlinkObjectFromCell(cell_, part);
}

void CCarModel::SetBodyHidden(bool hidden) {
    // Stops short of the shield, which follows shieldShown_ whether the body is hidden or not.
    for (int part = kBody; part < kShield; ++part)
        if (parts_[part].object)
            SetObjectState(*parts_[part].object, hidden ? ObjectState::Hide : ObjectState::Show);
    SetShieldShown(shieldShown_);
}

void CCarModel::SetShadowShown(bool shown) {
    if (VRObject* const shadow = parts_[kShadow].object)
        SetObjectState(*shadow, shown ? ObjectState::Show : ObjectState::Hide);
}

void CCarModel::SetShieldShown(bool shown) {
    // Other players are told only of a change, but the object is set on each call, since it may be
    // a new mesh.
    if (shown != shieldShown_ && IsPlayerModel()) SendPlayerStateSoon();
    shieldShown_ = shown;
    if (VRObject* const shield = parts_[kShield].object)
        SetObjectState(*shield, shown ? ObjectState::Show : ObjectState::Hide);
}

void CCarModel::SetWheelsFolded(bool folded) {
    wheelsFolded_ = folded;
    if (IsPlayerModel()) SendPlayerStateSoon();
}

// Draws from the dice in a fixed order, so that each player's machine gets the same pieces. An
// added, dropped or moved draw changes all that follow it.
void CCarModel::ThrowWreckDebris() {
    Vector3 const place = Position();
    ClassicRandom dice = DiceOf(owner_ ? owner_->GetDriver() : nullptr);
    auto const random = [&dice](int range) { return dice.Next() * range / ClassicRandom::kMax; };
    BodyModelRecord const* const body = FindBody(modelId_);
    ThrownPiece shell;
    shell.objectType = body ? body->wreck : BodyModelRegistry[0].wreck;
    shell.lifeMs = 120'000;
    shell.position = place;
    shell.velocity = {Fixed(), Fixed::FromInt(20 + random(40)), Fixed()};
    shell.heading = heading_;
    shell.spin = 100 - random(200);
    shell.bounce = 0.75;
    shell.shatters = dice.Next() < 16383;
    // The same driver and life that seed the dice also mark the shell.
    if (owner_ && owner_->GetDriver())
        shell.wreck = {owner_->GetDriver()->driverId, owner_->GetDriver()->lifeclock & 0xFFFF};
    Above().cityLife->Throw(shell);
    // All players see the explosion that the car's own player posts.
    bool const isCopy = owner_ && owner_->GetDriver() && owner_->GetDriver()->Kind() == DriverKind::kNetwork;
    if (!isCopy) Above().weapons->PostExplosion(place, kExplosionSize, kExplosionSize, Sound::kCarExplosion);

    for (int wheel = kFirstWheel; wheel < kShadow; ++wheel) {
        Vector3 const from = parts_[wheel].position;
        // Points from the car's middle out through the wheel, with a lift of 10 to 15 before
        // normalizing. The height difference between wheel and car doesn't count.
        Vector3 away{from.x - place.x, Fixed::FromInt(10 + random(5)), from.z - place.z};
        FixedNormalize(away);
        auto const speed = [&] { return Fixed::FromInt(80 + random(40)); };
        ThrownPiece loose;
        loose.objectType = kLooseWheel;
        loose.lifeMs = 4'000;
        loose.position = from;
        // Each axis draws its own speed from 80 up to 120. Braces evaluate from left to right,
        // which keeps the order of the three draws.
        loose.velocity = {away.x * speed(), away.y * speed(), away.z * speed()};
        loose.ignites = true;
        Above().cityLife->Throw(loose);
    }
}

CarSkin::Result CCarModel::SetSkin(std::string const& name) {
    if (IsPlayerModel())
        if (auto const report = SkinReport{owner_->GetDriver()->driverId, name}.ToEvent())
            Above().server->PostEvent(*report);
    if (!Body().object) return CarSkin::Result::kRefused;
    // A locked model passes keepLook, so its present pixels, with their damage, stay if the new
    // paint has the same size.
    return skin_.Paint(*Body().object, modelId_, name, locked_);
}

}  // namespace tarmavox
