// The one person in the city's streets: he strolls along the pavements near the player's car, with a parcel.
#pragma once

#include <string>

#include "game/base/debug.h"
#include "game/world/tiles.h"

namespace tarmavox {

class KIFF;
struct CellItem;

// "Figure Parms". Before the tweak file is read.
void RegisterFigureParms();
// Offers the command "people".
void FigureInitHook();
// The first step makes the figure. Without a player's car it stays out of the city.
void UpdatePeople();
// He leaves a city that is about to go.
void PeopleRestartHook();
void ShutdownPeople();
// Takes the population's statistics from a saved game, and none of its persons.
void LoadPeople(KIFF const& saved);

// A package has been delivered there.
void MoveFarthestFigureTo(GroundPoint point);

// Open land, streets and all beyond the map; no water, building, railway or highway.
bool IsWalkable(Tile tile);
// Null while he isn't in the city.
CellItem const* GetFigureItem();

class debug_people_command : public debug_command {
public:
    debug_people_command() : debug_command("people", "people - [move] [stop] [speed #] [exclusion #]") {}
    void Run(std::string const& line) override;
};

}  // namespace tarmavox
