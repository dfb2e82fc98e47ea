#include "game/screens/extras/alien_script.h"

namespace tarmavox {
namespace {

constexpr int kLines = 36, kStepsToSitThrough = 17;
// After the talk about the player and a long silence, they chat for whoever is still there.
constexpr int kFirstChatLine = 20;
constexpr std::uint32_t kTalkWaitMs = 4'000, kSilenceMs = 150'000, kChatWaitMs = 6'000;

// Clips with even indices are in the left one's voice.
constexpr int kTalkClips[kFirstChatLine] = {0,  1,  2,  3,  4,  5,  6,  7,  8,  9,
                                            10, 11, 12, 14, 16, 18, 13, 14, 15, 16};

AlienScriptStep StepAt(int number) {
    int const line = number / 2;
    bool const chats = line >= kFirstChatLine;
    int const clip = chats ? line - kFirstChatLine : kTalkClips[line];
    auto const side = clip % 2 ? AlienScriptStep::kRight : AlienScriptStep::kLeft;
    if (number % 2) return {AlienScriptStep::Kind::kClip, 0, side, clip};
    std::uint32_t const wait = line == kFirstChatLine ? kSilenceMs : chats ? kChatWaitMs : kTalkWaitMs;
    return {AlienScriptStep::Kind::kText, wait, side, line};
}

}  // namespace

std::optional<AlienScriptStep> AlienScript::TakeStep(std::uint32_t nowMs) {
    if (next_ == 2 * kLines) return std::nullopt;
    AlienScriptStep const step = StepAt(next_);
    if (nowMs - lastStepMs_ <= step.waitMs) return std::nullopt;
    ++next_;
    lastStepMs_ = nowMs;
    return step;
}

bool AlienScript::MayBeLeft() const {
    return next_ >= kStepsToSitThrough;
}

}  // namespace tarmavox
