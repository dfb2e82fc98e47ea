#include "game/engine/ground_drawing.h"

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
    ViewVertex seen;
    unsigned frame = 0;
};

struct GroundDrawing {
    std::vector<GroundCorner> corners;
    unsigned frame = 0;
    PolygonClipper clipper;
    std::vector<ScreenVertex> polygon;
} drawing;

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

struct Triangle {
    std::array<ViewCorner, 3> corners;
    std::uint8_t colour;
    Fixed riseEast, riseNorth;  // over the length of a tile
};

Vector3 NormalOf(Triangle const& triangle) {
    Vector3 normal{-triangle.riseEast, kTileLength, -triangle.riseNorth};
    FixedNormalize(normal);
    return normal;
}

SeenSlope Clipped(Triangle const& triangle, Texture const* texture) {
    drawing.polygon.clear();
    if (drawing.clipper.Clip(View(), triangle.corners, {}, drawing.polygon).count == 0) return {};
    return {CellDrawerFor(KindOf(triangle.corners), ViewTextures().ground),
            {.vertices = drawing.polygon, .texture = texture, .value = triangle.colour},
            {}};
}

void Draw(Triangle const& triangle, Texture const* texture) {
    SeenSlope const slope = Clipped(triangle, texture);
    if (slope.drawer) EnqueuePolygon(slope.drawer, slope.polygon, nullptr);
}

}  // namespace

void SetupGroundTransform() {
    ++drawing.frame;
    drawing.corners.resize(Ground().heights.size());
}

SeenSlope DrawGroundTile(SceneTile const& tile) {
    GroundGrid& ground = Ground();
    if (tile.row < 0 || tile.column < 0 || tile.row >= ground.size || tile.column >= ground.size) return {};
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
    Triangle const first{{northWest, northEast, southWest},
                         tile.groundColours[0],
                         atNorthEast - atNorthWest,
                         atNorthWest - atSouthWest};
    Triangle const second{{northEast, southEast, southWest},
                          tile.groundColours[1],
                          atSouthEast - atSouthWest,
                          atNorthEast - atSouthEast};
    // Where they make a ridge, the one on the camera's side hides the other.
    Vector3 const eye = View().cameraPosition - ground.position;
    Vector3 const ridge{ground.CornerX(tile.column + 1), atNorthEast, ground.CornerZ(tile.row)};
    bool const isBesideFirst = eye.z - ridge.z + kTileLength > eye.x - ridge.x + kTileLength;
    Triangle const &before = isBesideFirst ? first : second, &beyond = isBesideFirst ? second : first;
    Draw(beyond, tile.ground);
    bool const isRidge = atNorthEast + atSouthWest > atNorthWest + atSouthEast;
    bool const hides =
        isRidge && tile.cell && tile.cell->objects && Dot(NormalOf(beyond), eye - ridge) < Fixed();
    if (!hides) return Draw(before, tile.ground), SeenSlope();
    SeenSlope slope = Clipped(before, tile.ground);
    slope.normal = TransformDirection(NormalOf(before), View().cameraMatrix);
    return slope;
}

}  // namespace tarmavox
