// The time that something takes once, for benchmarks that compare two things in turns.
#pragma once

#include <benchmark/benchmark.h>

#include <chrono>

template <class Action>
double Seconds(Action action) {
    auto const start = std::chrono::steady_clock::now();
    action();
    benchmark::ClobberMemory();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}
