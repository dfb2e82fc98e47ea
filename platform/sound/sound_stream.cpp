#include "platform/sound/sound_stream.h"

#include <chrono>
#include <optional>

#include "platform/clock.h"
#include "platform/sound/sound_device.h"

namespace platform {

namespace {

// How often each feeding thread has found nothing to do. A count ends with its thread.
std::vector<std::weak_ptr<std::atomic<int>>> restCounts;

std::shared_ptr<std::atomic<int>> NewRestCount() {
    std::lock_guard const guard(SoundLock());
    std::erase_if(restCounts, [](auto const& count) { return count.expired(); });
    auto count = std::make_shared<std::atomic<int>>();
    restCounts.push_back(count);
    return count;
}

}  // namespace

void WaitForStreams() {
    std::unique_lock lock(SoundLock());
    auto const counts = restCounts;
    lock.unlock();
    for (auto const& count : counts) {
        auto const rests = [&] {
            auto const alive = count.lock();
            return alive ? std::optional<int>(*alive) : std::nullopt;
        };
        // The next rest may have been decided on before this call.
        for (int const enough = rests().value_or(0) + 2; rests().value_or(enough) < enough;)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

SoundStream::SoundStream(SoundFormat const& format, SoundSource fill, Ears ears)
    : feed_(std::make_shared<Feed>()) {
    feed_->format = format;
    feed_->fill = std::move(fill);
    feed_->ears = std::move(ears);
    int const frameSize = format.channels * format.bitsPerSample / 8;
    feed_->samples.resize(
        static_cast<std::size_t>(format.samplesPerSecond / Feed::kBuffersPerSecond * frameSize));
    feeder_ = std::jthread(
        [feed = feed_, rests = NewRestCount()](std::stop_token stop) { feed->Run(stop, *rests); });
}

SoundStream::~SoundStream() {
    feeder_.request_stop();
    if (feeder_.get_id() == std::this_thread::get_id()) {
        feeder_.detach();
    } else {
        feeder_.join();
        feed_->fill = nullptr;  // with the file that it reads
    }
    FadeOut(std::move(feed_->ears), feed_);
}

void SoundStream::Feed::Run(std::stop_token stop, std::atomic<int>& rests) {
    constexpr int kCheckMs = 10;
    while (!stop.stop_requested()) {
        TakeBackHeard();
        if (!ended && queued < kBuffers) {
            std::size_t const bytes = fill(samples);
            ended = bytes < samples.size();
            Queue(bytes);
            if (stop.stop_requested()) return;
        } else {
            ++rests;
            SleepMs(kCheckMs);
        }
        if (!GoOn()) {
            playing = false;
            return;
        }
    }
}

void SoundStream::Feed::TakeBackHeard() {
    std::lock_guard const guard(SoundLock());
    if (!ears.Exist()) return;
    // The device counts everything as heard once it has stopped, even what comes later: so it starts afresh.
    bool const stopped = ears.State() == AL_STOPPED;
    while (ears.Unqueue()) {
        first = (first + 1) % kBuffers;
        --queued;
    }
    if (stopped) ears.Rewind();
}

void SoundStream::Feed::Queue(std::size_t bytes) {
    if (bytes == 0) return;
    std::lock_guard const guard(SoundLock());
    TakeBackHeard();
    if (!ears.Exist()) return;
    EarBuffers& next = buffers[(first + queued) % kBuffers];
    next.Put(format, std::span(samples).first(bytes));
    ears.Queue(next);
    ++queued;
}

// Starts the device, also again after it ran out of samples. False once all has been heard.
bool SoundStream::Feed::GoOn() {
    std::lock_guard const guard(SoundLock());
    if (!ears.Exist()) return false;
    if (ears.State() == AL_PLAYING) return true;
    if (ears.State() == AL_STOPPED) TakeBackHeard();
    if (queued > 0) ears.Play();
    return queued > 0 || !ended;
}

}  // namespace platform
