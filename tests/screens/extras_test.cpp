// The check-up, the aliens' script and the import's map.
#include <gtest/gtest.h>

#include <memory>

#include "game/screens/extras/alien_script.h"
#include "game/screens/extras/checkup_window.h"
#include "game/screens/extras/city_map_window.h"
#include "platform/keys.h"
#include "tests/screens/program.h"

namespace tarmavox {
namespace {

// The player belongs to the current campaign, which outlives the test, so the destructor resets
// the record for whoever comes next.
class CheckupTest : public ProgramTest {
protected:
    ~CheckupTest() override { player = {}; }
    PlayerRecord& player = CurrentCampaign().player;
};

TEST_F(CheckupTest, ItIsConfirmedOnlyWhenTheMoneyReaches) {
    player.money = 250;
    // The three costs add up to 1150, far more than the 250 at hand, so neither Enter nor the
    // click may report anything.
    auto& checkup = Open<CheckupWindow>(CheckupCosts{900, 100, 150});
    EXPECT_EQ(checkup.GetRepairCost(), (CheckupCosts{900, 100, 150}));
    Press({platform::kKeyEnter});
    Click({200, 400});
    EXPECT_TRUE(program.heard.Take().empty());

    // With the slider at 0 the first cost is gone and 100 + 150 = 250 is left, exactly what the
    // player has: enough to confirm.
    static_cast<SliderWindow*>(checkup.FindChild(3))->SetValue(0);
    EXPECT_EQ(checkup.GetRepairCost(), (CheckupCosts{0, 100, 150}));
    Press({platform::kKeyEnter, platform::kKeyEscape});
    EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{CheckupWindow::kId, kOptionsConfirmed, 0},
                                                       {CheckupWindow::kId, kOptionsCancelled, 0}}));
    // The window reports the choice but takes no money itself.
    EXPECT_EQ(player.money, 250);
}

TEST(AlienScriptTest, TheAliensTalkFallSilentAndChat) {
    AlienScript script;
    std::string sides;
    std::vector<std::uint32_t> seconds;
    std::vector<int> clips;
    // Plays 400 seconds in steps of one millisecond. A text adds its side and its second, any
    // other step the number of a clip, counted from 1.
    for (std::uint32_t now = 0; now < 400'000; ++now) {
        auto const step = script.TakeStep(now);
        if (step && step->kind == AlienScriptStep::Kind::kText) {
            sides += "LR"[step->side];
            seconds.push_back(now / 1000);
        } else if (step) {
            clips.push_back(step->index + 1);
        }
        // The scene may be left from the ninth text on.
        ASSERT_EQ(script.MayBeLeft(), sides.size() >= 9);
    }
    ASSERT_EQ(sides, "LRLRLRLRLRLRLLLLRLRLLRLRLRLRLRLRLRLR");
    // The twentieth text comes at 80 seconds and the next at 230, which is the long silence. The
    // side string checked above has 36 letters, so these indices exist.
    EXPECT_EQ((std::vector{seconds[0], seconds[19], seconds[20], seconds[35]}),
              (std::vector<std::uint32_t>{4, 80, 230, 320}));
    ASSERT_EQ(clips.size(), 36u);
    // The order of the clips changes after the twelfth, and the twenty-first is number 1 again.
    EXPECT_EQ(std::vector(clips.begin() + 12, clips.begin() + 21),
              (std::vector{13, 15, 17, 19, 14, 15, 16, 17, 1}));
}

TEST(CityMapTest, ATileShowsWhatStandsOnItElseItsZoneElseItsHeight) {
    // The first four cases share zone and altitude but differ in colour, so code and bits go
    // before the zone. Where these decide nothing, the altitude does: 35 gives 211.
    struct {
        std::uint8_t code, bits, zone, altitude, color;
    } const cases[] = {
        {0, 4, 1, 0, 252}, {29, 4, 1, 0, 255}, {5, 0, 1, 0, 31},    {6, 0, 1, 0, 250}, {0, 0, 0xF5, 0, 251},
        {44, 4, 2, 0, 2},  {0, 0, 0, 35, 211}, {0, 0, 10, 20, 223}, {120, 0, 9, 3, 0},
    };
    auto const city = std::make_unique<CityGrids>();
    for (auto const& c : cases) {
        city->BuildMap[3][7] = c.code, city->BitsMap[3][7] = c.bits;
        city->ZoneMap[3][7] = c.zone, city->AltMap[3][7] = c.altitude;
        EXPECT_EQ(MapColor(*city, 3, 7), c.color) << int{c.code} << " in zone " << int{c.zone};
    }
}

}  // namespace
}  // namespace tarmavox
