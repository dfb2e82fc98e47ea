// One function for each city, in a file of its own.
//
// The first drive of a fresh game begins at the first street from (74, 60) eastward and looks north, where
// one sees what the city is known for. For that, row 71 begins with a plain street, and row 102 has a
// crossing at column 24. When row 71 begins with a crossing instead, the drive begins at the first street of
// row 102.
#pragma once

#include "game/base/bytes.h"

namespace content {

tarmavox::Bytes MakeZezediza();     // a bit of everything
tarmavox::Bytes MakePortAntenna();  // a harbour
tarmavox::Bytes MakeUpperStatic();  // hills
tarmavox::Bytes MakeSlipRoad();     // highways
tarmavox::Bytes MakeMowerdale();    // a suburb
tarmavox::Bytes MakeFiveBars();     // downtown
tarmavox::Bytes MakeIslaReplay();   // an island

}  // namespace content
