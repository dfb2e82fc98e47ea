// The tools that change a city. Each hears the mouse in tiles, from the press to the release.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "winkivra/engine/bridges.h"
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
    virtual void mKivraSound(int number) = 0;
    virtual void CenterOn(Tile tile) = 0;
};

// All that a tool works with.
struct ToolHand {
    City& city;
    ToolWindow& window;
    bool isUnderground = false;  // what the view shows
    bool isInSight = true;       // the mouse, which may have left the window during a drag
    bool isShiftDown = false, isCmdDown = false;
    int zone = 1;  // the kind that was chosen last, for buildings that have none

    void Answer(bool done, int sound) const { window.mKivraSound(done ? sound : kSoundRefused); }
};

class CityTool {
public:
    virtual ~CityTool() = default;

    virtual void TakeUp(ToolHand&) {}
    virtual void Press(ToolHand&, Tile) {}
    // At every move while the button is held. Nothing off the map.
    virtual void Move(ToolHand&, std::optional<Tile>) {}
    virtual void Release(ToolHand&, std::optional<Tile>) {}
    // The window has lost the mouse.
    virtual void GiveUp(ToolHand&) {}

    // What lights up under the pointer, and during a drag.
    virtual std::vector<Tile> Footprint(Tile at) const { return {at}; }
    virtual std::vector<Tile> Selection(City const&) const { return {}; }
};
using CityToolPtr = std::shared_ptr<CityTool>;

enum class Dozing { kDemolish, kLevel, kRaise, kLower };
CityToolPtr MakeDozer(Dozing mode);
CityToolPtr MakeZoner(int zone, ToolSound sound);
CityToolPtr MakeDezoner();
CityToolPtr MakeWater();
CityToolPtr MakeTrees();
CityToolPtr MakeLine(Network network);
CityToolPtr MakeHighway();
// Builds with a single click. Without a sound it is silent; with a report the engineers say why it can't.
CityToolPtr MakeBuilder(bool (*build)(City&, Tile), std::optional<ToolSound> sound,
                        std::optional<BridgeReport> report = {});
CityToolPtr MakeObject(int object);
CityToolPtr MakeCentre();

}  // namespace winkivra
