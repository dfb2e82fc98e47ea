#include "game/sound/sound_events.h"

#include <map>
#include <optional>
#include <utility>

#include "game/events/event_places.h"

namespace tarmavox::TarmavoxSounds {
namespace {

std::function<void(ServerEvent const&)> postEvent;
std::map<int, std::uint32_t> loopsOfOthers;  // by the sound's number: who has started it last

struct SoundStart {
    int number;
    Vector3 position;
    PlayFlags flags;

    bool Loops() const {
        return static_cast<std::uint32_t>(flags) & static_cast<std::uint32_t>(PlayFlags::kLoop);
    }

    ServerEvent ToEvent() const {
        auto const word = [](auto value) { return static_cast<std::uint32_t>(value); };
        return {.kind = EventKind::kPlaySoundAt,
                .data = {0, word(number), word(position.x.Raw()), word(position.y.Raw()),
                         word(position.z.Raw()), word(flags)}};
    }
    // Nothing for a place outside the world.
    static std::optional<SoundStart> From(ServerEvent const& event) {
        constexpr auto kKnownFlags = static_cast<std::uint32_t>(PlayFlags::kLoop | PlayFlags::kRestart);
        auto const place = PlaceIn(event, 2);
        if (!place) return std::nullopt;
        return SoundStart{static_cast<int>(event.data[1]), *place,
                          static_cast<PlayFlags>(event.data[5] & kKnownFlags)};
    }
};

struct SoundStop {
    int number;

    ServerEvent ToEvent() const {
        return {.kind = EventKind::kStopSound, .data = {0, static_cast<std::uint32_t>(number)}};
    }
    static SoundStop From(ServerEvent const& event) { return {static_cast<int>(event.data[1])}; }
};

void Post(ServerEvent const& event) {
    if (postEvent) postEvent(event);
}

}  // namespace

void SetServer(std::function<void(ServerEvent const&)> post) {
    postEvent = std::move(post);
}

void PostPlaySoundAt(int number, Vector3 const& position, PlayFlags flags) {
    Post(SoundStart{number, position, flags}.ToEvent());
}

void PostStopSound(int number) {
    Post(SoundStop{number}.ToEvent());
}

void HandleEvent(ServerEvent const& event, std::uint32_t localPlayer) {
    if (event.origin == localPlayer) return;
    if (event.kind == EventKind::kStopSound) {
        int const number = SoundStop::From(event).number;
        StopSound(number);
        loopsOfOthers.erase(number);
    } else if (auto const start = SoundStart::From(event)) {
        if (PlaySoundAt(start->number, start->position, start->flags) && start->Loops())
            loopsOfOthers[start->number] = event.origin;
    }
}

void StopLoopsOf(std::uint32_t player) {
    for (auto const& [number, starter] : loopsOfOthers)
        if (starter == player) StopSound(number);
    std::erase_if(loopsOfOthers, [player](auto const& loop) { return loop.second == player; });
}

}  // namespace tarmavox::TarmavoxSounds
