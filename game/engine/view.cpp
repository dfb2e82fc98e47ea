/*
 * Keeps the one view that the engine draws with; the setters change it and the rest reads it
 * through View. InitRenderView comes first, because it sets the pixel aspect that the projection
 * needs. A new viewport or aspect updates the centre and focal lengths at once, but the frustum
 * planes only follow when SetupViewFrustum is called.
 */
#include "game/engine/view.h"

#include <algorithm>

#include "game/engine/light_points.h"

namespace tarmavox {

namespace {

ViewState view;
TextureSettings textures;

// Half the width times this is the focal length: a horizontal view of 60 degrees.
constexpr std::int64_t kFocalFactor = 7094;  // 12 fraction bits

void UpdateProjection() {
    view.centreX = view.draw.viewWidth * kPixel / 2;
    view.centreY = view.draw.viewHeight * kPixel / 2;
    // The 64-bit factor keeps the product from overflowing. A width of 320 has its centre at 160
    // and a focal length of 160 x 7094 / 4096, about 277 pixels.
    view.focalX = static_cast<std::int32_t>(view.centreX * kFocalFactor >> 12);
    view.focalY = static_cast<std::int32_t>(std::int64_t{view.focalX} * (view.pixelAspect.Raw() >> 4) >> 12);
}

// The larger part of the result looks along the side plane, the smaller across it.
Vector3 HalfAngle(int viewLength, std::int32_t focalLength) {
    // Times 16 turns 12 fraction bits into 16, and times 2 halves the view length: 320 / (2 x 277)
    // is 0.577, the tangent of 30 degrees.
    Vector3 edge{Fixed::FromInt(viewLength) / Fixed::FromRaw(focalLength * 32), Fixed(), 1_fx};
    FixedNormalize(edge);
    return edge;
}

}  // namespace

ViewState const& View() {
    return view;
}
// Projection and frustum planes come back with it, so nothing needs computing again. The texture
// settings aren't part of it.
void RestoreView(ViewState const& kept) {
    view = kept;
}
TextureSettings& ViewTextures() {
    return textures;
}

void InitRenderView() {
    view = {};
    view.pixelAspect = Fixed::FromRaw(0xD555);
    view.draw.fogStart = Fixed::FromRaw(INT32_MAX);
    view.draw.fogRange = 1_fx;
    // Comes after the pixel aspect, from which it computes the vertical focal length.
    SetViewport({.width = 320, .height = 200});
    SetPolygonCallback(PolygonCallback::Person, TracePersonObject);
    SetPolygonCallback(PolygonCallback::ParticlePoint, DrawParticlePoint);
    SetPolygonCallback(PolygonCallback::BlinkingLights, DrawBlinkingLights);
    SetPolygonCallback(PolygonCallback::LightHalos, DrawLightHalos);
}

void SetViewport(Viewport viewport) {
    viewport.x &= ~3;
    viewport.y &= ~3;
    viewport.width &= ~7;
    viewport.height &= ~7;
    // Kept at full size after rounding, while the drawers get the halved one: 325 wide with pixel
    // doubling is 320 here and 160 there.
    view.viewport = viewport;
    int const divisor = viewport.pixelDoubling ? 2 : 1;
    view.draw.viewWidth = viewport.width / divisor;
    view.draw.viewHeight = viewport.height / divisor;
    view.draw.rowPitch = viewport.rowPitch / divisor;
    UpdateProjection();
}

void SetPixelAspect(Fixed aspect) {
    view.pixelAspect = aspect;
    UpdateProjection();
}

void SetupViewFrustum() {
    Vector3 const side = HalfAngle(view.draw.viewWidth, view.focalX);
    Vector3 const rise = HalfAngle(view.draw.viewHeight, view.focalY);
    Fixed const none;
    // A point is in view when its product with no normal is negative. At 60 degrees the left one
    // is (0.866, 0, 0.5), which gives 0 for a point on the left edge.
    view.frustumPlanes = {{
        {none, -rise.z, rise.x},
        {side.z, none, side.x},
        {-side.z, none, side.x},
        {none, rise.z, rise.x},
    }};
}

void SetCamera(Vector3 const& position, Matrix4 const& matrix) {
    view.cameraPosition = position;
    view.cameraMatrix = matrix;
}

void SetFarClip(Fixed depth) {
    view.farClip = depth;
}
void SetFrameBuffer(std::uint8_t* pixels) {
    view.draw.frameBuffer = pixels;
}

// The table is copied; a shorter one leaves the remaining rows as they were.
void SetFog(std::span<std::uint8_t const> fogTable, Fixed start, Fixed range) {
    std::copy_n(fogTable.begin(), std::min(fogTable.size(), view.draw.fogTable.size()),
                view.draw.fogTable.begin());
    view.draw.fogStart = start;
    view.draw.fogRange = range;
}

void SetFlatColourDepth(Fixed depth) {
    view.flatColourDepth = depth;
}
void SetVisibilityPass(bool wanted) {
    view.visibilityPass = wanted;
}
void SetFlashTable(std::span<std::uint8_t const> rows) {
    view.draw.flashTable = rows;
}
void SetSkinColours(std::span<std::uint8_t const> colours) {
    view.draw.skinColours = colours;
}

}  // namespace tarmavox
