#include "content/sound/speech.h"

#include <cmath>
#include <stdexcept>

#include "content/sound/filters.h"
#include "content/sound/fourier.h"
#include "content/sound/room.h"
#include "content/sound/speaker.h"

namespace content::sound {
namespace {

struct Host {
    char const* name;
    Manner manner;
    double roomSeconds, roomShare;
    double push = 1;  // overdrive
};
std::vector<Host> const kHosts = {
    {"clive", {"en+m8", 165, 45, 60, 1.0}, 0.3, 0.06},         // KMIX: sure of himself
    {"bev", {"en-us+f2", 160, 50, 50, 1.0}, 0.3, 0.06},        // KMIX: sure that he is wrong
    {"walt", {"en-us+grandpa", 130, 18, 35, 1.0}, 0.6, 0.08},  // KYAL: a farmer in his barn
    {"vera", {"en-us+f5", 125, 12, 25, 0.95}, 0.2, 0.04},      // KJAZ: close, low and tired
    {"gran", {"en+f5", 138, 62, 70, 1.05}, 0.4, 0.08},         // KTEC: kind, and in no hurry
    {"rex", {"en-us+m1", 185, 80, 95, 0.95}, 0.8, 0.10, 2.0},  // KROC: he can't stop shouting
    {"dora", {"en-us+f3", 165, 45, 30, 1.0}, 0.15, 0.04},      // the city's telephone exchange
};

Host const& FindHost(std::string const& name) {
    for (Host const& host : kHosts)
        if (name == host.name) return host;
    throw std::runtime_error("nobody is called " + name);
}

// A radio station's compressor: loud words softer, soft words louder.
Wave Compressed(Wave sound) {
    int const length = Length(0.08);
    Wave window =
        Steady(length, 1) + Tone(static_cast<double>(kRate) / length, length, 0.75);  // a single hill
    window *= 1.0 / length;
    Wave const power = Convolve(sound * sound, window);
    for (std::size_t i = 0; i < sound.size(); ++i) {
        double const strength = std::sqrt(std::max(power[i + static_cast<std::size_t>(length / 2)], 0.0f));
        sound[i] /= static_cast<float>(std::pow(strength + 0.02, 0.4));
    }
    return sound;
}

}  // namespace

double EchoSeconds(std::string const& host) {
    return FindHost(host).roomSeconds;
}

// 300 to 3400 Hz, as through a small loudspeaker. The slopes are gentle and 3 kHz is lifted, since that is
// where one consonant differs from another.
Wave Say(std::string const& words, std::string const& name) {
    Host const& host = FindHost(name);
    Wave line = Compressed(Speak(words, host.manner));
    line = Through(line * (1 / line.Peak()), {High(300), Bell(3000, 8, 0.8)});
    if (host.push > 1) line = Drive(line, host.push);
    return Room(Through(std::move(line), {Low(3400)}), host.roomSeconds, host.roomShare);
}

}  // namespace content::sound
