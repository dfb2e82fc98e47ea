// What the program knows of itself: its version, and the numbered data that belongs to it.
#pragma once

#include <optional>

#include "game/base/bytes.h"

namespace tarmavox {

inline constexpr char kGameVersion[] = "1.0";

// A hot-spot map, or other data without a name of its own: the file resources/107.dat for 107.
std::optional<Bytes> LoadResourceData(int id);

}  // namespace tarmavox
