/*
 * Codes symbols and positions as bits by narrowing a range within 0 to 131072, less for frequent
 * ones than for rare ones. Encoder and decoder each let their own SymbolModel learn after each
 * symbol, so both stay in step if the decoder asks in the order of encoding. Positions use a fixed
 * table. End must follow the last one, because bits are still held back.
 */
#include "game/formats/arithmetic_coder.h"

#include <algorithm>

namespace tarmavox {

namespace {

constexpr std::uint32_t kQuarter = 0x8000, kHalf = 2 * kQuarter, kWhole = 4 * kQuarter;
constexpr int kValueBits = 17;

// Near positions are likelier than far ones; this never changes.
constexpr std::array<std::uint16_t, kCodedPositions + 1> kPositionSums = [] {
    std::array<std::uint16_t, kCodedPositions + 1> sums{};
    // Each sum counts the weights of all ranks after it, and sums[0] the whole. Position 0 has
    // rank 1 and weighs 10000 / 201 = 49.
    for (int i = kCodedPositions; i > 0; --i) sums[i - 1] = sums[i] + 10000 / (i + 200);
    return sums;
}();

}  // namespace

SymbolModel::SymbolModel() {
    for (int rank = 1; rank <= kCodedSymbols; ++rank) {
        symbolOf_[rank] = rank - 1;
        rankOf_[rank - 1] = rank;
        frequency_[rank] = 1;
        sums_[rank] = kCodedSymbols - rank;
    }
    sums_[0] = kCodedSymbols;
    frequency_[0] = 0;  // ends the search for equal frequencies
}

void SymbolModel::Learn(int rank) {
    // Keeps the total below a quarter. Encode and Decode leave the range wider than that, so
    // Narrow finds room for each symbol.
    if (sums_[0] >= kQuarter - 1) Halve();
    // Trading places with the first rank of equal frequency keeps the order without shifting: 5,
    // 3, 3, 3 with rank 4 becomes 5, 4, 3, 3.
    int best = rank;
    while (frequency_[best] == frequency_[best - 1]) --best;
    if (best < rank) {
        std::swap(symbolOf_[best], symbolOf_[rank]);
        rankOf_[symbolOf_[best]] = best;
        rankOf_[symbolOf_[rank]] = rank;
    }
    ++frequency_[best];
    for (int i = 0; i < best; ++i) ++sums_[i];
}

void SymbolModel::Halve() {
    int sum = 0;
    for (int rank = kCodedSymbols; rank > 0; --rank) {
        sums_[rank] = sum;
        // Rounded up so that 1 stays 1: a symbol of frequency 0 would get no room in the range.
        frequency_[rank] = (frequency_[rank] + 1) / 2;
        sum += frequency_[rank];
    }
    sums_[0] = sum;
}

void CodeRange::Narrow(std::uint16_t const* sums, int rank) {
    std::uint32_t const size = high - low;
    // Goes first, as it needs the old low. With sums 4, 3, 1, rank 2 narrows 0 to 131072 down to
    // 32768 to 98304.
    high = low + size * sums[rank - 1] / sums[0];
    low += size * sums[rank] / sums[0];
}

ArithmeticEncoder::ArithmeticEncoder(ByteWriter& out) : out_(out), range_{0, kWhole} {}

void ArithmeticEncoder::Symbol(int symbol) {
    int const rank = model_.RankOf(symbol);
    Encode(model_.Sums(), rank);
    model_.Learn(rank);
}

void ArithmeticEncoder::Position(int position) {
    Encode(kPositionSums.data(), position + 1);
}

void ArithmeticEncoder::End() {
    // A bit and its opposite pick a quarter that lies wholly inside the range; the seven zeros
    // then push out the last byte needed.
    ++pending_;
    Settle(range_.low >= kQuarter);
    for (int i = 0; i < 7; ++i) Bit(false);
}

void ArithmeticEncoder::Encode(std::uint16_t const* sums, int rank) {
    range_.Narrow(sums, rank);
    while (true) {
        if (range_.high <= kHalf) {
            Settle(false);
        } else if (range_.low >= kHalf) {
            Settle(true);
            range_.MoveDown(kHalf);
        } else if (range_.low >= kQuarter && range_.high <= kHalf + kQuarter) {
            // The range lies around the middle, so this bit isn't known yet. Settle adds it later
            // as the opposite of the next one: two pending and a 1 give 100.
            ++pending_;
            range_.MoveDown(kQuarter);
        } else {
            return;
        }
        range_.Double();
    }
}

void ArithmeticEncoder::Settle(bool bit) {
    Bit(bit);
    for (; pending_ > 0; --pending_) Bit(!bit);
}

void ArithmeticEncoder::Bit(bool bit) {
    bits_ = bits_ << 1 | bit;
    if (++bitCount_ < 8) return;
    out_.U8(bits_ & 0xFF);
    bitCount_ = 0;
}

ArithmeticDecoder::ArithmeticDecoder(std::span<const std::byte> code) : code_(code), range_{0, kWhole} {
    for (int i = 0; i < kValueBits; ++i) value_ = value_ * 2 + Bit();
}

int ArithmeticDecoder::Symbol() {
    int const rank = Decode(model_.Sums(), kCodedSymbols);
    int const symbol = model_.SymbolOf(rank);
    model_.Learn(rank);
    return symbol;
}

int ArithmeticDecoder::Position() {
    return Decode(kPositionSums.data(), kCodedPositions) - 1;
}

bool ArithmeticDecoder::RanOut() const {
    // The value always runs ahead of what it decodes, by no more than its own width.
    return bitCount_ > code_.size() * 8 + kValueBits;
}

int ArithmeticDecoder::Decode(std::uint16_t const* sums, int ranks) {
    // Reverses Narrow: with sums 4, 3, 1, 0 and the full range, a value of 40000 gives place 1,
    // and the first sum not above that belongs to rank 2.
    std::uint32_t const place = ((value_ - range_.low + 1) * sums[0] - 1) / (range_.high - range_.low);
    auto const* found = std::partition_point(sums + 1, sums + ranks, [&](auto sum) { return sum > place; });
    int const rank = static_cast<int>(found - sums);
    range_.Narrow(sums, rank);
    while (true) {
        if (range_.low >= kHalf) {
            MoveDown(kHalf);
        } else if (range_.low >= kQuarter && range_.high <= kHalf + kQuarter) {
            MoveDown(kQuarter);
        } else if (range_.high > kHalf) {
            return rank;
        }
        range_.Double();
        value_ = value_ * 2 + Bit();
    }
}

void ArithmeticDecoder::MoveDown(std::uint32_t distance) {
    range_.MoveDown(distance);
    // The value moves with the range, or it would fall outside it.
    value_ -= distance;
}

bool ArithmeticDecoder::Bit() {
    std::size_t const at = bitCount_++;
    // Past the end ones are read, and the count goes on so that RanOut can tell.
    if (at / 8 >= code_.size()) return true;
    return (std::to_integer<int>(code_[at / 8]) >> (7 - at % 8) & 1) != 0;
}

}  // namespace tarmavox
