// One function for each city, in a file of its own.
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
