// The way that an engine has come, for its wagons to follow.
#pragma once

#include <algorithm>
#include <array>
#include <optional>

#include "game/base/vector.h"

namespace tarmavox {

class Trail {
public:
    void Clear() { count_ = 0; }
    void AddCorner(Vector3 const& corner) {
        std::shift_right(corners_.begin(), corners_.end(), 1);
        corners_.front() = corner;
        count_ = std::min(count_ + 1, corners_.size());
    }

    // The point so far back along the way; nothing when the trail isn't that long.
    std::optional<Vector3> Behind(Vector3 head, Fixed distance) const {
        for (std::size_t corner = 0; corner < count_; head = corners_[corner++]) {
            Vector3 back = corners_[corner] - head;
            Fixed const length = FixedNormalize(back);
            if (distance <= length) return head + back * distance;
            distance -= length;
        }
        return std::nullopt;
    }

private:
    std::array<Vector3, 32> corners_;  // the newest first; enough for a train that stands in curves only
    std::size_t count_ = 0;
};

}  // namespace tarmavox
