// Random numbers that are the same on every machine and at every build.
#pragma once

#include <cstdint>
#include <initializer_list>

namespace content {

class Random {
public:
    explicit Random(std::uint32_t seed) : state_((std::uint64_t{seed} + 1) * 0x9E3779B97F4A7C15u) { Next(); }

    // From 0 to below 1.
    double Unit() { return Next() / 4294967296.0; }
    double Between(double low, double high) { return low + (high - low) * Unit(); }
    // A whole number from `low` to `high` - 1.
    int Whole(int low, int high) { return low + static_cast<int>(Unit() * (high - low)); }
    bool Chance(double part) { return Unit() < part; }
    // Bell-shaped about 0: twelve throws are near enough to a true normal distribution.
    double Bell(double deviation) {
        double sum = -6;
        for (int i = 0; i < 12; ++i) sum += Unit();
        return sum * deviation;
    }
    // A generator of its own for something that may throw more dice at night than by day.
    Random Split() { return Random(Next()); }
    template <class Value>
    Value Pick(std::initializer_list<Value> choices) {
        return choices.begin()[Whole(0, static_cast<int>(choices.size()))];
    }

private:
    std::uint32_t Next() {
        state_ = state_ * 6364136223846793005u + 1442695040888963407u;
        std::uint64_t const mixed = (state_ >> 22 ^ state_) >> (22 + (state_ >> 61));
        return static_cast<std::uint32_t>(mixed);
    }

    std::uint64_t state_;
};

}  // namespace content
