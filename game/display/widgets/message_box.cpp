/*
 * Puts a text and buttons into a frame and turns a click, a key or a letter into one answer. All
 * three end in Answer, which tells the owner and may close the box. While RunModal pumps messages,
 * Answer only leaves the number in modalAnswer_, which ends that loop. The bits of style_ decide
 * which buttons are made, and serve as their ids and as the answers.
 */
#include "game/display/widgets/message_box.h"

#include <cstdio>

#include "game/base/language.h"
#include "game/base/letters.h"
#include "game/display/modal_loop.h"
#include "game/display/widgets/animation_window.h"
#include "game/display/window_manager.h"
#include "platform/keys.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

// The low 16 bits: kOk, kYes and kRetry lie within, kCancel, kNo and kAbort above.
constexpr int kAffirmativeButtons = 0xFFFF;

struct Caption {
    int button, textId;
};
// The order matters: AddButtons takes the first two that the style has and places them from left
// to right, so an affirmative button stands before a negative one.
constexpr Caption kCaptions[] = {{kOk, text::kOk},         {kYes, text::kYes}, {kRetry, text::kRetry},
                                 {kCancel, text::kCancel}, {kNo, text::kNo},   {kAbort, text::kAbort}};

// Places in the frame's bitmap.
constexpr Rect kTextArea{98, 78, 368, 200};
constexpr Rect kTestPatternTextArea{168, 279, 278, 299};
constexpr Rect kRulerArea{110, 103, 362, 130};
constexpr Point kOnlyButton{231, 256}, kFirstButton{177, 256}, kSecondButton{283, 256};
constexpr Point kAnimation{52, 211};
constexpr int kAnimationWidth = 149, kAnimationDelayMs = 55;

// "00..10..20.": a number at every tenth place, a dot at every fourth.
std::string RulerText(int length) {
    std::string text;
    for (int i = 0; i <= length; ++i) {
        char number[12];
        std::snprintf(number, sizeof number, "%02d", i);
        // Tens are checked first, for 20 is a multiple of four as well. A length of 13 gives
        // "00..10.".
        if (i % 10 == 0)
            text += number;
        else if (i % 4 == 0)
            text += '.';
    }
    return text;
}

}  // namespace

// kYesNoEnterIsNo has no caption of its own, so it is replaced by the two buttons it stands for.
// testPattern_ must stay declared before textArea_, whose initial value depends on it.
MessageBoxWindow::MessageBoxWindow(Point at, int style, std::string_view text, int id,
                                   GraphicWindowOwner* owner, MessageBoxLook const& look, bool closeOnAnswer)
    : GraphicWindow(look.frame, at, id, owner, StandardColors::transparent),
      style_(style == kYesNoEnterIsNo ? kYes | kNo : style),
      enterIsNegative_(style == kYesNoEnterIsNo),
      testPattern_(look.frame == "testPat.bmp"),
      closeOnAnswer_(closeOnAnswer),
      buttonImage_(look.button),
      animationImage_(look.animation),
      textArea_(testPattern_ ? kTestPatternTextArea : kTextArea) {
    SetText(text);
}

// The font starts from 18 again for each text, so a fit made for the text before doesn't carry
// over.
void MessageBoxWindow::SetText(std::string_view text) {
    GraphicWindow::SetText(text);
    font_ = MFont(std::string(GetLanguageFontFace()), 18, 0, testPattern_ ? kBold : 0);
    font_.FitText(text, {textArea_.Width(), textArea_.Height()});
}

void MessageBoxWindow::EndTextAt(int bottom) {
    textArea_.bottom = bottom;
    font_.FitText(Text(), {textArea_.Width(), textArea_.Height()});
}

void MessageBoxWindow::Initialize() {
    // The buttons lie on top of the animation.
    if (style_ != 0 && !animationImage_.empty())
        Add<AnimationWindow>(animationImage_, kAnimation, kAnimationWidth, 0)
            .Start(kAnimationDelayMs, Playback::BackAndForth);
    AddButtons();
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
}

void MessageBoxWindow::AddButtons() {
    std::vector<Caption> captions;
    for (Caption const& caption : kCaptions) {
        if (style_ & caption.button && captions.size() < 2) captions.push_back(caption);
    }
    // The captions are gathered first because the place depends on their number: a single button
    // stands in the middle.
    for (Caption const& caption : captions) {
        Point const at = captions.size() == 1 ? kOnlyButton : buttons_.empty() ? kFirstButton : kSecondButton;
        auto& button = Add<SoundButtonWindow>(at, caption.button, buttonImage_);
        button.SetText(LocalText(caption.textId));
        button.SetTextColors(normalColor_, pressedColor_);
        buttons_.push_back(&button);
    }
}

// For kYes | kNo, 0x20002, the mask leaves 0x2, which is kYes. A style with only negative buttons
// is returned whole, so Enter works there too.
int MessageBoxWindow::AffirmativeAnswer() const {
    int const buttons = style_ & kAffirmativeButtons;
    return buttons ? buttons : style_;
}

// The counterpart for Escape: 0x20002 gives 0x20000, kNo. A box with only kOk answers kOk.
int MessageBoxWindow::NegativeAnswer() const {
    int const buttons = style_ & ~kAffirmativeButtons;
    return buttons ? buttons : style_;
}

void MessageBoxWindow::Answer(int buttons) {
    if (modalRunning_) {
        modalAnswer_ = buttons;
        return;
    }
    Tell(buttons);
    if (closeOnAnswer_) Close();
}

// A box runs only once: modalRunning_ stays set, and a further call returns 0. The loop also ends
// when the box is hidden or the pump returns false. Members are still read after Close, so `hold`
// has to live until the return.
int MessageBoxWindow::RunModal() {
    if (modalRunning_) return 0;
    GraphicWindowManager::HoldDeletions const hold;
    modalRunning_ = true;
    while (modalAnswer_ == 0 && IsVisible() && PumpMessageOnce()) {
    }
    if (closeOnAnswer_) Close();
    return modalAnswer_ ? modalAnswer_ : NegativeAnswer();
}

// The animation is a child as well, so only senders among buttons_ count.
bool MessageBoxWindow::OnChildMessage(GraphicWindow& sender, int senderId, int, int) {
    bool const ofButton = std::ranges::find(buttons_, &sender) != buttons_.end();
    if (ofButton) Answer(senderId);
    return ofButton;
}

// No key reaches other windows while the box is open.
bool MessageBoxWindow::OnKeyDown(int key, int) {
    if (key == platform::kKeyEscape) Answer(NegativeAnswer());
    if (key == platform::kKeyEnter && !buttons_.empty())
        Answer(enterIsNegative_ ? NegativeAnswer() : AffirmativeAnswer());
    return true;
}

// The first letter of a caption presses its button.
bool MessageBoxWindow::OnChar(std::uint8_t character) {
    // When two captions begin with the same letter, the first button wins. An empty caption must
    // be passed over before front() is called.
    for (ButtonWindow* button : buttons_) {
        std::string const& caption = button->Text();
        if (caption.empty() || CharToLower(caption.front()) != CharToLower(static_cast<char>(character)))
            continue;
        Answer(button->Id());
        break;
    }
    return true;
}

void MessageBoxWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    GraphicWindow::DrawContent(target, area);
    // The places are relative to the frame, so they are moved to where the box lies.
    target.DrawText(Text(), textArea_.Moved(area.left, area.top), font_, testPattern_ ? kBlack : textColor_);
    if (ruler_ > 0) {
        static MFont const rulerFont("Arial", 16, 0, kBold);
        target.DrawText(RulerText(static_cast<int>(ruler_)), kRulerArea.Moved(area.left, area.top), rulerFont,
                        textColor_);
    }
}

}  // namespace tarmavox
