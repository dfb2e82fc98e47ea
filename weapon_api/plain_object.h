// An object that only remembers what it is told, and is in nobody's world: a probe for the contact tests,
// such as a bullet or a bomb's blast. It belongs to whoever made it.
#pragma once

#include "weapon_api/real_vector.h"

namespace tarmavox {

class PlainObject : public ITarmavoxObjectInterface {
public:
    void GetPosition(double* x, double* y, double* z) override { position_.WriteTo(x, y, z); }
    void SetPosition(double x, double y, double z) override { position_ = {x, y, z}; }
    void GetDirection(double* x, double* y, double* z) override { direction_.WriteTo(x, y, z); }
    void SetDirection(double x, double y, double z) override { direction_ = {x, y, z}; }
    void Destroy() override {}
    void SendState() override {}
    void SetAge(double seconds) override { age_ = seconds; }
    void GetAge(double* seconds) override { *seconds = age_; }
    void SetRadius(double radius) override { radius_ = radius >= 0 ? radius : radius_; }
    void GetRadius(double* radius) override { *radius = radius_; }
    void SetBlastRadius(double radius) override { blastRadius_ = radius >= 0 ? radius : blastRadius_; }
    void GetBlastRadius(double* radius) override { *radius = blastRadius_; }
    void SetOwner(int driverId) override { owner_ = driverId; }
    int* GetOwner(int* driverId) override { return *driverId = owner_, driverId; }
    void FollowGround() override {}
    void SetVisible(int) override {}

private:
    RealVector position_, direction_{0, 0, 1};
    double radius_ = 0, blastRadius_ = 0, age_ = 0;
    int owner_ = 0;
};

inline double RadiusOf(ITarmavoxObjectInterface& object) {
    double radius = 0;
    object.GetRadius(&radius);
    return radius;
}
inline int OwnerOf(ITarmavoxObjectInterface& object) {
    int driverId = -1;
    object.GetOwner(&driverId);
    return driverId;
}
// Returns the age that it had before.
inline double GrowOlder(ITarmavoxObjectInterface& object, double seconds) {
    double age = 0;
    object.GetAge(&age);
    object.SetAge(age + seconds);
    return age;
}

}  // namespace tarmavox
