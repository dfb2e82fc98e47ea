#include "game/display/widgets/text_edit.h"

#include <utility>

#include "game/base/debug.h"
#include "game/display/window_manager.h"
#include "platform/clock.h"
#include "platform/keys.h"

namespace tarmavox {

namespace {

constexpr int kPictureEdge = 3;  // of the glass that a field's picture shows

}  // namespace

BoneheadTextEditWindow::BoneheadTextEditWindow(Rect const& rect, int id, std::string_view text,
                                               GraphicWindowOwner* owner, std::string_view backgroundImage)
    : TextWindow(rect, id, text, owner) {
    SetTextColor(kWhite);
    if (!backgroundImage.empty()) image_ = LoadGameBitmap(backgroundImage);
}

void BoneheadTextEditWindow::Initialize() {
    blinkStart_ = platform::Milliseconds();
    WindowManager().PushKeyFocusWindow(*this);
}

// What it refuses is used up, too: a letter too many must not press the button of a box around it.
bool BoneheadTextEditWindow::OnChar(std::uint8_t character) {
    if (!seen_) {  // the key that opened the field is not meant for it
        DebugPrintf("Caught keypress in boneheadTextEditWindow");
        return true;
    }
    if (character < ' ' || character == '*' || character == '?') return true;
    if (std::exchange(isProposal_, false)) SetText("");
    if (static_cast<int>(Text().size()) + 1 < maxLength_) SetText(Text() + static_cast<char>(character));
    return true;
}

bool BoneheadTextEditWindow::OnKeyDown(int key, int modifiers) {
    switch (key) {
        case platform::kKeyBackspace:
        case platform::kKeyDelete:
            isProposal_ = false;
            if (!Text().empty()) SetText(Text().substr(0, Text().size() - 1));
            break;
        case platform::kKeyEnter:
        case platform::kKeyEscape:
        case platform::kKeyUp:
        case platform::kKeyDown:
            if (Parent()) Parent()->OnKeyDown(key, modifiers);
            break;
        default:
            break;
    }
    return true;
}

bool BoneheadTextEditWindow::OnMouseDown(Point, MouseButton) {
    WindowManager().PushKeyFocusWindow(*this);
    return true;
}

void BoneheadTextEditWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    if (!seen_) DebugPrintf("A field takes text");
    seen_ = true;
    if (BackgroundColor() != kNoFill) target.FillRect(area, static_cast<std::uint8_t>(BackgroundColor()));
    image_.Blt(target, {area.left, area.top}, Rect::Sized(0, 0, Width(), Height()));
    Rect line = area;
    if (image_.HasPicture()) line.left += kPictureEdge, line.top += kPictureEdge;
    std::uint32_t const elapsed = platform::Milliseconds() - blinkStart_;
    bool const caret = blinkIntervalMs_ != 0 && elapsed / blinkIntervalMs_ % 2 == 1;
    // Of a text that is too long, the end is shown: that is where the player types.
    std::string shown = Text() + '_';
    while (shown.size() > 1 && Font().MeasureText(shown).value_or(TextSize{}).width > line.Width())
        shown.erase(0, 1);
    if (!caret) shown.pop_back();
    DrawBorder(target, area);
    target.DrawText(shown, line, Font(), TextColor(), Align());
}

MessageBoxWindowEdit::MessageBoxWindowEdit(Point at, int style, std::string_view text,
                                           std::string_view editText, int id, GraphicWindowOwner* owner,
                                           EditLook const& editLook, MessageBoxLook const& look,
                                           bool closeOnAnswer)
    : MessageBoxWindow(at, style, text, id, owner, look, closeOnAnswer),
      edit_(Add<BoneheadTextEditWindow>(Rect{100, editLook.top, 370, 200}, 0, editText, nullptr,
                                        editLook.background)) {
    EndTextAt(editLook.top);
    edit_.SetFont(18);
    edit_.SetMaxLength(editLook.maxLength);
}

// The field takes the keys after the box: letters are typed and answer nothing.
void MessageBoxWindowEdit::Initialize() {
    MessageBoxWindow::Initialize();
    edit_.Initialize();
}

}  // namespace tarmavox
