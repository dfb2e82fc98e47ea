// What a player must be able to see in the kit's own pictures, at every zoom level.
#include "content/kit/diagrams.h"

#include <gtest/gtest.h>

#include <set>

#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/engine/city_view.h"
#include "winkivra/engine/drawing.h"
#include "winkivra/engine/terrain.h"

namespace winkivra {
namespace {

using platform::Surface;

// Row(Height()) lies one past the last row and serves only as the end. The span takes the rows to
// lie end to end, so gaps between them would be read as pixels.
std::span<std::uint8_t const> Entries(Surface const& picture) {
    return {picture.Row(0), picture.Row(picture.Height())};
}

class DiagramTest : public testing::TestWithParam<int> {
protected:
    void SetUp() override {
        while (view.ZoomLevel() < GetParam()) view.ScaleIn();
        // Measured after zooming, at the level under test. The offsets then move by what tile 64,
        // 64 is short of the centre, so it stands in the middle of the window.
        platform::Point const middle = view.TileToPoint({64, 64});
        view.HOFFX += view.WINCENTERX - middle.x;
        view.HOFFY += view.WINCENTERY - middle.y;
        view.DrawHouse();
    }
    static cEditableTileSet const& Shapes() {
        // Built on the first call and then kept, because each fixture's view is made with a
        // reference to it.
        static auto const shapes = content::Diagrams();
        return *shapes;
    }
    // The entries of the pixels that are other than before.
    std::vector<int> ChangedBy(std::function<void()> const& change) {
        // Drawn afresh first, so that what was altered since the last drawing doesn't count as
        // part of this change.
        view.DrawHouse();
        Surface const before = view.Picture();
        change();
        view.DrawHouse();
        std::vector<int> changed;
        for (std::size_t at = 0; at < Entries(before).size(); ++at)
            if (Entries(before)[at] != Entries(view.Picture())[at])
                changed.push_back(Entries(view.Picture())[at]);
        return changed;
    }

    std::unique_ptr<City> city = FlatCity();
    CityView view{*city, Shapes(), 160, 120};
    // The area grows fourfold with each level, as the shift is by twice the level: 16 pixels at
    // level 0, 64 at 1 and 256 at 2.
    std::size_t const tileArea = 16u << 2 * GetParam();
};

TEST_P(DiagramTest, NoPictureThatTheViewsAskForIsEmpty) {
    for (auto const& [first, last] :
         {std::pair{14, 28}, {108, 111}, {256, 358}, {386, 386}, {392, 395}, {400, 467}}) {
        for (int number = first; number <= last; ++number) {
            Shape const& shape = Shapes().mGetTile(kShapeBank * GetParam() + number);
            // A new blank drawing for each number, or an empty shape would pass on the height of
            // the one before.
            Surface picture = BlankDrawing();
            ShapeDrawer(picture, picture.Bounds()).Draw(shape, 0, 0);
            EXPECT_GT(mDetermineShapeHeight(picture), 0) << number;
        }
    }
}

TEST_P(DiagramTest, EachZoneHasItsMarkAndTheOutlineShowsOnAll) {
    std::set<std::vector<int>> marks;
    for (int zone = 0; zone <= 9; ++zone) {
        // Zone 0 goes back first, so that each mark is taken against the same bare ground. Zone 0
        // itself then changes nothing, and its empty list is one of the ten.
        city->SetZone({64, 64}, 0);
        marks.insert(ChangedBy([&] { city->SetZone({64, 64}, zone); }));
        EXPECT_GE(ChangedBy([&] { view.SetOutline({{64, 64}}); }).size(), tileArea / 4) << zone;
        view.SetOutline({});
    }
    EXPECT_EQ(marks.size(), 10u);
}

TEST_P(DiagramTest, TheOutlineBelowGroundIsNoWater) {
    view.SetDisplayLayer(kLayerUnderground, true);
    std::vector<int> const outline = ChangedBy([&] { view.SetOutline({{64, 64}}); });
    EXPECT_EQ(outline.size(), tileArea);
    EXPECT_TRUE(std::ranges::none_of(outline, [](int entry) { return IsBetween(entry, 162, 186); }));
}

TEST_P(DiagramTest, EvenOneTreeStandsOutFromTheGrass) {
    for (int code = content::kFirstTrees; code <= content::kLastTrees; ++code) {
        city->BuildMap[64][64] = 0;
        EXPECT_GE(ChangedBy([&] { city->BuildMap[64][64] = static_cast<std::uint8_t>(code); }).size(),
                  tileArea / 6)
            << code;
    }
}

TEST_P(DiagramTest, AHillHasNoHoles) {
    constexpr int kBehindTheCity = 220;
    // One pixel left in the fill entry is enough to fail, so the ground must cover the whole
    // window, the steep sides of the hill included.
    for (int level = 0; level < 4; ++level) AddDirt(*city, {64, 64});
    view.DrawHouse();
    EXPECT_EQ(std::ranges::count(Entries(view.Picture()), kBehindTheCity), 0);
}

TEST_P(DiagramTest, NearerGroundHidesNoTunnel) {
    view.SetDisplayLayer(kLayerUnderground, true);
    EXPECT_GE(ChangedBy([&] { city->SetTunnelDepth({64, 64}, 3); }).size(), tileArea / 3);
}

INSTANTIATE_TEST_SUITE_P(, DiagramTest, testing::Values(kTinyView, kSmallView, kLargeView));

}  // namespace
}  // namespace winkivra
