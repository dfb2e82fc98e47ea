// Writes symbols in as few bits as their frequencies allow. Both sides learn the frequencies as they go, so
// each does exactly what the other does.
#pragma once

#include <array>
#include <span>

#include "game/base/bytes.h"

namespace tarmavox {

inline constexpr int kCodedSymbols = 314;
inline constexpr int kCodedPositions = 4096;

// How often each symbol came. The most frequent one has rank 1, so learning a symbol touches few entries.
class SymbolModel {
public:
    SymbolModel();

    // Entry i is the sum of the frequencies of all ranks behind i.
    std::uint16_t const* Sums() const { return sums_.data(); }
    int RankOf(int symbol) const { return rankOf_[symbol]; }
    int SymbolOf(int rank) const { return symbolOf_[rank]; }
    void Learn(int rank);

private:
    void Halve();

    std::array<std::uint16_t, kCodedSymbols + 1> sums_, frequency_, symbolOf_;
    std::array<std::uint16_t, kCodedSymbols> rankOf_;
};

// The part of the number line that the code has come down to.
struct CodeRange {
    std::uint32_t low, high;

    void Narrow(std::uint16_t const* sums, int rank);
    void MoveDown(std::uint32_t distance) { low -= distance, high -= distance; }
    void Double() { low *= 2, high *= 2; }
};

class ArithmeticEncoder {
public:
    explicit ArithmeticEncoder(ByteWriter& out);

    void Symbol(int symbol);
    void Position(int position);
    void End();

private:
    void Encode(std::uint16_t const* sums, int rank);
    void Settle(bool bit);
    void Bit(bool bit);

    ByteWriter& out_;
    SymbolModel model_;
    CodeRange range_;
    int pending_ = 0;  // bits that the next settled one decides, as its opposites
    std::uint32_t bits_ = 0;
    int bitCount_ = 0;
};

class ArithmeticDecoder {
public:
    explicit ArithmeticDecoder(std::span<const std::byte> code);

    int Symbol();
    int Position();
    // Whether more was decoded than the code holds.
    bool RanOut() const;

private:
    int Decode(std::uint16_t const* sums, int ranks);
    void MoveDown(std::uint32_t distance);
    bool Bit();

    std::span<const std::byte> code_;
    SymbolModel model_;
    CodeRange range_;
    std::uint32_t value_ = 0;
    std::size_t bitCount_ = 0;
};

}  // namespace tarmavox
