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
    // The highest surface at a point; below a highway's deck, the ground there.
    virtual Fixed SurfaceTopAt(Vector3 const& point) const = 0;
    virtual bool IsInTunnel(Vector3 const& point) const = 0;
    // The distance from the camera of an explosion nearby.
    virtual std::optional<Fixed> GetNearbyExplosion() const = 0;
    // Whether the cockpit may be drawn over the picture.
    virtual void CockpitVisible(bool visible) = 0;
};

struct CameraView {
    std::string_view name;
    Vector3 offset;  // in the vehicle's frame: z forward
    ViewKind kind = ViewKind::Cockpit;
    Fixed distance;  // the length of the offset
};

class CTarmavoxCamera {
public:
    // Null until the world exists.
    void SetSurroundings(CameraSurroundings* surroundings) { surroundings_ = surroundings; }
    void SetVehicle(CameraVehicle* vehicle);
    CameraVehicle* Vehicle() const { return vehicle_; }

    // One step. To be called as often as the vehicles move.
    void Update();
    Vector3 GetPosition() const { return position_; }
    // The vehicle has been put elsewhere; the way there is nothing to look at.
    void JumpWithVehicle(Vector3 const& jump) { position_ += jump; }
    // From the world to the camera, without its position. Nothing without a vehicle.
    std::optional<Matrix4> GetViewMatrix() const;

    int GetViewIndex() const { return viewIndex_; }
    CameraView const& CurrentView() const;
    void SetView(int index);
    void NextView();
    // Moves the view of a wreck; its vehicle does so to circle around it.
    void SetOffset(Vector3 const& offset);

    // How bright the two sides of the sky are, 0 to 1, after the heading.
    double GetSkyShadeA() const;
    double GetSkyShadeB() const;

private:
    CameraView ChooseView();
    bool IsUnderground() const;
    void EnterOrLeave(bool& mark, bool entered);
    void CockpitStep(CameraView const& view);
    void ChaseStep(CameraView const& view);
    void KeepDistance(CameraView const& view, Fixed distance);
    void Shake();

    CameraSurroundings* surroundings_ = nullptr;
    CameraVehicle* vehicle_ = nullptr;
    int viewIndex_ = 0;
    int headingTenths_ = 0;
    Vector3 wreckOffset_;
    Vector3 position_;
    int transitionSteps_ = 0;      // while it isn't 0 the camera glides
    Fixed lastDistanceToVehicle_;  // without the height
    Fixed lastTargetDistance_;
    int outOfSightSteps_ = 0;
    bool inWreckView_ = false, inTunnelView_ = false, inReverseView_ = false;
};

CTarmavoxCamera& GameCamera();

}  // namespace tarmavox
