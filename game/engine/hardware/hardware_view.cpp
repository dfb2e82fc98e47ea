/*
 * Feeds a graphics device with textures and paints the background behind the scene's polygons. One
 * shared state holds the device, the scene that draws on it, the colours and the fog, and without
 * a device the frame and mirror calls do nothing. A frame is cleared, gets its sky with fog off,
 * and then has fog on for what follows. The mirror repeats this in a smaller clip area with a
 * plain background.
 */
#include "game/engine/hardware/hardware_view.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>

#include "game/engine/camera.h"
#include "game/engine/hardware/hardware_scene.h"
#include "game/engine/models/object_group.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

using platform::Color;
using platform::HardwareVertex;
using platform::Rect;

constexpr Rect kScreen{0, 0, 640, 480};
constexpr Rect kMirror{448, 11, 630, 75};

struct HardwareView {
    platform::HardwareDrawing* device = nullptr;
    std::unique_ptr<HardwareScene> scene;
    platform::Palette palette{};
    int nextTexture = 2;  // the scene has two of its own
    bool night = false;
    float fogDistance = 0;
} hardware;

// The cleared frame, the lower sky and the fog share this colour, so that fogged objects merge
// into the background.
Color FogColour() {
    return hardware.night ? Color{5, 20, 30} : Color{144, 208, 239};
}

void Upload(TextureView& texture) {
    if (!texture.texels) return;
    // The number is kept in the texture itself, so a later upload goes to the same place on the
    // device and uses up no new number.
    if (texture.deviceNumber < 0) texture.deviceNumber = hardware.nextTexture++;
    hardware.device->UploadTexture(texture.deviceNumber, texture.texels, texture.width, texture.height,
                                   texture.pitch, hardware.palette, 0);
}

// Each corner of an area, from the top left on, with its own brightness.
void FillArea(Rect const& area, Color top, Color bottom, std::array<double, 4> const& brightness) {
    auto const corner = [&](int x, int y, Color colour, double light) {
        // Brightness may exceed 1, so the result is capped: 239 at 1.25 would give 298 and becomes
        // 255.
        auto const part = [&](int value) { return static_cast<float>(std::min(value * light, 255.0)); };
        return HardwareVertex{.x = static_cast<float>(x),
                              .y = static_cast<float>(y),
                              .red = part(colour.red),
                              .green = part(colour.green),
                              .blue = part(colour.blue)};
    };
    HardwareVertex const corners[] = {corner(area.left, area.top, top, brightness[0]),
                                      corner(area.right, area.top, top, brightness[1]),
                                      corner(area.right, area.bottom, bottom, brightness[2]),
                                      corner(area.left, area.bottom, bottom, brightness[3])};
    hardware.device->DrawPolygon(corners, platform::HardwareFill::Color);
}

// The row of the picture in which level land ends.
int Horizon() {
    ViewState const& view = View();
    auto const& look = view.cameraMatrix.m[2];
    double const ahead = std::hypot(look[0].ToDouble(), look[2].ToDouble());
    // The slope of the view direction, which the focal length turns into rows. The lower bound
    // avoids a division by zero when the camera looks straight up or down.
    double const below = -look[1].ToDouble() / std::max(ahead, 0.01);
    return static_cast<int>((view.centreY - below * view.focalY) / kPixel);
}

// The upper part of the day's sky changes with the direction of the camera. As high as distant towers reach,
// the sky has the colour in which they fade, or they would stand out from it.
void DrawSky() {
    Rect above = kScreen, below = kScreen;
    // The changing part ends at a third of the horizon's height: a horizon in row 240 puts the
    // border at row 80. With the horizon above the picture the upper area has no height.
    above.bottom = below.top = std::clamp(Horizon(), kScreen.top, kScreen.bottom) / 3;
    FillArea(below, FogColour(), FogColour(), {1, 1, 1, 1});
    Color const zenith = hardware.night ? Color{2, 9, 15} : Color{120, 180, 200};
    double const a = GameCamera().GetSkyShadeA(), b = GameCamera().GetSkyShadeB();
    FillArea(above, zenith, FogColour(), {1 + 0.25 * a, 1 + 0.25 * b, 1, 1});
}

void BeginFog() {
    // A distance of 1600 gives 1300 and 1500. Zero gives the same values as EndFog.
    float const distance = hardware.fogDistance;
    hardware.device->SetFog(FogColour(), distance * 13 / 16, distance * 15 / 16);
}
void EndFog() {
    hardware.device->SetFog(FogColour(), 0, 0);
}

}  // namespace

void SetRenderBackEnd(platform::HardwareDrawing* device, platform::Palette const& palette) {
    hardware.device = device;
    hardware.palette = palette;
    // The scene refers to the device without owning it, so the device must outlive its use here.
    // The palette is copied.
    hardware.scene = device ? std::make_unique<HardwareScene>(*device, palette) : nullptr;
    SetHardwarePolygons(hardware.scene.get());
    if (GameTextures())
        ShowTexturePages(*GameTextures(), device ? TexturePages::Hardware : TexturePages::Software);
    UploadTextures();
}

void UploadTextures() {
    if (!hardware.device || !GameTextures()) return;
    for (TextureLibrary::Entry& entry : GameTextures()->entries) {
        for (Texture& tile : entry.tiles) Upload(tile);
        // The whole image is sent only for an entry without tiles.
        if (entry.tiles.empty()) Upload(entry.image);
    }
}

void UpdateTexturePixels(TextureView& texture) {
    if (hardware.device) Upload(texture);
}

void BeginHardwareFrame(bool night) {
    if (!hardware.device) return;
    // Must come before the clearing, since FogColour reads it.
    hardware.night = night;
    hardware.device->BeginFrame(FogColour());
    hardware.scene->BeginFrame();
    EndFog();  // the sky lies behind it
    DrawSky();
    BeginFog();
}

void SetFogDistance(Fixed distance) {
    // Kept even without a device, for the next frame that has one.
    hardware.fogDistance = static_cast<float>(distance.ToDouble());
    if (hardware.device) BeginFog();
}

void SetMirrorView(bool on) {
    if (!hardware.device) return;
    hardware.device->SetClip(on ? kMirror : kScreen);
    hardware.scene->SetMirrored(on);
    if (!on) return;
    EndFog();
    FillArea(kMirror, FogColour(), FogColour(), {1, 1, 1, 1});
    BeginFog();
}

}  // namespace tarmavox
