/*
 * Turns a number into a path under DirRoot and passes on what ReadFile returns.
 */
#include "game/base/program_data.h"

#include "game/base/directories.h"

namespace tarmavox {

std::optional<Bytes> LoadResourceData(int id) {
    return platform::ReadFile(GetPath(DirRoot, "resources\\" + std::to_string(id) + ".dat"));
}

}  // namespace tarmavox
