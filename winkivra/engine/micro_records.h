// What the city game remembers of its special buildings: a record of numbers, and a name.
#pragma once

#include "winkivra/engine/city.h"

namespace winkivra {

// Gives a new building its record and name. The label for its tiles, or 0 for buildings without a record.
int MakeMicroRecord(City& city, int code);

// For a building that was taken down, by its label. Records that all buildings of a kind share stay.
void FreeMicroRecord(City& city, int label);

}  // namespace winkivra
