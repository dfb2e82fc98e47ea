// Flames in a saved game. Which of them share a building follows from their tiles, so the buildings' own
// records are only counted.
#include <bit>

#include "game/citylife/fire/fire.h"
#include "game/citylife/traffic/record_fields.h"
#include "game/formats/kiff.h"
#include "game/formats/tile_codes.h"

namespace tarmavox {
namespace {

// The face bits are 2 + 4 + 8 + 16 = 30, the values of FlameFace, so the masked flags convert
// straight to a face.
constexpr std::uint32_t kBurning = 1, kFaces = 30;
constexpr int kMostClimbs = 3;
constexpr Fixed kFarthest = 256_fx, kHighest = 2048_fx;  // from a cell's origin

bool IsIn(Fixed value, Fixed low, Fixed high) {
    return value >= low && value <= high;
}

void RestoreFlame(std::span<std::byte const> chunk) {
    FlameRecord saved;
    std::uint32_t flags = 0;
    int wallId = 0, building = 0;
    FieldReader fields(chunk);
    fields.At(0, flags, saved.burnTime, saved.strength, saved.climbStep);
    fields.At(28, saved.climbsLeft);
    fields.At(60, saved.offset);
    fields.At(136, saved.heatTimer, saved.tile.x, saved.tile.y, wallId, building, saved.origin);

    auto const [x, y, z] = saved.offset;
    // At most one wall bit may be set, and none at all means kNone. The building number is only
    // checked for range, as PlaceFlame finds the building by the tile.
    bool const isSound = fields.Ok() && IsFlammableTile(saved.tile) &&
                         IsBetween(building, 0, kMostFlames - 1) && std::popcount(flags & kFaces) <= 1 &&
                         IsBetween(saved.climbsLeft, 0, kMostClimbs) &&
                         IsIn(saved.climbStep, 0_fx, kHighest) && IsIn(x, -kFarthest, kFarthest) &&
                         IsIn(z, -kFarthest, kFarthest) && IsIn(y, -kFarthest, kHighest);
    if (!(flags & kBurning) || !isSound) return;
    auto const face = static_cast<FlameFace>(flags & kFaces);
    // PlaceFlame sets up the flame first, and the saved values then replace what it chose. Copying
    // them any earlier would lose them.
    FlameRecord* const flame = PlaceFlame(saved.tile, saved.offset, face, saved.origin);
    if (!flame) return;
    flame->burnTime = saved.burnTime;
    flame->heatTimer = saved.heatTimer;
    flame->strength = saved.strength;
    flame->climbStep = saved.climbStep;
    flame->climbsLeft = saved.climbsLeft;
    // The flame keeps its wall only if the building's model is still the one it was saved with.
    if (flame->wall && flame->wall->id != static_cast<std::uint32_t>(wallId)) flame->wall = nullptr;
}

}  // namespace

// Counts every flame chunk, even one that RestoreFlame turns down, and restores no more than the
// first 140. With 139 flame chunks the answer is false, though those 139 have been tried.
bool LoadFires(KIFF const& saved) {
    int flames = 0, buildings = 0;
    for (KiffChunk const& chunk : saved.Chunks()) {
        if (chunk.id == "FIRE"_tag && flames++ < kMostFlames) RestoreFlame(chunk.data);
        if (chunk.id == "CFID"_tag) ++buildings;
    }
    return flames >= kMostFlames && buildings >= kMostFlames;
}

}  // namespace tarmavox
