// One weapon on one car: it remembers where the car says that the mount is and where it aims.
#pragma once

#include "weapon_api/real_vector.h"
#include "weapon_api/weapon.h"

namespace tarmavox {

// Gives back through its getters what the setters stored last, without changing it. It only refers
// to the weapon, which must outlive it.
class MountContext : public IWeaponContext {
public:
    explicit MountContext(IWeaponSystem& weapon) : weapon_(weapon) {}

    // A context must come from new, and nobody may touch it after this call.
    void Destroy() override { delete this; }
    IWeaponSystem* GetWeapon() override { return &weapon_; }
    void Reserved(double, double, double) override {}
    void SetDirection(double x, double y, double z) override { direction_ = {x, y, z}; }
    void GetDirection(double* x, double* y, double* z) override { direction_.WriteTo(x, y, z); }
    void SetPosition(double x, double y, double z) override { position_ = {x, y, z}; }
    void GetPosition(double* x, double* y, double* z) override { position_.WriteTo(x, y, z); }
    void SetOrientation(double heading, double pitch, double roll) override {
        // In degrees, as MountOffset hands them on to SinCosDegrees.
        angles_ = {heading, pitch, roll};
    }
    void GetOrientation(double* heading, double* pitch, double* roll) override {
        angles_.WriteTo(heading, pitch, roll);
    }
    // Any value but zero counts as linked, since VolleyOf only tests for truth.
    void SetLinked(int flag) override { linked_ = flag; }
    int IsLinked() override { return linked_; }

protected:
    // Protected, so that code outside can't delete through this class and has to call Destroy.
    virtual ~MountContext() = default;

private:
    IWeaponSystem& weapon_;
    RealVector direction_, position_, angles_;
    int linked_ = 0;
};

}  // namespace tarmavox
