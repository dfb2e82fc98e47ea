/*
 * Turns a career into a flat list of chunks and back. Runs lie within runs: the career holds
 * channels, these hold cars and finished episodes, and each run ends with its own "DONE". Writer
 * and reader mirror each other level by level, and the readers share one ChunkRun by reference, so
 * an inner reader leaves it where the outer one must go on. Damage found at any level makes the
 * whole read fail.
 */
#include "game/career/career_file.h"

#include <algorithm>
#include <utility>

#include "game/base/language.h"
#include "texts/game/menus.h"

namespace tarmavox {
namespace {

constexpr KiffHeader kHeader{"TMSC"_tag, "TMSG"_tag, 100};
constexpr Tag kDone = "DONE"_tag;

// Ties each tag to its counter for both writing and reading, so a counter added here is stored and
// read back without further code.
constexpr std::pair<Tag, int CStatistics::*> kCounters[] = {
    {"CASH"_tag, &CStatistics::cash},           {"KILL"_tag, &CStatistics::kills},
    {"FRAG"_tag, &CStatistics::frags},          {"TICK"_tag, &CStatistics::tickets},
    {"PICK"_tag, &CStatistics::pickups},        {"DROP"_tag, &CStatistics::dropoffs},
    {"TIME"_tag, &CStatistics::onTimeDropoffs}, {"WON "_tag, &CStatistics::won},
    {"COMP"_tag, &CStatistics::completed},      {"EARN"_tag, &CStatistics::earnings},
    {"FINE"_tag, &CStatistics::fines},          {"RATE"_tag, &CStatistics::rating}};

// --- Writing ---

void Add(KiffWriter& out, Tag tag, int value = 0) {
    ByteWriter number;
    number.U32Le(static_cast<std::uint32_t>(value));
    out.Add(tag, number.Data());
}

void AddText(KiffWriter& out, std::string_view text) {
    out.Add("NAME"_tag, std::as_bytes(std::span(text)));
}

void WriteStatistics(KiffWriter& out, CStatistics const& statistics) {
    Add(out, "STAT"_tag);
    for (auto const& [tag, counter] : kCounters) Add(out, tag, statistics.*counter);
    Add(out, kDone);
}

void WriteEpisode(KiffWriter& out, CEpisode const& episode) {
    Add(out, "EPSD"_tag);
    if (!episode.name.empty()) AddText(out, episode.name);
    // An episode is itself a set of statistics, so two "DONE" follow each other here: one for the
    // counters and one for the episode.
    WriteStatistics(out, episode);
    Add(out, kDone);
}

// Only finished episodes are stored; one that is still running is not part of the file.
void WriteChannel(KiffWriter& out, CChannel const& channel) {
    WriteStatistics(out, channel.totals);
    Add(out, "#CAR"_tag, channel.SelectedCarIndex());
    for (CCarConfig const& car : channel.Cars()) WriteCarRecord(car, out);
    for (CEpisode const& episode : channel.finished) WriteEpisode(out, episode);
    Add(out, kDone);
}

// --- Reading ---

int NumberIn(KiffChunk const& chunk) {
    // Negative numbers survive the unsigned writing: -5 is stored as 0xFFFFFFFB and read back as
    // -5.
    return ByteReader(chunk.data).I32Le();
}
std::string TextIn(KiffChunk const& chunk) {
    return ByteReader(chunk.data).Text(chunk.data.size());
}

// Unknown chunks are skipped, but never these: a run whose end is damaged would swallow the next one.
bool BeginsRun(KiffChunk const& chunk) {
    return chunk.id == "STAT"_tag || chunk.id == "CAR "_tag || chunk.id == "EPSD"_tag ||
           chunk.id == "CHAN"_tag;
}

// Hands every chunk of a run to `take`, which may read on from the chunks behind it. False when the run has
// no end, or `take` finds damage.
template <typename Take>
bool ReadRun(ChunkRun& chunks, Take take) {
    while (!chunks.empty()) {
        KiffChunk const& chunk = chunks.front();
        // The chunk is taken off before `take` sees it, so that an inner run starts behind its
        // opening chunk and the loop goes on behind its "DONE".
        chunks = chunks.subspan(1);
        if (chunk.id == kDone) return true;
        if (!take(chunk)) return false;
    }
    return false;
}

bool ReadStatistics(ChunkRun& chunks, CStatistics& statistics) {
    return ReadRun(chunks, [&](KiffChunk const& chunk) {
        // A counter without a chunk keeps the value it had, and an unknown tag is ignored unless
        // it begins a run.
        for (auto const& [tag, counter] : kCounters)
            if (chunk.id == tag) statistics.*counter = NumberIn(chunk);
        return !BeginsRun(chunk);
    });
}

bool ReadEpisode(ChunkRun& chunks, CEpisode& episode) {
    return ReadRun(chunks, [&](KiffChunk const& chunk) {
        if (chunk.id == "NAME"_tag) episode.name = TextIn(chunk);
        return chunk.id == "STAT"_tag ? ReadStatistics(chunks, episode) : !BeginsRun(chunk);
    });
}

bool ReadChannel(ChunkRun& chunks, CChannel& channel) {
    // "#CAR" stands before the cars, and SelectCar turns an index without a car into 0. The number
    // is therefore kept until the run is read.
    int selectedCar = 0;
    bool const whole = ReadRun(chunks, [&](KiffChunk const& chunk) {
        switch (chunk.id) {
            case "STAT"_tag:
                return ReadStatistics(chunks, channel.totals);
            case "#CAR"_tag:
                selectedCar = NumberIn(chunk);
                return true;
            case "CAR "_tag: {
                // Takes the whole record including its "DONE", which would otherwise end the
                // channel too early.
                auto const car = ReadCarRecord(chunks);
                if (car) channel.AddCar(*car);
                return car.has_value();
            }
            case "EPSD"_tag:
                // The episode is read directly into its place in the list. A damaged one stays
                // there, but ReadCareerFile then drops the whole career.
                return ReadEpisode(chunks, channel.finished.emplace_back());
            default:
                return !BeginsRun(chunk);
        }
    });
    channel.SelectCar(selectedCar);
    return whole;
}

}  // namespace

CareerRecord::CareerRecord() : playerName(LocalText(text::kUsualName)) {}

bool WriteCareerFile(CareerRecord const& career, std::filesystem::path const& file) {
    KiffWriter out(kHeader);
    // The string's own closing zero makes reading one character past its size valid.
    AddText(out, std::string_view(career.playerName.c_str(), career.playerName.size() + 1));  // with its zero
    WriteStatistics(out, career.totals);
    Add(out, "CH_#"_tag, career.channel);
    for (int index = 0; index < kChannelCount; ++index) {
        Add(out, "CHAN"_tag, index);
        WriteChannel(out, career.channels[index]);
    }
    Add(out, kDone);
    return out.Save(file);
}

std::optional<CareerRecord> ReadCareerFile(std::filesystem::path const& path) {
    auto const file = KIFF::Open(path);
    if (!file || file->Header().type != kHeader.type) return std::nullopt;
    // Starts with the usual values, which remain for whatever the file doesn't mention.
    CareerRecord career;
    ChunkRun chunks = file->Chunks();
    auto const isChannel = [](int index) { return index >= 0 && index < kChannelCount; };
    bool const whole = ReadRun(chunks, [&](KiffChunk const& chunk) {
        switch (chunk.id) {
            case "NAME"_tag:
                career.playerName = TextIn(chunk);
                return true;
            case "STAT"_tag:
                return ReadStatistics(chunks, career.totals);
            case "CH_#"_tag:
                career.channel = NumberIn(chunk);
                // Valid channels are 0 to 4. A number outside makes the file count as damaged,
                // since it is used as an index.
                return isChannel(career.channel);
            case "CHAN"_tag:
                // The range test must come first, as the same number then picks the element of the
                // array.
                return isChannel(NumberIn(chunk)) && ReadChannel(chunks, career.channels[NumberIn(chunk)]);
            default:
                return !BeginsRun(chunk);
        }
    });
    // A damaged id lets an inner run's end pass for the career's.
    return whole && chunks.empty() ? std::optional(std::move(career)) : std::nullopt;
}

}  // namespace tarmavox
