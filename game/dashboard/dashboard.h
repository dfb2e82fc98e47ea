// The dashboard: everything that lies over the view while the player drives.
//
// The game's other rooms tell it what has happened; it looks the rest up in the player's car. One step of the
// world moves it, and every picture draws it.
#pragma once

#include <memory>

#include "game/dashboard/cockpit/cockpit_picture.h"
#include "game/dashboard/cockpit/damage_picture.h"
#include "game/dashboard/cockpit/dial.h"
#include "game/dashboard/cockpit/digits.h"
#include "game/dashboard/cockpit/rear_mirror.h"
#include "game/dashboard/cockpit/steering_wheel.h"
#include "game/dashboard/cockpit/weapon_strip.h"
#include "game/dashboard/floating/banner.h"
#include "game/dashboard/floating/carried_packages.h"
#include "game/dashboard/radar/dash_map.h"
#include "game/dashboard/radar/radar_target.h"
#include "game/dashboard/writing/frame_rate.h"
#include "game/dashboard/writing/message_lines.h"
#include "game/dashboard/writing/scenario_panel.h"
#include "game/vehicles/upper_floors.h"

namespace tarmavox {

class CLumetraBufferDecorator : public IVehicleDashboard {
public:
    CLumetraBufferDecorator();

    // --- Every step of the world, after the vehicles and the camera have moved ---
    void Step();

    // --- Every picture, while the engine's camera is where the picture is seen from ---
    // Into the 3D view, before it is stretched onto the screen. `share` is the part of a step that has gone
    // by.
    void Draw(Fixed share);
    void DrawHeadsUp(CBackBuffer& screen, CityViewer const& viewer);

    // --- The player's switches ---
    // The cockpit is only seen from inside the car; outside, the style stays.
    enum class DashStyle { kCockpit, kInstruments };
    void SetDashStyle(DashStyle style);
    DashStyle GetDashStyle() const { return InCockpit() ? DashStyle::kCockpit : DashStyle::kInstruments; }
    void ToggleMirror() { mirrorOn_ = !mirrorOn_; }
    void SetMessageLineCount(int count) { messages_.SetCount(count); }
    void ZoomMap(int steps) { map_.Zoom(steps); }
    void SetMapMode(bool relative) { map_.SetRelative(relative); }
    bool GetMapMode() const { return map_.IsRelative(); }
    void TargetNearestDriver() { radar_.SelectNearest(); }
    void TargetNextDriver();
    // With each step, for as long as its key is held.
    void ShowScenarioPanel(bool on) { on ? panel_.Collect() : panel_.Hide(); }

    // --- From the camera and the hour ---
    // Not while the camera glides into the car, nor over a wreck.
    void SetCockpitView(bool on) { shown_ = on; }
    // Day has become night, or the other way round.
    void ReloadDashBitmaps();
    void ShowFrameRate(bool on) { frameRate_.Show(on); }

    // --- From vehicles, the game server and the running scenario ---
    void ShowMessageText(int style, std::string const& text) override;
    void ClearMessageLines() override { messages_.Clear(), banner_.Clear(); }
    void LoadDash(int carClass) override;
    void SetRadarOn(bool on) override { radarOn_ = on; }
    void SetRadarDetectorOn(bool on) override { detectorOn_ = on; }
    void SetSteering(bool on) override { wheel_.SetFullLock(on); }
    void SetFuel(int percent) override { fuelDial_.Set(percent); }
    void SetBattery(int count) override { batteryDial_.Set(count); }
    void SetWeaponIcons(std::vector<std::string> const& files) override { weapons_.SetIcons(files); }
    void SetWeaponAmmo(int weapon, int count) override { weapons_.SetAmmo(weapon, count); }
    void SetSelectedWeapon(int weapon) override { weapons_.Select(weapon); }
    void SetStatusColors(std::span<std::pair<int, int> const> colors) override { damage_.SetColors(colors); }
    IVehicle* GetHudTargetVehicle() const override { return radar_.Get(); }
    void ShowBigCharacter(char character) override { banner_.ShowBigCharacter(character); }
    void PickRandomPackage() override;
    void ShowKillMessage(int killer, int victim) override;
    void SetMapMarker(std::optional<Tile> goal) override { map_.SetGoal(goal); }
    void SetRaceClock(double limitSeconds, double elapsedSeconds) override {
        limitSeconds_ = limitSeconds, elapsedSeconds_ = elapsedSeconds;
    }
    void SetBannerTime() override { messages_.StayLonger(); }

private:
    // Where the instruments are: in the cockpit, or alone along the bottom of the screen.
    struct Places {
        Point map, clock, damage, weapons;
        int weaponCells;
    };
    bool InCockpit() const { return inCar_ && cockpitOn_; }
    void PlaceInstruments();
    void LoadPictures();
    void ReadCar();
    void SetSpeed(int speed);
    void DrawInstruments(CBackBuffer& screen);
    void DrawRaceClock(CBackBuffer& screen);
    void DrawWayOn(CBackBuffer& screen);

    DashLayout const* layout_ = nullptr;
    Places places_{};
    CComposite cockpit_;
    CBackBuffer leftPanel_, rightPanel_;  // of the instruments alone
    SteeringWheel wheel_;
    DashDial speedDial_, revolutionDial_, fuelDial_, batteryDial_;
    int speed_ = 0;
    DashDigits digits_;
    WeaponStrip weapons_;
    DamagePicture damage_;
    DashMap map_;
    RearMirror mirror_;
    RadarTarget radar_;
    MessageLines messages_;
    ScenarioPanel panel_;
    Banner banner_;
    CarriedPackages packages_;
    FrameRate frameRate_;
    OutlinedText clock_, wayOn_;

    bool shown_ = true;
    bool inCar_ = true;      // the camera is; outside there is no cockpit
    bool cockpitOn_ = true;  // the player wants it
    bool mirrorOn_ = true;
    bool radarOn_ = false, detectorOn_ = false;
    double limitSeconds_ = 0, elapsedSeconds_ = 0;
};

// Once the bitmaps can be found; a second call changes nothing.
void CreateDashDecorator();
// Before the models are freed.
void DestroyDashDecorator();
// Null before the one and after the other.
CLumetraBufferDecorator* DashDecorator();

}  // namespace tarmavox
