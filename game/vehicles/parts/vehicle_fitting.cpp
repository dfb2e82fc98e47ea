// Making a vehicle: from a description, from rows of the car tables, and from items of the catalogue.
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/car/car_sounds.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/vehicles/vehicle_command.h"

namespace tarmavox {

// Leaves the damage capacities, mounts, weight and tank alone. Without a model only the figures
// are set, so a model created later has to be given its id separately.
void IVehicle::ApplySpec(VehicleSpec const& spec) {
    if (model_) model_->Create(spec.modelId);
    grip = spec.grip;  // of this step only: the tires bring their own
    topSpeed = baseTopSpeed = spec.topSpeed;
    maxSteering = spec.maxSteering;
    name = spec.name;
    dimensionIndex = DimensionIndexOf(spec.modelId);
    gears = spec.gears;
    if (isPlayerCar) LoadEngineSounds();
}

// Sets grip and baseGrip afresh, which discards any change from tires, so SetTireType has to come
// after it. Capacity, mounts and tank are left to SetBodyItem.
void IVehicle::SetBodyType(int row) {
    BodyType const& body = BodyTypes()[row];
    bodyType = row;
    if (model_) model_->Create(body.modelId);
    grip = baseGrip = body.grip;
    weight = body.weight;
    dimensionIndex = body.dimensionIndex;
    maxSteering = body.maxSteering;
    if (isPlayerCar) LoadEngineSounds();
}

void IVehicle::SetEngineType(int row) {
    EngineType const& type = EngineTypes()[row];
    engineType = row;
    gears = type.gears;
    // Overwrites the top speed and, above, the gears of an earlier ApplySpec, so whichever of the
    // two is called last counts.
    topSpeed = baseTopSpeed = type.topSpeed;
}

void IVehicle::SetTireType(int row) {
    tireType = row;
    // Added to what is there, not set: body row 3 with tire row 2 gives 7 - 1 = 6. Calling it
    // twice without SetBodyType in between adds the change twice.
    grip += TireTypes()[row].gripChange;
    baseGrip += TireTypes()[row].gripChange;
}

void IVehicle::SetBodyItem(UniqueId const& id) {
    // Used when the catalogue doesn't know the item. The frame then still gets a capacity, while
    // body type, mounts, weight and tank stay as they were.
    int capacity = 100;
    frame.itemId = id;
    if (ItemRecord const* const item = Catalogue().FindItem(id, kBodyItem)) {
        BodyType const& body = BodyTypes()[item->index];
        bodyType = item->index;
        capacity = body.maxFrameDamage;
        tankSize = body.fuelTank;
        weight = body.weight;
        dimensionIndex = body.dimensionIndex;
        frame.mounts = {body.mounts[0], body.mounts[1], body.mounts[2]};
        frame.carryCapacity = body.carryCapacity;
    }
    frame.SetMaxDamage(capacity);
    RemoveAllWeapons();  // the new body has other mounts
}

void IVehicle::SetEngineItem(UniqueId const& id) {
    engine.itemId = id;
    // An unknown item keeps the previous engine row, and the capacity below is taken from that.
    // Speed and gears aren't touched here; they come from SetEngineType or ApplySpec.
    if (ItemRecord const* const item = Catalogue().FindItem(id, kEngineItem)) engineType = item->index;
    engine.SetMaxDamage(EngineTypes()[engineType].maxDamage);
}

void IVehicle::SetArmorItem(UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id, kArmorItem);
    armor.itemId = id;
    // For armour the catalogue's kind is the wear divisor and its index the capacity of each zone.
    // With kind 5, a zone that absorbs 20 points wears by 4. An unknown item gives a divisor of 0,
    // which SetArmorValue raises to 1, and no capacity.
    armor.SetArmorValue(item ? item->kind : 0);
    armor.SetMaxDamage(item ? item->index : 0);
}

void IVehicle::SetTireItem(UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id, kTiresItem);
    tires.itemId = id;
    if (item) tireType = item->index;
    // Tires that the catalogue doesn't know last for 10 points and keep the earlier row's other
    // properties.
    tires.SetMaxDamage(item ? TireTypes()[tireType].maxDamage : 10);
}

// The mods are members of the vehicle, so the pointer returned is only borrowed and the caller
// must not delete it. Radar and radar detector are switched on at once; the others are merely
// installed.
ICarMod* IVehicle::InstallModByItem(UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id, kModItem);
    if (!item) return nullptr;
    auto const install = [&](ICarMod& mod) {
        mod.Install(id);
        return &mod;
    };
    switch (static_cast<ModKind>(item->kind)) {
        case ModKind::kShields:
            return install(shields);
        case ModKind::kHopper:
            return install(hopper);
        case ModKind::kAirFoil:
            return install(airfoil);
        case ModKind::kRadar:
            install(radar)->Activate();
            return &radar;
        case ModKind::kRadarDetector:
            install(radarDetector)->Activate();
            return &radarDetector;
    }
    return nullptr;
}

void IVehicle::InstallModById(UniqueId const& id) {
    // An item that is already fitted is skipped, so it isn't installed and listed a second time.
    for (ICarMod const* const mod : mods)
        if (mod->ItemId() == id) return;
    if (ICarMod* const mod = InstallModByItem(id)) mods.push_back(mod);
}

void IVehicle::EquipStockParts(int bodyRow, int engineRow, int tireRow) {
    BodyType const& body = BodyTypes()[bodyRow];
    // A row of -1 asks for the body's own default: body 3 brings engine 9 and tires 2. A part that
    // has no item in the catalogue is left as it was.
    if (engineRow == -1) engineRow = body.defaultEngine;
    if (tireRow == -1) tireRow = body.defaultTires;
    if (UniqueId const id = Catalogue().FindByIndex(kBodyItem, bodyRow)) SetBodyItem(id);
    if (UniqueId const id = Catalogue().FindByIndex(kEngineItem, engineRow)) SetEngineItem(id);
    if (UniqueId const id = Catalogue().FindByIndex(kTiresItem, tireRow)) SetTireItem(id);
}

void IVehicle::EquipForAI() {
    engine.itemId = {};
    engine.SetMaxDamage(50);
    frame.itemId = {};
    // Only the row number comes from the body table. The mounts, capacity, weight and tank below
    // are set by hand and differ from that row, so a change to kBodies doesn't reach them.
    bodyType = 2;
    frame.mounts = {2, 2, 3};
    frame.SetMaxDamage(100);
    weight = 3000;
    tankSize = 500;
    Above().weapons->CreateAmmoSlots(*this);
    RemoveAllWeapons();
    if (UniqueId const id = Catalogue().FindFirst(kArmorItem)) SetArmorItem(id);
    if (UniqueId const id = Catalogue().FindFirst(kTiresItem)) SetTireItem(id);
    // Has to follow SetTireItem, which sets the row from the item. The capacity of that item
    // remains, but the other properties are now those of row 0.
    tireType = 0;
    fuel = tankSize;
}

void IVehicle::ClearParts(int maxEngineDamage) {
    armor.SetMaxDamage(0);
    frame.SetMaxDamage(0);
    engine.SetMaxDamage(maxEngineDamage);
    bodyType = engineType = tireType = 0;
}

void IVehicle::StripEquipment() {
    if (isPlayerCar) StopEngineLoop();
    // The weapons go before the ammo slots are cleared below, because their entries point into
    // those slots.
    RemoveAllWeapons();
    // The list holds only pointers to the vehicle's own mods, so clearing it wouldn't uninstall
    // them.
    for (ICarMod* const mod : mods) mod->Uninstall();
    mods.clear();
    Above().weapons->ClearAmmoSlots(*this);
    Above().weapons->CreateAmmoSlots(*this);
    pitch = roll = heading = 0;
    knockback = {};
    yawSpin = pitchSpin = rollSpin = 0;
    speed = 0;
    inReverse = spinning = false;
    spinOutTimer = Fixed();
    if (driver_) driver_->throttle = 0;
    UpdateGroundContact();
    rpm = 1000;
}

void IVehicle::MakePlayerVehicle() {
    // Set first, since ApplySpec and SetBodyType load the engine sounds only for a car with this
    // flag.
    isPlayerCar = true;
    LoadEngineSounds();
    RegisterVehicleCommand();
    Above().weapons->CreateAmmoSlots(*this);
    Above().career->PrepareScenarioCar();
    // Comes last so that the dashboard shows the car as the career has prepared it.
    UpdateStatusColors();
}

}  // namespace tarmavox
