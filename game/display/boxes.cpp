/*
 * Builds message boxes as children of the screen's root window and ties them to the game's pause.
 * Boxes that return at once leave the game paused, while those that wait pause it, run the box and
 * resume it themselves. Notices don't pause; they are found again by their id among the root's
 * children, so no pointer to them is kept. Without a root window no box is made.
 */
#include "game/display/boxes.h"

#include "game/base/debug.h"
#include "game/base/language.h"
#include "game/display/widgets/text_edit.h"
#include "game/display/window_manager.h"
#include "game/events/game_modes.h"
#include "game/events/pause.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr Point kNoticePlace{31, 27};
constexpr Color kBoxText{211, 19, 19}, kNoticeText{77, 82, 107};

Point CenterOf(GraphicWindow const& window) {
    return {window.Width() / 2, window.Height() / 2};
}

// Asks for the main menu alone; the other menus get the look of the game.
MessageBoxLook LookOfMode() {
    bool const inMenu = CurrentMode() == GameMode::MainMenu;
    return inMenu ? MessageBoxLook{"MBox6.bmp", "button6.bmp"} : MessageBoxLook{"MBox.bmp", "button.bmp"};
}

// The cast relies on the id: a child of the root with kOpenNotice must be a MessageBoxWindow.
MessageBoxWindow* OpenNotice() {
    GraphicWindow* const root = WindowManager().ScreenRoot();
    return root ? static_cast<MessageBoxWindow*>(root->FindChild(kOpenNotice)) : nullptr;
}

// In the menus a name is asked for, which must fit into the lists.
bool AsksForName(GameMode mode) {
    return mode == GameMode::MainMenu || mode == GameMode::NetworkMenu || mode == GameMode::ConnectionMenu ||
           mode == GameMode::Garage;
}

}  // namespace

MessageBoxWindow* ShowMessageBox(int boxId, std::string_view text, int buttons) {
    GraphicWindow* const root = WindowManager().ScreenRoot();
    if (!root) return nullptr;
    // A string_view needs no closing zero, so its length is passed along.
    DebugPrintf("Box: %.*s", static_cast<int>(text.size()), text.data());
    auto& box = root->Add<MessageBoxWindow>(Point{}, buttons, text, boxId, nullptr, LookOfMode());
    box.SetTextColor(kBoxText);
    box.SetButtonTextColors({173, 173, 173}, {222, 222, 222});
    box.Initialize();
    Point center = CenterOf(*root);
    // On a screen of 640 by 480 this box is centred at 260, 180 instead of 320, 240.
    if (boxId == kEpisodeEndBox) center = {center.x - 60, center.y - 60};
    box.CenterAt(center);
    // Comes after the last early return, so a null result means that nothing was paused.
    Pause();
    return &box;
}

MessageBoxWindow* ShowMessageBoxById(int boxId, int textId, int buttons) {
    return ShowMessageBox(boxId, LocalText(textId), buttons);
}

int RunMessageBox(int boxId, std::string_view text, int buttons) {
    MessageBoxWindow* const box = ShowMessageBox(boxId, text, buttons);
    // Nothing has been paused here, so Resume must not be called.
    if (!box) return 0;
    int const answer = box->RunModal();
    Resume();
    return answer;
}

int RunMessageBoxById(int boxId, int textId, int buttons) {
    return RunMessageBox(boxId, LocalText(textId), buttons);
}

int ShowMessageWindow(std::string_view title, std::string& text, int mostCharacters) {
    GraphicWindow* const root = WindowManager().ScreenRoot();
    if (!root) return 0;
    DebugPrintf("Prompt: %.*s", static_cast<int>(title.size()), title.data());
    GameMode const mode = CurrentMode();
    constexpr int kName = 7, kSentence = 29;
    // Must come before the field is described, since picture and length follow from the number: 7
    // gives "NetText.bmp" and a maxLength of 8, 29 gives "MBoxCht.bmp" and 30.
    if (mostCharacters == 0) mostCharacters = AsksForName(mode) ? kName : kSentence;
    MessageBoxWindowEdit::EditLook const field{
        .background = mostCharacters > kName ? "MBoxCht.bmp" : "NetText.bmp",
        .top = mode == GameMode::Garage ? 155 : 100,
        .maxLength = mostCharacters + 1};
    // The garage offers no way to cancel.
    int const buttons = mode == GameMode::Garage ? kOk : kOk | kCancel;
    GraphicWindowManager::HoldDeletions const hold;  // its text is read after it has closed
    auto& box = root->Add<MessageBoxWindowEdit>(Point{}, buttons, title, text, kMessageWindow, nullptr, field,
                                                MessageBoxLook{"MBox.bmp", "button6.bmp"});
    box.SetTextColor(kBoxText);
    box.SetButtonTextColors({218, 133, 10}, {255, 218, 211});
    box.Initialize();
    box.CenterAt(CenterOf(*root));
    Pause();
    int const answer = box.RunModal();
    // The caller's text is replaced whatever the answer, so callers must look at the answer before
    // they use it. Only without a screen does it stay as it was.
    text = box.GetEditText();
    Resume();
    return answer;
}

void ShowNoticeById(int textId) {
    // The old notice goes first, since both would have the same id and OpenNotice looks for just
    // one.
    CloseNotice();
    GraphicWindow* const root = WindowManager().ScreenRoot();
    if (!root) return;
    MessageBoxLook const look{textId == text::kPleaseStandBy ? "testPat.bmp" : "MBox.bmp"};
    auto& notice =
        root->Add<MessageBoxWindow>(kNoticePlace, 0, LocalText(textId), kOpenNotice, nullptr, look);
    notice.SetTextColor(kNoticeText);
    notice.Initialize();
}

void CloseNotice() {
    if (MessageBoxWindow* const notice = OpenNotice()) notice->Close();
}

void SetNoticeProgress(double percent) {
    if (MessageBoxWindow* const notice = OpenNotice()) notice->SetRuler(percent);
}

}  // namespace tarmavox
