// The cities that come with the game.
#pragma once

#include <span>

#include "game/base/bytes.h"

namespace content {

struct CityFile {
    char const* file;  // below the data folder
    tarmavox::Bytes (*make)();
};
std::span<CityFile const> CityFiles();

}  // namespace content
