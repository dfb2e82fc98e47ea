#include "content/movies/motion_video.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <optional>

#include "content/paint/palette.h"
#include "content/paint/ramps.h"

namespace content {
namespace {

constexpr int kBlock = 8;
constexpr int kReach = 60;  // of a block's way, which has 7 bits

// The ramp that a colour is a shade of. Signals and the system's colours stand alone, though some are
// neighbours of a ramp in the table.
std::optional<int> RampOf(std::size_t colour) {
    static auto const ramps = [] {
        std::array<std::optional<int>, 256> made;
        for (int ramp = 0; ramp < kRampCount; ++ramp) {
            RampRow const& row = RowOf(static_cast<Ramp>(ramp));
            for (int shade = 0; shade < row.shades; ++shade)
                made[static_cast<std::size_t>(row.first + row.step * shade)] = ramp;
        }
        return made;
    }();
    return ramps[colour];
}

// Whether one colour may stand for another that is no more than so many shades away. A hue never may.
bool AreAlike(std::size_t one, std::size_t other, std::size_t shades) {
    if (one == other) return true;
    if (one == kHole || other == kHole || shades == 0) return false;  // the margin is no colour
    constexpr std::size_t kRampLength = 16, kDark = 5;
    if (RampOf(one) && RampOf(one) == RampOf(other)) {
        auto const [darker, lighter] = std::minmax(one, other);
        // Between black and a street at night there are few shades.
        return lighter - darker <= (darker % kRampLength < kDark ? shades / 2 : shades);
    }
    constexpr double kHue = 12;
    Rgb const a = Palette()[one], b = Palette()[other];
    double const red = a.red - b.red, green = a.green - b.green, blue = a.blue - b.blue;
    return std::sqrt(.3 * red * red + .59 * green * green + .11 * blue * blue) < kHue;
}

tarmavox::Bytes WholePicture(Picture const& picture) {
    tarmavox::ByteWriter out;
    for (Rgb const& colour : Palette())
        for (double const part : {colour.red, colour.green, colour.blue})
            out.U8(static_cast<std::uint32_t>(part));
    out.Put(std::as_bytes(std::span(picture.texels)));
    return out.Release();
}

}  // namespace

MotionVideo::Likeness const& MotionVideo::Within(std::size_t shades) {
    static auto const make = [](std::size_t limit) {
        Likeness alike{};
        for (std::size_t one = 0; one < 256; ++one)
            for (std::size_t other = 0; other < 256; ++other) alike[one][other] = AreAlike(one, other, limit);
        return alike;
    };
    static std::array<Likeness, 3> const tables{make(0), make(1), make(2)};
    return tables[shades];
}

MotionVideo::Shown::Shown(Picture const& picture)
    : pitch_(picture.width + 2 * kMargin),
      texels_(static_cast<std::size_t>(pitch_) * (picture.height + 2 * kMargin)) {
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(picture.texels.data() + static_cast<std::ptrdiff_t>(y) * picture.width, picture.width,
                    &At(0, y));
}

MotionVideo::MotionVideo(Scene const& scene) : kind_(scene.kind), shown_(scene.pictures.at(0)) {
    constexpr int kWhole = 1, kVersion = 1, kDeflated = 1, kEightBits = 4;
    tarmavox::ByteWriter out;
    for (int const value : {kWhole, 0, kVersion, kDeflated, kEightBits, kBlock, kBlock})
        out.U8(static_cast<std::uint32_t>(value));
    out.Put(deflater_.Pack(WholePicture(scene.pictures[0])));
    first_ = out.Release();
}

tarmavox::Bytes MotionVideo::PackNext(Picture const& picture) {
    tarmavox::ByteWriter out;
    out.U8(0);
    out.Put(deflater_.Pack(Changes(picture)));
    return out.Release();
}

// The pixels of a block that its way wouldn't bring, counted until they are enough to give it up.
int MotionVideo::Misses(Picture const& picture, Box block, Way way, int enough) const {
    int misses = 0;
    for (int y = block.top; y < block.bottom && misses < enough; ++y) {
        std::uint8_t const* const wanted = &picture.texels[static_cast<std::size_t>(y) * picture.width];
        std::uint8_t const* const there = &shown_.At(way.x, y + way.y);
        for (int x = block.left; x < block.right; ++x) misses += !(*alike_)[wanted[x]][there[x]];
    }
    return misses;
}

// Neighbours mostly move together, so the search begins where the block before came from and goes on in
// smaller and smaller steps.
MotionVideo::Way MotionVideo::FindBlock(Picture const& picture, Box block, Way before) const {
    Way best{0, 0};
    int misses = Misses(picture, block, best, kBlock * kBlock);
    auto const tryWay = [&](Way way) {
        if (misses == 0 || std::abs(way.x) > kReach || std::abs(way.y) > kReach) return;
        int const missed = Misses(picture, block, way, misses);
        if (missed < misses) misses = missed, best = way;
    };
    tryWay(before);
    for (int step = 8; step > 0; step /= 2) {
        Way const from = best;
        for (int y = -step; y <= step; y += step)
            for (int x = -step; x <= step; x += step) tryWay({from.x + x, from.y + y});
    }
    return best;
}

// Of the colours that may be shown the one whose difference came most often: it packs best.
std::uint8_t MotionVideo::Choose(std::uint8_t wanted, std::uint8_t from) {
    auto const& alike = (*alike_)[wanted];
    if (alike[from]) return from;
    std::uint8_t best = wanted;
    int const first = std::max(wanted - 2, 0), last = std::min(wanted + 2, 255);
    for (int colour = first; colour <= last; ++colour) {
        if (alike[static_cast<std::size_t>(colour)] && seen_[colour ^ from] > seen_[best ^ from])
            best = static_cast<std::uint8_t>(colour);
    }
    ++seen_[best ^ from];
    return best;
}

// Two shades don't matter in what moves, but would leave traces where nothing does any more. So every block
// is looked at closely from time to time.
std::size_t MotionVideo::ToleranceAt(int block) const {
    constexpr int kInspection = 6;  // frames
    if (kind_ == Scene::Kind::Drawn) return 0;
    return (block + frame_) % kInspection == 0 ? 1 : 2;
}

tarmavox::Bytes MotionVideo::Changes(Picture const& picture) {
    tarmavox::ByteWriter ways, differences;
    Shown next = shown_;
    ++frame_;
    Way way{0, 0};
    for (int top = 0; top < picture.height; top += kBlock) {
        for (int left = 0; left < picture.width; left += kBlock) {
            Box const block{left, top, std::min(left + kBlock, picture.width),
                            std::min(top + kBlock, picture.height)};
            alike_ = &Within(ToleranceAt(left / kBlock + top / kBlock));
            way = FindBlock(picture, block, way);
            bool const differs = Misses(picture, block, way, 1) > 0;
            ways.U8(static_cast<std::uint32_t>(2 * way.x + differs) & 255);
            ways.U8(static_cast<std::uint32_t>(2 * way.y) & 255);
            for (int y = top; y < block.bottom; ++y) {
                for (int x = left; x < block.right; ++x) {
                    std::uint8_t const from = shown_.At(x + way.x, y + way.y);
                    std::uint8_t const shown = Choose(picture.At(x, y), from);
                    next.At(x, y) = shown;
                    if (differs) differences.U8(shown ^ from);
                }
            }
        }
    }
    ways.Zeros((4 - ways.Size() % 4) % 4);
    ways.Put(differences.Data());
    shown_ = std::move(next);
    return ways.Release();
}

}  // namespace content
