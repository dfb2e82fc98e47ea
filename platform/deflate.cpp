/*
 * Packs blocks with zlib into one stream that stays open from the constructor to the destructor,
 * so a later block can refer back to earlier ones and must be unpacked after them.
 */
#include "platform/deflate.h"

#include <zlib.h>

#include <stdexcept>

namespace platform {

struct Deflater::Stream : z_stream {};

// make_unique fills the stream with zeros, which tells zlib to use its own allocation functions.
Deflater::Deflater() : stream_(std::make_unique<Stream>()) {
    constexpr int kLevel = 7;  // 9 takes twice the time for a fortieth less
    if (deflateInit(stream_.get(), kLevel) != Z_OK) throw std::runtime_error("can't pack");
}

Deflater::~Deflater() {
    deflateEnd(stream_.get());
}

std::vector<std::byte> Deflater::Pack(std::span<std::byte const> block) {
    constexpr std::size_t kMark = 16;  // ends each block
    std::vector<std::byte> packed(deflateBound(stream_.get(), block.size()) + kMark);
    stream_->next_in = reinterpret_cast<Bytef*>(const_cast<std::byte*>(block.data()));
    stream_->avail_in = static_cast<uInt>(block.size());
    stream_->next_out = reinterpret_cast<Bytef*>(packed.data());
    stream_->avail_out = static_cast<uInt>(packed.size());
    // The flush brings out the whole block up to a full byte, yet keeps the history for the next
    // one.
    deflate(stream_.get(), Z_SYNC_FLUSH);
    packed.resize(packed.size() - stream_->avail_out);
    return packed;
}

}  // namespace platform
