// Keeps the device supplied with the samples of a sound that is made while it plays.
#pragma once

#include <array>
#include <atomic>
#include <functional>
#include <memory>
#include <thread>
#include <vector>

#include "platform/sound/ears.h"

namespace platform {

using SoundSource = std::function<std::size_t(std::span<std::byte>)>;

// One play of such a sound. It begins at once.
class SoundStream {
public:
    SoundStream(SoundFormat const& format, SoundSource fill, Ears ears);
    // The source isn't called any more once this has returned.
    ~SoundStream();

    bool IsPlaying() const { return feed_->playing; }
    Ears& GetEars() { return feed_->ears; }

private:
    // What the feeding thread works on. It may outlive the stream when the source itself ends the stream.
    struct Feed {
        static constexpr int kBuffers = 12, kBuffersPerSecond = 10;  // enough while a disk is busy

        SoundFormat format;
        SoundSource fill;
        std::array<EarBuffers, kBuffers> buffers;  // outlive the ears that play them
        Ears ears;
        std::vector<std::byte> samples;
        int first = 0, queued = 0;  // a ring: the device has these buffers
        bool ended = false;
        std::atomic<bool> playing = true;

        void Run(std::stop_token stop, std::atomic<int>& rests);
        void TakeBackHeard();
        void Queue(std::size_t bytes);
        bool GoOn();
    };

    std::shared_ptr<Feed> feed_;
    std::jthread feeder_;
};

}  // namespace platform
