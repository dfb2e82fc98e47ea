// What stands in the world's cells, and drawing it.
#pragma once

#include <cstdint>
#include <span>

#include "game/base/matrix.h"
#include "game/engine/models/object.h"

namespace tarmavox {

// A model that belongs to a cell for good. Its vertices are relative to the cell's origin.
struct CellObject {
    CellObject* next = nullptr;
    VRObject* object = nullptr;
    std::uint32_t flags = 0;  // the world's: a scene knows the glade's, and what CityCell::leftOut says
};

// Something that can move: a vehicle's part, a projectile, a flame.
struct CellItem {
    CellItem* next = nullptr;    // in the cell where it is
    VRObject* object = nullptr;  // must have been placed (PlaceObject)
    std::uint16_t flags = 0;
    std::int16_t owner = 0;
    Fixed radius;
    Fixed top;
    Vector3 position;
    Matrix4 orientation = Matrix4::Identity();
};

struct CityCell {
    std::uint16_t flags = 0;
    std::int16_t originX = 0, baseHeight = 0, originZ = 0;  // whole units
    std::uint16_t size = 1;                                 // cells along each side
    // How many entries of this frame's list show the cell; its objects are drawn with the last of them.
    std::uint16_t visitCounter = 0;
    std::int16_t deckHeight = 0;  // over the base, of what one can both drive on and pass under; 0: nothing
    std::uint32_t leftOut = 0;    // of objects with any of these flags only the yard is drawn
    CellObject* objects = nullptr;
    CellItem* movers = nullptr;  // linked by next; drawn with the tiles that they reach into

    // Whether or not its model has an underside.
    static constexpr Fixed kDeckThickness = 5_fx;
    // Where the air below a deck ends, over the base. Without a deck it doesn't.
    constexpr Fixed Underside() const {
        return deckHeight == 0 ? 32000_fx : Fixed::FromInt(deckHeight) - kDeckThickness;
    }

    static constexpr std::uint16_t kCoversGround = 1;   // the ground below isn't drawn
    static constexpr std::uint16_t kFar = 2;            // objects are replaced by their far substitutes
    static constexpr std::uint16_t kInPieces = 0x4000;  // each of its tiles shows what stands on it
};

// What one tile shows of something that moves, or of a building in pieces. Each tile is painted over the
// farther ones, so whatever reaches over a border is cut there.
struct SceneMover {
    SceneMover const* next = nullptr;
    CellItem const* item = nullptr;
    bool showsThin = true;  // lines, points and sprites aren't cut: one of its tiles shows them whole
    struct Border {
        Fixed at;
        bool cuts = false;
    } west, east, south, north;
};

// One tile of the ground grid with the cell that stands on it.
struct SceneTile {
    CityCell* cell = nullptr;  // null: bare ground
    int row = 0, column = 0;   // in the ground grid
    Texture const* ground = nullptr;
    std::uint8_t groundColours[2] = {};  // of its two triangles when the ground has no textures
    bool isWater = false;                // waves hide nothing of what stands in them
    SceneMover const* movers = nullptr;  // linked by next
};

// Draws a frame: the tiles in their order, the farthest first.
void RenderScene(std::span<SceneTile const> tiles);
// Leaves the ground out of all frames.
void SetGroundDrawn(bool drawn);

// Draws a chain of placed things (linked by next) at once.
void RenderObjectList(CellItem* items);
// The same with textures, whatever the player has chosen for the city. For views inside screens.
void RenderFrameTextured(CellItem* items);

}  // namespace tarmavox
