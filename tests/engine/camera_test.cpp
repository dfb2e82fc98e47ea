#include "game/engine/camera.h"

#include <gtest/gtest.h>

#include "game/engine/view.h"

namespace tarmavox {
namespace {

class Car : public CameraVehicle {
public:
    Vector3 CameraPosition() const override { return position; }
    Matrix4 CameraOrientation() const override {
        Matrix4 orientation = Matrix4::Identity();
        MatrixRotateY(-Fixed::FromInt(heading), orientation);
        return orientation;
    }
    int HeadingTenths() const override { return heading; }
    Situation CameraSituation() const override { return situation; }
    bool InReverse() const override { return reverse; }
    int Speed() const override { return speed; }
    int TopSpeed() const override { return topSpeed; }

    Vector3 position{1000_fx, 5_fx, 2000_fx};
    int heading = 0;
    Situation situation = Situation::Driving;
    bool reverse = false;
    int speed = 0, topSpeed = 100;
};

class City : public CameraSurroundings {
public:
    Fixed SurfaceTopAt(Vector3 const& point) const override {
        if (point.z < foot && point.z > back) return ground + Min((foot - point.z) * steepness, 100_fx);
        return deck && point.y >= *deck ? *deck : ground;
    }
    bool IsInTunnel(Vector3 const&) const override { return false; }
    std::optional<Fixed> GetNearbyExplosion() const override { return explosion; }
    void CockpitVisible(bool visible) override { cockpit = visible; }

    Fixed ground = -100_fx;
    Fixed foot, steepness;   // of a hill or a house at lower z
    Fixed back = -30000_fx;  // where it ends again
    std::optional<Fixed> deck, explosion;
    bool cockpit = false;
};

class CameraTest : public testing::Test {
protected:
    CameraTest() {
        camera_.SetSurroundings(&city_);
        camera_.SetVehicle(&car_);
    }
    void Steps(int count) {
        while (count-- > 0) camera_.Update();
    }
    Vector3 FromCar() const { return camera_.GetPosition() - car_.position; }

    Car car_;
    City city_;
    CTarmavoxCamera camera_;
};

TEST_F(CameraTest, TheCockpitMovesWithTheCar) {
    car_.heading = 900;
    Steps(1);
    EXPECT_NEAR(FromCar().x.ToDouble(), -1, 0.01) << "one unit behind the middle, heading +x";
    EXPECT_EQ(FromCar().y, 4_fx);
    EXPECT_TRUE(city_.cockpit);
    Vector3 const ahead = TransformDirection({1_fx, 0_fx, 0_fx}, *camera_.GetViewMatrix());
    EXPECT_GT(ahead.z, 0.99_fx);
}

TEST_F(CameraTest, TheChaseViewSettlesBehindTheCarAndLooksAtIt) {
    Steps(1);
    camera_.NextView();
    EXPECT_EQ(camera_.CurrentView().kind, ViewKind::Chase);
    Steps(300);
    EXPECT_LT(FromCar().z, -40_fx);
    EXPECT_NEAR(FromCar().x.ToDouble(), 0, 1);
    Vector3 const car = TransformDirection(-FromCar(), *camera_.GetViewMatrix());
    EXPECT_GT(car.z, 40_fx);
    EXPECT_NEAR(car.x.ToDouble(), 0, 1);

    car_.reverse = true;
    Steps(100);
    EXPECT_GT(FromCar().z, 40_fx) << "driving backwards it is seen from the front";
}

TEST_F(CameraTest, TheViewsGoRound) {
    for (int i = 0; i < 6; ++i) camera_.NextView();
    EXPECT_EQ(camera_.GetViewIndex(), 0);
}

TEST_F(CameraTest, TheCameraStaysAboveTheGroundExceptInTunnels) {
    camera_.SetView(1);
    city_.ground = 50_fx;
    Steps(200);
    EXPECT_NEAR(camera_.GetPosition().y.ToDouble(), 66, 1);
    car_.situation = CameraVehicle::Situation::Tunnel;
    Steps(200);
    EXPECT_NEAR(camera_.GetPosition().y.ToDouble(), 15, 1);
}

TEST_F(CameraTest, TheCameraComesDownToACarThatHasFallenBelowADeck) {
    camera_.SetView(1);
    city_.deck = car_.position.y = 32_fx;
    Steps(200);
    EXPECT_NEAR(camera_.GetPosition().y.ToDouble(), 50, 1);
    car_.position.y = 0_fx;
    Steps(200);
    EXPECT_NEAR(camera_.GetPosition().y.ToDouble(), 18, 1);
}

TEST_F(CameraTest, TheCameraClimbsAHillButStaysInFrontOfAHouse) {
    camera_.SetView(1);
    city_.ground = 0_fx;
    city_.foot = car_.position.z - 12_fx;
    city_.steepness = 0.5_fx;
    Steps(200);
    EXPECT_NEAR(FromCar().z.ToDouble(), -48, 1);
    EXPECT_NEAR(camera_.GetPosition().y.ToDouble(), 34, 1);

    city_.steepness = 50_fx;
    Steps(200);
    EXPECT_GT(camera_.GetPosition().z, city_.foot);
    EXPECT_LT(FromCar().z, -4_fx);
    EXPECT_LT(camera_.GetPosition().y, 50_fx);

    car_.speed = car_.topSpeed / 2;
    for (int step = 0; step < 100; ++step) {
        car_.position.z += 1_fx;
        Steps(1);
        ASSERT_GT(camera_.GetPosition().z, city_.foot) << "nor does it fall back into the house at speed";
    }
    EXPECT_LT(FromCar().z, -47_fx);
}

TEST_F(CameraTest, FromFarBehindTheCarIsSeenInFrontOfAHouseAndBelowADeck) {
    camera_.SetView(3);
    city_.ground = 0_fx;
    Steps(300);
    EXPECT_LT(FromCar().z, -290_fx);

    city_.foot = car_.position.z - 40_fx;
    city_.back = city_.foot - 80_fx;
    city_.steepness = 50_fx;
    Steps(200);
    EXPECT_GT(camera_.GetPosition().z, city_.foot);
    EXPECT_LT(FromCar().z, -16_fx);

    city_.foot = {};
    city_.deck = 32_fx;
    Steps(200);
    EXPECT_LT(camera_.GetPosition().y, 32_fx);
    EXPECT_LT(FromCar().z, -16_fx);
}

TEST_F(CameraTest, AtSpeedTheCameraFallsBackButNotIntoTheFog) {
    camera_.SetView(3);
    car_.speed = car_.topSpeed;
    SetFarClip(2000_fx);
    Steps(300);
    EXPECT_NEAR(FromCar().z.ToDouble(), -670, 5);
    SetFarClip(576_fx);
    Steps(300);
    EXPECT_LT(FixedLength(FromCar()), 576_fx * 13 / 16);
    SetFarClip({});
}

TEST_F(CameraTest, AWreckIsCircled) {
    Steps(1);
    car_.situation = CameraVehicle::Situation::Wreck;
    for (int i = 0; i < 100; ++i) {
        camera_.SetOffset({64_fx, 64_fx, 0_fx});
        Steps(1);
    }
    EXPECT_NEAR(FromCar().x.ToDouble(), 64, 1);
    EXPECT_FALSE(city_.cockpit);
}

TEST_F(CameraTest, NothingIsDividedByZero) {
    car_.topSpeed = 0;
    camera_.SetView(1);
    Steps(100);
    camera_.SetView(0);
    camera_.SetView(3);
    Steps(100);
    EXPECT_LT(Abs(FromCar().z), 1000_fx);
}

TEST_F(CameraTest, AnExplosionShakesTheView) {
    Steps(1);
    Vector3 const still = camera_.GetPosition();
    city_.explosion = 256_fx;
    Steps(1);
    EXPECT_EQ(camera_.GetPosition(), still);
    city_.explosion = 255_fx;
    Steps(1);
    EXPECT_NE(camera_.GetPosition(), still);
    EXPECT_LE(Abs(camera_.GetPosition().x - still.x), 1_fx);
}

TEST(GameCameraTest, AVehicleThatGoesAwayIsForgotten) {
    {
        Car car;
        GameCamera().SetVehicle(&car);
    }
    EXPECT_EQ(GameCamera().Vehicle(), nullptr);
    GameCamera().Update();
    EXPECT_FALSE(GameCamera().GetViewMatrix());
}

}  // namespace
}  // namespace tarmavox
