// Every shipped episode can be won at its par, and lost in each of its ways.
#include <cstdio>
#include <utility>

#include "content/episodes/episodes.h"
#include "game/career/player.h"
#include "game/career/scenarios/goal_line.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/dashboard/writing/scenario_panel.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"
#include "tests/episodes/blind_game.h"
#include "tests/episodes/outfits.h"
#include "tests/episodes/test_driver.h"

namespace tarmavox {
namespace {

namespace design = content::episodes;

constexpr int kEpisodes = 6;
// 20 * 60 * 20 = 24000 steps, or twenty minutes of game time.
constexpr int kLongestRun = 20 * 60 * kStepsPerSecond;
// Where the computer's cars go is a matter of luck, and a player tries again as well.
constexpr int kTries = 5;

// Names one episode and gives both sides of it: the design it was made from and the scenario that
// ships. Its name counts from 1, so episode 3 ends in 4.
struct Slot {
    int channel, episode;  // from 0

    design::Episode const& Design() const { return design::Channels()[channel].episodes[episode]; }
    CScenario const& File() const { return *ScenarioRegistry().GetScenarioAt(channel, episode); }
    std::string Name() const { return design::Channels()[channel].callSign + std::to_string(episode + 1); }
};

// googletest finds this by its name and the type of its argument, and prints the episode's name
// instead of raw bytes.
void PrintTo(Slot const& slot, std::ostream* out) {
    *out << slot.Name();
}

// Plays whole episodes and compares, after each step, what the game tells the player in different
// places. A test selects with an outfit, then runs a driver to the decision, and leaves the city
// itself once it has looked at the result.
class ProofTest : public BlindGame {
protected:
    // Without a driver the car stays where it is. The run can also end undecided after
    // kLongestRun, so callers have to look at the run state.
    void Run(TestDriver* driver) {
        LeaveGarage();
        for (int step = 0; step < kLongestRun && IsUndecided(); ++step) {
            if (driver) driver->TakeWheel();
            StepAndListen();
        }
    }

    void StepAndListen() {
        // Taken before the step, as the message for a new goal may arrive during it.
        std::size_t const heard = stage.messages.size();
        Step();
        // Races with laps are left out, and a decided episode needn't have a goal any more.
        if (IsUndecided() && RunningScenario().m_laps == 0) ExpectOneVoice(heard);
    }

    // What the message line has told, the panel lists and the map marks is the same.
    void ExpectOneVoice(std::size_t heardBefore) {
        // Only the first open goal is compared, since the checks below look at one line of the
        // panel and the single marker.
        std::vector<ScenarioEvent> goals;
        RunningScenario().ForEachGoal([&](ScenarioEvent const& goal) { goals.push_back(goal); });
        ASSERT_FALSE(goals.empty());
        std::string const line = GoalLine(goals[0]);
        // A new one is told and marked within a step.
        if (line != told_) {
            // The checks for a changed goal begin with the next step, but its message is looked
            // for from before this one. With 12 messages heard earlier, the search starts at index
            // 12, where the first message of this step stands.
            told_ = line;
            toldAt_ = heardBefore;
            return;
        }
        EXPECT_TRUE(std::ranges::count(stage.messages.begin() + toldAt_, stage.messages.end(), line)) << line;
        constexpr std::size_t kGoalsBegin = 2;  // after money and time
        panel_.Collect();
        ASSERT_GT(panel_.Lines().size(), kGoalsBegin);
        // A prefix is enough, so the panel may add something of its own behind the goal.
        EXPECT_TRUE(panel_.Lines()[kGoalsBegin].starts_with(line)) << panel_.Lines()[kGoalsBegin];
        auto const place = GoalPlace(goals[0]);
        // The exact place is demanded only of goals with a fixed area. For the others it is enough
        // that marker and place both exist or both don't, which is checked below.
        EXPECT_TRUE(stage.marker == place || !TileArea::Of(goals[0])) << line;
        // A car has driven on since it was marked, and may have come back to life.
        bool const isSettled = std::exchange(hadPlace_, place.has_value()) == place.has_value();
        EXPECT_TRUE(stage.marker.has_value() == place.has_value() || !isSettled) << line;
    }

    // From the garage to the decision.
    bool Win(Slot const& slot) {
        // Made after the scenario has been selected. The city isn't left here, so that callers can
        // still read the run state and the messages.
        TestDriver driver(slot.Design().par);
        Run(&driver);
        CRunningScenario const& played = RunningScenario();
        bool const won = played.GetRunState() == ScenarioRunState::kWon;
        Tile const tile = PlayerVehicle()->GetTile();
        std::printf("%s %s after %.0f of %.0f s at (%d, %d), wrecked %d times, with $%d: %s\n",
                    slot.Name().c_str(), won ? "won" : "lost", played.GetElapsedTime(), played.GetTimeLimit(),
                    tile.x, tile.y, Player().Channel().episode.frags, Player().GetCash(),
                    stage.messages.back().c_str());
        return won;
    }

    // With the car that the channel has given and all that should have been bought for it, for nothing.
    void SelectWithOutfit(Slot const& slot, bool isPatient = false) {
        Player().SelectChannel(slot.channel);
        bool const drivesOwnCar = slot.Design().terms.car == design::kOwnCar;
        // The channel of a fresh career has no car yet, so one is added as the channel's first
        // episode would give it. This needs the channel to be selected already.
        if (drivesOwnCar && Player().Channel().Cars().empty())
            Player().Channel().AddStockCar(Slot{slot.channel, 0}.Design().terms.car, CChannel::Arms::kNone,
                                           "Own", {});
        CScenario scenario = slot.File();
        if (isPatient) scenario.m_timeLimit = 60 * 60;
        ASSERT_TRUE(Select(slot.channel, scenario));
        // An own car collects the purchases of all episodes so far, except of those that were
        // played in a lent car which wasn't kept. For any other car, only the purchases for this
        // very episode count.
        for (int before = 0; before <= slot.episode; ++before) {
            design::Terms const& terms = Slot{slot.channel, before}.Design().terms;
            bool const wasLent = terms.car != design::kOwnCar && !terms.kept;
            if (before == slot.episode || (drivesOwnCar && !wasLent))
                Fit(PurchasesBefore(slot.channel, before));
        }
        // The largest int pays for everything, so the car leaves full, repaired and loaded.
        Service(std::numeric_limits<int>::max());
        // Forgets the goal of an earlier try, so that the first one of this scenario counts as
        // new.
        told_.clear();
    }

private:
    ScenarioPanel panel_;
    std::string told_;
    std::size_t toldAt_ = 0;
    bool hadPlace_ = false;
};

class EpisodeTest : public ProofTest, public testing::WithParamInterface<Slot> {};

TEST_P(EpisodeTest, ADriverAtParWins) {
    Slot const slot = GetParam();
    // Makes sure that design and file speak of the same episode before they are compared.
    ASSERT_EQ(slot.File().m_name, slot.Design().title);
    for (int tries = 0; tries < kTries; ++tries) {
        SelectWithOutfit(slot);
        if (Win(slot)) {
            // Select has cleared the messages, so these counts cover the winning try and not the
            // lost ones before it.
            EXPECT_EQ(stage.Count(slot.Design().win), 1);
            for (design::Loss const& loss : slot.Design().lost)
                EXPECT_TRUE(loss.call.empty() || stage.Count(loss.call) == 0) << loss.call;
            return;
        }
        LeaveCity();
    }
    FAIL() << "lost " << kTries << " times";
}

// He does the last first, is fined and wrecked every minute, and lets some bombs go off in his car.
TEST_P(EpisodeTest, WhoeverDoesAllWrongIsToldWhatToDoUntilItIsDecided) {
    // Steps count from 1 and the bad day ends before step 6000, so the fines and wrecks fall on
    // steps 1200, 2400, 3600 and 4800.
    constexpr int kMinute = 60 * kStepsPerSecond, kBadDay = 5 * kMinute;
    SelectWithOutfit(GetParam(), true);
    TestDriver driver(std::max(GetParam().Design().par, 60));
    driver.BeginAtTheEnd();
    LeaveGarage();
    // Three times the longest run is 72000 steps, an hour, as long as the time limit of a patient
    // selection.
    for (int step = 1; step < 3 * kLongestRun && IsUndecided(); ++step) {
        bool const isBadDay = step < kBadDay;
        if (isBadDay && step % kMinute == 0) {
            GameServer().ReportScenarioEvent(ScenarioReport::Cash(-250));
            PlayerVehicle()->Respawn();
        }
        bool const hasBomb =
            std::ranges::count(PlayerDriver()->Packages(), kSpecialPickup, &CoursePickup::kind);
        // With a bomb aboard he doesn't take the wheel, until the bomb is gone or the bad day is
        // over.
        if (!isBadDay || !hasBomb) driver.TakeWheel();
        StepAndListen();
    }
    // Winning and losing are both fine here. What matters is that the episode comes to a decision
    // and that ExpectOneVoice held on the way.
    EXPECT_FALSE(IsUndecided());
    std::printf("%s %s after %.0f s: %s\n", GetParam().Name().c_str(),
                RunningScenario().GetRunState() == ScenarioRunState::kWon ? "won" : "lost",
                RunningScenario().GetElapsedTime(), stage.messages.back().c_str());
}

TEST_P(EpisodeTest, ADriverWhoStaysParkedLoses) {
    SelectWithOutfit(GetParam());
    Run(nullptr);
    EXPECT_EQ(RunningScenario().GetRunState(), ScenarioRunState::kLost);
    // The host's losing words have to come as often as the time runs out: once if that was the
    // cause, and not at all if something else lost it.
    EXPECT_EQ(stage.Count(GetParam().Design().lose), stage.Count("time is up"));
}

TEST_P(EpisodeTest, EachFailGroupCanBeSetOff) {
    constexpr int kRecklessSpeed = 75;
    Slot const slot = GetParam();
    for (design::Loss const& loss : slot.Design().lost) {
        for (design::Event const& failure : loss.when) {
            bool failed = false;
            for (int tries = 0; tries < kTries && !failed; ++tries) {
                SelectWithOutfit(slot);
                Fit({Gear::kGun, Gear::kGun});
                Service(std::numeric_limits<int>::max());
                // The driver is given the event that loses, and heads for it instead of the goals.
                TestDriver driver(kRecklessSpeed, failure.event);
                Run(&driver);
                // The last word must come once, and the call before it. A call that was never made
                // is found at the end of the messages, which is not before the last word, so it
                // fails as well.
                failed = RunningScenario().GetRunState() == ScenarioRunState::kLost &&
                         stage.Count(loss.lastWord) == 1 &&
                         (loss.call.empty() || std::ranges::find(stage.messages, loss.call) <
                                                   std::ranges::find(stage.messages, loss.lastWord));
                LeaveCity();
            }
            EXPECT_TRUE(failed) << loss.warning;
        }
    }
}

TEST_F(ProofTest, AHostWarnsOnEachWayToThePlaceThatLosesAndNotBesideIt) {
    constexpr Slot kDoNotDeliver{0, 3}, kThisSideUp{1, 3};
    constexpr Tile kNorth{0, -1}, kSouth{0, 1}, kWest{-1, 0};
    struct {
        char const* way;
        Slot slot;
        Tile from, step;
        int tiles, calls;
    } const cases[] = {{"a street beside the hospital", kThisSideUp, {74, 100}, kNorth, 40, 0},
                       {"round its corner", kThisSideUp, {73, 79}, kWest, 4, 1},
                       {"straight on to it", kThisSideUp, {64, 101}, kNorth, 15, 1},
                       {"through its garden", kThisSideUp, {69, 70}, kSouth, 4, 1},
                       {"over the lawn to the harbour", kDoNotDeliver, {36, 46}, kSouth, 5, 0}};
    for (auto const& c : cases) {
        SelectWithOutfit(c.slot);
        LeaveGarage();
        Tile tile = c.from;
        // The tiles are reported, not driven, beginning with the first: four to the west from 73,
        // 79 are 73, 72, 71 and 70. However many of them lie in the warned area, one call is
        // expected.
        for (int i = 0; i < c.tiles; ++i, tile = tile + c.step)
            GameServer().ReportScenarioEvent(ScenarioReport::NewTile(tile));
        EXPECT_EQ(stage.Count(c.slot.Design().lost[0].call), c.calls) << c.way;
        LeaveCity();
    }
}

// Ordered by channel and then by episode. The career test below relies on it, as it plays the
// episodes one after another on the same accounts.
std::vector<Slot> AllSlots() {
    std::vector<Slot> slots;
    for (int channel = 0; channel < kChannelCount; ++channel)
        for (int episode = 0; episode < kEpisodes; ++episode) slots.push_back({channel, episode});
    return slots;
}
// Names the tests after their episodes. googletest wants such names to be unique and free of
// blanks and punctuation.
INSTANTIATE_TEST_SUITE_P(, EpisodeTest, testing::ValuesIn(AllSlots()),
                         [](auto const& info) { return info.param.Name(); });

TEST_F(ProofTest, TheFourStoriesPayTheirWayToTheFinale) {
    std::vector<std::string> closingFilms;
    for (Slot const slot : AllSlots()) {
        if (slot.channel == 0) continue;
        std::vector<std::string> films;
        bool won = false;
        for (int tries = 0; tries < kTries && !won; ++tries) {
            ASSERT_TRUE(Select(slot.channel, slot.File()));
            CChannel& account = Player().Channel();
            // The expected purchases are paid first, even below zero, which the next line catches.
            // Repairs and fuel then get only what is left.
            account.SpendCash(Fit(PurchasesBefore(slot.channel, slot.episode)));
            ASSERT_GE(account.GetCash(), 0) << slot.Name() << " expects more than the player can pay";
            account.SpendCash(Service(account.GetCash()));
            won = Win(slot);
            films = LeaveCity();
        }
        ASSERT_TRUE(won) << slot.Name();
        // An episode that gives more than one film closes a story, so only those lists are
        // collected, in the order of play.
        if (films.size() > 1) closingFilms.insert(closingFilms.end(), films.begin(), films.end());
    }
    EXPECT_EQ(closingFilms, (std::vector<std::string>{"mix_zippywin.smk", "paperzippy.smk", "mix_bawin.smk",
                                                      "paperba.smk", "mix_grannywin.smk", "papergranny.smk",
                                                      "paperracer.smk", "mix_finale.smk"}));
}

}  // namespace
}  // namespace tarmavox
