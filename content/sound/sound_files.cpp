#include "content/sound/sound_files.h"

#include <stdexcept>

#include "content/sound/band.h"
#include "content/sound/effects.h"
#include "content/sound/engines.h"
#include "content/sound/talk.h"
#include "content/source.h"

namespace content::sound {
namespace {

// KMIX plays what the other stations have, and nothing of its own: its piece is heard in the garage. The credits ask
// for the jazz station's j2.wav by name.
struct Piece {
    char const *score, *file;
    PieceEnd end = PieceEnd::RingsOut;
};
constexpr Piece kPieces[] = {
    {"menu-five-bars", "menu1 tovy.wav", PieceEnd::Loops},
    {"kmix-make-up-your-mind", "garage.wav"},
    {"kyal-spare-wheel", "radio/stations/bluegrass/music/spare-wheel.wav"},
    {"kjaz-right-of-way", "radio/stations/jazz/music/j2.wav"},
    {"ktec-biscuit-tin", "radio/stations/techno/music/biscuit-tin.wav"},
    {"kroc-late-braking", "radio/stations/rock/music/late-braking.wav"},
};

struct Station {
    char const *callSign, *folder, *jingle;
};
constexpr Station kStations[] = {
    {"KMIX", "tarmavox", "jingle-kmix"},
    {"KYAL", "bluegrass", "jingle-kyal"},
    {"KJAZ", "jazz", "jingle-kjaz"},
    {"KTEC", "techno", "jingle-ktec"},
    {"KROC", "rock", "jingle-kroc"},
};

std::string StationFolder(std::string_view callSign) {
    for (Station const& station : kStations)
        if (callSign == station.callSign) return std::string("radio/stations/") + station.folder;
    throw std::runtime_error("no station " + std::string(callSign));
}

Wave PlayPiece(std::string const& score, PieceEnd end) {
    return PlayScore(ReadSource("sound/scores/" + score + ".txt"), end);
}

class Files {
public:
    void Add(std::string const& file, std::function<Wave()> make, int rate = kRate) {
        makers_.push_back({"sound/" + file, [=] { return WaveFileBytes(make(), rate); }});
    }
    void AddEmpty(std::string const& file) {
        makers_.push_back({"sound/" + file, [] { return tarmavox::Bytes(); }});
    }
    std::vector<Maker> Take() { return std::move(makers_); }

private:
    std::vector<Maker> makers_;
};

}  // namespace

// The longest first, so that no core waits for another at the end.
std::vector<Maker> SoundMakers() {
    Files files;
    for (Piece const& piece : kPieces) files.Add(piece.file, [&piece] { return PlayPiece(piece.score, piece.end); });
    for (TalkItem const& item : ReadTalk()) {
        std::string const folder = item.kind == "commercl" ? "radio/commercl" : StationFolder(item.station) + "/dj";
        files.Add(folder + "/English/" + item.name + ".wav", [item] { return OnAir(item); });
    }
    for (Station const& station : kStations) {
        std::string const folder = StationFolder(station.callSign);
        files.AddEmpty(folder + "/" + station.callSign + ".id");
        files.Add(folder + "/jingle/English/sign.wav", [&station] { return PlayPiece(station.jingle, PieceEnd::RingsOut); });
    }
    for (Effect const& effect : AllEffects()) files.Add(effect.file, [&effect] { return Render(effect); });
    for (Engine const& engine : Engines()) {
        files.Add(std::string("engines/") + engine.startFile, [&engine] { return EngineStart(engine); });
        files.Add(std::string("engines/") + engine.loopFile, [&engine] { return EngineLoop(engine); }, kIdleRate);
        files.Add(std::string("engines/") + engine.stopFile, [&engine] { return EngineStop(engine); });
    }
    return files.Take();
}

}  // namespace content::sound
