// The settings of a camera that would follow the city's helicopters. The game keeps them for the files that
// hold them, and reads none.
#pragma once

#include <array>

#include "game/base/fixed.h"

namespace tarmavox {

// "Camera Parms". Before the tweak file is read.
void RegisterCameraParms();

// Three places of three 16.16 numbers each.
using CameraPrefs = std::array<std::int32_t, 9>;
CameraPrefs const& GetCameraPrefs();
void SetCameraPrefs(CameraPrefs const& prefs);

}  // namespace tarmavox
