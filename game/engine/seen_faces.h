// The faces of one cell's objects that the camera sees, projected, in the order in which they are painted.
#pragma once

#include <array>
#include <span>
#include <utility>
#include <vector>

#include "game/engine/clipping.h"
#include "game/engine/models/object.h"
#include "game/engine/painting_order.h"

namespace tarmavox {

struct DepthSortEntry {
    VRFace const* face = nullptr;  // null: a slope
    // Painted in this order: what lies on the ground, what a deck hides, all else.
    enum Layer : std::int8_t { kGround, kBeyondDeck, kOpen, kLayers };
    Fixed depth;
    std::int32_t firstCorner = 0;
    std::int16_t cornerCount = 0;
    std::int16_t slope = 0;  // its number
    Vector3 normal;          // seen from the camera
};

struct DrawnPolygon {
    Drawer drawer = nullptr;
    PolygonHeader polygon;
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

// A level plane that divides a cell's objects. What lies on its other side is painted before it, however
// near.
struct Deck {
    Fixed height;  // among the object's vertices
    bool eyeIsAbove = true;

    bool Hides(VRObject const& object, VRFace const& face) const;
};

// A part of an object.
struct Piece {
    bool hasThin = true;  // lines, points and sprites, which aren't cut
    std::array<ViewBorder, 4> borders{};
    int borderCount = 0;
    std::span<std::uint8_t const> leftOut = {};  // by vertex, if any
    bool hasOnlyYard = false;                    // of a house that gives way to the eye
};

class SeenFaces {
public:
    void Clear();
    void ProcessObjectFaces(ViewState const& view, VRObject const& object, ObjectView const& objectView,
                            Deck const* deck = nullptr, Piece const* piece = nullptr);
    // A slope of the ground takes its turn among the faces, unless something lies on it.
    void AddSlope(DrawnPolygon const& slope, Vector3 const& normal, Deck const* deck);
    // Layer by layer, in each but the first what is hidden before what hides it.
    std::span<DepthSortEntry const* const> InOrder(ViewState const& view);
    std::span<ScreenVertex const> Corners(DepthSortEntry const& seen) const {
        return std::span(corners_).subspan(seen.firstCorner, seen.cornerCount);
    }
    DrawnPolygon SlopeOf(DepthSortEntry const& seen) const;

private:
    // The depth, farthest first, above the face's number: faces of equal depth keep their order, else they
    // would flicker.
    using SortKey = std::int64_t;
    DepthSortEntry const& FaceOf(SortKey key) const { return faces_[static_cast<std::uint32_t>(key)]; }

    bool IsFaceCovered(VRFace const& face) const;
    struct Sight {
        bool outOfSight = false, covered = false;
        ScreenBox box;
    };
    Sight SightOf(ViewState const& view, std::span<Vector3 const> points, ObjectView const& objectView);
    void AddSprite(ViewState const& view, VRObject const& object, VRFace const& face);
    void AddFace(ViewState const& view, VRFace const& face);
    SortKey Keep(DepthSortEntry const& seen);
    void List(VRFace const& face, int firstCorner, int cornerCount, Fixed depth);
    DepthSortEntry::Layer LayerOf(VRFace const& face) const;
    void OrderLayer(ViewState const& view, DepthSortEntry::Layer layer);

    std::vector<DepthSortEntry> faces_;
    std::array<std::vector<SortKey>, DepthSortEntry::kLayers> keys_;
    // What lies flat on something else, like oil or a yard: by its height within the model.
    std::array<std::vector<std::pair<Fixed, SortKey>>, DepthSortEntry::kLayers> lying_;
    std::vector<ScreenVertex> corners_;
    std::vector<DrawnPolygon> slopes_;
    std::vector<SortKey> slopeKeys_;
    DepthSortEntry::Layer slopesLayer_ = DepthSortEntry::kOpen;
    // Of the object at hand.
    VRObject const* object_ = nullptr;
    Deck const* deck_ = nullptr;
    bool isYard_ = false;
    std::span<ViewBorder const> borders_;
    Matrix4 const* turn_ = nullptr;
    std::vector<ViewVertex> vertices_;
    std::vector<ViewCorner> polygon_;
    PolygonClipper clipper_;

    PaintingOrder paintingOrder_;
    std::vector<DepthSortEntry const*> ordered_;
};

}  // namespace tarmavox
