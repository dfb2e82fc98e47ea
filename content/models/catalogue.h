// Every model of the game by its number. Each shelf adds its own; a number that nobody claims is a fault.
#pragma once

#include <functional>
#include <map>

#include "content/models/model.h"

namespace content {

constexpr int kModels = 531;

class Catalogue {
public:
    void Add(int id, std::function<Model()> make);
    bool Has(int id) const { return makers_.contains(id); }
    Model Make(int id) const;

private:
    std::map<int, std::function<Model()>> makers_;
};

void AddBuildings(Catalogue& catalogue);
void AddGrounds(Catalogue& catalogue);  // plots, woods, rubble
void AddStreets(Catalogue& catalogue);
void AddRails(Catalogue& catalogue);
void AddWires(Catalogue& catalogue);  // also where they cross roads and rails, which must be there already
void AddDecks(Catalogue& catalogue);  // highways and bridges
void AddTunnels(Catalogue& catalogue);
void AddTraffic(Catalogue& catalogue);  // cars that nobody plays, trains, planes, boats
void AddCars(Catalogue& catalogue);     // bodies with wheels, shadows, shields and shells
void AddPickups(Catalogue& catalogue);
void AddEffects(Catalogue& catalogue);
void AddSigns(Catalogue& catalogue);         // letters, digits, markers
void AddStreetThings(Catalogue& catalogue);  // what cars can knock over

// What the game names only in lists, or not at all.
void AddSpares(Catalogue& catalogue);

// The catalogue with every shelf in it.
Catalogue const& AllModels();

}  // namespace content
