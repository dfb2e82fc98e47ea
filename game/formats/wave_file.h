// WAV files, read piece by piece: those with plain samples of 8 or 16 bits.
#pragma once

#include <cstddef>
#include <fstream>
#include <optional>
#include <span>

#include "platform/files.h"
#include "platform/sound/sound.h"

namespace tarmavox {

class WaveFile {
public:
    // Nothing for a file that is missing, damaged or of another format.
    static std::optional<WaveFile> Open(platform::Path const& path);

    platform::SoundFormat const& Format() const { return format_; }
    std::size_t DataSize() const { return dataSize_; }  // bytes of all samples

    // The next samples; fewer than asked for at their end.
    std::size_t Read(std::span<std::byte> room);
    void Rewind();

private:
    explicit WaveFile(platform::Path const& path) : file_(path, std::ios::binary) {}
    bool FindChunks(std::size_t fileSize);

    std::ifstream file_;
    platform::SoundFormat format_;
    std::size_t dataStart_ = 0, dataSize_ = 0, left_ = 0;
};

}  // namespace tarmavox
