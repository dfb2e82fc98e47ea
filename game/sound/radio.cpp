/*
 * Runs the stations found on disk through a single streamed sound. Update asks the chosen station
 * what comes next, telling it whether something still plays, and starts the file it gets. Stations
 * have to be built before settings are loaded, because choosing one needs the list. Turning on,
 * fading, ducking and changing stations all act on that same sound, so their order matters.
 */
#include "game/sound/radio.h"

#include <algorithm>
#include <array>
#include <utility>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/base/letters.h"
#include "game/formats/preferences.h"
#include "platform/text.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kSettingsId = "REIO"_tag;

// The station that plays what all others play. It is the first that a new player hears.
constexpr std::string_view kMixStation = "KMIX";

// Below this the volume counts as none: nothing is ducked, and a radio isn't switched on by its settings.
constexpr int kHardlyHeard = 100;
constexpr int kDuckedBy = 1000;
constexpr int kFadeMs = 2000;

}  // namespace

void Radio::Initialize() {
    BuildStations();
    LoadSettings();
}

// A station is a folder with a file whose name is the call sign: "KJAZ.id".
void Radio::BuildStations() {
    stations_.clear();
    for (FoundFile const& folder : ListFolders(DirRadio, "stations/*")) {
        auto const signs = ListFiles(DirRadio, "stations/" + folder.name + "/*.id*");
        if (signs.empty()) continue;
        std::string const& sign = signs.front().name;
        // Cuts the ending off: "KJAZ.id" becomes "KJAZ". If a folder has several such files, the
        // first counts.
        stations_.emplace_back(folder.name, sign.substr(0, sign.rfind('.')));
    }
    if (settings_.station >= GetStationCount()) settings_.station = 0;
}

void Radio::LoadSettings() {
    std::array<std::int32_t, 7> words{};
    auto const saved = Preferences().GetItemData(kSettingsId);
    if (!saved) {
        SelectStationByName(kMixStation);
        return;
    }
    // Settings of another size don't fit these seven words, so the present ones stay.
    if (saved->size() != sizeof words) return;
    Preferences().GetWords(kSettingsId, words);
    // A saved volume of 50 leaves the radio off even if it was saved as on.
    bool const switchedOn = words[1] == 1 && words[0] >= kHardlyHeard;
    SetSettings({words[0], switchedOn, words[2], words[3] != 0, words[4] != 0, words[5] != 0, words[6] != 0});
}

void Radio::SaveSettings() const {
    RadioSettings const& s = settings_;
    Preferences().SetWords(kSettingsId,
                           std::array<std::int32_t, 7>{s.volume, s.switchedOn, s.station, s.announcements,
                                                       s.commercials, s.quietForCalls, s.englishFallback});
}

void Radio::Shutdown() {
    SaveSettings();
    sound_.Unload();
}

void Radio::SetSettings(RadioSettings const& settings) {
    int const station = settings_.station;
    settings_ = settings;
    // The old station stays for now, because SelectStation does nothing when the number is already
    // the current one. It then makes the change itself, with its checks.
    settings_.station = station;
    SetVolume(settings.volume);
    SelectStation(settings.station);
}

void Radio::TurnOn(bool on) {
    // A radio that is dying away is already off, so this has to come before the comparison with
    // on_.
    fade_.Finish(sound_);
    // The radio never goes on without stations, and Update relies on that when it calls Station().
    if (on == on_ || stations_.empty()) return;
    on_ = on;
    if (!on) return sound_.Stop();
    StartStation();
    Update();
    // A fade may have left the sound far below the chosen volume.
    sound_.SetVolume(settings_.volume);
}

RadioSettings Radio::Programme() const {
    // Works on a copy, so that held commercials don't get into the saved settings.
    RadioSettings programme = settings_;
    programme.commercials = settings_.commercials && !commercialsHeld_;
    return programme;
}

void Radio::StartStation() {
    bool const mixes = Station().GetName() == kMixStation;
    Station().Start(Programme(), mixes ? RadioStation::Music::kMixed : RadioStation::Music::kOwn);
}

void Radio::Update() {
    // Comes before the check of on_, because FadeDown switches the radio off while the sound still
    // has to die away.
    fade_.Update(sound_);
    if (!on_) return;
    auto const next = Station().Next(Programme(), sound_.IsPlaying());
    if (!next) return;
    DebugPrintf("On the radio: %s", platform::FromUtf8(next->c_str()).c_str());
    sound_.Stop();
    sound_.SetSource(*next, LoadMode::kStreamed);
    // If the file can't be opened, it stays silent. The station takes that for the end of an item
    // and goes on after its pause.
    sound_.Play(PlayFlags::kRestart);
    SetVolume(settings_.volume);
}

void Radio::SetVolume(int volume) {
    settings_.volume = std::clamp(volume, 0, kFullVolume);
    // While ducked, the new volume is only noted; the last Duck(false) applies it.
    if (duckDepth_ == 0) sound_.SetVolume(settings_.volume);
}

void Radio::Duck(bool on) {
    int const before = duckDepth_;
    duckDepth_ = std::max(duckDepth_ + (on ? 1 : -1), 0);
    // Only the first call on and the last call off change the sound. At volume 10000, two calls
    // with true give 9000 once, and the second call with false brings back 10000. A surplus false
    // is held at depth 0.
    if ((before == 0) == (duckDepth_ == 0) || settings_.volume <= kHardlyHeard) return;
    sound_.SetVolume(on ? std::max(settings_.volume - kDuckedBy, 0) : settings_.volume);
}

void Radio::FadeDown() {
    // A second call finds the radio off and doesn't start the fade again.
    if (std::exchange(on_, false)) fade_.Start(sound_, kFadeMs);
}

bool Radio::SelectStation(int station) {
    if (stations_.empty()) return false;
    station = std::clamp(station, 0, GetStationCount() - 1);
    // Choosing the current station again doesn't interrupt what it plays.
    if (station == settings_.station) return true;
    settings_.station = station;
    sound_.Stop();
    if (on_) StartStation();
    return true;
}

bool Radio::SelectStationByName(std::string_view name) {
    auto const found = std::ranges::find_if(stations_, [&](RadioStation const& station) {
        // Only the common length is compared, so "km" finds "KMIX", and an empty name finds the
        // first station.
        std::size_t const length = std::min(name.size(), station.GetName().size());
        return ToLower(name.substr(0, length)) == ToLower(station.GetName().substr(0, length));
    });
    return found != stations_.end() && SelectStation(static_cast<int>(found - stations_.begin()));
}

bool Radio::SelectStationByGenre(int genre) {
    // Stations whose folder isn't among the known genres have genre -1, so -1 would find the first
    // of them.
    auto const found = std::ranges::find(stations_, genre, &RadioStation::GetGenre);
    return found != stations_.end() && SelectStation(static_cast<int>(found - stations_.begin()));
}

bool Radio::HasGenre(int genre) const {
    return std::ranges::find(stations_, genre, &RadioStation::GetGenre) != stations_.end();
}

Radio& GameRadio() {
    static Radio radio;
    return radio;
}

}  // namespace tarmavox
