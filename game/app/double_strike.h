// Whom a key or a click is for. People strike Enter twice, click OK twice and hammer Escape, and the second
// one must not answer a question that they haven't seen.
#pragma once

#include <cstdint>

#include "game/display/window.h"
#include "game/events/game_modes.h"

namespace tarmavox {

// A key or a mouse button that goes down.
struct Strike {
    int key = 0;  // 0 for a button
    MouseButton button{};
    Point at{};  // of a click
};

// The screen, box or film that the player has before him.
struct Front {
    // Which one it is.
    struct Screen {
        int window = 0;
        GameMode mode{};
        int films = 0;  // that have begun

        bool operator==(Screen const&) const = default;
    };
    // What strikes do there.
    enum Strikes { kSkip, kChoose, kDecideForGood };

    Screen screen;
    Strikes strikes = kChoose;
};

// A strike belongs to what was in front when the same key or button went down last. If something else has
// come to the front since, however that came about, it gets the strike only when there was time to look at
// it: half a second, and longer while a key is being hammered, unless that only skips what one watches. What
// can't be taken back is never done by hammering.
class DoubleStrikes {
public:
    bool IsFor(Front const& front, Strike const& strike, std::uint32_t nowMs);
    // A key that stays down belongs to its screen for as long as that takes.
    bool IsRepeatFor(Front const& front, std::uint32_t nowMs);
    // The player sees a new picture.
    void Show(Front const& front, std::uint32_t nowMs);

private:
    struct Last {
        Front::Screen screen;  // that it was for
        std::uint32_t atMs = 0;
    };
    int MsSince(std::uint32_t ms) const;

    Strike strike_;
    Last key_, click_;  // a key that repeats makes no click a repetition
    Front::Screen shown_;
    std::uint32_t shownSinceMs_ = 0, pictureMs_ = 0, pictureBeforeMs_ = 0;
};

}  // namespace tarmavox
