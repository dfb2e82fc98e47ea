/*
 * Hands out memory from the unused end of the current block and goes on to the next when a request
 * doesn't fit.
 */
#include "game/world/memory_pool.h"

#include <algorithm>

namespace tarmavox {

void* MemPool::Alloc(std::size_t size) {
    constexpr std::size_t kAlignment = alignof(std::max_align_t);
    // Rounding up keeps the next record aligned: with an alignment of 16, 20 bytes take 32.
    size = (size + kAlignment - 1) / kAlignment * kAlignment;
    while (current_ < blocks_.size() && used_ + size > blocks_[current_].size) {
        ++current_;
        used_ = 0;
    }
    if (current_ == blocks_.size()) {
        std::size_t const blockSize = std::max(size, blockSize_);
        blocks_.push_back({std::make_unique<std::byte[]>(blockSize), blockSize});
    }
    used_ += size;
    return blocks_[current_].data.get() + used_ - size;
}

void MemPool::Reset() {
    current_ = 0;
    used_ = 0;
}

}  // namespace tarmavox
