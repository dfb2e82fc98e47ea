// Buying and selling parts for money, and what garage and factory both ask of a car.
#pragma once

#include <vector>

#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/parts/car_config.h"

namespace tarmavox {

// The places of a car that take parts, by their numbers in the maps of hot spots.
enum class PartSlot { kEngine = 1, kTires, kMods, kMissiles, kGuns, kRear };

// What the shop shows for a place, in the catalogue's order. All weapons are shown together, armour with
// mods.
std::vector<UniqueId> ItemsFor(PartSlot slot, CCarConfig const& car);
// The engine or the tires that would have to make room for an item; the none id for anything else.
UniqueId PartReplacedBy(CCarConfig const& car, ItemRecord const& item);
bool HasFreeMount(CCarConfig const& car, ItemRecord const& weapon);
// Asks the player whether he gives the one for the other.
bool AskToTrade(UniqueId const& old, int oldValue, ItemRecord const& item);
// Tells the player when engine or tires are missing.
bool CheckRoadworthy(CCarConfig const& car);

// False, and nothing is taken, unless the player's money reaches.
bool Pay(int price);

int GetTradeInValue(CCarConfig const& car, UniqueId const& id);
bool CanBuySelected(CCarConfig const& car, UniqueId const& id);
// Engines and tires are only traded in.
bool CanSellCurrent(CCarConfig const& car, UniqueId const& id);
// Asks before it trades in an engine or tires.
bool BuyItem(CCarConfig& car, UniqueId const& id);
void SellItem(CCarConfig& car, UniqueId id);

}  // namespace tarmavox
