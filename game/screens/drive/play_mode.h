// The driving screen: its colours, its sky, and the keys that work while one drives.
#pragma once

#include <memory>

#include "game/display/image.h"
#include "game/display/sky_image.h"
#include "game/input/input_map.h"
#include "game/screens/drive/viewport.h"

namespace tarmavox {

class GameModePlayData {
public:
    void BuildScreen();
    void DestroyScreen();
    // Makes the colours of the 3D view those of the screen.
    void ActivatePalette();

    bool BeginPicture() { return viewport_.SelectViewport(*viewBuffer_, *sky_); }
    void EndPicture() { viewport_.PresentFrame(*viewBuffer_); }
    // To be called when day has become night, and back.
    void ShowHour();

    // The fixed keys of the driving screen and the player's own, or the usual ones without any.
    void InitKeyBindings();
    // Replaces the player's own keys.
    void SetPlayerBindings(BindingList bindings);

    // Set while a drive runs: the world moves and the driving view is drawn.
    bool active = false;
    InputMap controls;

private:
    std::unique_ptr<SkyImage> sky_;
    std::unique_ptr<CBackBuffer> viewBuffer_;  // half the screen's width and height
    DrivingViewport viewport_;
};

GameModePlayData& PlayMode();

}  // namespace tarmavox
