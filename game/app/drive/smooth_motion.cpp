#include "game/app/drive/smooth_motion.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "game/engine/camera.h"
#include "game/engine/ground_grid.h"
#include "game/engine/view.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

namespace {

// Whatever gets farther in one step has been put there.
constexpr Fixed kJump = 100_fx;
// Things that turn faster than this, like wheels, show only their last step.
constexpr Fixed kSmallestAgreement = 0.7_fx;  // cosine

template <class Visit>
void ForEachMover(Visit visit) {
    Tile const camera = WorldToTile(View().cameraPosition);
    int const half = Ground().size / 2;
    for (int x = -half; x <= half; ++x)
        for (int y = -half; y <= half; ++y)
            for (CellItem* item = CellAt(camera + Tile{x, y}).movers; item; item = item->next) visit(*item);
}

Fixed Between(Fixed from, Fixed to, Fixed share) {
    return from + (to - from) * share;
}

Vector3 Between(Vector3 const& from, Vector3 const& to, Fixed share) {
    return {Between(from.x, to.x, share), Between(from.y, to.y, share), Between(from.z, to.z, share)};
}

bool IsJump(Vector3 const& from, Vector3 const& to) {
    return FixedFastLength(to - from) > kJump;
}

Vector3 Row(Matrix4 const& m, int row) {
    return {m.m[row][0], m.m[row][1], m.m[row][2]};
}

Matrix4 BetweenRotations(Matrix4 const& from, Matrix4 const& to, Fixed share) {
    Matrix4 result = to;
    for (int row = 0; row < 3; ++row) {
        if (Dot(Row(from, row), Row(to, row)) < kSmallestAgreement) return to;
    }
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            result.m[row][column] = Between(from.m[row][column], to.m[row][column], share);
    return result;
}

}  // namespace

SmoothMotion::Camera SmoothMotion::CameraNow() {
    return {View().cameraPosition, View().cameraMatrix, GameCamera().IsInCockpit()};
}

void SmoothMotion::NoteStep() {
    before_.swap(now_);
    now_.clear();
    ForEachMover([this](CellItem& item) {
        now_.push_back({&item, item.position, item.orientation, (item.flags & MoverFlag::kAppeared) != 0});
    });
    for (Pose const& pose : now_) pose.item->flags &= ~MoverFlag::kAppeared;
    // The tiles of a large building, and all open land, share one cell.
    std::ranges::sort(now_, std::less(), &Pose::item);
    auto const repeated = std::ranges::unique(now_, std::equal_to(), &Pose::item);
    now_.erase(repeated.begin(), repeated.end());

    cameraBefore_ = std::exchange(cameraNow_, CameraNow());
}

void SmoothMotion::Forget() {
    before_.clear();
    now_.clear();
    cameraNow_ = CameraNow();
}

void SmoothMotion::MoveBetween(Fixed share) {
    // Nobody climbs through the car's back.
    bool const hasChangedSeat = cameraBefore_.isInCockpit != cameraNow_.isInCockpit;
    if (!hasChangedSeat && !IsJump(cameraBefore_.position, cameraNow_.position)) {
        Vector3 const position = Between(cameraBefore_.position, cameraNow_.position, share);
        Matrix4 matrix = BetweenRotations(cameraBefore_.matrix, cameraNow_.matrix, share);
        for (int row = 0; row < 3; ++row) {
            Vector3 axis = Row(matrix, row);
            FixedNormalize(axis);
            matrix.m[row][0] = axis.x, matrix.m[row][1] = axis.y, matrix.m[row][2] = axis.z;
        }
        matrix.SetTranslation({});
        SetCamera(position, MatrixCopyMoveLocal(matrix, -position));
    }

    auto const find = [](std::vector<Pose> const& poses, CellItem* item) -> Pose const* {
        auto const found = std::ranges::lower_bound(poses, item, std::less(), &Pose::item);
        return found != poses.end() && found->item == item ? &*found : nullptr;
    };
    ForEachMover([&](CellItem& item) {
        Pose const* const from = find(before_, &item);
        Pose const* const to = find(now_, &item);
        if (!from || !to || to->appeared || IsJump(from->position, to->position)) return;
        if (item.position != to->position) return;  // moved already, or put elsewhere since
        moved_.push_back(*to);
        item.position = Between(from->position, to->position, share);
        item.orientation = BetweenRotations(from->orientation, to->orientation, share);
    });
}

void SmoothMotion::MoveBack() {
    for (Pose const& pose : moved_) {
        pose.item->position = pose.position;
        pose.item->orientation = pose.orientation;
    }
    moved_.clear();
    SetCamera(cameraNow_.position, cameraNow_.matrix);
}

}  // namespace tarmavox
