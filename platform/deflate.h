// A stream of packed blocks, as film files keep them: each can be unpacked once those before it have been.
#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <vector>

namespace platform {

class Deflater {
public:
    Deflater();
    ~Deflater();

    std::vector<std::byte> Pack(std::span<std::byte const> block);

private:
    struct Stream;
    std::unique_ptr<Stream> stream_;
};

}  // namespace platform
