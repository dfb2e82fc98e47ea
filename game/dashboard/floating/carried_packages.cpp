/*
 * Builds the number from one or two digit models beside a turning package, up to 99, and draws
 * nothing for 0.
 */
#include "game/dashboard/floating/carried_packages.h"

#include <algorithm>

namespace tarmavox {

namespace {

constexpr std::uint32_t kPackageModel = 400, kFirstDigit = 451;
constexpr int kTurnPerStep = 100;  // tenths of a degree

}  // namespace

void CarriedPackages::Draw(int count, bool underMirror, Fixed share) {
    count = std::min(count, 99);
    if (count <= 0) return;
    package_.Take(kPackageModel);
    if (count > 9) tens_.Take(kFirstDigit + static_cast<std::uint32_t>(count / 10));
    // 42 takes models 455 and 453.
    units_.Take(kFirstDigit + static_cast<std::uint32_t>(count % 10));

    ViewFromOrigin const view;
    Fixed const height = underMirror ? 12_fx : 20_fx, distance = 60_fx;
    Matrix4 turned = Matrix4::Identity();
    // 36 steps of 10 degrees make a full turn, so the remainder starts again without a jump; share
    // fills in between steps.
    MatrixRotateY(Fixed::FromInt(steps_ % 36 * kTurnPerStep) + share * kTurnPerStep, turned);
    package_.Draw({23_fx, height, distance}, turned);
    if (count > 9) tens_.Draw({28_fx, height, distance});
    // A single digit moves into the place of the tens.
    units_.Draw({count > 9 ? 30_fx : 28_fx, height, distance});
}

}  // namespace tarmavox
