/*
 * Moves the shown view to the game camera and keeps the looks of this step and the one before,
 * from which movement and turn are measured. ResetFollowCamera starts a drive by making both looks
 * equal; after that each update shifts the current look back before taking a new one.
 */
#include "game/citylife/follow_camera.h"

#include "game/engine/camera.h"
#include "game/engine/view.h"
#include "game/world/view/city_view.h"

namespace tarmavox {

namespace {

struct Look {
    Vector3 position;
    Vector3 heading;  // level, one unit long
};
Look now, before;
Vector3 target;
ViewMode viewMode = ViewMode::kCity;

// Lets the game camera take its step first.
Vector3 GetCameraPosition() {
    GameCamera().Update();
    return GameCamera().GetPosition();
}

// Without a vehicle the view keeps its direction.
Matrix4 BuildFollowCameraMatrix() {
    Matrix4 matrix = GameCamera().GetViewMatrix().value_or(View().cameraMatrix);
    matrix.SetTranslation({});
    return matrix;
}

void FollowCamera() {
    // The position comes first, because fetching it updates the game camera. A matrix taken
    // earlier would belong to the step before.
    Vector3 const position = GetCameraPosition();
    Matrix4 const matrix = BuildFollowCameraMatrix();
    SetCamera(position, MatrixCopyMoveLocal(matrix, -position));

    now.position = position;
    now.heading = {matrix.m[2][0], Fixed(), matrix.m[2][2]};
    FixedNormalize(now.heading);
}

}  // namespace

ViewMode GetViewMode() {
    return viewMode;
}

void SetViewMode(ViewMode mode) {
    viewMode = mode;
}

void ResetFollowCamera() {
    viewMode = ViewMode::kCar;
    GameCamera().Settle();
    LookAnewForHousesInTheWay();
    FollowCamera();
    // With both looks alike, distance and turn read 0 until the next update.
    before = now;
    target = now.position;
}

void UpdateFollowCamera() {
    before = now;
    FollowCamera();
}

Vector3 GetCameraTarget() {
    return target;
}

Fixed GetCameraMoveDistance() {
    return FixedDistance(now.position, before.position);
}

Fixed GetCameraTurnAmount() {
    // One less the cosine of the turn, its sign dropped: 60 degrees gives 0.5 and a quarter turn
    // 1.
    return 1_fx - Abs(Dot(now.heading, before.heading));
}

}  // namespace tarmavox
