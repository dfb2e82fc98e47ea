/*
 * Shows or hides the lamp faces of four junction models and searches the square around a tile for
 * a tile code. Both light switches go through one helper, while the search also consults a single
 * tile kept here that counts as code 246.
 */
#include "game/world/city_services.h"

#include "game/engine/models/object.h"
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

// Searched coordinates run from 0 to 255, so this start value matches no tile.
Tile DesignatedTile246{-1, -1};

void ShowLamps(bool shown) {
    constexpr int kLampType = 11;
    for (std::uint32_t model = 385; model <= 388; ++model) {
        VRObject* const junction = FindObject(model);
        if (!junction) continue;
        for (VRFace& face : junction->faces) {
            if (face.polygonType == kLampType) face.Show(shown);
        }
    }
}

}  // namespace

void SetNightLightsOn() {
    ShowLamps(true);
}
void SetNightLightsOff() {
    ShowLamps(false);
}

bool IsTileTypeNear(Tile centre, int code, int radius) {
    for (int x = centre.x - radius; x <= centre.x + radius; ++x) {
        for (int y = centre.y - radius; y <= centre.y + radius; ++y) {
            // Wraps at the edges: x = -1 becomes 255.
            Tile const tile{x & 255, y & 255};
            if (IsOnMap(tile) && CodeAt(tile) == code) return true;
            if (code == 246 && tile == DesignatedTile246) return true;
        }
    }
    return false;
}

void SetDesignatedTile246(Tile tile) {
    DesignatedTile246 = tile;
}

}  // namespace tarmavox
