/*
 * Builds the objects that are drawn and keeps a registry, by id, of those alive. ObjectMaker fills
 * a new object, ties it to a shape that clones share, points its faces into that shape and enters
 * it in the registry; the destructor takes it out again. CreateObject then adds planes, lighting
 * and a bounding box, which line strips and point objects go without. The registry holds plain
 * pointers and owns nothing, so searches give access but no ownership.
 */
#include "game/engine/models/object.h"

#include <algorithm>
#include <unordered_map>

#include "game/engine/engine_error.h"
#include "game/engine/lighting.h"
#include "game/engine/models/object_shape.h"
#include "game/engine/view.h"

namespace tarmavox {

namespace {

struct ObjectList {
    std::unordered_map<std::uint32_t, std::vector<VRObject*>> byId;  // the oldest first
    int count = 0;
};

// Never destroyed: objects that live until the program ends still leave it.
ObjectList& Objects() {
    static ObjectList& list = *new ObjectList;
    return list;
}

}  // namespace

VRObject::~VRObject() {
    // An object that Register turned down dies here too, without having been listed. Then the
    // lookup makes an empty list, the erase finds nothing, the count stays, and the empty list
    // goes again.
    auto& sameId = Objects().byId[id];
    if (std::erase(sameId, this)) --Objects().count;
    if (sameId.empty()) Objects().byId.erase(id);
}

// As a friend it reaches the private constructor and shape of VRObject. Make and Copy end in the
// same order: texture points complete, then UseShape, PointFacesToCorners and Register.
struct ObjectMaker {
    static ObjectPtr Register(ObjectPtr object) {
        // With 63'999 objects one more still fits; at 64'000 the new one is refused and, being
        // owned here, destroyed.
        if (Objects().count >= kMaxObjects) {
            SetEngineError(EngineError::TooManyObjects);
            return nullptr;
        }
        Objects().byId[object->id].push_back(object.get());
        ++Objects().count;
        return object;
    }

    static void UseShape(VRObject& object, std::shared_ptr<VRObject::Shape> shape) {
        // The span looks into the shape's own vector, which must not grow or shrink from here on.
        // Moving the shared pointer leaves that vector where it is.
        object.vertices = shape->vertices;
        object.shape_ = std::move(shape);
    }

    // Every face gets its own stretch of the object's corners, in order.
    static void PointFacesToCorners(VRObject& object) {
        // Faces of 4 and 3 corners start at 0 and 4, and the arrays need 7 entries. The faces keep
        // plain pointers, so texturePoints_ and the shape's arrays have to be complete before this
        // runs.
        std::size_t corner = 0;
        for (VRFace& face : object.faces) {
            face.vertices = &object.shape_->corners[corner];
            face.sharePoints = &object.shape_->sharePoints[corner];
            face.texturePoints = &object.texturePoints_[corner];
            corner += face.vertexCount;
        }
    }

    static ObjectPtr Make(Model const& model) {
        ObjectPtr object(new VRObject(model.id));
        object->flags = model.flags;
        object->origin = model.origin;
        object->radius = model.radius;

        auto shape = std::make_shared<VRObject::Shape>();
        shape->vertices = model.vertices;
        for (ModelFace const& source : model.faces) {
            VRFace& face = object->faces.emplace_back();
            face.flags = source.flags;
            face.polygonType = source.polygonType;
            face.colour = source.colour;
            face.textureId = source.texture;
            face.vertexCount = static_cast<int>(source.corners.size());
            for (ModelCorner const& corner : source.corners) {
                shape->corners.push_back(corner.vertex);
                shape->sharePoints.push_back(corner.texture);
            }
        }
        object->texturePoints_ = shape->sharePoints;
        UseShape(*object, std::move(shape));
        PointFacesToCorners(*object);
        return Register(std::move(object));
    }

    static ObjectPtr Copy(VRObject const& source, std::shared_ptr<VRObject::Shape> shape) {
        ObjectPtr object(new VRObject(source.id));
        object->flags = source.flags;
        object->origin = source.origin;
        object->radius = source.radius;
        object->box = source.box;
        // Until PointFacesToCorners runs, the copied faces still point into the arrays of the
        // source.
        object->faces = source.faces;
        object->farSubstitute = source.farSubstitute;
        object->absentWhenFar = source.absentWhenFar;
        object->viewMatrix = source.viewMatrix;
        // Taken through the pointers of the faces, not from the source's array, so that each face
        // brings along the points it uses at present, packed in face order.
        for (VRFace const& face : source.faces) {
            object->texturePoints_.insert(object->texturePoints_.end(), face.texturePoints,
                                          face.texturePoints + face.vertexCount);
        }
        UseShape(*object, std::move(shape));
        PointFacesToCorners(*object);
        return Register(std::move(object));
    }

    static ObjectPtr Clone(VRObject const& source) { return Copy(source, source.shape_); }
    static ObjectPtr FullCopy(VRObject const& source) {
        return Copy(source, std::make_shared<VRObject::Shape>(*source.shape_));
    }
};

ObjectPtr CreateObject(Model const& model) {
    ObjectPtr object = ObjectMaker::Make(model);
    if (!object) return nullptr;
    for (VRFace& face : object->faces) SetPlane(face, object->vertices);
    // The origin becomes zero, as the vertices now count from it. The box is measured only after
    // this move, or it would lie where the vertices were.
    if (object->flags & ObjectFlag::kRecentre) {
        for (Vector3& vertex : object->vertices) vertex -= object->origin;
        object->origin = {};
    }
    LightSmoothFaces(*object);
    MeasureObject(*object);
    return object;
}

void MeasureObject(VRObject& object) {
    constexpr std::size_t kWorthwhile = 24;  // vertices
    constexpr std::uint32_t kReachesFarther = FaceFlag::kLine | FaceFlag::kPoint | FaceFlag::kSprite;
    object.box.clear();
    auto const reachesFarther = [](VRFace const& face) { return (face.flags & kReachesFarther) != 0; };
    // Lines, points and sprites may reach beyond their vertices, so a box around those would be
    // too small. The old box is gone by now, so an object that no longer qualifies has none.
    if (object.vertices.size() < kWorthwhile || std::ranges::any_of(object.faces, reachesFarther)) return;
    Vector3 least = object.vertices[0], most = least;
    for (Vector3 const& at : object.vertices) {
        least = {Min(least.x, at.x), Min(least.y, at.y), Min(least.z, at.z)};
        most = {Max(most.x, at.x), Max(most.y, at.y), Max(most.z, at.z)};
    }
    for (Fixed const x : {least.x, most.x})
        for (Fixed const y : {least.y, most.y})
            for (Fixed const z : {least.z, most.z}) object.box.push_back({x, y, z});
}

ObjectPtr CloneObject(VRObject const& source) {
    return ObjectMaker::Clone(source);
}
ObjectPtr CopyObject(VRObject const& source) {
    return ObjectMaker::FullCopy(source);
}

ObjectPtr CreateLineStripObject(int vertexCount, std::int32_t colour, Fixed spacing) {
    Model model;
    // Half of spacing times count: 5 vertices 2 apart give 5, while they hang at 0, -2, -4, -6 and
    // -8 and four lines join them. One vertex gives no line.
    model.radius = Fixed::FromRaw((spacing * vertexCount).Raw() >> 1);
    for (int i = 0; i < vertexCount; ++i) model.vertices.push_back({Fixed(), -(spacing * i), Fixed()});
    for (int i = 0; i + 1 < vertexCount; ++i) {
        ModelFace line;
        line.flags = FaceFlag::kDrawable | FaceFlag::kLine;
        line.polygonType = kLinePolygon;
        line.colour = colour;
        line.corners = {{static_cast<std::uint16_t>(i), {}}, {static_cast<std::uint16_t>(i + 1), {}}};
        model.faces.push_back(std::move(line));
    }
    return ObjectMaker::Make(model);
}

ObjectPtr CreatePointsObject(int count, std::int32_t polygonType) {
    Model model;
    model.vertices.resize(count);
    for (int i = 0; i < count; ++i) {
        ModelFace point;
        point.flags = FaceFlag::kDrawable | FaceFlag::kPoint;
        point.polygonType = polygonType;
        point.colour = i;
        point.corners = {{static_cast<std::uint16_t>(i), {}}};
        model.faces.push_back(std::move(point));
    }
    return ObjectMaker::Make(model);
}

VRObject* FindObject(std::uint32_t id) {
    auto const found = Objects().byId.find(id);
    if (found == Objects().byId.end()) return nullptr;
    for (VRObject* object : found->second) {
        if (!(object->flags & ObjectFlag::kNotFound)) return object;
    }
    return nullptr;
}

void ForEachObject(std::function<void(VRObject&)> const& call) {
    // The call must not create or destroy objects: either changes the lists that these loops are
    // walking through.
    for (auto const& [id, objects] : Objects().byId) {
        for (VRObject* object : objects) call(*object);
    }
}

void SetObjectState(VRObject& object, ObjectState state) {
    auto const set = [&](std::uint32_t flag) { object.flags |= flag; };
    auto const clear = [&](std::uint32_t flag) { object.flags &= ~flag; };
    switch (state) {
        case ObjectState::Show:
            return clear(ObjectFlag::kHidden);
        case ObjectState::Hide:
            return set(ObjectFlag::kHidden);
        case ObjectState::OwnMatrix:
            return set(ObjectFlag::kOwnMatrix);
        case ObjectState::CellMatrix:
            return clear(ObjectFlag::kOwnMatrix);
        case ObjectState::Findable:
            return clear(ObjectFlag::kNotFound);
        case ObjectState::Marked:
            return set(ObjectFlag::kMarked);
        case ObjectState::Unmarked:
            return clear(ObjectFlag::kMarked);
    }
}

void PlaceObject(VRObject& object, ObjectPlacement const& placement, PlacementScale scale) {
    Matrix4 toWorld = placement.orientation;
    // The scale goes in before the position is added, so that the position isn't scaled. The
    // camera's matrix is part of the result, which therefore has to be set again when the camera
    // moves.
    if (scale == PlacementScale::Object) MatrixScaleColumns(placement.scale, toWorld);
    if (scale == PlacementScale::World) MatrixScaleRows(placement.scale, toWorld);
    toWorld.SetTranslation(toWorld.Translation() + placement.position);
    object.viewMatrix = MatrixMultiply(View().cameraMatrix, toWorld);
}

}  // namespace tarmavox
