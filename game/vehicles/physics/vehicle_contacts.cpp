// Cars that touch other cars, trains and things on the road, and what a hit does to a car's motion.
#include <algorithm>
#include <cmath>
#include <vector>

#include "game/base/angle.h"
#include "game/base/debug.h"
#include "game/base/random.h"
#include "game/base/step.h"
#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/upper_floors.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

// Stands in for a train when a car runs into one: it has a place, but neither speed nor driver.
class CHovraniVehicleAdaptor : public IVehicle {
public:
    // CollideVehicles reports damage to both sides; the empty bodies drop what is meant for the
    // train.
    void Update() override {}
    void Respawn() override {}
    void EnterDeathState() override {}
    void ReportDamage(DamageRecord const&) override {}
    void TakeDamage(DamageRecord&) override {}
};

// Headings are in tenths of a degree: 0 points along +z and 900 along +x.
Vector3 HeadingVector(IVehicle const& vehicle) {
    auto const [s, c] = SinCos(Fixed::FromInt(vehicle.heading));
    return {s, Fixed(), c};
}

// Reverse flips the sign, so a negative speed in reverse means motion toward the front. SelectGear
// relies on this.
Vector3 VelocityOf(IVehicle const& vehicle) {
    return HeadingVector(vehicle) * Fixed::FromInt(vehicle.inReverse ? -vehicle.speed : vehicle.speed);
}

bool IsDrivenElsewhere(IVehicle const& vehicle) {
    return vehicle.GetDriver() && vehicle.GetDriver()->Kind() == DriverKind::kNetwork;
}

int DriverIdOf(IVehicle const& vehicle) {
    return vehicle.GetDriver() ? vehicle.GetDriver()->driverId : kNoDriver;
}

void StopSpinning(IVehicle& vehicle) {
    if (!vehicle.spinning) return;
    vehicle.spinning = false;
    vehicle.speed = 0;
    if (vehicle.GetDriver()) vehicle.GetDriver()->throttle = 0;
}

// One of the computer's drivers who was the faster one toward the player has hit himself.
void ReportContact(IVehicle& from, IVehicle& to, double damage, bool isOwnFault) {
    // Impact points from the vehicle that is hit to the one that hits it, and push is the victim's
    // own heading. With y at 0, such a record has no upward part for ApplyHitImpulse to lift a car
    // with.
    Vector3 const offset = from.Position() - to.Position();
    Vector3 const push = HeadingVector(to);
    DamageRecord record;
    record.damageClass = DamageClass::kWeapon;
    record.amount = static_cast<int>(damage);
    record.cause = DamageCause::kCollision;
    record.victim = DriverIdOf(to);
    record.attacker = isOwnFault && from.isPlayerCar ? kNoDriver : DriverIdOf(from);
    record.impact = {offset.x.ToDouble(), 0, offset.z.ToDouble()};
    record.push = {push.x.ToDouble(), 0, push.z.ToDouble()};
    from.ReportDamage(record);
}

// Returns the relative speed, 0 when both stand.
int CollideVehicles(IVehicle& a, IVehicle& b) {
    if (a.speed == 0 && b.speed == 0) return 0;
    if (a.GetDriver() && b.GetDriver()) DebugPrintf("#%d hitting #%d", DriverIdOf(a), DriverIdOf(b));
    Vector3 const va = VelocityOf(a), vb = VelocityOf(b), way = b.Position() - a.Position();
    // Motion of either vehicle along the way from a to b counts as positive. If b is 10 ahead, a
    // comes at 30 and b at -20, the sum is (30 - 20) * 10 = 100, so a is the faster one. A tie
    // counts against b.
    bool const aIsFaster = (va.x + vb.x) * way.x + (va.z + vb.z) * way.z > Fixed();
    double const relative = std::hypot((va.x - vb.x).ToDouble(), (va.z - vb.z).ToDouble());
    int const relativeSpeed = static_cast<int>(relative);

    // A relative speed of 60 makes 30 damage, or 15 if one of the two is driven over the network.
    // TouchCar turns away pairs where both are.
    double damage = relative / 2;
    for (IVehicle* const vehicle : {&a, &b}) {
        if (!IsDrivenElsewhere(*vehicle)) continue;
        damage /= 2;
        vehicle->positionsToIgnore = 3;  // or it would jump back before the contact shows
    }
    // Has to come after the velocities are taken, since it sets the speed of a spinning vehicle to
    // 0.
    StopSpinning(a);
    StopSpinning(b);
    ReportContact(a, b, damage, !aIsFaster);
    ReportContact(b, a, damage, aIsFaster);
    Above().weapons->ThrowDebris(a.Position() + va, {Fixed(), Fixed::FromRaw(1), Fixed()}, relativeSpeed + 10,
                                 8 + relativeSpeed / 2);
    return relativeSpeed;
}

void PlayCrash(IVehicle const& a, IVehicle const& b, int relativeSpeed) {
    // Picks one of two neighbouring sounds for the middle ranges: 14 scrapes, 15 is a soft crash,
    // 45 a crash and 80 a hard one.
    int const either = GameRandom().Next() % 2;
    int const sound = relativeSpeed < 15   ? CarSound::kScrape
                      : relativeSpeed < 45 ? CarSound::kSoftCrash + either
                      : relativeSpeed < 80 ? CarSound::kCrash + either
                                           : CarSound::kHardCrash;
    PlayVehicleSound(b.isPlayerCar ? b : a, sound);
}

void SeparateVehicles(IVehicle& a, IVehicle& b) {
    // Pushes both apart along the line between them, seen from above, by twice their overlap:
    // radii of 8 and 8 at a distance of 13 overlap by 3, so each gets 6.
    Vector3 const apart = b.Position() - a.Position();
    Fixed const distance = FixedLength({apart.x, Fixed(), apart.z});
    Fixed const reach = a.GetModel()->Radius() + b.GetModel()->Radius();
    if (distance >= reach) return;
    auto const [s, c] = SinCos(FixedAtan2(apart.x, apart.z));
    Fixed const push = (reach - distance) * 2;
    a.knockback -= {push * s, Fixed(), push * c};
    b.knockback += {push * s, Fixed(), push * c};
}

}  // namespace

// Goes by the tile alone, whatever the height, which is why TouchTrain compares heights as well.
bool IVehicle::IsOnRails() const {
    int const code = CodeAt(GetTile());
    return CarriesRail(code) || IsRailBridge(code);
}

void IVehicle::Collide() {
    // Cleared before the early return, so a vehicle out of play keeps no old count.
    contactCount = 0;
    if (!model_ || !IsInPlay()) return;
    Fixed const radius = model_->Radius();
    std::vector<IVehicle*> touched;

    Tile const tile = GetTile();
    for (int x = tile.x - 1; x <= tile.x + 1; ++x)
        for (int y = tile.y - 1; y <= tile.y + 1; ++y)
            for (CellItem const* item = CellAt({x, y}).movers; item; item = item->next) {
                Fixed const distance = FixedDistance(item->position, Position());
                if (item->flags & MoverFlag::kCar) {
                    // A car finds itself in the list too and must skip it. Others touch well
                    // inside the sum of the radii: 9 and 9 give 18 / 1.8, so they touch below 10.
                    if (item->owner == model_->Key() || distance >= (radius + item->radius) / 1.8_fx)
                        continue;
                    CCar* const other = CarRegistry::Find(item->owner);
                    // Null is never put into touched, so a failed lookup doesn't get to the
                    // message that reads the other car.
                    if (std::ranges::count(touched, other))
                        DebugPrintf("Ignored second collision between #%d and #%d", DriverIdOf(*this),
                                    DriverIdOf(*other));
                    else if (other && TouchCar(*other))
                        touched.push_back(other);
                } else if (item->flags & MoverFlag::kTrain) {
                    if (distance < radius + item->radius / 2) TouchTrain(*item);
                } else if (item->flags & MoverFlag::kAmmoPack) {
                    if (distance < radius + item->radius) Above().weapons->PickUpAmmoPack(item->owner, *this);
                } else if (item->flags & MoverFlag::kObstacle) {
                    if (distance < radius + item->radius) ++contactCount;
                }
            }
    // Waits until the walk is over, and pushes each touched car once.
    for (IVehicle* const other : touched) SeparateVehicles(*this, *other);
}

bool IVehicle::TouchCar(IVehicle& other) {
    if (!other.IsInPlay() || (IsDrivenElsewhere(*this) && IsDrivenElsewhere(other))) return false;
    // Without relative speed there is no sound, but the contact still counts and Collide separates
    // the two.
    if (int const relativeSpeed = CollideVehicles(*this, other)) PlayCrash(*this, other, relativeSpeed);
    return true;
}

void IVehicle::TouchTrain(CellItem const& train) {
    Fixed const above = Position().y - train.position.y;
    if (!IsOnRails() || above > 32_fx || above < -16_fx) return;
    // One proxy serves all train contacts, so its position must be set before each use.
    static CHovraniVehicleAdaptor proxy;
    proxy.SetPosition(train.position);
    // This covers the car's own speed only and does nothing if the car stands; the train's speed
    // is added as a second record below.
    CollideVehicles(proxy, *this);

    Vector3 direction = Above().cityLife->TrainVelocity(train.owner);
    // Returns the length and leaves direction as a unit vector, which then serves as both impact
    // and push.
    Fixed const trainSpeed = FixedNormalize(direction);
    if (trainSpeed == Fixed()) return;
    DamageRecord record;
    record.damageClass = DamageClass::kWeapon;
    record.amount = trainSpeed.Floor() * 4;
    record.cause = DamageCause::kCollision;
    record.impact = record.push = {direction.x.ToDouble(), direction.y.ToDouble(), direction.z.ToDouble()};
    ReportDamage(record);
    PlayVehicleSound(*this, CarSound::kTrainCrash);
}

void IVehicle::ApplyHitImpulse(DamageRecord const& record) {
    if (record.push.IsZero()) return;
    Fixed force = Fixed::FromInt(std::min(record.amount, 2000));
    if (record.cause == DamageCause::kMachineGun) force = force / 10;
    // The cap comes after the machine gun's cut: an amount of 500 gives 200 for other causes but
    // 50 for a machine gun.
    Fixed impulse = Min(force, 200_fx) / kStepSeconds;
    // A weight of 256 gives 1 and one of 128 gives 2; the lower limit of 1 avoids a division by
    // zero.
    Fixed const lightness = 256_fx / Fixed::FromInt(std::max(weight, 1));

    // Seen from above.
    auto const flat = [](DamageVector const& v) {
        Vector3 result{Fixed::FromDouble(v.x), Fixed(), Fixed::FromDouble(v.z)};
        FixedNormalize(result);
        return result;
    };
    Vector3 const impact = flat(record.impact), push = flat(record.push);
    Angle impactAngle;
    if (impact != Vector3() && push != Vector3()) {
        impactAngle = FixedAtan2(impact.x, impact.z);
        // The cosine makes the car move away from the impact along the line of the push, whichever
        // way the push points. A push square to the impact moves nothing.
        Fixed const share = impulse * SinCos(FixedAtan2(push.x, push.z) - impactAngle).cosine / 4;
        knockback.x -= share * push.x;
        knockback.z -= share * push.z;
    }
    if (record.push.y != 0) {
        double const length = std::hypot(record.push.x, record.push.y, record.push.z);
        Fixed const upward = record.push.y == 1.0 ? 1_fx : Fixed::FromDouble(record.push.y / length);
        // The impulse stays scaled from here on, so the turn below is weaker too: a push of (0.6,
        // 0.8, 0) leaves 0.8 of it.
        impulse *= upward;
        knockback.y += impulse * lightness / 8;
        if (isPlayerCar) {
            DebugPrintf("\t\tInitial damage was %d", record.amount);
            DebugPrintf("     event.fy is %f", record.push.y);
            DebugPrintf("     fv.y is %f", upward.ToDouble());
            DebugPrintf("     Force is %f", force.ToDouble());
            DebugPrintf("     Up Force is %f", impulse.ToDouble());
            DebugPrintf("     Scaled Force is %f", (impulse * lightness / 8).ToDouble());
        }
    }

    // A hit beside the middle turns the car.
    int const relative = ((impactAngle.Floor() - heading) % 3600 + 3600) % 3600;
    auto const [s, c] = SinCos(Fixed::FromInt(relative));
    // At a right angle c / s would be 0 and the speed below wouldn't change, so nothing is left to
    // do.
    if (c == Fixed()) return;
    if (s != Fixed()) {
        bool const fromTheSide = (relative > 450 && relative < 1350) || (relative > 2250 && relative < 3150);
        // The turn is strongest at 45 degrees and fades toward straight on and square: 30 and 60
        // degrees both give about -0.58.
        Fixed const ratio = Clamp(-(fromTheSide ? c / s : s / c), -4_fx, 4_fx);
        // A standing car turns fully and one at top speed not at all; at 90 of 120 it is 0.25.
        double const slowness = topSpeed == 0 ? 0 : double(topSpeed - speed) / topSpeed;
        yawSpin += static_cast<int>((impulse * ratio).ToDouble() * 32 * lightness.ToDouble() * slowness);
    }
    // Only a hit from ahead brakes: head-on c is 1 and the car stops, while at 60 degrees 80
    // becomes 40.
    if (record.cause == DamageCause::kCollision && c > Fixed())
        speed = ((1_fx - c) * Fixed::FromInt(speed)).Floor();
}

void IVehicle::SelectGear() {
    if (airborne || speed > 30) return;
    // What is left of the movement goes on while the gears change.
    Vector3 const motion = HeadingVector(*this) * Fixed::FromInt(2 * speed);
    if (inReverse)
        knockback -= motion;
    else
        knockback += motion;
    inReverse = !inReverse;
    if (spinOutTimer == Fixed()) {
        speed = 0;
        gear = 0;
        if (driver_) driver_->throttle = 0;
    } else {
        // Forward at 20 becomes reverse at -20, which VelocityOf turns into the same motion.
        speed = -speed;  // slides on
    }
    PlayVehicleSound(*this, CarSound::kGear);
    DebugPrintf("%s selected", inReverse ? "Reverse" : "Forward");
}

}  // namespace tarmavox
