// The list from which the player chooses a file.
#pragma once

#include "game/base/file_dialog.h"
#include "game/display/widgets/list_box.h"

namespace tarmavox {

class FileWindow : public GraphicWindow {
public:
    FileWindow(std::string_view title, std::vector<FoundFile> files);
    void Initialize() override;

    // Runs the game until the player has chosen. Nothing when he cancels.
    std::optional<platform::Path> RunModal();

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

private:
    enum class Answer { kNone, kOpen, kCancel };

    std::vector<FoundFile> files_;
    ListBoxWindow* list_ = nullptr;
    Answer answer_ = Answer::kNone;
};

// Files are opened from the list and saved under a name that is typed.
class GameFileDialog : public FileDialog {
public:
    std::optional<platform::Path> AskForFileToOpen(FileQuestion const& question) override;
    std::optional<platform::Path> AskForFileToSave(FileQuestion const& question) override;
};

}  // namespace tarmavox
