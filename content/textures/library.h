// The texture library of the 3D view, its ground page, and the sky files that change it with the hour.
#pragma once

#include "content/textures/wall.h"
#include "game/base/bytes.h"
#include "game/engine/textures/texture.h"
#include "game/engine/textures/texture_file.h"

namespace content {

// Whole textures that models name by their number.
enum class TextureNumber : std::uint8_t {
    Shadow = 6,
    Flame = 7,
    PaleSmoke = 8,
    ThinSmoke = 9,
    Spray = 10,
    FirePuff = 11,
    FlameFilm = 14,
    Jet = 19,
    Lamplight = 53,
    Cow = 78,
    TestCard = 79,
    Face = 80,
    Smoke = 81,
    VanPaint = 82,
    SedanPaint = 85,
    RacePaint = 86,
    CompactPaint = 87,
    SportPaint = 89,
    Person = 90,
    PolicePaint = 91,
    HearsePaint = 92
};

// The row of the flash table where its sparks begin: flashing lines show four rows in turn.
constexpr int kFirstSparkRow = 8;

constexpr tarmavox::TextureId IdOf(TextureNumber number) {
    return static_cast<tarmavox::TextureId>(number);
}

tarmavox::Bytes MakeTextureLibrary();
// Its pictures, for those who draw models while the data is made.
std::vector<tarmavox::TextureFilePicture> const& DayTextures();
tarmavox::Bytes MakeGroundPage();
tarmavox::Bytes MakeSkyFile(Hour hour);

}  // namespace content
