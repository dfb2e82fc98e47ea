/*
 * Decides which catalogue items suit a car, what its parts are worth, and moves parts and cash
 * when a deal is made. BuyItem ties this together: it checks need and cash, asks about a trade-in
 * where a part must give way, sells that part and fits the new one. Each change of cash goes
 * through the player's channel, while reading it is direct.
 */
#include "game/screens/garage/trading.h"

#include <algorithm>

#include "game/base/language.h"
#include "game/career/car_service.h"
#include "game/career/player.h"
#include "game/display/boxes.h"
#include "game/screens/garage/screen_parts.h"
#include "texts/game/garage.h"

namespace tarmavox {
namespace {

// An engine is offered only for the frame it names in relatedId; the other categories are offered
// to any car. Slots without a case of their own mean weapons.
bool BelongsTo(PartSlot slot, ItemRecord const& item, CCarConfig const& car) {
    switch (slot) {
        case PartSlot::kEngine:
            return item.category == kEngineItem && item.relatedId == car.frame.id;
        case PartSlot::kTires:
            return item.category == kTiresItem;
        case PartSlot::kMods:
            return item.category == kModItem || item.category == kArmorItem;
        default:
            return item.category == kWeaponItem;
    }
}

template <class Part>
bool IsDestroyed(Part const& part) {
    return GetDamagePercent(part) >= 100;
}

// A part of price 500 that takes 120 to repair is worth 380. A destroyed one brings nothing, and
// neither does one whose repair costs more than it did.
template <class Part>
int WornValue(Part const& part, int price) {
    return IsDestroyed(part) ? 0 : std::max(price - GetRepairPrice(part), 0);
}

// The same engine or tires can be bought again only to replace destroyed ones, and armor only if
// there is none or it is destroyed. Weapons depend on mounts, so a second of the same kind is
// possible.
bool HasUseFor(CCarConfig const& car, UniqueId const& id, ItemRecord const& item) {
    switch (item.category) {
        case kEngineItem:
            return !HasItem(car, id) || IsDestroyed(car.engine);
        case kTiresItem:
            return !HasItem(car, id) || IsDestroyed(car.tires);
        case kArmorItem:
            return !car.armor.id || IsDestroyed(car.armor);
        case kModItem:
            return !HasItem(car, id);
        case kWeaponItem:
            return HasFreeMount(car, item);
        default:
            return false;
    }
}

}  // namespace

std::vector<UniqueId> ItemsFor(PartSlot slot, CCarConfig const& car) {
    std::vector<UniqueId> items;
    for (auto const& [id, item] : Catalogue().Items())
        if (BelongsTo(slot, item, car)) items.push_back(id);
    return items;
}

// An empty id means that nothing has to give way and BuyItem asks no question.
UniqueId PartReplacedBy(CCarConfig const& car, ItemRecord const& item) {
    return item.category == kEngineItem  ? car.engine.id
           : item.category == kTiresItem ? car.tires.id
                                         : UniqueId();
}

bool HasFreeMount(CCarConfig const& car, ItemRecord const& weapon) {
    int const group = MountGroupOf(weapon.kind);
    // A kind in group -1 takes up no counted mount, and the test must come first because -1 is no
    // index.
    return group == -1 || car.mountsTaken[group] < car.mounts[group];
}

bool AskToTrade(UniqueId const& old, int oldValue, ItemRecord const& item) {
    ItemRecord const* const given = Catalogue().FindItem(old);
    // Without a known old part there is nothing to trade, which counts as consent.
    if (!given) return true;
    std::string const question = std::string(LocalText(text::kTradeThe)) + ' ' + given->name + " (" +
                                 Dollars(oldValue) + ") " + LocalText(text::kForThe) + ' ' + item.name +
                                 " (" + Dollars(item.price) + ")?";
    return RunMessageBox(kNoticeBox, question, kYes | kNo) == kYes;
}

bool CheckRoadworthy(CCarConfig const& car) {
    if (car.engine.id && car.tires.id) return true;
    // A car that lacks both is told about the engine first.
    RunMessageBoxById(kNoticeBox, car.engine.id ? text::kNeedsTires : text::kNeedsEngine, kOk);
    return false;
}

// Spending the last of the cash is allowed. A price of 0 succeeds too, so callers who need
// something to pay for test that themselves.
bool Pay(int price) {
    if (price > Player().GetCash()) return false;
    Player().Channel().SpendCash(price);
    return true;
}

// Engine, tires and armor are valued by the wear of the part now in the car, so the id should be
// that of the fitted part. Other items bring their full price.
int GetTradeInValue(CCarConfig const& car, UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id);
    if (!item) return 0;
    switch (item->category) {
        case kEngineItem:
            return WornValue(car.engine, item->price);
        case kTiresItem:
            return WornValue(car.tires, item->price);
        case kArmorItem:
            return WornValue(car.armor, item->price);
        default:
            return std::max(item->price, 0);
    }
}

bool CanBuySelected(CCarConfig const& car, UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id);
    // The full price must be at hand; what the old part would bring isn't counted.
    return item && HasUseFor(car, id, *item) && item->price <= Player().GetCash();
}

// Engine and tires can't be sold by themselves, but BuyItem still trades them in, since SellItem
// doesn't apply this rule.
bool CanSellCurrent(CCarConfig const& car, UniqueId const& id) {
    return HasItem(car, id) && id != car.engine.id && id != car.tires.id;
}

bool BuyItem(CCarConfig& car, UniqueId const& id) {
    if (!CanBuySelected(car, id)) return false;
    ItemRecord const& item = *Catalogue().FindItem(id);
    if (UniqueId const old = PartReplacedBy(car, item)) {
        if (!AskToTrade(old, GetTradeInValue(car, old), item)) return false;
        SellItem(car, old);
    }
    if (!AddItem(car, id)) return false;
    // The price is taken only after AddItem has accepted the part.
    Player().Channel().SpendCash(item.price);
    return true;
}

// The id is a copy, so it stays valid even if the caller passes the car's own field and removal
// clears it. The value is read before the part goes, since its wear is stored in the car.
void SellItem(CCarConfig& car, UniqueId id) {
    if (!HasItem(car, id)) return;
    Player().Channel().AddCash(GetTradeInValue(car, id));
    RemoveItem(car, id);
}

}  // namespace tarmavox
