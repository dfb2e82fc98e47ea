// The panel that tells the player where he stands: his money, his time, what is still asked of him, and what
// he carries.
#pragma once

#include <string>
#include <vector>

#include "game/display/image.h"
#include "game/formats/city_tile.h"

namespace tarmavox {

class ScenarioPanel {
public:
    // Once per step in which it is to be seen.
    void Collect();
    void Hide() { shown_ = false, painted_.clear(); }
    void DrawScenarioPanel(CBackBuffer& screen);

    std::vector<std::string> const& Lines() const { return lines_; }
    Rect Box() const;

private:
    void AddGoals();
    void AddScores();
    void AddPackages();
    // Only long ones widen the box.
    void AddShortLine(std::string line);
    void AddLongLine(std::string line);
    void DrawPanelBox(Rect const& box);

    bool shown_ = false;
    std::vector<std::string> lines_;
    std::size_t longest_ = 0;  // characters
    // Painted anew only when the lines have changed.
    CBackBuffer picture_;
    std::vector<std::string> painted_;
};

// " Northeast", with its blank.
char const* DirectionWords(Tile from, Tile to);

}  // namespace tarmavox
