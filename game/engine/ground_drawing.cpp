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

void DrawTriangle(std::array<ViewCorner, 3> const& triangle, Texture const* texture, std::uint8_t colour) {
    drawing.polygon.clear();
    if (drawing.clipper.Clip(View(), triangle, {}, drawing.polygon).count == 0) return;
    EnqueuePolygon(CellDrawerFor(KindOf(triangle), ViewTextures().ground),
                   {.vertices = drawing.polygon, .texture = texture, .value = colour}, nullptr);
}

}  // namespace

void SetupGroundTransform() {
    ++drawing.frame;
    drawing.corners.resize(Ground().heights.size());
}

void DrawGroundTile(SceneTile const& tile) {
    int const size = Ground().size;
    if (tile.row < 0 || tile.column < 0 || tile.row >= size || tile.column >= size) return;
    // The middles of the first and last texel of a tile.
    constexpr Fixed kFirst = 0.5_fx, kLast = 31.5_fx;
    ViewCorner const farLeft{&SeenCorner(tile.row, tile.column), {kFirst, kFirst}};
    ViewCorner const farRight{&SeenCorner(tile.row, tile.column + 1), {kLast, kFirst}};
    ViewCorner const nearLeft{&SeenCorner(tile.row + 1, tile.column), {kFirst, kLast}};
    ViewCorner const nearRight{&SeenCorner(tile.row + 1, tile.column + 1), {kLast, kLast}};
    auto const drawFirst = [&] {
        DrawTriangle({farLeft, farRight, nearLeft}, tile.ground, tile.groundColours[0]);
    };
    auto const drawSecond = [&] {
        DrawTriangle({farRight, nearRight, nearLeft}, tile.ground, tile.groundColours[1]);
    };
    // Where they make a ridge, the one on the camera's side hides the other.
    Vector3 const eye = View().cameraPosition - Ground().position;
    bool const isBesideFirst = eye.z - Ground().CornerZ(tile.row + 1) > eye.x - Ground().CornerX(tile.column);
    if (isBesideFirst) {
        drawSecond();
        drawFirst();
    } else {
        drawFirst();
        drawSecond();
    }
}

}  // namespace tarmavox
