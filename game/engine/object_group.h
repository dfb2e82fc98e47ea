// The models of one group of a model file, as objects.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "game/engine/object.h"

namespace tarmavox {

using ObjectGroup = std::vector<ObjectPtr>;

// Empty, with LastEngineError() set, when the file has no such group or is damaged; then none of its objects
// is left behind.
ObjectGroup LoadObjectGroup(std::span<std::byte const> modelFile, std::string_view name);

// Gives every textured face its texture. Pages must have been split before. A face whose tile doesn't exist
// keeps its colour; one that names a texture beyond the library fails the whole group.
bool AssignTexturesToGroup(ObjectGroup& group, TextureLibrary& library);

}  // namespace tarmavox
