/*
 * Packs samples into blocks of four-bit codes, as in IMA ADPCM. A block opens with its first
 * sample in full and the current place in the step table, so it can be played by itself. The
 * packer keeps the value a player would have reached and codes the distance from there, not from
 * the true sample before, so that errors don't add up. The step carries over, so blocks are packed
 * in order.
 */
#include "content/movies/packed_sound.h"

#include <algorithm>
#include <cmath>

namespace content {
namespace {

// Steps grow by a tenth each, as players of this format know them.
constexpr int kSteps[] = {
    7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
    31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
    130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
    544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
    2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
    9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};

class Packer {
public:
    explicit Packer(sound::Wave const& sound) : sound_(sound) {}

    // The header takes 4 bytes and holds the first sample; the other 1016 samples fill 508 bytes,
    // two to a byte with the earlier one in the low half.
    tarmavox::Bytes Block(std::size_t from) {
        heard_ = At(from);
        tarmavox::ByteWriter out;
        out.U16Le(static_cast<std::uint16_t>(heard_));
        out.U8(static_cast<std::uint32_t>(step_)), out.U8(0);
        for (std::size_t at = from + 1; at < from + kPackedBlockSamples; at += 2) {
            // Coded in a statement of its own, because `Code` changes the state and the operands
            // of `|` have no fixed order.
            std::uint32_t const first = Code(At(at));
            out.U8(first | Code(At(at + 1)) << 4);
        }
        return out.Release();
    }

private:
    int At(std::size_t place) const {
        return place < sound_.size()
                   ? static_cast<int>(std::lround(std::clamp(sound_[place], -1.f, 1.f) * 32767))
                   : 0;
    }

    // A sign and three bits: a whole step, a half and a quarter. An eighth always comes on top.
    std::uint32_t Code(int wanted) {
        // With step 7, from 0 to 10: the whole step leaves 3, the half (3) leaves 0, the quarter
        // is skipped. The code is 6 and `heard_` becomes 10.
        int const step = kSteps[step_], way = wanted - heard_;
        int left = std::abs(way), moved = step >> 3;
        std::uint32_t code = way < 0 ? 8 : 0;
        for (int bit = 2; bit >= 0; --bit) {
            int const part = step >> (2 - bit);
            if (left < part) continue;
            code |= 1u << bit;
            left -= part, moved += part;
        }
        heard_ = std::clamp(heard_ + (way < 0 ? -moved : moved), -32768, 32767);
        constexpr int kChange[] = {-1, -1, -1, -1, 2, 4, 6, 8};
        // Small codes shrink the step by one place, large ones widen it faster; the clamp keeps
        // the place inside the table.
        step_ = std::clamp(step_ + kChange[code & 7], 0, static_cast<int>(std::size(kSteps)) - 1);
        return code;
    }

    sound::Wave const& sound_;
    int heard_ = 0, step_ = 0;
};

}  // namespace

std::vector<tarmavox::Bytes> PackSound(sound::Wave const& sound) {
    std::vector<tarmavox::Bytes> blocks;
    Packer packer(sound);
    for (std::size_t from = 0; from < sound.size(); from += kPackedBlockSamples)
        blocks.push_back(packer.Block(from));
    return blocks;
}

}  // namespace content
