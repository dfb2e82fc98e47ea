/*
 * Keeps the game's log of events and words its records for the player. A record holds numbers and
 * text ids, which FormatRecord turns into a line only when one is wanted. AddEntry stamps a new
 * record with the time, passes its wording to the listener and stores the record itself.
 * LoadFromFile goes straight to Store, so saved records keep their own times and aren't announced.
 * Both ways share the limit on length that Store applies.
 */
#include "game/citylife/records/message_log.h"

#include "game/base/date.h"
#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/formats/kiff.h"
#include "texts/game/log.h"

namespace tarmavox {

namespace {

constexpr std::size_t kMostEntries = 500;
constexpr std::size_t kDroppedAtOnce = 100;

std::string MissionName(LogRecord const& entry) {
    std::string const name = LocalText(entry.values[0]);
    // With number 3 the name gets " 3" behind it; with -1 it stands alone.
    return entry.number == -1 ? name : name + ' ' + std::to_string(entry.number);
}

// In the order of a saved record. Texts end at its end at the latest.
LogRecord ReadEntry(ByteReader in) {
    LogRecord entry;
    entry.kind = static_cast<LogKind>(in.I32Le());
    entry.time = in.U32Le();
    entry.number = in.I32Le();
    if (entry.kind == LogKind::kText || entry.kind == LogKind::kCity) {
        entry.values[0] = in.I32Le();
        // A city's name takes at most 32 bytes, or what is left of a shorter record, so that the
        // file name behind it goes to secondText. A plain text may take the whole rest.
        entry.text = in.Text(entry.kind == LogKind::kCity ? std::min<std::size_t>(32, in.Left()) : in.Left());
        entry.secondText = in.Text(in.Left());
    } else {
        for (std::int32_t& value : entry.values) value = in.I32Le();
    }
    return entry;
}

}  // namespace

std::string FormatRecord(LogRecord const& entry) {
    auto const& v = entry.values;
    switch (entry.kind) {
        case LogKind::kText:
            return entry.text;
        case LogKind::kNotice:
            return LocalText(v[0]);
        case LogKind::kCity:
            return v[0] == 0 ? FormatText(LocalText(text::kEnteredCity), entry.text, entry.secondText)
                             : FormatText(LocalText(text::kExitedCity), entry.text);
        case LogKind::kStarted:
            return FormatText(LocalText(text::kMissionStarted), MissionName(entry),
                              v[1] ? LocalText(text::kDirectly) : "", v[2] ? LocalText(text::kDelayed) : "");
        case LogKind::kEnded:
            return FormatText(LocalText(text::kMissionEnded), MissionName(entry), v[1], v[2]);
        case LogKind::kCanceled:
            return FormatText(LocalText(text::kMissionCanceled), LocalText(v[0]));
        case LogKind::kPoints:
            return FormatText(LocalText(text::kMissionPoints), MissionName(entry), LocalText(v[1]), v[2]);
        case LogKind::kMoney:
            return FormatText(LocalText(text::kMissionBucks), MissionName(entry), LocalText(v[1]), v[2]);
        case LogKind::kAdvancement:
            return FormatText(LocalText(text::kAdvancement), v[0]);
        case LogKind::kOther:
            return FormatText(LocalText(text::kLogItem), 0, entry.number);
    }
    return "";
}

void MessageLog::AddEntry(LogRecord entry, Keep keep) {
    entry.time = static_cast<std::uint32_t>(MTime::Now().Seconds());
    // The listener gets the text before the record is moved into the store. kNo announces without
    // storing, kUnseen stores without announcing.
    if (listener_ && keep != Keep::kUnseen) listener_(FormatRecord(entry));
    if (keep != Keep::kNo) Store(std::move(entry));
}

void MessageLog::Store(LogRecord entry) {
    // At 500 entries the oldest 100 go at once, so the log holds 401 after the new one. Positions
    // in Entries() shift by 100 when that happens.
    if (entries_.size() >= kMostEntries) entries_.erase(entries_.begin(), entries_.begin() + kDroppedAtOnce);
    entries_.push_back(std::move(entry));
}

void MessageLog::LoadFromFile(KIFF const& saved) {
    for (KiffChunk const& chunk : saved.Chunks()) {
        if (chunk.id != "CLOG"_tag) continue;
        ByteReader in(chunk.data);
        std::uint32_t const kind = in.U32Le();
        // The first reader only looks at the kind; ReadEntry needs a fresh one that starts at the
        // kind again. As the number is unsigned, a negative kind is refused too, and a chunk too
        // short for a kind fails Ok().
        if (in.Ok() && kind < 12) Store(ReadEntry(ByteReader(chunk.data)));
    }
}

MessageLog& GameLog() {
    static MessageLog log;
    return log;
}

}  // namespace tarmavox
