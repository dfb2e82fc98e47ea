// Which models stand on a tile of the city, and how they are used.
#pragma once

#include <array>
#include <cstdint>

#include "game/engine/glade.h"
#include "game/world/tiles.h"

namespace tarmavox {

// What a model in a cell is for.
namespace ModelUse {
inline constexpr std::uint32_t kFlame = 1;
inline constexpr std::uint32_t kClearable = kGladeFlag;  // what lines or carries it gives way to the eye
inline constexpr std::uint32_t kMain = 4;                // the thing itself, where a cell has several models
inline constexpr std::uint32_t kScenery = 8;
inline constexpr std::uint32_t kPlot = 16;  // what a building stands on, or rails beside a road
inline constexpr std::uint32_t kRoad = 32;
inline constexpr std::uint32_t kRail = 64;
inline constexpr std::uint32_t kWires = 128;
inline constexpr std::uint32_t kBridge = 256;
inline constexpr std::uint32_t kLayered = 512;   // something can be below it as well as on it
inline constexpr std::uint32_t kRubble = 1024;   // one drives over it
inline constexpr std::uint32_t kBarrier = 2048;  // of a level crossing: it gives way to cars
inline constexpr std::uint32_t kHouse = 4096;    // gives way to the eye as a whole
inline constexpr std::uint32_t kDriven = kRoad | kRail | kBridge;
inline constexpr std::uint32_t kStanding = kMain | kRoad | kWires | kBridge;  // counts for a cell's height
}  // namespace ModelUse

struct TileModel {
    std::uint16_t id = 0;
    std::uint16_t use = 0;  // ModelUse
};

// The piece that begins on a tile.
struct TilePiece {
    std::array<TileModel, 3> models;
    int modelCount = 0;
    int size = 1;               // tiles along each side
    int baseHeight = 0;         // whole units
    int deckHeight = 0;         // CityCell::deckHeight
    bool coversGround = false;  // drawn without the land below it
    bool isHole = false;        // the last corner of a highway junction counts as empty from now on

    void Add(int id, std::uint32_t use) {
        models[modelCount++] = {static_cast<std::uint16_t>(id), static_cast<std::uint16_t>(use)};
    }
};

// A piece without models stands for bare ground.
TilePiece PieceOfTile(Tile tile);

// The model of a building, as it stands in a city that wasn't turned; -1 for codes that are no buildings.
int BuildingModelFor(int code);

// The smallest height of the corners of a square of tiles.
int GetMinTerrainHeight(Tile tile, int side);
// Whether all four corners are equally high.
bool IsFlatTile(Tile tile);

}  // namespace tarmavox
