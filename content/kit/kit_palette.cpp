/*
 * Finds for a free colour the closest usable entry of the kit's 256-colour table. The table is
 * read once from kit.gpl. At the first lookup a second table is built from it, with the best entry
 * for each of 32768 coarse colours, so that a later lookup costs a single read.
 */
#include "content/kit/kit_palette.h"

#include <algorithm>
#include <sstream>
#include <vector>

#include "content/source.h"

namespace content {
namespace {

// Neither the system's colours, nor those that move, nor those with a meaning.
constexpr bool IsPaint(int entry) {
    return entry >= 10 && entry < 171 && entry != 97 && entry != 161;
}

// By the upper five bits of red, green and blue.
std::vector<std::uint8_t> MakeNearest() {
    std::vector<std::uint8_t> nearest(1 << 15);
    for (int index = 0; index < 1 << 15; ++index) {
        // The middle of a step of eight: part 12 stands for 96 to 103 and is measured as 100.
        auto const part = [index](int shift) { return (index >> shift & 31) * 8 + 4.; };
        double best = 1e9;
        for (int entry = 0; entry < 256; ++entry) {
            if (!IsPaint(entry)) continue;
            Rgb const colour = KitPalette()[static_cast<std::size_t>(entry)];
            double const red = colour.red - part(10), green = colour.green - part(5),
                         blue = colour.blue - part(0);
            double const distance = 3 * red * red + 4 * green * green + 2 * blue * blue;
            // On a tie the lower entry stays.
            if (distance >= best) continue;
            best = distance;
            nearest[static_cast<std::size_t>(index)] = static_cast<std::uint8_t>(entry);
        }
    }
    return nearest;
}

}  // namespace

std::array<Rgb, 256> const& KitPalette() {
    static std::array<Rgb, 256> const palette = ReadPalette("kit.gpl");
    return palette;
}

std::uint8_t NearestInKit(Rgb colour) {
    static std::vector<std::uint8_t> const nearest = MakeNearest();
    // Clamping keeps each part within five bits: 255 gives 31, while 300 would give 37 and spill
    // into the next colour's bits.
    auto const bits = [](double part) { return static_cast<std::size_t>(std::clamp(part, 0., 255.)) >> 3; };
    return nearest[bits(colour.red) << 10 | bits(colour.green) << 5 | bits(colour.blue)];
}

}  // namespace content
