// The lines of a score: tunes, patterns over chords, and what players make up themselves.
#pragma once

#include "content/sound/score.h"

namespace content::sound {

std::vector<std::string> SplitAt(std::string_view text, char separator);
std::vector<std::string> Words(std::string_view text);

// c4 is middle C, 60. Throws for what is no note.
int PitchOfName(std::string_view name);
bool HoldsNoteNames(std::string_view text);

std::vector<ScoreNote> ReadTune(std::string_view text, int shift);
std::vector<ScoreNote> ReadPattern(std::string_view text, std::vector<Chord> const& chords,
                                   std::string_view reach);

// A jazz bass: a root on each chord, steps between, and a half tone before the next root.
std::vector<ScoreNote> Walk(std::vector<Chord> const& chords, int lowest);
// The banjo's way with a tune: whatever the tune leaves free, chord notes above it fill.
std::vector<ScoreNote> Roll(std::vector<ScoreNote> tune, std::vector<Chord> const& chords);

}  // namespace content::sound
