/*
 * Checks the console command for the colour of the dashboard's texts, and the banner whose words
 * fly across the view. The banner takes its time from the number given to Step, so the tests move
 * a clock of their own by 50 ms a step and count steps instead of waiting.
 */
#include "game/dashboard/dashboard.h"

#include <gtest/gtest.h>

#include "game/dashboard/dash_command.h"
#include "game/engine/models/mesh_cache.h"
#include "game/engine/models/object.h"
#include "tests/engine/shapes.h"

namespace tarmavox {
namespace {

class DashboardTest : public testing::Test {
protected:
    ~DashboardTest() override { DestroyDashDecorator(); }

    // The decorator has to be created before it can be fetched, hence the comma.
    CLumetraBufferDecorator& dashboard = (CreateDashDecorator(), *DashDecorator());
};

TEST_F(DashboardTest, TheConsoleSetsTheColourOfItsTexts) {
    struct {
        // Numbers are limited to 0 to 255, so 300 becomes 255 and -5 becomes 0. A line with too
        // few numbers leaves the previous colour.
        char const* line;
        Color color;
    } const cases[] = {{"decorator text 300 -5 12", {255, 0, 12}},
                       {"decorator text 1 2", {255, 0, 12}},
                       {"decorator text 228 32 159", {228, 32, 159}}};
    for (auto const& c : cases) {
        RunDashCommand(c.line);
        EXPECT_EQ(HeadsUpColor(), c.color) << c.line;
    }
}

// Words fly with the letters' models.
class BannerTest : public testing::Test {
protected:
    BannerTest() {
        for (std::uint32_t id = 425; id <= 460; ++id)
            letters.push_back(CreateObject(shapes::Box(id, 2, 2, 1)));
    }
    ~BannerTest() override { FreeAllMeshes(); }

    // The steps until the banner has gone.
    int StepsShown() {
        int steps = 0;
        // The limit of 1000 steps keeps a banner that won't go from hanging the test.
        for (; banner.IsShown() && steps < 1000; ++steps) banner.Step(now += 50);
        return steps;
    }

    std::vector<ObjectPtr> letters;
    Banner banner;
    std::uint32_t now = 1000;
};

TEST_F(BannerTest, AWordFliesInStandsForTwoSecondsAndFliesAway) {
    banner.Show("lap 3");
    int const steps = StepsShown();
    // At 50 ms a step, 40 steps are the two seconds of standing; each flight takes 20.
    EXPECT_GE(steps, 20 + 40 + 20);
    EXPECT_LE(steps, 20 + 40 + 20 + 2);
    // A text without a single letter to show doesn't open the banner.
    banner.Show("!?");
    EXPECT_FALSE(banner.IsShown());
}

TEST_F(BannerTest, WordsFollowOneAnother) {
    banner.Show("go");
    int const one = StepsShown();
    // Equal words must not be merged into one.
    for (char const* word : {"go", "go", "go"}) banner.Show(word);
    EXPECT_GE(StepsShown(), 3 * one);
}

TEST_F(BannerTest, ANewDriveIsSparedTheWordsOfTheLastOne) {
    for (char const* word : {"lap 1", "lap 2"}) banner.Show(word);
    banner.Clear();
    // The step would bring up a word that was still waiting.
    banner.Step(now += 50);
    EXPECT_FALSE(banner.IsShown());
}

TEST_F(BannerTest, TheCountdownShowsOneDigitUntilItIsTakenAway) {
    for (char const digit : {'3', '2', '1'}) banner.ShowBigCharacter(digit);
    // Ten seconds, far longer than a word stays.
    for (int step = 0; step < 200; ++step) banner.Step(now += 50);
    EXPECT_TRUE(banner.IsShown());
    banner.ShowBigCharacter(0);
    EXPECT_FALSE(banner.IsShown());
}

}  // namespace
}  // namespace tarmavox
