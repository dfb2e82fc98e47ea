/*
 * Looks through the movers in the nine cells around a probe, and at the ground below it, for what
 * a weapon's object touches. Only when something is touched does a second pass collect the cars
 * within reach of the blast. All searches write to one shared array, so records must be used
 * before the next search. Once a record has its points, ReportHit turns it into damage to a
 * building or into a report through the player's car.
 */
#include "game/weapons/contacts.h"

#include <array>

#include "game/formats/tile_codes.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/weapons/demolition.h"
#include "game/world/cells.h"
#include "game/world/city_grids.h"
#include "game/world/land/surface.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

// The object's own cell comes first.
constexpr Tile kCellsAround[] = {{0, 0}, {1, 0},  {0, 1},  {-1, 0}, {0, -1},
                                 {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};

// Visits each mover of each distinct cell once. Without the check for seen cells, a car beside a
// large building could be visited several times and take up several records.
template <typename Visit>
void ForEachMover(WeaponProbe const& probe, Visit visit) {
    CityCell const* seen[std::size(kCellsAround)];
    int count = 0;
    for (Tile const step : kCellsAround) {
        // The tiles of a large building share a cell.
        CityCell const* const cell = &CellAt(WorldToTile(probe.position) + step);
        if (std::find(seen, seen + count, cell) != seen + count) continue;
        seen[count++] = cell;
        for (CellItem const* item = cell->movers; item; item = item->next) visit(*item);
    }
}

// Null unless the item is a car with a driver, alive and in play, so callers may use GetDriver()
// of the result without a test.
IVehicle* VehicleOf(CellItem const& item) {
    IVehicle* const vehicle = item.flags & MoverFlag::kCar ? CarRegistry::Find(item.owner) : nullptr;
    bool const counts =
        vehicle && vehicle->GetDriver() && vehicle->IsAlive() && vehicle->state != VehicleState::kOutOfPlay;
    return counts ? vehicle : nullptr;
}

bool IsInGround(Vector3 const& position) {
    Tile const tile = WorldToTile(position);
    // Must come before the heights are compared: below an overpass the surface overhead would
    // count as ground.
    if (IsUnderOverpass(position, Fixed())) return false;
    // A shot passes below a highway as a car does.
    bool const isDeck = IsOnMap(tile) && IsHighwayDeck(City().BuildMap[tile.x][tile.y]);
    Fixed const surface = isDeck ? GetSurfaceHeightAt(position.x, position.y, position.z)
                                 : GetSurfaceTopAt(position.x, position.z);
    // A probe exactly at the height of the surface is not yet in the ground.
    return surface > position.y;
}

bool Touches(WeaponProbe const& probe, CellItem const& item) {
    // Spheres that just meet don't touch: with radii of 20 and 5, a distance of 25 is a miss and
    // 24 a touch.
    if (FixedDistance(item.position, probe.position) >= item.radius + probe.radius) return false;
    if (item.flags & MoverFlag::kCar) {
        // Whoever has fired is still near at first.
        IVehicle const* const vehicle = VehicleOf(item);
        return vehicle && (vehicle->GetDriver()->driverId != probe.owner || probe.age >= 1);
    }
    // Untouchable wins over both other flags.
    return item.flags & (MoverFlag::kTrain | MoverFlag::kBlastable) &&
           !(item.flags & MoverFlag::kUntouchable);
}

std::array<HitRecord, kMostHits> hits;

// Reach is measured with the blast here, not with the radius that decided the touch. The owner
// isn't spared: once anything sets the object off, his own car is recorded too if it is near
// enough.
std::span<HitRecord> Collect(WeaponProbe const& probe, bool inGround) {
    std::size_t count = 0;
    ForEachMover(probe, [&](CellItem const& item) {
        IVehicle const* const vehicle = VehicleOf(item);
        Vector3 offset = probe.position - item.position;
        Fixed const distance = FixedNormalize(offset);
        // When the records are used up, further cars are left out; those in the object's own cell
        // come first.
        if (!vehicle || count == hits.size() || distance >= item.radius + probe.blast) return;
        HitRecord& hit = hits[count++] = HitRecord();
        hit.kind = static_cast<std::uint32_t>(EventKind::kVehicleHit);
        hit.targetDriver = vehicle->GetDriver()->driverId;
        hit.offset[0] = offset.x.ToDouble(), hit.offset[1] = offset.y.ToDouble(),
        hit.offset[2] = offset.z.ToDouble();
        hit.distance = distance.ToDouble();
    });
    // The ground comes last and needs a free record, so eight cars in reach leave none for it. Its
    // offset holds the place itself, not a direction, and ReportHit finds the tile from it.
    if (inGround && count < hits.size()) {
        HitRecord& hit = hits[count++] = HitRecord();
        hit.kind = static_cast<std::uint32_t>(EventKind::kStaticObjectDamaged);
        hit.offset[0] = probe.position.x.ToDouble();
        hit.offset[1] = probe.position.y.ToDouble();
        hit.offset[2] = probe.position.z.ToDouble();
    }
    // Callers come here only after a touch, so an empty span from a search means that nothing was
    // touched.
    if (count == 0) {  // something that takes no damage, like a train
        hits[count++] = HitRecord();
        hits[0].kind = static_cast<std::uint32_t>(EventKind::kDynamicObjectDamaged);
    }
    return std::span(hits).first(count);
}

bool TouchesAnything(WeaponProbe const& probe) {
    bool touches = false;
    ForEachMover(probe, [&](CellItem const& item) { touches = touches || Touches(probe, item); });
    return touches;
}

}  // namespace

WeaponProbe ProbeOf(ITarmavoxObjectInterface& object) {
    double x, y, z, radius, blast;
    WeaponProbe probe;
    object.GetPosition(&x, &y, &z);
    object.GetRadius(&radius);
    object.GetBlastRadius(&blast);
    object.GetAge(&probe.age);
    object.GetOwner(&probe.owner);
    probe.position = {Fixed::FromDouble(x), Fixed::FromDouble(y), Fixed::FromDouble(z)};
    probe.radius = Fixed::FromDouble(radius);
    probe.blast = Fixed::FromDouble(blast);
    return probe;
}

// In the ground no mover needs to be touched, yet cars in reach of the blast are still recorded.
std::span<HitRecord> FindHits(WeaponProbe const& probe) {
    bool const inGround = IsInGround(probe.position);
    return inGround || TouchesAnything(probe) ? Collect(probe, inGround) : std::span<HitRecord>();
}

std::span<HitRecord> FindBlastHits(WeaponProbe const& probe) {
    return TouchesAnything(probe) ? Collect(probe, false) : std::span<HitRecord>();
}

// The weapon must have set points, damage kind, owner and direction first, as Collect fills in
// none of them. Records of the dynamic kind do nothing here.
void ReportHit(HitRecord const& hit) {
    if (hit.kind == static_cast<std::uint32_t>(EventKind::kStaticObjectDamaged))
        DamageBuildingAt(WorldToTile(Fixed::FromDouble(hit.offset[0]), Fixed::FromDouble(hit.offset[2])),
                         hit.points);
    if (hit.kind != static_cast<std::uint32_t>(EventKind::kVehicleHit) || !PlayerVehicle()) return;
    DamageRecord record;
    record.damageClass = DamageClass::kWeapon;
    record.amount = hit.points;
    record.cause = static_cast<DamageCause>(hit.damageKind);
    record.victim = hit.targetDriver;
    record.attacker = hit.ownerDriver;
    record.impact = {hit.offset[0], hit.offset[1], hit.offset[2]};
    record.push = {hit.direction[0], hit.direction[1], hit.direction[2]};
    PlayerVehicle()->ReportDamage(record);
}

}  // namespace tarmavox
