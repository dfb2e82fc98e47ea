/*
 * Computes Fourier transforms in place and uses them to convolve sounds. Transform reorders the
 * values, then joins ever larger halves with factors from Turns; TransformBack builds the inverse
 * on it. Convolve transforms the echo once, multiplies each pair of blocks by it and adds up the
 * results.
 */
#include "content/sound/fourier.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <numbers>
#include <utility>

namespace content::sound {
namespace {

// The first half of the circle in as many steps as a transform of that length takes.
std::vector<Complex> const& Turns(std::size_t length) {
    // One table for each power of two, so 1024 uses slot 10; each thread has its own, so no lock
    // is needed.
    thread_local std::array<std::vector<Complex>, 32> tables;
    std::vector<Complex>& turns = tables[static_cast<std::size_t>(std::countr_zero(length))];
    if (turns.empty())
        for (std::size_t i = 0; i < std::max<std::size_t>(length / 2, 1); ++i) {
            double const angle = -2 * std::numbers::pi * static_cast<double>(i) / static_cast<double>(length);
            turns.push_back({static_cast<float>(std::cos(angle)), static_cast<float>(std::sin(angle))});
        }
    return turns;
}

}  // namespace

void Transform(std::vector<Complex>& values) {
    std::size_t const length = values.size();
    // j counts along with i, but with its bits reversed: at length 8, 3 pairs with 6. Testing i <
    // j swaps a pair once and not back again.
    for (std::size_t i = 1, j = 0; i < length; ++i) {
        std::size_t bit = length >> 1;
        for (; j & bit; bit >>= 1) j ^= bit;
        j ^= bit;
        if (i < j) std::swap(values[i], values[j]);
    }
    std::vector<Complex> const& turns = Turns(length);
    for (std::size_t half = 1; half < length; half *= 2) {
        // The table covers the full length, so shorter stages skip through it: at length 8 and
        // half 2 they use turns 0 and 2.
        std::size_t const step = length / 2 / half;
        for (std::size_t start = 0; start < length; start += 2 * half)
            for (std::size_t i = 0; i < half; ++i) {
                Complex& a = values[start + i];
                Complex& b = values[start + i + half];
                Complex const turn = turns[i * step];
                Complex const turned{b.re * turn.re - b.im * turn.im, b.re * turn.im + b.im * turn.re};
                b = {a.re - turned.re, a.im - turned.im};
                a = {a.re + turned.re, a.im + turned.im};
            }
    }
}

void TransformBack(std::vector<Complex>& values) {
    Transform(values);
    // The forward transform differs from the inverse only in order: all values but the first come
    // out backwards.
    std::reverse(values.begin() + 1, values.end());
}

// Two blocks go through each transform, one in the real and one in the imaginary parts.
Wave Convolve(Wave const& sound, Wave const& echo) {
    std::size_t const size = std::bit_ceil(std::max<std::size_t>(4 * echo.size(), 1024));
    // A block's result has block + echo - 1 samples, exactly size, so nothing wraps around: an
    // echo of 1000 gives size 4096 and block 3097.
    std::size_t const block = size - echo.size() + 1;
    std::vector<Complex> response(size);
    for (std::size_t i = 0; i < echo.size(); ++i) response[i].re = echo[i] / static_cast<float>(size);
    Transform(response);

    Wave out(sound.size() + echo.size() - 1);
    std::vector<Complex> part(size);
    for (std::size_t start = 0; start < sound.size(); start += 2 * block) {
        std::ranges::fill(part, Complex());
        auto const sample = [&](std::size_t at) { return at < sound.size() ? sound[at] : 0.0f; };
        for (std::size_t i = 0; i < block; ++i) part[i] = {sample(start + i), sample(start + block + i)};
        Transform(part);
        for (std::size_t i = 0; i < size; ++i)
            part[i] = {part[i].re * response[i].re - part[i].im * response[i].im,
                       part[i].re * response[i].im + part[i].im * response[i].re};
        TransformBack(part);
        // The echo has no imaginary part, so the two blocks come back unmixed. Their tails reach
        // into the following blocks, hence the adding.
        for (std::size_t i = 0; i < size && start + i < out.size(); ++i) out[start + i] += part[i].re;
        for (std::size_t i = 0; i < size && start + block + i < out.size(); ++i)
            out[start + block + i] += part[i].im;
    }
    return out;
}

}  // namespace content::sound
