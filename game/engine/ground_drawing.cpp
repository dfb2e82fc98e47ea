/*
 * Turns the tiles of a cell into triangles, clips them and hands them on, either straight to the
 * polygon queue or to the seen faces, where slopes are sorted among what stands on them.
 * SetupGroundTransform has to run before the first DrawGround of a frame: it makes the corners of
 * the last frame stale and fits their number to the grid. The corners are then transformed on
 * demand and shared by neighbouring tiles. All working memory lies in one static object, so
 * drawing can't be nested or run on two threads.
 */
#include "game/engine/ground_drawing.h"

#include <algorithm>
#include <array>
#include <vector>

#include "game/engine/clipping.h"
#include "game/engine/ground_grid.h"
#include "game/engine/polygon_queue.h"

namespace tarmavox {

namespace {

constexpr Fixed kNearGround = 128_fx;  // up to here the ground's texture follows its perspective

// Up to four tiles share a corner; it is looked at when the first of them is drawn.
struct GroundCorner {
    // Valid while `frame` equals that of the drawing. Frames count from 1, so a new corner with 0
    // is stale.
    ViewVertex seen;
    unsigned frame = 0;
};

// Which way a part of a hill looks, seen from the camera.
enum class Slope : std::uint8_t { None, Seen, LooksAway };

struct Triangle {
    std::array<ViewCorner, 3> corners;
    std::uint8_t colour;
    Texture const* texture;
    Fixed riseEast, riseNorth;  // over the length of a tile
    Slope slope;
};

struct GroundDrawing {
    std::vector<GroundCorner> corners;
    unsigned frame = 0;
    PolygonClipper clipper;
    std::vector<ScreenVertex> polygon;
    std::vector<Triangle> triangles;  // of the tiles at hand
} drawing;

// Transforms a corner at its first use in a frame. Triangles keep pointers to the result, so the
// list of corners must not be resized while they are in use.
ViewVertex const& SeenCorner(int row, int column) {
    GroundGrid const& ground = Ground();
    int const number = row * (ground.size + 1) + column;
    GroundCorner& corner = drawing.corners[number];
    if (corner.frame != drawing.frame) {
        // Moved before it is turned, like the models that stand on it, so that both meet without a gap.
        ViewState const& view = View();
        Vector3 const point{ground.CornerX(column), ground.heights[number], ground.CornerZ(row)};
        Vector3 const fromCamera = point + (ground.position - view.cameraPosition);
        corner = {LookAt(view, TransformDirection(fromCamera, view.cameraMatrix)), drawing.frame};
    }
    return corner.seen;
}

// One corner before the near plane makes the whole triangle Near, even if another lies beyond the
// far one. Without such corners, the first one that is close or in the fog decides.
CellKind KindOf(std::array<ViewCorner, 3> const& triangle) {
    unsigned beyond = 0;
    for (ViewCorner const& corner : triangle) beyond |= corner.vertex->beyond;
    if (beyond & kBeyondNear) return CellKind::Near;
    if (beyond & kBeyondFar) return CellKind::Fogged;
    for (ViewCorner const& corner : triangle) {
        if (corner.vertex->position.z <= kNearGround) return CellKind::Near;
        if (corner.vertex->position.z >= View().draw.fogStart) return CellKind::Fogged;
    }
    return CellKind::Plain;
}

// The rises are those over one tile length, so the normal is (-east, 64, -north) before it is
// scaled; level ground gives one straight up. Its height is never zero, so there is always a
// direction.
Vector3 NormalOf(Triangle const& triangle) {
    Vector3 normal{-triangle.riseEast, kTileLength, -triangle.riseNorth};
    FixedNormalize(normal);
    return normal;
}

// Adds both triangles of a tile. Where they make a ridge, the second one hides the first.
void AddTriangles(SceneTile const& tile) {
    GroundGrid& ground = Ground();
    // A tile needs the corners of the next row and column too, which the last tile still has:
    // there is one corner more than tiles.
    if (tile.row < 0 || tile.column < 0 || tile.row >= ground.size || tile.column >= ground.size) return;
    // The middles of the first and last texel of a tile.
    constexpr Fixed kFirst = 0.5_fx, kLast = 31.5_fx;
    ViewCorner const northWest{&SeenCorner(tile.row, tile.column), {kFirst, kFirst}};
    ViewCorner const northEast{&SeenCorner(tile.row, tile.column + 1), {kLast, kFirst}};
    ViewCorner const southWest{&SeenCorner(tile.row + 1, tile.column), {kFirst, kLast}};
    ViewCorner const southEast{&SeenCorner(tile.row + 1, tile.column + 1), {kLast, kLast}};
    Fixed const atNorthWest = ground.Height(tile.row, tile.column),
                atNorthEast = ground.Height(tile.row, tile.column + 1),
                atSouthWest = ground.Height(tile.row + 1, tile.column),
                atSouthEast = ground.Height(tile.row + 1, tile.column + 1);
    // The camera as seen from the north-east corner, which both triangles share: the tile is split
    // from there to the south-west.
    Vector3 const fromCorner =
        View().cameraPosition - ground.position -
        Vector3{ground.CornerX(tile.column + 1), atNorthEast, ground.CornerZ(tile.row)};
    auto const add = [&](std::array<ViewCorner, 3> const& corners, int colour, Fixed riseEast,
                         Fixed riseNorth) {
        // Height of the camera over the triangle's plane, times the tile length. Ten above the
        // corner over level ground gives 640. Ten above and 100 to the east, where the ground
        // rises by 32 a tile, gives 640 - 3200: the camera is below the plane, and the slope looks
        // away.
        double const above = fromCorner.y.ToDouble() * kTileLength.ToDouble() -
                             fromCorner.x.ToDouble() * riseEast.ToDouble() -
                             fromCorner.z.ToDouble() * riseNorth.ToDouble();
        Slope const slope = tile.isWater ? Slope::None : above < 0 ? Slope::LooksAway : Slope::Seen;
        drawing.triangles.push_back(
            {corners, tile.groundColours[colour], tile.ground, riseEast, riseNorth, slope});
    };
    auto const addFirst = [&] {
        add({northWest, northEast, southWest}, 0, atNorthEast - atNorthWest, atNorthWest - atSouthWest);
    };
    // The shared edge is the line where z equals x. A camera to the north-west of it, such as at x
    // = -100 and z = 0, is on the side of the first triangle, which then has to come last to cover
    // the other.
    bool const isBesideFirst = fromCorner.z > fromCorner.x;
    if (!isBesideFirst) addFirst();
    add({northEast, southEast, southWest}, 1, atSouthEast - atSouthWest, atNorthEast - atSouthEast);
    if (isBesideFirst) addFirst();
}

}  // namespace

void SetupGroundTransform() {
    ++drawing.frame;
    drawing.corners.resize(Ground().heights.size());
}

void DrawGround(std::span<SceneTile const> tiles, SeenFaces& seen, Deck const* deck) {
    drawing.triangles.clear();
    // All triangles are gathered before one is queued, since a single slope may decide how the
    // others are treated.
    for (SceneTile const& tile : tiles) AddTriangles(tile);
    bool const isBare = std::ranges::none_of(
        tiles, [](SceneTile const& tile) { return tile.movers || (tile.cell && tile.cell->objects); });
    // Sorting is needed only where something stands and some slope looks away. Otherwise all the
    // ground can go to the queue at once.
    bool const isHill =
        !isBare && std::ranges::count(drawing.triangles, Slope::LooksAway, &Triangle::slope) > 0;
    for (Triangle const& triangle : drawing.triangles) {
        drawing.polygon.clear();
        if (drawing.clipper.Clip(View(), triangle.corners, {}, drawing.polygon).count == 0) continue;
        // The kind comes from the whole triangle, not from what clipping left of it. The colour
        // goes along for drawers that use no texture.
        DrawnPolygon const ground{
            CellDrawerFor(KindOf(triangle.corners), ViewTextures().ground),
            {.vertices = drawing.polygon, .texture = triangle.texture, .value = triangle.colour}};
        if (isHill && triangle.slope == Slope::Seen)
            seen.AddSlope(ground, TransformDirection(NormalOf(triangle), View().cameraMatrix), deck);
        else
            EnqueuePolygon(ground.drawer, ground.polygon, nullptr);
    }
}

}  // namespace tarmavox
