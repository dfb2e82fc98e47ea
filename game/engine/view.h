// Where the engine draws, how it projects, and where the camera stands.
#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "game/base/matrix.h"
#include "game/engine/drawers/drawer.h"

namespace tarmavox {

struct Viewport {
    int x = 0, y = 0;
    int width = 0, height = 0;
    bool pixelDoubling = false;  // renders at half the width, height, pitch and rows
    int rowPitch = 0;
    int rows = 0;

    bool operator==(Viewport const&) const = default;
};

// Seen from the camera x goes right, y up and z forward. Lengths on the screen have 12 fraction bits.
struct ViewState {
    Viewport viewport;
    DrawView draw;
    std::int32_t centreX = 0, centreY = 0;
    std::int32_t focalX = 0, focalY = 0;
    Fixed pixelAspect;

    Vector3 cameraPosition;
    Matrix4 cameraMatrix = Matrix4::Identity();  // from the world to the camera, its position included
    Fixed farClip;                               // 0: none
    Fixed flatColourDepth = 600_fx;              // beyond it textured faces are painted in their colour
    bool visibilityPass = true;                  // looks for polygons that nearer ones cover

    // Unit normals into the view of its top, left, right and bottom plane.
    std::array<Vector3, 4> frustumPlanes;
};

ViewState const& View();
// Puts a whole view back that was kept before drawing something else.
void RestoreView(ViewState const& view);

// The state before anything is loaded.
void InitRenderView();
// Position is rounded down to multiples of 4, size to multiples of 8.
void SetViewport(Viewport viewport);
inline Viewport GetViewport() {
    return View().viewport;
}
// The height of a pixel in widths.
void SetPixelAspect(Fixed aspect);
// To be called after each change of viewport or aspect.
void SetupViewFrustum();

// The matrix must contain the movement by minus the position (MatrixCopyMoveLocal).
void SetCamera(Vector3 const& position, Matrix4 const& matrix);

void SetFarClip(Fixed depth);
inline Fixed GetFarClip() {
    return View().farClip;
}

// The 8-bit picture that the next frame is drawn into.
void SetFrameBuffer(std::uint8_t* pixels);

// 32 rows of 256 colours; fog begins at `start` and is full `range` later.
void SetFog(std::span<std::uint8_t const> fogTable, Fixed start, Fixed range);
void SetFlatColourDepth(Fixed depth);
// Without it every polygon is queued and drawn: for comparisons.
void SetVisibilityPass(bool wanted);
// Rows of 256 colours for flashing lines and glowing lights.
void SetFlashTable(std::span<std::uint8_t const> rows);
// 256 colours for the skins of cars, or none to leave them as they are.
void SetSkinColours(std::span<std::uint8_t const> colours);

// Whether objects and the ground are drawn with textures.
struct TextureSettings {
    Textures objects = Textures::On;
    Textures ground = Textures::On;
};
TextureSettings& ViewTextures();

}  // namespace tarmavox
