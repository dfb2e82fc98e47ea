// What a mouse button does to the city: the tool that is chosen, from the press to the release.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "winkivra/engine/bridges.h"
#include "winkivra/engine/city_view.h"
#include "winkivra/engine/trace.h"

namespace winkivra {

enum ToolSound {
    kSoundClick = 1,
    kSoundPlaced = 2,
    kSoundRefused = 3,
    kSoundBuilt = 4,
    kSoundDemolition = 5,
    kSoundDirt = 7,
    kSoundWater = 9,
    kSoundWires = 10,
};

// The window that the tools work in.
class ToolWindow : public BridgeBuilder {
public:
    struct MouseEvent {
        platform::Point at;
        bool isHeld = false;  // the button is still down
        bool isLost = false;  // the window has lost the mouse, and the drag is given up
    };
    // The next move of the mouse, or the release of its button.
    virtual MouseEvent WaitForMouseEvent() = 0;
    virtual bool isShiftDown() const = 0;
    virtual bool isCmdDown() const = 0;
    virtual void mKivraSound(int number) = 0;
    // Brings what has changed of the picture to the screen.
    virtual void houseWindowUpdate() = 0;
    // Lets a moment pass in which colours go on cycling.
    virtual void YieldToWindows(int milliseconds) = 0;
    virtual void CenterOn(Tile tile) = 0;
};

class CityTools : private CityWatcher {
public:
    CityTools(City& city, CityView& view, ToolWindow& window);
    ~CityTools();

    enum Group { kTerrain, kNature, kZoning, kStreets, kTracks, kPower, kCentre, kNone, kObjects };
    enum TerrainMode { kDemolish, kLevel, kRaise, kLower, kDezone };

    Group toolValue = kCentre;
    std::array<int, 9> toolNum{};  // what is chosen in each group; among the objects -1 for none

    // The button went down. Ctrl always bulldozes.
    void WallWand(platform::Point point, bool isCtrlDown);
    // The mouse moves on, still held, after the tool has returned: objects are built along its way.
    void DragOn(platform::Point point);
    // What the centre tool does, whatever the tool.
    void Center(platform::Point point);

    // Outlines the tiles that the tool would work on there. After a click it waits for another tile.
    void MaintainCursor(platform::Point point);
    void KillCursor() { view_.SetOutline({}); }

private:
    using Outline = std::function<std::vector<Tile>(Tile end)>;

    void DirtyTile(Tile tile) override { view_.DirtyTile(tile); }
    void Demolishing(std::span<Tile const> tiles, int frames) override;

    // The tile on which the button is released, while the outline shows what will be done. Shift gives up.
    std::optional<Tile> Select(Tile start, Outline const& outline);
    std::optional<Tile> AreaSelect(Tile start);
    void DirtTool(Tile tile, TerrainMode mode);
    void PlantTreesWater(Tile tile, bool water);
    bool DragZone(Tile start, int zone);
    bool DragLine(Tile start, Network network);
    bool DragHiway(Tile start);
    bool AddObject(Tile tile);
    std::vector<Tile> Footprint(Tile tile) const;
    // Lets the dust rise over what was taken down, then shows the city as it is now.
    void Update();
    void Answer(bool done, int sound);

    City& city_;
    CityView& view_;
    ToolWindow& window_;
    std::optional<Tile> clicked_;
    std::vector<std::vector<Tile>> dust_;  // by frame
};

}  // namespace winkivra
