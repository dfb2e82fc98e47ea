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
inline constexpr std::uint16_t kDrawable = 1;
inline constexpr std::uint16_t kPerson = 8;
inline constexpr std::uint16_t kRoadVehicle = 0x10;  // owner: its place among the city's road vehicles
inline constexpr std::uint16_t kPlane = 0x100;       // owner: the plane's number
inline constexpr std::uint16_t kBoat = 0x200;        // owner: the boat's number
inline constexpr std::uint16_t kHot = 0x1000;        // a flame, or something that lies burning
inline constexpr std::uint16_t kAppeared = 0x4000;   // in this step: it hasn't come from where it last was
}  // namespace MoverFlag

}  // namespace tarmavox
