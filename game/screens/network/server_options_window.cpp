/*
 * Shows a form with five text fields and hands out its contents as NetworkOptions. Initialize
 * builds the rows from kRows and keeps the fields in fields_, which the other methods index by
 * Field. Confirm parses the fields afresh and either shows the first complaint or tells
 * kItemChosen. That message carries no values, so the listener fetches them through Options.
 */
#include "game/screens/network/server_options_window.h"

#include <algorithm>

#include "game/base/language.h"
#include "game/base/parse.h"
#include "game/display/boxes.h"
#include "game/display/window_manager.h"
#include "game/screens/menus/menu_window.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"
#include "texts/game/general.h"
#include "texts/game/network.h"

namespace tarmavox {
namespace {

constexpr int kFieldId = 1, kOkButton = 101, kCancelButton = 102;
constexpr Color kBright{0, 255, 0}, kDim{0, 128, 0};
constexpr int kBlackIndex = 0;
constexpr int kLeft = 100, kValueLeft = 220, kRight = 372, kFirstRowTop = 94, kRowHeight = 19;
constexpr Rect kGlass{86, 64, 386, 216};
constexpr int kBlinkMs = 700;

// A line of the form. Without a firstValue the field starts with the usual host name, which
// depends on the language and so can't stand in a constant table.
struct Row {
    int label;
    char const* firstValue;
    int longest;  // characters
    bool isMoney = false;
    int valueLeft = kValueLeft;
};
// The order must be that of Field, because Initialize stores the field made from row i in
// fields_[i].
constexpr Row kRows[] = {{text::kYourName, nullptr, 8},
                         {text::kPlayerCount, "2", 2},
                         {text::kStartingMoney, "10000", 6, true},
                         {text::kBounty, "100", 6, true},
                         {text::kPackageDensity, "5", 3, false, 260}};

// Row 0 is the city file, so field i lies in row i + 1. Row 3 reaches from 94 + 3 * 19 = 151 to
// 170.
Rect InRow(int row, int left, int right) {
    return {left, kFirstRowTop + row * kRowHeight, right, kFirstRowTop + (row + 1) * kRowHeight};
}

}  // namespace

ServerOptionsWindow::ServerOptionsWindow(std::string_view cityFileName)
    : GraphicWindow("mbox.bmp", {89, 64}, kId, nullptr, StandardColors::transparent),
      cityFileName_(cityFileName) {}

// Returns the label so that a caller can adjust it further, as the heading does with its
// alignment.
TextWindow& ServerOptionsWindow::AddLabel(Rect const& rect, std::string_view text) {
    auto& label = Add<TextWindow>(rect, 0, text);
    label.SetFont(18, 6);
    label.ShrinkToFit();
    label.SetTextColor(kBright);
    return label;
}

void ServerOptionsWindow::Initialize() {
    constexpr int kSignWidth = 12;
    // The black ground is added first, ahead of the labels and fields that lie within it.
    Add<TextWindow>(kGlass, 0, "").SetBackgroundColor(kBlackIndex);
    AddLabel({kLeft, 71, kRight, 90}, LocalText(text::kNetworkOptions)).SetAlign(TextAlign::Center);
    AddLabel(InRow(0, kLeft, kValueLeft), LocalText(text::kCityFile));
    AddLabel(InRow(0, kValueLeft, kRight), cityFileName_);
    for (int i = 0; i < kFieldCount; ++i) {
        Row const& row = kRows[i];
        // Each label stops 12 pixels short of its value, which leaves room for the money sign. For
        // the bounty the sign stands from 208 to 220.
        AddLabel(InRow(i + 1, kLeft, row.valueLeft - kSignWidth), LocalText(row.label));
        if (row.isMoney) AddLabel(InRow(i + 1, row.valueLeft - kSignWidth, row.valueLeft), "$");
        fields_[i] =
            &Add<BoneheadTextEditWindow>(InRow(i + 1, row.valueLeft, kRight), kFieldId,
                                         row.firstValue ? row.firstValue : LocalText(text::kUsualHostName));
        fields_[i]->SetFont(18, 6);
        fields_[i]->SetMaxLength(row.longest + 1);
    }
    AddKeyButton(*this, {177, 255}, kOkButton, text::kOk);
    AddKeyButton(*this, {281, 255}, kCancelButton, text::kCancel);
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
    // Comes after the window has taken the key focus, so that typing starts in the name field.
    // MoveFocus uses the same call to hand the focus on.
    fields_[kName]->Initialize();
}

NetworkOptions ServerOptionsWindow::Options() const {
    auto const number = [this](Field field) { return ParseNumber<int>(fields_[field]->Text()); };
    // The values must follow the member order of NetworkOptions. Four of them are integers in a
    // row, so a swap would compile unnoticed.
    return {fields_[kName]->Text(), number(kPlayers), number(kMoney), number(kBounty), number(kDensity)};
}

void ServerOptionsWindow::Confirm() {
    // After a complaint the form keeps what was typed, and the host can correct it and confirm
    // again.
    if (auto const complaint = Options().Complaint())
        ShowMessageBoxById(kNoticeBox, *complaint, kOk);
    else
        Tell(kItemChosen);
}

void ServerOptionsWindow::MoveFocus(int step) {
    auto const focused = std::ranges::find(fields_, WindowManager().KeyFocusWindow());
    // The focus may lie outside the fields, and then there is no place to step from.
    if (focused == fields_.end()) return;
    WindowManager().RemoveKeyFocusWindow(**focused);
    // Adding the count lets a step of -1 wrap: from the name it is (0 - 1 + 5) % 5 = 4, the
    // density. Steps below -5 would give a negative index.
    fields_[(focused - fields_.begin() + step + kFieldCount) % kFieldCount]->Initialize();
}

bool ServerOptionsWindow::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId == kOkButton) Confirm();
    if (senderId == kCancelButton) Tell(kMenuCancelled);
    return true;
}

bool ServerOptionsWindow::OnKeyDown(int key, int) {
    if (key == platform::kKeyDown) MoveFocus(1);
    if (key == platform::kKeyUp) MoveFocus(-1);
    if (key == platform::kKeyEnter) Confirm();
    if (key == platform::kKeyEscape) Tell(kMenuCancelled);
    return true;
}

// Colour and blinking are derived from the key focus at each drawing, so code that moves the focus
// needn't update them. The fields are used without a test, so Initialize must have run before the
// first drawing.
void ServerOptionsWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    for (BoneheadTextEditWindow* const field : fields_) {
        bool const focused = field == WindowManager().KeyFocusWindow();
        field->SetTextColor(focused ? kBright : kDim);
        field->SetBlinkIntervalMs(focused ? kBlinkMs : 0);
    }
    GraphicWindow::DrawContent(target, area);
}

}  // namespace tarmavox
