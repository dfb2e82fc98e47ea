// Trees and what lines a street give way to the eye: whoever looks at a car from outside doesn't see those
// that stand before it.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "game/engine/models/object.h"

namespace tarmavox {

// Of a CellObject that holds such things.
inline constexpr std::uint32_t kGladeFlag = 2;

class Glade {
public:
    // All the way from the eye to what it looks at; from the eye to itself there is none.
    void Open(Vector3 const& eye, Vector3 const& seen);

    // Which vertices of a wood, a street or a highway belong to things in the glade, by number; nothing when
    // there are none. The ground stays, and so does all above the underside of a deck.
    std::span<std::uint8_t const> ThingsOf(VRObject const& place, Vector3 const& origin, Fixed underside);

private:
    bool Holds(Vector3 const& middle, Fixed radius, Fixed top) const;

    Vector3 eye_, way_;
    std::vector<std::uint8_t> isInGlade_;
};

// To be opened before each picture.
Glade& SceneGlade();

}  // namespace tarmavox
