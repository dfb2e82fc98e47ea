/*
 * Keeps the other players and their presence in the world in step: whoever enters the table gets a
 * car under his id, and whoever leaves it loses car, copies and sounds. Drivers are looked up by
 * id each time, so the table holds no pointers to them.
 */
#include "game/net/session/player_table.h"

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/sound/sound_events.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/objects/world_objects.h"
#include "texts/game/menus.h"
#include "texts/game/network.h"

namespace tarmavox {
namespace {

void RemoveFromWorld(int id) {
    // The driver may be gone already; the copies and sounds filed under his id are removed all the
    // same.
    if (IDriver* const driver = FindDriver(id)) DestroyVehicle(driver->GetVehicle());
    WorldObjects().RemoveCopiesOf(id);
    TarmavoxSounds::StopSoundsOf(static_cast<std::uint32_t>(id));
}

}  // namespace

bool PlayerTable::InsertPlayer(int id) {
    // An id can belong to a driver who isn't in this table, so the world is asked as well.
    if (id < 0 || entries_.size() >= kMostOthers || Contains(id) || FindDriver(id)) return false;
    DebugPrintf("Player %d joins", id);
    char const* const name = LocalText(text::kUsualName);  // until he tells his own
    Above().dashboard->ShowMessageById(kPlainMessage, text::kPlayerJoining, name);
    CreateNewCar(CarFactory(), NetworkDriverFactory(), id)->GetDriver()->SetName(name);
    entries_[id] = {name};
    SendPlayerStateSoon();  // the newcomer knows nothing of the own kills and damage
    return true;
}

void PlayerTable::NamePlayer(int id, std::string const& name) {
    if (!Contains(id)) return;
    entries_[id] = {name, true};
    if (IDriver* const driver = FindDriver(id)) driver->SetName(name.c_str());
}

bool PlayerTable::DropPlayer(int id) {
    // Extracting ends the membership but keeps the name alive for the message below.
    auto const left = entries_.extract(id);
    if (!left) return false;
    DebugPrintf("Player %d leaves", id);
    Above().dashboard->ShowMessageById(kPlainMessage, text::kPlayerLeaving, left.mapped().name);
    RemoveFromWorld(id);
    return true;
}

void PlayerTable::Clear() {
    for (auto const& [id, entry] : entries_) RemoveFromWorld(id);
    entries_.clear();
}

}  // namespace tarmavox
