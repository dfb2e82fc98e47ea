// What the scenes share.
#pragma once

#include <gtest/gtest.h>

#include <vector>

#include "game/citylife/effects/debris.h"
#include "game/engine/view.h"
#include "game/sound/sound_effects.h"
#include "game/world/land/solid.h"
#include "game/world/land/surface.h"
#include "tests/city_scenes/stage.h"
#include "tests/world/test_city.h"

namespace tarmavox {

class Scene : public testing::Test, protected Stage {
protected:
    // Without the objects that would stand about.
    void EnterBare(CityGrids const& city) {
        Enter(city);
        InitDebris();
    }

    // Both ends of the range count. Serials without an object give null and are passed over. The
    // pointers lead to the live objects, so a later step shows through them, and they mustn't be
    // kept beyond the object's life.
    static std::vector<DebrisObject const*> Debris(int firstType, int lastType) {
        std::vector<DebrisObject const*> found;
        for (int serial = 0; serial < CountDebrisSerials(); ++serial) {
            DebrisObject const* const object = FindDebris(serial);
            if (object && object->Type() >= firstType && object->Type() <= lastType) found.push_back(object);
        }
        return found;
    }
    static std::vector<DebrisObject const*> Debris(int type) { return Debris(type, type); }
};

inline Vector3 Offset(int x, int y, int z) {
    return {Fixed::FromInt(x), Fixed::FromInt(y), Fixed::FromInt(z)};
}

// Both corners are flooded too. The from corner must be the lower one on each axis, or nothing
// happens.
inline void Flood(CityGrids& city, Tile from, Tile to) {
    for (int x = from.x; x <= to.x; ++x) {
        for (int y = from.y; y <= to.y; ++y) {
            // The shift binds before the or: 4 << 5 is 128, and with 2 the entry is 130.
            city.AltMap[x][y] = 2 | 4 << 5;
            city.TerrainMap[x][y] = 16;
            city.BitsMap[x][y] = kTileWater;
        }
    }
}

}  // namespace tarmavox
