// Textures at a half and at a quarter of their width and height. A far wall has more texels than pixels; if
// each pixel took one of them, the wall would shimmer with every step.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "game/engine/drawers/drawer.h"
#include "platform/palette.h"

namespace tarmavox {

struct TextureLibrary;

// The palette's entries that come closest to mixtures of others.
class ColourMixer {
public:
    explicit ColourMixer(platform::Palette const& colours);
    // Texel 0 is a hole.
    std::uint8_t Mix(std::uint8_t a, std::uint8_t b);

private:
    platform::Palette colours_;
    std::vector<std::int16_t> nearest_;  // by 6 bits of red, green and blue; -1: not looked for yet
};

class SmallTextures {
public:
    explicit SmallTextures(platform::Palette const& colours) : mixer_(colours) {}
    // To be called again when the library's texels have changed.
    void Make(TextureLibrary& library);

private:
    void AddSizes(TextureView& texture);
    // Texels of the larger one are mixed in pairs, which lie `across` and `down` apart.
    TextureView* Halve(TextureView const& larger, int across, int down);

    ColourMixer mixer_;
    std::vector<std::uint8_t> texels_;
    std::size_t used_ = 0;
    std::vector<std::unique_ptr<TextureView>> views_;
};

// Takes the texture's size at which a texel is about as large as a pixel. `vertices` are the polygon's own.
// On a road ahead that is a lower one which is as wide as ever.
void FitTexture(PolygonHeader& polygon, std::span<ScreenVertex> vertices, bool liesOnItsSide);

}  // namespace tarmavox
