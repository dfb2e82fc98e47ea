/*
 * Mixes the sound of the opening film on one track, placing everything relative to the cuts it is
 * given. The five refrains are made at the same time on threads of their own, then laid under the
 * flights, the reports and the wall of screens. Scenes are found by their number, so the numbers
 * here must follow the order in which the film adds its scenes.
 */
#include "content/movies/intro_sound.h"

#include <array>
#include <cmath>
#include <future>

#include "content/movies/broadcast.h"
#include "content/movies/soundtrack.h"
#include "content/sound/alarm.h"
#include "content/sound/debris.h"
#include "content/sound/drums.h"
#include "content/sound/instruments.h"

namespace content {
namespace {

// Seconds count from the beginning of a station's report.
struct Talk {
    double second;
    char const *host, *words;
};
struct Cue {
    double second;
    char const* file;
    double level;
};
struct ReportSound {
    std::vector<Talk> talk;
    std::vector<Cue> cues;
};
// Built once, on the first call. The entries stand in the same order as the stations, since both
// are looked up with one index.
std::array<ReportSound, 5> const& Reports() {
    static std::array<ReportSound, 5> const reports{{
        {{{.1, "clive", "There is a cow in the road!"}, {2.2, "bev", "It was there first."}},
         {{.5, "explode.wav", -20},
          {1.25, "explode.wav", -20},
          {1.7, "hdturn.wav", -20},
          {2, "explode.wav", -20},
          {2.6, "cowhit.wav", -18},
          {2.75, "explode.wav", -20},
          {3.5, "explode.wav", -20}}},
        {{{.9, "walt", "Every parcel has left the van."}},
         {{.2, "carhop.wav", -22}, {1.7, "carhop.wav", -22}, {3.1, "carhop.wav", -22}}},
        {{{1.6, "vera", "After you, madam."}},
         {{.9, "hdbrake.wav", -24}, {2.4, "cowhit.wav", -24}, {3.9, "rckexpl.wav", -18}}},
        {{{.8, "gran", "I have a cake in the oven, officer."}},
         {{0, "psiren.wav", -23},
          {.6, "crash_1.wav", -22},
          {1.7, "crash_2.wav", -22},
          {2, "psiren.wav", -23},
          {3.1, "crash_1.wav", -22}}},
        {{{.1, "rex", "Nearly all of them took the corner!"}},
         {{.3, "carpeel.wav", -20},
          {1, "hdturn.wav", -20},
          {2.75, "crash_5.wav", -15},
          {2.85, "rckexpl.wav", -14}}},
    }};
    return reports;
}

// Each letter of the title lands on a note.
void AddTitle(Soundtrack& track, double start) {
    constexpr int kNotes[]{60, 62, 67, 64, 69, 72, 74, 79};
    // The eight notes sound from .84 to .84 + 7 * .2 = 2.24 seconds, so the last is struck before
    // the first line at 2.9.
    double second = start + .84;
    for (int const note : kNotes) {
        track.Effect(second, sound::Clang(sound::PitchOf(note), .5, "letter" + std::to_string(note)), -22);
        track.Effect(second, sound::Vibraphone(sound::Note(note, 1.2), 1), -19);
        second += .2;
    }
    track.Line(start + 2.9, "clive", "Tarmavox! Stay tuned!");
    track.Line(start + 4.4, "bev", "If you must.");
}

}  // namespace

sound::Wave IntroSound(std::vector<double> const& cuts) {
    std::array<std::future<sound::Wave>, 5> playing;
    for (std::size_t station = 0; station < 5; ++station)
        playing[station] = std::async(std::launch::async, Refrain, Stations()[station].score);
    std::array<sound::Wave, 5> pieces;
    // Waits for each refrain in turn. Whichever finishes first, the pieces end up in the order of
    // the stations, and an exception from a thread comes out here.
    for (std::size_t station = 0; station < 5; ++station) pieces[station] = playing[station].get();

    Soundtrack track;
    // The noise fills its scene exactly. It reads the next cut too, so the scene must not be the
    // final entry.
    auto const zap = [&](std::size_t scene) {
        track.Effect(cuts[scene], sound::Noise(sound::Length(cuts[scene + 1] - cuts[scene]), "zap"), -24);
    };
    track.Effect(.1, sound::Skin(90, 40, .1, .1, .5), -20);
    track.Effect(.5, sound::Pip(1000, .8), -30);
    zap(1);

    // Positions in `cuts`. Five stations of three scenes take 5 to 19, the cut before the wall is
    // 20, and so the wall is 21 and the title 22. A scene added or removed in the film shifts
    // them.
    enum : std::size_t { kFlights = 2, kStreet = 4, kFirstStation = 5, kWall = 21, kTitle = 22 };
    double const flights = cuts[kFlights], street = cuts[kStreet];
    // One piece runs on through both flights and the street. The last argument is how far into it
    // the talking part begins.
    track.Music(flights, cuts[kFirstStation] - flights, pieces[0], street - flights);
    track.Effect(flights + .6, "splash.wav", -20);
    track.Effect(cuts[kFlights + 1] + .8, "explode.wav", -22);
    track.Line(street + .3, "clive", "It is noon, and nothing is unusual.");
    track.Effect(street + 2.2, "explode.wav", -26);
    track.Effect(street + 3.4, "bldexpl.wav", -22);
    for (std::size_t station = 0; station < 5; ++station) {
        // A cut, the title card, the report.
        std::size_t const scene = kFirstStation + 3 * station;
        zap(scene);
        double const card = cuts[scene + 1], report = cuts[scene + 2];
        track.Music(card, cuts[scene + 3] - card, pieces[station], report - card);
        for (Talk const& talk : Reports()[station].talk)
            track.Line(report + talk.second, talk.host, talk.words);
        for (Cue const& cue : Reports()[station].cues) track.Effect(report + cue.second, cue.file, cue.level);
    }
    zap(kWall - 1);
    // All five play at once, each turned down to .6. The 9 lies beyond the end of the wall, where
    // nobody talks.
    for (sound::Wave const& piece : pieces)
        track.Music(cuts[kWall], cuts[kTitle] - cuts[kWall], piece * .6, 9);
    AddTitle(track, cuts[kTitle]);
    return track.Finish(cuts.back());
}

}  // namespace content
