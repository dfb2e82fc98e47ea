// Drivers plan all the time. What one route gives back is kept for the next, so that a settled game asks the
// system for no memory.
#pragma once

#include <memory_resource>

namespace tarmavox {

inline std::pmr::memory_resource& RouteMemory() {
    // For routes of up to a few thousand steps. Never destroyed: the last routes go when the program ends.
    static auto& memory = *new std::pmr::synchronized_pool_resource(
        {.max_blocks_per_chunk = 16, .largest_required_pool_block = 1 << 17});
    return memory;
}

template <typename T>
struct RouteAllocator {
    using value_type = T;

    RouteAllocator() = default;
    template <typename U>
    RouteAllocator(RouteAllocator<U> const&) {}

    T* allocate(std::size_t count) {
        return static_cast<T*>(RouteMemory().allocate(count * sizeof(T), alignof(T)));
    }
    void deallocate(T* memory, std::size_t count) {
        RouteMemory().deallocate(memory, count * sizeof(T), alignof(T));
    }
    bool operator==(RouteAllocator const&) const = default;
};

}  // namespace tarmavox
