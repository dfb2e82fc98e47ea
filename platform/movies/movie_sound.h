// The sound track of a movie, played through the game's sound device.
#pragma once

#include <filesystem>
#include <memory>
#include <vector>

#include "platform/movies/media_reader.h"
#include "platform/sound/sound.h"

struct SwrContext;

namespace platform {

class MovieSound {
public:
    explicit MovieSound(std::filesystem::path const& file);
    ~MovieSound();

    // From that time of the movie on, to the end of the track.
    void PlayFrom(double seconds);
    Voice& Output() { return voice_; }

private:
    std::size_t Fill(std::span<std::byte> room);
    bool Decode();

    MediaReader reader_;
    SwrContext* converter_ = nullptr;
    std::vector<std::byte> samples_;  // decoded, not yet taken
    std::size_t taken_ = 0;
    std::size_t frameBytes_ = 0, bytesToSkip_ = 0;
    int samplesPerSecond_ = 0;
    int decodedFormat_ = 0, decodedChannels_ = 0;  // that the converter expects
    Voice voice_;                                  // last, so that its thread ends first
};

}  // namespace platform
