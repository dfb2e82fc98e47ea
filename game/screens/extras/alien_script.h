// Who of the two aliens says what, and when.
#pragma once

#include <cstdint>
#include <optional>

namespace tarmavox {

// A line is first written, then spoken.
struct AlienScriptStep {
    enum class Kind { kText, kClip };
    enum Side { kLeft, kRight };

    Kind kind;
    std::uint32_t waitMs;  // after the step before
    Side side;
    int index;  // of the line or the clip, from 0
};

class AlienScript {
public:
    explicit AlienScript(std::uint32_t nowMs = 0) : lastStepMs_(nowMs) {}

    // The next step, when its time has come.
    std::optional<AlienScriptStep> TakeStep(std::uint32_t nowMs);
    // The player has to read the first nine lines.
    bool MayBeLeft() const;

private:
    int next_ = 0;
    std::uint32_t lastStepMs_;
};

}  // namespace tarmavox
