/*
 * Turns written music into lists of notes with beat, length, pitch and strength. Text is split
 * into bars of four beats, and the signs in a bar share its time equally. ReadTune takes note
 * names as they stand, while ReadPattern looks up the chord that sounds at each sign; Walk and
 * Roll make up notes from the chords alone or around a tune. Chords have to be in order of their
 * beats, and there must be at least one.
 */
#include "content/sound/patterns.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <set>
#include <sstream>
#include <stdexcept>

namespace content::sound {
namespace {

constexpr double kAccent = 1, kPlain = 0.75, kSoft = 0.5, kGhost = 0.45;

// The nearest note with that name at or above the lowest.
int Above(int lowest, int tone) {
    // The remainder of a negative number is negative in C++, hence the + 12 and the second % 12.
    // Above(40, 0): -40 % 12 is -4, which becomes 8, so the note is 48.
    return lowest + ((tone - lowest) % 12 + 12) % 12;
}

Chord const& ChordAt(std::vector<Chord> const& chords, double beat) {
    // Finds the first chord that starts later and steps back one; before the first chord, the
    // first is taken. The 0.01 forgives beats that were added up from thirds and fall just short
    // of a chord's start.
    auto const next =
        std::ranges::find_if(chords, [&](Chord const& chord) { return chord.beat > beat + 0.01; });
    return *std::prev(next == chords.begin() ? std::next(next) : next);
}

double End(std::vector<Chord> const& chords) {
    return chords.back().beat + chords.back().beats;
}

// Makes the last `count` notes longer.
void Prolong(std::vector<ScoreNote>& notes, std::size_t count, double beats) {
    // A count of 0 changes nothing, so a "-" after a rest in a tune stays silent.
    for (std::size_t i = notes.size() - count; i < notes.size(); ++i) notes[i].beats += beats;
}

// The notes that a sign of a pattern stands for.
std::vector<int> NotesOf(char sign, Chord const& chord, int lowest) {
    std::vector<int> const& steps = chord.steps;
    int const root = Above(lowest, chord.root);
    switch (sign) {
        case '1':
            return {root};
        case '8':
            return {root + 12};
        case '3':
            return {root + steps[1]};
        case '5':
            // A chord of two tones has no third step: 2 % 2 is 0, and the root is played instead.
            return {root + steps[2 % steps.size()]};
        case '7':
            return {root + steps.back()};
        case 'x':
        case 'X':
        case 'o': {
            std::vector<int> notes;
            // Each tone is moved by octaves into the twelve half tones from the lowest, so chords
            // that follow each other stay close together. Over 52, the ninth of a C chord, step
            // 14, becomes 62.
            for (int const step : steps) notes.push_back(Above(lowest, chord.root + step));
            std::ranges::sort(notes);
            return notes;
        }
    }
    throw std::runtime_error(std::string("no sign of a pattern: ") + sign);
}

}  // namespace

// An empty part at the very end is dropped, so "a|b|" gives two parts, but one in the middle is
// kept.
std::vector<std::string> SplitAt(std::string_view text, char separator) {
    std::vector<std::string> parts;
    std::istringstream in{std::string(text)};
    for (std::string part; std::getline(in, part, separator);) parts.push_back(part);
    return parts;
}

std::vector<std::string> Words(std::string_view text) {
    std::istringstream in{std::string(text)};
    std::vector<std::string> words;
    for (std::string word; in >> word;) words.push_back(word);
    return words;
}

int PitchOfName(std::string_view name) {
    constexpr std::array kSteps = {9, 11, 0, 2, 4, 5, 7};  // a to g
    if (name.size() < 2 || name[0] < 'a' || name[0] > 'g')
        throw std::runtime_error("no note " + std::string(name));
    int const sign = name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    // The octave is the last character, a single digit. "bb3" gives 12 * 4 + 11 - 1 = 58.
    return 12 * (name.back() - '0' + 1) + kSteps[static_cast<std::size_t>(name[0] - 'a')] + sign;
}

bool HoldsNoteNames(std::string_view text) {
    return std::ranges::any_of(text, [](char c) { return c >= 'a' && c <= 'g'; });
}

std::vector<ScoreNote> ReadTune(std::string_view text, int shift) {
    std::vector<ScoreNote> notes;
    // How many notes the last sign started, so that "-" lengthens a whole chord and not just its
    // top note.
    std::size_t sounding = 0;
    std::optional<int> last;
    double beat = 0;
    auto const read = [&](std::string const& sign, double beats) {
        if (sign == "-") return Prolong(notes, sounding, beats);
        sounding = 0;
        if (sign == ".") return;
        double const strength = sign.find('!') != sign.npos   ? kAccent
                                : sign.find('(') != sign.npos ? kSoft
                                                              : kPlain;
        bool const slides = sign.find('/') != sign.npos;
        std::string names = sign;
        std::erase_if(names, [](char c) { return c == '!' || c == '(' || c == '/'; });
        // Taken before the loop changes `last`, so all notes of a chord slide from the same pitch.
        // A rest in between doesn't clear it, and before the first note there is nothing to slide
        // from.
        std::optional<int> const from = last;
        for (std::string const& name : SplitAt(names, '+')) {
            last = PitchOfName(name) + shift;
            notes.push_back({beat, beats, last, strength, slides ? from : std::nullopt, {}});
            ++sounding;
        }
    };
    for (std::string const& bar : SplitAt(text, '|')) {
        auto const words = Words(bar);
        for (std::string const& word : words) {
            auto const pieces = SplitAt(word, ',');
            // Words share the bar and pieces share their word: in a bar of four words, each half
            // of "c4,d4" lasts 4 / (4 * 2) = 0.5 beats. A bar without words takes no time, so a
            // silent bar needs a ".".
            double const beats = 4.0 / static_cast<double>(words.size() * pieces.size());
            for (std::string const& piece : pieces) {
                read(piece, beats);
                beat += beats;
            }
        }
    }
    return notes;
}

std::vector<ScoreNote> ReadPattern(std::string_view text, std::vector<Chord> const& chords,
                                   std::string_view reach) {
    std::vector<std::string> rows;
    for (std::string row : SplitAt(text, '|')) {
        std::erase(row, ' ');
        std::size_t const star = row.find('*');
        // "x.x.*3" puts the row x.x. in the list three times.
        int const times = star == row.npos ? 1 : std::stoi(row.substr(star + 1));
        rows.insert(rows.end(), static_cast<std::size_t>(times), row.substr(0, star));
    }
    std::vector<ScoreNote> notes;
    std::size_t sounding = 0;
    int const bars = static_cast<int>(std::lround(End(chords) / 4));
    for (int bar = 0; bar < bars; ++bar) {
        // The rows start over when the chords last longer. The number of signs in a row sets its
        // grid: 16 signs are a quarter of a beat each.
        std::string const& row = rows[static_cast<std::size_t>(bar) % rows.size()];
        double const beats = 4.0 / static_cast<double>(row.size());
        for (std::size_t i = 0; i < row.size(); ++i) {
            if (row[i] == '-') Prolong(notes, sounding, beats);
            if (row[i] == '-' || row[i] == '.') continue;
            double const beat = bar * 4 + static_cast<double>(i) * beats;
            double const strength = row[i] == 'X' ? kAccent : row[i] == 'o' ? kGhost : kPlain;
            // One hit without a pitch, for drums. Their signs don't go through NotesOf, so a sign
            // unknown there doesn't throw here.
            std::vector<std::optional<int>> pitches = {std::nullopt};
            if (reach != ".") {
                auto const numbers = NotesOf(row[i], ChordAt(chords, beat), PitchOfName(reach));
                pitches.assign(numbers.begin(), numbers.end());
            }
            for (auto const pitch : pitches)
                notes.push_back({beat, beats, pitch, strength, std::nullopt, {}});
            sounding = pitches.size();
        }
    }
    return notes;
}

std::vector<ScoreNote> Walk(std::vector<Chord> const& chords, int lowest) {
    std::vector<ScoreNote> notes;
    int here = Above(lowest, chords[0].root);
    for (std::size_t i = 0; i < chords.size(); ++i) {
        std::vector<int> const& kind = chords[i].steps;
        // Heads for the root of the next chord, and after the last for that of the first, so that
        // the line can repeat. The higher octave is taken only if it is nearer and within 19 half
        // tones of the lowest.
        int const low = Above(lowest, chords[(i + 1) % chords.size()].root), high = low + 12;
        int const goal = high <= lowest + 19 && std::abs(high - here) < std::abs(low - here) ? high : low;
        int const before = goal >= here ? goal - 1 : goal + 1;
        std::vector<int> steps = {here, before};
        // With C7 before G over 40, here is 48 and the goal 43: the line goes down 48, 46, 43, and
        // 44 leads into the goal.
        if (chords[i].beats > 2) {
            steps = goal >= here ? std::vector{here, here + kind[1], here + kind[2], before}
                                 : std::vector{here, here - 12 + kind.back(), here - 12 + kind[2], before};
        }
        for (std::size_t j = 0; j < steps.size(); ++j)
            notes.push_back({chords[i].beat + static_cast<double>(j),
                             0.95,
                             steps[j] + (steps[j] < lowest ? 12 : 0),
                             j == 0 ? 0.85 : 0.7,
                             std::nullopt,
                             {}});
        here = goal;
    }
    return notes;
}

std::vector<ScoreNote> Roll(std::vector<ScoreNote> tune, std::vector<Chord> const& chords) {
    constexpr int kLowest = 62;
    std::set<int> busy;
    for (ScoreNote& note : tune) {
        note.beats = 0.5;
        note.strength = 0.95;
        // Half beats are numbered: a note on beat 1.5 takes number 3.
        busy.insert(static_cast<int>(std::lround(note.beat * 2)));
    }
    for (int i = 0; i < static_cast<int>(2 * End(chords)); ++i) {
        if (busy.contains(i)) continue;
        Chord const& chord = ChordAt(chords, i / 2.0);
        int const step = chord.steps[std::array<std::size_t, 3>{0, 2, 1}[static_cast<std::size_t>(i % 3)]];
        // Fillers go behind the tune, so the result isn't in order of beats. Words are given to
        // notes by their place in the list and so reach the tune first.
        tune.push_back({i / 2.0, 0.5, Above(kLowest, chord.root + step), 0.5, std::nullopt, {}});
    }
    return tune;
}

}  // namespace content::sound
