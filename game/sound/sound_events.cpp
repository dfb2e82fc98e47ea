#include "game/sound/sound_events.h"

#include <utility>

namespace tarmavox::TarmavoxSounds {
namespace {

std::function<void(ServerEvent const&)> postEvent;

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
    auto const coordinate = [&](std::size_t at) {
        return Fixed::FromRaw(static_cast<std::int32_t>(event.data[at]));
    };
    int const number = static_cast<int>(event.data[kNumber]);
    if (event.kind == EventKind::kPlaySoundAt)
        PlaySoundAt(number, {coordinate(kX), coordinate(kY), coordinate(kZ)},
                    static_cast<PlayFlags>(event.data[kFlags] & kFlagsOfEvents));
    if (event.kind == EventKind::kStopSound) StopSound(number);
}

}  // namespace tarmavox::TarmavoxSounds
