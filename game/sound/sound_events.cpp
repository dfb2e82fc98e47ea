#include "game/sound/sound_events.h"

#include <map>
#include <utility>

#include "game/events/event_places.h"

namespace tarmavox::TarmavoxSounds {
namespace {

std::function<void(ServerEvent const&)> postEvent;
std::map<int, std::uint32_t> loopsOfOthers;  // by the sound's number: who has started it last

// Where an event keeps its values.
enum : std::size_t { kNumber = 1, kX, kY, kZ, kFlags };

constexpr auto kFlagsOfEvents = static_cast<std::uint32_t>(PlayFlags::kLoop | PlayFlags::kRestart);

void Post(ServerEvent const& event) {
    if (postEvent) postEvent(event);
}

}  // namespace

void SetServer(std::function<void(ServerEvent const&)> post) {
    postEvent = std::move(post);
}

void PostPlaySoundAt(int number, Vector3 const& position, PlayFlags flags) {
    ServerEvent event{.kind = EventKind::kPlaySoundAt};
    event.data[kNumber] = static_cast<std::uint32_t>(number);
    event.data[kX] = static_cast<std::uint32_t>(position.x.Raw());
    event.data[kY] = static_cast<std::uint32_t>(position.y.Raw());
    event.data[kZ] = static_cast<std::uint32_t>(position.z.Raw());
    event.data[kFlags] = static_cast<std::uint32_t>(flags);
    Post(event);
}

void PostStopSound(int number) {
    ServerEvent event{.kind = EventKind::kStopSound};
    event.data[kNumber] = static_cast<std::uint32_t>(number);
    Post(event);
}

void HandleEvent(ServerEvent const& event, std::uint32_t localPlayer) {
    if (event.origin == localPlayer) return;
    int const number = static_cast<int>(event.data[kNumber]);
    if (event.kind == EventKind::kStopSound) {
        StopSound(number);
        loopsOfOthers.erase(number);
    } else if (auto const place = PlaceIn(event, kX)) {
        std::uint32_t const flags = event.data[kFlags] & kFlagsOfEvents;
        bool const loops = flags & static_cast<std::uint32_t>(PlayFlags::kLoop);
        if (PlaySoundAt(number, *place, static_cast<PlayFlags>(flags)) && loops)
            loopsOfOthers[number] = event.origin;
    }
}

void StopLoopsOf(std::uint32_t player) {
    for (auto const [number, starter] : loopsOfOthers)
        if (starter == player) StopSound(number);
    std::erase_if(loopsOfOthers, [player](auto const& loop) { return loop.second == player; });
}

}  // namespace tarmavox::TarmavoxSounds
