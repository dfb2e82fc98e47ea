// How loud the game is, and what the car radio plays.
#pragma once

#include "game/screens/options/option_window.h"
#include "game/sound/radio_settings.h"

namespace tarmavox {

class CheckBoxWindow;
class SliderWindow;

class SoundSettingsWindow : public OptionWindow {
public:
    static constexpr int kId = 2006;

    SoundSettingsWindow();
    void Initialize() override;

    void SetVolume(int volume);
    void SetSettings(RadioSettings const& settings, int stationCount);
    // A volume whose slider hasn't been moved is given back as it came: sliders are coarser.
    int GetVolume() const;
    RadioSettings GetSettings() const;

private:
    int volume_ = 0;
    RadioSettings radio_;
    SliderWindow *volumeSlider_ = nullptr, *radioSlider_ = nullptr, *station_ = nullptr;
    CheckBoxWindow *announcements_ = nullptr, *commercials_ = nullptr, *quiet_ = nullptr;
};

}  // namespace tarmavox
