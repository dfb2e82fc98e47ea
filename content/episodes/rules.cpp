/*
 * Looks for reasons why an episode couldn't be won, or could be lost without fair warning, and
 * puts the first one into words. FaultOf does the asking: losses first, for races too, then the
 * goal step by step, then the episode as a whole. For a step that counts something, LackFor adds
 * up what is certain to be there by then, and whatever may come too late counts as nothing.
 * Nothing is changed or remembered between calls.
 */
#include "content/episodes/rules.h"

#include <algorithm>
#include <limits>

#include "game/career/scenarios/tile_area.h"
#include "game/world/course/course.h"

namespace content::episodes {
namespace {

using tarmavox::ScenarioEvent;
using tarmavox::ScenarioPackage;
using tarmavox::TileArea;

// Half the largest int, so that two endless counts can be added before std::min cuts them down:
// twice 1073741823 still fits.
constexpr int kTilesFromComeback = 10, kEndless = std::numeric_limits<int>::max() / 2;

bool IsPlace(Event const& step) {
    return step.event.m_trigger == ScenarioEvent::kArea;
}
// Into an area, to an address or over a bag of money.
bool IsLostByDriving(Event const& failure) {
    return IsPlace(failure) || failure.event.m_trigger == ScenarioEvent::kDropOffs ||
           failure.event.m_trigger == ScenarioEvent::kCash;
}
int Asked(Event const& step) {
    return step.event.m_triggerArgs.at(0);
}
// Gives -1 for a step that wrecks nothing, so two such steps compare as equal in Covers and only
// their amounts decide.
int DriverOf(Event const& step) {
    return step.event.m_trigger == ScenarioEvent::kKills ? step.event.m_triggerArgs.at(1) : -1;
}

// Of two counts of the same kind.
bool Covers(Event const& done, Event const& when) {
    // A place covers another when the middle of the one reached lies inside the area waited for.
    // Otherwise the larger count covers the smaller: Deliver(3) has also done Deliver(1), but not
    // the other way round.
    if (done.event.m_trigger != when.event.m_trigger) return false;
    if (IsPlace(when)) return TileArea::Of(when.event)->Contains(TileArea::Of(done.event)->Centre());
    return DriverOf(done) == DriverOf(when) && Asked(done) >= Asked(when);
}

int CountOf(Cars const& cars, int driver) {
    // Cars that wait for a time or an event count as none, since they may not have come yet. Those
    // that come back are endless.
    if (static_cast<int>(cars.group.m_strategyType) != driver || cars.group.m_timeOrGroup != 0) return 0;
    return cars.group.m_respawn ? kEndless : static_cast<int>(cars.group.m_count);
}

// Those that there are for certain when the steps before this one have been done.
int CarsToWreck(Episode const& episode, std::size_t step) {
    int const driver = DriverOf(episode.goal[step]);
    int count = 0;
    for (Cars const& cars : episode.cars) count = std::min(count + CountOf(cars, driver), kEndless);
    for (Then const& then : episode.then) {
        auto const before = episode.goal.begin() + static_cast<std::ptrdiff_t>(step);
        // A consequence has happened if an earlier step covers it, or if it waits for wrecks of
        // the same driver that can already be had. The list is gone through once, so a consequence
        // may build on cars from those before it, not from those behind. In SignatureRequired the
        // count goes 0, 2, 3, just enough for Wreck(3).
        bool const hasHappened =
            (DriverOf(then.when) == driver && Asked(then.when) <= count) ||
            std::any_of(episode.goal.begin(), before, [&](Event const& e) { return Covers(e, then.when); });
        if (!hasHappened) continue;
        for (Cars const& cars : then.cars) count = std::min(count + CountOf(cars, driver), kEndless);
    }
    return count;
}

// What lies at places of the goal. None is ever lost: a bomb that goes off too early lies there again.
int PackagesToDeliver(Episode const& episode) {
    // The streets never run out of parcels, so any number can be asked for.
    if (episode.streetParcels > 0) return kEndless;
    auto const isFetched = [&](ScenarioPackage const& thing) {
        Tile const from{thing.m_tileX, thing.m_tileY}, to{thing.m_tile2X, thing.m_tile2Y};
        // The step has to be exactly the tile of the thing: a wider place that merely contains it
        // doesn't count. A thing whose two tiles are the same has no address and can't be
        // delivered. What a consequence lays on the road isn't counted.
        return from != to && std::ranges::any_of(episode.goal, [&](Event const& step) {
                   return TileArea::Of(step.event) == TileArea{from, from};
               });
    };
    std::ptrdiff_t count = 0;
    for (Things const& things : episode.road) count += std::ranges::count_if(things, isFetched);
    return static_cast<int>(count);
}

// Whatever may go wrong on the way. Empty when it can.
std::string LackFor(Episode const& episode, std::size_t step) {
    Event const& wanted = episode.goal[step];
    switch (wanted.event.m_trigger) {
        case ScenarioEvent::kKills:
            return CarsToWreck(episode, step) < Asked(wanted) ? "asks for cars that may not be there" : "";
        case ScenarioEvent::kDropOffs:
            return PackagesToDeliver(episode) < Asked(wanted) ? "doesn't lead to what it wants delivered"
                                                              : "";
        case ScenarioEvent::kCash:
            // Without parcels in the streets there may be no way to earn back what was lost.
            return episode.streetParcels == 0 ? "asks for money that fines can take for good" : "";
        default:
            return "";
    }
}

bool BringsBackNear(Episode const& episode, Tile address) {
    auto const isNear = [&](Tile tile) {
        // The longer of the two distances decides, so 9 tiles away is near and 10 is not, even
        // diagonally.
        return std::max(std::abs(tile.x - address.x), std::abs(tile.y - address.y)) < kTilesFromComeback;
    };
    // The start and each place of the goal count, whichever of them the player has reached.
    return isNear(episode.start) || std::ranges::any_of(episode.goal, [&](Event const& step) {
               return IsPlace(step) && isNear(TileArea::Of(step.event)->Centre());
           });
}

// Looks at what consequences lay down as well as at what lies there from the start.
bool DeliversToComeback(Episode const& episode) {
    auto const isDeliveredThere = [&](Things const& things) {
        return std::ranges::any_of(things, [&](ScenarioPackage const& thing) {
            Tile const from{thing.m_tileX, thing.m_tileY}, to{thing.m_tile2X, thing.m_tile2Y};
            return from != to && BringsBackNear(episode, to);
        });
    };
    return std::ranges::any_of(episode.road, isDeliveredThere) ||
           std::ranges::any_of(episode.then, [&](Then const& then) {
               return std::ranges::any_of(then.road, isDeliveredThere);
           });
}

// Whoever turned round at that word would leave without it.
bool IsDoneBeforeAllIsTaken(Episode const& episode) {
    auto const liesBeyond = [&](ScenarioPackage const& thing) {
        Tile const from{thing.m_tileX, thing.m_tileY}, to{thing.m_tile2X, thing.m_tile2Y};
        bool const isGift = thing.m_kind == tarmavox::kSpecialPickup && from == to;
        // Only a wider place can be done from its edge, before the thing inside is reached; a
        // place of one tile is left out. So are gifts without an address, which nobody has to
        // take.
        return !isGift && std::ranges::any_of(episode.goal, [&](Event const& step) {
            auto const place = TileArea::Of(step.event);
            return place && place->min != place->max && place->Contains(from);
        });
    };
    return std::ranges::any_of(episode.road,
                               [&](Things const& things) { return std::ranges::any_of(things, liesBeyond); });
}

}  // namespace

// An empty answer means that no fault was found. Producer throws with any other, so the words
// should read on after the title of the episode.
std::string FaultOf(Episode const& episode) {
    if (episode.clock <= 0) return "has no clock";
    for (Loss const& loss : episode.lost) {
        if (loss.warning.empty()) return "can be lost in a way that its briefing hides";
        // Matters only for losses by driving, which can happen before the player knows. A wreck
        // needs no call, but does need its warning in the briefing.
        bool const isSilent = loss.call.empty() || loss.callAt.empty();
        if (isSilent && std::ranges::any_of(loss.when, IsLostByDriving))
            return "can be lost by driving somewhere without a word on the way: " + loss.lastWord;
    }
    // The goal of a race is made from its gates, so the rules below have nothing to look at.
    if (episode.race.laps) return {};

    auto const& goal = episode.goal;
    if (goal.empty()) return "asks for nothing";
    // All places must stand before all counts: Go, Go, Wreck, Deliver passes, but Go, Deliver, Go
    // does not.
    if (!std::ranges::is_partitioned(goal, IsPlace))
        return "has a place behind what may be done at any time, to which the map would lead away from it";
    for (std::size_t step = 0; step < goal.size(); ++step) {
        std::string const& label = goal[step].event.m_label;
        // Money is never single, not even a sum of 1, so Earn goes without a label.
        bool const isSingle = IsPlace(goal[step]) ||
                              (goal[step].event.m_trigger != ScenarioEvent::kCash && Asked(goal[step]) == 1);
        // True in both wrong cases: a single step without a label, or a count with one.
        if (isSingle == label.empty())
            return isSingle ? "has a step without a label" : "hides how many are left: " + label;
        if (std::string const lack = LackFor(episode, step); !lack.empty()) return lack;
    }
    if (IsDoneBeforeAllIsTaken(episode)) return "has a place that is done before what lies there is taken";
    if (DeliversToComeback(episode)) return "has an address where a wrecked player comes back";
    return {};
}

}  // namespace content::episodes
