/*
 * Decides for each picture whether the engine draws straight into the screen or into the half-size
 * buffer. SelectViewport records that choice and the view's rectangle, and PresentFrame relies on
 * both, so the two must be called in this order around the drawing.
 */
#include "game/screens/drive/viewport.h"

#include "game/citylife/follow_camera.h"
#include "game/display/screen_buffer.h"
#include "game/display/sky_image.h"
#include "game/engine/hardware/hardware_view.h"
#include "game/engine/view.h"
#include "game/screens/drive/view_settings.h"
#include "game/world/world_settings.h"

namespace tarmavox {

namespace {

constexpr Fixed kFastMove = 3_fx;
constexpr Fixed kFastTurn = Fixed::FromRaw(100);
constexpr std::uint8_t kHaze = 175, kNightHaze = 10;  // palette entries

Rect Halved(Rect const& view) {
    // Halving the right and bottom edges gives the size only because the view begins at 0, 0: 640
    // by 480 becomes 320 by 240.
    return {0, 0, view.right / 2, view.bottom / 2};
}

void DrawInto(CBackBuffer& target, Rect const& view) {
    platform::Surface& pixels = target.Pixels();
    SetViewport({.width = view.Width(),
                 .height = view.Height(),
                 .rowPitch = pixels.Pitch(),
                 .rows = pixels.Height()});
    SetupViewFrustum();
    // The engine is given a bare pointer to the first row, so the target must outlive the drawing.
    SetFrameBuffer(pixels.Row(0));
}

}  // namespace

ViewSettings& DrivingView() {
    static ViewSettings settings;
    return settings;
}

bool DrivingViewport::WantsBuffer() const {
    if (IsHardwareRendering()) return false;
    if (DrivingView().detail != ViewDetail::kWhileMoving)
        return DrivingView().detail == ViewDetail::kAlwaysLow;
    // Either fast movement or a fast turn is enough for the low detail.
    return GetCameraMoveDistance() >= kFastMove || GetCameraTurnAmount() >= kFastTurn;
}

bool DrivingViewport::SelectViewport(CBackBuffer& viewBuffer, SkyImage const& sky, Rect const& view) {
    ScreenBuffer* const screen = CurrentScreen();
    if (!screen) return false;
    inBuffer_ = WantsBuffer();
    CBackBuffer& target = inBuffer_ ? viewBuffer : static_cast<CBackBuffer&>(*screen);
    view_ = view;
    DrawInto(target, inBuffer_ ? Halved(view) : view);
    // The hardware view starts its own frame, so neither sky nor haze is painted here.
    if (IsHardwareRendering()) {
        BeginHardwareFrame(CitySettings().night);
        return true;
    }

    Rect ground = target.Bounds();
    // High detail never goes through the buffer, so the sky is drawn only at full size. The haze
    // then fills just what lies below it; in the other cases it covers the whole target.
    if (DrivingView().sky && DrivingView().detail == ViewDetail::kAlwaysHigh) {
        sky.DrawSky(target);
        ground.top = sky.Height();
    }
    target.FillRect(ground, CitySettings().night ? kNightHaze : kHaze);
    return true;
}

void DrivingViewport::PresentFrame(CBackBuffer const& viewBuffer) {
    if (inBuffer_) viewBuffer.StretchBlt(*CurrentScreen(), view_, Halved(view_));
}

}  // namespace tarmavox
