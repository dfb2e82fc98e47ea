// Plain bitmaps for widgets whose own ones the game's data lacks.
#pragma once

#include <filesystem>

namespace tarmavox {

// Paints what is missing into the bitmap folder below `root`.
void PaintMissingBitmaps(std::filesystem::path const& root);

}  // namespace tarmavox
