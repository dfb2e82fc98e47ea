/*
 * Shows the game's volume and the radio's settings on sliders and check boxes and reads them back.
 * The controls hold the player's choice, so their messages need no handling here and the getters
 * ask them directly. volume_ and radio_ keep what was passed in, which lets the getters tell a
 * slider left alone from a moved one. Initialize must come before the setters and getters, because
 * they use the controls it creates.
 */
#include "game/screens/options/sound_settings_window.h"

#include <algorithm>

#include "game/display/widgets/slider.h"
#include "game/screens/screen_buttons.h"
#include "game/sound/volume_scale.h"
#include "texts/game/options.h"

namespace tarmavox {

namespace {

enum Id { kAnnouncements = 3, kCommercials, kQuiet, kVolume, kStation = 10, kRadioVolume };

constexpr int kRadioOffBelow = 600;  // on its slider

void SetRange(SliderWindow& slider) {
    slider.SetMinimum(kLowestVolumePosition);
    slider.SetMaximum(kFullVolume);
    slider.SetValue(kLowestVolumePosition);
}

// Stays within the limits of SetRange, so that it can be compared with a slider's position even
// for a volume beyond them.
int PositionOf(int volume) {
    return std::clamp(VolumeToSliderPosition(volume), kLowestVolumePosition, kFullVolume);
}

void Mark(CheckBoxWindow& box, bool on) {
    box.SetState(on ? kOn : kOff);
}

}  // namespace

SoundSettingsWindow::SoundSettingsWindow() : OptionWindow("sound.bmp", kId) {}

void SoundSettingsWindow::Initialize() {
    AddLabels({{text::kGameVolume, {123, 332, 253, 349}, 14, TextAlign::Center},
               {text::kCommercials, {96, 251, 180, 329}, 14, TextAlign::Center},
               {text::kDj, {162, 251, 240, 329}, 14, TextAlign::Center},
               {text::kAutoQuiet, {188, 251, 286, 329}, 14, TextAlign::Right},
               {text::kRadioVolume, {314, 250, 359, 328}, 14, TextAlign::Center}});
    commercials_ = &Add<SoundCheckBoxWindow>(Point{111, 218}, kCommercials);
    announcements_ = &Add<SoundCheckBoxWindow>(Point{183, 218}, kAnnouncements);
    quiet_ = &Add<SoundCheckBoxWindow>(Point{246, 218}, kQuiet);
    volumeSlider_ = &Add<SliderWindow>(Rect{102, 297, 272, 326}, kVolume, SlideAxis::Horizontal,
                                       SliderLook{.track = "volumeh.bmp"});
    radioSlider_ = &Add<SliderWindow>(Rect{326, 71, 355, 243}, kRadioVolume, SlideAxis::Vertical,
                                      SliderLook{.track = "volumev.bmp"});
    SetRange(*volumeSlider_);
    SetRange(*radioSlider_);
    station_ = &Add<SliderWindow>(Rect{360, 72, 405, 267}, kStation, SlideAxis::Vertical,
                                  SliderLook{.thumb = "station.bmp", .track = "radiotv.bmp"});
    AddKeyButton(*this, {305, 293}, kOk, text::kSoundOk);
    AddKeyButton(*this, {305, 324}, kCancel, text::kSoundCancel);
    TakeInput();
}

void SoundSettingsWindow::SetVolume(int volume) {
    volume_ = volume;
    volumeSlider_->SetValue(PositionOf(volume));
}

int SoundSettingsWindow::GetVolume() const {
    int const position = volumeSlider_->GetValue();
    // If the slider still stands where SetVolume put it, the exact volume goes back. Converting
    // the position could give a nearby value and change a setting nobody touched.
    return position == PositionOf(volume_) ? volume_ : SliderPositionToVolume(position);
}

void SoundSettingsWindow::SetSettings(RadioSettings const& settings, int stationCount) {
    radio_ = settings;
    radioSlider_->SetValue(settings.switchedOn ? PositionOf(settings.volume) : kLowestVolumePosition);
    // Stations count from 0: five give a maximum of 4, and none gives 0 rather than -1.
    station_->SetMaximum(std::max(stationCount - 1, 0));
    station_->SetValue(settings.station);
    Mark(*announcements_, settings.announcements);
    Mark(*commercials_, settings.commercials);
    Mark(*quiet_, settings.quietForCalls);
}

RadioSettings SoundSettingsWindow::GetSettings() const {
    RadioSettings settings;
    int const position = radioSlider_->GetValue();
    // A radio that was on and whose slider stands where it was put stays on with its exact volume,
    // even below kRadioOffBelow. Moved to 599, the slider switches it off and gives it the volume
    // of the lowest position.
    bool const untouched = radio_.switchedOn && position == PositionOf(radio_.volume);
    settings.switchedOn = untouched || position >= kRadioOffBelow;
    settings.volume = untouched
                          ? radio_.volume
                          : SliderPositionToVolume(settings.switchedOn ? position : kLowestVolumePosition);
    settings.station = station_->GetValue();
    settings.announcements = announcements_->GetState() == kOn;
    settings.commercials = commercials_->GetState() == kOn;
    settings.quietForCalls = quiet_->GetState() == kOn;
    // No control shows this setting, so it is true whatever SetSettings was given.
    settings.englishFallback = true;
    return settings;
}

}  // namespace tarmavox
