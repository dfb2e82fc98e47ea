#include "game/screens/file_window.h"

#include "game/base/language.h"
#include "game/display/boxes.h"
#include "game/display/modal_loop.h"
#include "game/display/widgets/text_window.h"
#include "game/display/window_manager.h"
#include "game/screens/screen_buttons.h"
#include "platform/keys.h"
#include "texts/game/general.h"

namespace tarmavox {

namespace {

constexpr Point kPlace{110, 68};
constexpr Rect kTitle{20, 14, 400, 38}, kList{20, 46, 400, 280};
constexpr Point kOpenPlace{120, 298}, kCancelPlace{220, 298};
enum Id { kListId = 1, kOpenId, kCancelId };

constexpr Color kTextColor{55, 190, 41}, kSelectedText{183, 231, 163};

}  // namespace

FileWindow::FileWindow(std::string_view title, std::vector<FoundFile> files)
    : GraphicWindow("files.bmp", kPlace, 0, nullptr, StandardColors::transparent), files_(std::move(files)) {
    SetText(title);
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
    for (FoundFile const& file : files_) list_->InsertRow(file.name);
    list_->AddScrollBar();
    AddKeyButton(*this, kOpenPlace, kOpenId, text::kOk);
    AddKeyButton(*this, kCancelPlace, kCancelId, text::kCancel);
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
    if (ShowMessageWindow(question.title, name) != kOk || !platform::IsPlainFileName(name))
        return std::nullopt;
    std::string const ending = question.filters.empty() ? "" : question.filters.front().pattern.substr(1);
    if (!name.ends_with(ending)) name += ending;
    platform::Path const path = GetSavePath(question.kind, question.folder + name);
    std::error_code error;
    bool const replaces = std::filesystem::exists(path, error);
    if (replaces && RunMessageBoxById(kNoticeBox, text::kReplaceFile, kYes | kNo) != kYes)
        return std::nullopt;
    return path;
}

}  // namespace tarmavox
