/*
 * Loads whole files into memory and lets all that open the same name share one stream, and for
 * resource files one parsed map. Shared finds them again, streams by name in small letters and
 * maps by the stream's number. FlatResFile::Open therefore needs the stream before it can look for
 * the map. Reads start at the position in the shared stream, so one holder's Seek or Read moves it
 * for the others.
 */
#include "game/formats/flat_file.h"

#include <algorithm>
#include <map>
#include <optional>
#include <utility>

#include "game/base/letters.h"
#include "platform/files.h"

namespace tarmavox {

namespace {

constexpr std::size_t kMapHeaderLength = 28;

// What is shared lives as long as somebody holds it.
template <class Value, class Key>
std::weak_ptr<Value>& Shared(Key const& key) {
    static std::map<Key, std::weak_ptr<Value>> all;
    // This also drops entries that were never filled, so a caller must store its pointer through
    // the returned reference before it calls this again for the same types.
    std::erase_if(all, [](auto const& entry) { return entry.second.expired(); });
    return all[key];
}

std::optional<ResourceMap> ReadResourceMap(std::span<std::byte const> fork) {
    ResourceMap map;
    // One reader takes the four header fields in turn, the other jumps to the map. The map's
    // length is the last field, so the data's length has to be skipped before it.
    ByteReader header(fork), whole(fork);
    map.dataOffset = header.U32Be();
    whole.Skip(header.U32Be());
    header.Skip(4);  // the data's length
    ByteReader in(whole.Take(header.U32Be()));
    in.Skip(kMapHeaderLength);

    // Counts are stored less one; that of an empty map wraps round.
    std::vector<int> counts;
    // The count must be 16 bits wide: 0xFFFF + 1 is 0 in it, but 65536 in an int. Testing Ok ends
    // the loop once the map's bytes run out.
    for (std::uint16_t left = in.U16Be() + 1; left > 0 && in.Ok(); --left) {
        map.types.push_back({in.Tag(), {}});
        counts.push_back(in.U16Be() + 1);
        in.Skip(2);  // the lists follow each other
    }
    // The reader now stands behind the last type, where the references of the first one begin.
    for (std::size_t type = 0; type < counts.size(); ++type) {
        for (int left = counts[type]; left > 0 && in.Ok(); --left) {
            std::int16_t const id = in.I16Be();
            std::uint16_t const nameOffset = in.U16Be();
            std::uint32_t const place = in.U32Be();
            in.Skip(4);  // room for a handle
            // The top byte holds the attributes and the other three the offset: 0x20000100 gives
            // 0x20 and 0x100.
            map.types[type].references.push_back(
                {id, nameOffset, static_cast<std::uint8_t>(place >> 24), place & 0xFFFFFF});
        }
    }
    return in.Ok() ? std::optional(std::move(map)) : std::nullopt;
}

}  // namespace

struct FlatFile::Stream {
    int refNum;
    Bytes bytes;
    std::size_t position = 0;
};

FlatError FlatFile::Open(std::filesystem::path const& name) {
    static int lastRefNum = 0;
    if (stream_) return FlatError::kAlreadyOpen;
    auto& shared = Shared<Stream>(ToLower(name.string()));
    // A file that joins a stream starts at its current position, not at the beginning.
    if ((stream_ = shared.lock())) return FlatError::kNone;
    auto bytes = platform::ReadFile(name);
    if (!bytes) return FlatError::kCannotOpen;
    // Numbers start at 1, as 0 means closed, and aren't given out again, so a map found by number
    // belongs to this very stream.
    shared = stream_ = std::make_shared<Stream>(Stream{++lastRefNum, std::move(*bytes)});
    return FlatError::kNone;
}

FlatError FlatFile::Close() {
    return std::exchange(stream_, nullptr) ? FlatError::kNone : FlatError::kNotOpen;
}

int FlatFile::RefNum() const {
    return stream_ ? stream_->refNum : 0;
}

std::span<std::byte const> FlatFile::Contents() const {
    // The file must be open, as stream_ isn't tested here.
    return stream_->bytes;
}

FlatError FlatFile::Seek(std::size_t position) {
    if (!stream_) return FlatError::kNotOpen;
    // A position behind the end becomes the end without an error. Read relies on this when it
    // takes the rest.
    stream_->position = std::min(position, stream_->bytes.size());
    return FlatError::kNone;
}

FlatError FlatFile::Read(std::span<std::byte> buffer) {
    if (!stream_) return FlatError::kNotOpen;
    auto const rest = Contents().subspan(stream_->position);
    std::size_t const count = std::min(buffer.size(), rest.size());
    std::ranges::copy(rest.first(count), buffer.begin());
    stream_->position += count;
    return count == buffer.size() ? FlatError::kNone : FlatError::kShortRead;
}

FlatError FlatFile::ReadLong(std::uint32_t& value) {
    // Bytes that a short read doesn't fill stay zero: if only 12 34 is left, the value is
    // 0x12340000, along with kShortRead.
    std::byte bytes[4]{};
    FlatError const error = Read(bytes);
    value = ByteReader(bytes).U32Be();
    return error;
}

FlatError FlatFile::ReadShort(std::uint16_t& value) {
    std::byte bytes[2]{};
    FlatError const error = Read(bytes);
    value = ByteReader(bytes).U16Be();
    return error;
}

FlatError FlatResFile::Open(std::filesystem::path const& name) {
    lastError_ = FlatFile::Open(name);
    return lastError_ == FlatError::kNone ? lastError_ = LoadMap() : lastError_;
}

FlatError FlatResFile::LoadMap() {
    auto& shared = Shared<ResourceMap>(RefNum());
    if ((map_ = shared.lock())) return FlatError::kNone;
    auto map = ReadResourceMap(Contents());
    if (!map) {
        // map_ is null already, so giving up the stream is enough to leave the file closed.
        FlatFile::Close();
        return FlatError::kShortRead;
    }
    shared = map_ = std::make_shared<ResourceMap>(std::move(*map));
    return FlatError::kNone;
}

FlatError FlatResFile::Close() {
    map_.reset();
    return lastError_ = FlatFile::Close();
}

FlatError FlatResFile::ReleaseResource(std::byte const* handle) {
    if (!map_) return FlatError::kNotOpen;
    // The map is shared, so the bytes are gone for all its holders. A handle that matches nothing
    // is no error.
    for (ResourceMap::Type& type : map_->types)
        for (ResourceMap::Reference& reference : type.references)
            if (reference.loaded.data() == handle) reference.loaded = Bytes();
    return FlatError::kNone;
}

}  // namespace tarmavox
