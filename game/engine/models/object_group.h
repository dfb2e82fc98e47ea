// The models of one group of a model file, as objects.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "game/engine/models/object.h"

namespace tarmavox {

using ObjectGroup = std::vector<ObjectPtr>;

// Empty, with LastEngineError() set, when the file has no such group or is damaged; then none of its objects
// is left behind.
ObjectGroup LoadObjectGroup(std::span<std::byte const> modelFile, std::string_view name);

// Gives every textured face its texture. Pages must have been split before. A face whose tile doesn't exist
// keeps its colour; one that names a texture beyond the library fails the whole group.
bool AssignTexturesToGroup(ObjectGroup& group, TextureLibrary& library);

// Three texture pages come in three shades. A wall shows the one for its side, unless a device lights it:
// then the middle one. Shows the right ones on all objects; to be called when the way of drawing changes.
enum class TexturePages { Software, Hardware };
void ShowTexturePages(TextureLibrary& library, TexturePages pages);

}  // namespace tarmavox
