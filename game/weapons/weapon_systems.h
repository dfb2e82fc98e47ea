// The weapons that players can mount: each is a library in the weapons folder, found at start-up.
#pragma once

#include <span>
#include <string_view>

#include "platform/files.h"
#include "weapon_api/weapon.h"

namespace tarmavox {

// Beside the program's other data. The player's own folder has none: a library is a program.
platform::Path WeaponsFolder();

// Once, before the catalogue is built. Registers the battery pack, then what the libraries bring, in the
// order of their names, so that all machines number the ammunition alike. A library that is of no use is
// skipped.
void LoadWeaponPlugins(platform::Path const& folder = WeaponsFolder());
// After every car has gone, and its contexts with it.
void UnloadWeaponPlugins();
std::span<IWeaponSystem* const> LoadedWeaponSystems();

// At the beginning of every step, before the cars drive and fire.
void UpdateWeaponSystems();
// A game begins or ends: nothing that was fired or dropped stays.
void ResetWeaponSystems();

// "arsenal weapons"
void RunArsenalCommand(std::string_view line);

}  // namespace tarmavox
