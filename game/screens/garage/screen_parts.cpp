/*
 * Gives the garage screens their common ground: a window that keeps a bare background beside the
 * image it shows, and composes text over a copy of it. SetBackground loads the picture and wipes,
 * and Write paints on top, so whatever was written before a wipe has to be written again.
 */
#include "game/screens/garage/screen_parts.h"

#include "game/screens/screen_buttons.h"

namespace tarmavox {
namespace {

constexpr int kScreenWidth = 640, kScreenHeight = 480;
constexpr int kCaptionHeight = 16, kKeyRim = 8;

}  // namespace

std::string Dollars(int amount, char const* gap) {
    return std::string("$") + gap + std::to_string(amount);
}

PaintedWindow::PaintedWindow(std::string_view imageName, Point at, int id, GraphicWindowOwner* owner)
    : GraphicWindow(Rect{at.x, at.y, kScreenWidth, kScreenHeight}, id, owner) {
    SetBackground(imageName);
}

// Without its picture the window is black, and can be used all the same.
void PaintedWindow::SetBackground(std::string_view imageName) {
    background_ = LoadGameBitmap(imageName);
    if (!background_.HasPicture()) background_ = CBackBuffer(Width(), Height());
    Wipe();
}

void PaintedWindow::Write(std::string_view text, Rect const& area, Pen const& pen) {
    MFont font("Arial", pen.height, 0, kBold);
    font.FitText(text, {area.Width(), std::max(area.Height(), font.LineHeight())});
    // What has become smaller keeps its middle.
    int const lower = area.Height() < 2 * pen.height ? (pen.height - font.LineHeight()) / 2 : 0;
    // The text moves down by half the height it has lost: a pen of 16 whose letters shrank to a
    // line of 10 starts 3 lower. An area of two pen heights or more is filled from its top, and a
    // negative shift is cut to 0.
    image_.DrawText(
        text,
        {area.left, area.top + std::max(lower, 0), area.right, std::max(area.bottom, area.top + pen.height)},
        font, pen.color, pen.align);
}

SoundButtonWindow& PaintedWindow::AddKey(Point at, int id, int textId, std::string_view imageName) {
    SoundButtonWindow& key = AddKeyButton(*this, at, id, textId, imageName);
    // A long translation keeps clear of the key's rim.
    MFont font("Arial", kCaptionHeight);
    font.FitText(key.Text(), {key.Width() - 2 * kKeyRim, font.LineHeight()});
    key.SetCaptionHeight(font.LineHeight());
    return key;
}

void SetEnabled(ButtonWindow& button, bool enabled) {
    enabled ? button.Enable() : button.Disable();
}

}  // namespace tarmavox
