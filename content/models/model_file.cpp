#include "content/models/model_file.h"

#include <algorithm>
#include <map>
#include <stdexcept>
#include <string>

#include "game/base/fixed.h"

namespace content {
namespace {

using tarmavox::ByteWriter;
using tarmavox::Fixed;
using tarmavox::operator""_tag;

constexpr std::size_t kNameLength = 17, kLargestCount = 32767;

// What the loader reserves its memory by.
struct Sizes {
    std::uint32_t references = 0, faces = 0, vertices = 0;
    Sizes& operator+=(Sizes const& other) {
        references += other.references, faces += other.faces, vertices += other.vertices;
        return *this;
    }
    void Write(ByteWriter& out) const {
        for (std::uint32_t const value : {0u, references, 0u, 0u, faces, vertices}) out.U32Le(value);
    }
};

std::uint32_t Raw(double value) { return static_cast<std::uint32_t>(Fixed::FromDouble(value).Raw()); }

// Every corner once, however many faces meet there.
class Vertices {
public:
    std::uint32_t NumberOf(Vec point) {
        std::array const key{Raw(point.x), Raw(point.y), Raw(point.z)};
        auto const [found, isNew] = numbers_.try_emplace(key, static_cast<std::uint32_t>(all_.size()) + 1);
        if (isNew) all_.push_back(key);
        return found->second;
    }
    std::vector<std::array<std::uint32_t, 3>> const& All() const { return all_; }

private:
    std::map<std::array<std::uint32_t, 3>, std::uint32_t> numbers_;
    std::vector<std::array<std::uint32_t, 3>> all_;
};

double Radius(Model const& model) {
    double radius = 0;
    for (Face const& face : model.faces) {
        for (Vec const point : face.points) radius = std::max(radius, Length(point));
    }
    return radius;
}

Sizes WriteObject(ByteWriter& out, NumberedModel const& numbered) {
    Vertices vertices;
    ByteWriter faces;
    Sizes sizes;
    for (Face const& face : numbered.model.faces) {
        auto const corners = static_cast<std::uint32_t>(face.points.size());
        faces.Tag("FACE"_tag);
        faces.Zeros(4);
        faces.U16Le(corners);
        faces.U32Le(face.flags);
        faces.U32Le(face.colour);
        faces.U8(static_cast<std::uint32_t>(face.drawn));
        faces.U8(face.tile.number);
        faces.U8(face.tile.page);
        for (Vec const point : face.points) faces.U16Le(vertices.NumberOf(point));
        for (Uv const uv : face.texture) faces.U32Le(Raw(uv.u)), faces.U32Le(Raw(uv.v));
        sizes.references += corners;
    }
    sizes.faces = static_cast<std::uint32_t>(numbered.model.faces.size());
    sizes.vertices = static_cast<std::uint32_t>(vertices.All().size());
    if (sizes.faces > kLargestCount || sizes.vertices >= kLargestCount) {
        throw std::length_error("model " + std::to_string(numbered.id) + " is too large for its file");
    }
    out.Zeros(8);
    out.U16Le(sizes.vertices + 1);      // the origin counts as a point
    out.U16Le(sizes.faces);
    out.U32Le(0);
    out.U32Le(Raw(Radius(numbered.model)));
    out.Zeros(100);
    out.U32Le(numbered.id);
    out.Zeros(12);
    for (auto const& vertex : vertices.All()) {
        for (std::uint32_t const coordinate : vertex) out.U32Le(coordinate);
    }
    out.Put(faces.Data());
    return sizes;
}

void WriteColours(ByteWriter& out, std::span<const std::byte> colours) {
    out.Tag("CMAP"_tag);
    out.Zeros(4);
    out.U32Le(1);
    out.Text("CMAP", kNameLength);
    out.U32Le(static_cast<std::uint32_t>(out.Size()) + 4);
    out.Put(colours);
}

}  // namespace

tarmavox::Bytes WriteModelFile(std::string_view group, std::vector<NumberedModel> const& models,
                               std::span<const std::byte> colours) {
    ByteWriter out;
    auto const here = [&] { return static_cast<std::uint32_t>(out.Size()); };
    out.Zeros(8);
    out.U32Le(colours.empty() ? 1 : 2);
    out.Tag("GEOM"_tag);
    std::size_t const geometryPlace = out.Size();
    out.U32Le(0);
    if (!colours.empty()) {
        out.Tag("CMAP"_tag);
        out.U32Le(here() + 4);
        WriteColours(out, colours);
    }

    struct Entry {
        std::uint32_t id, offset;
        Sizes sizes;
    };
    std::vector<Entry> entries;
    Sizes all;
    std::uint32_t const objects = here();
    for (NumberedModel const& model : models) {
        Entry entry{model.id, here(), {}};
        entry.sizes = WriteObject(out, model);
        all += entry.sizes;
        entries.push_back(entry);
    }

    std::uint32_t const names = here();
    out.Text(group, kNameLength);
    out.U32Le(objects);
    out.U32Le(static_cast<std::uint32_t>(models.size()));
    all.Write(out);
    out.Zeros(4);
    std::uint32_t const ids = here();
    for (Entry const& entry : entries) {
        out.U32Le(entry.id);
        out.U32Le(entry.offset);
        entry.sizes.Write(out);
        out.Zeros(4);
    }

    out.PatchU32Le(geometryPlace, here());
    out.Tag("GEOM"_tag);
    out.Zeros(4);
    out.U32Le(1);
    out.U32Le(static_cast<std::uint32_t>(models.size()));
    out.U32Le(names);
    out.U32Le(ids);
    return out.Release();
}

}  // namespace content
