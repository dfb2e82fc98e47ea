// The faces of one cell's objects that the camera sees, projected, in the order in which they are painted.
#pragma once

#include <span>
#include <vector>

#include "game/engine/clipping.h"
#include "game/engine/object.h"

namespace tarmavox {

struct SeenFace {
    VRFace const* face = nullptr;
    Fixed depth;
    std::int32_t order = 0;  // in which it was found
    std::int32_t firstCorner = 0, cornerCount = 0;
};

// How an object's vertices are seen: moved, then turned into the camera's space.
struct ObjectView {
    Vector3 shift;
    Matrix4 matrix;
    Vector3 eye;  // the camera among the object's vertices

    // For things that PlaceObject has placed.
    static ObjectView Placed(VRObject const& object);
    // For what stands unturned at a point of the world. All of it is rounded alike, so that neighbours meet.
    static ObjectView Standing(ViewState const& view, Vector3 const& origin);
};

class SeenFaces {
public:
    void Clear();
    void Add(ViewState const& view, VRObject const& object, ObjectView const& objectView);
    // The first layer, then the others from the farthest to the nearest.
    std::span<SeenFace const> InOrder();
    std::span<ScreenVertex const> Corners(SeenFace const& seen) const {
        return std::span(corners_).subspan(seen.firstCorner, seen.cornerCount);
    }

private:
    void AddSprite(ViewState const& view, VRObject const& object, VRFace const& face);
    void AddFace(ViewState const& view, VRFace const& face);
    void List(VRFace const& face, int firstCorner, int cornerCount, Fixed depth);

    std::vector<SeenFace> faces_;
    std::vector<ScreenVertex> corners_;
    // Of the object at hand.
    std::vector<ViewVertex> vertices_;
    std::vector<ViewCorner> polygon_;
    PolygonClipper clipper_;
};

}  // namespace tarmavox
