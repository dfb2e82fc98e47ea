/*
 * Draws every word of a new id separately from the system's random source.
 */
#include "game/base/unique_id.h"

#include <random>

namespace tarmavox {

UniqueId MakeUniqueId() {
    std::random_device source;
    UniqueId id;
    for (std::uint32_t& word : id.words) word = source();
    return id;
}

}  // namespace tarmavox
