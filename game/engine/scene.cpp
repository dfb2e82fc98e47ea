/*
 * Builds the picture of the city from a list of tiles that runs from far to near. RenderScene
 * takes groups of tiles from the end of that list; ground, models and movers of a group put their
 * faces into the shared seenFaces, which orders them, and the result goes into the polygon queue.
 * The queue has to be reset before the first group, told after each group that the next lies
 * behind it, and flushed at the end. RenderObjectList collects and orders in the same way but
 * paints at once, without the queue.
 */
#include "game/engine/scene.h"

#include <optional>
#include <utility>

#include "game/engine/glade.h"
#include "game/engine/ground_drawing.h"
#include "game/engine/ground_grid.h"
#include "game/engine/lighting.h"
#include "game/engine/polygon_queue.h"
#include "game/engine/seen_faces.h"
#include "platform/clock.h"

namespace tarmavox {

namespace {

// Stays as last set, from frame to frame. While it is false, models and movers are still drawn.
bool groundDrawn = true;

// Kept between frames, so that drawing allocates nothing.
SeenFaces seenFaces;

// Far faces are painted by cheaper drawers, and very far ones in one colour.
DrawnPolygon ChooseDrawing(DepthSortEntry const& seen) {
    // Entries without a face belong to the ground and bring their own drawer.
    if (!seen.face) return seenFaces.SlopeOf(seen);
    ViewState const& view = View();
    VRFace const& face = *seen.face;
    bool const plain = !(face.flags & (FaceFlag::kSprite | FaceFlag::kLine | FaceFlag::kPoint)) &&
                       face.polygonType != kRemapPolygon;
    // From exactly flatColourDepth on, a plain face is flat. Sprites, lines, points and remapped
    // faces keep their own type at any depth.
    int const type = plain && seen.depth >= view.flatColourDepth ? kFlatPolygon : face.polygonType;
    return {DrawerFor(type, BandOfDepth(view.draw, seen.depth), ViewTextures().objects),
            {seenFaces.Corners(seen), face.texture, face.colour, (face.flags & FaceFlag::kKeyed) != 0}};
}

void LightAndAdd(CellItem const& item, Deck const* deck = nullptr, Piece const* piece = nullptr) {
    if (!item.object || item.object->IsHidden()) return;
    LightPlacedObject(*item.object, MatrixTranspose(item.orientation));
    seenFaces.ProcessObjectFaces(View(), *item.object, ObjectView::Placed(*item.object), deck, piece);
}

// A border that doesn't cut leaves its side open, so a piece has from none to four borders.
Piece PieceOf(SceneMover const& mover) {
    Piece piece{.hasThin = mover.showsThin};
    ViewState const& view = View();
    auto const cut = [&](SceneMover::Border const& border, int axis, Fixed eye, bool keepsBeyond) {
        if (!border.cuts) return;
        Matrix4 const& turn = view.cameraMatrix;
        // The world axis as the camera sees it, with the distance counted from the eye: a border
        // at 164 with the eye at 100 gives 64.
        piece.borders[piece.borderCount++] = {
            {turn.m[0][axis], turn.m[1][axis], turn.m[2][axis]}, border.at - eye, keepsBeyond};
    };
    cut(mover.west, 0, view.cameraPosition.x, true);
    cut(mover.east, 0, view.cameraPosition.x, false);
    cut(mover.south, 2, view.cameraPosition.z, true);
    cut(mover.north, 2, view.cameraPosition.z, false);
    return piece;
}

// Whoever looks at the edge of a deck sees it before its pillars.
std::optional<Deck> DeckOf(CityCell const& cell) {
    if (cell.deckHeight == 0) return std::nullopt;
    return Deck{Fixed::FromInt(cell.deckHeight),
                View().cameraPosition.y >= Fixed::FromInt(cell.baseHeight) + cell.Underside()};
}

// A thing lies wholly on one side of a deck, even where it dips into it.
void AddMover(SceneMover const& mover, CityCell const* cell) {
    Piece const piece = PieceOf(mover);
    std::optional<Deck> const deck = cell ? DeckOf(*cell) : std::nullopt;
    if (!deck) return LightAndAdd(*mover.item, nullptr, &piece);
    constexpr Fixed kSunkIn = 4_fx, kFarAway = 10000_fx;
    // With the base at 0 and the deck at 100, a thing at 96 counts as above, one at 95 as below.
    bool const isAbove = mover.item->position.y + kSunkIn >= Fixed::FromInt(cell->baseHeight) + deck->height;
    // A deck moved 10000 units down or up can't divide the thing. The side of the eye stays that
    // of the real deck.
    Deck const wholly{isAbove ? -kFarAway : kFarAway, deck->eyeIsAbove};
    LightAndAdd(*mover.item, &wholly, &piece);
}

// Lines, points and sprites are shown with the nearest tile.
Piece PieceOf(CityCell const& cell, SceneTile const& tile, bool showsThin) {
    GroundGrid const& ground = Ground();
    Fixed const half = Fixed::FromInt(32 * cell.size), west = ground.position.x + ground.CornerX(tile.column),
                north = ground.position.z + ground.CornerZ(tile.row), east = west + kTileLength,
                south = north - kTileLength;
    Fixed const x = Fixed::FromInt(cell.originX), z = Fixed::FromInt(cell.originZ);
    // Cuts only at tile edges inside the cell, so that what juts out of the cell is kept. A cell
    // of size 2 at 0 runs from -64 to 64: a west edge at -64 doesn't cut, one at 0 does.
    return PieceOf({.showsThin = showsThin,
                    .west = {west, west > x - half},
                    .east = {east, east < x + half},
                    .south = {south, south > z - half},
                    .north = {north, north < z + half}});
}

void AddCellObjects(CityCell const& cell, Piece const* piece = nullptr) {
    Vector3 const origin{Fixed::FromInt(cell.originX), Fixed::FromInt(cell.baseHeight),
                         Fixed::FromInt(cell.originZ)};
    ObjectView const standing = ObjectView::Standing(View(), origin);
    std::optional<Deck> const deck = DeckOf(cell);
    for (CellObject const* link = cell.objects; link; link = link->next) {
        VRObject const* object = link->object;
        if (cell.flags & CityCell::kFar) {
            if (object->absentWhenFar) continue;
            if (object->farSubstitute) object = object->farSubstitute;
        }
        // Asked after the exchange for the far model, since the flag of the model that is really
        // shown decides.
        bool const ownMatrix = object->flags & ObjectFlag::kOwnMatrix;
        // A fresh copy for each object, because what is left out of one must not be missing from
        // the next.
        Piece shown = piece ? *piece : Piece();
        shown.hasOnlyYard = link->flags & cell.leftOut;
        if (link->flags & kGladeFlag)
            shown.leftOut = SceneGlade().ThingsOf(*object, origin, cell.Underside());
        seenFaces.ProcessObjectFaces(View(), *object, ownMatrix ? ObjectView::Placed(*object) : standing,
                                     deck ? &*deck : nullptr, &shown);
    }
}

// Draws tiles that share a cell, or a single one, with what stands there.
void DrawTogether(std::span<SceneTile const> tiles) {
    CityCell* const cell = tiles.front().cell;
    std::optional<Deck> const deck = cell ? DeckOf(*cell) : std::nullopt;
    seenFaces.Clear();
    if (groundDrawn && !(cell && cell->flags & CityCell::kCoversGround))
        DrawGround(tiles, seenFaces, deck ? &*deck : nullptr);
    // Groups come from near to far, so the first to reach a cell takes the counter and adds the
    // whole models; later groups find 0. It has to be raised again before the models can show once
    // more.
    bool const isNearest = cell && std::exchange(cell->visitCounter, 0) > 0;
    if (cell && cell->flags & CityCell::kInPieces) {
        for (SceneTile const& tile : tiles) {
            // The last tile of a group is its nearest.
            Piece const piece = PieceOf(*cell, tile, isNearest && &tile == &tiles.back());
            AddCellObjects(*cell, &piece);
        }
    } else if (isNearest) {
        AddCellObjects(*cell);
    }
    for (SceneTile const& tile : tiles)
        for (SceneMover const* mover = tile.movers; mover; mover = mover->next) AddMover(*mover, cell);
    // The farthest come first, as ContinueBehind expects when it turns the group round. The queue
    // copies the corners, so the next group may clear seenFaces.
    for (DepthSortEntry const* const seen : seenFaces.InOrder(View())) {
        DrawnPolygon const drawing = ChooseDrawing(*seen);
        if (drawing.drawer) EnqueuePolygon(drawing.drawer, drawing.polygon, seen->face);
    }
}

}  // namespace

void SetGroundDrawn(bool drawn) {
    groundDrawn = drawn;
}

void RenderScene(std::span<SceneTile const> tiles) {
    ResetPolygonQueue(platform::Milliseconds());
    SetupGroundTransform();
    while (!tiles.empty()) {
        // Tiles of cells A, B, B, where B has models, give the group B, B and then A. Only
        // neighbours in the list are joined, so a cell may come up in several groups.
        std::size_t first = tiles.size() - 1;
        CityCell const* const cell = tiles[first].cell;
        // Without a model over them, each is painted over those behind it.
        while (first > 0 && cell && cell->objects && tiles[first - 1].cell == cell) --first;
        DrawTogether(tiles.subspan(first));
        // Needed before the next group is added: it closes this one and notes what it covers, if
        // the visibility pass is on.
        ContinueBehind();
        tiles = tiles.first(first);
    }
    FlushPolygonQueue();
}

void RenderObjectList(CellItem* items) {
    seenFaces.Clear();
    for (CellItem const* item = items; item; item = item->next) LightAndAdd(*item);
    // Nothing is left out as covered here; later faces simply paint over earlier ones.
    for (DepthSortEntry const* const seen : seenFaces.InOrder(View())) {
        DrawnPolygon const drawing = ChooseDrawing(*seen);
        if (drawing.drawer) DrawPolygonNow(drawing.drawer, drawing.polygon, seen->face);
    }
}

void RenderFrameTextured(CellItem* items) {
    // The setting is shared by the whole view, so it is put back after this one list.
    Textures const chosen = std::exchange(ViewTextures().objects, Textures::On);
    RenderObjectList(items);
    ViewTextures().objects = chosen;
}

}  // namespace tarmavox
