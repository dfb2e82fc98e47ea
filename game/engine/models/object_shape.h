// Questions about the shape of a model, all in its own space: how high its surfaces lie, where something
// that moves meets it.
#pragma once

#include <optional>

#include "game/base/matrix.h"
#include "game/engine/models/object.h"

namespace tarmavox {

// The surface that a search of heights has found.
struct SurfaceHit {
    Fixed height;
    std::int32_t colour = 0;  // of the face; 0 when no face gave the result
    Vector3 offset;           // from the point to the middle of the face; for a wall its normal
    bool inside = false;      // the point lies well inside a nearly flat floor
};

enum class SurfaceSearch {
    Highest,  // the highest floor or sprite
    Layered,  // the floor on which something at height y stands, below bridges and ceilings
};

// The surface under a point. Floors count from `reach` outside their edges.
SurfaceHit GetObjectSurfaceHeight(VRObject const& object, Vector3 const& point, SurfaceSearch search,
                                  Fixed reach);
// The same with walls; ceilings count from `window` above the point.
SurfaceHit GetObjectSurfaceAt(VRObject const& object, Vector3 const& point, SurfaceSearch search, Fixed reach,
                              Fixed window);
// The height of a turned object at a point relative to its position.
Fixed GetObjectHeightAt(VRObject const& object, Matrix4 const& orientation, Vector3 const& point,
                        Fixed reach);

// The middle of the first face across the axis that overlaps the point; 0 if none. A negative sign asks for
// normals toward minus, a positive one for normals toward plus, 0 for all.
Fixed FindFacingFaceX(VRObject const& object, Fixed y, Fixed z, int sign, Fixed radius);
Fixed FindFacingFaceZ(VRObject const& object, Fixed x, Fixed y, int sign, Fixed radius);

struct FaceHit {
    VRFace const* face = nullptr;
    Fixed distance;  // negative when the movement began behind the face
};
// The first face, in the object's order, that a movement meets. The object counts as not turned.
std::optional<FaceHit> IntersectObjectFaces(Vector3 const& start, Vector3 const& direction, Fixed reach,
                                            Vector3 const& objectPosition, VRObject const& object);

// What is solid of a model over or under a point: from the top of a floor down to the ceiling below it.
struct Slab {
    Fixed bottom, top;
};
// Writes the slabs in line with the point, the highest first, and returns their number. Where no ceiling lies
// below a floor its slab is as thick as said, and 0 stands for all the way down.
std::size_t FindSlabs(VRObject const& object, Vector3 const& point, Fixed thickness, std::span<Slab> found);

// Whether a sprite, which is eight units wide, stands at the point.
bool HoldsSprite(VRObject const& object, Vector3 const& point);

// The share of the way from one point to another at which the first face is met, from either side; 1 when
// there is none.
double FreeShareOfWay(VRObject const& object, Vector3 const& from, Vector3 const& to);

// Which way a face looks, after its corners.
void SetPlane(VRFace& face, std::span<Vector3 const> vertices);
void TranslateObject(VRObject& object, Vector3 const& movement);
// The highest vertex; the lowest possible number without vertices.
Fixed GetObjectTop(VRObject const& object);

}  // namespace tarmavox
