// Light by colour: the palette holds runs from dark to bright, and a lit face takes the colour of its run
// that fits its brightness.
#pragma once

#include "game/base/matrix.h"
#include "game/engine/models/object.h"

namespace tarmavox {

struct LightLevels {
    Fixed ambient = Fixed::FromRaw(6553);
    Fixed first = Fixed::FromRaw(26214);  // the sun's two directions
    Fixed second = Fixed::FromRaw(19660);
    Fixed item = Fixed::FromRaw(52428);  // the light on moving things
};
void SetLightLevels(LightLevels const& levels);

// A run of palette colours from dark to bright.
struct ShadeRamp {
    int first = 0;
    int length = 0;
    int Shade(Fixed brightness) const;
};
// Null outside 0..255.
ShadeRamp const* FindShadeRamp(int colour);

// Lights a model where it stands; to be repeated when the levels have changed.
void LightObjectFaces(VRObject& object);
// Lights a thing that turns. Only objects that ask for it change.
void LightPlacedObject(VRObject& object, Matrix4 const& worldToObject);
// Gives smooth faces a shade at every corner.
void LightSmoothFaces(VRObject& object);

}  // namespace tarmavox
