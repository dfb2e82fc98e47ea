// The player's own keys and joystick controls on disk.
#pragma once

#include <filesystem>
#include <optional>

#include "game/input/input_map.h"

namespace tarmavox {

inline constexpr char kInputFile[] = "input.cfg";  // in DirSettings

// Without those bindings of the file that no player could make. A damaged file gives what can be read, and
// the usual controls for the rest; one from before an action existed gives those of that action. They must be
// free. Nothing when there is no such file.
std::optional<BindingList> LoadInputBindings(std::filesystem::path const& file);
// False when it can't be written; then the old file stays.
bool SaveInputBindings(BindingList const& bindings, std::filesystem::path const& file);

}  // namespace tarmavox
