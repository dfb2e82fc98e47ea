// The player's settings: blocks of bytes under a number each, kept in one file. What a block means is up to
// the code that owns it.
#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "game/base/bytes.h"

namespace tarmavox {

class PreferenceManager {
public:
    // Reads the file; from now on Save writes there. False when there is none or it is of another kind, and
    // everybody's defaults hold.
    bool OpenFile(std::filesystem::path path);
    // Writes the file when something has changed. On failure the old file stays, and a later call tries
    // again.
    bool Save();
    // As it stands in the file.
    Bytes ToBytes() const;

    // Nothing when the item was never set. Valid until it is set again.
    std::optional<std::span<const std::byte>> GetItemData(std::uint32_t id) const;
    void SetItemData(std::uint32_t id, std::span<const std::byte> data);
    // False when there is no such item. No sink hears of a removal.
    bool RemoveItem(std::uint32_t id);
    void RemoveAll();

    // Most items are 32-bit numbers in a row. Numbers that the item lacks keep their values.
    void GetWords(std::uint32_t id, std::span<std::int32_t> words) const;
    void SetWords(std::uint32_t id, std::span<const std::int32_t> words);
    // The others are texts. One that was never set is empty.
    std::string GetText(std::uint32_t id) const;
    void SetText(std::uint32_t id, std::string_view text);

    // Called each time the item has been set, also by OpenFile.
    void AddSink(std::uint32_t id, std::function<void()> sink);
    // All that listen to that item; gives their number.
    int RemoveSink(std::uint32_t id);

private:
    struct Item {
        std::uint32_t id;
        Bytes data;
    };
    struct Sink {
        std::uint32_t id;
        std::function<void()> call;
    };

    std::filesystem::path path_;
    std::vector<Item> items_;  // in the order of their last changes
    std::vector<Sink> sinks_;
    bool dirty_ = false;
};

// The running game's settings.
PreferenceManager& Preferences();

}  // namespace tarmavox
