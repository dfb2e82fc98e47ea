/*
 * Holds the camera's numbers for the whole program: three are registered as tweaks by address,
 * nine are read and replaced as a whole.
 */
#include "game/citylife/camera_parms.h"

#include "game/formats/tweaks.h"

namespace tarmavox {
namespace {

constexpr int kOne = (1_fx).Raw();

std::array<Fixed, 3> parms{72_fx, 32_fx, 48_fx};
// Whole units times kOne make the raw fixed-point numbers.
CameraPrefs cameraPrefs{70 * kOne,  20 * kOne, -8 * kOne, 78 * kOne, 32 * kOne,
                        -16 * kOne, 82 * kOne, 60 * kOne, -8 * kOne};

}  // namespace

void RegisterCameraParms() {
    RegisterTweakGroup("Camera Parms", {&parms[0], &parms[1], &parms[2]});
}

CameraPrefs const& GetCameraPrefs() {
    return cameraPrefs;
}

void SetCameraPrefs(CameraPrefs const& prefs) {
    cameraPrefs = prefs;
}

}  // namespace tarmavox
