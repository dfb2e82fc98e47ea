/*
 * Plays a sound here at once and posts it as an event, which HandleEvent on the other side turns
 * back into a play or stop. The sender's id becomes the maker there, so that his later stop, or
 * StopSoundsOf when he leaves, finds the right speakers.
 */
#include "game/sound/sound_events.h"

#include <optional>
#include <utility>

#include "game/events/event_places.h"

namespace tarmavox::TarmavoxSounds {
namespace {

std::function<void(ServerEvent const&)> postEvent;

struct SoundStart {
    int number;
    Vector3 position;
    PlayFlags flags;

    ServerEvent ToEvent() const {
        // The cast keeps the bits of negative values: a number of -1 travels as 4294967295 and is
        // -1 again after the cast in From.
        auto const word = [](auto value) { return static_cast<std::uint32_t>(value); };
        return {.kind = EventKind::kPlaySoundAt,
                .data = {0, word(number), word(position.x.Raw()), word(position.y.Raw()),
                         word(position.z.Raw()), word(flags)}};
    }
    // Nothing for a place outside the world.
    static std::optional<SoundStart> From(ServerEvent const& event) {
        // Other bits of the word are dropped. kOverlap isn't kept, so a repeated sound goes on
        // with its sender's playing speaker.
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
    // Calling an empty std::function would throw, so without a server the event is simply dropped.
    if (postEvent) postEvent(event);
}

}  // namespace

void SetServer(std::function<void(ServerEvent const&)> post) {
    postEvent = std::move(post);
}

void PlayOwnForAll(int number, Vector3 const& car, PlayFlags flags) {
    PlaySound(number, flags);
    Post(SoundStart{number, car, flags}.ToEvent());
}

// The maker counts only here: the event doesn't carry it, and receivers use the sender's id
// instead.
void PlayAtForAll(int number, Vector3 const& position, PlayFlags flags, int maker) {
    PlaySoundAt(number, position, flags, maker);
    Post(SoundStart{number, position, flags}.ToEvent());
}

void StopForAll(int number) {
    StopSound(number);
    Post(SoundStop{number}.ToEvent());
}

void HandleEvent(ServerEvent const& event, std::uint32_t localPlayer) {
    if (event.origin == localPlayer) return;
    int const maker = static_cast<int>(event.origin);
    // Every kind except kStopSound is read as a start, so only sound events may be passed in.
    if (event.kind == EventKind::kStopSound)
        StopSound(SoundStop::From(event).number, maker);
    else if (auto const start = SoundStart::From(event))
        PlaySoundAt(start->number, start->position, start->flags, maker);
}

void StopSoundsOf(std::uint32_t player) {
    StopAllSoundsOf(static_cast<int>(player));
}

}  // namespace tarmavox::TarmavoxSounds
