// Keeps presents apart by one refresh of the display, where the device itself doesn't wait for it.
#pragma once

#include <chrono>

namespace platform {

class FramePacer {
public:
    explicit FramePacer(int refreshesPerSecond = 60)
        : refresh_(std::chrono::nanoseconds(std::chrono::seconds(1)) / refreshesPerSecond) {}
    // Returns at once when the last refresh lies long enough behind: then the device has waited.
    void WaitForRefresh();

private:
    std::chrono::nanoseconds refresh_;
    std::chrono::steady_clock::time_point last_;
};

}  // namespace platform
