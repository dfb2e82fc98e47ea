// The sound of a film, put together from the game's own sounds, bands and hosts.
#pragma once

#include <string>
#include <vector>

#include "content/sound/wave.h"

namespace content {

class Soundtrack {
public:
    // A short sound, as loud as its loudest moment. Levels are in LUFS.
    void Effect(double second, sound::Wave sound, double level);
    void Effect(double second, std::string const& file, double level);
    // One of the radio hosts.
    void Line(double second, std::string const& host, std::string const& words);
    // A band plays from `second` on and stops in the middle of a note. Behind `aside` it plays for the
    // talkers.
    void Music(double second, double length, sound::Wave const& piece, double aside);

    sound::Wave Finish(double seconds) const;

private:
    std::vector<sound::Layer> layers_;
};

// The first half minute of a piece, by the name of its score.
sound::Wave Refrain(std::string const& score);

}  // namespace content
