// The car radio. It plays while the player drives and keeps its settings from one game to the next.
#pragma once

#include <string_view>
#include <vector>

#include "game/sound/digital_sound.h"
#include "game/sound/fade_out.h"
#include "game/sound/radio_station.h"

namespace tarmavox {

class Radio {
public:
    // Finds the stations and takes over the saved settings.
    void Initialize();
    void Shutdown();

    RadioSettings const& Settings() const { return settings_; }
    void SetSettings(RadioSettings const& settings);
    // Hands them to the preferences. Shutdown does so, too.
    void SaveSettings() const;

    // Careers and network games have no commercials. What the player has chosen stays as it is.
    void HoldCommercials(bool held) { commercialsHeld_ = held; }

    void TurnOn(bool on);
    bool IsOn() const { return on_; }
    // To be called often: goes on with the programme.
    void Update();

    void SetVolume(int volume);
    // Makes room for a voice. Calls nest.
    void Duck(bool on);
    // Goes off, dying away for two seconds. Its settings stay.
    void FadeDown();

    // False without any station. Numbers beyond the ends mean the first or last one.
    bool SelectStation(int station);
    // Takes the first station whose name starts alike, in any letter case; the shorter text decides.
    bool SelectStationByName(std::string_view name);
    // See kRadioGenres.
    bool SelectStationByGenre(int genre);
    bool HasGenre(int genre) const;
    int GetStationCount() const { return static_cast<int>(stations_.size()); }

private:
    void BuildStations();
    void LoadSettings();
    void StartStation();
    RadioSettings Programme() const;
    RadioStation& Station() { return stations_[static_cast<std::size_t>(settings_.station)]; }

    std::vector<RadioStation> stations_;  // in the order of their folders' names
    RadioSettings settings_;
    DigitalSound sound_;  // whatever is heard
    bool on_ = false, commercialsHeld_ = false;
    FadeOut fade_;
    int duckDepth_ = 0;
};

// There is one in the game.
Radio& GameRadio();

}  // namespace tarmavox
