/*
 * Lists the sound files to be made, each with its path, a function that makes its bytes and, for
 * those with sound in them, a fingerprint. SoundMakers goes through music, talk, aliens, stations,
 * effects and engines and hands each to Files. Scores and talk are read at once, as their text
 * goes into the fingerprints; the sounds themselves are made only when a maker's function is
 * called.
 */
#include "content/sound/sound_files.h"

#include <stdexcept>

#include "content/recipes.h"
#include "content/sound/aliens.h"
#include "content/sound/band.h"
#include "content/sound/effects.h"
#include "content/sound/engines.h"
#include "content/sound/talk.h"
#include "content/source.h"
#include "game/base/letters.h"

namespace content::sound {
namespace {

// KMIX plays what the other stations have, and nothing of its own: its piece is heard in the garage. The
// credits ask for the jazz station's j2.wav by name.
struct Piece {
    // The score goes by its name without folder and ending; the file is a path below "sound/".
    char const *score, *file;
    PieceEnd end = PieceEnd::RingsOut;
};
constexpr Piece kPieces[] = {
    {"menu-five-bars", "menu1 tovy.wav", PieceEnd::Loops},
    {"kmix-make-up-your-mind", "garage.wav"},
    {"kyal-spare-wheel", "radio/stations/bluegrass/music/spare-wheel.wav"},
    {"kyal-through-the-ford", "radio/stations/bluegrass/music/through-the-ford.wav"},
    {"kyal-doris-takes-the-wheel", "radio/stations/bluegrass/music/doris-takes-the-wheel.wav"},
    {"kyal-level-crossing", "radio/stations/bluegrass/music/level-crossing.wav"},
    {"kjaz-right-of-way", "radio/stations/jazz/music/j2.wav"},
    {"kjaz-meter-running", "radio/stations/jazz/music/meter-running.wav"},
    {"kjaz-wipers-on-slow", "radio/stations/jazz/music/wipers-on-slow.wav"},
    {"kjaz-night-bus", "radio/stations/jazz/music/night-bus.wav"},
    {"ktec-biscuit-tin", "radio/stations/techno/music/biscuit-tin.wav"},
    {"ktec-drop-one", "radio/stations/techno/music/drop-one.wav"},
    {"ktec-gas-mark-five", "radio/stations/techno/music/gas-mark-five.wav"},
    {"ktec-cat-on-the-keys", "radio/stations/techno/music/cat-on-the-keys.wav"},
    {"kroc-late-braking", "radio/stations/rock/music/late-braking.wav"},
    {"kroc-no-reverse", "radio/stations/rock/music/no-reverse.wav"},
    {"kroc-blown-fuse", "radio/stations/rock/music/blown-fuse.wav"},
    {"kroc-speed-camera", "radio/stations/rock/music/speed-camera.wav"},
};

struct Station {
    char const *callSign, *folder;
};
constexpr Station kStations[] = {
    {"KMIX", "tarmavox"}, {"KYAL", "bluegrass"}, {"KJAZ", "jazz"}, {"KTEC", "techno"}, {"KROC", "rock"},
};

// Throws for an unknown call sign, so a wrong station in the talk shows while the list is built.
std::string StationFolder(std::string_view callSign) {
    for (Station const& station : kStations)
        if (callSign == station.callSign) return std::string("radio/stations/") + station.folder;
    throw std::runtime_error("no station " + std::string(callSign));
}

// Calls and commercials lie in folders that the stations share, so the station is looked up only
// for the rest: KJAZ gives "radio/stations/jazz/dj/".
std::string FolderOf(TalkItem const& item) {
    if (item.kind == "calls") return "";
    if (item.kind == "commercl") return "radio/commercl/";
    return StationFolder(item.station) + "/dj/";
}

std::string ReadScore(std::string const& name) {
    return ReadSource("sound/scores/" + name + ".txt");
}

// A sound is made again when its own text or the code has changed.
class Files {
public:
    void Add(std::string const& file, std::string const& text, std::function<Wave()> make, int rate = kRate) {
        // The function keeps copies of `make` and `rate`, since it runs after Add has returned.
        // With an empty text the fingerprint rests on the code alone.
        makers_.push_back(
            {"sound/" + file, [=] { return WaveFileBytes(make(), rate); }, Fingerprint(code_ + text)});
    }
    void AddEmpty(std::string const& file) {
        // No fingerprint is handed over here, as there is neither text nor sound behind an empty
        // file.
        makers_.push_back({"sound/" + file, [] { return tarmavox::Bytes(); }});
    }
    // Moves the list out, so it is to be called once, after the last Add.
    std::vector<Maker> Take() { return std::move(makers_); }

private:
    std::string code_ = CodeFingerprint("sound");
    std::vector<Maker> makers_;
};

}  // namespace

// The longest first, so that no core waits for another at the end.
std::vector<Maker> SoundMakers() {
    Files files;
    for (Piece const& piece : kPieces) {
        std::string const score = ReadScore(piece.score);
        files.Add(piece.file, score, [=] { return PlayScore(score, piece.end); });
    }
    for (TalkItem const& item : ReadTalk()) {
        bool const sells = item.kind == "commercl";
        // A commercial has the text of its music in the fingerprint too, so it is made again when
        // only the music changes.
        files.Add(FolderOf(item) + "English/" + item.name + ".wav",
                  item.Text() + (sells ? BedScore(item.station) : ""), [=] { return OnAir(item); });
    }
    for (int clip = 1; clip <= kAlienClips; ++clip)
        files.Add(AlienClipName(clip), "", [=] { return AlienSpeech(clip); });
    for (Station const& station : kStations) {
        std::string const folder = StationFolder(station.callSign),
                          jingle = "jingle-" + tarmavox::ToLower(station.callSign);
        files.AddEmpty(folder + "/" + station.callSign + ".id");
        // Two jingles for each station: for KJAZ, "jingle-kjaz" becomes sign.wav and
        // "jingle-kjaz-again" becomes sign-again.wav.
        for (std::string const which : {"", "-again"}) {
            std::string const score = ReadScore(jingle + which);
            files.Add(folder + "/jingle/English/sign" + which + ".wav", score,
                      [=] { return PlayScore(score); });
        }
    }
    // The function holds a reference to the effect, not a copy, so the list must live as long as
    // the makers. The same goes for the engines below.
    for (Effect const& effect : AllEffects())
        files.Add(effect.file, "", [&effect] { return Render(effect); });
    for (Engine const& engine : Engines()) {
        std::string const folder = "engines/";
        files.Add(folder + engine.startFile, "", [&engine] { return EngineStart(engine); });
        // Only the loop is written at kIdleRate; start and stop keep the usual rate.
        files.Add(
            folder + engine.loopFile, "", [&engine] { return EngineLoop(engine); }, kIdleRate);
        files.Add(folder + engine.stopFile, "", [&engine] { return EngineStop(engine); });
    }
    return files.Take();
}

}  // namespace content::sound
