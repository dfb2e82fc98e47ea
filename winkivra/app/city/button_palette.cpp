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
    TextId label;
    glyph::Cursor cursor;
    Side side;
};

// The options stand in the order of their numbers. With a single one there is no menu.
struct TButtonPalette::Tool {
    int button;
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
TButtonPalette::Tool const kBuildingTools[] = {
    {1200, CityTools::kTerrain, text::kToolBulldozer, glyph::Bulldozer, kAny, {
        {text::kDemolishClear, kDozer, kAny},
        {text::kLevelTerrain, kDozer, kAny},
        {text::kRaiseTerrain, kDozer, kAny},
        {text::kLowerTerrain, kDozer, kAny},
        {text::kDezone, kDozer, kAny}}},
    {1201, CityTools::kNature, text::kToolWater, glyph::WaterDrop, kSurface, {
        {text::kPond, {glyph::WaterDrop, {15, 31}, false}, kSurface},
        {text::kPipes, {glyph::Tap}, kUnderground},
        {text::kTrees, {glyph::Trees, {16, 16}, false}, kAny}}},
    {1202, CityTools::kZoning, text::kToolZones, glyph::Zones, kAny, {
        {text::kLightResidential, kHouse, kSurface},
        {text::kDenseResidential, kHouse, kSurface},
        {text::kLightCommercial, kOffices, kSurface},
        {text::kDenseCommercial, kOffices, kSurface},
        {text::kLightIndustrial, kFactory, kSurface},
        {text::kDenseIndustrial, kFactory, kSurface},
        {text::kSeaport, kFactory, kSurface},
        {text::kAirport, kFactory, kSurface},
        {text::kMilitary, kFactory, kSurface}}},
    {1203, CityTools::kStreets, text::kToolRoads, glyph::Road, kSurface, {
        {text::kRoad, kRoad, kSurface},
        {text::kHighway, kRoad, kSurface},
        {text::kTunnel, kRoad, kAny},
        {text::kOnramp, kRoad, kSurface}}},
    {1204, CityTools::kTracks, text::kToolRail, glyph::Rails, kSurface, {
        {text::kRail, kRails, kSurface},
        {text::kSubway, kRails, kUnderground},
        {text::kSubRail, kRails, kAny}}},
    {1205, CityTools::kPower, text::kToolPower, glyph::PowerLine, kSurface, {
        {{}, {glyph::PowerLine, {2, 4}}, kSurface}}},
};
TButtonPalette::Tool const kCenterTool =
    {1210, CityTools::kCentre, text::kToolCenter, glyph::CrossHair, kAny, {
        {{}, {glyph::CrossHair, {15, 15}, false}, kAny}}};
// clang-format on

constexpr int kTurnLeftButton = 1206, kTurnRightButton = 1207, kZoomOutButton = 1208, kZoomInButton = 1209;

constexpr struct {
    int button;
    DisplayLayerNumber layer;
    TextId hint;
    void (*glyph)(QPainter&);
} kLayerButtons[] = {
    {1211, kLayerUnderground, text::kUndergroundView, glyph::Underground},
    {1212, kLayerBuildings, text::kShowBuildings, glyph::Offices},
    {1213, kLayerInfrastructure, text::kShowInfrastructure, glyph::Infrastructure},
    {1214, kLayerSigns, text::kShowSigns, glyph::Sign},
    {1215, kLayerZones, text::kShowZones, glyph::ZoneLayer},
};

void ShowSide(CityView& view, Side side) {
    if (side != kAny) view.SetDisplayLayer(kLayerUnderground, side == kUnderground);
}

}  // namespace

TButtonPalette::TButtonPalette(winkivraMDIClient& client, CityCanvas& canvas)
    : FloatingPanel(client, CloseBox::kHides), client_(client), canvas_(canvas) {
    CityView& view = canvas.View();
    for (Tool const& tool : kBuildingTools) AddTool(tool);
    Add(kTurnLeftButton, glyph::TurnLeft, text::kRotateLeft, [&view] { view.RotateHouse(Turn::kLeft); });
    Add(kTurnRightButton, glyph::TurnRight, text::kRotateRight, [&view] { view.RotateHouse(Turn::kRight); });
    Add(kZoomOutButton, glyph::ZoomOut, text::kZoomOut, [&view] { view.ScaleOut(); });
    Add(kZoomInButton, glyph::ZoomIn, text::kZoomIn, [&view] { view.ScaleIn(); });
    AddTool(kCenterTool);
    for (auto const& row : kLayerButtons) {
        Add(row.button, row.glyph, row.hint,
            [&view, layer = row.layer] { view.SetDisplayLayer(layer, !view.Layers()[layer]); });
    }
    SetContents(toolbox_);
    CmCenterTool();
}

void TButtonPalette::Add(int number, Glyph glyph, TextId hint, std::function<void()> action) {
    toolbox_->Add(number, std::move(glyph), hint, [this, action = std::move(action)] {
        if (client_.IsBusy()) return;
        gKivraApplication->mKivraSound(kSoundClick);
        canvas_.Tools().KillCursor();
        action();
        ShowState();
    });
}

void TButtonPalette::AddTool(Tool const& tool) {
    Add(tool.button, tool.glyph, {}, [this, &tool] { Press(tool); });
    toolbox_->Button(tool.button)->setToolTip(gKivraLoadString(tool.name));
}

void TButtonPalette::Press(Tool const& tool) {
    CityTools const& tools = canvas_.Tools();
    bool const wasDown = tools.toolValue == tool.group;
    TakeUp(tool);
    ShowSide(canvas_.View(),
             tool.options[tools.toolNum[tool.group]].side == kUnderground ? kUnderground : tool.side);
    ShowState();
    if (wasDown && tool.options.size() > 1) AskForOption(tool);
}

void TButtonPalette::TakeUp(Tool const& tool) {
    CityTools& tools = canvas_.Tools();
    tools.toolValue = tool.group;
    canvas_.mSetToolText(tool.name, tool.options[tools.toolNum[tool.group]].cursor.Make());
}

void TButtonPalette::AskForOption(Tool const& tool) {
    int& chosen = canvas_.Tools().toolNum[tool.group];
    QMenu menu(this);
    for (Option const& option : tool.options)
        menu.addAction(gKivraLoadString(option.label))->setCheckable(true);
    menu.actions()[chosen]->setChecked(true);
    tarmavox::DebugPrintf("Options: open");
    QAction* const answer = menu.exec(QCursor::pos());
    tarmavox::DebugPrintf("Options: closed");
    if (!answer) return;
    chosen = static_cast<int>(menu.actions().indexOf(answer));
    TakeUp(tool);
    ShowSide(canvas_.View(), tool.options[chosen].side);
}

void TButtonPalette::CmCenterTool() {
    TakeUp(kCenterTool);
    ShowState();
}

void TButtonPalette::ChooseObject(int object) {
    CityTools& tools = canvas_.Tools();
    tools.toolValue = CityTools::kObjects;
    tools.toolNum[CityTools::kObjects] = object;
    tools.KillCursor();
    canvas_.mSetToolText(text::kToolBuilding, glyph::Cursor{glyph::Crane}.Make());
    ShowState();
}

void TButtonPalette::ShowState() {
    CityView const& view = canvas_.View();
    CityTools::Group const group = canvas_.Tools().toolValue;
    for (Tool const& tool : kBuildingTools) toolbox_->SetDown(tool.button, group == tool.group);
    toolbox_->SetDown(kCenterTool.button, group == kCenterTool.group);
    for (auto const& row : kLayerButtons) toolbox_->SetDown(row.button, view.Layers()[row.layer]);
    toolbox_->Button(kZoomOutButton)->setEnabled(view.ZoomLevel() != kTinyView);
    toolbox_->Button(kZoomInButton)->setEnabled(!view.IsMagnified());
    canvas_.Refresh();
}

}  // namespace winkivra
