/*
 * Recolours a picture by exchanging its palette entries: zones_ keeps the loaded pixels, and
 * shown_ receives the result.
 */
#include "game/dashboard/cockpit/damage_picture.h"

#include <array>
#include <cstdint>
#include <numeric>

#include "game/dashboard/cockpit/cockpit_picture.h"

namespace tarmavox {

DamagePicture::DamagePicture() : zones_(LoadCutOut("bmp\\dash\\dmgmask.bmp")), shown_(zones_) {}

void DamagePicture::SetColors(std::span<std::pair<int, int> const> colors) {
    std::array<std::uint8_t, 256> map;
    // Each entry starts as itself and the pixels come from zones_, so colours of an earlier call
    // don't last.
    std::iota(map.begin(), map.end(), std::uint8_t{0});
    for (auto const& [entry, color] : colors) map[entry & 255] = static_cast<std::uint8_t>(color);
    for (int y = 0; y < zones_.Height(); ++y) {
        std::uint8_t const* const from = zones_.Pixels().Row(y);
        std::uint8_t* const to = shown_.Pixels().Row(y);
        for (int x = 0; x < zones_.Width(); ++x) to[x] = map[from[x]];
    }
}

}  // namespace tarmavox
