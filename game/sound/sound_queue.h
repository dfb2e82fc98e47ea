// Sounds that play one after another.
#pragma once

#include <cstdint>
#include <deque>

#include "game/sound/digital_sound.h"

namespace tarmavox {

class SoundQueue {
public:
    explicit SoundQueue(std::size_t capacity) : capacity_(capacity) {}

    // Plays once, that long after the sound before it has ended. A full queue refuses it. The sound must live
    // until it has been heard or the queue is cleared.
    void Enqueue(DigitalSound& sound, int delayMs);
    // What is heard now may play to its end.
    enum class CurrentSound { kStop, kGoOn };
    void Clear(CurrentSound current);
    // Counts the one that plays.
    std::size_t GetCount() const { return entries_.size(); }

    // To be called often: starts the next sound when it is time.
    void Update();

private:
    struct Entry {
        DigitalSound* sound;
        std::uint32_t delayMs;
    };
    void PlayHead();

    std::size_t capacity_;
    std::deque<Entry> entries_;  // the first plays or waits for its delay
    bool playing_ = false;
    std::uint32_t waitingSince_ = 0;
};

}  // namespace tarmavox
