#include "platform/graphics/frame_pacer.h"

#include <thread>

namespace platform {

void FramePacer::WaitForRefresh() {
    auto const now = std::chrono::steady_clock::now();
    bool const early = now - last_ < refresh_ * 9 / 10;
    if (!early) {
        last_ = now;
        return;
    }
    last_ += refresh_;
    std::this_thread::sleep_until(last_);
}

}  // namespace platform
