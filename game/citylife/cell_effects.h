// Blasts, hits, heat and equipment reach whatever stands in a cell through one door.
#pragma once

#include "game/engine/scene.h"

namespace tarmavox {

// Kinds of effects; there are twenty. Those without a name are sent by nothing in this city.
namespace CellEffect {
inline constexpr int kAttention = 1;
inline constexpr int kMakeWay = 2;
inline constexpr int kBlast = 3;
inline constexpr int kRelease = 4;
inline constexpr int kGas = 5;
inline constexpr int kHeat = 6;
inline constexpr int kRunOver = 10;  // by the train
inline constexpr int kCollapse = 16;
}  // namespace CellEffect

// Hands the effect to the item's owner, which may take the item out of its cell. The source may be null.
void DispatchCellItemEffect(int kind, CellItem const* source, CellItem& item, int incident = -1,
                            int argument = 0);

}  // namespace tarmavox
