/*
 * Feeds a sound that is made while it plays, and lets it pause, go on and rewind. Play starts a
 * feeding thread, which fills a ring of buffers from the source, queues them to both ears and
 * takes them back once heard. Stop ends the thread but leaves the queue, so the next Play goes on
 * from there. The thread shares the Feed with the stream, and SoundLock guards their work on the
 * ears.
 */
#include "platform/sound_stream.h"

#include "platform/clock.h"

namespace platform {

SoundStream::SoundStream(SoundFormat const& format, SoundSource fill, std::shared_ptr<Ears> ears)
    : feed_(std::make_shared<Feed>()) {
    feed_->format = format;
    feed_->fill = std::move(fill);
    feed_->ears = std::move(ears);
    int const frameSize = format.channels * format.bitsPerSample / 8;
    feed_->samples.resize(
        static_cast<std::size_t>(format.samplesPerSecond / Feed::kBuffersPerSecond * frameSize));
}

void SoundStream::Play() {
    if (feed_->playing) return;
    Stop();  // the feeder of a sound that has ended
    // Set before the thread starts, as the feeder itself clears it at the end.
    feed_->playing = true;
    feed_->ended = false;
    feeder_ = std::jthread([feed = feed_](std::stop_token stop) { feed->Run(stop); });
}

void SoundStream::Stop() {
    feeder_.request_stop();
    // The source may call Stop from within fill, on the feeder's own thread, which can't join
    // itself. Otherwise the join comes before the lock below, because the feeder needs that lock
    // to finish its round.
    if (feeder_.get_id() == std::this_thread::get_id())
        feeder_.detach();
    else if (feeder_.joinable())
        feeder_.join();
    feed_->playing = false;
    std::lock_guard const guard(SoundLock());
    if (feed_->ears->Exist()) feed_->ears->Pause();
}

void SoundStream::Rewind() {
    bool const goesOn = IsPlaying();
    Stop();
    {
        std::lock_guard const guard(SoundLock());
        // Once stopped, the device counts what was queued as heard, so TakeBackHeard empties the
        // ring. It also adds to heardFrames, which is therefore cleared after it.
        if (feed_->ears->Exist()) feed_->ears->Stop();
        feed_->TakeBackHeard();
        feed_->heardFrames = 0;
    }
    if (goesOn) Play();
}

SoundStream::Feed::~Feed() {
    std::lock_guard const guard(SoundLock());
    if (!ears->Exist()) return;
    // A playing source refuses a change of its buffer, so it stops first.
    ears->Stop();
    ears->SetNumber(AL_BUFFER, 0);  // buffers can't go while the device holds them
}

void SoundStream::Feed::Run(std::stop_token stop) {
    constexpr int kCheckMs = 10;
    while (!stop.stop_requested()) {
        TakeBackHeard();
        if (!ended && queued < kBuffers) {
            // Called without the lock, so a slow source doesn't hold up other sounds. Fewer bytes
            // than asked for mean the end, but they are still queued.
            std::size_t const bytes = fill(samples);
            ended = bytes < samples.size();
            Queue(bytes);
            // Must come before GoOn, which would start the ears again that Stop has just paused.
            if (stop.stop_requested()) return;
        } else {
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
    if (!ears->Exist()) return;
    // The device counts everything as heard once it has stopped, even what comes later: so it starts afresh.
    bool const stopped = ears->State() == AL_STOPPED;
    for (int heard = ears->HeardBuffers(); heard > 0; --heard) {
        ALuint buffer;
        for (ALuint const source : ears->Sources()) alSourceUnqueueBuffers(source, 1, &buffer);
        // Counted before first moves on to the next buffer.
        heardFrames += static_cast<std::size_t>(buffers[first].Frames());
        first = (first + 1) % kBuffers;
        --queued;
    }
    if (stopped) ears->Rewind();
}

void SoundStream::Feed::Queue(std::size_t bytes) {
    if (bytes == 0) return;
    std::lock_guard const guard(SoundLock());
    // The device may have run dry during fill; a buffer added to stopped ears would count as heard
    // at once.
    TakeBackHeard();
    if (!ears->Exist()) return;
    // The place behind the last queued one: first 3 and queued 2 give 5. Run makes sure that one
    // is free.
    EarBuffers& next = buffers[(first + queued) % kBuffers];
    next.Put(format, std::span(samples).first(bytes));
    for (int ear = 0; ear < 2; ++ear) {
        ALuint const buffer = next.For(ear);
        alSourceQueueBuffers(ears->Sources()[ear], 1, &buffer);
    }
    ++queued;
}

// Starts the device, also again after it ran out of samples. False once all has been heard.
bool SoundStream::Feed::GoOn() {
    std::lock_guard const guard(SoundLock());
    if (!ears->Exist()) return false;
    if (ears->State() == AL_PLAYING) return true;
    if (ears->State() == AL_STOPPED) TakeBackHeard();
    if (queued > 0) ears->Play();
    // With nothing queued but more to come, the feeder stays alive and tries again.
    return queued > 0 || !ended;
}

std::size_t SoundStream::Feed::PositionFrames() const {
    // Under one lock, so that no buffer is taken back between the two reads and counted twice or
    // not at all.
    std::lock_guard const guard(SoundLock());
    return ears->Exist() ? heardFrames + static_cast<std::size_t>(ears->PositionFrames()) : heardFrames;
}

}  // namespace platform
