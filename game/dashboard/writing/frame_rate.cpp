/*
 * Counts pictures over a window of time and writes the rate with the share of polygons left
 * undrawn. Count gathers the numbers; Draw only formats the latest ones.
 */
#include "game/dashboard/writing/frame_rate.h"

#include <cstdio>

namespace tarmavox {

namespace {

constexpr std::uint32_t kWindowMs = 3000;
constexpr Point kPlace{210, 2};

}  // namespace

void FrameRate::Count(std::uint32_t nowMs) {
    polygons_ = PolygonQueueCounters();
    ++pictures_;
    // Dividing by the time really elapsed keeps the rate right when a window overruns: 91 pictures
    // in 3033 ms give 30. Until then the old rate stays.
    std::uint32_t const elapsed = nowMs - since_;
    if (elapsed <= kWindowMs) return;
    rate_ = pictures_ * 1000.0 / elapsed;
    pictures_ = 0;
    since_ = nowMs;
}

void FrameRate::Draw(CBackBuffer& target) {
    if (!shown_) return;
    int const queued = polygons_.queued, hidden = queued - polygons_.drawn;
    char text[96];
    std::snprintf(text, sizeof text, "FPS: %f Hidden: %d/%d = %f %s", rate_, hidden, queued,
                  queued ? static_cast<double>(hidden) / queued : 0.0, IsVisibilityPassOn() ? "on" : "off");
    line_.Draw(target, text, kPlace, HeadsUpColor());
}

}  // namespace tarmavox
