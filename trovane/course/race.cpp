/*
 * Turns a scenario into the settings that a player can change, and writes such settings back as a
 * race. RaceSettings::From brings what it reads within the limits, while ApplyTo builds a new
 * scenario around the old city and checkpoints. The difficulty isn't stored by itself: MakeRacers
 * puts it into the first racer's skill, from where From takes it back.
 */
#include "trovane/course/race.h"

#include <algorithm>

#include "game/formats/ampersands.h"

namespace trovane {
namespace {

// A loaded title may be longer than a typed one, but its chunks must stay readable.
constexpr std::size_t kLongestTitle = 255;
constexpr std::uint32_t kRacerStrategy = 2, kAmmoPercent = 15;
constexpr int kStartMoney = 50000, kLentCar = 2;

struct Pace {
    int cruiseMph, secondMph;
};
constexpr Pace kSlowPace{80, 75};
constexpr Pace kFastPaces[] = {{160, 150}, {180, 165}, {200, 180}};  // by difficulty

// Slow and fast ones take turns, and the fast are more skilled. The first one's skill is always the
// difficulty's own, which is how a loaded race tells it.
std::vector<tarmavox::ScenarioAIGroup> MakeRacers(int count, Difficulty difficulty) {
    auto const level = static_cast<std::uint32_t>(difficulty);
    std::vector<tarmavox::ScenarioAIGroup> racers;
    // Counts down, so even numbers are fast and the last racer is always slow. Four at medium
    // difficulty are fast, slow, fast, slow with the skills 2, 2, 3, 2: the first is fast but
    // keeps the plain skill.
    for (int number = count; number > 0; --number) {
        bool const isFast = number % 2 == 0;
        Pace const pace = isFast ? kFastPaces[level] : kSlowPace;
        racers.push_back({.m_count = 1,
                          .m_respawn = 1,
                          .m_strategyType = kRacerStrategy,
                          .m_cruiseSpeed = pace.cruiseMph,
                          .m_secondSpeed = pace.secondMph,
                          .m_skillLevel = level + (isFast && number != count ? 2 : 1)});
    }
    return racers;
}

// The file's words are signed.
int Limited(std::uint32_t word, int least, int most) {
    // 0xFFFFFFFF becomes -1 here and so the least value, not the most.
    return std::clamp(static_cast<std::int32_t>(word), least, most);
}

}  // namespace

RaceSettings RaceSettings::From(CScenario const& scenario, Difficulty withoutRacers) {
    // Halved before it is cut, so the limit counts the letters that the player sees and no pair is
    // split.
    std::string title = tarmavox::HalveAmpersands(scenario.m_name).substr(0, kLongestTitle);
    // As a signed char, an accented letter of the code page would be negative and go as well.
    std::erase_if(title, [](unsigned char letter) { return letter < ' '; });
    auto const& racers = scenario.m_aiGroups;
    // Laps are at least 1, even if the scenario says 0. The first racer's skill is one more than
    // the difficulty, so 2 gives medium, and anything above 3 counts as hard.
    return {
        .title = title,
        .limitSeconds = Limited(scenario.m_timeLimit, 0, kMostSeconds),
        .bonusSeconds = Limited(scenario.m_checkpointBonus, 0, kMostBonusSeconds),
        .laps = Limited(scenario.m_laps, 1, kMostLaps),
        .racers = static_cast<int>(std::min<std::size_t>(racers.size(), kMostRacers)),
        .difficulty = racers.empty()
                          ? withoutRacers
                          : Difficulty{Limited(racers.front().m_skillLevel, 1, std::size(kFastPaces)) - 1}};
}

void RaceSettings::ApplyTo(CScenario& scenario) const {
    // Starts from a new scenario, so a member that is neither taken over nor set below has its
    // default.
    CScenario race;
    race.m_city = std::move(scenario.m_city);
    race.m_checkpoints = std::move(scenario.m_checkpoints);
    race.m_packageInterval = scenario.m_packageInterval;
    race.m_eventGroups = std::move(scenario.m_eventGroups);
    race.m_episodeSettings = scenario.m_episodeSettings;

    race.m_name = tarmavox::DoubleAmpersands(title);
    race.m_introText = "User created race course: " + race.m_name;
    race.m_winMovie = "mix_racerwinx.smk";
    race.m_loseMovie = "mix_racerlose.smk";
    race.m_timeLimit = limitSeconds;
    race.m_checkpointBonus = bonusSeconds;
    race.m_laps = laps;
    race.m_aiGroups = MakeRacers(racers, difficulty);
    race.m_ammoPercent = kAmmoPercent;
    // Has to follow the copy of the episode settings above, which would overwrite these three.
    race.m_episodeSettings.m_replacesCash = 1;
    race.m_episodeSettings.m_startMoney = kStartMoney;
    race.m_episodeSettings.m_carKind = kLentCar;
    // Until here the scenario lacks what was moved out of it.
    scenario = std::move(race);
}

// One lap with four checkpoints gives START, Checkpoint 1, Checkpoint 2 and FINISH. With more laps
// the first is also the finish, and the last is numbered like the others.
std::string CheckpointLabel(int index, int count, int laps) {
    if (index == 0) return laps == 1 ? "START" : "START/ FINISH";
    if (laps == 1 && index == count - 1) return "FINISH";
    return "Checkpoint " + std::to_string(index);
}

}  // namespace trovane
