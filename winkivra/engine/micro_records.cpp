/*
 * Hands out the city's numbered records to special buildings and takes them back. MakeMicroRecord
 * looks a building code up in kClasses, picks a fixed shared record or searches for one of its
 * own, stamps the code into byte 0, fills in the numbers and returns the label that stands for the
 * record. FreeMicroRecord turns such a label back into an index and empties the record. Both
 * searches and the release go by byte 0, where zero marks a record as free.
 */
#include "winkivra/engine/micro_records.h"

#include <algorithm>
#include <string_view>

#include "game/formats/buildings.h"

namespace winkivra {
namespace {

using tarmavox::MicroRecordEntry;

constexpr int kFirstCode = 198;
// Records 1 to 9 are the shared ones, since classes 17 to 25 less kLastOwnClass give 1 to 9.
// Record 0 is never handed out, so index 0 can mean failure.
constexpr int kFirstOwnRecord = 10;
constexpr int kLastOwnClass = 16;
constexpr int kFirstArcology = 251;
constexpr int kBaseCode = 215;  // a building that can send a team

// From code 198 on. Up to 16 every building has a record of its own, from 17 on all of a class share one.
constexpr int kClasses[] = {
    21, 21, 20, 1,  1,  1,  1,  1,  1,  1,  2, 3, 4, 5,  23, 22,  // 198
    6,  7,  8,  9,  10, 11, 0,  0,  0,  0,  0, 0, 0, 0,  0,  0,   // 214
    0,  0,  0,  19, 0,  0,  17, 18, 0,  0,  0, 0, 0, 12, 13, 24,  // 230
    0,  0,  25, 0,  14, 15, 15, 15, 15, 16,                       // 246
};
static_assert(std::size(kClasses) == 256 - kFirstCode);

// What a record begins with, where that isn't zeros.
struct FirstStats {
    int code;
    std::uint8_t extra;
    std::uint16_t w1, w2;
};
constexpr FirstStats kFirstStats[] = {
    {201, 0, 50, 0},   {202, 0, 220, 0}, {203, 0, 500, 0}, {204, 0, 50, 0}, {205, 0, 1600, 0},
    {206, 0, 2500, 0}, {207, 0, 200, 0}, {209, 6, 0, 0},   {211, 0, 0, 4},  {214, 6, 0, 0},
    {217, 6, 0, 0},    {251, 5, 55, 0},  {252, 5, 30, 0},  {253, 5, 45, 0}, {254, 5, 65, 0},
};

int KindOf(MicroRecordEntry const& record) {
    return record.bytes[0];
}

// The place of a free record, or 0.
int FindOwnRecord(City& city, int code) {
    auto const first = city.MicroRecord.begin() + kFirstOwnRecord;
    auto const find = [&](auto matches) {
        auto const found = std::find_if(first, city.MicroRecord.end(), matches);
        return found == city.MicroRecord.end() ? 0 : static_cast<int>(found - city.MicroRecord.begin());
    };
    int index = find([](MicroRecordEntry const& record) { return KindOf(record) == 0; });
    // With no free record left, the second search takes the first one whose code is below 251. If
    // arcologies hold them all, index stays 0.
    if (index == 0 && code >= kFirstArcology) {
        // An arcology takes the record of something smaller, which forgets it.
        index = find([](MicroRecordEntry const& record) { return KindOf(record) < kFirstArcology; });
        // Tiles that still carried the old owner's label would otherwise point at the arcology's
        // record.
        for (auto& row : city.TextMap) {
            if (index)
                std::ranges::replace(row, static_cast<std::uint8_t>(kFirstRecordLabel + index),
                                     std::uint8_t{0});
        }
    }
    return index;
}

void InitMicroStats(City& city, MicroRecordEntry& record, int code, bool isShared) {
    auto const random = [&](int count) { return static_cast<std::uint16_t>(city.random.Next() % count); };
    auto const year = static_cast<std::uint16_t>(city.Value(tarmavox::kMiscBaseYear));
    auto& [w1, w2, w3] = record.words;
    if (isShared) {
        if (code == 213) {
            w2 += 9;
        } else if (IsBetween(code, 198, 200) || code == 233 || code == 236 || code == 237) {
            w1 += 1;
            // From zeros, two buildings of code 198 leave w1 at 2 and w2 at 40.
            w2 += code == 200 ? 4 : code <= 199 ? 20 : 0;
        }
        return;
    }
    auto const first = std::ranges::find(kFirstStats, code, &FirstStats::code);
    // Wipes what an earlier owner left. w1, w2 and w3 refer into this record, so the assignments
    // further down change the fresh values.
    record = {{static_cast<std::uint8_t>(code), 0}, {}};
    if (first != std::end(kFirstStats)) record = {{record.bytes[0], first->extra}, {first->w1, first->w2, 0}};
    if (code == 208) w2 = year;
    if (code == 219 || code == 243) w1 = year;
    if (IsBetween(code, kFirstArcology, 254)) w3 = year;
    if (code == 255) w3 = random(64);
    if (code == 243) {
        // A draw of 47 gives 10 + 17 = 27. Swapping the two draws would give other numbers from
        // the same random state.
        w2 = static_cast<std::uint16_t>(10 + random(30));
        w3 = random(60);
    }
}

std::string_view DefaultName(int code) {
    auto const& table = tarmavox::BuildingsTable();
    auto const row = std::ranges::find(table, code, &tarmavox::BuildingRow::code);
    return row == table.end() ? std::string_view() : std::string_view(row->name);
}

}  // namespace

int MakeMicroRecord(City& city, int code) {
    int const kind = code < kFirstCode ? 0 : kClasses[code - kFirstCode];
    if (kind == 0) return 0;
    bool const isShared = kind > kLastOwnClass;
    int const index = isShared ? kind - kLastOwnClass : FindOwnRecord(city, code);
    if (index == 0) return 0;
    MicroRecordEntry& record = city.MicroRecord[index];
    record.bytes[0] = static_cast<std::uint8_t>(code);
    InitMicroStats(city, record, code, isShared);
    int const label = kFirstRecordLabel + index;
    // A record of its own gets the default name over any text left at that label, while a shared
    // one keeps the text it has.
    if (!isShared || city.LabelArray[label][0] == 0) SetLabelText(city, label, DefaultName(code));
    return label;
}

void FreeMicroRecord(City& city, int label) {
    int const index = label - kFirstRecordLabel;
    if (!IsBetween(index, 0, static_cast<int>(city.MicroRecord.size()) - 1)) return;
    MicroRecordEntry& record = city.MicroRecord[index];
    // Byte 0 has to be read before the record is emptied. Record 18 clears bit 2.
    if (KindOf(record) == kBaseCode) city.MiscInfo[tarmavox::kMiscTeamsActive] &= ~(1u << (index & 15));
    if (index >= kFirstOwnRecord) record = {};
}

}  // namespace winkivra
