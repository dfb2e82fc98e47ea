/*
 * Asks for files inside the game's own windows. For opening, FileWindow lists the files of the
 * current filter and RunModal pumps messages until a button, key or double click sets answer_. For
 * saving, a name is typed, checked and completed with the filter's ending. Both ways give no path
 * when the player cancels.
 */
#include "game/screens/file_window.h"

#include "game/base/language.h"
#include "game/display/boxes.h"
#include "game/display/modal_loop.h"
#include "game/display/widgets/text_window.h"
#include "game/display/window_manager.h"
#include "game/screens/screen_buttons.h"
#include "platform/clock.h"
#include "platform/keys.h"
#include "platform/text.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr Point kPlace{110, 68};
constexpr Rect kTitle{20, 14, 400, 38}, kList{20, 46, 400, 256}, kFilter{24, 261, 396, 281};
constexpr Point kOpenPlace{120, 298}, kCancelPlace{220, 298};
enum Id { kListId = 1, kOpenId, kCancelId };
constexpr std::uint32_t kDoubleClickMs = 500;

constexpr Color kTextColor{55, 190, 41}, kSelectedText{183, 231, 163};

}  // namespace

FileWindow::FileWindow(FileQuestion question)
    : GraphicWindow("files.bmp", kPlace, 0, nullptr, StandardColors::transparent),
      question_(std::move(question)) {
    // Initialize reads the title back through Text.
    SetText(question_.title);
}

void FileWindow::Initialize() {
    auto& title = Add<TextWindow>(kTitle, 0, Text());
    title.SetFont(22, 0, kBold);
    title.ShrinkToFit();
    list_ = &Add<SoundListBoxWindow>(kList, kListId);
    list_->SetFont(18);
    list_->SetTextColors(kTextColor, kSelectedText);
    list_->SetBackgroundColor(StandardColors::black);
    list_->SetSelectionColor(StandardColors::darkGreen);
    // Fills the list for the first time, so list_ has to be set by now.
    TurnFilter(0);
    list_->AddScrollBar();
    AddKeyButton(*this, kOpenPlace, kOpenId, text::kOk);
    AddKeyButton(*this, kCancelPlace, kCancelId, text::kCancel);
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
}

void FileWindow::TurnFilter(int by) {
    int const count = static_cast<int>(question_.filters.size());
    // Adding count keeps the remainder from going negative: with three filters, going back from 0
    // gives (0 - 1 + 3) % 3 = 2. At least one filter is needed, which AskForFileToOpen makes sure
    // of.
    filter_ = (filter_ + by + count) % count;
    // Rows are inserted in the order of files_, because RunModal uses the chosen row as an index
    // into it.
    files_ = ListFiles(question_.kind, question_.folder + question_.filters[filter_].pattern);
    list_->Clear();
    for (FoundFile const& file : files_) list_->InsertRow(platform::FromUtf8(file.name));
    // A click in the old list must not pair up with one in the new list.
    lastRow_ = kNoRow;
}

// Only a click tells of the same row again.
void FileWindow::RowChosen(int row) {
    std::uint32_t const now = platform::Milliseconds();
    // Choosing a row at 1000 ms and again at 1400 ms opens it. With the second choice at 1600 ms
    // nothing opens, but that choice can begin a new pair.
    if (row != kNoRow && row == lastRow_ && now - lastRowMs_ <= kDoubleClickMs) answer_ = Answer::kOpen;
    lastRow_ = row;
    lastRowMs_ = now;
}

void FileWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    GraphicWindow::DrawContent(target, area);
    // kFilter is relative to the window, while drawing needs its place on the target.
    Rect const line = kFilter.Moved(area.left, area.top);
    target.FillRect({line.left, line.top - 3, line.right, line.top - 2}, StandardColors::darkGreen);
    target.DrawText(question_.filters[filter_].description, line, font_, kTextColor, TextAlign::Center);
    if (question_.filters.size() == 1) return;
    target.DrawText("<", line, font_, kSelectedText, TextAlign::Left);
    target.DrawText(">", line, font_, kSelectedText, TextAlign::Right);
}

bool FileWindow::OnMouseDown(Point at, MouseButton) {
    // A click on the left half of the line goes one filter back, on the right half one further.
    if (kFilter.Contains(at)) TurnFilter(at.x < Width() / 2 ? -1 : 1);
    return true;
}

std::optional<platform::Path> FileWindow::RunModal() {
    GraphicWindowManager::HoldDeletions const hold;
    // The loop also ends when the pump gives false. The answer is then still kNone and no path is
    // returned.
    while (answer_ == Answer::kNone && PumpMessageOnce()) {
    }
    // The selection is read before Close. answer_ and files_ are still used after it, while the
    // hold is in force.
    int const row = list_->GetSelected();
    Close();
    if (answer_ != Answer::kOpen || row == kNoRow) return std::nullopt;
    return files_[row].path;
}

bool FileWindow::OnChildMessage(GraphicWindow&, int senderId, int message, int value) {
    if (senderId == kListId && message == kActivated) RowChosen(value);
    if (senderId == kOpenId) answer_ = Answer::kOpen;
    if (senderId == kCancelId) answer_ = Answer::kCancel;
    return true;
}

bool FileWindow::OnKeyDown(int key, int modifiers) {
    if (key == platform::kKeyEnter) answer_ = Answer::kOpen;
    if (key == platform::kKeyEscape) answer_ = Answer::kCancel;
    if (key == platform::kKeyLeft) TurnFilter(-1);
    if (key == platform::kKeyRight || key == platform::kKeyTab) TurnFilter(1);
    // The list gets each key too, so it can move its selection although this window has the key
    // focus.
    list_->OnKeyDown(key, modifiers);
    return true;
}

std::optional<platform::Path> GameFileDialog::AskForFileToOpen(FileQuestion const& question) {
    GraphicWindow* const root = WindowManager().ScreenRoot();
    if (!root || question.filters.empty()) return std::nullopt;
    // This hold spans the whole life of the reference to the window, beyond the one inside
    // RunModal.
    GraphicWindowManager::HoldDeletions const hold;
    auto& window = root->Add<FileWindow>(question);
    window.Initialize();
    return window.RunModal();
}

std::optional<platform::Path> GameFileDialog::AskForFileToSave(FileQuestion const& question) {
    std::string name = question.name;
    if (ShowMessageWindow(question.title, name) != kOk || !platform::IsPlainFileName(name))
        return std::nullopt;
    // Dropping the star turns "*.car" into ".car". The name "taxi" then becomes "taxi.car", while
    // "taxi.car" stays as it is. The comparison minds case, so "taxi.CAR" gets a second ending.
    std::string const ending = question.filters.empty() ? "" : question.filters.front().pattern.substr(1);
    if (!name.ends_with(ending)) name += ending;
    platform::Path const path = GetSavePath(question.kind, question.folder + platform::ToUtf8(name));
    std::error_code error;
    bool const replaces = std::filesystem::exists(path, error);
    if (replaces && RunMessageBoxById(kNoticeBox, text::kReplaceFile, kYes | kNo) != kYes)
        return std::nullopt;
    return path;
}

}  // namespace tarmavox
