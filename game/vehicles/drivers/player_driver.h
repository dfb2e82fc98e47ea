// The person at the keyboard.
#pragma once

#include <list>
#include <string>

#include "game/input/input_map.h"
#include "game/vehicles/drivers/driver.h"
#include "game/world/course/course.h"

namespace tarmavox {

class CPlayerDriver : public IDriver {
public:
    CPlayerDriver();
    ~CPlayerDriver() override;

    DriverKind Kind() const override { return DriverKind::kPlayer; }
    void Start() override;
    void Drive() override;
    void OnVehicleDestroyed() override;
    void SetVehicle(IVehicle* vehicle) override;
    char const* GetName() override;
    int GetAuxValue() const override { return auxValue_; }
    void SetAuxValue(int value) override { auxValue_ = value; }
    void ForgetLastTile() override { lastTile_ = {-1, -1}; }
    bool PickTarget(Tile& target) override;

    void AddPackage(CoursePickup const& package) override;
    bool HasFullLoad() const override;
    int GetPackageCount() const override { return static_cast<int>(packages_.size()); }
    std::list<CoursePickup> const& Packages() const { return packages_; }
    // Without a word: the drive is over.
    void ClearPackages() { packages_.clear(); }

    // The other players hear of the next step even when nothing changes.
    void SendStateSoon() { sendSoon_ = true; }

private:
    void ReadControls();
    double ReadPedals(double throttle);
    double ReadJoystickThrottle(double throttle);
    int ReadWheel(int steering);
    int ReadJoystickSteering(int steering);
    void ReadWeaponButtons();
    void Fire(bool held, bool& wasHeld);
    void StraightenHeading();

    // --- player_packages.cpp ---
    void DropExcessPackages();
    void LookForPackages(Tile tile);
    void DeliverPackagesAt(Tile tile);
    void CarryPackages();

    std::string name_;
    int auxValue_ = 0;
    bool sendSoon_ = false;
    enum class Pedal { kNone, kAccelerator, kBrake } pedal_ = Pedal::kBrake;  // of the last step
    bool linkHeld_ = false, nextHeld_ = false;
    bool keyFires_ = false, joystickFires_ = false;
    int stepsAsWreck_ = 0;
    Tile lastTile_{-1, -1};
    std::list<CoursePickup> packages_;  // in the order in which they were picked up
};

// The keys and joysticks that the player drives with.
void SetPlayerControls(InputMap const& controls);

// The local player's; null before there is one.
CPlayerDriver* PlayerDriver();
IVehicle* PlayerVehicle();
void SendPlayerStateSoon();

}  // namespace tarmavox
