// How many pictures a second the game shows, and how much work the engine saved.
#pragma once

#include <cstdint>

namespace tarmavox {

class CBackBuffer;

class FrameRate {
public:
    void Show(bool on) { shown_ = on; }
    // To be called for every picture; measures over three seconds.
    void Count(std::uint32_t nowMs);
    double PerSecond() const { return rate_; }
    void Draw(CBackBuffer& target) const;

private:
    bool shown_ = false;
    int pictures_ = 0;
    std::uint32_t since_ = 0;
    double rate_ = 0;
};

}  // namespace tarmavox
