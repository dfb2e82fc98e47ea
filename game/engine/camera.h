// The game camera: it follows a vehicle from the cockpit or from behind, and glides from one view to the
// next.
#pragma once

#include <optional>
#include <string_view>

#include "game/base/matrix.h"

namespace tarmavox {

// The vehicle as the camera sees it.
class CameraVehicle {
public:
    enum class Situation { Driving, Tunnel, Wreck };

    virtual ~CameraVehicle();  // the camera forgets it

    virtual Vector3 CameraPosition() const = 0;     // of the body, or its own when it has no model
    virtual Matrix4 CameraOrientation() const = 0;  // of the body, or from the heading
    virtual int HeadingTenths() const = 0;          // tenths of a degree
    virtual Situation CameraSituation() const = 0;
    virtual bool InReverse() const = 0;
    virtual int Speed() const = 0;
    virtual int TopSpeed() const = 0;
};

enum class ViewKind { Cockpit = 0, Chase = 4 };

// What the camera asks of the city, and tells the dashboard.
class CameraSurroundings {
public:
    virtual ~CameraSurroundings() = default;
    // How far one sees from a place toward another. Houses give way for as far as the clearing reaches.
    virtual Fixed FreeSight(Vector3 const& from, Vector3 const& to, Fixed clearing) const = 0;
    // In the land, and not in a tunnel through it.
    virtual bool IsInLand(Vector3 const& point) const = 0;
    // The distance from the camera of an explosion nearby.
    virtual std::optional<Fixed> GetNearbyExplosion() const = 0;
    // Whether the cockpit may be drawn over the picture.
    virtual void CockpitVisible(bool visible) = 0;
};

struct CameraView {
    std::string_view name;
    Vector3 offset;  // in the vehicle's frame: z forward
    ViewKind kind = ViewKind::Cockpit;
    Fixed nearest{};  // houses bring it no nearer to the vehicle
};

class CTarmavoxCamera {
public:
    // Null until the world exists.
    void SetSurroundings(CameraSurroundings* surroundings) { surroundings_ = surroundings; }
    void SetVehicle(CameraVehicle* vehicle);
    CameraVehicle* Vehicle() const { return vehicle_; }

    // One step. To be called as often as the vehicles move.
    void Update();
    // To be called when the car has been put elsewhere: the camera would glide there through hills and
    // houses.
    void Settle();
    Vector3 GetPosition() const { return position_; }
    // From the world to the camera, without its position. Nothing without a vehicle.
    std::optional<Matrix4> GetViewMatrix() const;

    int GetViewIndex() const { return viewIndex_; }
    CameraView const& CurrentView() const;
    void SetView(int index);
    void NextView();
    // Not yet on the way there, and not on the way out.
    bool IsInCockpit() const { return inCockpit_; }
    // After the coming step. The vehicles take theirs before the camera.
    bool WillBeInCockpit() const;
    // Moves the view of a wreck; its vehicle does so to circle around it.
    void SetOffset(Vector3 const& offset);

    // How bright the two sides of the sky are, 0 to 1, after the heading.
    double GetSkyShadeA() const;
    double GetSkyShadeB() const;

private:
    // The camera hangs at the end of a pole that stands in the car.
    struct Pole {
        Angle heading, rise;
        Fixed length;

        Vector3 End() const;
    };

    CameraView ChooseView() const;
    bool IsBelowRoof(Vector3 const& eye) const;
    Fixed WayToRoof(Vector3 const& from, Angle heading, Fixed reach) const;
    Fixed RoofNearness(Vector3 const& foot, Angle behind) const;
    CameraView BelowRoofs(Vector3 const& foot, CameraView const& view) const;
    Angle PastWalls(Vector3 const& foot, Pole const& wanted) const;
    Pole PoleOf(CameraView const& view) const;
    Fixed SightOfCar(Vector3 const& roof, Vector3 const& place, Angle heading, Fixed clearing) const;
    Fixed FreeLength(Vector3 const& foot, Pole const& pole) const;
    bool IsInLand(Vector3 const& foot, Pole const& pole) const;
    Pole LongEnough(Vector3 const& foot, Pole pole) const;
    Pole SetUpFreely(Vector3 const& foot, Pole const& wanted) const;
    Vector3 PlaceAhead(Vector3 const& foot, Angle behind) const;
    void Follow(CameraView const& chosen);
    void Turn(Angle heading);
    void LookAround(Vector3 const& foot, Pole const& wanted);
    void Lean(Vector3 const& foot, Angle wanted);
    void Stretch(Vector3 const& foot, Fixed wanted);
    void Move(Vector3 const& foot);
    void Shake();

    CameraSurroundings* surroundings_ = nullptr;
    CameraVehicle* vehicle_ = nullptr;
    int viewIndex_ = 0;
    int headingTenths_ = 0;
    Vector3 wreckOffset_;
    Fixed nearest_;  // of the view
    Pole pole_;
    Pole now_, soon_;  // as it could stand freely, where the car is and where it will be
    bool looksAhead_ = false;
    Angle lastWanted_;         // where the pole was to turn a step ago
    Angle turning_, leaning_;  // a step
    Fixed stretching_;         // a step, as a share of its length
    Vector3 position_;
    bool inCockpit_ = false;
    int glideSteps_ = 0;  // on the way from one view to another
};

CTarmavoxCamera& GameCamera();

}  // namespace tarmavox
