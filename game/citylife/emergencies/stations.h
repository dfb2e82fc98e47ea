// The fire stations, police stations and hospitals of the city, and the voices of their crews.
#pragma once

#include <optional>
#include <span>

#include "game/citylife/roads/directions.h"

namespace tarmavox {

class KIFF;

// Also the kinds of their map markers.
enum class Service { kFire, kPolice, kMedical };

struct StationExit {
    Direction direction;  // from the building's centre
    Tile tile;
};
// A street 2 to 4 tiles from the centre that leads to a junction.
std::optional<StationExit> FindStationExit(Tile centre);

struct StationRecord {
    Tile centre;
    StationExit exit;
    int vehiclesOut = 0;
};

// After the road graph. A station without an exit is left out.
void CreateDispatchStations();
void FreeDispatchStations();
// False when the saved game doesn't hold a count for each.
bool LoadDispatchStations(KIFF const& saved);

// Row by row across the map.
std::span<StationRecord const> GetStations(Service service);
// A vehicle is back. How many are still out; 0 for an index that is no station's.
int ReleaseStationVehicle(Service service, int station);

enum class VoiceLine { kOnTheWay, kArrived, kNoWay, kGoingHome };
// Over the radio, when what is being said there has ended.
void Speak(Service service, VoiceLine line);
// Before the sound device goes.
void FreeStationVoices();

}  // namespace tarmavox
