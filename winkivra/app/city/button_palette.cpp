/*
 * Fills a floating panel with the city tools, the turn and zoom buttons and the layer switches,
 * and keeps them in step with the view. Every button goes through Add, which wraps its action and
 * refreshes the panel afterwards. For tools, toolValue holds the button that is down, if any, and
 * toolNum the index of the option last chosen under each button. Press and AskForOption both end
 * up in mSelect, which hands the option's tool and cursor to the canvas.
 */
#include "winkivra/app/city/button_palette.h"

#include "game/base/debug.h"
#include "texts/kit/city.h"
#include "winkivra/app/city/city_canvas.h"
#include "winkivra/app/city/city_glyphs.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"

namespace winkivra {
namespace {

// Which view a tool needs.
enum class Side { kAny, kSurface, kUnderground };
using enum Side;

}  // namespace

struct TButtonPalette::Option {
    // Also the id of the text that the option's menu line shows.
    PaletteCommand command;
    CityToolPtr tool;
    glyph::Cursor cursor;
    Side side;
};

// With a single option there is no menu.
struct TButtonPalette::Tool {
    // The key under which toolNum, toolValue and the toolbox know this tool.
    PaletteCommand button;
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
    {CmDozerTool, text::kToolBulldozer, glyph::Bulldozer, kAny, {
        {CmBulldozeDemolish, MakeDozer(Dozing::kDemolish), kDozer, kAny},
        {CmBullDozeLevel, MakeDozer(Dozing::kLevel), kDozer, kAny},
        {CmBulldozeRaise, MakeDozer(Dozing::kRaise), kDozer, kAny},
        {CmBulldozeLower, MakeDozer(Dozing::kLower), kDozer, kAny},
        {CmBulldozeDezone, MakeDezoner(), kDozer, kAny}}},
    {CmWaterTool, text::kToolWater, glyph::WaterDrop, kSurface, {
        {CmStreamWater, MakeWater(), {glyph::WaterDrop, {15, 31}, false}, kSurface},
        {CmStreamPipes, MakeLine(Network::kPipe), {glyph::Tap}, kUnderground},
        {CmStreamTrees, MakeTrees(), {glyph::Trees, {16, 16}, false}, kAny}}},
    {CmZoneTool, text::kToolZones, glyph::Zones, kAny, {
        {CmZoneLightRes, MakeZoner(kZoneLightResidential, kSoundPlaced), kHouse, kSurface},
        {CmZoneDenseRes, MakeZoner(kZoneDenseResidential, kSoundPlaced), kHouse, kSurface},
        {CmZoneLightComm, MakeZoner(kZoneLightCommercial, kSoundPlaced), kOffices, kSurface},
        {CmZoneDenseComm, MakeZoner(kZoneDenseCommercial, kSoundPlaced), kOffices, kSurface},
        {CmZoneLightInd, MakeZoner(kZoneLightIndustrial, kSoundPlaced), kFactory, kSurface},
        {CmZoneDenseInd, MakeZoner(kZoneDenseIndustrial, kSoundPlaced), kFactory, kSurface},
        {CmZoneSeaport, MakeZoner(kZoneSeaport, kSoundBuilt), kFactory, kSurface},
        {CmZoneAirport, MakeZoner(kZoneAirport, kSoundBuilt), kFactory, kSurface},
        {CmZoneMilitary, MakeZoner(kZoneMilitary, kSoundBuilt), kFactory, kSurface}}},
    {CmRoadTool, text::kToolRoads, glyph::Road, kSurface, {
        {CmRoadRoad, MakeLine(Network::kRoad), kRoad, kSurface},
        {CmRoadHighway, MakeHighway(), kRoad, kSurface},
        {CmRoadTunnel, MakeBuilder(AddTunnel, kSoundBuilt, kTunnelNeedsSlopes), kRoad, kAny},
        {CmRoadOnRamp, MakeBuilder(AddOnramp, kSoundBuilt, kOnrampNeedsCorner), kRoad, kSurface}}},
    {CmRailTool, text::kToolRail, glyph::Rails, kSurface, {
        {CmRailRail, MakeLine(Network::kRail), kRails, kSurface},
        {CmRailSubway, MakeLine(Network::kSubway), kRails, kUnderground},
        {CmRailSubRail, MakeBuilder(AddJuncture, std::nullopt, kSubRailNeedsLine), kRails, kAny}}},
    {CmPowerTool, text::kToolPower, glyph::PowerLine, kSurface, {
        {CmPowerTool, MakeLine(Network::kWire), {glyph::PowerLine, {2, 4}}, kSurface}}},
    {CmCenterTool, text::kToolCenter, glyph::CrossHair, kAny, {
        {CmCenterTool, MakeCentre(), {glyph::CrossHair, {15, 15}, false}, kAny}}},
};
// clang-format on

TButtonPalette::Tool const& ToolOf(PaletteCommand button) {
    // The button must belong to a tool in the table, because the result isn't compared with the
    // end. Turn, zoom and layer buttons have no entry, so they must not reach mSelect.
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
    // kAny leaves the view as the player has it; the other two switch the underground layer on or
    // off.
    if (side != kAny) view.SetDisplayLayer(kLayerUnderground, side == kUnderground);
}

}  // namespace

TButtonPalette::TButtonPalette(winkivraMDIClient& client, CityCanvas& canvas)
    : FloatingPanel(client, CloseBox::kHides), client_(client), canvas_(canvas) {
    CityView& view = canvas.View();
    // The centring tool is left out here and added after the zoom buttons.
    for (Tool const& tool : kTools)
        if (tool.button != CmCenterTool) AddTool(tool);
    Add(CmRolTool, glyph::TurnLeft, [&view] { view.RotateHouse(Turn::kLeft); });
    Add(CmRorTool, glyph::TurnRight, [&view] { view.RotateHouse(Turn::kRight); });
    Add(CmZoomOutTool, glyph::ZoomOut, [&view] { view.ScaleOut(); });
    Add(CmZoomInTool, glyph::ZoomIn, [&view] { view.ScaleIn(); });
    AddTool(ToolOf(CmCenterTool));
    // The lambdas may keep a reference to the row, since the table lives as long as the program.
    // The layer's state is read at the press, so each press flips what is shown then.
    for (auto const& row : kLayerButtons)
        Add(row.button, row.glyph,
            [&view, &row] { view.SetDisplayLayer(row.layer, !view.Layers()[row.layer]); });
    SetContents(toolbox_);
    canvas.Tools().onBulldoze = [this] {
        // Option 0 of the bulldozer is demolishing. If another tool is held, only the remembered
        // option changes; if the bulldozer is held, it must be selected again for the canvas to
        // get the new tool.
        toolNum[CmDozerTool] = 0;
        if (toolValue == CmDozerTool) mSelect(CmDozerTool);
    };
    // Has to come after all the buttons are added, because ShowState touches every one of the
    // tool, layer and zoom buttons.
    mSelect(CmCenterTool);
}

void TButtonPalette::Add(PaletteCommand button, Glyph glyph, std::function<void()> action) {
    toolbox_->Add(button, std::move(glyph), button, [this, action = std::move(action)] {
        // While the client is busy a press does nothing at all, not even click.
        if (client_.IsBusy()) return;
        gKivraApplication->mKivraSound(kSoundClick);
        canvas_.Tools().KillCursor();
        action();
        // Needed even though mSelect has already refreshed the panel: AskForOption changes the
        // underground layer after mSelect, and turn, zoom and layer actions don't refresh by
        // themselves.
        ShowState();
    });
}

void TButtonPalette::AddTool(Tool const& tool) {
    Add(tool.button, tool.glyph, [this, &tool] { Press(tool); });
    toolbox_->Button(tool.button)->setToolTip(gKivraLoadString(tool.name));
}

void TButtonPalette::Press(Tool const& tool) {
    // Read before mSelect overwrites toolValue; afterwards it would be true for every press. So
    // the first press on the roads button takes up the option last used, and only a second one
    // opens the menu.
    bool const wasDown = toolValue == tool.button;
    Option const& option = tool.options[toolNum[tool.button]];
    // With the subway remembered, the rail button shows the underground, though the tool itself
    // asks for the surface. With trees remembered, the water button goes by the tool's side and
    // shows the surface.
    ShowSide(canvas_.View(), option.side == kUnderground ? kUnderground : tool.side);
    mSelect(tool.button);
    if (wasDown && tool.options.size() > 1) AskForOption(tool);
}

void TButtonPalette::mSelect(PaletteCommand button) {
    Tool const& tool = ToolOf(button);
    Option const& option = tool.options[toolNum[button]];
    toolValue = button;
    canvas_.Tools().Take(option.tool);
    canvas_.mSetToolText(tool.name, option.cursor.Make());
    ShowState();
}

void TButtonPalette::mClearCurrentTool() {
    // The remembered options stay. As no button counts as down, the next press on any tool selects
    // it without opening its menu.
    toolValue.reset();
    ShowState();
}

void TButtonPalette::AskForOption(Tool const& tool) {
    // A reference, so that the assignment below is also what the button remembers for later
    // presses.
    int& chosen = toolNum[tool.button];
    QMenu menu(this);
    // One action per option in table order, so an action's index is the option's index. A
    // separator or heading among them would shift the choice.
    for (Option const& option : tool.options)
        menu.addAction(gKivraLoadString(option.command))->setCheckable(true);
    menu.actions()[chosen]->setChecked(true);
    tarmavox::DebugPrintf("Options: open");
    QAction* const answer = menu.exec(QCursor::pos());
    tarmavox::DebugPrintf("Options: closed");
    // Closed without a choice: the option that Press selected stays in force.
    if (!answer) return;
    chosen = static_cast<int>(menu.actions().indexOf(answer));
    mSelect(tool.button);
    // Here the option's own side decides, unlike in Press: choosing trees, which suit either view,
    // leaves the view alone.
    ShowSide(canvas_.View(), tool.options[chosen].side);
}

void TButtonPalette::ShowState() {
    CityView const& view = canvas_.View();
    // An empty toolValue equals no button, so after mClearCurrentTool all the tools are shown as
    // up.
    for (Tool const& tool : kTools) toolbox_->SetDown(tool.button, toolValue == tool.button);
    for (auto const& row : kLayerButtons) toolbox_->SetDown(row.button, view.Layers()[row.layer]);
    // Each zoom button is disabled at its end of the range, the smallest view or the magnified
    // one.
    toolbox_->Button(CmZoomOutTool)->setEnabled(view.ZoomLevel() != kTinyView);
    toolbox_->Button(CmZoomInTool)->setEnabled(!view.IsMagnified());
    canvas_.houseWindowUpdate();
}

}  // namespace winkivra
