/*
 * Stacks the dashboard layers of five car classes on a screen filled with one reserved colour
 * entry and looks where that entry is left. The layers are copied in the layout's order with the
 * same entry as their see-through colour, so a pixel that still has it was covered by no layer.
 * Each picture goes through a bitmap file and the platform's loader first.
 */
#include "content/screens/cockpits.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>

#include "game/catalogue/dash_layout.h"
#include "platform/surface.h"

namespace content {
namespace {

constexpr int kHoleEntry = 254;

// Gives an empty surface when no maker has the file or the bitmap can't be loaded. Such a layer
// covers nothing, and the checks for closed pixels are what notice it.
platform::Surface Draw(std::vector<Maker> const& makers, std::string const& file) {
    auto const maker = std::ranges::find(makers, file, &Maker::file);
    if (maker == makers.end()) return {};
    tarmavox::Bytes const bytes = maker->make();
    std::string const path = testing::TempDir() + "cockpit.bmp";
    // The stream is a temporary that closes at the end of this statement, so the file is complete
    // before LoadBitmap opens it.
    std::ofstream(path, std::ios::binary)
        .write(reinterpret_cast<char const*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    auto const bitmap = platform::LoadBitmap(path);
    return bitmap ? bitmap->picture : platform::Surface();
}

TEST(CockpitsTest, TheLayersMakeOneFrameThatLeavesTheRoadAndTheMapOpen) {
    auto const makers = CockpitMakers();
    for (int carClass = 1; carClass <= 5; ++carClass) {
        tarmavox::DashLayout const& layout = tarmavox::DashLayoutOf(carClass);
        platform::Surface screen(640, 480);
        platform::Fill(screen, screen.Bounds(), kHoleEntry);
        for (std::size_t layer = 0; layer < layout.layers.size(); ++layer) {
            platform::Surface const part =
                Draw(makers, std::string("bmp/dash/") + layout.name + "f" + std::to_string(layer) + ".bmp");
            platform::Copy(screen, layout.layers[layer], part, part.Bounds(), kHoleEntry);
        }
        auto const isOpen = [&](int x, int y) { return screen.Row(y)[x] == kHoleEntry; };
        EXPECT_TRUE(isOpen(320, 200)) << layout.name;
        // Tests two opposite corners of the map's opening, which is 112 pixels wide and 94 high
        // with both corners counted.
        EXPECT_TRUE(isOpen(layout.map.x, layout.map.y) && isOpen(layout.map.x + 111, layout.map.y + 93))
            << layout.name;
        for (auto const [x, y] : {layout.speedDial, layout.damagePicture, layout.weaponStrip, layout.clock})
            EXPECT_FALSE(isOpen(x, y)) << layout.name << " at " << x << ", " << y;
        // No gap between the layers shows the road beside the windscreen.
        for (int y = 0; y < 240; ++y) EXPECT_FALSE(isOpen(0, y)) << layout.name << " in row " << y;
        for (int x = 0; x < 640; ++x)
            EXPECT_FALSE(isOpen(x, 0) || isOpen(x, 479)) << layout.name << " at " << x;
    }
}

}  // namespace
}  // namespace content
