// A drive in the helicopter's cockpit. The console changes what its instruments read: "set fuel 300".
// "tell" says what their knobs have done.
#include <sstream>

#include "game/base/debug.h"
#include "game/citylife/emergencies/emergency_vehicle.h"
#include "game/citylife/missions/missions.h"
#include "game/citylife/missions/overhead_map.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/roads/directions.h"
#include "game/citylife/traffic/traffic.h"
#include "game/dashboard/helicopter/cockpit_window.h"
#include "game/dashboard/helicopter/dial_window.h"
#include "game/engine/view.h"
#include "game/events/game_modes.h"
#include "game/screens/drive/play_mode.h"
#include "game/sound/radio.h"
#include "tests/by_hand/screen_gallery/screens.h"

namespace tarmavox::gallery {
namespace {

// Looked up afresh at each use, so a value goes to whichever vehicle record is current when the
// command runs.
VehicleRecord& Craft() {
    return CurrentVehicleRecord();
}

// Stores the bits first, then closes the cockpit window if one is open, so that ShowDashboard runs
// with the new value already in place.
void SetEquipment(int bits) {
    CurrentCampaign().player.equipment = bits;
    if (GraphicWindow* const cockpit = WindowManager().ScreenRoot()->FindChild(CockpitWindow::kId))
        cockpit->Close();
    PlayMode().ShowDashboard();
}

// Replaces the whole seat list instead of adding to it, so a count of zero or less leaves it
// empty. A count of 5 gives persons 0 to 4 with pictures 0, 1, 2, 0, 1. The loop makes at most 16
// calls, two more than the capacity set here.
void SetPassengers(int count) {
    Craft().seats = {};
    Craft().seats.capacity = 14;
    Craft().seats.MarkChanged();
    for (int person = 0; person < std::min(count, 16); ++person)
        Craft().seats.AddPassenger({.kind = person, .picture = person % 3, .person = person});
}

// The vehicle comes onto a street nearby, and the whole picture of the map is its marker.
void SetMarker(int vehicle) {
    AutomobileClass* const car = GetTrafficVehicle(vehicle);
    // The walk ends at the first tile that accepts the vehicle. A null vehicle ends it at once,
    // and the marker below is added even if nothing was placed.
    for (Tile const tile : SpiralTileWalk(WorldToTile(View().cameraPosition), 10))
        if (!car || car->PlaceAtTile(tile)) break;
    ClearMapMarkers();
    AddMapMarker({.id = vehicle, .from{}, .to{}, .shownAt = MapMarker::Box{0, kMapHeight, 0, kMapWidth}});
}

// Each name is paired with a function taking one int, so SetCommand can parse every value alike. A
// new row is also picked up by the list of names it prints.
constexpr struct {
    char const* name;
    void (*set)(int);
} kValues[] = {
    {"fuel", [](int n) { Craft().fuel = n; }},
    {"condition", [](int n) { Craft().condition = Fixed::FromInt(n); }},
    {"height",
     [](int n) {
         // Moves the ground reading, not the craft: with the body at 100, a height of 30 puts the
         // ground at 70.
         Craft().groundHeight = Craft().parts[VehicleRecord::kBody].position.y - Fixed::FromInt(n);
     }},
    {"speed", [](int n) { Craft().speed = Fixed::FromInt(n); }},
    {"pitch", [](int n) { CurrentAttitude().pitch = Fixed::FromInt(n); }},
    {"roll", [](int n) { CurrentAttitude().roll = Fixed::FromInt(n); }},
    {"water", [](int n) { Craft().counter = n; }},
    {"money", [](int n) { CurrentCampaign().player.money = n; }},
    // Beyond the goal they would be paid out, and begin again at 0.
    {"points", [](int n) { CurrentCampaign().player.points = std::min(n, GetPointsGoal()); }},
    {"supplies", [](int n) { CurrentCampaign().player.supplies = n; }},
    {"equipment", SetEquipment},
    {"passengers", SetPassengers},
    {"mission", [](int) { CreateMission(MissionKind::kMedevac); }},
    {"marker", SetMarker},
};

struct SetCommand : debug_command {
    SetCommand() : debug_command("set", "set NAME NUMBER") {}

    void Run(std::string const& line) override {
        std::string word, name;
        int number = 0;
        // The first word is the command itself and is dropped. A missing or unreadable number
        // gives 0, so "set fuel" empties the fuel.
        std::istringstream(line) >> word >> name >> number;
        for (auto const& value : kValues)
            if (name == value.name) return value.set(number);
        // Reached only when no name matched, since a match returns from the loop.
        for (auto const& value : kValues) DebugPrintf("set %s NUMBER", value.name);
    }
};

struct TellCommand : debug_command {
    TellCommand() : debug_command("tell", "tell") {}

    void Run(std::string const&) override {
        RadioSettings const& radio = GameRadio().Settings();
        // Stations count from 0 in the settings and from 1 in the printout.
        DebugPrintf("Radio %s, station %d of %d", radio.switchedOn ? "on" : "off", radio.station + 1,
                    GameRadio().GetStationCount());
        DebugPrintf("Map zoom %d", GetMapZoom());
        for (int number = 0; number < kRoadVehicles; ++number) {
            // The cast gives null both for an empty slot and for a vehicle of another class, so
            // one test skips both.
            auto const* const car = dynamic_cast<EmergencyVehicleClass const*>(GetTrafficVehicle(number));
            if (car && car->GetDispatch().acknowledged) DebugPrintf("Vehicle %d is called off", number);
        }
    }
};

}  // namespace

void OpenCockpit(CommandLine const& line) {
    // Static because the debug window is handed their addresses, which must stay valid after this
    // function returns.
    static SetCommand set;
    static TellCommand tell;
    DebugWindow::AddCommand(&set);
    DebugWindow::AddCommand(&tell);
    // The new keys are appended to the present bindings, because SetBindings is given the full
    // list.
    BindingList keys = PlayMode().controls.Bindings();
    keys.push_back({0, static_cast<int>(Action::TogglePanels), platform::kKeyF1 + 5, 0, true, 0});
    keys.push_back({0, static_cast<int>(Action::ToggleEquipment), platform::kKeyF1 + 6, 0, true, 0});
    PlayMode().controls.SetBindings(keys);
    PlayMode().cockpitEnabled = true;
    EnterCity(line);
    // Sets the five lowest bits before driving mode is entered; "set equipment 31" stores the same
    // value later.
    CurrentCampaign().player.equipment = 0x1F;
    EnterMode(GameMode::Driving);
}

}  // namespace tarmavox::gallery
