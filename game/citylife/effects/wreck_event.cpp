/*
 * Packs a wreck's place of rest into the six words of a server event and unpacks it again; both
 * functions must keep the same order of words.
 */
#include "game/citylife/effects/wreck_event.h"

#include "game/events/event_places.h"

namespace tarmavox {
namespace {

std::uint32_t Word(Fixed value) {
    return static_cast<std::uint32_t>(value.Raw());
}

}  // namespace

ServerEvent WreckEvent::ToEvent() const {
    return {
        .kind = EventKind::kWreckAtRest,
        .data = {static_cast<std::uint32_t>(wreck.driverId), static_cast<std::uint32_t>(wreck.lifeclock),
                 Word(position.x), Word(position.y), Word(position.z), static_cast<std::uint32_t>(heading)}};
}

std::optional<WreckEvent> WreckEvent::From(ServerEvent const& event) {
    auto const place = PlaceIn(event, 2);
    if (!place) return std::nullopt;
    // The remainder keeps the heading below a full turn: 3700 becomes 100.
    return WreckEvent{{static_cast<int>(event.data[0]), static_cast<int>(event.data[1])},
                      *place,
                      static_cast<int>(event.data[5] % 3600)};
}

}  // namespace tarmavox
