/*
 * Carries out what weapons ask of the world. Their doubles go through ToFixed or Tamed first, so
 * that odd numbers can't leave the range of a Fixed, and then on to the object map, the event
 * server, the sounds, the debris or the ground. Smoke and explosions are only posted as events,
 * while a flash is also shown here at once. ReportHit sorts hits by kind, damaging a building
 * directly but handing a vehicle's damage to the player's vehicle to report. SetRegisteringLibrary
 * has to come before a library registers its items, or the log names the wrong one.
 */
#include "game/weapons/host/weapon_host.h"

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/base/step.h"
#include "game/catalogue/item_catalogue.h"
#include "game/citylife/effects/debris.h"
#include "game/sound/sound_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/rules.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/demolition.h"
#include "game/weapons/objects/boundary.h"
#include "game/weapons/objects/world_objects.h"
#include "game/world/land/solid.h"

namespace tarmavox {
namespace {

constexpr int kFastestDebris = 10'000;  // units per second

// A sound at exactly the player's position goes out as his own, and one that is off by the
// smallest fraction as a sound at a place. Nothing is played while the player has no vehicle.
void SoundForAll(int sound, Vector3 const& position, PlayFlags flags) {
    IVehicle const* const player = PlayerVehicle();
    if (!player) return;
    if (position == player->Position())
        TarmavoxSounds::PlayOwnForAll(sound, position, flags);
    else
        TarmavoxSounds::PlayAtForAll(sound, position, flags);
}

// Each component is limited by itself: 50,000 becomes 32,767 and a NaN becomes 0.
DamageVector ToDamageVector(double const (&v)[3]) {
    return {Tamed(v[0]), Tamed(v[1]), Tamed(v[2])};
}

// Null while the player has no vehicle, which the two distance questions answer with 0.
ModelDimension const* PlayersSize() {
    return PlayerVehicle() ? &ModelDimensions()[PlayerVehicle()->dimensionIndex] : nullptr;
}

}  // namespace

CWeaponTarmavoxInterface& WeaponHost() {
    // Never destroyed: its flashes stand in a world that ends before the program does.
    static auto& host = *new CWeaponTarmavoxInterface;
    return host;
}

// --- Objects ---

ITarmavoxObjectInterface* CWeaponTarmavoxInterface::CreateObject(int modelType) {
    // Without a player driver the object falls into the id range of driver 0. The result is null
    // when the driver has too many objects already.
    return WorldObjects().Create(modelType, PlayerDriver() ? PlayerDriver()->driverId : 0);
}

void CWeaponTarmavoxInterface::DestroyObject(ITarmavoxObjectInterface* object) {
    // The cast gives null for a null pointer and for an object of another class, and both are
    // ignored. Retire only marks the object and posts its removal, so it stays in the map until
    // that event is followed.
    if (auto const* const own = dynamic_cast<CTarmavoxObjectInterface*>(object)) WorldObjects().Retire(*own);
}

void CWeaponTarmavoxInterface::ReportHit(HitRecord const* hit) {
    IVehicle* const player = PlayerVehicle();
    if (!player) return;
    // Keeps the points within 16 bits: 40,000 becomes 32,767 and -40,000 becomes -32,768.
    int const points = std::clamp(hit->points, INT16_MIN, INT16_MAX);
    auto const kind = static_cast<EventKind>(hit->kind);
    // For a building the offset is read as a place in the world, and its tile takes the damage.
    // Such a hit ends at the next check, because its kind isn't kVehicleHit.
    if (kind == EventKind::kStaticObjectDamaged)
        DamageBuildingAt(WorldToTile(ToFixed(RealVector::Of(hit->offset))), points);
    if (kind != EventKind::kVehicleHit) return;
    // The record goes through the player's own vehicle whoever was hit, so victim and attacker
    // have to be named in it.
    DamageRecord record;
    record.damageClass = DamageClass::kWeapon;
    record.amount = points;
    record.cause = static_cast<DamageCause>(hit->damageKind);
    record.victim = hit->targetDriver;
    record.attacker = hit->ownerDriver;
    record.impact = ToDamageVector(hit->offset);
    record.push = ToDamageVector(hit->direction);
    player->ReportDamage(record);
}

// --- What is seen and heard ---

void CWeaponTarmavoxInterface::PostExplosion(double x, double y, double z, int sizeA, int sizeB, int sound) {
    Above().server->PostEvent(ExplosionEvent{ToFixed({x, y, z}), sizeA, sizeB, sound}.ToEvent());
}

void CWeaponTarmavoxInterface::PostSmoke(double x, double y, double z, int puffKind) {
    Above().server->PostEvent(SmokeEvent{ToFixed({x, y, z}), puffKind}.ToEvent());
}

void CWeaponTarmavoxInterface::ShowFlash(double x, double y, double z, double dx, double dy, double dz) {
    // Converted once, so that the flash shown here and the one posted have the same position and
    // direction.
    FlashEvent const flash{ToFixed({x, y, z}), ToFixed({dx, dy, dz})};
    flashes_.Show(flash);
    Above().server->PostEvent(flash.ToEvent());
}

void CWeaponTarmavoxInterface::SpawnDebris(double x, double y, double z, int count, int speed) {
    BurstDebris(ToFixed({x, y, z}), count, speed);
}

void CWeaponTarmavoxInterface::SpawnDebrisAlong(double x, double y, double z, double dx, double dy, double dz,
                                                int count, int speed) {
    BurstDebrisAlong(ToFixed({x, y, z}), ToFixed({dx, dy, dz}), count, speed);
}

void CWeaponTarmavoxInterface::BurstDebris(Vector3 const& position, int count, int speed) {
    // The namespace must be spelled out, because the plain name would find this method and call it
    // without end. A speed of 25,000 is cut to 10,000 and a negative one to 0.
    tarmavox::BurstDebris(position, count, std::clamp(speed, 0, kFastestDebris));
}

void CWeaponTarmavoxInterface::BurstDebrisAlong(Vector3 const& position, Vector3 const& direction, int count,
                                                int speed) {
    tarmavox::BurstDebrisAlong(position, direction, count, std::clamp(speed, 0, kFastestDebris));
}

void CWeaponTarmavoxInterface::PlayWorldSound(int sound, double x, double y, double z) {
    SoundForAll(sound, ToFixed({x, y, z}), PlayFlags::kRestart);
}

void CWeaponTarmavoxInterface::LoopWorldSound(int sound, double x, double y, double z) {
    SoundForAll(sound, ToFixed({x, y, z}), PlayFlags::kLoop);
}

void CWeaponTarmavoxInterface::StopWorldSound(int sound) {
    // Only the number of the sound is passed on, so the place where it was started plays no part.
    TarmavoxSounds::StopForAll(sound);
}

// --- Registrations ---

int CWeaponTarmavoxInterface::RegisterItem(UniqueId const* id, ItemDesc const* item,
                                           UniqueId const* relatedId) {
    // A library may leave a text null, and a string can't be made from a null pointer.
    auto const text = [](char const* given, char const* otherwise) { return given ? given : otherwise; };
    ItemRecord record;
    record.price = item->price;
    record.name = text(item->name, "*unnamed item*");
    record.description = text(item->description, "*no description*");
    record.category = item->category;
    record.kind = item->mountKind;
    record.smallBitmap = text(item->smallBitmap, "");
    record.largeBitmap = text(item->largeBitmap, "");
    record.relatedId = *relatedId;
    // Any refusal is taken to mean that the identity is in use, so the catalogue must then hold an
    // item under it for the log to name. The library gets 1 for an item that was added and 0 for
    // one that wasn't.
    if (Catalogue().AddItem(*id, record) == CatalogueResult::kOk) return 1;
    DebugPrintf("%s: \"%s\" isn't sold, its identity is taken by \"%s\"", registeringLibrary_.c_str(),
                record.name.c_str(), Catalogue().FindItem(*id)->name.c_str());
    return 0;
}

void CWeaponTarmavoxInterface::RegisterAmmoType(AmmoTypeDesc const* type) {
    Ammo().RegisterAmmoType(*type);
}

// --- Questions ---

void CWeaponTarmavoxInterface::SinCosDegrees(double degrees, double* sine, double* cosine) {
    // SinCos is given tenths of a degree. The full turns have to go first, because 5,000 degrees
    // would make 50,000 tenths and be cut to 32,767. With them gone, 450 degrees leave 90 and are
    // passed as 900, and -450 as -900.
    auto const [s, c] = SinCos(ToFixed(std::fmod(degrees, 360) * 10));
    *sine = s.ToDouble();
    *cosine = c.ToDouble();
}

double CWeaponTarmavoxInterface::GetGravityStep() {
    // The speed that a falling thing gains in one step, not the gravity per second.
    return (Rules().gravity * kStepSeconds).ToDouble();
}

double CWeaponTarmavoxInterface::GetGroundHeight(double x, double y, double z) {
    return OpenSpaceAt(ToFixed({x, y, z})).floor.ToDouble();
}

double CWeaponTarmavoxInterface::GetPlayerFrontDistance() {
    return PlayersSize() ? PlayersSize()->frontReach.ToDouble() : 0;
}

double CWeaponTarmavoxInterface::GetPlayerRearDistance() {
    // What is left of the length behind the front reach: a length of 5 with a front reach of 2
    // gives 3.
    return PlayersSize() ? PlayersSize()->length.ToDouble() - GetPlayerFrontDistance() : 0;
}

int CWeaponTarmavoxInterface::GetLanguageStringId(int baseId) {
    return LocalizeStringId(baseId);
}

int CWeaponTarmavoxInterface::GetTargetPosition(double* x, double* y, double* z) {
    // Without a vehicle the three outputs stay as they were. With a vehicle but no target they are
    // overwritten with a default Vector3, so the caller has to go by the result and not by the
    // numbers.
    if (!PlayerVehicle()) return 0;
    IVehicle const* const target = Above().dashboard->GetHudTargetVehicle();
    ToReal(target ? target->Position() : Vector3()).WriteTo(x, y, z);
    return target != nullptr;
}

}  // namespace tarmavox
