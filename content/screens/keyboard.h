// The keyboard on which the player sees what his keys do, and the maps of its keys.
#pragma once

#include "content/paint/painting.h"
#include "game/base/bytes.h"

namespace content {

Picture KeyboardPicture();
// Lit, and dark.
Picture KeyboardLamps();
// Signs for keys without a name.
Picture KeySymbols();

tarmavox::Bytes MakeKeyMap();
enum class NumberPad { Digits, Arrows };
tarmavox::Bytes MakeNumberPadMap(NumberPad keys);

}  // namespace content
