// What has happened in the city, for the player to read: missions, awards, travels.
#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <functional>
#include <string>

namespace tarmavox {

class KIFF;

// The numbers are those of saved games.
enum class LogKind : std::int32_t {
    kOther = 0,
    kText = 1,
    kNotice = 2,  // a text id
    kCity = 3,    // 0 entered, 1 left; the city's name and its file
    // Of a mission: the text id of its name and two values.
    kStarted = 5,  // directly, delayed
    kEnded = 6,    // points, money
    kCanceled = 7,
    kPoints = 8,        // text id of the reason, points
    kMoney = 9,         // text id of the reason, money
    kAdvancement = 11,  // money
};

struct LogRecord {
    LogKind kind = LogKind::kOther;
    std::int32_t number = -1;  // stands behind a mission's name; -1 for none
    std::array<std::int32_t, 3> values{};
    std::string text{}, secondText{};
    std::uint32_t time = 0;  // seconds

    bool operator==(LogRecord const&) const = default;
};

std::string FormatRecord(LogRecord const& entry);

class MessageLog {
public:
    enum class Keep { kNo, kYes, kUnseen };

    // Stamps the entry and shows it, unless it is only to be kept.
    void AddEntry(LogRecord entry, Keep keep = Keep::kYes);
    void Clear() { entries_.clear(); }
    // Takes over the entries of a saved game.
    void LoadFromFile(KIFF const& saved);

    std::deque<LogRecord> const& Entries() const { return entries_; }
    // The dashboard's message lines.
    void SetListener(std::function<void(std::string const&)> listener) { listener_ = std::move(listener); }

private:
    void Store(LogRecord entry);

    std::deque<LogRecord> entries_;
    std::function<void(std::string const&)> listener_;
};

MessageLog& GameLog();

}  // namespace tarmavox
