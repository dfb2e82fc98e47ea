/*
 * Builds the cars, pickups and events of an episode, each as one scenario record with the usual
 * values filled in. Chained calls then overwrite single fields, so of two calls that set the same
 * one the last counts. They return a reference to the object they change, often a temporary, so
 * the result has to be copied into a list or a variable and the reference must not be kept.
 * Pickups go through Package and areas through Enter, so a change of those layouts is made there.
 */
#include "content/episodes/episode.h"

#include <utility>

namespace content::episodes {
namespace {

using tarmavox::ScenarioAIGroup;
using tarmavox::ScenarioEvent;
using tarmavox::ScenarioPackage;

enum PickupKind : std::uint32_t { kParcel = 0, kCash = 1, kReward = 2 };
constexpr int kBomb = 22;
constexpr int kPickupText = 0, kDeliveryText = 2;

// Indexed by Driver, so the order must follow that enum. Racers and rogues have 0 here and need a
// speed from Mph: those of Mild Peril get 20.
constexpr int kUsualSpeeds[] = {50, 40, 0, 0, 45, 45, 40, 25};  // by driver
constexpr int kHighwayLimit = 80;
// In the order of Body, not of the numbers: kSport is 4 and finds 418.
constexpr std::uint32_t kModels[] = {0, 419, 420, 421, 418, 422};  // by body

// Tiles are narrowed to 16 bits without a check, so a negative coordinate would wrap round to a
// large one.
ScenarioPackage Package(PickupKind kind, int value, Tile from, Tile to) {
    auto const word = [](int coordinate) { return static_cast<std::uint16_t>(coordinate); };
    return {kind, value, word(from.x), word(from.y), word(to.x), word(to.y), ScenarioPackage::kAtStart, {}};
}

// These are not to be carried anywhere, so each has its own tile as its destination.
Things Scatter(PickupKind kind, int value, std::vector<Tile> const& tiles) {
    Things things;
    for (Tile const tile : tiles) things.push_back(Package(kind, value, tile, tile));
    return things;
}

// Both corners belong to the area. A reach of 4 around {81, 54} gives {77, 50} to {85, 58}, nine
// tiles each way; a reach of 0 gives the tile alone.
Event Around(Tile tile, int reach, std::string label) {
    return Enter(tile + Tile{-reach, -reach}, tile + Tile{reach, reach}, std::move(label));
}

}  // namespace

// --- The computer's cars ---

Cars::Cars(int count, Driver driver, int skill) {
    group.m_count = static_cast<std::uint32_t>(count);
    group.m_strategyType = driver;
    group.m_skillLevel = static_cast<std::uint32_t>(skill);
    At({ScenarioAIGroup::kAnywhere, ScenarioAIGroup::kAnywhere});
    Mph(kUsualSpeeds[driver], driver == kCop ? kHighwayLimit : 0);
}

Cars& Cars::At(Tile tile) {
    group.m_startX = static_cast<std::int16_t>(tile.x);
    group.m_startY = static_cast<std::int16_t>(tile.y);
    return *this;
}

Cars& Cars::In(Body body) {
    group.m_bodyModel = kModels[body];
    return *this;
}

// Keeps the second speed, so WhoAllow(10) turns a cop's 50 and 80 into 10 and 80.
Cars& Cars::Mph(int speed) {
    return Mph(speed, group.m_secondSpeed);
}

Cars& Cars::Mph(int lowest, int highest) {
    group.m_cruiseSpeed = lowest;
    group.m_secondSpeed = highest;
    return *this;
}

Cars& Cars::Leash(int tiles) {
    group.m_chaseDelta = static_cast<std::uint32_t>(tiles);
    return *this;
}

Cars& Cars::Back() {
    group.m_respawn = 1;
    return *this;
}

Cars& Cars::After(int seconds) {
    group.m_timeOrGroup = static_cast<std::uint32_t>(seconds);
    return *this;
}

Cars& Cars::For(Tile building) {
    group.m_homeX = static_cast<std::int16_t>(building.x);
    group.m_homeY = static_cast<std::int16_t>(building.y);
    return *this;
}

// --- On the road ---

Things Lying(Item item, std::vector<Tile> const& tiles) {
    return Scatter(kReward, item, tiles);
}

Things Cash(int dollars, std::vector<Tile> const& tiles) {
    Things bags = Scatter(kCash, dollars, tiles);
    for (ScenarioPackage& bag : bags) bag.m_texts[kPickupText] = "$" + std::to_string(dollars);
    return bags;
}

Things Parcel(Tile from, Tile to, int dollars) {
    ScenarioPackage parcel = Package(kParcel, dollars, from, to);
    parcel.m_texts[kDeliveryText] = "Delivered.";
    return {parcel};
}

// A reward like the items of Lying, but with a destination of its own.
Things Bomb(Tile from, Tile to) {
    return {Package(kReward, kBomb, from, to)};
}

// --- What happens ---

Event::Event(ScenarioEvent::Trigger trigger, std::vector<int> arguments, std::string label) {
    event.m_trigger = trigger;
    event.m_triggerArgs = std::move(arguments);
    event.m_label = std::move(label);
    // Once, unless Times or EveryTime is called later. Both write this same field, so they can't
    // be combined.
    Times(1);
}

Event& Event::EveryTime() {
    return Times(ScenarioEvent::kEveryTime);
}

Event& Event::Times(int count) {
    event.m_firingCount = count;
    return *this;
}

Event& Event::Adds(int seconds) {
    event.m_timeBonus = seconds;
    return *this;
}

Event& Event::Pays(int dollars) {
    event.m_cashReward = dollars;
    return *this;
}

Event& Event::Says(std::string line) {
    event.m_message0 = std::move(line);
    return *this;
}

Event& Event::Banner(std::string word) {
    event.m_message1 = std::move(word);
    return *this;
}

Event& Event::Sounds(std::string file) {
    event.m_sound = std::move(file);
    return *this;
}

Event Enter(Tile corner, Tile otherCorner, std::string label) {
    return {ScenarioEvent::kArea, {0, corner.x, corner.y, otherCorner.x, otherCorner.y}, std::move(label)};
}

Event Go(Tile tile, std::string label) {
    return Around(tile, 1, std::move(label));
}

Event Fetch(Tile tile, std::string label) {
    return Around(tile, 0, std::move(label));
}

Event Near(Tile tile) {
    return Around(tile, 4, {});
}

Event Wreck(int count, Driver driver, std::string label) {
    return {ScenarioEvent::kKills, {count, driver}, std::move(label)};
}

Event Deliver(int count, std::string label) {
    return {ScenarioEvent::kDropOffs, {count}, std::move(label)};
}

Event Earn(int dollars, std::string label) {
    return {ScenarioEvent::kCash, {dollars}, std::move(label)};
}

Event RogueArrives() {
    return {ScenarioEvent::kRogueHome, {}, {}};
}

}  // namespace content::episodes
