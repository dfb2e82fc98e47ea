/*
 * Shows the driving commands beside their keys, in two lists that act as one table. Initialize
 * builds the columns, and AddBindings then fills them, so it must be called afterwards. Row n of
 * both lists belongs to the same action. OnChildMessage keeps this true on screen by passing
 * scrolling and selection from one list to the other.
 */
#include "game/screens/options/control_display_window.h"

#include <algorithm>

#include "game/screens/fitting_list.h"
#include "game/screens/options/key_names.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"
#include "texts/game/options.h"

namespace tarmavox {

namespace {

enum Id { kActions = 3, kKeys };

constexpr Color kTextColor{218, 133, 10}, kBrightText{255, 218, 111};
constexpr int kPanel = 51;                              // palette entry
constexpr int kLeft = 56, kMiddle = 272, kRight = 456;  // of the two columns

// Leaves out actions without a name and those controlled by axes.
bool IsListed(ActionFacts const& action) {
    return action.nameId && action.rule != ControlRule::kAxes;
}

}  // namespace

ControlDisplayWindow::ControlDisplayWindow(GraphicWindowOwner* owner)
    : OptionWindow("menu4.bmp", kId, owner) {}

void ControlDisplayWindow::Initialize() {
    // The result type auto& matters: plain auto would return a copy of the window instead of the
    // child itself.
    auto const addLabel = [this](Rect const& place, int textId, int height, int style, Color color) -> auto& {
        auto& label = Add<TextWindow>(place, 0, textId);
        label.SetFont(height, 0, style);
        label.SetTextColor(color);
        label.ShrinkToFit();
        return label;
    };
    addLabel({0, 40, Width(), 70}, text::kOverviewTitle, 28, 0, kBrightText).SetAlign(TextAlign::Center);
    addLabel({kLeft, 98, kMiddle, 116}, text::kCommandHeading, 14, kBold, kTextColor);
    addLabel({kMiddle, 98, kRight, 116}, text::kKeysHeading, 14, kBold, kTextColor);
    auto const addColumn = [this](Rect const& place, int id) {
        auto& column = Add<FittingListBoxWindow>(place, id);
        column.SetFont(14);
        column.SetTextColors(kTextColor, kBrightText);
        column.SetBackgroundColor(kPanel);
        column.SetTextIndent(6);
        return &column;
    };
    actions_ = addColumn({kLeft, 116, kMiddle, 326}, kActions);
    // Starts one pixel further right, which leaves a gap between the columns.
    keys_ = addColumn({kMiddle + 1, 116, kRight, 326}, kKeys);
    // One scroll bar is enough, as the other column follows through kScrolled.
    keys_->AddScrollBar();
    AddKeyButton(*this, {351, 361}, kOk, text::kOverviewOk);
    TakeInput();
}

void ControlDisplayWindow::AddBindings(BindingList const& bindings) {
    // Going through the actions rather than the bindings gives each action one row, however many
    // keys it has, in the order of AllActions. Actions without a binding are skipped.
    for (ActionFacts const& action : AllActions()) {
        int const number = static_cast<int>(action.action);
        if (!IsListed(action) || !std::ranges::count(bindings, number, &Binding::action)) continue;
        // Both inserts belong together, because a row added to only one list would shift all pairs
        // after it.
        actions_->InsertRowById(action.nameId);
        keys_->InsertRow(KeysOf(number, bindings));
    }
}

void ControlDisplayWindow::Leave() {
    // The owner is told while the window is still open, and only then does it close.
    Tell(kOptionsConfirmed);
    Close();
}

// The columns move and are selected as one.
bool ControlDisplayWindow::OnChildMessage(GraphicWindow&, int senderId, int message, int value) {
    if (senderId == kOk) {
        Leave();
        return true;
    }
    // The columns may send messages before keys_ is assigned, when there is no partner to pass
    // them to.
    if (!keys_) return false;  // being built
    ListBoxWindow& other = senderId == kActions ? *keys_ : *actions_;
    if (message == kScrolled) other.SetTopRow(value);
    if (message == kActivated) other.Select(value);
    return true;
}

bool ControlDisplayWindow::OnKeyDown(int key, int modifiers) {
    if (key == platform::kKeyEnter || key == platform::kKeyEscape)
        Leave();
    else
        keys_->OnKeyDown(key, modifiers);
    return true;
}

}  // namespace tarmavox
