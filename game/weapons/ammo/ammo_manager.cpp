/*
 * Keeps the ammunition types and the packs in the world, and settles who gets a pack. A car that
 * touches one only posts a claim; the host's program grants it to the first valid claimant,
 * removes the pack and posts both facts, which the other machines follow. Packs are held by serial
 * in packs_, while serials_, scattered_ and the placed count of each size mirror it. So packs must
 * come and go through SpawnAmmoPack and Erase, or all four be reset together as in
 * RemoveAllAmmoPacks.
 */
#include "game/weapons/ammo/ammo_manager.h"

#include <algorithm>
#include <cstdlib>
#include <ranges>

#include "game/base/debug.h"
#include "game/events/event_places.h"
#include "game/events/player_limits.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/objects/boundary.h"
#include "game/world/land/surface.h"
#include "game/world/mover_flags.h"

namespace tarmavox {
namespace {

// Serials run from 0 to 0x7FFF, the non-negative values of the 16-bit owner field.
constexpr int kSerials = 0x8000;  // what the owner of a cell's item holds
constexpr Fixed kExtraReach = 3_fx;

class AmmoCommand : public debug_command {
public:
    AmmoCommand() : debug_command("ammo", "ammo [ full | empty | [frequency (#)]]") {}
    void Run(std::string const& line) override { Ammo().DebugCommand(line); }
};

void SetPlayersSupplies(bool full) {
    if (!PlayerVehicle()) return;
    for (AmmoSlot& slot : PlayerVehicle()->ammoSlots) slot.count = full ? slot.maximum : 0;
    DebugPrintf(full ? "Filling up ammo pool" : "Emptying ammo pool");
}

}  // namespace

AmmoManager& Ammo() {
    // Never destroyed: its packs stand in a world that ends before the program does.
    static AmmoManager& manager = *new AmmoManager;
    return manager;
}

void AmmoManager::Register() {
    static AmmoCommand command;
    DebugWindow::AddCommand(&command);
}

// --- Types and supplies ---

void AmmoManager::RegisterAmmoType(AmmoTypeDesc const& type) {
    if (FindKind(type.id)) return;
    // The pick-ups are in the list from the start, armor first, so inserting before armor keeps
    // the types ahead of them in order of registration. The insertion can move records: pointers
    // from FindKind and FindSize and spans from Kinds() don't outlast it.
    kinds_.insert(std::ranges::find(kinds_, PackUse::kArmor, &AmmoTypeRecord::use),
                  AmmoTypeRecord::From(type));
}

AmmoTypeRecord const* AmmoManager::FindKind(UniqueId const& id) const {
    auto const kind = std::ranges::find(kinds_, id, &AmmoTypeRecord::id);
    return kind == kinds_.end() ? nullptr : &*kind;
}

// Not const, because callers change the placed count through the result. Null if the kind is
// unknown or has no size of that amount.
PackSize* AmmoManager::FindSize(AmmoPack const& pack) {
    for (AmmoTypeRecord& kind : kinds_)
        for (PackSize& size : kind.sizes)
            if (size.amount == pack.amount && kind.id == pack.kind) return &size;
    return nullptr;
}

int AmmoManager::GetAmmoMaximum(UniqueId const& id) const {
    AmmoTypeRecord const* const kind = FindKind(id);
    return kind ? kind->maximum : 0;
}

void AmmoManager::CreateAmmoSlots(IVehicle& vehicle) const {
    for (AmmoTypeRecord const& kind : kinds_) {
        // A slot that exists keeps its count, so a second call adds nothing. Pick-ups such as gas
        // get no slot.
        bool const has = std::ranges::count(vehicle.ammoSlots, kind.id, &AmmoSlot::ammoTypeId) > 0;
        if (kind.use == PackUse::kAmmunition && !has)
            vehicle.ammoSlots.push_back({0, kind.maximum, kind.maximum, kind.id});
    }
}

void AmmoManager::ClearAmmoSlots(IVehicle& vehicle) const {
    vehicle.ammoSlots.clear();
}

// --- The packs of this machine ---

bool AmmoManager::SpawnAmmoPack(AmmoPack const& pack, int scatteredBy) {
    PackSize* const size = FindSize(pack);
    auto const [x, z] = pack.place;
    // With all serials in use the loop below would never end, so a full map is turned away here.
    if (!size || !IsInWorld({x, Fixed(), z}) || packs_.size() == kSerials) return false;
    int serial;
    do {
        // Serials go round: after 0x7FFF comes 0 again, and those still in use are skipped.
        serial = nextSerial_;
        nextSerial_ = (nextSerial_ + 1) % kSerials;
    } while (packs_.contains(serial));

    // Built in place in its map node, whose address stays the same while other packs come and go.
    CTarmavoxObjectInterface& object =
        packs_.try_emplace(serial, pack, size->modelType, scatteredBy).first->second.object;
    CellItem& item = object.Item();
    item.flags |= MoverFlag::kAmmoPack;
    // The touched item gives this serial back to PickUpAmmoPack.
    item.owner = static_cast<std::int16_t>(serial);
    item.radius += kExtraReach;
    SetPositionOf(object, ToReal({x, GetSurfaceHeightAt(x, z), z}));
    // Erase takes back these three entries. Packs that no guest has scattered are counted too,
    // under kNobody.
    ++size->placed;
    ++scattered_[scatteredBy];
    serials_.emplace(pack, serial);
    return true;
}

// Equal packs can lie on one spot; this finds one of them.
AmmoManager::PackMap::iterator AmmoManager::FindPack(AmmoPack const& pack) {
    auto const found = serials_.find(pack);
    return found == serials_.end() ? packs_.end() : packs_.find(found->second);
}

AmmoManager::PackMap::iterator AmmoManager::Erase(PackMap::iterator pack) {
    auto const& [serial, placed] = *pack;
    // The counts go down while the pack can still be read, as erasing it from packs_ ends the
    // reference. FindSize finds the size, since only known ones are let in.
    --FindSize(placed.pack)->placed;
    --scattered_[placed.scatteredBy];
    auto entry = serials_.find(placed.pack);
    while (entry->second != serial) ++entry;
    serials_.erase(entry);
    return packs_.erase(pack);
}

void AmmoManager::RemovePack(AmmoPack const& pack) {
    if (auto const found = FindPack(pack); found != packs_.end()) Erase(found);
}

void AmmoManager::RemovePacksOf(int driverId) {
    for (auto next = packs_.begin(); next != packs_.end();) {
        if (next->second.scatteredBy != driverId) {
            ++next;
            continue;
        }
        // Posted before Erase, which destroys the pack that the event is made from.
        Above().server->PostEvent(PackEvent{next->second.pack}.ToEvent(EventKind::kAmmoPackRemoved));
        next = Erase(next);
    }
    scattered_.erase(driverId);
}

void AmmoManager::RemoveAllAmmoPacks() {
    packs_.clear();
    serials_.clear();
    scattered_.clear();
    // The counts must return to 0 with the packs, or the sizes would still seem to be placed.
    for (AmmoTypeRecord& kind : kinds_)
        for (PackSize& size : kind.sizes) size.placed = 0;
}

std::vector<AmmoPack> AmmoManager::Packs() const {
    std::vector<AmmoPack> packs;
    for (PlacedPack const& placed : packs_ | std::views::values) packs.push_back(placed.pack);
    return packs;
}

// --- Collecting: a car claims, the host grants to the first who does ---

void AmmoManager::PickUpAmmoPack(int serial, IVehicle const& vehicle) {
    auto const found = packs_.find(serial);
    if (found == packs_.end() || !vehicle.GetDriver()) return;
    AmmoPack const& pack = found->second.pack;
    // A car with no use for the pack leaves it for others. The kind is known, or the pack would
    // not have been placed.
    if (FindKind(pack.kind)->IsNeededBy(vehicle)) PostPickUp(vehicle, pack);
}

void AmmoManager::PostPickUp(IVehicle const& vehicle, AmmoPack const& pack) {
    PackEvent const claim{pack, vehicle.GetDriver()->driverId};
    Above().server->PostEvent(claim.ToEvent(EventKind::kAmmoPackClaim));
}

// What this program has placed, given or removed, it has done before it told the others.
void AmmoManager::HandleEvent(ServerEvent const& event, Poster poster) {
    PackEvent const about = PackEvent::From(event);
    switch (event.kind) {
        case EventKind::kAmmoPackPlaced:
            if (poster == Poster::kThisProgram) break;
            // A guest takes over what it is told. The host checks first: if the sender already has
            // kMostPacks lying about, or the pack can't be placed, it answers with a removal, so
            // that the other machines drop the pack too.
            if (AboveCourse().IsGuest())
                SpawnAmmoPack(about.pack);
            else if (int const guest = static_cast<int>(event.origin);
                     scattered_[guest] >= PlayerLimits::kMostPacks || !SpawnAmmoPack(about.pack, guest))
                Above().server->PostEvent(about.ToEvent(EventKind::kAmmoPackRemoved));
            break;
        case EventKind::kAmmoPackClaim: {
            // A guest may claim only for the driver whose number is the event's origin, while the
            // host's own program may claim for any driver.
            bool const forOwnCar = static_cast<std::uint32_t>(about.driverId) == event.origin;
            if (!AboveCourse().IsGuest() && (poster == Poster::kThisProgram || forOwnCar))
                HandlePickUp(about);
            break;
        }
        case EventKind::kAmmoPackCollected:
            // A grant or a removal counts only when the host sends it; one from a guest is
            // ignored.
            if (poster == Poster::kHost) GivePickUp(about);
            break;
        case EventKind::kAmmoPackRemoved:
            if (poster == Poster::kHost) RemovePack(about.pack);
            break;
        default:
            break;
    }
}

void AmmoManager::HandlePickUp(PackEvent const& claim) {
    // Until he hears that a pack is his, he claims it with every step.
    if (FindPack(claim.pack) == packs_.end()) return;
    if (IDriver* const driver = FindDriver(claim.driverId); driver && !driver->MayTake(claim.pack.place))
        return;
    GivePickUp(claim);
    // Removed at once, so that a later claim for the same pack finds nothing and the first one
    // wins. Giving and removing are done here directly, because HandleEvent acts on these two
    // events only when they come from a host elsewhere.
    RemovePack(claim.pack);
    Above().server->PostEvent(claim.ToEvent(EventKind::kAmmoPackCollected));
    Above().server->PostEvent(claim.ToEvent(EventKind::kAmmoPackRemoved));
}

// Computer drivers take packs, and gain nothing.
void AmmoManager::GivePickUp(PackEvent const& grant) {
    // Each machine may hear of a grant, but only the one whose player has that driver number acts
    // on it. Finding the size also proves that the kind exists, which the next line relies on.
    if (!PlayerVehicle() || grant.driverId != PlayerDriver()->driverId || !FindSize(grant.pack)) return;
    FindKind(grant.pack.kind)->GiveTo(*PlayerVehicle(), grant.pack.amount);
}

void AmmoManager::DebugCommand(std::string_view line) {
    std::vector<std::string> words;
    int const count = SplitWords(line, words);
    std::string const what = count >= 2 ? words[1] : "";
    if (count == 2 && (what == "full" || what == "empty")) {
        SetPlayersSupplies(what == "full");
    } else if (what == "frequency" && count == 3) {
        multiplier_ = Tamed(std::atof(words[2].c_str()));
    } else if (what == "frequency") {
        DebugPrintf("Ammo Pack Multiplier = %e", multiplier_);
    } else if (what == "strategy") {
        // Without a number the strategy is only shown. A number that is no strategy changes
        // nothing, so the line below prints what really holds.
        if (count == 3) SetStrategy(std::atoi(words[2].c_str()));
        DebugPrintf("Ammo Pack Strategy = %d", static_cast<int>(strategy_));
    } else {
        DebugPrintf("You have an ammo pool.");
    }
}

}  // namespace tarmavox
