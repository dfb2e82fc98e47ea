/*
 * Reads the text of a score into settings, band, parts and form, and works out from them what a
 * player plays. A row that starts at the margin opens a section or sets a value; indented rows
 * fill the section. ReadForm then lays the parts end to end, each with its chords, shift and first
 * beat. Notes goes through them, lets NotesIn choose how the player's line is read, and moves the
 * notes from the part's own beats to those of the piece.
 */
#include "content/sound/score.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "content/sound/patterns.h"

namespace content::sound {
namespace {

// Text of nothing but blanks gives an empty string.
std::string Trimmed(std::string_view text) {
    std::size_t const first = text.find_first_not_of(" \t\r");
    if (first == text.npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(" \t\r") + 1 - first));
}

// The first word, and the rest.
std::pair<std::string, std::string> SplitWord(std::string const& row) {
    std::size_t const space = row.find(' ');
    return space == row.npos ? std::pair(row, std::string())
                             : std::pair(row.substr(0, space), Trimmed(row.substr(space)));
}

// The order of the steps matters: patterns pick the second, the third and the last by their place.
struct ChordKind {
    std::string_view name;
    std::vector<int> steps;
};
std::vector<ChordKind> const kChordKinds = {
    {"", {0, 4, 7}},
    {"m", {0, 3, 7}},
    {"5", {0, 7}},
    {"6", {0, 4, 7, 9}},
    {"m6", {0, 3, 7, 9}},
    {"7", {0, 4, 7, 10}},
    {"m7", {0, 3, 7, 10}},
    {"maj7", {0, 4, 7, 11}},
    {"9", {0, 4, 7, 10, 14}},
    {"m9", {0, 3, 7, 10, 14}},
    {"maj9", {0, 4, 7, 11, 14}},
    {"7b9", {0, 4, 7, 10, 13}},
    {"m7b5", {0, 3, 6, 10}},
    {"dim", {0, 3, 6, 9}},
    {"sus4", {0, 5, 7}},
    {"7#9", {0, 4, 7, 10, 15}},
    {"+", {0, 4, 8}},
    {"13", {0, 4, 10, 14, 21}},
};

Chord ReadChord(std::string_view name, double beat, double beats, int shift) {
    std::size_t const signs = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 1 : 0;
    // Puts the name into the form that PitchOfName reads: "Bbm7" becomes "bb4", 70, and so root 10
    // with the kind "m7". A "b" in second place is always a flat.
    int const root = PitchOfName(std::string(1, static_cast<char>(name[0] - 'A' + 'a')) +
                                 std::string(name.substr(1, signs)) + "4");
    auto const kind = std::ranges::find(kChordKinds, name.substr(1 + signs), &ChordKind::name);
    if (kind == kChordKinds.end()) throw std::runtime_error("no chord " + std::string(name));
    return {beat, beats, (root + shift) % 12, kind->steps};
}

std::vector<Chord> ReadChords(std::string const& text, int shift) {
    std::vector<Chord> chords;
    double beat = 0;
    for (std::string const& bar : SplitAt(text, '|')) {
        auto const names = Words(bar);
        // Chords share their bar equally: two names get two beats each.
        double const beats = 4.0 / static_cast<double>(names.size());
        for (std::string const& name : names) {
            chords.push_back(ReadChord(name, beat, beats, shift));
            beat += beats;
        }
    }
    return chords;
}

}  // namespace

Score::Score(std::string_view text) {
    std::string section;
    // Points into lines_. A std::map leaves its entries where they are as it grows, so this
    // pointer and those kept in parts_ stay good.
    Lines* part = nullptr;
    std::vector<std::string> form;
    std::istringstream rows{std::string(text)};
    for (std::string row; std::getline(rows, row);) {
        // A comment within a row needs two blanks before its #, which keeps sharps such as c#4
        // whole.
        row = row.substr(0, row.find("  #"));
        if (Trimmed(row).empty() || row[0] == '#') continue;
        auto const [word, rest] = SplitWord(Trimmed(row));
        if (row[0] != ' ') {
            section = word;
            if (word == "part")
                part = &lines_[rest];
            else if (word != "band" && word != "form")
                settings_[word] = rest;
        } else if (section == "band") {
            // Instrument, level and reach are single words; what is left of the row is the
            // playing, which may have blanks in it.
            std::istringstream in(rest);
            Player player{.name = word, .instrument = {}, .reach = {}, .plays = {}};
            in >> player.instrument >> player.level >> player.reach;
            std::getline(in, player.plays);
            player.plays = Trimmed(player.plays);
            band_.push_back(player);
        } else if (section == "form") {
            // Kept until all rows are read, since the form may name parts that stand further down.
            form.push_back(Trimmed(row));
        } else if (part) {
            // A name that comes again in the same part carries its line on with a new bar, so long
            // tunes can run over several rows.
            std::string& line = (*part)[word];
            line += line.empty() ? rest : " | " + rest;
        }
    }
    ReadForm(form);
}

void Score::ReadForm(std::vector<std::string> const& rows) {
    for (std::string const& row : rows) {
        auto const [name, players] = SplitWord(row);
        std::size_t const plus = name.find('+');
        auto const lines = lines_.find(name.substr(0, plus));
        if (lines == lines_.end()) throw std::runtime_error("no part " + name);
        // "verse+2" plays the part verse two half tones higher. The same part can come several
        // times, each with its own shift.
        int const shift = plus == name.npos ? 0 : std::stoi(name.substr(plus + 1));
        // The part starts at the beats counted so far, so beats_ may grow only afterwards. A part
        // without chords throws in at().
        parts_.push_back(
            {&lines->second, shift, Words(players), ReadChords(lines->second.at("chords"), shift), beats_});
        beats_ += parts_.back().chords.back().beat + parts_.back().chords.back().beats;
    }
}

double Score::Setting(std::string const& name, double otherwise) const {
    return Has(name) ? std::stod(settings_.at(name)) : otherwise;
}

std::pair<double, double> Score::SettingPair(std::string const& name,
                                             std::pair<double, double> otherwise) const {
    // If the setting holds a single number, the second one keeps its fallback.
    if (Has(name)) std::istringstream(settings_.at(name)) >> otherwise.first >> otherwise.second;
    return otherwise;
}

std::vector<ScoreNote> Score::Notes(Player const& player) const {
    std::vector<ScoreNote> notes;
    for (Part const& part : parts_) {
        if (std::ranges::find(part.players, player.name) == part.players.end()) continue;
        for (ScoreNote& note : NotesIn(part, player)) {
            note.beat += part.start;
            notes.push_back(std::move(note));
        }
    }
    return notes;
}

std::vector<ScoreNote> Score::NotesIn(Part const& part, Player const& player) const {
    auto const line = [&](std::string const& name) {
        auto const found = part.lines->find(name);
        return found == part.lines->end() ? std::string() : found->second;
    };
    // A line of the player's own in this part goes before what the band says.
    std::string const own = line(player.name);
    std::string const& plays = own.empty() ? player.plays : own;
    std::string const tune = line(Words(plays).front());

    std::vector<ScoreNote> notes;
    // The order of these tests matters: "walk" and a name like "tune" have letters from a to g in
    // them and would pass for note names further down.
    if (plays == "walk") {
        notes = Walk(part.chords, PitchOfName(player.reach));
    } else if (!tune.empty()) {
        // Here reach counts octaves: "-1" in a part shifted by 2 gives 2 - 12 = -10. Walk and
        // ReadPattern get no shift, because the chords have it already.
        notes = ReadTune(tune, part.shift + 12 * std::stoi(player.reach));
        if (plays.ends_with("rolled")) notes = Roll(std::move(notes), part.chords);
    } else if (HoldsNoteNames(plays)) {
        notes = ReadTune(plays, part.shift);
    } else {
        notes = ReadPattern(plays, part.chords, player.reach);
    }

    auto const words = Words(line(player.name + "-words"));
    // One word for each note in turn, and the notes of a chord count singly. Words or notes left
    // over are ignored, and "_" stands for a blank within a word.
    for (std::size_t i = 0; i < std::min(words.size(), notes.size()); ++i) {
        notes[i].word = words[i];
        std::ranges::replace(notes[i].word, '_', ' ');
    }
    return notes;
}

}  // namespace content::sound
