// Memory for records that live and die together, such as a city's cells.
#pragma once

#include <cstddef>
#include <memory>
#include <type_traits>
#include <vector>

namespace tarmavox {

// Hands out memory from large blocks. Nothing is freed by itself: Reset takes everything back at once and
// keeps the blocks, so that building city after city needs no more memory than the largest of them.
class MemPool {
public:
    explicit MemPool(std::size_t blockSize) : blockSize_(blockSize) {}

    void* Alloc(std::size_t size);
    void Reset();

    template <typename Record>
    Record* Make(Record const& value) {
        static_assert(std::is_trivially_destructible_v<Record>);
        return new (Alloc(sizeof(Record))) Record(value);
    }

private:
    struct Block {
        std::unique_ptr<std::byte[]> data;
        std::size_t size;
    };
    std::size_t blockSize_;
    std::vector<Block> blocks_;
    std::size_t current_ = 0;  // the block being used
    std::size_t used_ = 0;     // of that block
};

}  // namespace tarmavox
