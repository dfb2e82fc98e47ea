// Which keys and joystick controls do what while one drives.
#pragma once

#include "game/screens/options/binding_editor.h"
#include "game/screens/options/joystick_window.h"
#include "game/screens/options/keyboard_window.h"
#include "game/screens/options/option_window.h"

namespace tarmavox {

// Only pointers to it are kept here, so this declaration is enough; code that calls the lists
// needs the full type.
class ListBoxWindow;

class UserInputWindow : public OptionWindow {
public:
    static constexpr int kId = 2004;

    UserInputWindow();
    void Initialize() override;

    // All keys of the driving screen.
    void SetBindings(BindingList const& all);
    // Refers to the editor inside this window, so it ends with the window; whoever needs the
    // bindings longer has to copy them.
    BindingEditor const& Bindings() const { return bindings_; }

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

private:
    void FillCommandList();
    void ShowBindings();
    void ShowKeys(int action);
    void ShowControls(int device, int action);
    void ShowSummary();
    void Toggle(int control);
    // 0: the keyboard.
    int ChosenDevice() const;
    int ChosenAction() const;

    BindingEditor bindings_;
    // These plain pointers delete nothing when the window goes. They are null until they are set,
    // so nothing may go through them earlier.
    KeyboardWindow* keyboard_ = nullptr;
    JoystickWindow* joystick_ = nullptr;
    ListBoxWindow *devices_ = nullptr, *actions_ = nullptr;
    TextWindow* instructions_ = nullptr;
};

}  // namespace tarmavox
