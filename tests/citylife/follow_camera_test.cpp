/*
 * Checks that resetting the follow camera puts it at its place behind and above a standing car at
 * once, with the camera's target at that same place.
 */
#include "game/citylife/follow_camera.h"

#include <gtest/gtest.h>

#include "game/engine/camera.h"

namespace tarmavox {
namespace {

// A car that stands level and still with a fixed heading, so nothing but the chosen view can shift
// the camera.
class ParkedCar : public CameraVehicle {
public:
    Vector3 CameraPosition() const override { return {-5000_fx, 200_fx, 3000_fx}; }
    Matrix4 CameraOrientation() const override { return Matrix4::Identity(); }
    int HeadingTenths() const override { return 0; }
    Situation CameraSituation() const override { return Situation::Driving; }
    bool InReverse() const override { return false; }
    int Speed() const override { return 0; }
    int TopSpeed() const override { return 100; }
};

TEST(FollowCameraTest, ADriveBeginsWithTheCameraBehindTheCar) {
    ParkedCar car;
    GameCamera().SetVehicle(&car);
    GameCamera().SetView(1);
    ResetFollowCamera();
    // The car faces along positive z, so about -51 in z is behind it and 18 in y above it.
    Vector3 const from = GameCamera().GetPosition() - car.CameraPosition();
    EXPECT_NEAR(from.x.ToDouble(), 0, 1);
    EXPECT_NEAR(from.y.ToDouble(), 18, 1);
    EXPECT_NEAR(from.z.ToDouble(), -51, 5);
    EXPECT_EQ(GetCameraTarget(), GameCamera().GetPosition());
    GameCamera().SetView(0);
}

}  // namespace
}  // namespace tarmavox
