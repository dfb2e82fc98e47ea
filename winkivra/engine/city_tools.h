// Hands the mouse to the tool that is chosen, and shows what it does to the city.
#pragma once

#include <functional>

#include "winkivra/engine/city_view.h"
#include "winkivra/engine/tools.h"

namespace winkivra {

struct ToolKeys {
    bool ctrl = false, shift = false, cmd = false;
};

class CityTools : private CityWatcher {
public:
    CityTools(City& city, CityView& view, ToolWindow& window);
    ~CityTools();

    void Take(CityToolPtr tool);

    // The button goes down, and the drag begins. Ctrl always bulldozes.
    void WallWand(platform::Point point, ToolKeys keys);
    void Drag(platform::Point point, ToolKeys keys);
    void Release(platform::Point point, ToolKeys keys);
    // The window has lost the mouse.
    void GiveUp();
    // What the centre tool does, whatever the tool.
    void Center(platform::Point point);

    // Outlines the tiles that the tool would work on there. After a click it waits for another tile.
    void MaintainCursor(platform::Point point);
    void KillCursor() { view_.SetOutline({}); }

    // While there is dust over what was taken down, it rises by one frame with each call. False when it has
    // settled.
    bool IsDusty() const { return !dust_.empty(); }
    bool RaiseDust();

    // Ctrl has taken up the bulldozer.
    std::function<void()> onBulldoze = [] {};

private:
    void DirtyTile(Tile tile) override { view_.DirtyTile(tile); }
    void Demolishing(std::span<Tile const> tiles, int frames) override;
    // The tile that the mouse means.
    std::optional<Tile> At(platform::Point point);
    // Where the tool works.
    std::optional<Tile> Aim(platform::Point point, ToolKeys keys);
    void Update();

    City& city_;
    CityView& view_;
    ToolHand hand_;
    CityToolPtr tool_ = MakeCentre();
    CityToolPtr inUse_;  // from the press to the release
    std::optional<Tile> clicked_;
    struct Work {
        Tile tile;
        int altitude;  // before it
        platform::Point point;
        int timesDrawn;
    };
    std::optional<Work> last_;             // where the mouse hasn't left since
    std::vector<std::vector<Tile>> dust_;  // by frame
    int dustFrame_ = 0;
};

}  // namespace winkivra
