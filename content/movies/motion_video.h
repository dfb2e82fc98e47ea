// Packs the pictures of a film: small blocks are taken from where they were in the frame before, and only
// what differs there is stored.
#pragma once

#include <array>
#include <vector>

#include "content/movies/film.h"
#include "platform/deflate.h"

namespace content {

// A scene begins with a whole picture, so that scenes can be packed apart from each other.
class MotionVideo {
public:
    explicit MotionVideo(Scene const& scene);

    // The first frame's bytes come first.
    tarmavox::Bytes const& First() const { return first_; }
    tarmavox::Bytes PackNext(Picture const& picture);

private:
    // What the film's player has before it, in a margin of holes.
    class Shown {
    public:
        explicit Shown(Picture const& picture);
        std::uint8_t& At(int x, int y) { return texels_[Place(x, y)]; }
        std::uint8_t const& At(int x, int y) const { return texels_[Place(x, y)]; }

    private:
        static constexpr int kMargin = 68;  // as far as a block may come from
        std::size_t Place(int x, int y) const {
            return static_cast<std::size_t>(y + kMargin) * pitch_ + x + kMargin;
        }

        int pitch_;
        std::vector<std::uint8_t> texels_;
    };
    // Which colours may stand for one another.
    using Likeness = std::array<std::array<bool, 256>, 256>;
    static Likeness const& Within(std::size_t shades);
    std::size_t ToleranceAt(int block) const;

    struct Way {
        int x, y;
    };
    int Misses(Picture const& picture, Box block, Way way, int enough) const;
    Way FindBlock(Picture const& picture, Box block, Way before) const;
    std::uint8_t Choose(std::uint8_t wanted, std::uint8_t from);
    tarmavox::Bytes Changes(Picture const& picture);

    Scene::Kind const kind_;
    int frame_ = 0;
    Likeness const* alike_ = nullptr;  // for the block that is being packed
    std::array<int, 256> seen_{};      // how often each difference came
    Shown shown_;
    platform::Deflater deflater_;
    tarmavox::Bytes first_;
};

}  // namespace content
