/*
 * Holds the state of the shared generators and the steps of the table-based one.
 * RandomGenerator::Seed fills and mixes a table that Next then changes with each draw, while
 * Random16 works on a single word that SeedRandom16 sets.
 */
#include "game/base/random.h"

#include <chrono>

namespace tarmavox {

namespace {

std::uint32_t random16State = 0;

}  // namespace

void RandomGenerator::Seed(std::uint32_t seed) {
    int const size = static_cast<int>(table_.size());
    std::uint32_t a = 1, b = seed;
    // Steps of 21 reach every entry but the last one, 34, which keeps what it had.
    for (int step = 0; step < size - 1; ++step) {
        // Unsigned differences wrap around. Seed 5 puts 1 in entry 0, 4 in entry 21 and 1 - 4,
        // wrapped, in entry 42.
        table_[step * 21 % size] = a;
        std::uint32_t const next = b - a;
        b = a;
        a = next;
    }
    for (int pass = 0; pass < 4; ++pass)
        for (int m = 0; m < size; ++m) table_[m] -= table_[(m + 31) % size];
    // Next moves both places before it uses them, so the first draw takes entry 32 from entry 1.
    i_ = 0;
    j_ = 31;
}

std::uint32_t RandomGenerator::Next(std::uint32_t n) {
    int const size = static_cast<int>(table_.size());
    i_ = (i_ + 1) % size;
    j_ = (j_ + 1) % size;
    table_[i_] -= table_[j_];
    return table_[i_] % n;
}

std::uint32_t RandomNumber(std::uint32_t n) {
    static RandomGenerator generator(
        static_cast<std::uint32_t>(std::chrono::steady_clock::now().time_since_epoch().count()));
    return generator.Next(n);
}

ClassicRandom& GameRandom() {
    static ClassicRandom generator;
    return generator;
}

void SeedRandom16(std::uint32_t seed) {
    random16State = seed;
}

std::uint16_t Random16() {
    std::uint32_t const low = random16State & 0xFFFF;
    // A shift with feedback: from seed 1 the numbers run 2, 6, 10. Only the low half of the state
    // is ever read, so a seed whose low 16 bits are zero gives nothing but zeros.
    std::uint32_t const next = (low << 1 & 0xFFFF) ^ (low & 0x8000 ? 0x1BF5 : 0);
    random16State ^= next;
    return static_cast<std::uint16_t>(next);
}

std::uint16_t RandomMod(std::uint16_t n) {
    return Random16() % n;
}

}  // namespace tarmavox
