// Tuning numbers of the simulation, which a tweak file can change even while the game runs.
#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "game/base/fixed.h"

namespace tarmavox {

using TweakVariable = std::variant<std::int32_t*, Fixed*, double*>;

// A group is a section of the tweak file; its variables are the section's controls, in order. They must live
// as long as the game loads tweak files.
void RegisterTweakGroup(std::string name, std::vector<TweakVariable> variables);
// Sets the variables of all groups that the file names, and leaves the others alone.
void LoadTweakFile(std::string_view fileName);
// Forgets all groups.
void InitTweaks();

}  // namespace tarmavox
