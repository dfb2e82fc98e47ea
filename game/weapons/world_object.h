// What a weapon has put into the world: a missile, an oil slick, a mine.
#pragma once

#include "game/base/vector.h"
#include "game/engine/scene.h"
#include "weapon_api/host.h"

namespace tarmavox {

// Holds what a weapon may read and set on its object, beside the item that the engine draws. The
// position is kept twice, in doubles as the weapon gave it and in fixed point in the item, and
// SetPosition changes both. Setters work on this program's copy alone; SendState posts the
// position and direction, but not the age, the radii or the owner.
class CTarmavoxObjectInterface : public ITarmavoxObjectInterface {
public:
    // The id is the same in every player's program.
    CTarmavoxObjectInterface(int modelType, int id);
    ~CTarmavoxObjectInterface() override;
    // The cell's list points at the item inside the object, so a copy would carry links to a list
    // that doesn't know it.
    CTarmavoxObjectInterface(CTarmavoxObjectInterface const&) = delete;
    CTarmavoxObjectInterface& operator=(CTarmavoxObjectInterface const&) = delete;

    void GetPosition(double* x, double* y, double* z) override { Read(position_, x, y, z); }
    void SetPosition(double x, double y, double z) override;
    void GetDirection(double* x, double* y, double* z) override { Read(direction_, x, y, z); }
    // Taken as it is, without being brought to length 1; the model turns at the next Place.
    void SetDirection(double x, double y, double z) override { direction_ = {x, y, z}; }
    void Destroy() override;
    void SendState() override;
    void SetAge(double seconds) override { age_ = seconds; }
    void GetAge(double* seconds) override { *seconds = age_; }
    void SetRadius(double radius) override;
    void GetRadius(double* radius) override { *radius = radius_; }
    void SetBlastRadius(double radius) override;
    void GetBlastRadius(double* radius) override { *radius = blastRadius_; }
    void SetOwner(int driverId) override { owner_ = driverId; }
    int* GetOwner(int* driverId) override { return *driverId = owner_, driverId; }
    void FollowGround() override;
    void SetVisible(int flag) override;

    // Turns the model to where the object faces. Once per step.
    void Place();

    int Id() const { return id_; }
    int ModelType() const { return modelType_; }
    Vector3 const& Position() const { return item_.position; }

private:
    struct Vector {
        double x = 0, y = 0, z = 0;
    };
    static void Read(Vector const& v, double* x, double* y, double* z) { *x = v.x, *y = v.y, *z = v.z; }

    int modelType_, id_;
    CellItem item_;
    Vector position_, direction_{0, 0, 1};
    double radius_ = 0, blastRadius_ = 0, age_ = 0;
    int owner_ = 0;
};

}  // namespace tarmavox
