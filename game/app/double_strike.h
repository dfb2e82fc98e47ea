// Whom a key or a click is for. People strike Enter twice, click OK twice and hammer Escape, and the second
// one must not answer a question that they haven't seen.
#pragma once

#include <cstdint>

#include "game/display/window.h"

namespace tarmavox {

// A key or a mouse button that goes down.
struct Strike {
    int key = 0;  // 0 for a button
    MouseButton button{};
    Point at{};  // of a click
};

// A strike belongs to the screen that was in front when the same key or button went down last. If another one
// has come to the front since, however that came about, it gets the key again only when there was time to
// look at it and the key isn't being hammered. Whoever just strikes once more because nothing has happened is
// heard.
class DoubleStrikes {
public:
    // Whether the screen in front is the one that the player means. Screens are told apart by any numbers.
    bool IsFor(int screenInFront, Strike const& strike, std::uint32_t nowMs);
    // A key that stays down belongs to its screen for as long as that takes.
    bool IsRepeatFor(int screenInFront, std::uint32_t nowMs);
    // The time to look begins when the game has done what the strike asked.
    void Answered(std::uint32_t nowMs) { answeredMs_ = struckMs_ = nowMs; }

private:
    Strike last_;
    int screen_ = 0;  // that the last one was for
    std::uint32_t answeredMs_ = 0, struckMs_ = 0;
};

}  // namespace tarmavox
