// What a weapon's object touches, and what its blast reaches then.
#include <algorithm>
#include <span>

#include "game/citylife/effects/debris.h"
#include "game/vehicles/car/car.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/upper_floors.h"
#include "game/weapons/host/weapon_host.h"
#include "game/weapons/objects/boundary.h"
#include "game/world/cells.h"
#include "game/world/land/solid.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

constexpr double kSecondsToGetAway = 1;  // so long an object spares the car that it comes from

// The object's own cell comes first.
constexpr Tile kCellsAround[] = {{0, 0}, {1, 0},  {0, 1},  {-1, 0}, {0, -1},
                                 {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};

// Null for anything but a car that can be hit.
IDriver const* DriverOf(CellItem const& item) {
    IVehicle const* const vehicle = item.flags & MoverFlag::kCar ? CarRegistry::Find(item.owner) : nullptr;
    return vehicle && vehicle->IsInPlay() ? vehicle->GetDriver() : nullptr;
}

bool IsBlastable(CellItem const& item) {
    return (item.flags & (MoverFlag::kBlastable | MoverFlag::kUntouchable)) == MoverFlag::kBlastable;
}

// Shots and oil are tested only in the program of the player whose they are: a wreck that they throw would
// lie elsewhere for his friends.
void ThrowAway(CellItem const& item, Vector3 const& from) {
    if (Above().server->IsSinglePlayerGame()) BlastDebrisObject(item.owner, from);
}

// It is there, but takes no damage.
bool IsBystander(CellItem const& item) {
    return !(item.flags & (MoverFlag::kCar | MoverFlag::kAmmoPack | MoverFlag::kUntouchable));
}

// One test: looks through the nine cells around an object, and writes the records.
class Search {
public:
    Search(ITarmavoxObjectInterface& object, std::span<HitRecord> records)
        : object_(object), position_(ToFixed(PositionOf(object))), records_(records) {
        for (Tile const step : kCellsAround) {
            // The tiles of a large building share a cell, and so does open land.
            CellItem const* const chain = CellAt(WorldToTile(position_) + step).movers;
            if (chain && std::find(chains_, chains_ + chainCount_, chain) == chains_ + chainCount_)
                chains_[chainCount_++] = chain;
        }
    }

    Vector3 const& Position() const { return position_; }
    int Count() const { return static_cast<int>(count_); }

    // Until `visit` answers true; then that item.
    template <typename Visit>
    CellItem const* Find(Visit visit) const {
        for (CellItem const* const chain : std::span(chains_, chainCount_))
            for (CellItem const* item = chain; item; item = item->next)
                if (visit(*item)) return item;
        return nullptr;
    }
    template <typename Visit>
    void ForEach(Visit visit) const {
        Find([&](CellItem const& item) { return visit(item), false; });
    }

    // A car, something loose, or something with one of the `solid` flags. What is loose flies away.
    CellItem const* FindContact(std::uint16_t solid) const {
        double const radius = Tamed(RadiusOf(object_));
        CellItem const* const contact = Find([&](CellItem const& item) {
            if (item.flags & MoverFlag::kCar) return IsWithin(item, radius) && MayTouch(DriverOf(item));
            return (item.flags & solid || IsBlastable(item)) && IsWithin(item, radius);
        });
        if (contact && IsBlastable(*contact)) ThrowAway(*contact, position_);
        return contact;
    }

    bool IsInBlast(CellItem const& item) const {
        double blast = 0;
        object_.GetBlastRadius(&blast);
        return IsWithin(item, Tamed(blast));
    }

    void RecordCar(CellItem const& item) {
        IDriver const* const driver = DriverOf(item);
        if (driver && IsInBlast(item)) Record(EventKind::kVehicleHit, item, driver->driverId);
    }
    void RecordThing(CellItem const& item) { Record(EventKind::kDynamicObjectDamaged, item, -1); }
    void RecordGround() { Add(EventKind::kStaticObjectDamaged, -1, position_, Fixed()); }

private:
    bool IsWithin(CellItem const& item, double radius) const {
        auto const [x, y, z] = ToReal(item.position) - ToReal(position_);
        double const reach = item.radius.ToDouble() + radius;
        return reach > 0 && x * x + y * y + z * z < reach * reach;
    }

    bool MayTouch(IDriver const* driver) const {
        double age = 0;
        object_.GetAge(&age);
        return driver && (driver->driverId != OwnerOf(object_) || age >= kSecondsToGetAway);
    }

    void Record(EventKind kind, CellItem const& item, int driverId) {
        Vector3 offset = position_ - item.position;
        Fixed const distance = FixedNormalize(offset);
        Add(kind, driverId, offset, distance);
    }

    void Add(EventKind kind, int driverId, Vector3 const& offset, Fixed distance) {
        if (count_ == records_.size()) return;
        HitRecord& hit = records_[count_++] = HitRecord();
        hit.kind = static_cast<std::uint32_t>(kind);
        hit.targetDriver = driverId;
        ToReal(offset).WriteTo(hit.offset);
        hit.distance = distance.ToDouble();
    }

    ITarmavoxObjectInterface& object_;
    Vector3 position_;
    // Scrap that a blast throws joins a chain at its head, and so stays out of this search.
    CellItem const* chains_[std::size(kCellsAround)];
    std::size_t chainCount_ = 0;
    std::span<HitRecord> records_;
    std::size_t count_ = 0;
};

}  // namespace

// What was touched comes first, then cars and the ground: bystanders must not use up the records.
int CWeaponTarmavoxInterface::HitTest(ITarmavoxObjectInterface* object, HitRecord** records) {
    *records = hits_.data();
    Search search(*object, hits_);
    bool const inGround = StopsShots(search.Position());
    CellItem const* const contact = inGround ? nullptr : search.FindContact(MoverFlag::kTrain);
    if (!inGround && !contact) return 0;

    auto const isOther = [&](CellItem const& item) {
        return &item != contact && item.position != search.Position();
    };
    if (contact) IsBystander(*contact) ? search.RecordThing(*contact) : search.RecordCar(*contact);
    search.ForEach([&](CellItem const& item) {
        if (isOther(item)) search.RecordCar(item);
    });
    if (inGround) search.RecordGround();
    search.ForEach([&](CellItem const& item) {
        if (isOther(item) && IsBystander(item)) search.RecordThing(item);
    });
    return search.Count();
}

int CWeaponTarmavoxInterface::BlastTest(ITarmavoxObjectInterface* object, HitRecord** records) {
    *records = hits_.data();
    Search search(*object, hits_);
    if (!search.FindContact(0)) return 0;

    search.ForEach([&](CellItem const& item) { search.RecordCar(item); });
    search.ForEach([&](CellItem const& item) {
        if (!IsBlastable(item)) return;
        ThrowAway(item, search.Position());
        if (search.IsInBlast(item)) search.RecordThing(item);
    });
    return search.Count();
}

}  // namespace tarmavox
