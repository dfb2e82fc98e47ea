/*
 * Keeps the poses of the movers around the camera after the last two steps and pairs them into
 * motions. For one picture, MoveBetween writes mixed poses into the live items and notes the true
 * ones, which MoveBack restores. No step may run between these two calls: it would start from
 * false positions, and MoveBack would overwrite its results. Pairing and lookup both rely on lists
 * sorted by address.
 */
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

// From 10 to 20 with a share of 0.25 gives 12.5. A share of 0 shows the step before the last, so
// the picture runs up to one step behind the world.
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

// One row that has turned by more than about 45 degrees is enough to give up mixing. What lies
// outside the 3 by 3 part comes from `to`. Mixed rows get shorter than 1, about 0.92 halfway
// through a turn of 45 degrees, and are left so.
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

template <class Visit>
void SmoothMotion::ForEachMover(Visit visit) {
    cells_.clear();
    Tile const camera = WorldToTile(View().cameraPosition);
    int const half = Ground().size / 2;
    for (int x = -half; x <= half; ++x)
        for (int y = -half; y <= half; ++y)
            if (CityCell const& cell = CellAt(camera + Tile{x, y}); cell.movers) cells_.push_back(&cell);
    // The tiles of a large building, and all open land, share one cell.
    std::ranges::sort(cells_, std::less());
    // A mover visited twice would be noted twice, the second time without its kAppeared flag,
    // which the first visit clears.
    auto const repeated = std::ranges::unique(cells_);
    cells_.erase(repeated.begin(), repeated.end());
    for (CityCell const* const cell : cells_)
        for (CellItem* item = cell->movers; item; item = item->next) visit(*item);
}

void SmoothMotion::NoteStep() {
    // Swapping and then clearing keeps the memory of both lists in use from step to step.
    before_.swap(now_);
    now_.clear();
    ForEachMover([this](CellItem& item) {
        now_.push_back({&item, item.position, item.orientation, (item.flags & MoverFlag::kAppeared) != 0});
        // The flag holds for one step: the mover is shown where it appeared, and glides from the
        // next step on.
        item.flags &= ~MoverFlag::kAppeared;
    });
    std::ranges::sort(now_, std::less(), &Pose::item);
    FindMotions();

    cameraBefore_ = std::exchange(cameraNow_, CameraNow());
}

// Walks through both sorted lists side by side, each only once. With addresses 1, 3, 5 before and
// 3, 4 now, only 3 gets a pair; 4 is new and stays where it is. The motions come out sorted too,
// which MoveBetween needs.
void SmoothMotion::FindMotions() {
    motions_.clear();
    auto from = before_.begin();
    for (Pose const& to : now_) {
        while (from != before_.end() && std::less()(from->item, to.item)) ++from;
        if (from == before_.end()) break;
        if (from->item != to.item || to.appeared || IsJump(from->position, to.position)) continue;
        if (from->position != to.position || from->orientation != to.orientation)
            motions_.push_back({*from, to});
    }
}

// The next NoteStep swaps the empty list into `before_` and so finds no motions. The camera is
// read anew because MoveBack sets it from `cameraNow_`; an old one would take the view back to the
// place just left.
void SmoothMotion::Forget() {
    before_.clear();
    now_.clear();
    motions_.clear();
    cameraNow_ = CameraNow();
}

void SmoothMotion::MoveBetween(Fixed share) {
    // Nobody climbs through the car's back.
    bool const hasChangedSeat = cameraBefore_.isInCockpit != cameraNow_.isInCockpit;
    if (!hasChangedSeat && !IsJump(cameraBefore_.position, cameraNow_.position)) {
        Vector3 const position = Between(cameraBefore_.position, cameraNow_.position, share);
        Matrix4 matrix = BetweenRotations(cameraBefore_.matrix, cameraNow_.matrix, share);
        // Brings the mixed rows back to length 1, or the picture would be scaled.
        for (int row = 0; row < 3; ++row) {
            Vector3 axis = Row(matrix, row);
            FixedNormalize(axis);
            matrix.m[row][0] = axis.x, matrix.m[row][1] = axis.y, matrix.m[row][2] = axis.z;
        }
        // The matrix still holds the position of the last step. It is cleared before the mixed one
        // goes in.
        matrix.SetTranslation({});
        SetCamera(position, MatrixCopyMoveLocal(matrix, -position));
    }

    ForEachMover([&](CellItem& item) {
        auto const motion = std::ranges::lower_bound(motions_, &item, std::less(),
                                                     [](Motion const& motion) { return motion.to.item; });
        // The search gives the first motion that isn't below the address, which may belong to
        // another item. No motion means that the thing lay still, jumped or is new.
        if (motion == motions_.end() || motion->to.item != &item) return;
        auto const& [from, to] = *motion;
        if (item.position != to.position) return;  // put elsewhere since
        // Noted before the item changes, for MoveBack.
        moved_.push_back(to);
        item.position = Between(from.position, to.position, share);
        item.orientation = BetweenRotations(from.orientation, to.orientation, share);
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
