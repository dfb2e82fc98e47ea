/*
 * A call sooner than nine tenths of a refresh after the last sleeps until that refresh is over.
 */
#include "platform/graphics/frame_pacer.h"

#include "platform/steady_clock.h"

namespace platform {

void FramePacer::WaitForRefresh() {
    auto const now = SteadyNow();
    bool const early = now - last_ < refresh_ * 9 / 10;
    if (!early) {
        last_ = now;
        return;
    }
    last_ += refresh_;
    SleepUntil(last_);
}

}  // namespace platform
