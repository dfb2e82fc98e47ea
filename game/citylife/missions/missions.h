// The city's incidents: what has happened where, numbered and named for the map window and the log.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "game/formats/city_tile.h"

namespace tarmavox {

class KIFF;

// Sets of bits; saved games carry them. With kWithFire or kWithVictims added most keep their name.
namespace MissionKind {
inline constexpr std::uint32_t kFire = 1, kPlaneCrash = 4, kMedevac = 32, kTransport = 64, kBoatRescue = 128,
                               kTrainCrash = 256, kRobber = 512, kCarCrash = 1024, kTrafficJam = 2048,
                               kRiot = 4096, kArsonist = 8192, kBurglar = 16384, kMugger = 0x20000,
                               kRooftop = 0x80000, kBaseLocation = 0x100000;
inline constexpr std::uint32_t kWithFire = 8, kWithVictims = 16;
inline constexpr std::uint32_t kBurningCar = kCarCrash | kWithFire, kTrainRescue = kTrainCrash | kWithVictims,
                               kRooftopRescue = kRooftop | kWithVictims;
}  // namespace MissionKind

inline constexpr int kNoMission = -1;

struct MissionRecord {
    std::string name;            // its kind's and its id: "Burning Car 3"
    std::uint32_t sequence = 0;  // among those of its kind
    int id = 0;
    std::optional<Tile> place;
    std::uint32_t kind = 0;
    bool isEvent = false;  // like a traffic jam: no mission, so it is neither selected nor logged
};

void RegisterMissionParms();
// The first two numbers of "Fire Miss", for each tile of a building's side.
struct FireStakes {
    int first, second;
};
FireStakes GetFireStakes();

void ResetMissions();
// False when the saved game has none; then the table stays as it is.
bool LoadMissions(KIFF const& saved);

// The new mission's id. kNoMission when the table is full, and for any kind but a medevac, a burning car and
// a traffic jam.
int CreateMission(std::uint32_t kind);

// Its place in the table, or -1.
int FindMissionIndex(int id);
MissionRecord const* GetMissionById(int id);
std::optional<Tile> GetMissionPlace(int id);
// Whether its kind has all these bits.
bool IsMissionOfKinds(int id, std::uint32_t kinds);
int FindMissionOfKinds(std::uint32_t kinds);

// Null until there is a mission. The other two go round the table.
MissionRecord const* GetSelectedMission();
void SelectNextMission();
void SelectPreviousMission();

// What a dispatcher is told. This city has none: a report counts as taken, and a notice is dropped. The calls
// stay, for they alone say at which moments, and by which numbers, a mission would go on.
inline int ReportIncident(Tile, std::uint32_t /*kind*/) {
    return 0;
}
struct MissionNotice {
    int code = 0;
    int id = kNoMission;
    Tile tile{};
    int count = 0;
    bool flag = false;
};
inline void MissionEventHook(MissionNotice const&) {}

}  // namespace tarmavox
