#include "content/sound/band.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>
#include <tuple>

#include "content/sound/drums.h"
#include "content/sound/effects.h"
#include "content/sound/instruments.h"
#include "content/sound/levels.h"
#include "content/sound/room.h"
#include "content/sound/score.h"
#include "content/sound/speech.h"

namespace content::sound {
namespace {

// Low tones blur in a room.
constexpr std::string_view kOutsideTheRoom[] = {"double_bass", "electric_bass", "synth_bass",
                                                "kick",        "deep_kick",     "low_tom"};

// Where a beat falls once the second half of each comes late.
double Swung(double beat, double swing) {
    double const whole = std::floor(beat), part = beat - whole;
    return whole + (part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing));
}

// What one player does with a note.
struct Touch {
    std::optional<int> pitch, slideFrom;
    int hundredths;  // of a second
    double strength;
    std::string word;

    auto operator<=>(Touch const&) const = default;
};

Wave SoundOf(std::string const& instrument, Touch const& touch) {
    if (IsEffect(instrument)) return RenderEffect(instrument) * touch.strength;
    if (instrument.starts_with("say-")) return Say(touch.word, instrument.substr(4)) * touch.strength;
    if (!touch.pitch) {
        if (auto const blow = Drum(instrument, touch.strength)) return *blow;
        throw std::runtime_error("no drum " + instrument);
    }
    constexpr double kSlideSeconds = 0.09;
    int const length = Length(touch.hundredths / 100.0), reach = std::min(length, Length(kSlideSeconds));
    Wave pitch = Steady(length, PitchOf(*touch.pitch));
    for (int i = 0; touch.slideFrom && i < reach; ++i)
        pitch[i] = static_cast<float>(
            PitchOf(*touch.slideFrom + double(*touch.pitch - *touch.slideFrom) * i / reach));
    if (instrument == "sing") return Sing(touch.word, pitch, touch.strength);
    Instrument const play = FindInstrument(instrument);
    if (!play) throw std::runtime_error("no instrument " + instrument);
    return play(pitch, touch.strength);
}

// Valves at full tilt and a speaker in a wooden box, which lets nothing above 4 kHz out.
Wave Amplified(Wave const& track) {
    Wave const strings = Through(track * (1 / (track.Peak() + 1e-9)), {High(110), Bell(750, 5, 0.8)});
    return Through(Drive(strings, 14, 0.15), {High(90), Bell(2400, 4, 1.0), Low(3800, 0.8), Low(4500)});
}

// An organ's loudspeaker turns: nearer and farther means higher and lower, louder and softer.
Wave Turned(Wave const& track) {
    Wave const turn = Tone(6.1, static_cast<int>(track.size()));
    Wave out(track.size());
    for (std::size_t i = 0; i < out.size(); ++i)
        out[i] = ReadAt(track, static_cast<double>(i) + 6 * turn[i]) * (1 + 0.2f * turn[i]);
    return out;
}

// One player's part through the whole piece, at the level that the score asks for.
Wave Track(Score const& score, Player const& player, double seconds) {
    double const beatSeconds = 60 / score.Setting("tempo", 120), swing = score.Setting("swing", 50) / 100;
    double const loose = score.Setting("loose", 4) / 1000;
    Random luck = Dice(player.name);
    std::map<Touch, Wave> made;  // bands repeat themselves a lot, so each sound is made once
    Wave track(static_cast<std::size_t>(Length(seconds)));
    for (ScoreNote const& note : score.Notes(player)) {
        double const start = Swung(note.beat, swing) * beatSeconds;
        double const end = Swung(note.beat + note.beats, swing) * beatSeconds;
        double const at = std::max(0.0, start + luck.Bell(loose));
        double const strength = std::min(1.0, note.strength * (1 + luck.Bell(0.06)));
        double const fineness = note.pitch ? 10 : 100;
        Touch const touch{note.pitch, note.slideFrom, static_cast<int>(std::lround(100 * (end - start))),
                          std::round(strength * fineness) / fineness, note.word};
        auto [sound, isNew] = made.try_emplace(touch);
        if (isNew) sound->second = SoundOf(player.instrument, touch);
        AddAt(track, static_cast<int>(at * kRate), sound->second);
    }
    if (player.instrument == "electric_guitar") track = Amplified(track);
    if (player.instrument == "organ") track = Turned(track);
    return track * Factor(kMusicLevel + player.level - Loudness(track));
}

// Every blow of the kick pushes all others down for a moment: the breath of dance music.
Wave Pumped(Wave track, std::vector<ScoreNote> const& kicks, double beatSeconds, double depth) {
    int const length = Length(0.22);
    Wave gain = Steady(static_cast<int>(track.size()), 1);
    for (ScoreNote const& kick : kicks) {
        int const at = Length(kick.beat * beatSeconds);
        for (int i = 0; i < length && at + i < static_cast<int>(gain.size()); ++i)
            gain[at + i] =
                std::min(gain[at + i],
                         static_cast<float>(1 - depth * std::pow(1 - static_cast<double>(i) / length, 1.5)));
    }
    return std::move(track) * gain;
}

// The players together: those in a room, and those beside it.
Wave Played(Score const& score, double seconds) {
    std::vector<ScoreNote> kicks;
    for (Player const& player : score.Band())
        if (player.name == "kick") kicks = score.Notes(player);
    Wave room, beside;
    for (Player const& player : score.Band()) {
        Wave track = Track(score, player, seconds);
        if (score.Has("pump") && player.name != "kick")
            track =
                Pumped(std::move(track), kicks, 60 / score.Setting("tempo", 120), score.Setting("pump", 0));
        bool const isLow = std::ranges::find(kOutsideTheRoom, player.instrument) != std::end(kOutsideTheRoom);
        (isLow ? beside : room) += track;
    }
    auto const [size, share] = score.SettingPair("room", {0.7, 0.15});
    Wave echoing = Room(room, size, share);
    echoing.resize(room.size());
    return echoing * Factor(Loudness(room) - Loudness(echoing)) + beside;
}

}  // namespace

Wave PlayScore(std::string_view text, PieceEnd end) {
    constexpr double kTailSeconds = 3;
    Score const score(text);
    double const seconds = score.Beats() * 60 / score.Setting("tempo", 120);
    Wave piece = Played(score, seconds + kTailSeconds);
    if (end == PieceEnd::Loops) return Settle(Seamless(piece, Length(seconds)));
    piece = Settle(std::move(piece));
    while (std::abs(piece.back()) < 0.0005f) piece.pop_back();
    return piece;
}

}  // namespace content::sound
