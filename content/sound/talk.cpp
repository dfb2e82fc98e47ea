/*
 * Reads the script of the radio and turns an item into sound. ReadTalk splits the text into items
 * and lines, and Spoken lays the lines on a time axis, moving its clock on after each. For a
 * commercial, OnAir measures the finished talk first, since the length and the dip of the music
 * depend on it. MusicBelow then plays the score that BedScore cuts down to a few players.
 */
#include "content/sound/talk.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "content/sound/band.h"
#include "content/sound/effects.h"
#include "content/sound/levels.h"
#include "content/sound/speech.h"
#include "content/source.h"

namespace content::sound {
namespace {

constexpr double kGap = 0.22;  // seconds between two lines

// Whose musicians stay, and what they play, when somebody talks.
struct Bed {
    std::string_view station, score, players;
};
constexpr Bed kBeds[] = {
    {"KMIX", "kmix-make-up-your-mind", "A piano bass guiro conga"},
    {"KYAL", "kyal-spare-wheel", "A banjo bass strum"},
    {"KJAZ", "kjaz-right-of-way", "B bass brush tap piano"},
    {"KTEC", "ktec-biscuit-tin", "A needles tin kick bass"},
    {"KROC", "kroc-late-braking", "verse chug bass kick snare hat"},
};

// The lines one after another. Each voice is as loud as the next; an effect is a guest, not the host.
Wave Spoken(std::vector<TalkItem::Line> const& lines) {
    std::vector<Layer> layers;
    double at = 0;
    for (auto const& [who, words] : lines) {
        // The first character decides: a digit is a pause, a bracket an effect, and the rest goes
        // to Say, which throws for an unknown host.
        if (std::isdigit(static_cast<unsigned char>(who[0]))) {
            at += std::stod(who);
        } else if (who[0] == '(') {
            Wave const guest = RenderEffect(who.substr(1, who.size() - 2));
            // The gain is the distance to -21, so an effect measured at -15 is lowered by 6.
            layers.push_back({at, guest * Factor(-21 - Loudness(guest))});
            // A longer effect goes on sounding under the next line.
            at += std::min(guest.Seconds(), 1.1);
        } else {
            Wave line = Settle(Say(words, who));
            double const seconds = line.Seconds();
            layers.push_back({at, std::move(line)});
            // In a room of 0.8 s the next line starts 0.8 * 0.7 - 0.22 = 0.34 s before this wave
            // ends.
            at += seconds - EchoSeconds(who) * 0.7 + kGap;  // the next one doesn't wait for the echo
        }
    }
    Wave talk = Mix(layers);
    while (std::abs(talk.back()) < 0.001f) talk.pop_back();
    return talk;
}

// The rhythm section of the station's own piece, playing one part again and again.
Wave MusicBelow(std::string_view station, double seconds) {
    Wave const once = PlayScore(BedScore(station), PieceEnd::Loops);
    Wave music(static_cast<std::size_t>(Length(seconds)));
    // Starts again at the first sample whenever the piece is used up, so the music can be longer
    // than one pass.
    for (std::size_t i = 0; i < music.size(); ++i) music[i] = once[i % once.size()];
    return music;
}

}  // namespace

std::string TalkItem::Text() const {
    std::string text = station + kind + name;
    for (Line const& line : lines) text += line.who + line.words;
    return text;
}

std::string BedScore(std::string_view station) {
    Bed const* const bed = std::ranges::find(kBeds, station, &Bed::station);
    if (bed == std::end(kBeds)) throw std::runtime_error("no station " + std::string(station));
    std::string score = ReadSource("sound/scores/" + std::string(bed->score) + ".txt");
    // Drops the piece's own form, so that the one added below is the only one. A score without
    // that heading makes resize throw.
    score.resize(score.find("\nform\n"));
    return score + "\nform\n  " + std::string(bed->players) + "\n";
}

std::vector<TalkItem> ReadTalk() {
    std::vector<TalkItem> items;
    std::istringstream rows(ReadSource("sound/talk.txt"));
    for (std::string row; std::getline(rows, row);) {
        if (row.empty() || row[0] == '#') continue;
        std::istringstream in(row);
        // A row without indent opens an item, and indented rows belong to the latest one, so a
        // heading must come before its lines.
        if (row[0] != ' ') {
            TalkItem& item = items.emplace_back();
            in >> item.station >> item.kind >> item.name;
        } else {
            TalkItem::Line line;
            in >> line.who >> std::ws;
            // Takes the rest of the row with its inner spaces; a pause leaves the words empty.
            std::getline(in, line.words);
            items.back().lines.push_back(line);
        }
    }
    return items;
}

// A commercial is music alone, 14 dB below the voice while it speaks, and alone again.
Wave OnAir(TalkItem const& item) {
    Wave talk = Spoken(item.lines);
    if (item.kind != "commercl") return Settle(std::move(talk));
    double const first = 1.2, last = first + talk.Seconds();
    // With 10 s of talk the voice runs from 1.2 to 11.2 and the music ends at 12.7. The dip to 0.2
    // starts 0.3 s before the voice and is complete 0.2 s after it begins.
    Wave const bed = Shaped(MusicBelow(item.station, last + 1.5), {{0, 0},
                                                                   {0.01, 0.8},
                                                                   {first - 0.3, 0.8},
                                                                   {first + 0.2, 0.2},
                                                                   {last, 0.2},
                                                                   {last + 0.4, 0.8},
                                                                   {last + 1.0, 0.6},
                                                                   {last + 1.5, 0}});
    return Settle(Mix({bed, {first, talk}}));
}

}  // namespace content::sound
