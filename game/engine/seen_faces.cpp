/*
 * Collects what is painted of a cell, faces of objects and slopes of the ground, and puts it in
 * order. ProcessObjectFaces projects an object's vertices, drops faces that are turned away, out
 * of sight or covered, and has the rest clipped. Corners go to one shared list, while each face
 * gets an entry and a sort key in its layer. Clear comes before a new cell. InOrder is called
 * once, after everything has been added, because it moves the slopes' keys into a layer.
 */
#include "game/engine/seen_faces.h"

#include <algorithm>
#include <array>
#include <utility>

#include "game/engine/polygon_queue.h"

namespace tarmavox {

namespace {

// The camera's own place, seen from an object.
Vector3 EyeOf(Matrix4 const& toView) {
    // The transpose serves as the inverse of the rotation, which holds only for a matrix that
    // turns without scaling.
    return TransformDirection(-toView.Translation(), MatrixTranspose(toView));
}

// A face is seen when its normal points away from the eye. For a normal along an axis a comparison
// of signs is enough: with the eye at x = 10 and the face at x = 4 the difference is -6, so the
// face shows only without kNormalPositive. A face with none of these flags is never seen.
bool FacesEye(VRObject const& object, VRFace const& face, Vector3 const& eye) {
    Vector3 const toPlane = object.vertices[face.vertices[0]] - eye;
    Fixed const none;
    // Flags are set by the game as well: an oblique face may keep the axis that it once had.
    if (face.flags & FaceFlag::kOblique)
        return face.polygonType == kRemapPolygon || Dot(face.normal, toPlane) >= none;
    bool const positive = face.flags & FaceFlag::kNormalPositive;
    if (face.flags & FaceFlag::kNormalX) return (toPlane.x >= none) == positive;
    if (face.flags & FaceFlag::kNormalY) return (toPlane.y >= none) == positive;
    if (face.flags & FaceFlag::kNormalZ) return (toPlane.z >= none) == positive;
    return false;
}

// Paving and lawns with their kerbs, but not the wheels of parked cars.
bool BelongsToYard(VRObject const& house, VRFace const& face) {
    constexpr Fixed kWheel = 1_fx;
    return std::ranges::all_of(std::span(face.vertices, face.vertexCount),
                               [&](int vertex) { return house.vertices[vertex].y < kWheel; });
}

Fixed MeanDepth(std::span<ScreenVertex const> corners) {
    std::int64_t sum = 0;
    for (ScreenVertex const& corner : corners) sum += corner.z.Raw();
    return Fixed::FromRaw(static_cast<std::int32_t>(sum / static_cast<std::int64_t>(corners.size())));
}

// A sprite is kept as its centre and half its size: centre (100, 50) and half (8, 6) give the ends
// (92, 44) and (108, 56).
std::pair<ScreenVertex, ScreenVertex> EndsOfSprite(std::span<ScreenVertex const> corners) {
    ScreenVertex const &centre = corners[0], &half = corners[1];
    ScreenVertex topLeft = centre, bottomRight = centre;
    topLeft.x -= half.x, topLeft.y -= half.y;
    bottomRight.x += half.x, bottomRight.y += half.y;
    return {topLeft, bottomRight};
}

}  // namespace

ObjectView ObjectView::Placed(VRObject const& object) {
    return {{}, object.viewMatrix, EyeOf(object.viewMatrix)};
}

ObjectView ObjectView::Standing(ViewState const& view, Vector3 const& origin) {
    Vector3 const shift = origin - view.cameraPosition;
    Matrix4 turn = view.cameraMatrix;
    turn.SetTranslation({});
    return {shift, turn, -shift};
}

// Compares the middle of the face's height with a level 4 below the deck's. For a deck at 20 that
// is 16: an edge from 15 to 20 has its middle at 17.5 and counts as above, a ceiling at 15 as
// below.
bool Deck::Hides(VRObject const& object, VRFace const& face) const {
    Fixed lowest = object.vertices[face.vertices[0]].y, highest = lowest;
    for (int i = 1; i < face.vertexCount; ++i) {
        Fixed const y = object.vertices[face.vertices[i]].y;
        lowest = Min(lowest, y);
        highest = Max(highest, y);
    }
    // The deck and its edges count as above, a ceiling below it doesn't.
    bool const isAbove = lowest + highest > (height - 4_fx) * 2;
    return isAbove != eyeIsAbove;
}

void SeenFaces::Clear() {
    faces_.clear();
    corners_.clear();
    slopes_.clear();
    slopeKeys_.clear();
    for (std::vector<SortKey>& keys : keys_) keys.clear();
    for (auto& keys : lying_) keys.clear();
}

void SeenFaces::ProcessObjectFaces(ViewState const& view, VRObject const& object,
                                   ObjectView const& objectView, Deck const* deck, Piece const* piece) {
    object_ = &object;
    deck_ = deck;
    isYard_ = piece && piece->hasOnlyYard;
    borders_ = piece ? std::span(piece->borders).first(piece->borderCount) : std::span<ViewBorder const>();
    turn_ = &objectView.matrix;
    if (!object.box.empty()) {
        // The box is a first test that can spare projecting all the vertices. Its points in
        // vertices_ are overwritten by the next SightOf before any face looks there.
        Sight const sight = SightOf(view, object.box, objectView);
        if (sight.covered) NoteSpared();
        if (sight.covered || sight.outOfSight) return;
    }
    auto const [outOfSight, covered, box] = SightOf(view, object.vertices, objectView);
    if (covered) NoteSpared();
    // Most objects stand free, and the grid needn't be asked about each of their faces.
    bool const partlyCovered = !outOfSight && !covered && IsPartlyCovered(box);

    constexpr std::uint32_t kSeenFromAllSides = FaceFlag::kLine | FaceFlag::kPoint;
    std::uint32_t const left = piece && !piece->hasThin ? kSeenFromAllSides | FaceFlag::kSprite : 0;
    for (VRFace const& face : object.faces) {
        if (!(face.flags & FaceFlag::kDrawable) || face.IsHidden() || face.flags & left) continue;
        if (piece && !piece->leftOut.empty() && piece->leftOut[face.vertices[0]]) continue;
        if (isYard_ && !BelongsToYard(object, face)) continue;
        // Sprites don't wait for outOfSight, which judges by vertices alone; AddSprite has its own
        // checks. Lines and points have no side that could be turned away, and are added even if
        // covered.
        if (face.flags & FaceFlag::kSprite) {
            AddSprite(view, object, face);
        } else if (!outOfSight &&
                   (face.flags & kSeenFromAllSides || (!covered && FacesEye(object, face, objectView.eye) &&
                                                       !(partlyCovered && IsFaceCovered(face))))) {
            AddFace(view, face);
        }
    }
}

// Leaves the projected points in vertices_.
SeenFaces::Sight SeenFaces::SightOf(ViewState const& view, std::span<Vector3 const> points,
                                    ObjectView const& objectView) {
    LookAt(view, points, objectView.shift, objectView.matrix, vertices_);
    // Bits shared by all points mean that all lie beyond the same border, so nothing between them
    // can be in view. Points beyond different borders prove nothing. Without points all bits stay
    // set, and the object counts as out of sight.
    unsigned beyondForAll = ~0u, beyondForAny = 0;
    Sight sight;
    for (ViewVertex const& vertex : vertices_) {
        beyondForAll &= vertex.beyond;
        beyondForAny |= vertex.beyond;
        sight.box.Reach(vertex.x, vertex.y);
    }
    // Sprites reach farther than their vertices, and some faces are seen at any distance.
    sight.outOfSight = beyondForAll & ~unsigned{kBeyondFar};
    sight.covered =
        !sight.outOfSight && !(beyondForAny & (kBeyondNear | kBeyondNumbers)) && IsCovered(sight.box);
    return sight;
}

bool SeenFaces::IsFaceCovered(VRFace const& face) const {
    ScreenBox box;
    unsigned beyondForAll = ~0u;
    for (int i = 0; i < face.vertexCount; ++i) {
        ViewVertex const& vertex = vertices_[face.vertices[i]];
        if (vertex.beyond & (kBeyondNear | kBeyondNumbers)) return false;
        beyondForAll &= vertex.beyond;
        box.Reach(vertex.x, vertex.y);
    }
    if (beyondForAll || !IsCovered(box)) return false;
    NoteSpared();
    return true;
}

void SeenFaces::AddSprite(ViewState const& view, VRObject const& object, VRFace const& face) {
    ViewVertex const& centre = vertices_[face.vertices[0]];
    if (centre.beyond & (kBeyondNear | kBeyondFar | kBeyondNumbers)) return;
    // A puff that rises around the driver, or the spray before his bonnet, would fill his windscreen with its
    // texels.
    constexpr Fixed kNearest = 20_fx;
    Fixed const depth = centre.position.z;
    if (depth < kNearest) return;
    // The size is the difference of two vertices of the model and isn't turned with it, so the
    // sprite faces the camera. In onScreen the scales of length and depth cancel: 5 at depth 100
    // with a focal length of 320 gives 16.
    Vector3 const size = object.vertices[face.vertices[1]] - object.vertices[face.vertices[0]];
    auto const onScreen = [&](Fixed length, std::int32_t focal) {
        return static_cast<std::int32_t>(std::int64_t{length.Raw()} * focal / depth.Raw());
    };
    int const firstCorner = static_cast<int>(corners_.size());
    TexturePoint const *const topLeft = face.texturePoints, *const bottomRight = face.texturePoints + 1;
    corners_.push_back({centre.x, centre.y, depth, topLeft->u, topLeft->v});
    // This second corner is no place on the screen but half the sprite's size, as EndsOfSprite
    // expects.
    corners_.push_back({onScreen(size.x, view.focalX), onScreen(size.y, view.focalY), depth, bottomRight->u,
                        bottomRight->v});
    List(face, firstCorner, 2, depth);
}

void SeenFaces::AddFace(ViewState const& view, VRFace const& face) {
    if (std::ssize(polygon_) < face.vertexCount) polygon_.resize(face.vertexCount);
    for (int i = 0; i < face.vertexCount; ++i)
        polygon_[i] = {&vertices_[face.vertices[i]], face.texturePoints[i]};
    ClipRules const rules{
        .open = (face.flags & (FaceFlag::kLine | FaceFlag::kPoint)) != 0,
        .anyDistance = (face.flags & FaceFlag::kAnyDistance) != 0,
        .affine = (face.flags & FaceFlag::kAffineClip) != 0,
    };
    int const firstCorner = static_cast<int>(corners_.size());
    std::span<ViewCorner const> outline = std::span(polygon_).first(face.vertexCount);
    if (!rules.open) outline = clipper_.CutAtBorders(view, outline, borders_);
    if (outline.empty()) return;
    auto [count, depth] = clipper_.Clip(view, outline, rules, corners_);
    // The mean replaces the clipper's depth. The subspan runs to the end of corners_, which is
    // right only while this face's corners are the last ones there.
    if (face.flags & FaceFlag::kAverageDepth) {
        if (count <= 2) return;
        depth = MeanDepth(std::span(corners_).subspan(firstCorner));
    }
    if (count > 0) List(face, firstCorner, count, depth);
}

// A slope is sorted by its farthest corner and must have at least one. Its key waits in
// slopeKeys_, because only InOrder can tell whether anything lies on the ground.
void SeenFaces::AddSlope(DrawnPolygon const& slope, Vector3 const& normal, Deck const* deck) {
    std::span<ScreenVertex const> const corners = slope.polygon.vertices;
    DepthSortEntry const seen{.face = nullptr,
                              .depth = std::ranges::max(corners, {}, &ScreenVertex::z).z,
                              .firstCorner = static_cast<std::int32_t>(corners_.size()),
                              .cornerCount = static_cast<std::int16_t>(corners.size()),
                              .slope = static_cast<std::int16_t>(slopes_.size()),
                              .normal = normal};
    corners_.insert(corners_.end(), corners.begin(), corners.end());
    slopes_.push_back(slope);
    slopesLayer_ = deck && deck->eyeIsAbove ? DepthSortEntry::kBeyondDeck : DepthSortEntry::kOpen;
    slopeKeys_.push_back(Keep(seen));
}

DrawnPolygon SeenFaces::SlopeOf(DepthSortEntry const& seen) const {
    DrawnPolygon slope = slopes_[seen.slope];
    // The stored copy still points to the vertices that AddSlope was given. The span is set only
    // here, since corners_ may move while it grows.
    slope.polygon.vertices = Corners(seen);
    return slope;
}

SeenFaces::SortKey SeenFaces::Keep(DepthSortEntry const& seen) {
    faces_.push_back(seen);
    // The negative depth is in the upper half, so an ascending sort begins with the farthest. Raw
    // depth 2 and number 3 give -(2 << 32) + 3, whose lower 32 bits are 3 again for FaceOf.
    return -(SortKey{seen.depth.Raw()} << 32) + std::ssize(faces_) - 1;
}

void SeenFaces::List(VRFace const& face, int firstCorner, int cornerCount, Fixed depth) {
    DepthSortEntry::Layer const layer = LayerOf(face);
    SortKey const key = Keep({.face = &face,
                              .depth = depth,
                              .firstCorner = firstCorner,
                              .cornerCount = static_cast<std::int16_t>(cornerCount),
                              .normal = TransformDirection(face.normal, *turn_)});
    if (isYard_ || (face.flags & FaceFlag::kFirstLayer && layer != DepthSortEntry::kGround))
        lying_[layer].push_back({object_->vertices[face.vertices[0]].y, key});
    else
        keys_[layer].push_back(key);
}

// What moves may lie on a bridge or a hill, which aren't painted with the ground.
DepthSortEntry::Layer SeenFaces::LayerOf(VRFace const& face) const {
    if (isYard_ || (face.flags & FaceFlag::kFirstLayer && !(object_->flags & ObjectFlag::kOwnMatrix)))
        return DepthSortEntry::kGround;
    return deck_ && deck_->Hides(*object_, face) ? DepthSortEntry::kBeyondDeck : DepthSortEntry::kOpen;
}

std::span<DepthSortEntry const* const> SeenFaces::InOrder(ViewState const& view) {
    ordered_.clear();
    bool const hasGround =
        !keys_[DepthSortEntry::kGround].empty() || !lying_[DepthSortEntry::kGround].empty();
    std::vector<SortKey>& slopesLayer = keys_[hasGround ? DepthSortEntry::kGround : slopesLayer_];
    // The ground layer's keys aren't sorted, so only their place at the front has the slopes
    // painted before what lies on them.
    slopesLayer.insert(slopesLayer.begin(), slopeKeys_.begin(), slopeKeys_.end());
    for (auto const layer : {DepthSortEntry::kGround, DepthSortEntry::kBeyondDeck, DepthSortEntry::kOpen}) {
        std::vector<SortKey>& keys = keys_[layer];
        std::ranges::sort(lying_[layer]);
        if (layer == DepthSortEntry::kGround || keys.size() + lying_[layer].size() < 2) {
            for (SortKey const key : keys) ordered_.push_back(&FaceOf(key));
            for (auto const& [height, key] : lying_[layer]) ordered_.push_back(&FaceOf(key));
        } else {
            std::ranges::sort(keys);
            OrderLayer(view, layer);
        }
    }
    // The pointers lead into faces_ and hold until something is added or cleared.
    return ordered_;
}

void SeenFaces::OrderLayer(ViewState const& view, DepthSortEntry::Layer layer) {
    paintingOrder_.Clear();
    std::vector<SortKey>& keys = keys_[layer];
    auto const& lying = lying_[layer];
    auto const add = [&](SortKey key) {
        DepthSortEntry const& seen = FaceOf(key);
        std::span<ScreenVertex const> const corners = Corners(seen);
        // A sprite's corners aren't an outline, so its two ends are given instead. A slope has no
        // face, hence the test for null.
        if (seen.face && seen.face->flags & FaceFlag::kSprite) {
            auto const [topLeft, bottomRight] = EndsOfSprite(corners);
            paintingOrder_.Add(view, std::array{topLeft, bottomRight}, {});
        } else {
            paintingOrder_.Add(view, corners, seen.normal);
        }
    };
    for (auto const& [height, key] : lying) add(key);
    paintingOrder_.EndOfSorted();
    for (SortKey const key : keys) add(key);
    // The numbers count things as they were added, the lying ones first. With 2 of those, number 1
    // is lying[1] and number 4 is keys[2].
    int const lyingCount = static_cast<int>(lying.size());
    for (int const number : paintingOrder_.Find())
        ordered_.push_back(&FaceOf(number < lyingCount ? lying[number].second : keys[number - lyingCount]));
}

}  // namespace tarmavox
