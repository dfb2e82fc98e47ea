// The end of a career: two aliens talk about the player.
#pragma once

#include <string>

#include "game/display/window.h"
#include "game/screens/extras/alien_script.h"
#include "game/sound/digital_sound.h"

namespace tarmavox {

class RidiculousAlienWindow : public GraphicWindow {
public:
    RidiculousAlienWindow();
    // Fades out what the screen has shown.
    void Initialize() override;
    // Until the player or the program ends the scene; then the screen is black and the window closed.
    // False when it runs already.
    bool RunModal();

    bool OnKeyDown(int /*key*/, int /*modifiers*/) override { return AskToLeave(); }
    bool OnMouseDown(Point, MouseButton) override { return AskToLeave(); }

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    void RunScriptStep();
    bool AskToLeave();

    AlienScript script_;
    std::string speech_;
    Rect speechPlace_;
    MFont font_;
    DigitalSound voice_;
    bool running_ = false, leaving_ = false;
};

}  // namespace tarmavox
