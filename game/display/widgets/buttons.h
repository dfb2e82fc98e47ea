// Push buttons, check boxes and radio buttons. Their looks lie side by side in one bitmap.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/display/widgets/click_sound.h"
#include "game/display/window.h"

namespace tarmavox {

// Normal, clear or not selected; pressed, marked or selected. Widgets tell these numbers.
enum ButtonState : int { kOff = 1, kOn = 2 };

// A push button. It tells kActivated when it is released over itself. Its text is its caption.
class ButtonWindow : public GraphicWindow {
public:
    // An empty image name means the usual look. The image gives the size.
    ButtonWindow(Point at, int id, std::string_view imageName = {}, GraphicWindowOwner* owner = nullptr);

    virtual void SetState(ButtonState state) { state_ = state; }
    ButtonState GetState() const { return state_; }
    // A disabled button looks so, takes no mouse and keeps its state.
    void Enable() { enabled_ = true; }
    void Disable() { enabled_ = false; }
    bool IsEnabled() const { return enabled_; }

    void SetTextColors(Color normal, Color pressed) { normalColor_ = normal, pressedColor_ = pressed; }
    void SetText(std::string_view text) override;
    void SetCaptionHeight(int height);

    bool AcceptsMouse() const override { return enabled_; }
    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point at, MouseButton button) override;
    bool OnMouseMove(Point at) override;

protected:
    ButtonWindow(Point at, int id, std::string_view imageName, GraphicWindowOwner* owner, int frameCount);
    void DrawContent(CBackBuffer& target, Rect const& area) override;
    // Which picture of the bitmap shows the button as it is.
    virtual int Frame() const { return enabled_ ? state_ : 0; }

private:
    void FitCaption();

    int captionHeight_;
    MFont font_;
    Color normalColor_ = kBlack, pressedColor_ = kBlack;
    ButtonState state_ = kOff;
    bool enabled_ = true;
};

// Changes at each press and tells kActivated with its new state.
class CheckBoxWindow : public ButtonWindow {
public:
    CheckBoxWindow(Point at, int id, std::string_view imageName = {}, GraphicWindowOwner* owner = nullptr);

    // Ignored while the owner is being told of a change.
    void SetState(ButtonState state) override;

    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseUp(Point, MouseButton) override { return true; }
    bool OnMouseMove(Point) override { return true; }

protected:
    int Frame() const override { return IsEnabled() ? GetState() + 1 : GetState() - 1; }
    virtual void TellState() { Tell(kActivated, GetState()); }

private:
    bool telling_ = false;
};

class ButtonGroup;

// Stays on when it is pressed again. The others of its group go off with it, and the group tells.
class RadioButtonWindow : public CheckBoxWindow {
public:
    RadioButtonWindow(ButtonGroup* group, Point at, int id, std::string_view imageName = {},
                      GraphicWindowOwner* owner = nullptr);
    ~RadioButtonWindow() override;

    bool OnMouseDown(Point at, MouseButton button) override;

protected:
    void TellState() override;

private:
    friend class ButtonGroup;
    ButtonGroup* group_;
};

// Radio buttons of which at most one is on. Tells kActivated with the id of the one that was selected. It is
// a window only to be a sender; the buttons lie wherever the screen put them.
class ButtonGroup : public GraphicWindow {
public:
    explicit ButtonGroup(int id, GraphicWindowOwner* owner = nullptr);
    ~ButtonGroup() override;

    // An id or index that no button has turns all off.
    void Select(int buttonId);
    void SelectIndex(int index);
    // In the order in which the buttons were made; -1 when all are off.
    int GetSelectedIndex() const;

private:
    friend class RadioButtonWindow;
    std::vector<RadioButtonWindow*> buttons_;
    bool selecting_ = false;
};

using SoundButtonWindow = Clicking<ButtonWindow>;
using SoundCheckBoxWindow = Clicking<CheckBoxWindow>;
using SoundRadioButtonWindow = Clicking<RadioButtonWindow>;

}  // namespace tarmavox
