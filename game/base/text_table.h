// Texts as they are built into a program from the files in texts/.
#pragma once

#include <span>

#include "weapon_api/text_entry.h"

namespace tarmavox {

// Sorted by id.
std::span<TextEntry const> GameTexts();

}  // namespace tarmavox
