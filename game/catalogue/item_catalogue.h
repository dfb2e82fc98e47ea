// Everything that can be fitted to, bought for or loaded into a car.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "game/base/unique_id.h"
#include "weapon_api/host.h"

namespace tarmavox {

struct ItemRecord {
    std::int32_t price = 0;
    std::string name;           // in the language of the program's start
    std::string description;    // empty for bodies
    std::int32_t category = 0;  // ItemCategory
    // Bodies: row of NamedVehicleSpecs(); engines: the same as their body's. Armour: how slowly it wears.
    // Weapons: MountKind. Mods: ModKind.
    std::int32_t kind = 0;
    // Bodies, engines and tires: row of their table. Armour: the damage that each zone bears.
    std::int32_t index = 0;
    std::string smallBitmap, largeBitmap;
    std::string layerBitmap;  // bodies only
    UniqueId relatedId;       // an engine's body, a weapon's or mod's ammunition
};

// The battery that shields run on. The first ammunition of every car.
inline constexpr UniqueId kBatteryPackId{
    {0x53BF912F, 0x0187C88E, 0x0BF37900, 0xB9FABA00, 0x0187CB02, 0x0CC2AA5C}};

enum class CatalogueResult : std::uint32_t { kOk = 0, kAlreadyThere = 0x8000000F, kNotFound = 0x80000010 };

class cItemDatabase {
public:
    cItemDatabase();

    // Car files name items by their id, so an item never changes once it is there.
    CatalogueResult AddItem(UniqueId const& id, ItemRecord const& item);
    CatalogueResult GetItem(UniqueId const& id, ItemRecord& item) const;
    // Null when there is none.
    ItemRecord const* FindItem(UniqueId const& id) const;
    // Nor when it is of another category: a car file may name anything as its engine.
    ItemRecord const* FindItem(UniqueId const& id, ItemCategory category) const;
    // Dollars; 0 for an unknown item.
    int PriceOf(UniqueId const& id) const;
    // The first item of a category, or the first with that index; the none id without one.
    UniqueId FindFirst(ItemCategory category) const;
    UniqueId FindByIndex(ItemCategory category, int index) const;
    // In ascending order of their ids.
    std::map<UniqueId, ItemRecord> const& Items() const { return items_; }

    // Adds the bodies, engines, tires, armours and mods. Weapon libraries add theirs before.
    void BuildCatalog();
    // "airfoil", "shield", "radar", "hopper" and "radar_detector"; the none id for anything else.
    UniqueId FindItemIdByName(std::string_view name) const;

    // "catalog add NAME COST" and "catalog list".
    void DebugCommand(std::string_view line);

private:
    std::map<UniqueId, ItemRecord> items_;
    std::map<std::string, UniqueId, std::less<>> names_;
    std::uint32_t lastHandMadeId_ = 1;
};

// The game's one catalogue.
cItemDatabase& Catalogue();

}  // namespace tarmavox
