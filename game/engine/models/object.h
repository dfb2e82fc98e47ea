// The things that the engine draws: models made of vertices and faces, found by their id.
#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "game/base/matrix.h"
#include "game/engine/models/face.h"
#include "game/engine/models/model_file.h"

namespace tarmavox {

// Its owner holds it by ObjectPtr; while it exists FindObject knows it. Faces may be changed freely; vertices
// are shared with the clones of the object.
struct VRObject {
    std::uint32_t const id;
    std::uint32_t flags = 0;  // ObjectFlag
    Vector3 origin;
    Fixed radius;
    std::span<Vector3> vertices;
    // The corners of a box around all vertices, kept up by MeasureObject. Only large objects have one, which
    // tells sooner that nothing of them is in sight.
    std::vector<Vector3> box;
    std::vector<VRFace> faces;

    // What is drawn instead in cells far away.
    VRObject* farSubstitute = nullptr;
    bool absentWhenFar = false;

    Matrix4 viewMatrix = Matrix4::Identity();  // from the object to the camera, set by PlaceObject

    VRObject(VRObject const&) = delete;
    VRObject& operator=(VRObject const&) = delete;
    ~VRObject();

    bool IsHidden() const { return flags & ObjectFlag::kHidden; }

private:
    friend struct ObjectMaker;
    explicit VRObject(std::uint32_t objectId) : id(objectId) {}

    // What clones share.
    struct Shape {
        std::vector<Vector3> vertices;
        std::vector<std::uint16_t> corners;
        std::vector<TexturePoint> sharePoints;
    };
    std::shared_ptr<Shape> shape_;
    std::vector<TexturePoint> texturePoints_;
};

using ObjectPtr = std::unique_ptr<VRObject>;

// All of these give null, with LastEngineError() set, when too many objects exist.
ObjectPtr CreateObject(Model const& model);
// Shares the vertices of the source; its faces are its own.
ObjectPtr CloneObject(VRObject const& source);
// Shares nothing.
ObjectPtr CopyObject(VRObject const& source);
// Vertices hanging below one another, joined by lines.
ObjectPtr CreateLineStripObject(int vertexCount, std::int32_t colour, Fixed spacing);
// Single points, all at the origin at first. Point i has the colour i.
ObjectPtr CreatePointsObject(int count, std::int32_t polygonType);

// After its vertices were moved.
void MeasureObject(VRObject& object);

inline constexpr int kMaxObjects = 64'000;
// The oldest object of that id that isn't kept from being found; null if there is none.
VRObject* FindObject(std::uint32_t id);
// Calls the function with every object that exists.
void ForEachObject(std::function<void(VRObject&)> const& call);

enum class ObjectState { Show, Hide, OwnMatrix, CellMatrix, Findable, Marked, Unmarked };
void SetObjectState(VRObject& object, ObjectState state);

struct ObjectPlacement {
    Vector3 position;
    Vector3 scale = {1_fx, 1_fx, 1_fx};
    Matrix4 orientation = Matrix4::Identity();  // from the object to the world
};
enum class PlacementScale { Object, World, None };  // along the object's axes or the world's
// Puts the object where the present camera sees it. Only objects with their own matrix are drawn there.
void PlaceObject(VRObject& object, ObjectPlacement const& placement,
                 PlacementScale scale = PlacementScale::None);

}  // namespace tarmavox
