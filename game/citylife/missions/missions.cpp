/*
 * Keeps a table of up to thirty incidents, numbers and names new ones, and lets the player step
 * through those that aren't mere events. CreateMission fills the first free place, while
 * LoadMissions and ResetMissions replace the whole table; no single record is ever taken out. The
 * selection therefore points to a filled place that isn't an event, and the code that steps
 * through or reads it relies on that. The tweakable numbers stand apart from the table and survive
 * a reset.
 */
#include "game/citylife/missions/missions.h"

#include <algorithm>
#include <array>

#include "game/base/language.h"
#include "game/citylife/missions/radio_calls.h"
#include "game/citylife/records/campaign.h"
#include "game/citylife/records/message_log.h"
#include "game/formats/kiff.h"
#include "game/formats/tweaks.h"
#include "texts/game/log.h"

namespace tarmavox {
namespace {

using namespace MissionKind;

constexpr int kMissions = 30;
constexpr int kMedevacPenalty = 40;  // points
// Places in MissionState::sequences.
constexpr int kMedevacCounter = 2, kTrafficCounter = 7;
constexpr std::size_t kNameBytes = 32, kRecordBytes = 212;
constexpr int kHighestSavedId = 1'000'000'000;

struct MissionState {
    std::array<std::uint32_t, 10> sequences = {1, 1, 1, 1, 1, 1, 1, 1, 1, 1};
    int nextId = 0;
    std::optional<int> selected;  // a place in the table
    std::array<std::optional<MissionRecord>, kMissions> records;
} missions;

// Only the first two numbers for fires have a reader.
struct {
    std::int32_t general[3] = {1, 1500, 900};
    Fixed generalSeconds = 600_fx, generalShare = 0.2_fx;
    std::int32_t riot[4] = {1300, 600, 100, 50};
    Fixed riotSeconds = 180_fx;
    std::int32_t rescue[3] = {110, 60, 50};
    std::int32_t transport[4] = {70, 35, 30, 10};
    std::int32_t medevac[3] = {140, 70, 70};
    std::int32_t fire[20] = {200, 100, 100, 50, 100, 50,  100, 50, 80, 50,
                             40,  20,  20,  50, 100, 100, 10,  20, 30, 10};
    std::int32_t criminal[2] = {900, 400};
    std::int32_t speeder[3] = {100, 30, 10};
    std::int32_t traffic[2] = {50, 30};
    Fixed trafficSeconds = 60_fx;
} parms;

// The group is given pointers to the numbers themselves, so these must stay where they are. The
// seconds, if any, come last in the group.
void RegisterGroup(char const* name, std::span<std::int32_t> numbers, Fixed* seconds = nullptr) {
    std::vector<TweakVariable> variables;
    for (std::int32_t& number : numbers) variables.emplace_back(&number);
    if (seconds) variables.emplace_back(seconds);
    RegisterTweakGroup(name, std::move(variables));
}

// Of the kinds that come about in this city; others come with their names from saved games.
std::optional<int> NameOfKind(std::uint32_t kind) {
    // Compares whole kinds, not single bits: a burning car is 1024 + 8 = 1032, and a plain car
    // crash of 1024 has no name here.
    if (kind == kMedevac) return text::kMedevac;
    if (kind == kBurningCar) return text::kBurningCar;
    if (kind == kTrafficJam) return text::kTrafficJam;
    return std::nullopt;
}

bool CanBeSelected(int index) {
    return missions.records[index] && !missions.records[index]->isEvent;
}

// Ends after one round at the latest, back at the mission it started from, which can be selected
// itself. Without a selection there may be nothing to stop at, so it returns at once.
void SelectInTurn(int step) {
    if (!missions.selected) return;
    do {
        *missions.selected = (*missions.selected + step) % kMissions;
    } while (!CanBeSelected(*missions.selected));
}

// Reads the first 88 bytes of a record and ignores the rest. A place off the map is left out but
// the record is kept; one that is cut short, not in use or has a negative id is dropped. Negative
// ids would clash with kNoMission.
std::optional<MissionRecord> ReadRecord(ByteReader in) {
    constexpr std::int32_t kEventState = 2;
    MissionRecord record;
    record.name = in.Text(kNameBytes).substr(0, kNameBytes - 1);
    record.sequence = in.U32Le();
    record.id = in.I32Le();
    // The braces matter: they make the two reads happen in order, x before y.
    Tile const place{in.I32Le(), in.I32Le()};
    if (IsOnMap(place)) record.place = place;
    in.Skip(28);
    bool const inUse = in.U32Le() & 1;
    record.kind = in.U32Le();
    record.isEvent = in.I32Le() == kEventState;
    return in.Ok() && inUse && record.id >= 0 ? std::optional(record) : std::nullopt;
}

}  // namespace

void RegisterMissionParms() {
    auto& general = parms.general;
    // Listed by hand because the seconds and the share stand between the whole numbers, where
    // RegisterGroup can't put them.
    RegisterTweakGroup("General Miss",
                       {&general[0], &parms.generalSeconds, &parms.generalShare, &general[1], &general[2]});
    RegisterGroup("Riot Miss", parms.riot, &parms.riotSeconds);
    RegisterGroup("Rescue Miss", parms.rescue);
    RegisterGroup("Transport Miss", parms.transport);
    RegisterGroup("Medevac Miss", parms.medevac);
    RegisterGroup("Fire Miss", parms.fire);
    RegisterGroup("Criminal Miss", parms.criminal);
    RegisterGroup("Speeder Miss", parms.speeder);
    RegisterGroup("Traffic Miss", parms.traffic, &parms.trafficSeconds);
}

// The limits keep the product with a building's side within an int: 1,000,000 * 4 is 4,000,000.
FireStakes GetFireStakes() {
    constexpr int kMost = 1'000'000;
    return {std::clamp(parms.fire[0], -kMost, kMost), std::clamp(parms.fire[1], -kMost, kMost)};
}

void ResetMissions() {
    missions = {};
}

bool LoadMissions(KIFF const& saved) {
    ByteReader in(saved.Find("MSSN"_tag).value_or(std::span<std::byte const>()));
    // Everything is read into a copy first, so a missing or short header returns false with the
    // current table untouched.
    MissionState read;
    for (std::uint32_t& sequence : read.sequences) sequence = in.U32Le();
    in.Skip(8);  // how many there have been
    // The upper limit leaves CreateMission ample room to count on without overflow.
    read.nextId = std::clamp(in.I32Le(), 0, kHighestSavedId);
    in.Skip(8);
    if (!in.Ok()) return false;
    for (auto& record : read.records) record = ReadRecord(ByteReader(in.Take(kRecordBytes)));
    missions = std::move(read);
    // Goes backwards so that the last assignment, and so the selection, is the first mission in
    // the table that can be selected.
    for (int index = kMissions - 1; index >= 0; --index) {
        if (CanBeSelected(index)) missions.selected = index;
    }
    return true;
}

// The kind and the free place are checked before anything changes, so a refused mission uses up
// neither an id nor a sequence number.
int CreateMission(std::uint32_t kind) {
    auto const name = NameOfKind(kind);
    auto const free = std::ranges::find_if(missions.records, std::logical_not());
    if (!name || free == missions.records.end()) return kNoMission;

    MissionRecord& record = free->emplace();
    record.id = missions.nextId++;
    record.name = (LocalText(*name) + (' ' + std::to_string(record.id))).substr(0, kNameBytes - 1);
    // Medevacs have a counter of their own; burning cars and traffic jams share the other.
    record.sequence = missions.sequences[kind == kMedevac ? kMedevacCounter : kTrafficCounter]++;
    record.kind = kind;
    record.isEvent = kind == kTrafficJam;
    // An event is in the table by now, but it costs no points, makes no radio call and is neither
    // selected nor logged.
    if (record.isEvent) return record.id;

    if (kind == kMedevac) {
        AddPoints(-kMedevacPenalty);
        GameLog().AddEntry({LogKind::kPoints, record.id, {*name, text::kVictimInjured, -kMedevacPenalty}});
    }
    RadioCall(kNowhere, kind);
    // Only the first mission selects itself; later ones leave the player's choice alone.
    if (!missions.selected) missions.selected = free - missions.records.begin();
    GameLog().AddEntry({LogKind::kStarted, record.id, {*name}});
    return record.id;
}

int FindMissionIndex(int id) {
    auto const found = std::ranges::find_if(missions.records,
                                            [id](auto const& record) { return record && record->id == id; });
    return found == missions.records.end() ? -1 : static_cast<int>(found - missions.records.begin());
}

// The pointer leads into the table. Creating more missions doesn't move the record, but a reset or
// a load replaces it.
MissionRecord const* GetMissionById(int id) {
    int const index = FindMissionIndex(id);
    return index < 0 ? nullptr : &*missions.records[index];
}

// Empty both for an unknown id and for a mission without a place. CreateMission sets none, so only
// loaded missions have one.
std::optional<Tile> GetMissionPlace(int id) {
    MissionRecord const* const record = GetMissionById(id);
    return record ? record->place : std::nullopt;
}

bool IsMissionOfKinds(int id, std::uint32_t kinds) {
    MissionRecord const* const record = GetMissionById(id);
    // A burning car, 1032, passes for kCarCrash, 1024, but a plain car crash doesn't pass for
    // kBurningCar.
    return record && (record->kind & kinds) == kinds;
}

// The first match in table order, which need not be the oldest; events count too.
int FindMissionOfKinds(std::uint32_t kinds) {
    for (auto const& record : missions.records) {
        if (record && (record->kind & kinds) == kinds) return record->id;
    }
    return kNoMission;
}

MissionRecord const* GetSelectedMission() {
    return missions.selected ? &*missions.records[*missions.selected] : nullptr;
}

void SelectNextMission() {
    SelectInTurn(1);
}

void SelectPreviousMission() {
    // A step of 29 in a table of 30 is one back: from 3 to 32 % 30 = 2, and from 0 to 29.
    SelectInTurn(kMissions - 1);
}

}  // namespace tarmavox
