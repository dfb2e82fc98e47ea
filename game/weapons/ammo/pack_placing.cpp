// Where packs come to lie: on the roads, up to a number that suits the city, and around wrecks.
#include <algorithm>
#include <ranges>

#include "game/base/matrix.h"
#include "game/base/random.h"
#include "game/base/step.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/world/course/course.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
#include "game/world/roads/roads.h"

namespace tarmavox {
namespace {

constexpr int kSpinTenthsPerStep = 1800 * kStepMs / 1000;
constexpr int kDropTries = 50;

// 20 to 80 units, to either side.
Fixed DropOffset() {
    int const offset = GameRandom().Next() % 120 - 60;
    return Fixed::FromInt(offset + (offset >= 0 ? 20 : -20));
}

// Whether what is thrown there from a wreck falls to where packs lie on that tile: not into a house or a
// hill, nor onto another level of the road.
bool FallsInPlace(Vector3 const& thrown) {
    constexpr Fixed kNearly = 3_fx;
    OpenSpace const space = OpenSpaceAt(thrown);
    return space.Holds(thrown.y) && Abs(space.floor - GetSurfaceHeightAt(thrown.x, thrown.z)) <= kNearly;
}

GroundPoint DropPointAround(IVehicle const& wreck) {
    constexpr Fixed kThrowHeight = 8_fx;
    Vector3 const& car = wreck.Position();
    for (int tries = 0; tries < kDropTries; ++tries) {
        Vector3 const point = car + Vector3{DropOffset(), kThrowHeight, DropOffset()};
        if (FallsInPlace(point)) return {point.x, point.z};
    }
    return {car.x, car.z};
}

// 0 when even the smallest holds more.
int LargestAmountUpTo(AmmoTypeRecord const& kind, int most) {
    int largest = 0;
    for (PackSize const& size : kind.sizes)
        if (size.amount <= most) largest = std::max(largest, size.amount);
    return largest;
}

}  // namespace

int AmmoManager::CountAmmoPacks() const {
    int count = 0;
    for (AmmoTypeRecord const& kind : kinds_)
        for (PackSize const& size : kind.sizes) count += size.countOnMap;
    return count;
}

void AmmoManager::SetPackMultiplier(double density) {
    multiplier_ = density * 0.01 * CountRoadTiles() / CountAmmoPacks();
}

void AmmoManager::SetStrategy(int number) {
    if (number >= 0 && number <= static_cast<int>(PackStrategy::kAll))
        strategy_ = static_cast<PackStrategy>(number);
}

void AmmoManager::Update() {
    SpinPacks();
    if (AboveCourse().IsGuest() || multiplier_ == 0 || strategy_ == PackStrategy::kNone) return;
    msSincePass_ += kStepMs;
    if (msSincePass_ / 1000 < AboveCourse().GetPackageInterval()) return;
    PlaceMissingPacks();
    msSincePass_ = 0;
}

void AmmoManager::SpinPacks() {
    spinTenths_ = (spinTenths_ + kSpinTenthsPerStep) % 3600;
    Matrix4 turned = Matrix4::Identity();
    MatrixRotateY(Fixed::FromInt(spinTenths_), turned);
    for (PlacedPack& placed : packs_ | std::views::values) placed.object.Item().orientation = turned;
}

void AmmoManager::PlaceMissingPacks() {
    // A single pack is of a kind that chance chooses, or of the next one that lacks any.
    std::size_t const first = strategy_ == PackStrategy::kOnePack ? GameRandom().Next() % kinds_.size() : 0;
    for (AmmoTypeRecord const& kind : std::span(kinds_).subspan(first)) {
        for (PackSize const& size : kind.sizes) {
            if (!PlaceOne(kind, size)) continue;
            if (strategy_ == PackStrategy::kOnePack) return;
            if (strategy_ == PackStrategy::kOneOfEachKind) break;
            while (PlaceOne(kind, size)) continue;
        }
    }
}

bool AmmoManager::PlaceOne(AmmoTypeRecord const& kind, PackSize const& size) {
    double const target = size.countOnMap == 0 ? 0 : std::max(std::trunc(size.countOnMap * multiplier_), 1.0);
    if (size.placed >= target) return false;
    std::optional<Tile> const tile = Course().FindSpawnTile();
    return tile &&
           PostPackEvent({GetCornerTileOffset(*tile).value_or(TileCentre(*tile)), kind.id, size.amount});
}

bool AmmoManager::PostPackEvent(AmmoPack const& pack) {
    if (!SpawnAmmoPack(pack)) return false;
    Above().server->PostEvent(PackEvent{pack}.ToEvent(EventKind::kAmmoPackPlaced));
    return true;
}

void AmmoManager::DropVehicleAmmo(IVehicle const& vehicle) {
    // Another player's program knows what he had, and scatters it itself.
    if (vehicle.GetDriver() && vehicle.GetDriver()->Kind() == DriverKind::kNetwork) return;
    for (AmmoSlot const& slot : vehicle.ammoSlots) {
        AmmoTypeRecord const* const kind = FindKind(slot.ammoTypeId);
        for (int left = kind ? slot.count : 0; left > 0;) {
            int const amount = LargestAmountUpTo(*kind, left);
            if (amount == 0 || !PostPackEvent({DropPointAround(vehicle), kind->id, amount})) break;
            left -= amount;
        }
    }
}

}  // namespace tarmavox
