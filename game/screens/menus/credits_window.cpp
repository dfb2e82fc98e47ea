/*
 * Rolls coloured lines of text over a repeating film and tells kCreditsOver after four passes, on
 * Escape or on a click. Initialize joins the local texts, cuts them into lines and starts music
 * and clock. From then on every position follows from the time since the start, so a slow picture
 * makes the lines jump but not last longer. DrawContent paints the film, then the lines, then two
 * strips of film over them.
 */
#include "game/screens/menus/credits_window.h"

#include "game/base/directories.h"
#include "game/base/language.h"
#include "game/display/screen_buffer.h"
#include "game/display/window_manager.h"
#include "game/sound/sound_effects.h"
#include "platform/clock.h"
#include "platform/keys.h"
#include "texts/game/menus.h"

namespace tarmavox {

namespace {

constexpr int kWidth = 640, kHeight = 480;

// Lines come in behind the lower band and leave behind the upper one.
constexpr int kLineHeight = 28, kLeft = 60, kRight = 510;
constexpr int kUpperBand = 22, kLowerBand = 402;
// The film has bright windows: letters get a dark rim, and a shadow.
constexpr Point kRim[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {2, 2}};
constexpr int kPixelsPerSecond = 60, kPasses = 4;

constexpr int kFadeMs = 500;  // no longer than any other change of screens takes

}  // namespace

// "Aname\n" becomes colour 65, the code of 'A', and the text "name".
std::vector<ScrollingCreditWindow::Line> BuildLines(std::string_view text) {
    std::vector<ScrollingCreditWindow::Line> lines;
    // A line with nothing before its end has no colour character. Its colour is then the code of
    // the line end itself, which doesn't matter as its text is empty, but it still takes up its
    // height in the roll.
    for (std::size_t end; (end = text.find('\n')) != text.npos; text.remove_prefix(end + 1))
        lines.push_back(
            {static_cast<std::uint8_t>(text.front()), std::string(text.substr(end > 0, end - (end > 0)))});
    return lines;
}

ScrollingCreditWindow::ScrollingCreditWindow()
    : GraphicWindow(Rect{0, 0, kWidth, kHeight}, kId),
      film_(GetPath(DirMovies, "credit.smk"), SmackerBackBuffer::End::Repeat),
      music_(GetPath(DirSounds, "radio\\stations\\jazz\\music\\j2.wav"), LoadMode::kStreamed) {
    if (film_.HasPicture()) SetSize(film_.Width(), film_.Height());
}

void ScrollingCreditWindow::Initialize() {
    std::string text;
    for (int id = text::kFirstCredit; id <= text::kLastCredit; ++id) text += LocalText(id);
    lines_ = BuildLines(text);
    music_.SetVolume(EffectsVolume());
    music_.Play(PlayFlags::kLoop);
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
    // The clock starts last, so that the time spent on texts and music isn't taken from the first
    // pass.
    startMs_ = platform::Milliseconds();
}

void ScrollingCreditWindow::FadeMusic() {
    if (!music_.IsPlaying()) return;
    // Goes down to a quarter of the volume, then Stop cuts off the rest.
    music_.FadeVolume(music_.GetVolume(), music_.GetVolume() / 4, kFadeMs);
    music_.Stop();
}

void ScrollingCreditWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    film_.UpdateFrame();
    if (film_.HasPicture())
        film_.Blt(target, {area.left, area.top});
    else
        target.FillRect(area, StandardColors::black);

    // The way between the bands plus the height of all lines. Ten lines make 380 + 280 = 660
    // pixels, so a pass takes 11 seconds and the four take 44.
    int const onePass = kLowerBand - kUpperBand + kLineHeight * static_cast<int>(lines_.size());
    // Multiplied in 64 bits, and before the division, so that parts of a second count: 50 ms are 3
    // pixels.
    int const rolled =
        static_cast<int>(std::int64_t{platform::Milliseconds() - startMs_} * kPixelsPerSecond / 1000);
    if (rolled >= kPasses * onePass) return Tell(kCreditsOver);
    DrawLines(target, area, rolled % onePass);
    // These strips of film hide what sticks out of the rolling area, so that lines slide in and
    // out instead of popping up. They have to be drawn after the lines.
    for (int const band : {kUpperBand, kLowerBand})
        film_.Blt(target, {area.left + kLeft, area.top + band}, {kLeft, band, kRight, band + kLineHeight});
}

void ScrollingCreditWindow::DrawLines(CBackBuffer& target, Rect const& area, int rolled) const {
    int top = kLowerBand - rolled;
    for (Line const& line : lines_) {
        // A line at 401 is drawn down to 429, and the lower band from 402 to 430 covers all but
        // its first row of pixels.
        if (top > kUpperBand && top < kLowerBand) {
            Rect const place = Rect{kLeft, top, kRight, top + kLineHeight}.Moved(area.left, area.top);
            // The dark copies come first, or they would cover the coloured letters.
            for (Point const by : kRim) target.DrawText(line.text, place.Moved(by.x, by.y), font_, kBlack);
            target.DrawText(line.text, place, font_, ScreenColors()[line.color]);
        }
        top += kLineHeight;
    }
}

bool ScrollingCreditWindow::OnKeyDown(int key, int) {
    if (key == platform::kKeyEscape) Tell(kCreditsOver);
    return true;
}

bool ScrollingCreditWindow::OnMouseDown(Point, MouseButton) {
    Tell(kCreditsOver);
    return true;
}

}  // namespace tarmavox
