/*
 * Paints the radio's two markers and a strip of the compass card, and turns clicks into radio
 * settings. The radio itself holds the state: DrawMarkers reads it afresh each time, so changes
 * made elsewhere show up within four steps.
 */
#include "game/dashboard/helicopter/radio_compass_window.h"

#include "game/sound/radio.h"
#include "game/sound/volume_scale.h"
#include "game/vehicles/drivers/player_driver.h"
#include "game/vehicles/vehicle.h"

namespace tarmavox {
namespace {

constexpr Rect kTuner{20, 15, 86, 38}, kVolume{98, 19, 110, 39}, kCompass{400, 12, 440, 28};
// Six more rows above and below make the ends of the scale easy to hit.
constexpr Rect kVolumeGrip{kVolume.left, kVolume.top - 6, kVolume.right, kVolume.bottom + 6};
constexpr int kOffFromRow = 34;
constexpr std::uint8_t kMarker = 100;
constexpr int kTenthsInTurn = 3600, kTenthsInColumn = 30;

}  // namespace

RadioCompassWindow::RadioCompassWindow(Point at, Radio& radio)
    : InstrumentWindow("dash4.bmp", at), radio_(radio) {}

void RadioCompassWindow::Read(unsigned step) {
    if (step % 4 == 0) DrawMarkers();
    if (step % 2 != 0) return;
    int const heading = PlayerVehicle() ? PlayerVehicle()->heading % kTenthsInTurn : 0;
    // Adding a turn brings negative headings into range: -900 becomes 2700, which is column 90.
    // The result lies from 0 to 119.
    int const column = (heading + kTenthsInTurn) % kTenthsInTurn / kTenthsInColumn;
    card_.Blt(image_, {kCompass.left, kCompass.top},
              Rect::Sized(column, 0, kCompass.Width(), kCompass.Height()));
}

void RadioCompassWindow::DrawMarkers() {
    RadioSettings const& settings = radio_.Settings();
    Wipe({kTuner.left, kVolumeGrip.top, kVolumeGrip.right, kVolumeGrip.bottom});
    // Station 3 of 11 is 3 * 66 / 11 = 18 pixels along, at x 38; a click there gives 11 * 18 / 66
    // = 3 again.
    int const x = kTuner.left + GaugeLevel(settings.station, radio_.GetStationCount(), kTuner.Width());
    image_.FillRect(Rect::Sized(x, 18, 2, 5), kMarker);
    int const position = settings.switchedOn ? VolumeToSliderPosition(settings.volume) : 0;
    int const y = kVolume.bottom - GaugeLevel(position, kFullVolume, kVolume.Height());
    image_.FillRect(Rect::Sized(100, y, 2, 2), kMarker);
}

void RadioCompassWindow::SlideVolumeTo(int y) {
    RadioSettings settings = radio_.Settings();
    // From row 34 down the radio is off and its volume 0. Row 29 is 10 of 20 rows up, so half of
    // the full slider; rows above the scale count as full.
    settings.switchedOn = y < kOffFromRow;
    int const position = GaugeLevel(kVolume.bottom - y, kVolume.Height(), kFullVolume);
    settings.volume = settings.switchedOn ? SliderPositionToVolume(position) : 0;
    radio_.SetSettings(settings);
    radio_.TurnOn(settings.switchedOn);
}

bool RadioCompassWindow::OnMouseDown(Point at, MouseButton) {
    if (kTuner.Contains(at))
        radio_.SelectStation(radio_.GetStationCount() * (at.x - kTuner.left) / kTuner.Width());
    if (kVolumeGrip.Contains(at)) SlideVolumeTo(at.y);
    // Painting at once spares the click a wait for the next fourth step.
    DrawMarkers();
    return true;
}

}  // namespace tarmavox
