// Resource forks that were stored as plain files: a big-endian map of numbered resources, by type.
#pragma once

#include <filesystem>
#include <memory>
#include <span>
#include <vector>

#include "game/base/bytes.h"

namespace tarmavox {

enum class FlatError : int {
    kNone = 0,
    kAlreadyOpen = -47,
    kShortRead = -48,
    kNotOpen = -49,
    kCannotOpen = -50
};

// A file for reading. All that have opened one name, in any letter case, share its bytes and their place in
// it.
class FlatFile {
public:
    FlatFile() = default;
    FlatFile(FlatFile const&) = delete;
    FlatFile& operator=(FlatFile const&) = delete;
    virtual ~FlatFile() = default;

    virtual FlatError Open(std::filesystem::path const& name);
    virtual FlatError Close();
    // The same for those that share a file; 0 when closed.
    int RefNum() const;

    FlatError Seek(std::size_t position);
    FlatError Read(std::span<std::byte> buffer);
    FlatError ReadLong(std::uint32_t& value);
    FlatError ReadShort(std::uint16_t& value);

protected:
    std::span<std::byte const> Contents() const;

private:
    struct Stream;
    std::shared_ptr<Stream> stream_;
};

struct ResourceMap {
    struct Reference {
        std::int16_t id;
        std::uint16_t nameOffset;
        std::uint8_t attributes;
        std::uint32_t dataOffset;  // from the map's
        Bytes loaded{};
    };
    struct Type {
        Tag type;
        std::vector<Reference> references;
    };
    std::uint32_t dataOffset = 0;
    std::vector<Type> types;
};

// Those that share a file share its map. A file whose map can't be read stays closed.
class FlatResFile : public FlatFile {
public:
    FlatError Open(std::filesystem::path const& name) override;
    FlatError Close() override;
    // Of the last Open or Close.
    FlatError GetError() const { return lastError_; }

    // Null when closed.
    ResourceMap* Map() const { return map_.get(); }
    // Gives back the memory of the resource whose loaded bytes begin there.
    FlatError ReleaseResource(std::byte const* handle);

private:
    FlatError LoadMap();

    std::shared_ptr<ResourceMap> map_;
    FlatError lastError_ = FlatError::kNone;
};

// What the two add, giving resources back at their end, the map does by itself.
class ResFile : public FlatResFile {};
class NResFile : public ResFile {};

}  // namespace tarmavox
