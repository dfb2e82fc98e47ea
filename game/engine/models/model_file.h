// Model resource files: named groups of models, and palettes. The content builder writes them with the same
// records that the game reads.
//
// All numbers are little-endian, offsets count from the start of the file, and names fill 17 bytes with at
// least one zero at the end.
//
//   file       8 bytes, u32 number of sections, for each section its tag and u32 offset
//   "GEOM"     tag, 4 bytes, u32 number of groups, u32 number of models with an id,
//              u32 offset of the group records, u32 offset of the id records
//   group      53 bytes: name, u32 offset of its first model, u32 number of models, six u32 sizes, 4 bytes
//   id         36 bytes: u32 id, u32 offset of the model, six u32 sizes, 4 bytes
//   "CMAP"     tag, 4 bytes, u32 number of palettes, for each palette its name and u32 offset
//   palette    256 x red, green, blue
//   model      8 bytes, i16 number of vertices + 1, i16 number of faces, u32 flags, radius, 100 bytes, u32
//   id,
//              origin, vertices; then its faces; with flag bit 0 a drawing order that nobody needs any more
//   face       "FACE", 4 bytes, i16 number of corners n, u32 flags, u32 colour, u8 polygon type,
//              u8 texture number, u8 texture page, n x u16 vertex number from 1, n x (u, v)
//
// The six sizes count, for all models of the record: drawing order nodes, corners of faces, 0, 0, faces,
// vertices.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/bytes.h"
#include "game/base/vector.h"
#include "game/engine/models/face.h"

namespace tarmavox {

struct ModelCorner {
    std::uint16_t vertex = 0;  // from 0
    // A share of the texture: 0 is its left and top edge, 1.0 its right and bottom edge. On the tiles of a
    // page larger numbers repeat the tile.
    TexturePoint texture;

    bool operator==(ModelCorner const&) const = default;
};

struct ModelFace {
    std::uint32_t flags = FaceFlag::kDrawable;
    std::int32_t polygonType = 0;
    std::int32_t colour = 0;  // see VRFace
    // A tile of pages 1 to 255, or a whole texture below 256. Flat, smooth, line and point faces have none.
    // The colours of points go up to 255 in a file.
    TextureId texture = kNoTexture;
    std::vector<ModelCorner> corners;  // clockwise seen from outside, and in one plane

    bool operator==(ModelFace const&) const = default;
};

namespace ObjectFlag {
inline constexpr std::uint32_t kHasFaceOrder = 0x1;  // only in files
inline constexpr std::uint32_t kRecentre = 0x2;      // vertices are given with the origin added
inline constexpr std::uint32_t kNotFound = 0x8;      // passed over by FindObject
inline constexpr std::uint32_t kOwnMatrix = 0x10;    // drawn where PlaceObject put it
inline constexpr std::uint32_t kMarked = 0x20;       // the game's own
inline constexpr std::uint32_t kRelit = 0x100;       // lit anew wherever it moves
inline constexpr std::uint32_t kHidden = 0x80000000;
}  // namespace ObjectFlag

struct Model {
    std::uint32_t id = 0;
    std::uint32_t flags = 0;  // ObjectFlag
    Fixed radius;
    Vector3 origin;
    std::vector<Vector3> vertices;
    std::vector<ModelFace> faces;

    bool operator==(Model const&) const = default;
};

struct ModelGroup {
    std::string name;  // up to 16 characters
    std::vector<Model> models;
};

using ModelPalette = std::array<std::uint8_t, 768>;  // red, green, blue

struct NamedPalette {
    std::string name;  // up to 16 characters
    ModelPalette colours{};
};

struct ModelFile {
    std::vector<ModelGroup> groups;
    std::vector<NamedPalette> palettes;
};

Bytes WriteModelFile(ModelFile const& file);

// Names are found without regard to letter case. Nothing, with LastEngineError() set, when the file has no
// such record or is damaged.
std::optional<std::vector<Model>> ReadModelGroup(std::span<std::byte const> file, std::string_view name);
std::optional<Model> ReadModel(std::span<std::byte const> file, std::uint32_t id);
std::optional<ModelPalette> ReadModelPalette(std::span<std::byte const> file, std::string_view name);
platform::Palette ColoursOf(ModelPalette const& triples);

}  // namespace tarmavox
