/*
 * Averages the picture rate over stretches of just over three seconds and writes it, with the
 * share of queued polygons that went undrawn, as one outlined line of text.
 */
#include "game/dashboard/frame_rate.h"

#include <cstdio>

#include "game/dashboard/message_lines.h"
#include "game/engine/polygon_queue.h"

namespace tarmavox {

namespace {

constexpr std::uint32_t kWindowMs = 3000;
constexpr Rect kPlace{210, 0, 640, 20};

}  // namespace

void FrameRate::Count(std::uint32_t nowMs) {
    ++pictures_;
    std::uint32_t const elapsed = nowMs - since_;
    if (elapsed <= kWindowMs) return;
    // Since elapsed is above 3000 here, it can't be a zero divisor: 120 pictures in 3100 ms give
    // 120 * 1000 / 3100 = 38.7.
    rate_ = pictures_ * 1000.0 / elapsed;
    pictures_ = 0;
    since_ = nowMs;
}

void FrameRate::Draw(CBackBuffer& target) const {
    if (!shown_) return;
    QueueCounters const counters = PolygonQueueCounters();
    int const hidden = counters.queued - counters.drawn;
    char text[96];
    std::snprintf(text, sizeof text, "FPS: %.1f Hidden: %d/%d = %.2f %s", rate_, hidden, counters.queued,
                  counters.queued ? static_cast<double>(hidden) / counters.queued : 0.0,
                  IsVisibilityPassOn() ? "on" : "off");
    DrawOutlined(target, text, kPlace, HeadsUpColor());
}

}  // namespace tarmavox
