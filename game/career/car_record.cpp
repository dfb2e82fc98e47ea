// Between a car's configuration as one stream of bytes and as a run of chunks. Both hold the same values in
// the same order.
#include <algorithm>

#include "game/career/career_file.h"

namespace tarmavox {
namespace {

// Sizes in bytes of the values in the configuration's stream. The stream has no tags, so a size
// that differs from what CCarConfig writes would shift everything behind it.
constexpr std::size_t kNumber = 4, kId = 24, kPart = 8, kZonedPart = 28;

struct Field {
    Tag tag;
    std::size_t size;
};
// Texts have no fixed size: the stream puts a 16-bit length before each, and the chunk's own size
// takes its place in the file.
constexpr Tag kTexts[] = {"NAME"_tag, "SKIN"_tag, "LCNP"_tag};
// The order within these tables is the order in the stream, for writing as for reading; swapping
// two entries breaks both.
constexpr Field kHead[] = {{"VALC"_tag, kNumber},
                           {"MILE"_tag, kNumber},
                           {"C_ID"_tag, kId},
                           {"F_ID"_tag, kId},
                           {"F_PD"_tag, kZonedPart}};
constexpr Tag kWeaponCount = "F_#M"_tag, kAmmoCount = "#_AP"_tag, kModCount = "#_CM"_tag;
constexpr Field kWeapon[] = {{"F_MI"_tag, kNumber}, {"W_ID"_tag, kId}};
constexpr Field kParts[] = {{"E_ID"_tag, kId},        {"E_PD"_tag, kPart},  {"A_ID"_tag, kId},
                            {"A_PD"_tag, kZonedPart}, {"T_ID"_tag, kId},    {"T_PD"_tag, kPart},
                            {"MAXG"_tag, kNumber},    {"GAS "_tag, kNumber}};
constexpr Field kAmmo[] = {{"APID"_tag, kId}, {"APM#"_tag, kNumber}, {"AP_#"_tag, kNumber}};
constexpr Field kMod[] = {{"CMID"_tag, kId}};

// How many bytes of a chunk belong to the stream; 0 for an unknown one.
std::size_t SizeOf(Tag tag) {
    // The counts stand in no table, yet they are part of the stream and must not be skipped as
    // unknown.
    if (tag == kWeaponCount || tag == kAmmoCount || tag == kModCount) return kNumber;
    for (std::span<Field const> const fields :
         {std::span<Field const>(kHead), std::span<Field const>(kWeapon), std::span<Field const>(kParts),
          std::span<Field const>(kAmmo), std::span<Field const>(kMod)})
        for (Field const& field : fields)
            if (field.tag == tag) return field.size;
    return 0;
}

// Takes the values of a record one by one. Copying fails when the next one isn't the one that is due.
class ValueCopier {
public:
    ValueCopier(ChunkRun record, ByteWriter& stream) : rest_(record), stream_(stream) {}

    // Null behind the last. Texts and unknown chunks are passed over.
    KiffChunk const* Next() {
        while (!rest_.empty()) {
            KiffChunk const& chunk = rest_.front();
            rest_ = rest_.subspan(1);
            if (SizeOf(chunk.id) != 0) return &chunk;
        }
        return nullptr;
    }
    bool Copy(std::span<Field const> fields) {
        // Stops at the first value that is missing or out of turn. The stream is then incomplete
        // and must not be read.
        return std::ranges::all_of(fields, [&](Field const& field) { return CopyOne(field) != nullptr; });
    }
    bool CopyList(Tag tag, std::span<Field const> entry) {
        KiffChunk const* const count = CopyOne({tag, kNumber});
        if (!count) return false;
        // CopyOne has made sure of the four bytes read here. A count that is too high ends at the
        // first missing entry, so the loop can't run past the record.
        for (std::uint32_t left = ByteReader(count->data).U32Le(); left > 0; --left)
            if (!Copy(entry)) return false;
        return true;
    }

private:
    KiffChunk const* CopyOne(Field const& field) {
        KiffChunk const* const chunk = Next();
        // A longer chunk is accepted, but only its first bytes reach the stream, which keeps the
        // following values in place.
        if (!chunk || chunk->id != field.tag || chunk->data.size() < field.size) return nullptr;
        stream_.Put(chunk->data.first(field.size));
        return chunk;
    }

    ChunkRun rest_;
    ByteWriter& stream_;
};

}  // namespace

void WriteCarRecord(CCarConfig const& car, KiffWriter& out) {
    ByteWriter stream;
    car.Write(stream);
    ByteReader in(stream.Data());
    auto const copy = [&](std::span<Field const> fields) {
        for (Field const& field : fields) out.Add(field.tag, in.Take(field.size));
    };
    auto const copyList = [&](Tag tag, std::span<Field const> entry) {
        // The count is needed twice: its bytes go into the file as they are, and its value tells
        // how many entries follow.
        auto const bytes = in.Take(kNumber);
        out.Add(tag, bytes);
        for (std::uint32_t count = ByteReader(bytes).U32Le(); count > 0; --count) copy(entry);
    };

    constexpr std::array<std::byte, kNumber> kNothing{};
    out.Add("CAR "_tag, kNothing);
    // The length is taken from the stream even when it is 0; only the chunk is left out.
    // ReadCarRecord turns a missing chunk back into a length of 0.
    for (Tag const tag : kTexts)
        if (auto const text = in.Take(in.U16Le()); !text.empty()) out.Add(tag, text);
    copy(kHead);
    copyList(kWeaponCount, kWeapon);
    copy(kParts);
    copyList(kAmmoCount, kAmmo);
    copyList(kModCount, kMod);
    out.Add("DONE"_tag, kNothing);
}

std::optional<CCarConfig> ReadCarRecord(ChunkRun& chunks) {
    auto const done = std::ranges::find(chunks, "DONE"_tag, &KiffChunk::id);
    if (done == chunks.end()) return std::nullopt;
    ChunkRun const record(chunks.begin(), done);
    // Passes "DONE" as well: with "DONE" at index 20, the record has 20 chunks and 21 are taken
    // off. This happens before the values are checked, so the caller's run has moved on even when
    // nothing is returned.
    chunks = chunks.subspan(record.size() + 1);

    ByteWriter stream;
    // Texts are looked up by tag, so unlike the values they may stand anywhere in the record.
    for (Tag const tag : kTexts) {
        auto const chunk = std::ranges::find(record, tag, &KiffChunk::id);
        auto const text = chunk == record.end() ? std::span<std::byte const>() : chunk->data;
        stream.U16Le(static_cast<std::uint32_t>(text.size()));
        stream.Put(text);
    }
    ValueCopier values(record, stream);
    // Each step goes on where the one before it stopped, so their order matters. The last test
    // refuses a record with values left over.
    bool const whole = values.Copy(kHead) && values.CopyList(kWeaponCount, kWeapon) && values.Copy(kParts) &&
                       values.CopyList(kAmmoCount, kAmmo) && values.CopyList(kModCount, kMod) &&
                       !values.Next();
    ByteReader in(stream.Data());
    return whole ? CCarConfig::Read(in) : std::nullopt;
}

}  // namespace tarmavox
