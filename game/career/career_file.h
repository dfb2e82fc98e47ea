// Careers as they are stored, and the cars in them.
//
// A career is a chunk file without nesting: whatever consists of several values is a run of chunks that ends
// with "DONE".
#pragma once

#include <array>
#include <filesystem>
#include <optional>
#include <string>

#include "game/career/channel.h"
#include "game/formats/kiff.h"

namespace tarmavox {

inline constexpr int kChannelCount = 5;  // 1 to 4 tell the stories

// What is left of a player when the program ends.
struct CareerRecord {
    CareerRecord();  // of one who has the usual name

    std::string playerName;
    CStatistics totals;
    std::array<CChannel, kChannelCount> channels;
    int channel = 0;  // the current one
};

bool WriteCareerFile(CareerRecord const& career, std::filesystem::path const& file);
// Nothing when the file is damaged anywhere.
std::optional<CareerRecord> ReadCareerFile(std::filesystem::path const& file);

// The chunks that are still to be read.
using ChunkRun = std::span<KiffChunk const>;

// A car's record begins with "CAR " and has one chunk for each value of its configuration.
void WriteCarRecord(CCarConfig const& car, KiffWriter& out);
// From behind that first chunk.
std::optional<CCarConfig> ReadCarRecord(ChunkRun& chunks);

}  // namespace tarmavox
