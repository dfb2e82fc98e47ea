/*
 * Carries out the keys that concern the program as a whole and the typed commands of the debug
 * window. HandleGameKeyCommand changes a setting or calls the matching service.
 * RegisterProgramCommands adds the typed commands, whose Run gets the whole line. The palette grid
 * joins two steps: its key flips a setting, and DrawPaletteGrid looks at that setting when it is
 * called.
 */
#include "game/app/program_commands.h"

#include <cstdlib>

#include "game/app/display.h"
#include "game/app/information.h"
#include "game/app/settings.h"
#include "game/base/debug.h"
#include "game/display/palette_buffer.h"
#include "game/display/screen_buffer.h"
#include "game/engine/camera.h"
#include "game/events/pause.h"
#include "game/vehicles/car/car_look.h"
#include "game/vehicles/car/car_model.h"
#include "game/vehicles/drivers/driver.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/factories.h"
#include "game/vehicles/upper_floors.h"
#include "game/vehicles/vehicle.h"
#include "game/world/tiles.h"

namespace tarmavox {

namespace {

constexpr Point kPaletteGridPlace{10, 10};

void Flip(bool& setting) {
    setting = !setting;
}

void ToggleDebugWindow() {
    Flip(Settings().debugWindow);
    // Tests the value after the flip: a setting that was off is now on, and the window is shown.
    Settings().debugWindow ? ShowDebugWindow() : HideDebugWindow();
}

// Reads a line of words, of which the first is the command's own name: in "tarmavox follow 3"
// words[1] is the verb and words[2] the number. A line that fits no form, or has the wrong number
// of words, ends at the usage text.
struct debug_tarmavox_command : debug_command {
    debug_tarmavox_command()
        : debug_command("tarmavox", "tarmavox [drivers] [follow driver#] [load] [cars] [car (#)]") {}

    void Run(std::string const& line) override {
        std::vector<std::string> words;
        SplitWords(line, words);
        if (words.size() == 2 && words[1] == "drivers") return ListDrivers();
        if (words.size() == 2 && words[1] == "cars") return ListCars();
        // The function atoi turns a word that is no number into 0, which ChooseCar refuses.
        if (words.size() == 3 && words[1] == "car") return ChooseCar(std::atoi(words[2].c_str()));
        // The file name may be left out, as "load decals" needs none; Load then gets an empty one.
        if (words.size() >= 3 && words[1] == "load") return Load(words[2], words.size() > 3 ? words[3] : "");
        IDriver* const driver =
            words.size() == 3 && words[1] == "follow" ? FindDriver(std::atoi(words[2].c_str())) : nullptr;
        // A driver who was not found, or who has no vehicle, falls through to the usage text.
        if (driver && driver->GetVehicle())
            return GameCamera().SetVehicle(dynamic_cast<CameraVehicle*>(driver->GetVehicle()));
        DebugPrintf("%s", Usage().c_str());
    }

    static void Load(std::string const& what, std::string const& file) {
        // Other words are passed over in silence.
        if (what == "decals") LoadDamageDecal();
        if (what == "skin" && PlayerVehicle()) PlayerVehicle()->GetModel()->SetSkin(file);
    }

    static void ListCars() {
        DebugPrintf("Cars:");
        // The count goes up before it is printed, so the list starts at 1, as ChooseCar expects.
        for (int number = 0; VehicleSpec const& spec : NumberedVehicleSpecs())
            DebugPrintf("%d. %s", ++number, spec.name);
    }

    static void ChooseCar(int number) {
        // Valid numbers run from 1 to the length of the list. Number 3 becomes index 2 in the
        // event below.
        if (!PlayerDriver() || number < 1 || number > std::ssize(NumberedVehicleSpecs())) return;
        // The car is not changed here: the choice goes to the server as an event that carries the
        // driver's id.
        Above().server->PostEvent(
            SpecChoice{PlayerDriver()->driverId, static_cast<std::size_t>(number - 1)}.ToEvent());
    }

    static void ListDrivers() {
        for (IDriver* const driver : VehicleRegistry()) {
            // Skipped because the place is read from the vehicle.
            if (!driver->GetVehicle()) continue;
            Tile const tile = WorldToTile(driver->GetVehicle()->Position());
            DebugPrintf("Driver %d, %s, at %d, %d", driver->driverId, driver->GetName(), tile.x, tile.y);
        }
    }
};

// Answers with its usage text whatever else was typed.
struct norva_debug_command : debug_command {
    norva_debug_command() : debug_command("norva", "I'm here") {}
    void Run(std::string const&) override { DebugPrintf("%s", Usage().c_str()); }
};

}  // namespace

// clang-format off
bool HandleGameKeyCommand(Action action) {
    switch (action) {
        case Action::TogglePaletteGrid: Flip(Settings().paletteGrid); return true;
        case Action::ToggleDebugWindow: ToggleDebugWindow(); return true;
        case Action::ToggleTextures: Flip(Settings().textureToggle); return true;
        case Action::ShowVersion: ShowSystemInfo(); return true;
        case Action::SaveSettings: SavePreferencesOrTell(); return true;
        case Action::Help:
        case Action::ShowHelp: ShowHelp(); return true;
        case Action::Unpause: Resume(); return true;
        case Action::ToggleFullScreen: ToggleWindowed(); return true;
        // Tells the caller that the action is not one of these.
        default: return false;
    }
}
// clang-format on

void DrawPaletteGrid() {
    if (!Settings().paletteGrid) return;
    // Built at the first drawing and kept from then on, so a grid that is never switched on costs
    // nothing.
    static PaletteBuffer const grid;
    grid.Blt(*CurrentScreen(), kPaletteGridPlace);
}

void RegisterProgramCommands() {
    // Static because the debug window gets their addresses and must still find them after this
    // function has returned.
    static norva_debug_command norva;
    static debug_tarmavox_command tarmavox;
    DebugWindow::AddCommand(&norva);
    DebugWindow::AddCommand(&tarmavox);
}

}  // namespace tarmavox
