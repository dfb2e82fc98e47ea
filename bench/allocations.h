// Counts the allocations of each thread. Only one file of a program may include it.
#pragma once

#include <cstdlib>

inline thread_local long allocations = 0;

[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocations;
    return std::malloc(size);
}
[[gnu::noinline]] void operator delete(void* block) noexcept {
    std::free(block);
}
[[gnu::noinline]] void operator delete(void* block, std::size_t) noexcept {
    std::free(block);
}
