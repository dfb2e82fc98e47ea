/*
 * Checks the rating, the cash and the kept results of single channels, without the player object
 * or files. StartEpisode applies the scenario's settings to the cash, FinishEpisode takes the
 * outcome, and EndEpisode, given the same settings, settles what the channel keeps. RecordEpisode
 * stores the current run among the finished ones, with one entry for each name.
 */
#include "game/career/channel.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

TEST(StatisticsTest, ARatingWeighsMoneyFightsAndDeliveries) {
    CStatistics played{.earnings = 200,
                       .fines = 50,
                       .pickups = 4,
                       .dropoffs = 3,
                       .onTimeDropoffs = 1,
                       .kills = 4,
                       .frags = 1};
    EXPECT_EQ(played.ComputeRating(), 33);
    // A win adds 50 to the 33 above. A run in which nothing happened gives 0 and must not divide
    // by its empty counters.
    played.won = 1;
    EXPECT_EQ(played.ComputeRating(), 83);
    EXPECT_EQ(CStatistics().ComputeRating(), 0);
}

TEST(ChannelTest, AScenariosMoneyIsAddedOrTakesThePlaceOfThePlayers) {
    struct {
        bool replaces, keeps;
        int atStart, atEnd;  // with 300 earned on the way
    } const cases[] = {{false, false, 1500, 1800}, {true, false, 500, 1000}, {true, true, 500, 1800}};
    for (auto const& c : cases) {
        ScenarioSettings const settings{
            .startMoney = 500, .replacesCash = c.replaces, .keepsEpisodeCash = c.keeps};
        CChannel channel;
        channel.SetCash(1000);
        channel.StartEpisode("Zippy", settings);
        EXPECT_EQ(channel.GetCash(), c.atStart);
        channel.AddCash(300);
        channel.FinishEpisode(true);
        channel.EndEpisode(settings);
        EXPECT_EQ(channel.GetCash(), c.atEnd);
        // Starting money doesn't count as earned, whichever way it was given.
        EXPECT_EQ(channel.totals.earnings, 300);
    }
}

TEST(ChannelTest, OnlyAnEpisodeLetsThePlayerOweMoney) {
    CChannel channel;
    channel.SetCash(200);
    channel.SpendCash(300);
    // Outside an episode, spending 300 of 200 stops at 0. Within one the same call goes below zero
    // and lowers the episode's earnings as well.
    EXPECT_EQ(channel.GetCash(), 0);
    channel.StartEpisode("Debts", {});
    channel.SpendCash(100);
    EXPECT_EQ(channel.GetCash(), -100);
    EXPECT_EQ(channel.episode.earnings, -100);
}

TEST(ChannelTest, TheBetterOfTwoRunsIsKept) {
    CChannel channel;
    // Returns the kills of the run that was kept, which serve as a mark to tell it from the one
    // just played.
    auto const play = [&](int completed, int won, int kills) {
        channel.StartEpisode("Race", {});
        channel.episode.completed = completed;
        channel.episode.won = won;
        channel.episode.kills = kills;
        channel.RecordEpisode();
        return channel.finished.front().kills;
    };
    EXPECT_EQ(channel.GetEpisodeInfo("Race"), EpisodeResult::kNeverPlayed);
    EXPECT_EQ(play(0, 0, 9), 9);
    EXPECT_EQ(channel.GetEpisodeInfo("Race"), EpisodeResult::kAbandoned);
    EXPECT_EQ(play(1, 0, 0), 0);  // lost beats abandoned
    EXPECT_EQ(channel.GetEpisodeInfo("Race"), EpisodeResult::kLost);
    EXPECT_EQ(play(1, 0, 5), 5);  // a higher rating
    EXPECT_EQ(play(1, 0, 7), 5);  // the same rating keeps the first
    EXPECT_EQ(play(1, 1, 0), 0);
    EXPECT_EQ(channel.GetEpisodeInfo("Race"), EpisodeResult::kWon);
    EXPECT_EQ(channel.finished.size(), 1u);
}

}  // namespace
}  // namespace tarmavox
