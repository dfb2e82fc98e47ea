/*
 * Keeps a fixed number of message lines, newest first in storage, and draws them from the oldest
 * down. Add splits a text and pushes its pieces; Age pushes empty lines, so old text moves up and
 * out. Add leaves the quiet time alone, which only Touch and Age restart.
 */
#include "game/dashboard/writing/message_lines.h"

#include <algorithm>
#include <utility>

namespace tarmavox {

namespace {

constexpr std::string_view kCentered = "\\c", kLineBreak = "\\n";
constexpr std::size_t kLongestMessage = 255;
constexpr int kLineHeight = 20, kMargin = 2;

Color ColorOf(int style) {
    if (style & kRedMessage) return {192, 0, 0};
    if (style & kGreenMessage) return {0, 192, 0};
    return HeadsUpColor();
}

}  // namespace

void MessageLines::Push(int style, std::string text) {
    // The oldest line drops out. There must be at least one line, since the front is written in
    // any case.
    std::shift_right(lines_.begin(), lines_.end(), 1);
    lines_.front() = {std::move(text), style};
}

void MessageLines::Add(int style, std::string_view text) {
    text = text.substr(0, kLongestMessage);
    if (text.size() <= kCentered.size()) return Push(style, std::string(text));
    bool const centered = text.starts_with(kCentered);
    if (centered) text.remove_prefix(kCentered.size());
    while (true) {
        std::size_t const end = text.find(kLineBreak);
        // Each piece carries the mark for itself, as Draw sees single lines: "\cWon\nBye" becomes
        // "\cWon" and "\cBye".
        Push(style, std::string(centered ? kCentered : "") + std::string(text.substr(0, end)));
        if (end == text.npos) return;
        text.remove_prefix(end + kLineBreak.size());
    }
}

void MessageLines::Age(std::uint32_t nowMs) {
    if (nowMs - lastChange_ <= extraMs_ + kQuietMs) return;
    // The extra time serves a single line: after 8 seconds for that one, the next leaves after 4.
    extraMs_ = 0;
    lastChange_ = nowMs;
    Push(kPlainMessage, {});
}

void MessageLines::Draw(CBackBuffer& target) {
    int top = kMargin;
    for (auto line = lines_.rbegin(); line != lines_.rend(); ++line, top += kLineHeight) {
        std::string_view text = line->text;
        bool const centered = text.starts_with(kCentered);
        if (centered) text.remove_prefix(kCentered.size());
        line->picture.Draw(target, text, {centered ? target.Width() / 2 : kMargin, top}, ColorOf(line->style),
                           centered ? TextAlign::Center : TextAlign::Left);
    }
}

}  // namespace tarmavox
