/*
 * Turns the channels' episodes into makers, one for each scenario file and one for each sentence
 * that a host speaks. The list of channels is built on the first call and then shared.
 * EpisodeMakers walks through it, has Produce make each episode and wraps the results in functions
 * that give the bytes when called.
 */
#include "content/episodes/episodes.h"

#include "content/episodes/production.h"
#include "content/recipes.h"
#include "content/sound/levels.h"
#include "content/sound/talk.h"

namespace content::episodes {

// LUFS. The host's last word comes at full speed or in a fight, so it is louder than what the radio plays.
constexpr double kHostLevel = sound::kMusicLevel + 4;

std::vector<Channel> const& Channels() {
    static std::vector<Channel> const channels = {Kmix(), Kyal(), Kjaz(), Ktec(), Kroc()};
    return channels;
}

std::vector<Maker> EpisodeMakers() {
    std::string const voices = CodeFingerprint("sound");
    std::vector<Maker> makers;
    for (Channel const& channel : Channels()) {
        // Counts from 1, as the titles do.
        for (int number = 1; number <= std::ssize(channel.episodes); ++number) {
            Production const made = Produce(channel, number);
            // The lambda keeps its own copy, because made is gone after this round of the loop.
            makers.push_back({made.file, [scenario = made.scenario] { return scenario.Write(); }});
            for (SpokenLine const& line : made.lines) {
                sound::TalkItem const talk{channel.callSign, "dj", line.file, {{line.host, line.words}}};
                makers.push_back({"sound/" + line.file,
                                  [talk] { return WaveFileBytes(Settle(OnAir(talk), kHostLevel)); },
                                  Fingerprint(voices + talk.Text() + std::to_string(kHostLevel))});
            }
        }
    }
    return makers;
}

}  // namespace content::episodes
