// Scenarios from strangers: the shipped ones with random damage.
#include <random>

#include "game/career/player.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/dashboard/writing/scenario_panel.h"
#include "game/vehicles/drivers/player_driver.h"
#include "tests/episodes/blind_game.h"

namespace tarmavox {
namespace {

// Single bytes, and whole words set to the numbers at which arithmetic goes wrong.
Bytes Damaged(Bytes file, std::mt19937& random) {
    constexpr std::uint32_t kWords[] = {0, 1, 2, 3, 8, 127, 128, 0xFFFF, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFF};
    for (unsigned wounds = 1 + random() % 4; wounds > 0; --wounds) {
        // The last offset drawn is the size less 4, which leaves room for a whole word. The file
        // must be longer than 3 bytes, or the modulus has nothing to divide by.
        std::size_t const at = random() % (file.size() - 3);
        // Written lowest byte first: 128 becomes the bytes 80 00 00 00.
        std::uint32_t const word = kWords[random() % std::size(kWords)];
        if (random() % 2)
            file[at] = static_cast<std::byte>(random());
        else
            for (std::size_t i = 0; i < 4; ++i) file[at + i] = static_cast<std::byte>(word >> 8 * i);
    }
    return file;
}

class DamagedScenarioTest : public BlindGame, public testing::WithParamInterface<int> {};

// A channel at a time.
TEST_P(DamagedScenarioTest, WhatIsAcceptedCanBePlayedAndLeavesOtherResultsAlone) {
    constexpr int kFiles = 2000, kPlayed = 40, kOtherChannel = 3;
    // Marks a channel with cash and a won episode and saves it. The damaged scenarios are then
    // played on channel 0, and the marks must still be there at the end.
    Player().SelectChannel(kOtherChannel);
    Player().SetCash(777);
    Player().Channel().finished = {{{.completed = 1, .won = 1}, "Other"}};
    ASSERT_TRUE(Player().SaveCareer());

    // The channel is the seed, so a failing run can be repeated.
    std::mt19937 random(static_cast<unsigned>(GetParam()));
    int accepted = 0, played = 0;
    for (int number = 0; number < kFiles; ++number) {
        CScenario const& original = *ScenarioRegistry().GetScenarioAt(GetParam(), number % 6);
        CScenario scenario;
        // Being refused is a fine result for a damaged file. It just mustn't bring the reader
        // down.
        if (!scenario.Read(Damaged(original.Write(), random))) continue;
        // Plays one in ten of the accepted files, so 40 games need at least 400 accepted of the
        // 2000. Select stands last because it starts the scenario; where it fails, as without a
        // city, the file doesn't count as played.
        if (++accepted % 10 != 0 || played == kPlayed || !Select(0, scenario)) continue;
        ++played;
        LeaveGarage();
        ScenarioPanel panel;
        for (int step = 0; step < 60 * kStepsPerSecond && RunningScenario().IsNotFinished(); ++step) {
            PlayerDriver()->throttle = 60;
            // More than a minute's drive could report.
            if (step % 40 == 0) {
                auto const kind = static_cast<ScenarioReport::Kind>(random() % 5);
                int const range = kind == ScenarioReport::kKill ? 8 : kCitySide;
                // Braces evaluate from left to right, so the two draws keep their order with each
                // compiler.
                GameServer().ReportScenarioEvent({kind, int(random() % range), int(random() % range)});
                panel.Collect();
            }
            Step();
        }
        LeaveCity();
    }
    EXPECT_EQ(played, kPlayed);
    // At least one file has to be refused, or the damage has tested nothing.
    EXPECT_LT(accepted, kFiles);

    Player().SelectChannel(kOtherChannel);
    EXPECT_EQ(Player().GetCash(), 777);
    EXPECT_EQ(Player().Channel().GetEpisodeInfo("Other"), EpisodeResult::kWon);
}
INSTANTIATE_TEST_SUITE_P(, DamagedScenarioTest, testing::Range(0, kChannelCount));

}  // namespace
}  // namespace tarmavox
