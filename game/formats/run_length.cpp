/*
 * Packs bytes into packets and unpacks them again. A head byte with its top bit set stands for a
 * run: its low seven bits plus one tell how often the next byte repeats. Any other head is the
 * number of literal bytes behind it.
 */
#include "game/formats/run_length.h"

#include <algorithm>

namespace tarmavox {
namespace {

constexpr std::size_t kLongestLiteral = 127;
constexpr std::size_t kLongestRun = 128;
constexpr std::uint8_t kRunMark = 0x80;

}  // namespace

Bytes PackRuns(std::span<const std::byte> data) {
    ByteWriter out;
    auto const startsRun = [&](std::size_t at) { return at + 1 < data.size() && data[at] == data[at + 1]; };
    std::size_t at = 0;
    while (at < data.size()) {
        std::size_t const start = at;
        if (startsRun(at)) {
            while (at < data.size() && at - start < kLongestRun && data[at] == data[start]) ++at;
            // Five equal bytes give the head 0x84, four more than the mark. The longest run, 128,
            // gives 0xFF.
            out.U8(kRunMark | static_cast<std::uint8_t>(at - start - 1));
            out.U8(std::to_integer<std::uint8_t>(data[start]));
        } else {
            // The last byte is a packet of its own, so that a file is written as it was read.
            do ++at;
            while (at + 1 < data.size() && at - start < kLongestLiteral && !startsRun(at));
            // The bytes 1 2 3 3 become 02 01 02 and then the run 81 03.
            out.U8(static_cast<std::uint8_t>(at - start));
            out.Put(data.subspan(start, at - start));
        }
    }
    return out.Release();
}

bool UnpackRuns(std::span<const std::byte> packed, std::span<std::byte> target) {
    ByteReader in(packed);
    while (in.Left() > 0) {
        if (target.empty()) return false;
        std::uint8_t const head = in.U8();
        // Cut to the room left, so that neither branch writes past the target.
        std::size_t const length =
            std::min<std::size_t>(target.size(), head & kRunMark ? (head & 0x7F) + 1 : head);
        if (head & kRunMark) {
            std::ranges::fill(target.first(length), static_cast<std::byte>(in.U8()));
        } else {
            std::ranges::copy(in.Take(length), target.begin());
        }
        if (!in.Ok()) return false;
        target = target.subspan(length);
    }
    return true;
}

}  // namespace tarmavox
