/*
 * Reads and builds files made of a 28-byte header and a row of chunks, each with an id, a length
 * and its data. Reading takes ownership of the bytes, walks them once and keeps a view of the data
 * in each chunk, up to the first length that can't be right. Writing appends chunks in the order
 * of the Add calls and fills in the total length last, so Finish or Save comes after the last Add.
 */
#include "game/formats/kiff.h"

#include <algorithm>

#include "platform/files.h"

namespace tarmavox {

namespace {

constexpr std::uint32_t kHeaderLength = 28;
constexpr std::size_t kLengthField = 20;
constexpr std::uint32_t kChunkHeaderLength = 8;
// Readers go no further than a chunk longer than this, so it can only be the last one.
constexpr std::uint32_t kLongestStep = 32768;

}  // namespace

std::optional<KIFF> KIFF::Open(std::filesystem::path const& path) {
    auto bytes = platform::ReadFile(path);
    return bytes ? FromBytes(std::move(*bytes)) : std::nullopt;
}

std::optional<KIFF> KIFF::FromBytes(Bytes bytes) {
    if (bytes.size() < kHeaderLength) return std::nullopt;
    KIFF file;
    // Moved in before the reader is made, so that the chunks view the bytes that the KIFF itself
    // owns.
    file.bytes_ = std::move(bytes);
    ByteReader in(file.bytes_);
    in.Skip(8);  // "KIFF" and the format's number
    file.header_.creator = in.U32Le();
    file.header_.type = in.U32Le();
    file.header_.version = in.U32Le();
    file.complete_ = in.U32Le() == file.bytes_.size();
    in.Skip(4);
    std::uint32_t length = 0;
    while (in.Left() >= kChunkHeaderLength && length <= kLongestStep) {
        Tag const id = in.U32Le();
        length = in.U32Le();
        // A length counts the chunk's own 8-byte header: 12 means 4 bytes of data. One below 8 is
        // caught first, as the subtraction would wrap.
        if (length < kChunkHeaderLength || length - kChunkHeaderLength > in.Left()) {
            file.complete_ = false;
            break;
        }
        file.chunks_.push_back({id, in.Take(length - kChunkHeaderLength)});
    }
    return file;
}

std::optional<std::span<const std::byte>> KIFF::Find(Tag id) const {
    auto const chunk = std::ranges::find(chunks_, id, &KiffChunk::id);
    return chunk == chunks_.end() ? std::nullopt : std::optional(chunk->data);
}

KiffWriter::KiffWriter(KiffHeader const& header) {
    out_.Tag("KIFF"_tag);
    out_.U32Le(2);
    out_.U32Le(header.creator);
    out_.U32Le(header.type);
    out_.U32Le(header.version);
    out_.U32Le(kHeaderLength);
    out_.U32Le(1);
}

void KiffWriter::Add(Tag id, std::span<const std::byte> data) {
    out_.U32Le(id);
    out_.U32Le(static_cast<std::uint32_t>(data.size() + kChunkHeaderLength));
    out_.Put(data);
}

Bytes KiffWriter::Finish() {
    // Five 32-bit words precede this field, hence offset 20. It held only the header's length
    // until now.
    out_.PatchU32Le(kLengthField, static_cast<std::uint32_t>(out_.Size()));
    return out_.Release();
}

bool KiffWriter::Save(std::filesystem::path const& path) {
    return platform::WriteFile(path, Finish());
}

}  // namespace tarmavox
