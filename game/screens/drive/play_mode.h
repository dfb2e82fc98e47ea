// The driving screen: its colours, its sky, and the keys that work while one drives.
#pragma once

#include <memory>

#include "game/display/image.h"
#include "game/display/sky_image.h"
#include "game/input/input_map.h"
#include "game/screens/drive/viewport.h"

namespace tarmavox {

class CockpitWindow;

class GameModePlayData {
public:
    void BuildScreen();
    void DestroyScreen();
    // Makes the colours of the 3D view those of the screen.
    void ActivatePalette();

    bool BeginPicture() { return viewport_.SelectViewport(*viewBuffer_, *sky_, ComputeViewSizes()); }
    void EndPicture() { viewport_.PresentFrame(*viewBuffer_); }
    // To be called when day has become night, and back.
    void ShowHour();

    // The helicopter's cockpit. While it isn't enabled, none of its windows exists.
    void ShowDashboard();
    void HideDashboard();
    void ToggleDashboard() { cockpitShown_ ? HideDashboard() : ShowDashboard(); }
    void ToggleEquipmentPanel();
    void StepCockpit();
    // The part of the screen that the 3D view has.
    Rect ComputeViewSizes() const;

    // The fixed keys of the driving screen and the player's own, or the usual ones without any.
    void InitKeyBindings();
    // Replaces the player's own keys.
    void SetPlayerBindings(BindingList bindings);

    // Set while a drive runs: the world moves and the driving view is drawn.
    bool active = false;
    bool cockpitEnabled = false;  // no player can set it
    InputMap controls;

private:
    // Null until it is first shown, and after another screen has closed all windows.
    CockpitWindow* FindCockpit() const;

    bool cockpitShown_ = false, flapsShown_ = true;
    std::unique_ptr<SkyImage> sky_;
    std::unique_ptr<CBackBuffer> viewBuffer_;  // half the screen's width and height
    DrivingViewport viewport_;
};

GameModePlayData& PlayMode();

}  // namespace tarmavox
