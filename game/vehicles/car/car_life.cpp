// How a car leaves play, comes back, and is seated on the ground.
#include <algorithm>
#include <cstdlib>
#include <initializer_list>

#include "game/base/angle.h"
#include "game/base/step.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_angles.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/physics/car_space.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/land/surface.h"
#include "game/world/view/city_view.h"

namespace tarmavox {
namespace {

// At the 300 tenths a second that OrbitDeathCamera turns, 12 seconds make 3600 tenths, one full
// circle.
constexpr Fixed kOrbitSeconds = 12_fx;
constexpr Fixed kProbeDistance = 12_fx;

// The same road toward a tile beside it.
int TurnToward(Tile next, Tile tile, int heading) {
    int const toNext = next.y < tile.y ? 0 : next.x > tile.x ? 900 : next.y > tile.y ? 1800 : 2700;
    bool const isBend = heading % 900 != 0;
    if (!isBend) return toNext;
    // A bend keeps its slant and only the direction along it is chosen. A heading of 450 is 450
    // away from a next tile at 900 and stays; from one at 2700 it is 1350 away and turns round to
    // 2250.
    return std::abs(ShortWay(heading - toNext)) < 900 ? heading : WrapTenths(heading + 1800);
}

}  // namespace

void CCar::EnterDeathState() {
    if (isPlayerCar) {
        // The wreck lies on the ground.
        speed = 0;
        Vector3 place = Position();
        place.y = SpaceForCar(place).floor;
        SetPosition(place);
        UpdateTerrainTilt();
        pitch = terrainPitch_;
        roll = terrainRoll_;
        BuildModelMatrix();
        // ThrowWreckDebris launches the loose wheels from where their parts stand, so they must
        // follow the body to the ground first.
        model_->UpdatePlacement();
    }
    shields.Deactivate();
    airfoil.Deactivate();
    model_->SetShieldShown(false);  // others than the player have no mod for it
    // This leaves the shield to its own flag, which is why the shield is switched off separately.
    model_->SetBodyHidden(true);
    if (isPlayerCar) StopEngineSound();
    // A car that sinks in deep water leaves neither ammunition nor flying pieces.
    if (surface != Surface::kDeepWater) {
        Above().weapons->DropVehicleAmmo(*this);
        model_->ThrowWreckDebris();
    }
    life = Life::kDead;
    deathOrbit_ = Fixed();
    if (isPlayerCar) SendPlayerStateSoon();
}

void CCar::OrbitDeathCamera() {
    if (surface == Surface::kDeepWater) {
        // Waves carry the place where it sank, or they would hide it.
        Vector3 place = Position();
        place.y = SpaceForCar(place).floor;
        SetPosition(place);
    }
    deathOrbit_ += kStepSeconds;
    // Taking off a whole turn instead of starting at zero keeps the remainder, so the circle goes
    // on without a jerk.
    if (deathOrbit_ > kOrbitSeconds) deathOrbit_ -= kOrbitSeconds;
    // After 3 seconds the angle is 900 tenths: the sine is 1, the cosine 0, and outside a tunnel
    // the offset is (-64, 64, 0).
    auto const [s, c] = SinCos(Fixed::FromInt(300) * deathOrbit_);
    GameCamera().SetOffset(IsInTunnel(surface) ? Vector3{-32_fx * s, 8_fx, -32_fx * c}
                                               : Vector3{-64_fx * s, 64_fx, -128_fx * c});
}

void CCar::Respawn() {
    model_->SetShadowShown(false);
    // The car leaves its cell before it moves; LinkToCell puts it back once its new place is
    // settled.
    UnlinkFromCell();
    for (auto* const part :
         std::initializer_list<IWeaponTargetInterface*>{this, &armor, &frame, &engine, &tires})
        part->SetDamage(0);
    armor.itemId = {};
    model_->ClearDamage();
    UpdateStatusColors();
    for (AmmoSlot& slot : ammoSlots) slot.count = 0;
    gear = pitch = roll = 0;
    // Another player's car comes back where its own player puts it.
    if (GetDriver()->Kind() != DriverKind::kNetwork) PlaceOnRoad();
    // Taken only now, because PlaceOnRoad may have changed the heading.
    unseenTurn = UnseenTurn(heading);

    wheels = {};
    knockback = lastDisplacement_ = {};
    yawSpin = pitchSpin = rollSpin = 0;
    airborne = aboveWater = inReverse = movingBackward = spinning = wasSliding_ = false;
    spinOutTimer = deathOrbit_ = Fixed();
    bodyPitch_ = contactCount = positionsToIgnore = 0;
    stepsSinceRefusal_ = kLongAgo;
    ClearPlacementRequest();
    grip = baseGrip;
    topSpeed = baseTopSpeed;
    // Needs the new position, the new heading and the level pitch set above, and puts the freshly
    // cleared wheels on the ground.
    UpdateGroundContact();
    step_ = {};
    surface = SurfaceAt(Position());
    life = Life::kDriving;
    SelectFirstWeapon();
    ClearControls();
    restart = true;

    if (isPlayerCar) {
        StopDrivingSounds();
        SendPlayerStateSoon();
    }
    airfoil.Deactivate();
    shields.Deactivate();
    fuel = tankSize;
    LinkToCell();
    if (GameCamera().Vehicle() == this) {
        GameCamera().Settle();
        LookAnewForHousesInTheWay();
    }
    // The next picture shows it already.
    BuildModelMatrix();
    // Brings back the body, wheels and shadow that EnterDeathState hid, unless the view is from
    // inside the car.
    model_->SetBodyHidden(IsSeenFromInside());
    ShowModel();
}

// On the right side of a road that leads where the driver wants to go.
void CCar::PlaceOnRoad() {
    IDriver& driver = *GetDriver();
    // The life number is part of the seed for the wreck's dice in CCarModel, so the next wreck
    // flies differently.
    ++driver.lifeclock;
    Tile tile;
    if (!driver.PickTarget(tile)) tile = Above().career->StartTile();
    heading = TileRespawnHeading(tile);
    // Without a way on, or for a car that isn't the player's, the tile's own heading stands.
    if (auto const next = isPlayerCar ? Above().server->FindWayOn(tile) : std::nullopt)
        heading = TurnToward(*next, tile, heading);
    auto const [s, c] = SinCos(Fixed::FromInt(heading));
    GroundPoint const centre = TileCentre(tile);
    // The offset is 16 units to the right of the heading: toward +x at heading 0, toward -z at
    // 900.
    Fixed const x = centre.x + c * 16_fx, z = centre.z - s * 16_fx;
    JumpTo({x, GetSurfaceHeightAt(x, z), z});
    driver.steering = 0;
    driver.throttle = 0;
    speed = 0;
    ComputeRpm();
}

// Lays the car along the line between the floor ahead of it and the floor behind it. The pitch it
// already has shortens the probes, so Respawn levels the car first to get their full reach of 12
// units.
void CCar::UpdateGroundContact() {
    auto const [s, c] = SinCos(Fixed::FromInt(heading));
    Fixed const level = SinCos(Fixed::FromInt(pitch)).cosine;
    Vector3 const place = Position();
    auto const ground = [&](Fixed distance) {
        return SpaceForCar(place + Vector3{s, Fixed(), c} * (level * distance)).floor;
    };
    Fixed const front = ground(kProbeDistance);
    Fixed const rise = front - ground(-kProbeDistance);
    // With floors of 6 in front and 0 behind on a level car, the rise is 6 over a run of 24, which
    // gives a pitch of about 140 tenths.
    pitch = SlopeTenths(rise, 2 * kProbeDistance * Abs(level));
    // The car's height is the mean of both floors, 3 in that example.
    SetPosition({place.x, front - rise / 2, place.z});
    PlaceWheels();
    for (Wheel& wheel : wheels) {
        wheel.inAir = false;
        wheel.verticalSpeed = wheel.bounce = Fixed();
    }
}

}  // namespace tarmavox
