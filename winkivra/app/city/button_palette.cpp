#include "winkivra/app/city/button_palette.h"

#include "game/base/debug.h"
#include "texts/kit/city.h"
#include "winkivra/app/city/city_canvas.h"
#include "winkivra/app/city/city_glyphs.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"

namespace winkivra {
namespace {

// Which view a tool needs.
enum class Side { kAny, kSurface, kUnderground };
using enum Side;

}  // namespace

struct TButtonPalette::Option {
    PaletteCommand command;
    glyph::Cursor cursor;
    Side side;
};

// The options stand in the order of their numbers. With a single one there is no menu.
struct TButtonPalette::Tool {
    PaletteCommand button;
    CityTools::Group group;
    TextId name;
    void (*glyph)(QPainter&);
    Side side;  // when its button is pressed, unless the option works underground
    std::vector<Option> options;
};

namespace {

constexpr glyph::Cursor kDozer{glyph::Bulldozer}, kHouse{glyph::House, {0, 4}}, kOffices{glyph::Offices},
    kFactory{glyph::Factory}, kRoad{glyph::Road}, kRails{glyph::Rails};

// clang-format off
TButtonPalette::Tool const kTools[] = {
    {CmDozerTool, CityTools::kTerrain, text::kToolBulldozer, glyph::Bulldozer, kAny, {
        {CmBulldozeDemolish, kDozer, kAny},
        {CmBullDozeLevel, kDozer, kAny},
        {CmBulldozeRaise, kDozer, kAny},
        {CmBulldozeLower, kDozer, kAny},
        {CmBulldozeDezone, kDozer, kAny}}},
    {CmWaterTool, CityTools::kNature, text::kToolWater, glyph::WaterDrop, kSurface, {
        {CmStreamWater, {glyph::WaterDrop, {15, 31}, false}, kSurface},
        {CmStreamPipes, {glyph::Tap}, kUnderground},
        {CmStreamTrees, {glyph::Trees, {16, 16}, false}, kAny}}},
    {CmZoneTool, CityTools::kZoning, text::kToolZones, glyph::Zones, kAny, {
        {CmZoneLightRes, kHouse, kSurface},
        {CmZoneDenseRes, kHouse, kSurface},
        {CmZoneLightComm, kOffices, kSurface},
        {CmZoneDenseComm, kOffices, kSurface},
        {CmZoneLightInd, kFactory, kSurface},
        {CmZoneDenseInd, kFactory, kSurface},
        {CmZoneSeaport, kFactory, kSurface},
        {CmZoneAirport, kFactory, kSurface},
        {CmZoneMilitary, kFactory, kSurface}}},
    {CmRoadTool, CityTools::kStreets, text::kToolRoads, glyph::Road, kSurface, {
        {CmRoadRoad, kRoad, kSurface},
        {CmRoadHighway, kRoad, kSurface},
        {CmRoadTunnel, kRoad, kAny},
        {CmRoadOnRamp, kRoad, kSurface}}},
    {CmRailTool, CityTools::kTracks, text::kToolRail, glyph::Rails, kSurface, {
        {CmRailRail, kRails, kSurface},
        {CmRailSubway, kRails, kUnderground},
        {CmRailSubRail, kRails, kAny}}},
    {CmPowerTool, CityTools::kPower, text::kToolPower, glyph::PowerLine, kSurface, {
        {CmPowerTool, {glyph::PowerLine, {2, 4}}, kSurface}}},
    {CmCenterTool, CityTools::kCentre, text::kToolCenter, glyph::CrossHair, kAny, {
        {CmCenterTool, {glyph::CrossHair, {15, 15}, false}, kAny}}},
};
// clang-format on

TButtonPalette::Tool const& ToolOf(PaletteCommand button) {
    return *std::ranges::find(kTools, button, &TButtonPalette::Tool::button);
}

constexpr struct {
    PaletteCommand button;
    DisplayLayerNumber layer;
    void (*glyph)(QPainter&);
} kLayerButtons[] = {
    {CmLayer0, kLayerUnderground, glyph::Underground},
    {CmLayer1, kLayerBuildings, glyph::Offices},
    {CmLayer2, kLayerInfrastructure, glyph::Infrastructure},
    {CmLayer3, kLayerSigns, glyph::Sign},
    {CmLayer4, kLayerZones, glyph::ZoneLayer},
};

void ShowSide(CityView& view, Side side) {
    if (side != kAny) view.SetDisplayLayer(kLayerUnderground, side == kUnderground);
}

}  // namespace

TButtonPalette::TButtonPalette(winkivraMDIClient& client, CityCanvas& canvas)
    : FloatingPanel(client, CloseBox::kHides), client_(client), canvas_(canvas) {
    CityView& view = canvas.View();
    for (Tool const& tool : kTools)
        if (tool.button != CmCenterTool) AddTool(tool);
    Add(CmRolTool, glyph::TurnLeft, [&view] { view.RotateHouse(Turn::kLeft); });
    Add(CmRorTool, glyph::TurnRight, [&view] { view.RotateHouse(Turn::kRight); });
    Add(CmZoomOutTool, glyph::ZoomOut, [&view] { view.ScaleOut(); });
    Add(CmZoomInTool, glyph::ZoomIn, [&view] { view.ScaleIn(); });
    AddTool(ToolOf(CmCenterTool));
    for (auto const& row : kLayerButtons)
        Add(row.button, row.glyph,
            [&view, &row] { view.SetDisplayLayer(row.layer, !view.Layers()[row.layer]); });
    SetContents(toolbox_);
    mSelect(CmCenterTool);
}

void TButtonPalette::Add(PaletteCommand button, Glyph glyph, std::function<void()> action) {
    toolbox_->Add(button, std::move(glyph), button, [this, action = std::move(action)] {
        if (client_.IsBusy()) return;
        gKivraApplication->mKivraSound(kSoundClick);
        canvas_.Tools().KillCursor();
        action();
        ShowState();
    });
}

void TButtonPalette::AddTool(Tool const& tool) {
    Add(tool.button, tool.glyph, [this, &tool] { Press(tool); });
    toolbox_->Button(tool.button)->setToolTip(gKivraLoadString(tool.name));
}

void TButtonPalette::Press(Tool const& tool) {
    CityTools const& tools = canvas_.Tools();
    bool const wasDown = tools.toolValue == tool.group;
    ShowSide(canvas_.View(),
             tool.options[tools.toolNum[tool.group]].side == kUnderground ? kUnderground : tool.side);
    mSelect(tool.button);
    if (wasDown && tool.options.size() > 1) AskForOption(tool);
}

void TButtonPalette::mSelect(PaletteCommand button) {
    Tool const& tool = ToolOf(button);
    CityTools& tools = canvas_.Tools();
    tools.toolValue = tool.group;
    canvas_.mSetToolText(tool.name, tool.options[tools.toolNum[tool.group]].cursor.Make());
    ShowState();
}

void TButtonPalette::AskForOption(Tool const& tool) {
    int& chosen = canvas_.Tools().toolNum[tool.group];
    QMenu menu(this);
    for (Option const& option : tool.options)
        menu.addAction(gKivraLoadString(option.command))->setCheckable(true);
    menu.actions()[chosen]->setChecked(true);
    tarmavox::DebugPrintf("Options: open");
    QAction* const answer = menu.exec(QCursor::pos());
    tarmavox::DebugPrintf("Options: closed");
    if (!answer) return;
    chosen = static_cast<int>(menu.actions().indexOf(answer));
    mSelect(tool.button);
    ShowSide(canvas_.View(), tool.options[chosen].side);
}

void TButtonPalette::ShowState() {
    CityView const& view = canvas_.View();
    CityTools::Group const group = canvas_.Tools().toolValue;
    for (Tool const& tool : kTools) toolbox_->SetDown(tool.button, group == tool.group);
    for (auto const& row : kLayerButtons) toolbox_->SetDown(row.button, view.Layers()[row.layer]);
    toolbox_->Button(CmZoomOutTool)->setEnabled(view.ZoomLevel() != kTinyView);
    toolbox_->Button(CmZoomInTool)->setEnabled(!view.IsMagnified());
    canvas_.houseWindowUpdate();
}

}  // namespace winkivra
