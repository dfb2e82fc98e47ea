// What a new player finds set up.
#pragma once

#include "game/base/bytes.h"

namespace content {

tarmavox::Bytes MakeFirstSettings();

}  // namespace content
