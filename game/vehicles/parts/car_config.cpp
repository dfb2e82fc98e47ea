/*
 * Turns a car into a plain description and back, and reads, writes and prices that description.
 * DescribeCar and Read both fill a CCarConfig in the same order: the body's mounts, weapons
 * through AddWeapon, ammunition, capacities, mods and last the value. BuildCar takes a finished
 * config and refits a car from it. Read and Write must agree field by field, because the stream
 * carries no tags. AddWeapon and AddAmmoEntry don't touch the value, so UpdateValue has to follow
 * them.
 */
#include "game/vehicles/parts/car_config.h"

#include <algorithm>
#include <numeric>

#include "game/base/debug.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

// --- The stream. Car files hold the same values in the same order. ---

UniqueId ReadId(ByteReader& in) {
    UniqueId id;
    for (std::uint32_t& word : id.words) word = in.U32Le();
    return id;
}

void WriteId(ByteWriter& out, UniqueId const& id) {
    for (std::uint32_t const word : id.words) out.U32Le(word);
}

// Longer texts than a signed length can tell are a sign of damage; reading on finds the end at once.
std::string ReadText(ByteReader& in) {
    int const length = in.I16Le();
    return in.Text(length < 0 ? in.Left() + 1 : length);
}

void WriteText(ByteWriter& out, std::string const& text) {
    // Cut to 32767 bytes, because ReadText takes the length as signed and treats a negative one as
    // damage.
    std::size_t const length = std::min<std::size_t>(text.size(), INT16_MAX);
    out.U16Le(static_cast<std::uint32_t>(length));
    out.Put(std::as_bytes(std::span(text).first(length)));
}

template <typename ReadEntry>
void ReadList(ByteReader& in, ReadEntry readEntry) {
    // Asking the reader each time ends the loop early; a damaged count could otherwise demand
    // billions of entries.
    for (std::uint32_t count = in.U32Le(); count > 0 && in.Ok(); --count) readEntry();
}

// What is counted in a car. No car comes near the limit, and damaged files can't make prices overflow.
int ReadAmount(ByteReader& in) {
    constexpr int kMost = 1'000'000;
    return std::clamp(in.I32Le(), 0, kMost);
}

void ReadZones(ByteReader& in, CCarConfig::ZonedPart& part) {
    part.maximum = ReadAmount(in);
    for (int& damage : part.damage) damage = ReadAmount(in);
}

void WriteZones(ByteWriter& out, CCarConfig::ZonedPart const& part) {
    out.U32Le(part.maximum);
    for (int const damage : part.damage) out.U32Le(damage);
}

void WritePart(ByteWriter& out, CCarConfig::Part const& part) {
    WriteId(out, part.id);
    out.U32Le(part.maximum);
    out.U32Le(part.damage);
}

// --- The value ---

// A part without a maximum counts as new.
std::int64_t WornPrice(UniqueId const& id, int maximum, int damage) {
    std::int64_t const price = Catalogue().PriceOf(id);
    // The undamaged share of the price: 10 damage of 40 on a part of 800 dollars leaves 30 * 800 /
    // 40 = 600. The 64-bit price keeps the product from overflowing.
    return maximum <= 0 ? price : (maximum - damage) * price / maximum;
}

// Each bound belongs to the lower band: 1000 miles still give 0.8, and 1001 give 0.7. Only a car
// with 0 miles keeps its full price.
double MileageFactor(int miles) {
    if (miles > 10000) return 0.5;
    if (miles > 5000) return 0.6;
    if (miles > 1000) return 0.7;
    if (miles > 100) return 0.8;
    return miles != 0 ? 0.9 : 1.0;
}

int MeanDamage(CCarConfig::ZonedPart const& part) {
    return std::accumulate(part.damage.begin(), part.damage.end(), 0) / kZoneCount;
}

BodyType const* BodyOf(UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id, kBodyItem);
    return item ? &BodyTypes()[item->index] : nullptr;
}

}  // namespace

// The groups stand in the order of CCarConfig::mounts, because AddWeapon adds up the ones before a
// group to find its first mount number.
int MountGroupOf(int mountKind) {
    return mountKind == kAnyFrontMount  ? 0
           : mountKind == kMissileMount ? 1
           : mountKind == kRearMount    ? 2
                                        : -1;
}

std::optional<CCarConfig> CCarConfig::Read(ByteReader& in) {
    CCarConfig config;
    config.name = ReadText(in);
    config.skin = ReadText(in);
    config.plate = ReadText(in);
    if (config.name.empty()) {
        if (config.plate.empty()) config.plate = CCarConfig().plate;
        config.name = config.plate;
    }
    in.Skip(4);  // the value, which follows from the rest
    config.mileage = ReadAmount(in);
    config.carId = ReadId(in);
    config.frame.id = ReadId(in);
    // The places have to be known before the weapons are read. With an unknown body they stay at
    // 0, and AddWeapon turns down whatever needs a front, missile or rear mount.
    if (BodyType const* const body = BodyOf(config.frame.id))
        std::copy_n(body->mounts, 3, config.mounts.begin());
    ReadZones(in, config.frame);
    ReadList(in, [&] {
        // Read in a statement of its own: the mount comes first in the stream, and the order in
        // which a call evaluates its arguments isn't fixed.
        int const mount = in.I32Le();
        config.AddWeapon(ReadId(in), mount);
    });
    // Braces evaluate from left to right, so the three reads follow the stream; a call with
    // parentheses wouldn't promise that.
    config.engine = {ReadId(in), ReadAmount(in), ReadAmount(in)};
    config.armor.id = ReadId(in);
    ReadZones(in, config.armor);
    config.tires = {ReadId(in), ReadAmount(in), ReadAmount(in)};
    config.tankSize = ReadAmount(in);
    config.gas = ReadAmount(in);
    ReadList(in, [&] {
        // AddWeapon may have made the entry already; then it is filled in here rather than
        // doubled.
        Ammo& entry = config.AddAmmoEntry(ReadId(in));
        entry.capacity = ReadAmount(in);
        entry.count = ReadAmount(in);
    });
    // Replaces the capacity just read wherever a weapon uses the ammunition. Other entries keep
    // theirs.
    config.RecomputeAmmoCapacities();
    ReadList(in, [&] { config.mods.push_back(ReadId(in)); });
    config.UpdateValue();
    return in.Ok() ? std::optional(std::move(config)) : std::nullopt;
}

void CCarConfig::Write(ByteWriter& out) const {
    for (std::string const* const text : {&name, &skin, &plate}) WriteText(out, *text);
    // Read skips these four bytes and works the value out anew, but they have to be here to keep
    // the later fields in place.
    out.U32Le(value);
    out.U32Le(mileage);
    WriteId(out, carId);
    WriteId(out, frame.id);
    WriteZones(out, frame);
    out.U32Le(static_cast<std::uint32_t>(weapons.size()));
    for (Weapon const& weapon : weapons) {
        out.U32Le(weapon.mount);
        WriteId(out, weapon.id);
    }
    WritePart(out, engine);
    WriteId(out, armor.id);
    WriteZones(out, armor);
    WritePart(out, tires);
    out.U32Le(tankSize);
    out.U32Le(gas);
    out.U32Le(static_cast<std::uint32_t>(ammo.size()));
    for (Ammo const& entry : ammo) {
        WriteId(out, entry.id);
        out.U32Le(entry.capacity);
        out.U32Le(entry.count);
    }
    out.U32Le(static_cast<std::uint32_t>(mods.size()));
    for (UniqueId const& mod : mods) WriteId(out, mod);
}

int CCarConfig::AddWeapon(UniqueId const& id, int mount) {
    ItemRecord const* const item = Catalogue().FindItem(id, kWeaponItem);
    if (!item) return -1;
    auto const isFull = [&](int group) { return mountsTaken[group] >= mounts[group]; };
    int group = MountGroupOf(item->kind);
    if (group == 0 && isFull(0)) group = 1;  // guns fit where missiles do
    // A weapon outside the groups keeps the mount it was given and takes up no place.
    if (group >= 0) {
        if (isFull(group)) return -1;
        // Mounts are numbered through the groups. With mounts of {2, 1, 1}, the search for a rear
        // weapon starts at 2 + 1 = 3; a gun that finds both front places full starts at 2, the
        // missile place.
        mount = std::accumulate(mounts.begin(), mounts.begin() + group, 0);
        while (std::ranges::count(weapons, mount, &Weapon::mount)) ++mount;
        ++mountsTaken[group];
    }
    weapons.push_back({id, mount});
    if (item->relatedId) AddAmmoEntry(item->relatedId);
    return static_cast<int>(weapons.size()) - 1;
}

// The reference points into the vector, so it holds only until the next entry is added.
CCarConfig::Ammo& CCarConfig::AddAmmoEntry(UniqueId const& id) {
    auto const found =
        std::find_if(ammo.begin(), ammo.end(), [&](Ammo const& entry) { return entry.id == id; });
    if (found != ammo.end()) return *found;
    ammo.push_back({id});
    return ammo.back();
}

void CCarConfig::RecomputeAmmoCapacities() {
    for (Ammo& entry : ammo) {
        entry.weapons = 0;
        entry.capacityPerWeapon = Above().weapons->GetAmmoMaximum(entry.id);
    }
    for (Weapon const& weapon : weapons) {
        ItemRecord const* const item = Catalogue().FindItem(weapon.id);
        // Each weapon adds one share to its ammunition: at 50 per weapon, the second gun raises
        // the capacity from 50 to 100. An entry that no weapon uses keeps its old capacity.
        for (Ammo& entry : ammo)
            if (item && entry.id == item->relatedId)
                entry.capacity = ++entry.weapons * entry.capacityPerWeapon;
    }
}

void CCarConfig::UpdateValue() {
    std::int64_t price = WornPrice(frame.id, frame.maximum, MeanDamage(frame));
    price += WornPrice(engine.id, engine.maximum, engine.damage);
    price += WornPrice(armor.id, armor.maximum, MeanDamage(armor));
    price += WornPrice(tires.id, tires.maximum, tires.damage);
    for (Weapon const& weapon : weapons) price += Catalogue().PriceOf(weapon.id);
    for (Ammo const& entry : ammo)  // nobody pays for the charge of the battery
        if (entry.id != kBatteryPackId) price += std::int64_t{entry.count} * Catalogue().PriceOf(entry.id);
    for (UniqueId const& mod : mods) price += Catalogue().PriceOf(mod);
    // The limit fits an int, and the factor never raises it. Parts worth 20000 dollars in a car
    // with 12000 miles give 20000 * 0.5 = 10000.
    constexpr std::int64_t kMost = 1'000'000'000;
    value = static_cast<int>(std::clamp<std::int64_t>(price, 0, kMost) * MileageFactor(mileage));
    DebugPrintf("Value of Car = $%d", value);
}

void BuildCar(CCarConfig const& config, IVehicle& car) {
    car.StripEquipment();
    car.name = config.name;
    car.plate = config.plate;
    car.value = config.value;
    car.carId = config.carId;
    car.odometer = config.mileage * 10;
    car.nextFuelMark = car.nextChargeMark = car.odometer;
    car.feetToCount = Fixed();

    // Each part is fitted before its damage is set, because a zone's damage is held to its maximum
    // and setting a new maximum clears the zones.
    car.SetBodyItem(config.frame.id);
    for (int zone = 0; zone < kZoneCount; ++zone) car.frame.SetZoneDamage(zone, config.frame.damage[zone]);
    for (CCarConfig::Weapon const& weapon : config.weapons) car.AddWeaponById(weapon.id, weapon.mount);
    car.SetEngineItem(config.engine.id);
    car.engine.SetDamage(config.engine.damage);
    car.SetArmorItem(config.armor.id);
    for (int zone = 0; zone < kZoneCount; ++zone) car.armor.SetZoneDamage(zone, config.armor.damage[zone]);
    car.SetTireItem(config.tires.id);
    car.tires.SetDamage(config.tires.damage);
    // The car's own tank sets the limit, not the config's tankSize: 300 in a tank of 200 leaves
    // 200.
    car.fuel = std::clamp(config.gas, 0, car.tankSize);
    for (CCarConfig::Ammo const& entry : config.ammo)
        for (AmmoSlot& slot : car.ammoSlots)
            if (slot.ammoTypeId == entry.id) slot.count = entry.count;
    for (UniqueId const& mod : config.mods) car.InstallModById(mod);

    if (Catalogue().FindItem(config.frame.id, kBodyItem)) car.SetBodyType(car.bodyType);
    if (Catalogue().FindItem(config.engine.id, kEngineItem)) car.SetEngineType(car.engineType);
    if (Catalogue().FindItem(config.tires.id, kTiresItem)) car.SetTireType(car.tireType);
    // Has to follow the loop over the ammunition, which may have given the first slot another
    // count.
    if (!car.ammoSlots.empty()) car.ammoSlots.front().count = 100;  // a charged battery
    if (car.GetModel()) car.GetModel()->SetSkin(config.skin);
    car.SelectFirstWeapon();
    car.UpdateStatusColors();
}

CCarConfig DescribeCar(IVehicle const& car) {
    CCarConfig config;
    config.name = car.name;
    config.plate = car.plate;
    if (car.GetModel()) config.skin = car.GetModel()->SkinName();
    // Tenths of a mile are dropped: an odometer of 12345 gives 1234.
    config.mileage = car.odometer / 10;
    config.carId = car.carId;
    auto const zones = [](ZonedPart const& part) {
        CCarConfig::ZonedPart copy{part.itemId, part.MaxZoneDamage(), {}};
        for (int zone = 0; zone < kZoneCount; ++zone) copy.damage[zone] = part.ZoneDamage(zone);
        return copy;
    };
    config.frame = zones(car.frame);
    config.armor = zones(car.armor);
    config.engine = {car.engine.itemId, car.engine.GetMaxDamage(), car.engine.GetDamage()};
    config.tires = {car.tires.itemId, car.tires.GetMaxDamage(), car.tires.GetDamage()};
    config.tankSize = car.tankSize;
    config.gas = car.fuel;
    // AddWeapon checks the places and numbers the weapons itself, so this has to come first;
    // otherwise every weapon with a mount group would be turned down.
    config.mounts = car.frame.mounts;
    for (auto const& [mount, weapon] : car.Mounts())
        config.AddWeapon(*weapon.system->GetWeaponTypeId(), mount);
    for (AmmoSlot const& slot : car.ammoSlots) {
        CCarConfig::Ammo& entry = config.AddAmmoEntry(slot.ammoTypeId);
        entry.capacity = slot.maximum;
        entry.count = slot.count;
    }
    config.RecomputeAmmoCapacities();
    for (ICarMod const* const mod : car.mods) config.mods.push_back(mod->ItemId());
    config.UpdateValue();
    return config;
}

}  // namespace tarmavox
