/*
 * Lets the player bind keys and joystick controls to actions. The device and the action selected
 * in the two lists decide what the picture shows and what a press or click means: the picture
 * reports a key or control number, Toggle passes it to bindings_ with the selection, and
 * ShowBindings draws the result. SetBindings replaces the working state in bindings_ and needs the
 * lists and pictures that Initialize creates.
 */
#include "game/screens/options/user_input_window.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "game/base/language.h"
#include "game/display/window_manager.h"
#include "game/screens/fitting_list.h"
#include "game/screens/options/control_display_window.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"
#include "texts/game/general.h"
#include "texts/game/options.h"

namespace tarmavox {

namespace {

enum Id { kDefaults = 3, kInstructions, kKeyboard, kJoystick, kDevices, kActions, kListAll };

constexpr Color kTextColor{218, 133, 10}, kBrightText{255, 218, 111};
constexpr std::uint8_t kPanel = 51, kReservedKey = 57, kKeyOfAction = 92,
                       kKeyOfOther = 107;  // palette entries

// Device 0 is the keyboard, the others are joysticks. FillCommandList makes its rows in this order
// and ChosenAction uses a row as an index into it, so both must get the same list for a device.
std::vector<ActionFacts> ActionsOf(int device) {
    std::vector<ActionFacts> actions;
    std::ranges::copy_if(AllActions(), std::back_inserter(actions),
                         device == 0 ? &ActionFacts::IsForKeys : &ActionFacts::IsForJoysticks);
    return actions;
}

}  // namespace

UserInputWindow::UserInputWindow() : OptionWindow("input.bmp", kId) {}

void UserInputWindow::Initialize() {
    keyboard_ = &Add<KeyboardWindow>(Point{40, 26}, kKeyboard);
    keyboard_->Initialize();
    joystick_ = &Add<JoystickWindow>(Point{210, 10}, kJoystick);
    auto const addList = [this](Rect const& place, int id) {
        auto& list = Add<FittingListBoxWindow>(place, id);
        list.SetFont(16);
        list.SetTextColors(kTextColor, kBrightText);
        list.SetBackgroundColor(kPanel);
        list.AddScrollBar();
        return &list;
    };
    devices_ = addList({31, 230, 294, 316}, kDevices);
    actions_ = addList({301, 230, 560, 325}, kActions);
    instructions_ = &Add<TextWindow>(Rect{31, 322, 294, 406}, kInstructions, text::kKeyInstructions);
    instructions_->SetTextColor(kBrightText);
    instructions_->SetBackgroundColor(kPanel);
    AddKeyButton(*this, {342, 374}, kOk, text::kOk);
    AddKeyButton(*this, {454, 374}, kCancel, text::kCancel);
    AddKeyButton(*this, {342, 340}, kListAll, text::kListAll);
    AddKeyButton(*this, {454, 340}, kDefaults, text::kDefaults);

    // Row numbers serve as the device numbers of bindings: the keyboard must be row 0, and
    // joystick i gets row i + 1.
    devices_->InsertRowById(text::kKeyboardName);
    for (int i = 0; i < GameJoysticks().Count(); ++i)
        devices_->InsertRow(GameJoysticks().GetJoystickOEMName(i));
    TakeInput();
}

void UserInputWindow::SetBindings(BindingList const& all) {
    bindings_ = BindingEditor(all);
    ShowBindings();
}

int UserInputWindow::ChosenDevice() const {
    return std::max(devices_->GetSelected(), 0);
}

int UserInputWindow::ChosenAction() const {
    // A row is not an action's number, so it is looked up in the list for the chosen device. A
    // negative row counts as the first.
    return static_cast<int>(ActionsOf(ChosenDevice())[std::max(actions_->GetSelected(), 0)].action);
}

void UserInputWindow::FillCommandList() {
    int const device = ChosenDevice();
    instructions_->SetTextId(device == 0 ? text::kKeyInstructions : text::kJoystickInstructions);
    // Sets the full height again, since ShrinkToFit may have reduced it for the previous text.
    instructions_->SetFont(16);
    instructions_->ShrinkToFit();
    actions_->Clear();
    for (ActionFacts const& action : ActionsOf(device)) actions_->InsertRowById(action.nameId);
}

void UserInputWindow::ShowBindings() {
    int const device = ChosenDevice(), action = ChosenAction();
    if (device == 0)
        ShowKeys(action);
    else if (device <= kBoundJoysticks)
        ShowControls(device, action);
}

void UserInputWindow::ShowKeys(int action) {
    KeyboardWindow::KeyColors colors;
    // Reserved keys are coloured first, and the test for kNoFill below keeps a binding from
    // painting over them. It also lets the first binding of a key decide its colour.
    for (int key = 0; key < platform::kKeyCount; ++key)
        colors[key] = IsReservedKey(key) ? kReservedKey : kNoFill;
    for (Binding const& binding : bindings_.Own())
        if (binding.device == 0 && colors[binding.control] == kNoFill)
            colors[binding.control] = binding.action == action ? kKeyOfAction : kKeyOfOther;
    keyboard_->SetKeyColors(colors);
    keyboard_->Show();
    joystick_->Hide();
}

void UserInputWindow::ShowControls(int device, int action) {
    using enum JoystickWindow::Bound;
    JoystickWindow::Controls bound{};
    for (Binding const& binding : bindings_.Own()) {
        if (binding.device != device) continue;
        auto& state = bound[binding.control];
        // The larger state wins, which relies on the order of Bound: a control bound to the chosen
        // action and to another one ends at kToChosenAction, whichever binding comes first.
        state = std::max(state, binding.action == action ? kToChosenAction : kToOther);
    }
    // Bindings count joysticks from 1, GameJoysticks from 0: device 2 is joystick 1.
    joystick_->SelectJoystick(device - 1, bound);
    joystick_->Show();
    keyboard_->Hide();
}

void UserInputWindow::Toggle(int control) {
    bindings_.Toggle(ChosenDevice(), control, ChosenAction());
    ShowBindings();
}

void UserInputWindow::ShowSummary() {
    GraphicWindow& root = *WindowManager().ScreenRoot();
    // The summary is added to the root, not to this window, which is hidden below. Passing this as
    // its owner makes its message arrive in OnChildMessage, which shows this window again.
    auto& summary = root.Add<ControlDisplayWindow>(this);
    summary.Initialize();
    summary.CenterIn(root.GetRect());
    summary.AddBindings(bindings_.Own());
    summary.AddBindings(bindings_.Fixed());
    Hide();
}

bool UserInputWindow::OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) {
    switch (senderId) {
        case kDefaults:
            bindings_.RestoreDefaults();
            ShowBindings();
            return true;
        case kKeyboard:
        case kJoystick:
            // The value is a key code from the keyboard or a control number from the joystick; the
            // chosen device tells which.
            Toggle(value);
            return true;
        case kDevices:
            if (message == kActivated) FillCommandList();
            return true;
        case kActions:
            if (message == kActivated) ShowBindings();
            return true;
        case kListAll:
            ShowSummary();
            return true;
        case ControlDisplayWindow::kId:
            Show();
            return true;
        default:
            return OptionWindow::OnChildMessage(sender, senderId, message, value);
    }
}

// Enter is a key like others here.
bool UserInputWindow::OnKeyDown(int key, int) {
    // The base would take Enter as confirmation; here that is left to the kOk button, so that
    // Enter can be bound.
    if (key == platform::kKeyEscape) Tell(kOptionsCancelled);
    return true;
}

}  // namespace tarmavox
