// The 3D view as a graphics device draws it, instead of the 8-bit drawers.
#pragma once

#include "game/base/fixed.h"
#include "game/engine/textures/texture.h"
#include "platform/palette.h"

namespace platform {
class HardwareDrawing;
}

namespace tarmavox {

// From now on scenes go to the device, which gets all textures in these colours. Null: back to the 8-bit
// picture.
void SetRenderBackEnd(platform::HardwareDrawing* device, platform::Palette const& palette);

// To be called again when the library's pictures have changed, as between day and night. Only those are sent.
void UploadTextures();
// Shows the texels that a texture has now. Other code's own textures are taken too.
void UpdateTexturePixels(TextureView& texture);

// Clears the frame to the sky of the hour.
void BeginHardwareFrame(bool night);

// The fog grows just before the end of sight.
void SetFogDistance(Fixed distance);

// While on, the scene is drawn into the rear-view mirror at the top right, left and right exchanged.
void SetMirrorView(bool on);

}  // namespace tarmavox
