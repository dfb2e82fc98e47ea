/*
 * Packs what weapons do into server events made of 32-bit words, and reads such events back. Each
 * ToEvent writes its values to fixed word numbers that the matching From reads again, so the two
 * must change together. From gives nothing for a place that PlaceIn refuses or a tile off the map.
 * For events about objects it also checks that the id lies in the range of the driver who posted
 * them.
 */
#include "game/weapons/objects/weapon_events.h"

#include <algorithm>

#include "game/events/event_places.h"
#include "weapon_api/known_weapons.h"

namespace tarmavox {
namespace {

using Word = std::uint32_t;

// A negative number wraps around and NumberIn brings it back: -1 travels as 4,294,967,295.
Word WordOf(int number) {
    return static_cast<Word>(number);
}
// The raw bits travel, so a Fixed arrives without rounding.
Word WordOf(Fixed value) {
    return WordOf(value.Raw());
}
// The position of a value among the arguments is its word number, which is why unused words in
// between are passed as 0.
template <typename... Values>
ServerEvent EventOf(EventKind kind, Values... values) {
    return {.kind = kind, .data = {WordOf(values)...}};
}

int NumberIn(ServerEvent const& event, int word) {
    return static_cast<int>(event.data[word]);
}

bool IsPostersId(ServerEvent const& event, int word) {
    return IsObjectOf(static_cast<int>(event.origin), NumberIn(event, word));
}

}  // namespace

// Word 0 is left at 0 so that the position lies in words 1 to 3, where PlaceIn looks for it. The
// kind of puff follows in word 4.
ServerEvent SmokeEvent::ToEvent() const {
    return EventOf(EventKind::kSmokePuff, 0, position.x, position.y, position.z, puffKind);
}
std::optional<SmokeEvent> SmokeEvent::From(ServerEvent const& event) {
    auto const place = PlaceIn(event, 1);
    if (!place) return std::nullopt;
    return SmokeEvent{*place, NumberIn(event, 4)};
}

ServerEvent ExplosionEvent::ToEvent() const {
    return EventOf(EventKind::kExplosion, 0, position.x, position.y, position.z, sizeA, sizeB, sound);
}
std::optional<ExplosionEvent> ExplosionEvent::From(ServerEvent const& event) {
    auto const place = PlaceIn(event, 1);
    if (!place) return std::nullopt;
    return ExplosionEvent{*place, NumberIn(event, 4), NumberIn(event, 5), NumberIn(event, 6)};
}

ServerEvent FlashEvent::ToEvent() const {
    return EventOf(EventKind::kWeaponFlash, 0, position.x, position.y, position.z, direction.x, direction.y,
                   direction.z);
}
std::optional<FlashEvent> FlashEvent::From(ServerEvent const& event) {
    auto const place = PlaceIn(event, 1);
    if (!place) return std::nullopt;
    return FlashEvent{*place, DirectionIn(event, 4)};
}

// Driver 3 and number 25 give 30,025. The sum is done in unsigned words, where an overflow wraps
// around instead of being undefined.
int ObjectIdOf(int driverId, int number) {
    return static_cast<int>(WordOf(driverId) * kObjectIdsPerDriver + WordOf(number));
}

// One comparison covers both ends of the range, because an id below it wraps to a huge number. For
// driver 3, 30,025 leaves 25 and passes, while 29,999 leaves 4,294,967,295 and fails.
bool IsObjectOf(int driverId, int objectId) {
    return WordOf(objectId) - WordOf(ObjectIdOf(driverId, 0)) < kObjectIdsPerDriver;
}

ServerEvent ObjectCreatedEvent::ToEvent() const {
    return EventOf(EventKind::kObjectCreated, 0, modelType, id);
}
std::optional<ObjectCreatedEvent> ObjectCreatedEvent::From(ServerEvent const& event) {
    int const model = NumberIn(event, 1);
    // Zero is ruled out separately, so that a table entry with a trace of 0 could not let it
    // through.
    bool const isTrace = model != 0 && std::ranges::count(kKnownWeapons, model, &WeaponIdentity::trace) > 0;
    if (!isTrace || !IsPostersId(event, 2)) return std::nullopt;
    // The event has the model before the id, the struct has them the other way round.
    return ObjectCreatedEvent{NumberIn(event, 2), model};
}

ServerEvent ObjectStateEvent::ToEvent() const {
    // The id takes word 0, which leaves position and direction in the same words as those of a
    // flash.
    return EventOf(EventKind::kObjectState, id, position.x, position.y, position.z, direction.x, direction.y,
                   direction.z);
}
std::optional<ObjectStateEvent> ObjectStateEvent::From(ServerEvent const& event) {
    auto const place = PlaceIn(event, 1);
    if (!place || !IsPostersId(event, 0)) return std::nullopt;
    return ObjectStateEvent{NumberIn(event, 0), *place, DirectionIn(event, 4)};
}

ServerEvent ObjectRemovedEvent::ToEvent() const {
    return EventOf(EventKind::kObjectRemoved, id);
}
std::optional<ObjectRemovedEvent> ObjectRemovedEvent::From(ServerEvent const& event) {
    if (!IsPostersId(event, 0)) return std::nullopt;
    return ObjectRemovedEvent{NumberIn(event, 0)};
}

ServerEvent DemolitionEvent::ToEvent() const {
    // The tile travels as two Fixed numbers in words 4 and 6, and From takes the floor of each to
    // get whole tiles back.
    return EventOf(EventKind::kDemolition, 0, 0, 0, 0, Fixed::FromInt(tile.x), 0, Fixed::FromInt(tile.y));
}
std::optional<DemolitionEvent> DemolitionEvent::From(ServerEvent const& event) {
    Tile const tile{FixedIn(event, 4).Floor(), FixedIn(event, 6).Floor()};
    return IsOnMap(tile) ? std::optional(DemolitionEvent{tile}) : std::nullopt;
}

ServerEvent FireEvent::ToEvent() const {
    // Unlike a demolition, a fire carries its tile as plain integers, in words 1 and 2.
    return EventOf(EventKind::kFire, 0, tile.x, tile.y);
}
std::optional<FireEvent> FireEvent::From(ServerEvent const& event) {
    Tile const tile{NumberIn(event, 1), NumberIn(event, 2)};
    return IsOnMap(tile) ? std::optional(FireEvent{tile}) : std::nullopt;
}

}  // namespace tarmavox
