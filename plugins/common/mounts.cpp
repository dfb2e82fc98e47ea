/*
 * Finds a mount's place by looking up its seat for the given count and laying that along the car's
 * tilted axes.
 */
#include "plugins/common/mounts.h"

namespace tarmavox {
namespace {

struct Seat {
    double up, across;
};
constexpr int kFewestMounts = 2, kMostMounts = 10;
// One row for each count from 2 to 10, one seat for each mount; the unused rest of a row is zero.
constexpr Seat kSeats[][kMostMounts] = {
    {{0, 4}, {0, -4}},
    {{0, 4}, {0, -4}, {4, 0}},
    {{0, 4}, {0, -4}, {4, 0}, {0, 0}},
    {{0, 4}, {0, -4}, {0, 0}, {4, 2}, {4, -2}},
    {{0, 4}, {0, -4}, {0, 0}, {4, 4}, {4, -4}, {4, 0}},
    {{0, 2}, {0, -2}, {0, 6}, {0, -6}, {4, 4}, {4, -4}, {4, 0}},
    {{0, 2}, {0, -2}, {0, 6}, {0, -6}, {4, 2}, {4, -2}, {4, 6}, {4, -6}},
    {{0, 4}, {0, 4}, {0, -4}, {0, 6}, {0, -6}, {4, 2}, {4, -2}, {4, 4}, {4, -4}},
    {{0, 2}, {0, 2}, {0, -2}, {0, 6}, {0, -6}, {4, 0}, {4, 2}, {4, -2}, {4, 6}, {4, -6}},
};

}  // namespace

RealVector MountOffset(IWeaponTarmavoxInterface& host, IWeaponContext& context, int index, int count) {
    // Keeps the row within the table and leaves out the empty seats behind a row's last mount.
    if (count < kFewestMounts || count > kMostMounts || index >= count) return {};
    double heading, pitch, roll;
    context.GetOrientation(&heading, &pitch, &roll);
    double sh, ch, sp, cp, sr, cr;
    host.SinCosDegrees(heading, &sh, &ch);
    host.SinCosDegrees(pitch, &sp, &cp);
    host.SinCosDegrees(roll, &sr, &cr);

    // The car's own axes. A positive pitch lifts its nose, a positive roll its right side.
    RealVector const right{ch, 0, -sh}, top{-sh * sp, cp, -ch * sp};
    RealVector const across = right * cr + top * sr, up = top * cr - right * sr;
    // The third of three mounts has index 2 in row 1, {4, 0}: four units up, in the middle.
    Seat const seat = kSeats[count - kFewestMounts][index];
    return up * seat.up + across * seat.across;
}

}  // namespace tarmavox
