/*
 * Finds the city's stations by their building codes and keeps, for each service, their exits and
 * the number of vehicles out. The stations must be created before saved counts are loaded, since
 * counts are matched to them by order alone. The crews' voices live in the same sets but are freed
 * separately from the stations.
 */
#include "game/citylife/emergencies/stations.h"

#include <memory>
#include <vector>

#include "game/base/directories.h"
#include "game/citylife/roads/road_cursor.h"
#include "game/citylife/roads/road_tiles.h"
#include "game/formats/kiff.h"
#include "game/sound/sound_effects.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

constexpr int kStationSide = 3;
constexpr int kVoiceDelayMs = 500;

struct StationSet {
    int code;
    Tag chunk;
    std::array<char const*, 4> voiceFiles;

    std::vector<StationRecord> stations{};
    // They outlast a city: the radio may still be playing one while the next is loaded.
    std::array<std::unique_ptr<DigitalSound>, 4> voices{};
};
// In the order of Service, which SetOf uses as the index; the files of each set follow the order
// of VoiceLine.
StationSet sets[] = {
    {211, "FSTN"_tag, {"dis095.wav", "dis101.wav", "dis104.wav", "dis098.wav"}},
    {210, "PSTN"_tag, {"dis094.wav", "dis100.wav", "dis103.wav", "dis097.wav"}},
    {209, "HSTN"_tag, {"dis096.wav", "dis102.wav", "dis105.wav", "dis099.wav"}},
};

StationSet& SetOf(Service service) {
    return sets[static_cast<int>(service)];
}

void BuildStationSet(StationSet& set) {
    TileMap codes = City().BuildMap;
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (codes[x][y] != set.code) continue;
            // The station's whole plot is wiped, so its other tiles aren't taken for more
            // stations. Found at (10, 20), it has its centre at (11, 21).
            for (int i = x; i < std::min(x + kStationSide, kCitySide); ++i)
                std::fill_n(&codes[i][y], std::min(kStationSide, kCitySide - y), 0);
            Tile const centre{x + 1, y + 1};
            if (auto const exit = FindStationExit(centre)) set.stations.push_back({centre, *exit});
        }
    }
    // The scan went column by column. A stable sort by y keeps x ascending within a row: (5, 9),
    // (7, 2), (8, 9) become (7, 2), (5, 9), (8, 9).
    std::ranges::stable_sort(set.stations, {}, [](StationRecord const& station) { return station.centre.y; });
}

bool LoadCounts(StationSet& set, KIFF const& saved) {
    // The first chunk with this tag belongs to the first station, and so on. Chunks beyond the
    // last station are ignored; too few make the load fail.
    auto station = set.stations.begin();
    for (KiffChunk const& chunk : saved.Chunks()) {
        if (chunk.id == set.chunk && station != set.stations.end())
            station++->vehiclesOut = ByteReader(chunk.data).I32Le();
    }
    return station == set.stations.end();
}

}  // namespace

std::optional<StationExit> FindStationExit(Tile centre) {
    // Distance 1 is still inside the station's own 3 by 3 tiles. The first direction depends on
    // the place: for a centre at (12, 21), 33 & 3 is 1, so the order is 1, 2, 3, 0.
    for (int distance = 2; distance <= 4; ++distance) {
        for (int turn = 0; turn < 4; ++turn) {
            Direction const direction = (centre.x + centre.y + turn) & 3;
            Tile const tile = Neighbour(centre, direction, distance);
            if (HasStreet(tile) && LocateRoadTile(tile).first) return StationExit{direction, tile};
        }
    }
    return std::nullopt;
}

void CreateDispatchStations() {
    FreeDispatchStations();
    for (StationSet& set : sets) BuildStationSet(set);
}

void FreeDispatchStations() {
    for (StationSet& set : sets) set.stations.clear();
}

bool LoadDispatchStations(KIFF const& saved) {
    return std::ranges::all_of(sets, [&](StationSet& set) { return LoadCounts(set, saved); });
}

std::span<StationRecord const> GetStations(Service service) {
    return SetOf(service).stations;
}

int ReleaseStationVehicle(Service service, int station) {
    auto& stations = SetOf(service).stations;
    if (station < 0 || station >= std::ssize(stations)) return 0;
    int& out = stations[station].vehiclesOut;
    // The count stops at 0, even if more vehicles come back than were counted out.
    return out > 0 ? --out : out;
}

void Speak(Service service, VoiceLine line) {
    StationSet& set = SetOf(service);
    auto& voice = set.voices[static_cast<int>(line)];
    if (!voice) voice = std::make_unique<DigitalSound>();
    // The language may have changed since.
    voice->SetSource(GetPath(DirLocalizedSounds, set.voiceFiles[static_cast<int>(line)]),
                     LoadMode::kStreamedWhenLarge);
    voice->SetVolume(EffectsVolume());
    GetSoundQueue(0).Enqueue(*voice, kVoiceDelayMs);
}

void FreeStationVoices() {
    // The queue is given the sounds by reference, so it is stopped and emptied before they are
    // destroyed.
    GetSoundQueue(0).Clear(SoundQueue::CurrentSound::kStop);
    for (StationSet& set : sets) set.voices = {};
}

}  // namespace tarmavox
