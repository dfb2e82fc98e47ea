// The text behind the help key.
#pragma once

#include <string_view>

#include "game/base/bytes.h"

namespace content {

// From the file of that language in content/data/help. Headings are in capitals; two blanks or more part what
// a line explains from the explanation. "{Popper/Hopper}" stands for the keys of the action that the English
// list of all keys calls so; all languages explain the same ones.
tarmavox::Bytes MakeHelp(std::string_view language);

}  // namespace content
