// How a car looks: body, wheels, shadow and shield, standing together in one cell of the world.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "game/engine/scene.h"
#include "game/vehicles/car/car_skin.h"
#include "game/world/tiles.h"

namespace tarmavox {

class IVehicle;

class CCarModel {
public:
    CCarModel();
    ~CCarModel();
    CCarModel(CCarModel const&) = delete;
    CCarModel& operator=(CCarModel const&) = delete;

    // Takes the shape of a body (418 to 423, 476). False for any other model.
    bool Create(int modelId);
    int ModelId() const { return modelId_; }
    // While it is locked the model keeps its look, whatever the car is rebuilt from.
    void SetLocked(bool locked) { locked_ = locked; }
    // Screens show models that no car owns.
    void SetOwner(IVehicle* owner) { owner_ = owner; }
    // From now on the dashboard is the one of this body.
    void MakePlayerModel();

    // --- Place. The body's position is the car's. ---
    Vector3 const& Position() const { return Body().position; }
    void SetPosition(Vector3 const& position) { Body().position = position; }
    Matrix4 const& Orientation() const { return Body().orientation; }
    void SetOrientation(Matrix4 const& orientation) { Body().orientation = orientation; }
    void SetMotionValue(int headingTenths) { heading_ = headingTenths; }  // its wreck keeps it
    void SetSteering(int tenths) { steering_ = tenths; }
    void SetWheelSpin(int spin) { wheelSpin_ = spin; }
    // Puts wheels, shadow and shield where the body is.
    void UpdatePlacement();
    void Link();
    void Unlink();
    std::int16_t Key() const { return Body().owner; }  // in the car registry
    Fixed Radius() const { return Body().radius; }
    // All parts, for views that draw the car by itself.
    CellItem* Parts() { return parts_.data(); }

    // --- What can be seen ---
    void SetBodyHidden(bool hidden);  // with the wheels and the shadow
    void SetShadowShown(bool shown);
    void SetShieldShown(bool shown);
    void SetWheelsFolded(bool folded);
    bool IsShieldShown() const { return shieldShown_; }
    bool AreWheelsFolded() const { return wheelsFolded_; }
    // Throws the shell and the wheels into the air.
    void ThrowWreckDebris();

    // --- Paint ---
    CarSkin::Result SetSkin(std::string const& name);  // empty: the default paint
    std::string const& SkinName() const { return skin_.Name(); }
    void ApplyDamage(int intensity, int zone, int decalKind) {
        skin_.ApplyDamage(intensity, zone, decalKind);
    }
    void ClearDamage() { skin_.ClearDamage(); }
    // Of a model in the same paint.
    void CopyDamageOf(CCarModel const& other) { skin_.CopyDamageOf(other.skin_); }

private:
    enum Part {
        kBody,
        kFirstWheel = 1,
        kFrontWheels = 1,
        kRearWheels = 3,
        kShadow = 5,
        kShield = 6,
        kPartCount
    };

    CellItem& Body() { return parts_[kBody]; }
    CellItem const& Body() const { return parts_[kBody]; }
    void SetMesh(int part, int meshId);
    bool IsPlayerModel() const;
    Matrix4 ComputeWheelMatrix(int steering) const;

    std::array<CellItem, kPartCount> parts_;
    std::array<int, kPartCount> meshIds_{};
    int modelId_ = 0;
    int dashboardClass_ = 0;
    IVehicle* owner_ = nullptr;
    bool linked_ = false;
    Tile cell_;
    int heading_ = 0, steering_ = 0;
    int wheelSpin_ = 0, wheelAngle_ = 0;
    bool locked_ = false, shieldShown_ = false, wheelsFolded_ = false;
    CarSkin skin_;
};

}  // namespace tarmavox
