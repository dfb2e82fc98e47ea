/*
 * Opens the weapon libraries of a folder, gets a weapon system from each one's factory, and passes
 * updates, resets and the final Destroy on to these systems. The registry holds the libraries next
 * to the systems because the systems' code lies in them, so a system must be destroyed before its
 * library goes. Objects in the map are cleared only after the weapons have let go of them.
 */
#include "game/weapons/weapon_systems.h"

#include <vector>

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/base/letters.h"
#include "game/base/step.h"
#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "game/weapons/ai_weapon.h"
#include "game/weapons/ammo/ammo_manager.h"
#include "game/weapons/host/weapon_host.h"
#include "game/weapons/objects/world_objects.h"
#include "platform/library.h"
#include "texts/game/ammunition.h"

namespace tarmavox {
namespace {

struct WeaponLibrary {
    std::string name;
    platform::Library code;
};

// The systems are plain pointers that the factories have returned. They are given up through
// Destroy, not deleted.
struct Registry {
    std::vector<WeaponLibrary> libraries;
    std::vector<IWeaponSystem*> systems;
};

Registry& Loaded() {
    // Never destroyed: a car that outlives it would call into a library that has gone.
    static Registry& registry = *new Registry;
    return registry;
}

class ArsenalCommand : public debug_command {
public:
    ArsenalCommand() : debug_command("arsenal", "arsenal [weapons]") {}
    void Run(std::string const& line) override { RunArsenalCommand(line); }
};

// Uses the same two host calls as a library would: one puts the pack into the catalogue, the other
// makes it a type of ammunition, both under the same identity and price.
void RegisterBatteryPack() {
    constexpr int kPrice = 10, kMaximum = 100, kPackModel = 475;
    ItemDesc const item{.name = LocalText(text::kBatteryPack),
                        .description = LocalText(text::kBatteryPackDescription),
                        .price = kPrice,
                        .category = kAmmoItem};
    UniqueId const none;
    WeaponHost().RegisterItem(&kBatteryPackId, &item, &none);
    AmmoTypeDesc const type{kBatteryPackId,
                            item.name,
                            item.description,
                            kPrice,
                            kMaximum,
                            2,
                            {{25, 10, kPackModel}, {100, 0, kPackModel}}};
    WeaponHost().RegisterAmmoType(&type);
}

void OpenLibraries(platform::Path const& folder) {
    for (platform::FolderEntry const& file : platform::ListFolder(folder, "*.so")) {
        // The lower-case name serves the log and the check below, so that Cannon_D.so is skipped
        // too. The file itself is opened under its name as listed, since case can matter there.
        std::string const name = ToLower(file.name);
        DebugPrintf("Found Weapon DLL --> %s", name.c_str());
        if (name.find("_d.so") != std::string::npos) continue;  // a developer's build
        DebugPrintf("Considering Weapon DLL --> %s", name.c_str());
        // A library that can't be opened is passed over, and the others still load.
        if (auto library = platform::Library::Open(folder / file.name))
            Loaded().libraries.push_back({name, std::move(*library)});
    }
}

}  // namespace

platform::Path WeaponsFolder() {
    return platform::ShippedFolder() / "weapons";
}

void LoadWeaponPlugins(platform::Path const& folder) {
    // Comes before the factories run, because a library may ask for the folder as soon as it has
    // the host.
    WeaponHost().SetWeaponsFolder(folder / "");
    // Registered ahead of the libraries, so an item of theirs with the same identity is the one
    // that is refused.
    RegisterBatteryPack();
    OpenLibraries(folder);
    for (WeaponLibrary const& library : Loaded().libraries) {
        // A factory may register items while it runs, and a refusal is logged under this name.
        WeaponHost().SetRegisteringLibrary(library.name);
        auto const factory = library.code.Find<WeaponFactoryFunction>("WeaponFactory");
        IWeaponSystem* const system = factory ? factory(&WeaponHost()) : nullptr;
        // A library without a factory, or whose factory returns null, stays open but takes no part
        // in updates and resets.
        if (!system) continue;
        DebugPrintf("Loading Weapon DLL");
        Loaded().systems.push_back(system);
    }
    // Static because the debug window is given its address and uses it after this function has
    // returned.
    static ArsenalCommand command;
    DebugWindow::AddCommand(&command);
}

void UnloadWeaponPlugins() {
    // Must run while the libraries are still open, because Destroy is code inside them. Only then
    // is the registry emptied, and the map is cleared last of these, when no weapon holds its
    // objects any more.
    for (IWeaponSystem* const system : Loaded().systems) system->Destroy();
    Loaded() = {};
    AIWeapon().Reset();
    WorldObjects().Clear();
    WeaponHost().DestroyFlashPool();
    WeaponHost().SetWeaponsFolder({});
}

std::span<IWeaponSystem* const> LoadedWeaponSystems() {
    // The span looks straight into the registry, so it is no longer valid once plugins are loaded
    // or unloaded.
    return Loaded().systems;
}

void UpdateWeaponSystems() {
    // A flash lasts one step: the old ones are hidden before the weapons update and may show new
    // ones.
    WeaponHost().HideFlashes();
    for (IWeaponSystem* const system : Loaded().systems) system->Update(kStepSeconds.ToDouble());
    Ammo().Update();
}

void ResetWeaponSystems() {
    // The weapons first: they hand back objects of the map.
    for (IWeaponSystem* const system : Loaded().systems) system->Reset();
    // This weapon too has to forget its objects before the map is cleared.
    AIWeapon().Reset();
    WorldObjects().Clear();
    WeaponHost().HideFlashes();
    // The weapons have also forgotten how many of them the player has.
    if (IVehicle* const car = PlayerVehicle()) car->SetCurrentWeaponIndex(car->GetCurrentWeaponIndex());
}

void RunArsenalCommand(std::string_view line) {
    std::vector<std::string> words;
    // Only "arsenal weapons" gives a list. The second word must match exactly, and further words
    // are ignored.
    if (SplitWords(line, words) < 2 || words[1] != "weapons") return;
    DebugPrintf("Weapons");
    for (IWeaponSystem* const system : Loaded().systems) DebugPrintf("%s", system->GetTypeName());
}

}  // namespace tarmavox
