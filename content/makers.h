// What the builder makes: one row for each data file, with the function that gives its bytes.
//
// Makers run at the same time on all cores, so they share nothing but tables that never change.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/base/bytes.h"

namespace content {

struct Maker {
    std::string file;  // below the data folder
    std::function<tarmavox::Bytes()> make;
    // What it is made from, as a fingerprint. While that stays the same the file isn't made again. Without
    // one it is.
    std::string recipe = {};
};
std::vector<Maker> Makers();

// Makes every file and writes those that changed. Gives the number written, and throws when one can't be
// made.
int BuildAll(std::vector<Maker> const& makers, std::string const& dataFolder);

}  // namespace content
