// What the moving things in the world's cells are (CellItem::flags), and what CellItem::owner means for each.
#pragma once

#include <cstdint>

namespace tarmavox {

namespace MoverFlag {
inline constexpr std::uint16_t kCar = 0x2000;  // a body; its four wheels follow it. Owner: its registry key
inline constexpr std::uint16_t kTenParts = 4;  // the nine items after it belong to it
inline constexpr std::uint16_t kAmmoPack = 0x8000;   // owner: the pack's number
inline constexpr std::uint16_t kTrain = 0x80;        // owner: the train's number
inline constexpr std::uint16_t kObstacle = 0x800;    // stops computer drivers; drawn with its own cell only
inline constexpr std::uint16_t kBlastable = 0x400;   // flies away when something explodes beside it
inline constexpr std::uint16_t kUntouchable = 0x20;  // belongs to something else, like a wheel
}  // namespace MoverFlag

}  // namespace tarmavox
