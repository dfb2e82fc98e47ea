/*
 * Push buttons, check boxes and radio buttons that draw themselves from a strip of frames. A push
 * button takes the mouse capture when pressed and tells its owner on release. Check boxes and
 * radio buttons change at the press and take no capture. Radio buttons in a group leave the
 * telling to their ButtonGroup, which switches them through Select and speaks once for the whole
 * group.
 */
#include "game/display/widgets/buttons.h"

#include <algorithm>

#include "game/base/language.h"
#include "game/display/window_manager.h"

namespace tarmavox {

namespace {

constexpr int kCaptionTop = 5;
constexpr int kPressedShift = 2;  // right and down
constexpr int kHeightAroundCaption = 12;

std::string_view NameOr(std::string_view name, std::string_view usual) {
    return name.empty() ? usual : name;
}

}  // namespace

ButtonWindow::ButtonWindow(Point at, int id, std::string_view imageName, GraphicWindowOwner* owner)
    : ButtonWindow(at, id, NameOr(imageName, "button.bmp"), owner, 3) {}

ButtonWindow::ButtonWindow(Point at, int id, std::string_view imageName, GraphicWindowOwner* owner,
                           int frameCount)
    : GraphicWindow(imageName, at, id, owner, StandardColors::transparent),
      captionHeight_(std::max(Height() - kHeightAroundCaption, 1)) {
    // Width() is still that of the whole strip here: 240 with 3 frames leaves a button 80 wide.
    SetSize(Width() / frameCount, Height());
}

void ButtonWindow::SetText(std::string_view text) {
    GraphicWindow::SetText(text);
    FitCaption();
}

void ButtonWindow::SetCaptionHeight(int height) {
    captionHeight_ = height;
    FitCaption();
}

void ButtonWindow::FitCaption() {
    // The font is made anew from captionHeight_, so a fit found for an earlier caption does not
    // carry over.
    font_ = MFont(std::string(GetLanguageFontFace()), captionHeight_);
    font_.FitText(Text(), {Width(), Height() - kCaptionTop});
}

bool ButtonWindow::OnMouseDown(Point, MouseButton) {
    WindowManager().SetCapture(*this);
    SetState(kOn);
    return true;
}

bool ButtonWindow::OnMouseMove(Point at) {
    if (WindowManager().HasCapture(*this)) SetState(ContainsPoint(at) ? kOn : kOff);
    return true;
}

bool ButtonWindow::OnMouseUp(Point at, MouseButton) {
    if (!WindowManager().ReleaseCapture(*this)) return true;
    // The state goes off before Tell, so the owner finds the button up already. Letting go outside
    // the button cancels the press.
    SetState(kOff);
    if (ContainsPoint(at)) Tell(kActivated);
    return true;
}

void ButtonWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    image_.Blt(target, {area.left, area.top}, Rect::Sized(Frame() * Width(), 0, Width(), Height()));
    if (Text().empty()) return;
    bool const pressed = enabled_ && state_ == kOn;
    int const shift = pressed ? kPressedShift : 0;
    target.DrawText(Text(),
                    Rect{area.left, area.top + kCaptionTop, area.right, area.bottom}.Moved(shift, shift),
                    font_, pressed ? pressedColor_ : normalColor_, TextAlign::Center);
}

CheckBoxWindow::CheckBoxWindow(Point at, int id, std::string_view imageName, GraphicWindowOwner* owner)
    : ButtonWindow(at, id, NameOr(imageName, "check.bmp"), owner, 4) {}

void CheckBoxWindow::SetState(ButtonState state) {
    // telling_ shuts out a listener that sets the state again from within TellState. Setting the
    // state it already has tells nobody.
    if (telling_ || state == GetState()) return;
    ButtonWindow::SetState(state);
    telling_ = true;
    TellState();
    telling_ = false;
}

bool CheckBoxWindow::OnMouseDown(Point, MouseButton) {
    SetState(GetState() == kOn ? kOff : kOn);
    return true;
}

RadioButtonWindow::RadioButtonWindow(ButtonGroup* group, Point at, int id, std::string_view imageName,
                                     GraphicWindowOwner* owner)
    : CheckBoxWindow(at, id, NameOr(imageName, "radio.bmp"), owner), group_(group) {
    if (group_) group_->buttons_.push_back(this);
}

RadioButtonWindow::~RadioButtonWindow() {
    // Button and group may go in either order: the button takes itself off the list here, and the
    // group's destructor clears group_ in the buttons that remain.
    if (group_) std::erase(group_->buttons_, this);
}

bool RadioButtonWindow::OnMouseDown(Point, MouseButton) {
    if (GetState() == kOn) return true;
    if (group_)
        group_->Select(Id());
    else
        SetState(kOn);
    return true;
}

void RadioButtonWindow::TellState() {
    // In a group Select does the telling. A button on its own reports being switched on, but not
    // off.
    if (!group_ && GetState() == kOn) Tell(kActivated, kOn);
}

ButtonGroup::ButtonGroup(int id, GraphicWindowOwner* owner) : GraphicWindow(Rect{}, id, owner) {
    Hide();
}

ButtonGroup::~ButtonGroup() {
    for (RadioButtonWindow* button : buttons_) button->group_ = nullptr;
}

void ButtonGroup::Select(int buttonId) {
    // A listener that calls Select again while the buttons change or during Tell is ignored. The
    // owner is told even when the choice stays the same.
    if (selecting_) return;
    selecting_ = true;
    for (RadioButtonWindow* button : buttons_) button->SetState(button->Id() == buttonId ? kOn : kOff);
    Tell(kActivated, buttonId);
    selecting_ = false;
}

void ButtonGroup::SelectIndex(int index) {
    bool const exists = index >= 0 && index < static_cast<int>(buttons_.size());
    // An index out of range becomes id -1: buttons with other ids go off, and the owner is told
    // -1.
    Select(exists ? buttons_[index]->Id() : -1);
}

int ButtonGroup::GetSelectedIndex() const {
    // The index is the button's place in buttons_, which is the order of construction.
    auto const selected = std::ranges::find(buttons_, kOn, &RadioButtonWindow::GetState);
    return selected == buttons_.end() ? -1 : static_cast<int>(selected - buttons_.begin());
}

}  // namespace tarmavox
