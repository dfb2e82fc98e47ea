// Reads a score: a text with a band, parts and a form. It says who plays which note when.
//
// The grammar stands in content/data/sound/README.md.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace content::sound {

struct ScoreNote {
    double beat = 0, beats = 0;  // from the start of the piece; its length
    std::optional<int> pitch;    // middle C is 60; a drum has none
    double strength = 0;
    std::optional<int> slideFrom;
    std::string word;  // that is sung or said
};

struct Player {
    std::string name, instrument;
    double level = 0;   // dB beside the tune
    std::string reach;  // how many octaves a tune is shifted, the lowest note of a pattern, or . for drums
    std::string plays;
};

struct Chord {
    double beat, beats;
    int root;                // 0 is C
    std::vector<int> steps;  // half tones above the root
};

class Score {
public:
    // Throws when the text is no score.
    explicit Score(std::string_view text);

    double Setting(std::string const& name, double otherwise) const;
    bool Has(std::string const& name) const { return settings_.contains(name); }
    std::pair<double, double> SettingPair(std::string const& name, std::pair<double, double> otherwise) const;

    std::vector<Player> const& Band() const { return band_; }
    double Beats() const { return beats_; }
    // Everything that one player plays.
    std::vector<ScoreNote> Notes(Player const& player) const;

private:
    using Lines =
        std::map<std::string, std::string>;  // of a part: chords, tune, or what a player plays there
    struct Part {
        Lines const* lines;
        int shift;  // half tones
        std::vector<std::string> players;
        std::vector<Chord> chords;
        double start;  // beat
    };
    void ReadForm(std::vector<std::string> const& rows);
    std::vector<ScoreNote> NotesIn(Part const& part, Player const& player) const;

    std::map<std::string, std::string> settings_;
    std::vector<Player> band_;
    std::map<std::string, Lines> lines_;
    std::vector<Part> parts_;  // as they are played
    double beats_ = 0;
};

}  // namespace content::sound
