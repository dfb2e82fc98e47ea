// A line of text that the player types.
#pragma once

#include <cstdint>
#include <string_view>

#include "game/display/widgets/message_box.h"
#include "game/display/widgets/text_window.h"

namespace tarmavox {

// The text that it opens with is a proposal: the first letter replaces it. Enter, Escape, Up and Down go to
// the parent. Asterisks and question marks can't be typed.
class BoneheadTextEditWindow : public TextWindow {
public:
    BoneheadTextEditWindow(Rect const& rect, int id, std::string_view text = {},
                           GraphicWindowOwner* owner = nullptr, std::string_view backgroundImage = {});

    // Takes the keys.
    void Initialize() override;

    // The caret behind the text counts: a field of length 8 takes seven characters.
    void SetMaxLength(int length) { maxLength_ = length; }
    // 0: no caret.
    void SetBlinkIntervalMs(int intervalMs) { blinkIntervalMs_ = static_cast<std::uint32_t>(intervalMs); }

    bool OnChar(std::uint8_t character) override;
    bool OnKeyDown(int key, int modifiers) override;
    bool OnMouseDown(Point at, MouseButton button) override;
    bool TakesText() const override { return true; }

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    int maxLength_ = 256;
    std::uint32_t blinkIntervalMs_ = 700, blinkStart_ = 0;
    bool seen_ = false, isProposal_ = true;
};

// A message box that asks for a text.
class MessageBoxWindowEdit : public MessageBoxWindow {
public:
    struct EditLook {
        std::string_view background = {};
        int top = 100;
        int maxLength = 30;
    };
    MessageBoxWindowEdit(Point at, int style, std::string_view text, std::string_view editText, int id,
                         GraphicWindowOwner* owner, EditLook const& editLook, MessageBoxLook const& look = {},
                         bool closeOnAnswer = true);

    void Initialize() override;
    std::string const& GetEditText() const { return edit_.Text(); }

private:
    BoneheadTextEditWindow& edit_;
};

}  // namespace tarmavox
