/*
 * Keeps a fixed number of message lines, the newest in front, and draws them with the oldest at
 * the top. Add splits a text into lines and Push shifts the others back, which drops the oldest.
 * Age pushes a blank line after a quiet time, so that old messages scroll away.
 */
#include "game/dashboard/message_lines.h"

#include <algorithm>
#include <utility>

namespace tarmavox {

namespace {

constexpr std::string_view kCentered = "\\c", kLineBreak = "\\n";
constexpr std::size_t kLongestMessage = 255;
constexpr int kLineHeight = 20;

MFont const& DashFont() {
    static MFont const font("Arial", 18, 0, kBold);
    return font;
}

Color ColorOf(int style) {
    if (style & kRedMessage) return {192, 0, 0};
    if (style & kGreenMessage) return {0, 192, 0};
    return HeadsUpColor();
}

}  // namespace

// Callers get a reference, so a new value set through it recolours both plain messages and the
// picture rate.
Color& HeadsUpColor() {
    static Color color{228, 32, 159};
    return color;
}

void DrawOutlined(CBackBuffer& target, std::string_view text, Rect const& area, Color color,
                  TextAlign align) {
    // The text sits one pixel in, which keeps the outline from crossing the area's top and left
    // edges. Eight black copies surround it, and the coloured one must come last to lie on top.
    Rect const inner = area.Moved(1, 1);
    for (auto const [x, y] : {Point{-1, -1}, {1, -1}, {-1, 1}, {1, 1}, {0, -1}, {0, 1}, {-1, 0}, {1, 0}})
        target.DrawText(text, inner.Moved(x, y), DashFont(), kBlack, align);
    target.DrawText(text, inner, DashFont(), color, align);
}

void MessageLines::Push(int style, std::string text) {
    std::shift_right(lines_.begin(), lines_.end(), 1);
    lines_.front() = {std::move(text), style};
}

void MessageLines::Add(int style, std::string_view text) {
    text = text.substr(0, kLongestMessage);
    // Such a short text isn't split; a bare centering mark becomes a single line that Draw leaves
    // blank.
    if (text.size() <= kCentered.size()) return Push(style, std::string(text));
    bool const centered = text.starts_with(kCentered);
    if (centered) text.remove_prefix(kCentered.size());
    while (true) {
        std::size_t const end = text.find(kLineBreak);
        // Draw looks for the mark on each line by itself, so every part of a centred message needs
        // its own.
        Push(style, std::string(centered ? kCentered : "") + std::string(text.substr(0, end)));
        if (end == text.npos) return;
        text.remove_prefix(end + kLineBreak.size());
    }
}

void MessageLines::Age(std::uint32_t nowMs) {
    if (nowMs - lastChange_ <= extraMs_ + kQuietMs) return;
    // The extra time stretches one wait only; the next blank line comes after kQuietMs alone.
    extraMs_ = 0;
    lastChange_ = nowMs;
    Push(kPlainMessage, {});
}

void MessageLines::Draw(CBackBuffer& target) const {
    int top = 0;
    // Empty lines still take their 20 pixels, as the step to the next top also runs on continue.
    for (auto line = lines_.rbegin(); line != lines_.rend(); ++line, top += kLineHeight) {
        std::string_view text = line->text;
        bool const centered = text.starts_with(kCentered);
        if (centered) text.remove_prefix(kCentered.size());
        if (text.empty()) continue;
        DrawOutlined(target, text, {0, top, target.Width() - 1, top + kLineHeight}, ColorOf(line->style),
                     centered ? TextAlign::Center : TextAlign::Left);
    }
}

}  // namespace tarmavox
