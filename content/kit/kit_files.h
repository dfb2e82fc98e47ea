// What lies beside the tile kit: every picture that it draws, and its blank city.
#pragma once

#include "game/base/bytes.h"

namespace content {

tarmavox::Bytes MakeTilesDatabase();
tarmavox::Bytes MakeBlankCity();
// What the kit's about box shows.
tarmavox::Bytes MakeKitNotes();

}  // namespace content
