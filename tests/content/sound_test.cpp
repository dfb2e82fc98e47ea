/*
 * Judges sounds by numbers instead of by ear. File names are compared with the lists the game
 * plays from, rendered waves are measured for loudness and for the bend where a loop closes, a
 * score is turned into text and compared note by note, and speech must repeat exactly. The tests
 * share no state of their own; each renders what it needs.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <set>

#include "content/sound/effects.h"
#include "content/sound/engines.h"
#include "content/sound/levels.h"
#include "content/sound/score.h"
#include "content/sound/sound_files.h"
#include "content/sound/speaker.h"
#include "game/sound/effect_files.h"
#include "game/vehicles/parts/car_tables.h"

namespace content::sound {
namespace {

// How sharply a loop bends where its end meets its start, beside its own sharpest bends.
double Seam(Wave const& loop) {
    // A bend is the second difference of three samples in a row, counted around the end. In a loop
    // of 10000 samples, the bends at 9998 and 9999 are the two that cross the seam.
    std::vector<float> bends;
    std::size_t const size = loop.size();
    for (std::size_t i = 0; i < size; ++i)
        bends.push_back(std::abs(loop[i] - 2 * loop[(i + 1) % size] + loop[(i + 2) % size]));
    // Has to be read before the sort, which loses the places.
    float const seam = std::max(bends[size - 1], bends[size - 2]);
    std::ranges::sort(bends);
    // Compares with the bend that 99.9 percent don't exceed, entry 9990 of 10000, so a few clicks
    // inside the loop can't excuse a bad seam. Below 1 the seam is smoother than that. A silent
    // loop gives 0 / 0, which fails any comparison with 1.
    return seam / bends[size * 999 / 1000];
}

TEST(SoundContentTest, EverySoundThatTheGamePlaysIsMade) {
    std::set<std::string> made;
    // insert reports false for a name already there, so two makers can't claim one file.
    for (Maker const& maker : SoundMakers())
        EXPECT_TRUE(made.insert(maker.file).second) << maker.file << " twice";
    for (std::string_view const file : tarmavox::kEffectFiles)
        EXPECT_TRUE(file.empty() || made.contains("sound/" + std::string(file))) << file;
    for (tarmavox::BodyType const& body : tarmavox::BodyTypes())
        for (std::string file : {body.startSound, body.stopSound, body.runningSound}) {
            // The names in the table may have capitals, but the set tells them apart. The loop's
            // copy is changed and not the table, and unsigned char keeps tolower from getting a
            // negative value.
            std::ranges::transform(file, file.begin(), [](unsigned char c) { return std::tolower(c); });
            EXPECT_TRUE(made.contains("sound/engines/" + file)) << file;
        }
}

TEST(SoundContentTest, SoundsHaveTheirLoudnessAndLoopsNoSeam) {
    constexpr double kTakenByPeaks = 1.5, kHighestPeak = -2;
    for (Effect const& effect : AllEffects()) {
        Wave const sound = Render(effect);
        EXPECT_NEAR(Loudest(sound), effect.level, kTakenByPeaks) << effect.file;
        EXPECT_LE(Decibels(sound.Peak()), kHighestPeak) << effect.file;
        // Sounds that die away aren't repeated, so their end needn't meet their start.
        EXPECT_TRUE(effect.ending == Ending::Dies || Seam(sound) < 1) << effect.file;
    }
    for (Engine const& engine : Engines()) EXPECT_LT(Seam(EngineLoop(engine)), 1) << engine.loopFile;
}

TEST(SoundContentTest, AScoreSaysWhoPlaysWhatWhen) {
    Score const score(R"(tempo 120
band
  fiddle  fiddle       0   +0  tune
  bass    double_bass -2   e1  1...5...
  piano   piano       -2   c4  x-..
  snare   snare       -2   .   ..X.
  choir   sing         0   +0  tune
part A
  chords  G | C Am
  tune    g4! a4,b4 - . | (c5+e5 - /d5 .
  choir-words  One two_three
form
  A    fiddle
  A+2  fiddle bass piano snare choir
)");
    // Part A has two bars of four beats, and the form plays it twice: 2 * 8 = 16.
    EXPECT_EQ(score.Beats(), 16);
    auto const played = [&](std::size_t player) {
        std::string all;
        for (ScoreNote const& note : score.Notes(score.Band()[player])) {
            char text[64];
            // Writes each note as start:length*pitch, with a slash if it slides in and then its
            // word: "6:1*74/" is one beat of d5 from beat 6.
            std::snprintf(text, sizeof text, "%g:%g*%d%s%s ", note.beat, note.beats, note.pitch.value_or(0),
                          note.slideFrom ? "/" : "", note.word.c_str());
            all += text;
        }
        return all;
    };
    // A+2 raises the second pass by two semitones, so the 67 at beat 0 comes back as 69 at beat 8.
    EXPECT_EQ(played(0),
              "0:1*67 1:0.5*69 1.5:1.5*71 4:2*72 4:2*76 6:1*74/ "
              "8:1*69 9:0.5*71 9.5:1.5*73 12:2*74 12:2*78 14:1*76/ ");
    // The bass joins in the second pass. Its eight signs share a bar, half a beat each. The 5 at
    // beat 14 belongs to the chord of that moment, Am raised to B minor, whose fifth is 42.
    EXPECT_EQ(played(1), "8:0.5*33 10:0.5*40 12:0.5*38 14:0.5*42 ");
    EXPECT_EQ(played(2), "8:2*61 8:2*64 8:2*69 12:2*62 12:2*66 12:2*69 ");
    EXPECT_EQ(played(3), "10:1*0 14:1*0 ");
    // The underscore joins two words on one note and is sung as a space.
    EXPECT_EQ(played(4).substr(0, 26), "8:1*69One 9:0.5*71two thre");
}

TEST(SoundContentTest, ALineIsSpokenTheSameWayEachTime) {
    Manner const manner{"en-us+m1", 185, 80, 95, 0.95};
    Wave const first = Speak("That was the light!", manner);
    EXPECT_GT(first.Seconds(), 0.5);
    // Another line in between would reveal any state that the speaker carries over from one call
    // to the next.
    Speak("Something else.", manner);
    EXPECT_EQ(Speak("That was the light!", manner), first);
}

}  // namespace
}  // namespace content::sound
