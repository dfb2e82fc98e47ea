/*
 * Plays the aliens' scene as a modal window. Initialize fades out the old screen, restarts the
 * script and takes the input; RunModal then fades in the picture and pumps messages until the
 * scene is left. The script advances from within drawing: each draw takes at most one step, which
 * either replaces the written line or starts a voice clip.
 */
#include "game/screens/extras/alien_window.h"

#include <utility>

#include "game/base/debug.h"
#include "game/base/directories.h"
#include "game/base/format_text.h"
#include "game/base/language.h"
#include "game/display/lumetra_palette.h"
#include "game/display/modal_loop.h"
#include "game/display/window_manager.h"
#include "game/screens/background.h"
#include "game/sound/sound_effects.h"
#include "platform/clock.h"
#include "texts/game/aliens.h"

namespace tarmavox {
namespace {

constexpr char kPicture[] = "martian.bmp";
constexpr int kId = 1, kWidth = 640, kHeight = 480;
constexpr Rect kSpeechPlaces[] = {{30, 356, 272, 478}, {352, 356, 610, 478}};
constexpr Color kSpeechColor{232, 232, 232};
constexpr int kSpeechHeight = 18;
constexpr int kFadeOutMs = 500, kFadeInSteps = 50;
constexpr int kFullyRight = 10000;

}  // namespace

RidiculousAlienWindow::RidiculousAlienWindow() : GraphicWindow(Rect{0, 0, kWidth, kHeight}, kId) {
    image_ = LoadGameBitmap(kPicture);
    // A missing picture is replaced by an empty one of the same size, so the scene can still run.
    if (!image_.HasPicture()) image_ = CBackBuffer(kWidth, kHeight);
}

void RidiculousAlienWindow::Initialize() {
    GamePalette().FadeToBlack(kFadeOutMs);
    // The script's clock starts after the fade, so that the fade doesn't use up the wait before
    // the first line.
    script_ = AlienScript(platform::Milliseconds());
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
}

bool RidiculousAlienWindow::RunModal() {
    // The flag is never cleared, so one window plays the scene only once.
    if (std::exchange(running_, true)) return false;
    TakeColorsOf(kPicture);
    // The screen is made black before the first draw, or the picture would flash up in full colour
    // ahead of the fade.
    FillScreenPalette(kBlack);
    WindowManager().Draw();
    GamePalette().FadeTo(kBlack, 0, kFadeInSteps);
    while (!leaving_ && PumpMessageOnce()) {
    }
    GamePalette().FadeToBlack(kFadeOutMs);
    Close();
    return true;
}

void RidiculousAlienWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    // This comes before the drawing, so that a new line is visible in the same picture.
    RunScriptStep();
    GraphicWindow::DrawContent(target, area);
    target.DrawText(speech_, speechPlace_.Moved(area.left, area.top), font_, kSpeechColor);
}

void RidiculousAlienWindow::RunScriptStep() {
    auto const step = script_.TakeStep(platform::Milliseconds());
    if (!step) return;
    if (step->kind == AlienScriptStep::Kind::kText) {
        DebugPrintf("Alien line %d", step->index + 1);
        speech_ = LocalText(text::kFirstAlienLine + step->index);
        speechPlace_ = kSpeechPlaces[step->side];
        font_ = MFont("Arial", kSpeechHeight);
        font_.FitText(speech_, {speechPlace_.Width(), speechPlace_.Height()});
        return;
    }
    // Clip indices count from 0 and file names from 1: index 0 is al01.wav, index 15 is al16.wav.
    voice_.SetSource(GetPath(DirSounds, FormatText("al%02d.wav", step->index + 1)), LoadMode::kWhole);
    voice_.SetVolume(EffectsVolume());
    voice_.PlayOnce();
    voice_.SetPan(step->side == AlienScriptStep::kRight ? kFullyRight : -kFullyRight);
}

bool RidiculousAlienWindow::AskToLeave() {
    // Possible after 17 steps, which are nine written lines and eight clips. Earlier presses are
    // swallowed as well, as the result is true either way.
    if (script_.MayBeLeft()) leaving_ = true;
    return true;
}

}  // namespace tarmavox
