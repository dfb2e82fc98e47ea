// The palette of Dirar & Arazi: the tools with their options, turning, zooming, and the layers.
#pragma once

#include "winkivra/app/city/floating_panel.h"
#include "winkivra/app/shared/tool_box.h"

namespace winkivra {

class CityCanvas;
class winkivraMDIClient;

class TButtonPalette : public FloatingPanel {
public:
    TButtonPalette(winkivraMDIClient& client, CityCanvas& canvas);

    // No tool button is down then.
    void ChooseObject(int object);
    void CmCenterTool();
    // Puts the buttons down, or greys them, as the tools and the view stand.
    void ShowState();

    struct Option;
    struct Tool;

private:
    void Add(int number, Glyph glyph, TextId hint, std::function<void()> action);
    void AddTool(Tool const& tool);
    void Press(Tool const& tool);
    void TakeUp(Tool const& tool);
    void AskForOption(Tool const& tool);

    winkivraMDIClient& client_;
    CityCanvas& canvas_;
    cKivraToolBox* toolbox_ = new cKivraToolBox(2, 32);
};

}  // namespace winkivra
