#include "game/screens/file_window.h"

#include "game/base/language.h"
#include "game/display/boxes.h"
#include "game/display/modal_loop.h"
#include "game/display/text_window.h"
#include "game/display/window_manager.h"
#include "platform/keys.h"

namespace tarmavox {

namespace {

constexpr Rect kPlace = Rect::Sized(110, 60, 420, 340);
constexpr Rect kTitle{20, 14, 400, 38}, kList{20, 46, 400, 280};
constexpr Point kOpenPlace{120, 298}, kCancelPlace{220, 298};
enum Id { kListId = 1, kOpenId, kCancelId };

constexpr int kReplaceFile = 46;
constexpr Color kTextColor{41, 190, 55}, kSelectedText{163, 231, 183};

}  // namespace

FileWindow::FileWindow(std::string_view title, std::vector<FoundFile> files)
    : GraphicWindow(kPlace, 0), files_(std::move(files)) {
    SetText(title);
}

void FileWindow::Initialize() {
    auto& title = Add<TextWindow>(kTitle, 0, Text());
    title.SetFont(22);
    title.SetTextColor(kSelectedText);
    list_ = &Add<SoundListBoxWindow>(kList, kListId);
    list_->SetFont(18);
    list_->SetTextColors(kTextColor, kSelectedText);
    list_->SetBackgroundColor(StandardColors::black);
    list_->SetSelectionColor(StandardColors::darkGreen);
    for (FoundFile const& file : files_) list_->InsertRow(file.name);
    list_->AddScrollBar();
    Add<SoundButtonWindow>(kOpenPlace, kOpenId).SetText(LocalText(20));
    Add<SoundButtonWindow>(kCancelPlace, kCancelId).SetText(LocalText(21));
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
}

std::optional<platform::Path> FileWindow::RunModal() {
    GraphicWindowManager::HoldDeletions const hold;
    while (answer_ == Answer::kNone && PumpMessageOnce()) {
    }
    int const row = list_->GetSelected();
    Close();
    if (answer_ != Answer::kOpen || row == kNoRow) return std::nullopt;
    return files_[row].path;
}

bool FileWindow::OnChildMessage(GraphicWindow&, int senderId, int, int) {
    if (senderId == kOpenId) answer_ = Answer::kOpen;
    if (senderId == kCancelId) answer_ = Answer::kCancel;
    return true;
}

bool FileWindow::OnKeyDown(int key, int modifiers) {
    if (key == platform::kKeyEnter) answer_ = Answer::kOpen;
    if (key == platform::kKeyEscape) answer_ = Answer::kCancel;
    list_->OnKeyDown(key, modifiers);
    return true;
}

void FileWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    target.FillRect(area, StandardColors::black);
    target.FrameRect(area, StandardColors::lightGray, 2);
}

std::optional<platform::Path> GameFileDialog::AskForFileToOpen(FileQuestion const& question) {
    GraphicWindow* const root = WindowManager().ScreenRoot();
    if (!root || question.filters.empty()) return std::nullopt;
    auto files = ListFiles(question.kind, question.folder + question.filters.front().pattern);
    GraphicWindowManager::HoldDeletions const hold;
    auto& window = root->Add<FileWindow>(question.title, std::move(files));
    window.Initialize();
    return window.RunModal();
}

std::optional<platform::Path> GameFileDialog::AskForFileToSave(FileQuestion const& question) {
    std::string name = question.name;
    if (ShowMessageWindow(question.title, name) != kOk || !platform::IsPlainFileName(name)) return std::nullopt;
    std::string const ending = question.filters.empty() ? "" : question.filters.front().pattern.substr(1);
    if (!name.ends_with(ending)) name += ending;
    platform::Path const path = GetSavePath(question.kind, question.folder + name);
    std::error_code error;
    bool const replaces = std::filesystem::exists(path, error);
    if (replaces && RunMessageBoxById(kNoticeBox, kReplaceFile, kYes | kNo) != kYes) return std::nullopt;
    return path;
}

}  // namespace tarmavox
