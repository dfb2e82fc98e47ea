/*
 * Translates a content model face by face into the engine's record, keeping the order of the
 * faces. Corners go through Vertices, which fills the engine's shared vertex list and returns
 * indices into it, while the model's radius is gathered on the way. The size is checked at the
 * end, before anything is returned.
 */
#include "content/models/model_file.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <map>
#include <stdexcept>
#include <string>

namespace content {
namespace {

using tarmavox::Fixed;

// Corners that mean the same place must get the same numbers, or the ground shows between them.
tarmavox::Vector3 ToFixed(Vec point) {
    // Steps of 1/256 foot: 1.3 and 1.301 both become 333/256 and so share one vertex.
    auto const snapped = [](double value) { return Fixed::FromDouble(std::round(value * 256) / 256); };
    return {snapped(point.x), snapped(point.y), snapped(point.z)};
}

// Every corner once, however many faces meet there.
class Vertices {
public:
    explicit Vertices(std::vector<tarmavox::Vector3>& all) : all_(all) {}

    // The list's present length is offered as the number and kept only if the place is new, so it
    // must be read before the push. Numbers beyond 16 bits would wrap, but ToEngine throws long
    // before for such a list.
    std::uint16_t NumberOf(Vec point) {
        tarmavox::Vector3 const vertex = ToFixed(point);
        std::array const key{vertex.x.Raw(), vertex.y.Raw(), vertex.z.Raw()};
        auto const [found, isNew] = numbers_.try_emplace(key, static_cast<std::uint16_t>(all_.size()));
        if (isNew) all_.push_back(vertex);
        return found->second;
    }

private:
    std::map<std::array<std::int32_t, 3>, std::uint16_t> numbers_;
    std::vector<tarmavox::Vector3>& all_;
};

}  // namespace

tarmavox::Model ToEngine(Model const& model, std::uint32_t id) {
    tarmavox::Model engine;
    engine.id = id;
    Vertices vertices(engine.vertices);
    double radius = 0;
    for (Face const& face : model.faces) {
        // Light on the road is no part of a car's size.
        bool const isSolid = face.drawn != Drawn::Recolours;
        tarmavox::ModelFace& made = engine.faces.emplace_back();
        made.flags = face.flags;
        made.polygonType = static_cast<std::int32_t>(face.drawn);
        made.colour = face.colour;
        made.texture = face.texture;
        for (std::size_t corner = 0; corner < face.points.size(); ++corner) {
            // Relies on each face having as many coordinates as points, even where they mean
            // nothing.
            Uv const uv = face.uvs[corner];
            made.corners.push_back(
                {vertices.NumberOf(face.points[corner]), {Fixed::FromDouble(uv.u), Fixed::FromDouble(uv.v)}});
            // The distance is taken from the model's origin, not from the middle of its body.
            if (isSolid) radius = std::max(radius, Length(face.points[corner]));
        }
    }
    constexpr auto most = static_cast<std::size_t>(std::numeric_limits<std::int16_t>::max());
    // 32767 faces still pass, but at most 32766 vertices.
    if (engine.faces.size() > most || engine.vertices.size() >= most) {
        throw std::length_error("model " + std::to_string(id) + " is too large for its file");
    }
    engine.radius = Fixed::FromDouble(radius);
    return engine;
}

}  // namespace content
