#include "game/dashboard/cockpit/rear_mirror.h"

#include "game/display/screen_buffer.h"
#include "game/engine/hardware/hardware_view.h"
#include "game/engine/view.h"
#include "game/world/view/city_view.h"
#include "game/world/world_settings.h"

namespace tarmavox {

namespace {

constexpr Point kPlace{447, 10}, kFramePlace{443, 0};
constexpr int kWidth = 184, kHeight = 70;
constexpr int kRenderedHeight = 72;  // the engine draws full steps of eight rows
// What lies beyond is a few pixels in the mirror, and would take as long to draw as the whole street ahead.
constexpr Fixed kFarthestSeen = 768_fx;
constexpr std::uint8_t kHaze = 175, kNightHaze = 10;

void LookBack() {
    Vector3 const position = View().cameraPosition;
    Matrix4 matrix = View().cameraMatrix;
    matrix.SetTranslation({});
    for (int column = 0; column < 3; ++column) {
        matrix.m[0][column] = -matrix.m[0][column];
        matrix.m[2][column] = -matrix.m[2][column];
    }
    SetCamera(position, MatrixCopyMoveLocal(matrix, -position));
}

void DrawCity(CityViewer const& viewer) {
    SetViewport({.width = kWidth, .height = kRenderedHeight, .rowPitch = kWidth, .rows = kRenderedHeight});
    LookBack();
    if (View().farClip > kFarthestSeen) SetViewDistance(kFarthestSeen);
    SetupViewFrustum();
    BuildVisibleCellList();
    DrawCityCells(viewer);
}

}  // namespace

RearMirror::RearMirror() : frame_(LoadGameBitmap("mirror.bmp")), view_(kWidth, kRenderedHeight) {
    frame_.SetColorKey(StandardColors::transparent);
}

void RearMirror::Render(CityViewer const& viewer) {
    view_.FillRect(view_.Bounds(), CitySettings().night ? kNightHaze : kHaze);
    SetFrameBuffer(view_.Pixels().Row(0));
    DrawCity(viewer);
}

void RearMirror::Draw(CBackBuffer& target, CityViewer const& viewer) {
    ViewState const kept = View();
    if (IsHardwareRendering()) {
        SetMirrorView(true);
        DrawCity(viewer);
        SetMirrorView(false);
        SetFogDistance(kept.farClip);
        isFresh_ = false;
    } else {
        // Every second picture is enough for so small a view.
        isFresh_ = !isFresh_;
        if (isFresh_) Render(viewer);
        view_.BltMirror(target, kPlace, {kWidth, 1, 0, 1 + kHeight});
    }
    RestoreView(kept);
    frame_.Blt(target, kFramePlace);
}

}  // namespace tarmavox
