/*
 * Reads models and palettes out of a resource file held in memory, and builds such a file. A
 * reader goes from the section list to a table of records, then to the offset in the matching
 * record; groups and ids are two tables that lead to the same model records. A failed read gives
 * nullopt after SetEngineError, with ShortRead kept apart from a record that is wrong.
 * WriteModelFile puts out the models before their tables, since the tables hold the models'
 * offsets. Both directions must agree byte for byte, so change them together.
 */
#include "game/engine/models/model_file.h"

#include <algorithm>
#include <cctype>

#include "game/engine/engine_error.h"

namespace tarmavox {

namespace {

constexpr Tag kModelSection = "GEOM"_tag;
constexpr Tag kPaletteSection = "CMAP"_tag;
constexpr Tag kFace = "FACE"_tag;
constexpr std::size_t kNameLength = 17;
constexpr std::uint16_t kNoNode = 0xFFFF;

constexpr std::uint32_t kFacesWithoutTexture =
    FaceFlag::kUntextured | FaceFlag::kSmooth | FaceFlag::kLine | FaceFlag::kPoint;

// kFlat takes the texture away from a polygon but not from a sprite; the flags in
// kFacesWithoutTexture take it from both.
bool HasTexture(std::uint32_t faceFlags) {
    bool const flat = faceFlags & FaceFlag::kFlat && !(faceFlags & FaceFlag::kSprite);
    return !flat && !(faceFlags & kFacesWithoutTexture);
}

// Points keep the number that their drawer expects where others name a texture.
bool ColourIsInTextureWord(std::uint32_t faceFlags) {
    return faceFlags & FaceFlag::kPoint;
}

// A sprite needs corner 1 for its size and a line needs its other end. The result is at least 1,
// so zero and negative counts are refused before ReadFace uses them as a size.
int FewestCorners(std::uint32_t faceFlags) {
    return faceFlags & (FaceFlag::kSprite | FaceFlag::kLine) ? 2 : 1;
}

// nullopt_t converts to whichever optional the caller returns, so one return statement both sets
// the error and ends the read.
std::nullopt_t Fail(EngineError error) {
    SetEngineError(error);
    return std::nullopt;
}

bool SameName(std::string_view a, std::string_view b) {
    // The characters are taken as unsigned char because std::tolower is undefined for negative
    // values other than EOF, which bytes above 127 would be in a signed char.
    return std::ranges::equal(
        a, b, [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

// A reader that begins at an offset of the file; one beyond its end has nothing to read.
ByteReader At(std::span<std::byte const> file, std::uint32_t offset) {
    // subspan is undefined for an offset beyond the size, so the offset is cut to the size first.
    return ByteReader(file.subspan(std::min<std::size_t>(offset, file.size())));
}

// The section behind its tag.
std::optional<ByteReader> FindSection(std::span<std::byte const> file, Tag tag) {
    ByteReader in(file);
    in.Skip(8);
    std::uint32_t const count = in.U32Le();
    for (std::uint32_t i = 0; i < count && in.Ok(); ++i) {
        Tag const found = in.Tag();
        std::uint32_t const offset = in.U32Le();
        if (!in.Ok() || found != tag) continue;
        ByteReader section = At(file, offset);
        // The tag is repeated where the offset leads; another one there means that the offset
        // doesn't lead to this section.
        if (section.Tag() != tag) return Fail(section.Ok() ? EngineError::BadRecord : EngineError::ShortRead);
        section.Skip(4);
        return section;
    }
    return Fail(in.Ok() ? EngineError::NoSection : EngineError::ShortRead);
}

Fixed ReadFixed(ByteReader& in) {
    return Fixed::FromRaw(in.I32Le());
}
Vector3 ReadVector(ByteReader& in) {
    Fixed const x = ReadFixed(in), y = ReadFixed(in), z = ReadFixed(in);
    return {x, y, z};
}

// The vertices must have been read already, as each corner is checked against their number. In the
// file all vertex numbers come before all texture points, hence the two loops over the corners.
std::optional<ModelFace> ReadFace(ByteReader& in, std::size_t vertexCount) {
    if (in.Tag() != kFace) return Fail(in.Ok() ? EngineError::BadRecord : EngineError::ShortRead);
    in.Skip(4);
    int const cornerCount = in.I16Le();
    ModelFace face;
    face.flags = in.U32Le();
    face.colour = in.I32Le();
    face.polygonType = in.U8();
    int const number = in.U8();
    int const page = in.U8();
    if (ColourIsInTextureWord(face.flags)) face.colour = static_cast<std::int32_t>(PageTile(page, number));
    if (HasTexture(face.flags)) face.texture = PageTile(page, number);
    // Checked before the values are judged, so that a cut-off file gives ShortRead and not
    // BadRecord.
    if (!in.Ok()) return Fail(EngineError::ShortRead);
    if (cornerCount < FewestCorners(face.flags) || face.polygonType >= kPolygonTypes) {
        return Fail(EngineError::BadRecord);
    }

    face.corners.resize(cornerCount);
    for (ModelCorner& corner : face.corners) {
        // With 8 vertices the numbers 1 to 8 are allowed and become 0 to 7. After a failed read
        // the number is meaningless, and the check at the end drops the face.
        int const fromOne = in.U16Le();
        if (in.Ok() && (fromOne < 1 || fromOne > static_cast<int>(vertexCount)))
            return Fail(EngineError::BadRecord);
        corner.vertex = static_cast<std::uint16_t>(fromOne - 1);
    }
    for (ModelCorner& corner : face.corners)
        corner.texture.u = ReadFixed(in), corner.texture.v = ReadFixed(in);
    if (!in.Ok()) return Fail(EngineError::ShortRead);
    return face;
}

// The drawing order of a model's faces is a tree written from its root; faces are sorted by depth instead, so
// it is only passed over.
bool SkipFaceOrder(ByteReader& in, std::size_t faceCount) {
    in.Skip(8);
    int nodesLeft = in.I16Le();
    // `branches` counts the places in the tree still to be read. A node uses up one and opens two,
    // an empty place uses up one: a single node goes 1, 2, 1, 0, and the end of the tree is found
    // without recursion.
    for (int branches = 1; branches > 0 && in.Ok(); --branches) {
        std::uint16_t const face = in.U16Le();
        if (face == kNoNode) continue;
        // More nodes than the count at the start are an error; fewer are accepted.
        if (face >= faceCount || --nodesLeft < 0) {
            SetEngineError(EngineError::BadRecord);
            return false;
        }
        in.Skip(16);
        branches += 2;
    }
    if (!in.Ok()) SetEngineError(EngineError::ShortRead);
    return in.Ok();
}

std::optional<Model> ReadModelRecord(ByteReader& in) {
    in.Skip(8);
    int const pointCount = in.I16Le();  // the origin is the first
    int const faceCount = in.I16Le();
    Model model;
    model.flags = in.U32Le();
    model.radius = ReadFixed(in);
    in.Skip(100);
    model.id = in.U32Le();
    model.origin = ReadVector(in);
    if (!in.Ok()) return Fail(EngineError::ShortRead);
    if (pointCount < 1 || faceCount < 0) return Fail(EngineError::BadRecord);

    for (int i = 1; i < pointCount && in.Ok(); ++i) model.vertices.push_back(ReadVector(in));
    for (int i = 0; i < faceCount; ++i) {
        auto face = ReadFace(in, model.vertices.size());
        if (!face) return std::nullopt;
        model.faces.push_back(std::move(*face));
    }
    // The order is dropped but must be passed exactly, because the next model of a group begins
    // right behind it. The flag stays set in the model.
    if (model.flags & ObjectFlag::kHasFaceOrder && !SkipFaceOrder(in, model.faces.size()))
        return std::nullopt;
    if (!in.Ok()) return Fail(EngineError::ShortRead);
    return model;
}

struct ModelTables {
    std::uint32_t groupCount, idCount, groupOffset, idOffset;
};

std::optional<ModelTables> ReadModelTables(std::span<std::byte const> file) {
    auto in = FindSection(file, kModelSection);
    if (!in) return std::nullopt;
    ModelTables tables{};
    tables.groupCount = in->U32Le();
    tables.idCount = in->U32Le();
    tables.groupOffset = in->U32Le();
    tables.idOffset = in->U32Le();
    if (!in->Ok()) return Fail(EngineError::ShortRead);
    return tables;
}

// What a record says about the models that it names.
struct Sizes {
    std::uint32_t corners = 0, faces = 0, vertices = 0;

    void Add(Model const& model) {
        for (ModelFace const& face : model.faces) corners += static_cast<std::uint32_t>(face.corners.size());
        faces += static_cast<std::uint32_t>(model.faces.size());
        vertices += static_cast<std::uint32_t>(model.vertices.size());
    }
    // Six sizes and four bytes make 28, the number that ReadModelGroup and ReadModel skip. The
    // first size is 0 since no drawing order is written.
    void Write(ByteWriter& out) const {
        for (std::uint32_t const size : {0u, corners, 0u, 0u, faces, vertices}) out.U32Le(size);
        out.Zeros(4);
    }
};

void WriteVector(ByteWriter& out, Vector3 const& v) {
    for (Fixed const value : {v.x, v.y, v.z}) out.U32Le(static_cast<std::uint32_t>(value.Raw()));
}

void WriteFace(ByteWriter& out, ModelFace const& face) {
    auto const colour = static_cast<std::uint32_t>(face.colour);
    // A face that may have a texture but has none is marked kUntextured; without that ReadFace
    // would take its colour bytes for a texture.
    bool const textured = face.texture != kNoTexture;
    std::uint32_t const flags =
        HasTexture(face.flags) && !textured ? face.flags | FaceFlag::kUntextured : face.flags;
    // Faces without a texture show their colour in its place.
    TextureId const texture = textured ? face.texture : colour;
    out.Tag(kFace);
    out.Zeros(4);
    out.U16Le(static_cast<std::uint32_t>(face.corners.size()));
    out.U32Le(flags);
    out.U32Le(colour);
    out.U8(static_cast<std::uint32_t>(face.polygonType));
    // The low byte is the number and bits 16 to 23 are the page: 0x30005 goes out as 5, then 3.
    out.U8(texture);
    out.U8(texture >> 16);
    for (ModelCorner const& corner : face.corners) out.U16Le(corner.vertex + 1u);
    for (ModelCorner const& corner : face.corners) {
        out.U32Le(static_cast<std::uint32_t>(corner.texture.u.Raw()));
        out.U32Le(static_cast<std::uint32_t>(corner.texture.v.Raw()));
    }
}

// ReadModelRecord takes both counts as signed 16-bit numbers, so a model can hold at most 32766
// vertices and 32767 faces; the origin is counted with the vertices.
void WriteModelRecord(ByteWriter& out, Model const& model) {
    out.Zeros(8);
    out.U16Le(static_cast<std::uint32_t>(model.vertices.size() + 1));
    out.U16Le(static_cast<std::uint32_t>(model.faces.size()));
    // No order is written, so a flag left from reading would make the reader take the bytes behind
    // the faces for one.
    out.U32Le(model.flags & ~ObjectFlag::kHasFaceOrder);
    out.U32Le(static_cast<std::uint32_t>(model.radius.Raw()));
    out.Zeros(100);
    out.U32Le(model.id);
    WriteVector(out, model.origin);
    for (Vector3 const& vertex : model.vertices) WriteVector(out, vertex);
    for (ModelFace const& face : model.faces) WriteFace(out, face);
}

std::uint32_t Here(ByteWriter const& out) {
    return static_cast<std::uint32_t>(out.Size());
}

}  // namespace

// The record gives only the offset of the first model; the others follow without gaps, so one
// reader goes through them all. One damaged model fails the whole group, and of groups with the
// same name the first is taken.
std::optional<std::vector<Model>> ReadModelGroup(std::span<std::byte const> file, std::string_view name) {
    auto const tables = ReadModelTables(file);
    if (!tables) return std::nullopt;
    ByteReader records = At(file, tables->groupOffset);
    for (std::uint32_t i = 0; i < tables->groupCount && records.Ok(); ++i) {
        std::string const found = records.Text(kNameLength);
        std::uint32_t const offset = records.U32Le();
        std::uint32_t const count = records.U32Le();
        records.Skip(28);
        if (!records.Ok() || !SameName(found, name)) continue;

        ByteReader in = At(file, offset);
        std::vector<Model> models;
        for (std::uint32_t m = 0; m < count; ++m) {
            auto model = ReadModelRecord(in);
            if (!model) return std::nullopt;
            models.push_back(std::move(*model));
        }
        return models;
    }
    return Fail(records.Ok() ? EngineError::NoSuchName : EngineError::ShortRead);
}

std::optional<Model> ReadModel(std::span<std::byte const> file, std::uint32_t id) {
    auto const tables = ReadModelTables(file);
    if (!tables) return std::nullopt;
    ByteReader records = At(file, tables->idOffset);
    for (std::uint32_t i = 0; i < tables->idCount && records.Ok(); ++i) {
        std::uint32_t const found = records.U32Le();
        std::uint32_t const offset = records.U32Le();
        records.Skip(28);
        if (!records.Ok() || found != id) continue;
        ByteReader in = At(file, offset);
        return ReadModelRecord(in);
    }
    // An id counts as missing only when the whole table could be read.
    return Fail(records.Ok() ? EngineError::NoSuchId : EngineError::ShortRead);
}

std::optional<ModelPalette> ReadModelPalette(std::span<std::byte const> file, std::string_view name) {
    auto records = FindSection(file, kPaletteSection);
    if (!records) return std::nullopt;
    std::uint32_t const count = records->U32Le();
    for (std::uint32_t i = 0; i < count && records->Ok(); ++i) {
        std::string const found = records->Text(kNameLength);
        std::uint32_t const offset = records->U32Le();
        if (!records->Ok() || !SameName(found, name)) continue;
        ByteReader in = At(file, offset);
        ModelPalette palette;
        for (std::uint8_t& part : palette) part = in.U8();
        if (!in.Ok()) return Fail(EngineError::ShortRead);
        return palette;
    }
    return Fail(records->Ok() ? EngineError::NoSuchName : EngineError::ShortRead);
}

Bytes WriteModelFile(ModelFile const& file) {
    ByteWriter out;
    out.Zeros(8);
    out.U32Le(2);
    out.Tag(kModelSection);
    // The sections are written last, so the places of their offsets are kept here for PatchU32Le.
    std::size_t const modelSectionAt = out.Size();
    out.U32Le(0);
    out.Tag(kPaletteSection);
    std::size_t const paletteSectionAt = out.Size();
    out.U32Le(0);

    // For each group the offsets of its models and one more, so that front() below is valid for an
    // empty group too.
    std::vector<std::vector<std::uint32_t>> modelOffsets;
    std::uint32_t modelCount = 0;
    for (ModelGroup const& group : file.groups) {
        auto& offsets = modelOffsets.emplace_back();
        for (Model const& model : group.models) {
            offsets.push_back(Here(out));
            WriteModelRecord(out, model);
        }
        modelCount += static_cast<std::uint32_t>(group.models.size());
        offsets.push_back(Here(out));  // where an empty group begins
    }

    std::uint32_t const groupRecords = Here(out);
    for (std::size_t g = 0; g < file.groups.size(); ++g) {
        ModelGroup const& group = file.groups[g];
        Sizes sizes;
        for (Model const& model : group.models) sizes.Add(model);
        out.Text(group.name, kNameLength);
        out.U32Le(modelOffsets[g].front());
        out.U32Le(static_cast<std::uint32_t>(group.models.size()));
        sizes.Write(out);
    }
    std::uint32_t const idRecords = Here(out);
    for (std::size_t g = 0; g < file.groups.size(); ++g) {
        for (std::size_t m = 0; m < file.groups[g].models.size(); ++m) {
            Sizes sizes;
            sizes.Add(file.groups[g].models[m]);
            out.U32Le(file.groups[g].models[m].id);
            out.U32Le(modelOffsets[g][m]);
            sizes.Write(out);
        }
    }
    out.PatchU32Le(modelSectionAt, Here(out));
    out.Tag(kModelSection);
    out.Zeros(4);
    out.U32Le(static_cast<std::uint32_t>(file.groups.size()));
    out.U32Le(modelCount);
    out.U32Le(groupRecords);
    out.U32Le(idRecords);

    out.PatchU32Le(paletteSectionAt, Here(out));
    out.Tag(kPaletteSection);
    out.Zeros(4);
    out.U32Le(static_cast<std::uint32_t>(file.palettes.size()));
    // The colours follow the table, whose entries take 17 + 4 = 21 bytes. With two palettes the
    // first lies 42 bytes from here and the second 768 further on.
    std::uint32_t paletteAt =
        Here(out) + static_cast<std::uint32_t>(file.palettes.size() * (kNameLength + 4));
    for (NamedPalette const& palette : file.palettes) {
        out.Text(palette.name, kNameLength);
        out.U32Le(paletteAt);
        paletteAt += static_cast<std::uint32_t>(palette.colours.size());
    }
    // Must keep the order of the table above, which has already fixed the offsets.
    for (NamedPalette const& palette : file.palettes) out.Put(std::as_bytes(std::span(palette.colours)));
    return out.Release();
}

// Entry 2 takes bytes 6, 7 and 8. The palette may have no more than 256 entries, as the triples
// end there.
platform::Palette ColoursOf(ModelPalette const& triples) {
    platform::Palette colours;
    for (std::size_t i = 0; i < colours.size(); ++i)
        colours[i] = {triples[3 * i], triples[3 * i + 1], triples[3 * i + 2]};
    return colours;
}

}  // namespace tarmavox
