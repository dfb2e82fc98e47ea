// Words in big letters that fly before the camera, stand there for two seconds and fly away again.
#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <string>
#include <string_view>

#include "game/base/banner_text.h"
#include "game/dashboard/floating/view_from_origin.h"

namespace tarmavox {

class Banner {
public:
    // Waits until the one before has flown away.
    void Show(std::string_view text);
    // One character that stands still until the next one comes; 0 takes it away.
    void ShowBigCharacter(char character);
    // Also the words that still wait.
    void Clear() { waiting_.clear(), ShowBigCharacter(0); }

    void Step(std::uint32_t nowMs);
    // `share` is the part of a step that has gone by since the last one.
    void Draw(Fixed share);

    bool IsShown() const { return state_ != State::kIdle; }

private:
    static constexpr int kFlightSteps = 20;

    enum class State { kIdle, kFlyingIn, kStanding, kFlyingOut, kBigCharacter };
    struct Letter {
        FloatingModel model;
        Vector3 home, start;
        Vector3 startAngles;  // it turns until these are 0
    };
    void Start(std::string_view text);
    void SetFlight(Letter& letter);

    std::array<Letter, kLongestBanner> letters_;
    std::deque<std::string> waiting_;
    State state_ = State::kIdle;
    int step_ = 0;  // of the flight
    std::uint32_t standingSince_ = 0;
    int variant_ = 0;  // of the flight
    bool fromBelow_ = false;
};

}  // namespace tarmavox
