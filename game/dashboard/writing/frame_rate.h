// How many pictures a second the game shows, and how much work the engine saved.
#pragma once

#include <cstdint>

#include "game/dashboard/writing/outlined_text.h"
#include "game/engine/polygon_queue.h"

namespace tarmavox {

class FrameRate {
public:
    void Show(bool on) { shown_ = on; }
    // For every picture, when the city ahead has been drawn and before the mirror is. Measures over three
    // seconds.
    void Count(std::uint32_t nowMs);
    void Draw(CBackBuffer& target);

private:
    bool shown_ = false;
    int pictures_ = 0;
    std::uint32_t since_ = 0;
    double rate_ = 0;
    QueueCounters polygons_;
    OutlinedText line_;
};

}  // namespace tarmavox
