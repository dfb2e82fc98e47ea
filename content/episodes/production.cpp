/*
 * Turns one episode of a channel into a scenario, together with the list of lines that have to be
 * spoken for it. Producer first asks FaultOf whether the episode can be played, then fills the
 * scenario from the top down: head, terms, cars, things on the road, failures, consequences and
 * last the goal. All events go through AddGroup into one list, so the order of the calls is the
 * order of the events. Each spoken line is recorded under a name made from the episode's own, and
 * the event keeps that name.
 */
#include "content/episodes/production.h"

#include <stdexcept>
#include <utility>

#include "content/episodes/rules.h"
#include "game/base/letters.h"

namespace content::episodes {
namespace {

using namespace tarmavox;

constexpr std::uint32_t kAmmoPercent = 3, kSecondsBetweenPacks = 1;
constexpr char kStepSound[] = "chkpoint.wav", kStepBanner[] = "done", kGateLabel[] = "Next gate:";

// Pads the seconds to two digits: 65 gives "1:05" and 250 gives "4:10".
std::string Minutes(int seconds) {
    return std::to_string(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") + std::to_string(seconds % 60);
}

// Good for one scenario: Produce moves the result out, which is why it can only be called on a
// Producer about to go. Channel and episode are held by reference, so the channel must live until
// Produce has returned.
class Producer {
public:
    // Numbers count from 1. Zero becomes a huge index, so at() throws for it just as for a number
    // past the end.
    Producer(Channel const& channel, int number)
        : channel_(channel),
          episode_(channel.episodes.at(static_cast<std::size_t>(number - 1))),
          name_(ToLower(channel.callSign) + std::to_string(number)) {
        if (std::string const fault = FaultOf(episode_); !fault.empty())
            throw std::logic_error(channel.callSign + " " + episode_.title + " " + fault);
    }

    // Whatever may happen on the way stands before the goal: behind it no place would ever be noticed.
    Production Produce() && {
        // The third episode of KROC is called kroc3 here, and its sounds begin with
        // "episodes/kroc3-".
        made_.file = "scenarios/" + channel_.folder + "/" + name_ + ".scn";
        SetHead();
        SetTerms();
        for (Cars const& cars : episode_.cars) scenario_.m_aiGroups.push_back(cars.group);
        Lay(episode_.road, ScenarioPackage::kAtStart);
        AddFailures();
        for (Then const& then : episode_.then) AddConsequence(then);
        episode_.race.laps ? AddGates() : AddSteps();
        return std::move(made_);
    }

private:
    void SetHead() {
        scenario_.m_name = episode_.title;
        scenario_.m_city = episode_.city;
        scenario_.m_introText = Briefing();
        scenario_.m_winMovie = scenario_.m_loseMovie = episode_.films;
        scenario_.m_winText = episode_.win;
        scenario_.m_loseText = episode_.lose;
        scenario_.m_timeLimit = static_cast<std::uint32_t>(episode_.clock);
        scenario_.m_completionAward = episode_.award;
        scenario_.m_ammoPercent = kAmmoPercent;
        scenario_.m_packagePercent = static_cast<std::uint32_t>(episode_.streetParcels);
        scenario_.m_packageInterval = kSecondsBetweenPacks;
        // A race starts at its first gate and ignores the start of the episode.
        Tile const start = episode_.race.laps ? episode_.race.gates.front() : episode_.start;
        scenario_.m_startX = static_cast<std::uint32_t>(start.x);
        scenario_.m_startY = static_cast<std::uint32_t>(start.y);
    }

    // Adds every warning in the order of the losses, then the time, so neither is left to the
    // writer. Eggs ends with "You have 1:30.", without the seconds that its stops add later.
    std::string Briefing() const {
        std::string text = episode_.briefing;
        for (Loss const& loss : episode_.lost) text += " " + loss.warning;
        text += " You have " + Minutes(episode_.clock);
        if (int const bonus = episode_.race.secondsPerGate)
            text += ", and " + Minutes(bonus) + " more for each gate";
        return text + ".";
    }

    void SetTerms() {
        Terms const& terms = episode_.terms;
        // Two answers fill four flags: a car that is kept also opens the car lot, and a budget
        // both replaces the player's cash and keeps the episode's apart. No money named isn't the
        // same as 0, so it has a value of its own.
        scenario_.m_episodeSettings = {.m_carLotLocked = !terms.kept,
                                       .m_replacesCash = terms.isBudget,
                                       .m_startMoney = terms.money.value_or(EpisodeSettings::kNoMoney),
                                       .m_keepsEpisodeCash = terms.isBudget,
                                       .m_keepsCar = terms.kept,
                                       .m_carKind = terms.car};
    }

    // The groups are numbered as they come.
    int AddGroup(ScenarioEventGroup::Kind kind, std::vector<Event> const& events, std::string line = {},
                 bool blast = false) {
        // Worked out before the group goes in, as the next line makes the map grow. In
        // SignatureRequired the clock gets 1, the wrecked police car 2, the two consequences 3 and
        // 4, and the goal 5.
        int const id = static_cast<int>(scenario_.m_eventGroups.size()) + 1;
        scenario_.m_eventGroups[id] = {kind, blast, std::move(line), {}, {}};
        for (Event const& event : events) scenario_.m_events.emplace_back(event.event).m_group = id;
        return id;
    }

    void Lay(std::vector<Things> const& road, int group) {
        for (Things const& things : road)
            for (ScenarioPackage const& thing : things)
                scenario_.m_packages.emplace_back(thing).m_group = group;
    }

    // Gives the name of the sound.
    std::string Record(std::string const& take, std::string const& host, std::string const& words) {
        // Gives a copy of the name, because the next line recorded may move the whole list.
        return made_.lines.emplace_back("episodes/" + name_ + "-" + take + ".wav", host, words).file;
    }

    // The clock loses too. It has no event, and speaks the last word of the first group: one that waits for
    // ever.
    void AddFailures() {
        // This group has to be the first of all, so Produce calls AddFailures before anything else
        // that adds a group.
        Event never(ScenarioEvent::kDropOffs, {}, {});
        never.Sounds(Record("late", channel_.loseHost, episode_.lose));
        AddGroup(ScenarioEventGroup::kFail, {never}, episode_.lose);
        for (Loss const& loss : episode_.lost) {
            // What must happen several times sounds the same each time, so its own line is the spoken one.
            std::string const& ownLine = loss.when.at(0).event.m_message0;
            // The number is the loss's place in the list, found from its address, so the loop must
            // go by reference: a copy has no place there.
            std::string const number = std::to_string(&loss - episode_.lost.data() + 1);
            std::string const sound =
                Record("lose" + number, channel_.loseHost, ownLine.empty() ? loss.lastWord : ownLine);
            AddCalls(loss, number);
            // Each event gets a group to itself, so any one of them loses, while the steps of a
            // goal share a group. It is a copy because Sounds changes it.
            for (Event event : loss.when)
                AddGroup(ScenarioEventGroup::kFail, {event.Sounds(sound)}, loss.lastWord, episode_.blasts);
        }
    }

    // Recorded once, however many places the call is heard at. A loss without a call adds nothing.
    void AddCalls(Loss const& loss, std::string const& number) {
        if (loss.call.empty()) return;
        std::string const sound = Record("call" + number, channel_.loseHost, loss.call);
        for (Event warning : loss.callAt)
            AddGroup(ScenarioEventGroup::kUndecisive, {warning.Says(loss.call).Sounds(sound)});
    }

    // The cars and things wait for the group just made. Its number goes where a car group
    // otherwise keeps its time, so a delay written for these cars is replaced.
    void AddConsequence(Then const& then) {
        int const id = AddGroup(ScenarioEventGroup::kUndecisive, {then.when});
        for (Cars const& cars : then.cars) {
            ScenarioAIGroup& group = scenario_.m_aiGroups.emplace_back(cars.group);
            group.m_trigger = ScenarioAIGroup::kByEventGroup;
            group.m_timeOrGroup = static_cast<std::uint32_t>(id);
        }
        Lay(then.road, id);
    }

    // Steps must not be empty, as the last one gets the winning line. FaultOf sees to that for a
    // goal; a race of one lap needs two gates at least.
    void AddGoal(std::vector<Event> steps) {
        steps.back().Sounds(Record("win", channel_.winHost, episode_.win));
        AddGroup(ScenarioEventGroup::kGoal, steps, episode_.win);
    }

    void AddSteps() {
        std::vector<Event> steps = episode_.goal;
        if (episode_.blasts)
            AddGroup(ScenarioEventGroup::kUndecisive, {Enter(episode_.start, episode_.start)}, {}, true);
        // Runs before AddGoal, which then puts the winning line in place of this sound on the last
        // step.
        for (Event& step : steps) step.Sounds(kStepSound).Banner(kStepBanner);
        AddGoal(std::move(steps));
    }

    // The race decides; this goal only shows the next gate on the map, and speaks at the last. A single lap
    // doesn't lead back to the start.
    void AddGates() {
        // Takes the race apart by position, so a field added to it or moved there has to be
        // followed here.
        auto const& [laps, gates, secondsPerGate] = episode_.race;
        scenario_.m_laps = static_cast<std::uint32_t>(laps);
        scenario_.m_checkpoints = gates;
        scenario_.m_checkpointBonus = static_cast<std::uint32_t>(secondsPerGate);
        // Five gates in one lap give four steps, from gates[1] to gates[4]. Four gates in three
        // laps give twelve, and the twelfth is gates[0] again, because 12 % 4 is 0.
        std::size_t const count = laps == 1 ? gates.size() - 1 : gates.size() * scenario_.m_laps;
        std::vector<Event> steps;
        for (std::size_t i = 1; i <= count; ++i)
            steps.push_back(Enter(gates[i % gates.size()], gates[i % gates.size()], kGateLabel));
        AddGoal(std::move(steps));
    }

    Channel const& channel_;
    Episode const& episode_;
    std::string name_;
    Production made_;
    // Another name for the scenario inside made_, so whatever is set here leaves with it.
    CScenario& scenario_ = made_.scenario;
};

}  // namespace

Production Produce(Channel const& channel, int number) {
    return Producer(channel, number).Produce();
}

}  // namespace content::episodes
