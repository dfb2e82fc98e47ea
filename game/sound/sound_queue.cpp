/*
 * Plays the entries in order: the front one plays or waits for its delay, and Update removes it
 * once it has ended.
 */
#include "game/sound/sound_queue.h"

#include "platform/clock.h"

namespace tarmavox {

void SoundQueue::Enqueue(DigitalSound& sound, int delayMs) {
    if (entries_.size() >= capacity_) return;
    // With no sound before it, the delay runs from now; otherwise Update sets the time when the
    // sound before ends.
    if (entries_.empty()) waitingSince_ = platform::Milliseconds();
    entries_.push_back({&sound, static_cast<std::uint32_t>(delayMs)});
    Update();
}

void SoundQueue::Clear(CurrentSound current) {
    // While playing_ is true there is a front entry, so it must be tested first.
    if (playing_ && current == CurrentSound::kStop) entries_.front().sound->Stop();
    entries_.clear();
    playing_ = false;
}

void SoundQueue::Update() {
    if (playing_ && !entries_.front().sound->IsPlaying()) {
        entries_.pop_front();
        playing_ = false;
        waitingSince_ = platform::Milliseconds();
    }
    if (!playing_ && !entries_.empty() &&
        platform::Milliseconds() - waitingSince_ >= entries_.front().delayMs)
        PlayHead();
}

// A sound that can't be played makes room for the next one at once.
void SoundQueue::PlayHead() {
    while (!entries_.empty() && !(playing_ = entries_.front().sound->PlayOnce())) entries_.pop_front();
}

}  // namespace tarmavox
