// A scenario's file: a chunk for each value, and for each list a chunk with its length and one for each item.
#include "game/formats/scenario.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "game/formats/kiff.h"
#include "platform/files.h"

namespace tarmavox {
namespace {

constexpr KiffHeader kHeader{"MRDL"_tag, "TMSC"_tag, 100};
constexpr char kSeparator = '\x01';                      // behind each label, and each text of a package
// The second text in the file belongs at index 2 and the third at index 1. Reading and writing
// share this table, so they can't drift apart.
constexpr int kPackageTextOrder[] = {0, 2, 1, 3, 4, 5};  // in the file
constexpr char kNeverFilled = '\xCD';                    // begins the sound of some silent events

// The order of the words in the EPSD chunk, for reading and writing alike; moving an entry changes
// the format.
constexpr int EpisodeSettings::*kSettings[] = {
    &EpisodeSettings::m_carLotLocked,     &EpisodeSettings::m_replacesCash, &EpisodeSettings::m_startMoney,
    &EpisodeSettings::m_keepsEpisodeCash, &EpisodeSettings::m_keepsCar,     &EpisodeSettings::m_carKind};

// Every chunk that holds one text or one number, in the order in which they are written.
void ForEachValue(auto& scenario, auto visit) {
    // Read and Write both come through here, so a value listed once is handled both ways. The
    // visitor needs a Get and a Put for the value's type.
    visit("CITY"_tag, scenario.m_city);
    visit("NAME"_tag, scenario.m_name);
    visit("TIME"_tag, scenario.m_timeLimit);
    visit("CHKB"_tag, scenario.m_checkpointBonus);
    visit("BNUS"_tag, scenario.m_completionAward);
    visit("LOCX"_tag, scenario.m_startX);
    visit("LOCY"_tag, scenario.m_startY);
    visit("PACK"_tag, scenario.m_packagePercent);
    visit("AMMO"_tag, scenario.m_ammoPercent);
    visit("LAPS"_tag, scenario.m_laps);
    visit("IANM"_tag, scenario.m_introMovie);
    visit("ITXT"_tag, scenario.m_introText);
    visit("WANM"_tag, scenario.m_winMovie);
    visit("WTXT"_tag, scenario.m_winText);
    visit("LANM"_tag, scenario.m_loseMovie);
    visit("LTXT"_tag, scenario.m_loseText);
    visit("PRGN"_tag, scenario.m_packageInterval);
}

// --- Reading. What a short chunk lacks is zero or empty. ---

void Get(ByteReader& in, std::uint32_t& value) {
    value = in.U32Le();
}
void Get(ByteReader& in, std::int32_t& value) {
    value = in.I32Le();
}
// Up to its zero, or the end of the chunk.
void Get(ByteReader& in, std::string& text) {
    // A second chunk with the same id thus replaces the text instead of adding to it.
    text.clear();
    while (char const letter = static_cast<char>(in.U8())) text += letter;
}

void Get(ByteReader& in, ScenarioAIGroup& cars) {
    cars.m_count = in.U32Le();
    cars.m_respawn = in.U32Le();
    cars.m_strategyType = in.U32Le();
    // Signed, unlike a plain Tile, so that 0xFFFF comes out as -1, which is kAnywhere.
    cars.m_startX = in.I16Le();
    cars.m_startY = in.I16Le();
    cars.m_chaseDelta = in.U32Le();
    cars.m_trigger = ScenarioAIGroup::Trigger{in.U32Le()};
    cars.m_timeOrGroup = in.U32Le();
    cars.m_cruiseSpeed = in.I32Le();
    cars.m_secondSpeed = in.I32Le();
    cars.m_homeX = in.I16Le();
    cars.m_homeY = in.I16Le();
    cars.m_skillLevel = in.U32Le();
    cars.m_bodyModel = in.U32Le();
    // A negative cruise speed voids the second speed too, whatever that one holds.
    if (cars.m_cruiseSpeed < 0) cars.m_cruiseSpeed = cars.m_secondSpeed = 0;
}

void Get(ByteReader& in, ScenarioEvent& event) {
    event.m_group = in.I32Le();
    event.m_trigger = ScenarioEvent::Trigger{in.U32Le()};
    event.m_timeBonus = in.I32Le();
    event.m_cashReward = in.I32Le();
    // The count comes from the file, so the bytes left also bound the loop: a count of 1000 with 8
    // bytes behind it gives two arguments.
    for (std::uint32_t count = in.U32Le(); count > 0 && in.Left() >= 4; --count)
        event.m_triggerArgs.push_back(in.I32Le());
    event.m_firingCount = in.I32Le();
    // Negative counts mean once. Zero is left alone, since it is kEveryTime.
    if (event.m_firingCount < 0) event.m_firingCount = 1;
    // The writer puts the length of both messages here, but only zero or not matters. After a zero
    // the three texts stay empty.
    if (bool const hasTexts = in.U32Le(); !hasTexts) return;
    Get(in, event.m_message0);
    Get(in, event.m_message1);
    Get(in, event.m_sound);
    if (event.m_sound.starts_with(kNeverFilled)) event.m_sound.clear();
}

void Get(ByteReader& in, Tile& tile) {
    tile.x = in.U16Le();
    tile.y = in.U16Le();
}

void Get(ByteReader& in, ScenarioPackage& package) {
    package.m_kind = in.U32Le();
    package.m_value = in.I32Le();
    package.m_group = in.I32Le();
    package.m_tileX = in.U16Le();
    package.m_tileY = in.U16Le();
    package.m_tile2X = in.U16Le();
    package.m_tile2Y = in.U16Le();
    // All six texts stand in one string that ends at a zero, each followed by the separator.
    std::string rest;
    Get(in, rest);
    // With a bar for the separator, "a|b|c|" puts a at index 0, b at 2 and c at 1. Nothing is left
    // then, so the other three become empty.
    for (int const text : kPackageTextOrder) {
        std::size_t const end = rest.find(kSeparator);
        package.m_texts[text] = rest.substr(0, end);
        if (end != rest.npos) rest.erase(0, end + 1);
    }
}

void Get(ByteReader& in, std::map<std::int32_t, ScenarioEventGroup>& groups) {
    std::int32_t const id = in.I32Le();
    ScenarioEventGroup group;
    group.m_kind = ScenarioEventGroup::Kind{in.U32Le()};
    group.m_blast = in.U16Le();
    Get(in, group.m_message0);
    Get(in, group.m_message1);
    // Of two groups with the same id the first one stays, since emplace doesn't replace.
    groups.emplace(id, std::move(group));
}

// Labels carry no id and go to the events by position, so the events must have been read before.
void GetLabels(ByteReader& in, std::vector<ScenarioEvent>& events) {
    std::string all;
    Get(in, all);
    std::size_t start = 0;
    for (ScenarioEvent& event : events) {
        std::size_t const end = all.find(kSeparator, start);
        // A label counts only with its separator behind it. From the first one without it on, the
        // events keep the labels they had.
        if (end == all.npos) return;
        event.m_label = all.substr(start, end - start);
        start = end + 1;
    }
}

// Fills a list as far as its last count has announced.
template <typename Item>
class ListReader {
public:
    // Holds a reference to the list, which therefore has to outlive the reader.
    ListReader(std::vector<Item>& items, Tag countId, Tag itemId)
        : items_(items), countId_(countId), itemId_(itemId) {}

    // Gets every chunk of the file and ignores foreign ids. After a count of 2, a third item is
    // passed over. A new count empties the list and starts again, and items before the first count
    // are dropped, because a list of none is already full.
    void Offer(Tag id, ByteReader& in) {
        if (id == countId_) {
            count_ = in.U32Le();
            items_.clear();
        }
        if (id == itemId_ && !IsFull()) Get(in, items_.emplace_back());
    }
    // Items are added only while this is false, so the list can't outgrow its count. A list that
    // the file never mentions is full with none.
    bool IsFull() const { return items_.size() == count_; }

private:
    std::vector<Item>& items_;
    Tag countId_, itemId_;
    std::size_t count_ = 0;
};

bool LiesOnMap(CScenario const& scenario) {
    // A group may also come from anywhere: x is then -1, and y may be -1 or a row of the map.
    auto const isPlace = [](Tile tile) {
        return IsOnMap(tile) || (tile.x == ScenarioAIGroup::kAnywhere && tile.y >= -1 && tile.y < kCitySide);
    };
    auto const hasPlaces = [&](ScenarioAIGroup const& cars) {
        return isPlace({cars.m_startX, cars.m_startY}) && isPlace({cars.m_homeX, cars.m_homeY});
    };
    auto const hasTiles = [](ScenarioPackage const& package) {
        return IsOnMap({package.m_tileX, package.m_tileY}) && IsOnMap({package.m_tile2X, package.m_tile2Y});
    };
    // The start is unsigned, so a negative number from the file appears as a huge one and fails
    // the upper bound alone.
    return scenario.m_startX < kCitySide && scenario.m_startY < kCitySide &&
           std::ranges::all_of(scenario.m_checkpoints, IsOnMap) &&
           std::ranges::all_of(scenario.m_aiGroups, hasPlaces) &&
           std::ranges::all_of(scenario.m_packages, hasTiles);
}

// --- Writing ---

void Put(ByteWriter& out, std::integral auto number) {
    // Signed numbers keep their bits: -1 is written as 0xFFFFFFFF and read back as -1. Sizes of
    // lists shrink to 32 bits here.
    out.U32Le(static_cast<std::uint32_t>(number));
}
void Put(ByteWriter& out, std::string const& text) {
    // The extra byte is the zero at which Get stops.
    out.Text(text, text.size() + 1);
}
// Adds no zero, as more pieces may follow. A text that holds the separator itself would be split
// on reading.
void PutPiece(ByteWriter& out, std::string const& text) {
    out.Put(std::as_bytes(std::span(text)));
    out.U8(kSeparator);
}

void Put(ByteWriter& out, Tile tile) {
    // Only the low 16 bits count, so the -1 of a group's place becomes 0xFFFF and survives the
    // round trip.
    out.U16Le(static_cast<std::uint32_t>(tile.x));
    out.U16Le(static_cast<std::uint32_t>(tile.y));
}

void Put(ByteWriter& out, EpisodeSettings const& settings) {
    for (auto const word : kSettings) Put(out, settings.*word);
}

// The fields have no marks of their own, so their order and widths must match those in Get. Each
// pair of coordinates goes out as a Tile, two 16-bit numbers.
void Put(ByteWriter& out, ScenarioAIGroup const& cars) {
    Put(out, cars.m_count);
    Put(out, cars.m_respawn);
    Put(out, cars.m_strategyType);
    Put(out, Tile{cars.m_startX, cars.m_startY});
    Put(out, cars.m_chaseDelta);
    out.U32Le(cars.m_trigger);
    Put(out, cars.m_timeOrGroup);
    Put(out, cars.m_cruiseSpeed);
    Put(out, cars.m_secondSpeed);
    Put(out, Tile{cars.m_homeX, cars.m_homeY});
    Put(out, cars.m_skillLevel);
    Put(out, cars.m_bodyModel);
}

void Put(ByteWriter& out, ScenarioEvent const& event) {
    Put(out, event.m_group);
    out.U32Le(event.m_trigger);
    Put(out, event.m_timeBonus);
    Put(out, event.m_cashReward);
    Put(out, event.m_triggerArgs.size());
    for (std::int32_t const argument : event.m_triggerArgs) Put(out, argument);
    Put(out, event.m_firingCount);
    // The 2 stands for the two closing zeros: "hi" and an empty text give 4. The sum is therefore
    // not zero even without messages, and Get goes on to read the texts and the sound.
    Put(out, event.m_message0.size() + event.m_message1.size() + 2);
    Put(out, event.m_message0);
    Put(out, event.m_message1);
    Put(out, event.m_sound);
    out.Zeros(4);
}

void Put(ByteWriter& out, ScenarioPackage const& package) {
    Put(out, package.m_kind);
    Put(out, package.m_value);
    Put(out, package.m_group);
    Put(out, Tile{package.m_tileX, package.m_tileY});
    Put(out, Tile{package.m_tile2X, package.m_tile2Y});
    for (int const text : kPackageTextOrder) PutPiece(out, package.m_texts[text]);
    // The first of these zeros ends the joined texts for Get, which reads no further.
    out.Zeros(4);
}

void Put(ByteWriter& out, std::pair<std::int32_t const, ScenarioEventGroup> const& entry) {
    auto const& [id, group] = entry;
    Put(out, id);
    out.U32Le(group.m_kind);
    out.U16Le(group.m_blast);
    Put(out, group.m_message0);
    Put(out, group.m_message1);
    out.Zeros(2);
}

Bytes Labels(std::vector<ScenarioEvent> const& events) {
    ByteWriter out;
    for (ScenarioEvent const& event : events) PutPiece(out, event.m_label);
    // Without events the chunk still holds one byte, an empty text.
    if (events.empty()) out.Zeros(1);
    return out.Release();
}

}  // namespace

bool CScenario::Read(std::filesystem::path const& path) {
    auto file = platform::ReadFile(path);
    return file && Read(std::move(*file));
}

bool CScenario::Read(Bytes bytes, StrayCheckpoints strays) {
    auto const file = KIFF::FromBytes(std::move(bytes));
    // Stricter than the preferences: a file with a wrong length or a broken chunk is refused
    // whole, not used in part.
    if (!file || file->Header().type != kHeader.type || !file->IsComplete()) return false;

    // Filled apart from this object, which changes only after the last check has passed.
    CScenario read;
    // Stands when there is no NAME chunk; an empty one replaces it.
    read.m_name = "Unnamed Scenario";
    ListReader cars(read.m_aiGroups, "#AIS"_tag, "ANAI"_tag);
    ListReader events(read.m_events, "#EVS"_tag, "EVNT"_tag);
    ListReader checkpoints(read.m_checkpoints, "#CHK"_tag, "CHCK"_tag);
    ListReader packages(read.m_packages, "#PKG"_tag, "APAK"_tag);
    for (KiffChunk const& chunk : file->Chunks()) {
        // One reader serves all the handlers below. That works because each reads only for its own
        // ids, so a chunk's bytes go to one of them.
        ByteReader in(chunk.data);
        ForEachValue(read, [&](Tag id, auto& value) {
            if (id == chunk.id) Get(in, value);
        });
        cars.Offer(chunk.id, in);
        events.Offer(chunk.id, in);
        checkpoints.Offer(chunk.id, in);
        packages.Offer(chunk.id, in);
        // Needs the events in place, so this chunk has to follow them, as it does in Write.
        if (chunk.id == "LABL"_tag) GetLabels(in, read.m_events);
        if (chunk.id == "EVTG"_tag) Get(in, read.m_eventGroups);
        // The chunk is read as a whole: settings that a short one lacks become zero, even those
        // whose default is 1. The defaults hold only without the chunk.
        if (chunk.id == "EPSD"_tag)
            for (auto const word : kSettings) Get(in, read.m_episodeSettings.*word);
    }
    // Surplus items were passed over, but a list that ends short of its count spoils the file.
    if (!cars.IsFull() || !events.IsFull() || !checkpoints.IsFull() || !packages.IsFull()) return false;
    // Must come before the start is taken from the first checkpoint, or a race could start on one
    // that is dropped here.
    if (strays == StrayCheckpoints::kDrop) std::erase_if(read.m_checkpoints, std::not_fn(IsOnMap));
    // For a race this overrides LOCX and LOCY, so those may even lie off the map in the file. It
    // has to precede the check of the places.
    if (read.m_laps != 0 && !read.m_checkpoints.empty()) {
        read.m_startX = static_cast<std::uint32_t>(read.m_checkpoints.front().x);
        read.m_startY = static_cast<std::uint32_t>(read.m_checkpoints.front().y);
    }
    if (!LiesOnMap(read)) return false;
    *this = std::move(read);
    return true;
}

Bytes CScenario::Write() const {
    KiffWriter file(kHeader);
    auto const add = [&](Tag id, auto const& value) {
        // Each value is built in a buffer of its own, because the chunk's length goes out before
        // its data. The type of the value picks the Put.
        ByteWriter out;
        Put(out, value);
        file.Add(id, out.Data());
    };
    auto const addList = [&](Tag countId, Tag itemId, auto const& items) {
        // The count leads, since ListReader takes no items before it.
        add(countId, items.size());
        for (auto const& item : items) add(itemId, item);
    };
    ForEachValue(*this, add);
    addList("#AIS"_tag, "ANAI"_tag, m_aiGroups);
    addList("#EVS"_tag, "EVNT"_tag, m_events);
    file.Add("LABL"_tag, Labels(m_events));
    addList("#CHK"_tag, "CHCK"_tag, m_checkpoints);
    add("EPSD"_tag, m_episodeSettings);
    addList("#PKG"_tag, "APAK"_tag, m_packages);
    // Groups have no count chunk. They go out by rising id, the order of the map.
    for (auto const& group : m_eventGroups) add("EVTG"_tag, group);
    return file.Finish();
}

bool CScenario::Save(std::filesystem::path const& path) const {
    return platform::WriteFile(path, Write());
}

}  // namespace tarmavox
