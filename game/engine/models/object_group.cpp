/*
 * Turns the models of one group into objects and chooses the texture that each face shows.
 * ShownTexture makes that choice, first for software drawing when textures are assigned, and again
 * for all existing objects when the way of drawing changes. AssignTexturesToGroup has to come
 * first, as ShowTexturePages passes over faces without a texture.
 */
#include "game/engine/models/object_group.h"

#include <algorithm>
#include <array>

#include "game/engine/engine_error.h"

namespace tarmavox {

namespace {

// The pages as models name them, which is in full sun, and their versions lit from the side and in the shade.
struct PageVersions {
    int named, sidelit, shaded;
};
constexpr std::array<PageVersions, 3> kPageVersions{{{2, 34, 56}, {39, 35, 57}, {40, 36, 58}}};

constexpr int kWallPolygon = 18;

// For page 2, a wall shows page 56 when its normal has a negative z, 2 when positive and 34 when
// zero. Faces of other types, and walls lit by the device, show 34.
int ShownPage(PageVersions const& page, VRFace const& face, TexturePages pages) {
    bool const litByDevice = pages == TexturePages::Hardware && face.flags & FaceFlag::kLitTexture;
    if (face.polygonType == kWallPolygon && !litByDevice) {
        if (face.normal.z < Fixed()) return page.shaded;
        if (face.normal.z > Fixed()) return page.named;
    }
    return page.sidelit;
}

TextureId ShownTexture(VRFace const& face, TexturePages pages) {
    int const page = TexturePage(face.textureId);
    auto const versions = std::ranges::find(kPageVersions, page, &PageVersions::named);
    if (versions == kPageVersions.end()) return face.textureId;
    return PageTile(ShownPage(*versions, face, pages), TextureNumber(face.textureId));
}

// Face by face, so that a face whose texture the game has changed keeps it.
bool ShowsOwnTexture(VRFace const& face) {
    // Both ways are compared, because the pages may be set for either one when this is asked.
    return face.texture && (face.texture->id == ShownTexture(face, TexturePages::Software) ||
                            face.texture->id == ShownTexture(face, TexturePages::Hardware));
}

}  // namespace

ObjectGroup LoadObjectGroup(std::span<std::byte const> modelFile, std::string_view name) {
    auto const models = ReadModelGroup(modelFile, name);
    if (!models) return {};
    ObjectGroup group;
    for (Model const& model : *models) {
        ObjectPtr object = CreateObject(model);
        // Leaving here destroys the group with the objects made so far, and each takes itself off
        // the registry.
        if (!object) return {};
        group.push_back(std::move(object));
    }
    return group;
}

bool AssignTexturesToGroup(ObjectGroup& group, TextureLibrary& library) {
    std::size_t const count = library.entries.size();
    for (ObjectPtr const& object : group) {
        for (VRFace& face : object->faces) {
            if (face.textureId == kNoTexture) continue;
            int const page = TexturePage(face.textureId);
            // Page 0 means a plain texture number; otherwise the page itself is checked against
            // the library. Faces done before a failure keep their textures.
            std::size_t const number = page ? page : TextureNumber(face.textureId);
            if (number > count) {
                SetEngineError(EngineError::NoSuchTexture);
                return false;
            }
            Texture const* const texture = GetTexture(library, ShownTexture(face, TexturePages::Software));
            if (texture) SetFaceTexture(face, *texture);
        }
    }
    return true;
}

void ShowTexturePages(TextureLibrary& library, TexturePages pages) {
    ForEachObject([&](VRObject& object) {
        for (VRFace& face : object.faces) {
            if (!ShowsOwnTexture(face)) continue;
            if (Texture const* shown = GetTexture(library, ShownTexture(face, pages))) face.texture = shown;
        }
    });
}

}  // namespace tarmavox
