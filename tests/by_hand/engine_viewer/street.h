// A made-up piece of city for the engine's viewer and its benchmark: ground, houses, cars, trees, wires,
// lamps.
#pragma once

#include <deque>
#include <vector>

#include "game/engine/models/object_group.h"
#include "game/engine/scene.h"
#include "platform/palette.h"

namespace tarmavox {

enum class Daytime { Day, Night };

class Street {
public:
    explicit Street(Daytime daytime);

    // A frame of 640 x 480 or less, seen from a point.
    struct Frame {
        int width = 0, height = 0;
        std::vector<std::uint8_t> pixels;
    };
    void Look(Frame& frame, Vector3 const& from, int headingTenths, int pitchTenths);

    platform::Palette const& Colours() const { return palette_; }

private:
    static constexpr int kTiles = 41;  // along each side

    void MakeTextures();
    void MakeGround();
    void MakeCells();
    CityCell& CellAt(int row, int column) { return cells_[row * kTiles + column]; }
    void Build(int row, int column);
    void Furnish(int row, int column);
    void Stand(CityCell& cell, ObjectPtr object);
    void Put(CityCell& cell, ObjectPtr object, Vector3 const& position, int headingTenths);

    Daytime daytime_;
    platform::Palette palette_;
    ObjectGroup objects_;
    std::vector<CityCell> cells_;
    std::deque<CellObject> links_;
    std::deque<CellItem> items_;
    std::vector<SceneTile> tiles_;
    std::deque<SceneMover> movers_;
};

}  // namespace tarmavox
