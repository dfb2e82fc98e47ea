#include "game/display/lumetra_palette.h"

#include <algorithm>
#include <cstdlib>

#include "game/display/screen_buffer.h"
#include "platform/clock.h"
#include "platform/messages.h"

namespace tarmavox {

namespace {

constexpr int kFadeOutSteps = 16;
constexpr int kFadeOutStep = 16;  // of a channel's 0 to 255
constexpr int kMostSteps = 256;
// The refresh that every step waited for, so that a fade without a length of its own still shows.
constexpr int kShortestStepMs = 16;

// Lets each step begin at its own time, so that slow displays don't stretch the whole fade.
class StepClock {
public:
    explicit StepClock(int stepMs) : stepMs_(std::max(stepMs, kShortestStepMs)) {}

    void WaitForNextStep() {
        due_ += stepMs_;
        platform::WaitForMessage(0);  // the desktop sees that the window is alive
        int const leftMs = static_cast<int>(due_ - platform::Milliseconds());
        if (leftMs > 0) platform::SleepMs(leftMs);
    }

private:
    std::uint32_t stepMs_, due_ = platform::Milliseconds();
};

template <class Change>
Palette ChangeChannels(Palette const& from, Palette const& to, Change change) {
    Palette result = from;
    for (int i = platform::kFirstFreeColor; i <= platform::kLastFreeColor; ++i) {
        for (auto const channel : {&Color::red, &Color::green, &Color::blue})
            result[i].*channel = static_cast<std::uint8_t>(change(from[i].*channel, to[i].*channel));
    }
    return result;
}

Palette AllIn(Color color) {
    Palette colors;
    colors.fill(color);
    return colors;
}

}  // namespace

Palette StepTowards(Palette const& colors, Color target) {
    return ChangeChannels(colors, AllIn(target), [](int channel, int aim) {
        return channel + std::clamp(aim - channel, -kFadeOutStep, kFadeOutStep);
    });
}

Palette StepTowards(Palette const& colors, Palette const& target, int step, int steps) {
    if (step >= steps - 1) return target;
    // What is left of the way shrinks by a 64th at first and twice as fast after each quarter.
    int const quarters = steps >= 4 ? step / (steps / 4) : 0;
    int const denominator = 64 >> quarters;
    return ChangeChannels(colors, target, [denominator](int channel, int aim) {
        return aim + (channel - aim) * (denominator - 1) / denominator;
    });
}

void LumetraPalette::FadeToColor(Color target, int durationMs) const {
    if (!CurrentScreen()) return;
    StepClock clock(durationMs / kFadeOutSteps);
    Palette shown = colors;
    for (int step = 0; step < kFadeOutSteps; ++step) {
        shown = StepTowards(shown, target);
        CurrentScreen()->ShowIn(shown);
        clock.WaitForNextStep();
    }
}

void LumetraPalette::ShakeToColor(Color target) const {
    constexpr int kSteps = 64, kStep = 4, kShakeRows = 8;
    if (!CurrentScreen()) return;
    StepClock clock(0);
    Palette shown = colors;
    for (int step = 0; step < kSteps; ++step) {
        shown = ChangeChannels(shown, AllIn(target), [](int channel, int aim) {
            return channel + std::clamp(aim - channel, -kStep, +kStep);
        });
        CurrentScreen()->ShowIn(shown, step % 2 == 0 ? kShakeRows : 0);
        clock.WaitForNextStep();
    }
}

void LumetraPalette::FadeTo(Color start, int durationMs, int steps) const {
    if (!CurrentScreen()) return;
    steps = std::clamp(steps, 1, kMostSteps);
    StepClock clock(durationMs / steps);
    Palette shown = AllIn(start);
    for (int step = 1; step < steps - 1; ++step) {
        shown = StepTowards(shown, colors, step, steps);
        CurrentScreen()->ShowIn(shown);
        clock.WaitForNextStep();
    }
    CurrentScreen()->ShowIn(colors);
}

LumetraPalette& GamePalette() {
    static LumetraPalette palette;
    return palette;
}

void FillScreenPalette(Color color) {
    if (CurrentScreen()) CurrentScreen()->ShowIn(AllIn(color));
}

}  // namespace tarmavox
