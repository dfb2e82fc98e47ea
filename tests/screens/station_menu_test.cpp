/*
 * Tries the station menu on channels whose episodes the test itself supplies. A test fills
 * results, opens the menu with OpenOn, sends keys or clicks, and reads the messages to the program
 * or ChosenEpisode. The results have to be in place before the menu opens, since the episode
 * source builds its list from them. The chosen channel outlives a menu, so a test picks its own
 * instead of relying on what the one before left.
 */
#include "game/screens/menus/station_menu.h"

#include "game/events/pause.h"
#include "game/screens/menus/menu_window.h"
#include "platform/keys.h"
#include "tests/screens/program.h"

namespace tarmavox {
namespace {

using namespace platform;
using enum EpisodeResult;

class StationMenuTest : public ProgramTest {
protected:
    StationMenuTest() {
        SetEpisodeSource([this](int channel) {
            std::vector<ChannelEpisode> episodes;
            for (EpisodeResult const result : results[channel])
                episodes.push_back({"episode", "story", result});
            return episodes;
        });
    }
    ~StationMenuTest() override {
        // The menu goes before its source, and the source before this object, because the lambda
        // reads results through this.
        program.DeleteAllChildren();
        SetEpisodeSource(nullptr);
    }
    // Opens the menu on a channel. The choice outlives the menus of the tests before.
    void OpenOn(int channel) {
        Open<TarmavoxStationMenu>();
        while (ChosenEpisode().channel != channel) Press({kKeyRight});
        // The loop above ends because Right goes round the channels. A new menu then starts on the
        // chosen channel, with the highlight where opening puts it.
        program.DeleteAllChildren();
        Open<TarmavoxStationMenu>();
    }
    std::vector<Told> Chosen(int episode) { return {{TarmavoxStationMenu::kId, kItemChosen, episode}}; }

    // Indexed by channel, 0 to 4; an empty vector stands for a channel without episodes.
    std::vector<EpisodeResult> results[5];
};

TEST_F(StationMenuTest, TheNextEpisodeIsHighlightedAndCanBePlayed) {
    struct {
        int channel;
        std::vector<EpisodeResult> results;
        // The first episode that is not won: won, lost, won gives 1. If all are won, it is the
        // last one, so three wins give 2.
        int episode;
    } const cases[] = {
        {2, {kWon, kWon, kNeverPlayed, kNeverPlayed}, 2},
        {1, {kWon, kWon}, 1},
        {3, {kLost, kNeverPlayed}, 0},
        {0, {kWon, kLost, kWon, kNeverPlayed}, 1},
        {4, {kWon, kWon, kWon}, 2},
    };
    for (auto const& c : cases) {
        results[c.channel] = c.results;
        OpenOn(c.channel);
        Press({kKeyEnter});
        EXPECT_EQ(program.heard.Take(), Chosen(c.episode)) << "channel " << c.channel;
        EXPECT_EQ(ChosenEpisode().episode, c.episode);
    }
}

TEST_F(StationMenuTest, AStoryIsPlayedInItsOrderAndTheOthersAreFree) {
    for (int const channel : {2, 4}) {
        results[channel] = {kWon, kNeverPlayed, kNeverPlayed};
        OpenOn(channel);
        // With one win the highlight starts at 1, and Down moves it to 2. Channel 4 plays that
        // episode; channel 2 tells nothing, because episode 1 has not been won.
        Press({kKeyDown, kKeyEnter});
        EXPECT_EQ(program.heard.Take(), channel == 4 ? Chosen(2) : std::vector<Told>{})
            << "channel " << channel;
    }
}

TEST_F(StationMenuTest, PageKeysMoveTheHighlightAndStopAtTheEnds) {
    results[0].assign(8, kNeverPlayed);
    OpenOn(0);
    struct {
        // A page is five episodes, held within 0 and 7: from 0 to 5, then 7 instead of 10, back to
        // 2, then 0 instead of -3.
        int key, episode;
    } const presses[] = {{kKeyPageDown, 5}, {kKeyPageDown, 7}, {kKeyPageUp, 2}, {kKeyPageUp, 0}};
    for (auto const& press : presses) {
        Press({press.key, kKeyEnter});
        EXPECT_EQ(program.heard.Take(), Chosen(press.episode));
    }
}

TEST_F(StationMenuTest, AnEmptyChannelStartsNothing) {
    OpenOn(3);
    Press({kKeyDown, kKeyUp, kKeyEnter});
    EXPECT_TRUE(program.heard.Take().empty());
    EXPECT_FALSE(IsPaused()) << "no box has opened";
}

TEST_F(StationMenuTest, WhoComesBackFromAnEpisodeReadsOnUntilHeTurnsTheChannel) {
    results[1] = {kNeverPlayed, kNeverPlayed};
    OpenOn(1);
    EXPECT_FALSE(ChosenEpisode().storyShown);
    Press({kKeyEnter});
    program.DeleteAllChildren();
    Open<TarmavoxStationMenu>();
    EXPECT_TRUE(ChosenEpisode().storyShown);
    // Turning to another channel clears storyShown, which had survived the deleted menu.
    Press({kKeyRight});
    EXPECT_FALSE(ChosenEpisode().storyShown);
}

TEST_F(StationMenuTest, ThePlateBelowThePictureShowsTheBriefingHoweverOftenItIsClicked) {
    results[0] = {kNeverPlayed};
    OpenOn(0);
    // Two clicks tell showing from switching: a toggle would be off again after the second.
    for (int click = 0; click < 2; ++click) {
        Click({250, 435});
        EXPECT_TRUE(ChosenEpisode().storyShown);
    }
    EXPECT_TRUE(program.heard.Take().empty());
}

TEST_F(StationMenuTest, EscapeKeepsTheChannelAndGoesRoundTheFive) {
    OpenOn(4);
    // Tab steps from 4 to 0 and Left goes back to 4, so the channels wrap at both ends.
    Press({kKeyTab});
    EXPECT_EQ(ChosenEpisode().channel, 0);
    Press({kKeyLeft, kKeyEscape});
    EXPECT_EQ(ChosenEpisode().channel, 4);
    EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{TarmavoxStationMenu::kId, kMenuCancelled, 0}}));
}

}  // namespace
}  // namespace tarmavox
