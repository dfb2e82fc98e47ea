// The game's own message box: a text, an animation and up to two buttons in a frame.
#pragma once

#include <string_view>

#include "game/display/widgets/buttons.h"

namespace tarmavox {

// A style is a set of these; each is also the button's answer and window id.
enum MessageBoxButtons : int {
    kOk = 0x1,
    kYes = 0x2,
    kRetry = 0x4,  // affirmative: also Enter
    kCancel = 0x10000,
    kNo = 0x20000,
    kAbort = 0x40000,  // negative: also Escape
    kYesNoEnterIsNo = 0x80000,
};

// Bitmaps. An empty button name means the usual button, an empty animation none.
struct MessageBoxLook {
    std::string_view frame = "MBox.bmp", button = {}, animation = {};
};

// Its parent must be the screen's root. Without RunModal it tells its owner the answer as the message.
class MessageBoxWindow : public GraphicWindow {
public:
    MessageBoxWindow(Point at, int style, std::string_view text, int id, GraphicWindowOwner* owner = nullptr,
                     MessageBoxLook const& look = {}, bool closeOnAnswer = true);

    void SetTextColor(Color color) { textColor_ = color; }
    void SetText(std::string_view text) override;
    // To be set before the box opens.
    void SetButtonTextColors(Color normal, Color pressed) { normalColor_ = normal, pressedColor_ = pressed; }
    // A ruler that has grown to this number stands in the box: the progress of a file's way. 0 for none.
    void SetRuler(double value) { ruler_ = value; }

    // Opens the box: it takes the mouse and the keys until it is closed.
    void Initialize() override;
    // Runs the game until the box is answered. When the program ends first, the answer is the negative one.
    int RunModal();

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnChar(std::uint8_t character) override;
    bool OnKeyDown(int key, int modifiers) override;
    bool DecidesForGood() const override { return style_ & kYes; }

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;
    // Keeps the text above this row.
    void EndTextAt(int bottom);

private:
    void AddButtons();
    void Answer(int buttons);
    int AffirmativeAnswer() const;
    int NegativeAnswer() const;

    int style_;
    bool enterIsNegative_;
    bool testPattern_;
    bool closeOnAnswer_;
    std::string buttonImage_, animationImage_;
    Rect textArea_;
    MFont font_;
    Color textColor_ = kBlack, normalColor_ = kBlack, pressedColor_ = kBlack;
    double ruler_ = 0;
    std::vector<ButtonWindow*> buttons_;
    bool modalRunning_ = false;
    int modalAnswer_ = 0;
};

}  // namespace tarmavox
