/*
 * Sends keys, letters, clicks and mouse moves to several menus, then checks the highlight or what
 * the menu told its parent. The program around a menu keeps those messages in a record that Take
 * hands over and empties, so a check covers what came since the one before. The main menu and the
 * list of sessions stay open after a choice, which lets a test go on with the same window. The
 * last test needs no window and puts network options through their validation.
 */
#include "game/screens/drive/play_menu.h"
#include "game/screens/menus/menus.h"
#include "game/screens/menus/sunday_driver.h"
#include "game/screens/network/network_options.h"
#include "game/screens/network/session_menu.h"
#include "platform/keys.h"
#include "tests/screens/program.h"
#include "texts/game/network.h"

namespace tarmavox {
namespace {

using namespace platform;

class MenuTest : public ProgramTest {};

TEST_F(MenuTest, TheHighlightFollowsTheKeysRoundTheList) {
    struct {
        std::initializer_list<int> keys;
        int item;
    } const cases[] = {
        {{kKeyDown}, 1},          {{kKeyUp}, 4},
        {{kKeyEnd, kKeyDown}, 0}, {{kKeyEnd, kKeyPageDown}, 0},
        {{kKeyPageUp}, 0},        {{kKeyEnd, kKeyPageUp}, 3},
        {{kKeyEnd, kKeyHome}, 0}, {{kKeyLeft}, 0},
    };
    auto& menu = Open<TarmavoxMainMenu>();
    for (auto const& c : cases) {
        // One menu serves all the cases, so the highlight goes back to item 0 first. From there Up
        // wraps to 4, and Down after End wraps to 0, while Page Up stays at 0.
        menu.SelectItem(0);
        Press(c.keys);
        EXPECT_EQ(menu.GetSelectedIndex(), c.item) << "after key " << *c.keys.begin();
    }
}

TEST_F(MenuTest, ALetterFindsTheFirstItemThatBeginsWithIt) {
    auto& menu = Open<TarmavoxMainMenu>();
    EXPECT_TRUE(WindowManager().OnChar('L'));
    EXPECT_EQ(menu.GetSelectedIndex(), 1);
    EXPECT_TRUE(WindowManager().OnChar('N'));  // NEW GAME comes before NETWORK
    EXPECT_EQ(menu.GetSelectedIndex(), 0);
    // The match minds the case: l finds nothing although L did. A letter that finds no item
    // returns false.
    EXPECT_FALSE(WindowManager().OnChar('l'));
    EXPECT_FALSE(WindowManager().OnChar('Z'));
}

TEST_F(MenuTest, AnItemIsChosenByEnterOrByAClickOnTheHighlight) {
    Open<TarmavoxMainMenu>();
    Press({kKeyDown, kKeyDown, kKeyEnter});
    EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{kMainMenuId, kItemChosen, 2}}));

    // The whole line counts, not only its text.
    Point const fourthLine{370, 75 + 3 * 44 + 10}, beside{400, 75 + 3 * 44 + 10};
    // Lines are 44 pixels high from y 75, so 75 + 132 + 10 = 217 lies on item 3. The first click
    // moves the highlight there from item 2 and tells nothing; the second one chooses.
    Click(fourthLine);
    EXPECT_TRUE(program.heard.Take().empty());
    Click(fourthLine);
    EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{kMainMenuId, kItemChosen, 3}}));
    Click(beside);
    EXPECT_TRUE(program.heard.Take().empty());
    // Moving the mouse over item 0 highlights it, so the single click that follows is enough to
    // choose it.
    WindowManager().OnMouseMove({110, 80});
    Click({110, 80});
    EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{kMainMenuId, kItemChosen, 0}}));
}

TEST_F(MenuTest, EscapeLeavesAndThePlateUnderTheTelevisionOpensTheCredits) {
    Open<TarmavoxMainMenu>();
    // Escape tells the program but leaves the menu open, which is why the plate can still be
    // clicked.
    Press({kKeyEscape});
    Click({200, 415});  // above it
    Click({200, 446});
    EXPECT_EQ(program.heard.Take(),
              (std::vector<Told>{{kMainMenuId, kMenuCancelled, 0}, {kMainMenuId, kCreditsWanted, 0}}));
}

TEST_F(MenuTest, TheRedButtonIsPressedOnItsWordAsOnItsLamp) {
    SaveStrip(Data() / "bmp/exitBtn.bmp", 3, 100, 28);
    Open<TarmavoxMainMenu>();
    for (Point const at : {Point{515, 393}, Point{565, 393}}) {
        Click(at);
        EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{kMainMenuId, kMenuCancelled, 0}})) << at.x;
    }
}

TEST_F(MenuTest, AMenuWithoutItemsCanOnlyBeLeft) {
    Open<TarmavoxNetworkMenu>(std::vector<std::string>{}, kJoinMenuId);
    // Without items the moves have nowhere to go and Enter has nothing to tell, so of these six
    // keys Escape alone is heard.
    Press({kKeyDown, kKeyUp, kKeyHome, kKeyEnd, kKeyEnter, kKeyEscape});
    EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{kJoinMenuId, kMenuCancelled, 0}}));
}

TEST_F(MenuTest, EveryGameThatWasFoundCanBeChosen) {
    std::vector<std::string> games(64, "Tarmavox - Ann's Game");
    Open<SessionMenu>(games);
    Press({kKeyDown, kKeyEnter, kKeyEnd, kKeyEnter});
    Click({100, 90});  // highlights the first that is shown
    Click({100, 90});
    // After End the list has scrolled, so the item under the click depends on how many rows fit.
    // It is read from the last message before Take empties the record.
    int const shown = program.heard.told.back().value;
    EXPECT_EQ(program.heard.Take(), (std::vector<Told>{{kSessionMenuId, kItemChosen, 1},
                                                       {kSessionMenuId, kItemChosen, 63},
                                                       {kSessionMenuId, kItemChosen, shown}}));
    // The expected value came from the menu itself, so this line is what checks it: among items 0
    // to 63, a first row above 50 shows that the list has scrolled.
    EXPECT_GT(shown, 50);
}

TEST_F(MenuTest, OnlyACareerOfManyCitiesHasNoGraphicsInItsPlayMenuAndTheOthersKeepTheirCommands) {
    EXPECT_EQ(Open<HovraniPlayMenu>(CampaignKind::kSingleCity).GetItemCount(), 5);
    program.DeleteAllChildren();
    EXPECT_EQ(Open<HovraniPlayMenu>(CampaignKind::kCareer).GetItemCount(), 4);
    // End reaches index 3 of the four items and Up index 2. The message has to carry the command
    // kLeaveCity, whatever place that item has in this shorter menu.
    Press({kKeyEnd, kKeyUp, kKeyEnter});
    EXPECT_EQ(program.heard.Take(),
              (std::vector<Told>{{HovraniPlayMenu::kId, kItemChosen, HovraniPlayMenu::kLeaveCity}}));
}

TEST_F(MenuTest, ALevelIsChosenWithTheArrowsRoundTheFour) {
    struct {
        std::initializer_list<int> keys;
        int level;
    } const cases[] = {{{}, 0}, {{kKeyUp}, 3}, {{kKeyDown, kKeyDown}, 2}, {{kKeyUp, kKeyDown}, 0}};
    for (auto const& c : cases) {
        Open<SundayDriverWindow>("test.pvx");  // always opens at the first one
        Press(c.keys);
        Press({kKeyEnter});
        EXPECT_EQ(program.heard.Take(),
                  (std::vector<Told>{{SundayDriverWindow::kId, SundayDriverWindow::kLevelChosen, c.level}}));
        program.DeleteAllChildren();
    }
}

TEST(NetworkOptionsTest, AHostIsToldTheFirstThingThatIsWrong) {
    // Going down the rows, the faults are mended one after another, which fixes the order of the
    // checks: density, bounty, player count, money, host name. Player counts 2 and 8 pass while 1
    // and 9 are refused, and density 25 passes while 26 is not accepted.
    std::pair<NetworkOptions, std::optional<int>> const cases[] = {
        {{"Kim", 2, 0, 0, 0}, std::nullopt},
        {{"Kim", 8, 999'999, 999'999, 25}, std::nullopt},
        {{"", 1, -1, -1, 26}, text::kInvalidDensity},
        {{"", 1, -1, -1, 25}, text::kInvalidBounty},
        {{"", 1, -1, 0, 25}, text::kInvalidPlayerCount},
        {{"", 9, -1, 0, 25}, text::kInvalidPlayerCount},
        {{"", 8, -1, 0, 25}, text::kInvalidMoney},
        {{"", 8, 0, 0, 25}, text::kHostNameNeeded},
    };
    for (auto const& [options, complaint] : cases) EXPECT_EQ(options.Complaint(), complaint);
}

}  // namespace
}  // namespace tarmavox
