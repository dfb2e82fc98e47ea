// The sound files that a scenario names. The last four stay loaded.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "game/sound/digital_sound.h"

namespace tarmavox {

class ScenarioSoundCache {
public:
    // A path below the sound folder; an empty one plays nothing. A failure is told on the dashboard.
    bool Play(std::string const& name);
    bool IsPlaying() const;
    bool Holds(std::string const& name) const;

private:
    struct Entry {
        DigitalSound sound;
        std::uint32_t lastUsed = 0;  // counts the plays
        std::string name;            // empty without a sound
    };
    Entry& MakeRoom();

    std::array<Entry, 4> entries_;
    std::uint32_t plays_ = 0;
};

}  // namespace tarmavox
