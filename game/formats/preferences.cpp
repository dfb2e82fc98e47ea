/*
 * Keeps numbered blocks of bytes in memory and moves them to and from one chunk file. Setting an
 * item, whether as bytes, words or text or while a file is read, ends in SetItemData, which stores
 * a copy, marks the settings as changed and then calls the sinks of that number. Save writes only
 * while that mark is set, and clears it only when the write succeeds.
 */
#include "game/formats/preferences.h"

#include <algorithm>

#include "game/formats/kiff.h"
#include "platform/files.h"

namespace tarmavox {

namespace {

// On disk they read HVRN and PREF.
constexpr KiffHeader kHeader{"NRVH"_tag, "FERP"_tag, 0x10000};
constexpr std::uint32_t kBannerId = 0x00FFFFFF;
constexpr std::string_view kBanner = "\n\n***Don't try to edit this file***!!!\n\n";

}  // namespace

bool PreferenceManager::OpenFile(std::filesystem::path path) {
    // Kept even when reading fails, so that a later Save can create the file.
    path_ = std::move(path);
    auto const file = KIFF::Open(path_);
    // Only the type has to match. A damaged file is still taken, with the chunks before the
    // damage.
    if (!file || file->Header().type != kHeader.type) return false;
    for (KiffChunk const& chunk : file->Chunks())
        if (chunk.id != kBannerId) SetItemData(chunk.id, chunk.data);
    // SetItemData has set the mark for each chunk, yet nothing differs from the file.
    dirty_ = false;
    return true;
}

bool PreferenceManager::Save() {
    if (!dirty_ || path_.empty()) return false;
    dirty_ = !platform::WriteFile(path_, ToBytes());
    return !dirty_;
}

Bytes PreferenceManager::ToBytes() const {
    KiffWriter file(kHeader);
    // Goes first, and OpenFile skips its id, so it never becomes an item.
    file.Add(kBannerId, std::as_bytes(std::span(kBanner)));
    for (Item const& item : items_) file.Add(item.id, item.data);
    return file.Finish();
}

std::optional<std::span<const std::byte>> PreferenceManager::GetItemData(std::uint32_t id) const {
    auto const item = std::ranges::find(items_, id, &Item::id);
    return item == items_.end() ? std::nullopt : std::optional(std::span(item->data));
}

void PreferenceManager::SetItemData(std::uint32_t id, std::span<const std::byte> data) {
    // Copied before the old item goes, because the data may be a view of that very item.
    Item item{id, Bytes(data.begin(), data.end())};
    RemoveItem(id);
    items_.push_back(std::move(item));
    dirty_ = true;
    // The new value is already in place, so a sink can read it. A sink must not add or remove
    // sinks, as that would upset this loop.
    for (Sink const& sink : sinks_)
        if (sink.id == id) sink.call();
}

bool PreferenceManager::RemoveItem(std::uint32_t id) {
    bool const removed = std::erase_if(items_, [&](Item const& item) { return item.id == id; }) > 0;
    dirty_ = dirty_ || removed;
    return removed;
}

void PreferenceManager::RemoveAll() {
    items_.clear();
    dirty_ = true;
}

void PreferenceManager::GetWords(std::uint32_t id, std::span<std::int32_t> words) const {
    ByteReader in(GetItemData(id).value_or(std::span<const std::byte>()));
    for (std::int32_t& word : words) {
        // With 10 bytes and three words, the first two are read and the third keeps its value.
        if (in.Left() < sizeof word) return;
        word = in.I32Le();
    }
}

void PreferenceManager::SetWords(std::uint32_t id, std::span<const std::int32_t> words) {
    ByteWriter out;
    for (std::int32_t const word : words) out.U32Le(static_cast<std::uint32_t>(word));
    SetItemData(id, out.Data());
}

std::string PreferenceManager::GetText(std::uint32_t id) const {
    auto const data = GetItemData(id).value_or(std::span<const std::byte>());
    return ByteReader(data).Text(data.size());
}

void PreferenceManager::SetText(std::uint32_t id, std::string_view text) {
    ByteWriter out;
    out.Text(text, text.size() + 1);
    SetItemData(id, out.Data());
}

void PreferenceManager::AddSink(std::uint32_t id, std::function<void()> sink) {
    sinks_.push_back({id, std::move(sink)});
}

int PreferenceManager::RemoveSink(std::uint32_t id) {
    return static_cast<int>(std::erase_if(sinks_, [&](Sink const& sink) { return sink.id == id; }));
}

PreferenceManager& Preferences() {
    static PreferenceManager preferences;
    return preferences;
}

}  // namespace tarmavox
