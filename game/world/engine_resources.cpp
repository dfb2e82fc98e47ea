/*
 * Loads the textures first and installs them as the game's, then reads the model groups and binds
 * each one to those textures, and last sets up the object models. The groups stay in a list that
 * belongs to this code until everything is freed. A resource that can't be read or bound ends the
 * program, so callers get no error to handle.
 */
#include "game/world/engine_resources.h"

#include <array>
#include <vector>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/base/fatal.h"
#include "game/base/language.h"
#include "game/engine/models/mesh_cache.h"
#include "game/engine/models/model_file.h"
#include "game/engine/models/object_group.h"
#include "game/engine/textures/texture.h"
#include "game/world/view/city_models.h"
#include "game/world/view/slopes.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

// Pages that hold many small pictures.
constexpr int kTiledPages[] = {2, 39, 40, 13, 84, 34, 35, 36, 56, 57, 58};
// The ground's page has a file of its own.
constexpr int kGroundPage = 20;

constexpr std::array<char const*, 3> kModelGroups{"ZOR3D1", "ZOR3D2", "ZOR3D3"};
std::vector<ObjectGroup> groups;

// The dereference at the end relies on FatalAppError not returning.
Bytes ReadResource(DirectoryKind kind, std::string const& name) {
    auto const bytes = platform::ReadFile(GetPath(kind, name));
    if (!bytes) FatalAppError(LocalText(text::kNoResources));
    return *bytes;
}

std::unique_ptr<TextureLibrary> LoadTextures() {
    auto library = LoadTextureLibrary(ReadResource(DirBitmaps, "ZOR3D.BMP"));
    if (!library) FatalAppError(LocalText(text::kNoResources));
    DebugPrintf("Almost Done Loading Resources");
    if (!LoadTexturePage(ReadResource(DirBitmaps, "TILED1.BMP"), *library, TileSize::Side32, kGroundPage))
        FatalAppError(LocalText(text::kNoGroundPicture));
    for (int const page : kTiledPages) SplitTexturePage(*library, TileSize::Side32, page);
    DebugPrintf("Done Tiling Textures");
    // The palette is optional: without a "CMAP" in the model file, small stays empty and loading
    // goes on. The model file itself must be there.
    if (auto const colours = ReadModelPalette(ReadResource(DirModels, "ZOR3D1.MAX"), "CMAP"))
        library->small.emplace(ColoursOf(*colours));
    PrepareForDistance(*library);
    return library;
}

}  // namespace

void LoadEngineResources() {
    DebugPrintf("Loading Resources");
    // This must come before the loop, which hands *GameTextures() to each group.
    SetGameTextures(LoadTextures());
    DebugPrintf("Assigning textures to groups");
    for (char const* const name : kModelGroups) {
        groups.push_back(LoadObjectGroup(ReadResource(DirModels, std::string(name) + ".MAX"), name));
        // A group that was read but came out empty is as fatal as one whose textures can't be
        // assigned.
        if (groups.back().empty() || !AssignTexturesToGroup(groups.back(), *GameTextures()))
            FatalAppError(LocalText(text::kNoResources));
    }
    InitObjectModels();
    DebugPrintf("Done Loading Resources");
}

// Lets go in the reverse order of loading, with the textures last. Clearing the groups also
// matters for loading again, which appends to the list.
void FreeEngineResources() {
    FreeAllMeshes();
    ForgetSlopes();
    groups.clear();
    SetGameTextures(nullptr);
}

}  // namespace tarmavox
