// The program from its start to its end.
#pragma once

#include <filesystem>

namespace tarmavox {

int RunGame(std::filesystem::path const& cityFile);

}  // namespace tarmavox
