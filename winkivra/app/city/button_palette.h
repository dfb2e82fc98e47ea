// The palette of Dirar & Arazi: the tools with their options, turning, zooming, and the layers.
#pragma once

#include "winkivra/app/city/floating_panel.h"
#include "winkivra/app/shared/tool_box.h"

namespace winkivra {

class CityCanvas;
class winkivraMDIClient;

// A command's number is also that of its text: a button's hint, an option's label.
// clang-format off
enum PaletteCommand {
    CmDozerTool = 1200, CmWaterTool, CmZoneTool, CmRoadTool, CmRailTool, CmPowerTool,
    CmRolTool, CmRorTool, CmZoomOutTool, CmZoomInTool, CmCenterTool,
    CmLayer0, CmLayer1, CmLayer2, CmLayer3, CmLayer4,
    CmBulldozeDemolish = 1250, CmBullDozeLevel, CmBulldozeRaise, CmBulldozeLower, CmBulldozeDezone,
    CmStreamWater, CmStreamPipes,
    CmZoneDenseInd, CmZoneLightInd, CmZoneDenseComm, CmZoneLightComm, CmZoneDenseRes, CmZoneLightRes,
    CmZoneSeaport, CmZoneAirport, CmZoneMilitary,
    CmStreamTrees,
    CmRoadRoad = 1270, CmRoadHighway, CmRoadTunnel, CmRoadOnRamp,
    CmRailRail = 1275, CmRailSubway, CmRailSubRail = 1279,
};
// clang-format on

class TButtonPalette : public FloatingPanel {
public:
    TButtonPalette(winkivraMDIClient& client, CityCanvas& canvas);

    // Takes up the tool of that button, with the option that it has.
    void mSelect(PaletteCommand button);
    // No button is down while objects are built.
    void mClearCurrentTool();
    // Puts the buttons down, or greys them, as the tools and the view stand.
    void ShowState();

    struct Option;
    struct Tool;

private:
    void Add(PaletteCommand button, Glyph glyph, std::function<void()> action);
    void AddTool(Tool const& tool);
    void Press(Tool const& tool);
    void AskForOption(Tool const& tool);

    winkivraMDIClient& client_;
    CityCanvas& canvas_;
    std::optional<PaletteCommand> toolValue;
    std::map<PaletteCommand, int> toolNum;  // the option that each tool has
    cKivraToolBox* toolbox_ = new cKivraToolBox(2, 32);
};

}  // namespace winkivra
