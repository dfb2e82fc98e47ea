#include "game/citylife/follow_camera.h"

#include "game/engine/camera.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

struct Look {
    Vector3 position;
    Vector3 heading;  // level, one unit long
};
Look now, before;
ViewMode viewMode = ViewMode::kCity;

void FollowCamera() {
    Vector3 const position = GameCamera().GetPosition();
    // Without a vehicle the view keeps its direction.
    Matrix4 matrix = GameCamera().GetViewMatrix().value_or(View().cameraMatrix);
    matrix.SetTranslation({});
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
    // It would glide to the car from wherever the last drive ended, through hills and houses.
    constexpr int kStepsToRest = 100;
    for (int step = 0; step < kStepsToRest; ++step) GameCamera().Update();
    FollowCamera();
    before = now;
}

void UpdateFollowCamera() {
    before = now;
    GameCamera().Update();
    FollowCamera();
}

Fixed GetCameraMoveDistance() {
    return FixedDistance(now.position, before.position);
}

Fixed GetCameraTurnAmount() {
    return 1_fx - Abs(Dot(now.heading, before.heading));
}

}  // namespace tarmavox
