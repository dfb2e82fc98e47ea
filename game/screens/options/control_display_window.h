// The list of all actions that have keys.
#pragma once

#include "game/input/input_map.h"
#include "game/screens/options/option_window.h"

namespace tarmavox {

class ListBoxWindow;

// Tells kOptionsConfirmed and closes itself.
class ControlDisplayWindow : public OptionWindow {
public:
    static constexpr int kId = 10001;

    explicit ControlDisplayWindow(GraphicWindowOwner* owner = nullptr);
    void Initialize() override;

    // Adds a row for each action of the list.
    void AddBindings(BindingList const& bindings);

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

private:
    void Leave();

    ListBoxWindow *actions_ = nullptr, *keys_ = nullptr;
};

}  // namespace tarmavox
