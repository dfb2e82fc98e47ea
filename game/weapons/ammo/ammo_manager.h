// Ammunition: its types, the cars' supplies, and the packs that lie on the roads.
//
// Every machine has its own packs. The host, or the single player, places them and decides who gets one.
// ammo_manager.cpp keeps and hands them out, pack_placing.cpp says where they come to lie, pack_snapshot.cpp
// tells a guest of them.
#pragma once

#include <map>
#include <memory_resource>
#include <span>
#include <string_view>

#include "game/base/bytes.h"
#include "game/weapons/ammo/pack_events.h"
#include "game/weapons/ammo/pack_kinds.h"
#include "game/weapons/objects/world_object.h"

namespace tarmavox {

// How many missing packs a pass over all kinds makes up for. The numbers are those of the "ammo" command.
enum class PackStrategy : int { kNone, kOnePack, kOneOfEachKind, kAll };

// Whose program an event comes from.
enum class Poster { kThisProgram, kHost, kGuest };

class AmmoManager {
public:
    // Once at start-up.
    void Register();

    // --- Types and supplies ---
    // A known id is ignored.
    void RegisterAmmoType(AmmoTypeDesc const& type);
    // The types in the order of their registration, then the pick-ups.
    std::span<AmmoTypeRecord const> Kinds() const { return kinds_; }
    // 0 for what is no type of ammunition.
    int GetAmmoMaximum(UniqueId const& id) const;
    // An empty one for every type that the car lacks.
    void CreateAmmoSlots(IVehicle& vehicle) const;
    void ClearAmmoSlots(IVehicle& vehicle) const;

    // --- Placing ---
    // How many packs there are at a multiplier of 1.
    int CountAmmoPacks() const;
    // Packs for every hundred road tiles.
    void SetPackMultiplier(double density);
    // What is no strategy changes nothing.
    void SetStrategy(int number);
    // Once per step: turns the packs, and makes up for those that were taken.
    void Update();
    // A destroyed car's supplies, around it.
    void DropVehicleAmmo(IVehicle const& vehicle);
    // On this machine only. False for an unknown kind or size, and when the city is full of packs.
    bool SpawnAmmoPack(AmmoPack const& pack, int scatteredBy = kNobody);
    void RemoveAllAmmoPacks();
    std::vector<AmmoPack> Packs() const;

    // --- Collecting ---
    // A car touches the pack with that serial, and claims it if it needs it.
    void PickUpAmmoPack(int serial, IVehicle const& vehicle);
    void HandleEvent(ServerEvent const& event, Poster poster);
    // A guest has left: what he has scattered goes for all players.
    void RemovePacksOf(int driverId);

    // --- For a player who joins ---
    void SendAmmoPacks(ByteWriter& out) const;
    void ReceiveAmmoPacks(ByteReader& in);

    // "ammo full", "ammo empty", "ammo frequency [N]", "ammo strategy [N]"
    void DebugCommand(std::string_view line);

private:
    static constexpr int kNobody = -1;
    struct PlacedPack {
        PlacedPack(AmmoPack const& pack, int modelType, int scatteredBy)
            : pack(pack), scatteredBy(scatteredBy), object(modelType) {}
        AmmoPack pack;
        int scatteredBy;  // the guest
        CTarmavoxObjectInterface object;
    };
    using PackMap = std::pmr::map<int, PlacedPack>;  // by serial

    AmmoTypeRecord const* FindKind(UniqueId const& id) const;
    PackSize* FindSize(AmmoPack const& pack);
    PackMap::iterator FindPack(AmmoPack const& pack);

    void SpinPacks();
    void PlaceMissingPacks();
    // False when none was missing, or there was no place for it.
    bool PlaceOne(AmmoTypeRecord const& kind, PackSize const& size);
    // Here and on every other machine.
    bool PostPackEvent(AmmoPack const& pack);

    void PostPickUp(IVehicle const& vehicle, AmmoPack const& pack);
    void HandlePickUp(PackEvent const& claim);
    void GivePickUp(PackEvent const& grant);
    void RemovePack(AmmoPack const& pack);
    PackMap::iterator Erase(PackMap::iterator pack);

    std::vector<AmmoTypeRecord> kinds_ = BuiltInPickUps();
    std::pmr::unsynchronized_pool_resource memory_;
    PackMap packs_{&memory_};
    std::pmr::multimap<AmmoPack, int> serials_{&memory_};  // of the same packs
    std::map<int, int> scattered_;                         // by each guest
    int nextSerial_ = 0;
    double multiplier_ = 1;
    PackStrategy strategy_ = PackStrategy::kOneOfEachKind;
    int msSincePass_ = 0;
    int spinTenths_ = 0;
};

AmmoManager& Ammo();

}  // namespace tarmavox
