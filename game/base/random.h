// The game's three random generators. Each caller uses the one whose numbers it was made for.
#pragma once

#include <array>
#include <cstdint>

namespace tarmavox {

// A subtractive generator with a long period: songs, announcements, clips.
class RandomGenerator {
public:
    RandomGenerator() = default;
    explicit RandomGenerator(std::uint32_t seed) { Seed(seed); }

    void Seed(std::uint32_t seed);
    // A number in 0..n-1; n must not be 0.
    std::uint32_t Next(std::uint32_t n);

private:
    std::array<std::uint32_t, 55> table_{};
    int i_ = 0, j_ = 0;
};

// The game's own RandomGenerator, seeded by the clock.
std::uint32_t RandomNumber(std::uint32_t n);

// The generator behind terrain, traffic and chance. Its range and its exact sequence are part of the
// game: a city built from one seed has the same hills on every machine.
class ClassicRandom {
public:
    static constexpr int kMax = 32767;

    explicit constexpr ClassicRandom(std::uint32_t seed = 1) : state_(seed) {}

    constexpr void Seed(std::uint32_t seed) { state_ = seed; }
    // 0..kMax
    constexpr int Next() {
        state_ = state_ * 214013 + 2531011;
        return static_cast<int>(state_ >> 16 & 0x7FFF);
    }

private:
    std::uint32_t state_;
};

// The one that the running game shares. What must come out alike each time makes its own.
ClassicRandom& GameRandom();

// A fast 16-bit generator for the people in the streets. It gives zeros until it is seeded.
void SeedRandom16(std::uint32_t seed);
std::uint16_t Random16();
// Random16() in 0..n-1; n must not be 0.
std::uint16_t RandomMod(std::uint16_t n);

}  // namespace tarmavox
