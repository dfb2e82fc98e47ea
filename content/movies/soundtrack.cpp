/*
 * Collects sounds as layers, with the second at which they begin, and mixes them into one wave.
 * Effects and speech are brought to their level as they are added, while music gets a curve that
 * makes room for the talkers. `Finish` then settles the mix as a whole and leaves the layers as
 * they were.
 */
#include "content/movies/soundtrack.h"

#include <algorithm>
#include <string_view>

#include "content/sound/band.h"
#include "content/sound/effects.h"
#include "content/sound/levels.h"
#include "content/sound/speech.h"
#include "content/source.h"

namespace content {

void Soundtrack::Effect(double second, sound::Wave sound, double level) {
    layers_.push_back({second, Settle(std::move(sound), level, sound::Loudest)});
}

void Soundtrack::Effect(double second, std::string const& file, double level) {
    Effect(second, sound::RenderEffect(file), level);
}

void Soundtrack::Line(double second, std::string const& host, std::string const& words) {
    constexpr double kAboveTheMusic = 2;
    layers_.push_back({second, Settle(sound::Say(words, host), sound::kMusicLevel + kAboveTheMusic)});
}

void Soundtrack::Music(double second, double length, sound::Wave const& piece, double aside) {
    constexpr double kSoft = .35, kStop = .01;
    // A piece shorter than `length` is taken whole.
    sound::Wave heard(piece.begin(),
                      piece.begin() + std::min<std::ptrdiff_t>(std::ssize(piece), sound::Length(length)));
    // With `aside` at 1, the music is full for a second, sinks to .35 by 1.3 and drops to nothing
    // in the last hundredth. `aside` must lie early enough to keep these points in order.
    layers_.push_back(
        {second, Shaped(std::move(heard),
                        {{0, 1}, {aside, 1}, {aside + .3, kSoft}, {length - kStop, kSoft}, {length, 0}})});
}

sound::Wave Soundtrack::Finish(double seconds) const {
    sound::Wave all = sound::Settle(Mix(layers_), sound::kMusicLevel);
    // Cuts what rings on, or adds silence, so that the sound is as long as asked.
    all.resize(static_cast<std::size_t>(sound::Length(seconds)));
    return all;
}

// A score ends with its form, a line for each part. Films have no time for the first, which only counts in.
sound::Wave Refrain(std::string const& score) {
    std::string const text = ReadSource("sound/scores/" + score + ".txt");
    constexpr std::string_view kForm = "\nform\n";
    // Keeps all up to the form's heading, then its second and third lines: of the parts a, b, c, d
    // it plays b and c.
    std::size_t const form = text.find(kForm) + kForm.size();
    std::size_t const second = text.find('\n', form) + 1,
                      fourth = text.find('\n', text.find('\n', second) + 1) + 1;
    return sound::PlayScore(text.substr(0, form) + text.substr(second, fourth - second));
}

}  // namespace content
