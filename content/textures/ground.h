// Ground of 32 x 32 texels that joins on all sides: streets, yards, roofs and the open land.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "content/textures/wall.h"

namespace content {

// Two texels a foot: what lies on lots, roads and roofs.
enum class Soil : std::uint8_t {
    Asphalt,
    Paving,
    Grass,
    Dry,
    Water,
    Plaza,
    Gravel,
    Parking,
    Mud,
    Sand,
    Cinders,
    Turf,
    // Pieces of a street: a strip with the worn middle line, the pavement with its kerb on the right, a
    // corner of it with kerbs on the right and below, and a zebra crossing.
    Lane,
    Kerb,
    KerbCorner,
    Crossing,
    // A quarter of a street lamp's light: the lamp hangs over the first row of the gutter and of the road
    // beside it. By day one doesn't see a difference.
    KerbInLight,
    AsphaltInLight,
    Leaves,
    Track,
    Hatching
};
constexpr int kSoils = 21;
// Leaves hang on trees and turn away from the sun; all else lies flat and is the same in every exposure.
Picture PaintSoil(Soil soil, Hour hour, Exposure exposure);

// The open land has one tile for each ground class, half a texel a foot.
constexpr int kGroundClasses = 128;
Picture PaintGroundClass(int groundClass, Hour hour);

}  // namespace content
