/*
 * Works out from the camera and the size of the drawn ground what is seen, where things enter the
 * city and when they are far enough away to go.
 */
#include "game/citylife/view_edge.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>

#include "game/base/random.h"
#include "game/engine/ground_grid.h"
#include "game/engine/view.h"

namespace tarmavox {

bool IsPointInView(Vector3 const& point, Fixed radius) {
    Vector3 const seen = TransformPoint(point, View().cameraMatrix);
    if (seen.z + radius < 1_fx) return false;
    // A far clip of zero means that there is no limit.
    if (GetFarClip() != Fixed() && seen.z - radius > GetFarClip()) return false;
    constexpr Fixed kRounding = Fixed::FromRaw(100);
    return std::ranges::all_of(View().frustumPlanes, [&](Vector3 const& inward) {
        return Dot(inward, seen) + (Abs(inward.x) + Abs(inward.y)) * radius >= -kRounding;
    });
}

Tile PickTileAtViewEdge(int odds) {
    Matrix4 const& view = View().cameraMatrix;
    Vector3 ahead{view.m[2][0], Fixed(), view.m[2][2]};
    FixedNormalize(ahead);
    Vector3 const right{ahead.z, Fixed(), -ahead.x};
    Fixed const edge = kTileSize * (Ground().size / 2);
    Vector3 const offsets[] = {right * edge, -right * edge, -ahead * edge, ahead * (edge + kTileSize)};
    // With odds of 16, the rolls 0, 1 and 2 pick right, left and behind. The other 13 go ahead,
    // one tile farther out.
    return WorldToTile(View().cameraPosition + offsets[std::min(GameRandom().Next() % odds, 3)]);
}

bool IsLeftBehind(Tile tile) {
    Tile const camera = WorldToTile(View().cameraPosition);
    // The world repeats every 256 tiles.
    auto const apart = [](int a, int b) { return std::abs(static_cast<std::int8_t>(a - b)); };
    // The cast to eight bits gives the short way round: 250 and 5 differ by 245, which becomes
    // -11, so they are 11 apart.
    return std::max(apart(tile.x, camera.x), apart(tile.y, camera.y)) > Ground().size / 2 + 4;
}

}  // namespace tarmavox
