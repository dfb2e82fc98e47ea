/*
 * Turns a pack and a driver's number into the words of a server event and back. Word 0 is the
 * driver, 1 and 2 the raw x and z, 3 the amount, and the kind's id follows; both directions must
 * keep this order.
 */
#include "game/weapons/ammo/pack_events.h"

#include <algorithm>

namespace tarmavox {
namespace {

constexpr int kIdWord = 4;

}  // namespace

ServerEvent PackEvent::ToEvent(EventKind kind) const {
    // Negative numbers survive the trip: -1 travels as 0xFFFFFFFF and is read back as -1.
    auto const word = [](int number) { return static_cast<std::uint32_t>(number); };
    ServerEvent event{
        .kind = kind,
        .data = {word(driverId), word(pack.place.x.Raw()), word(pack.place.z.Raw()), word(pack.amount)}};
    std::ranges::copy(pack.kind.words, event.data.begin() + kIdWord);
    return event;
}

PackEvent PackEvent::From(ServerEvent const& event) {
    auto const number = [&](int word) { return static_cast<int>(event.data[word]); };
    PackEvent read{{{Fixed::FromRaw(number(1)), Fixed::FromRaw(number(2))}, {}, number(3)}, number(0)};
    std::ranges::copy(event.data.begin() + kIdWord, event.data.end(), read.pack.kind.words.begin());
    return read;
}

}  // namespace tarmavox
