// Chunk files: preferences, key bindings, careers, scenarios and cars.
#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <vector>

#include "game/base/bytes.h"

namespace tarmavox {

// On disk the characters of these tags, and those of chunk ids, stand in reverse order.
struct KiffHeader {
    Tag creator = 0;
    Tag type = 0;
    std::uint32_t version = 0;

    bool operator==(KiffHeader const&) const = default;
};

struct KiffChunk {
    Tag id;
    std::span<const std::byte> data;
};

// A chunk file in memory. Of a damaged file it holds the chunks before the damage.
class KIFF {
public:
    // Nothing when there is no such file or it is too short for a header.
    static std::optional<KIFF> Open(std::filesystem::path const& path);
    static std::optional<KIFF> FromBytes(Bytes bytes);
    // Never copied: the chunks are views of its own bytes.
    KIFF(KIFF&&) = default;
    KIFF& operator=(KIFF&&) = default;

    KiffHeader const& Header() const { return header_; }
    std::vector<KiffChunk> const& Chunks() const { return chunks_; }
    // The first chunk with that id, or nothing.
    std::optional<std::span<const std::byte>> Find(Tag id) const;
    // Whether the file has the length that its writer gave it.
    bool IsComplete() const { return complete_; }

private:
    KIFF() = default;

    Bytes bytes_;
    KiffHeader header_;
    std::vector<KiffChunk> chunks_;
    bool complete_ = false;
};

// Builds a chunk file in memory.
class KiffWriter {
public:
    explicit KiffWriter(KiffHeader const& header);

    void Add(Tag id, std::span<const std::byte> data);
    Bytes Finish();
    // Replaces the file once all of the new one is written. On failure the old one stays.
    bool Save(std::filesystem::path const& path);

private:
    ByteWriter out_;
};

}  // namespace tarmavox
