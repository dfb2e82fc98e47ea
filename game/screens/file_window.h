// The list from which the player chooses a file. Below it stands the kind of files that it shows; Left,
// Right, Tab or a click there show another.
#pragma once

#include <cstdint>

#include "game/base/file_dialog.h"
#include "game/display/widgets/list_box.h"

namespace tarmavox {

class FileWindow : public GraphicWindow {
public:
    explicit FileWindow(FileQuestion question);
    void Initialize() override;

    // Runs the game until the player has chosen. Nothing when he cancels.
    std::optional<platform::Path> RunModal();

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;
    bool OnMouseDown(Point at, MouseButton button) override;

private:
    enum class Answer { kNone, kOpen, kCancel };

    void DrawContent(CBackBuffer& target, Rect const& area) override;
    // Lists the files of a filter further on or back.
    void TurnFilter(int by);
    void RowChosen(int row);

    FileQuestion question_;
    int filter_ = 0;
    MFont font_{"Arial", 16};
    std::vector<FoundFile> files_;
    ListBoxWindow* list_ = nullptr;
    int lastRow_ = kNoRow;  // that the player chose
    std::uint32_t lastRowMs_ = 0;
    Answer answer_ = Answer::kNone;
};

// Files are opened from the list and saved under a name that is typed.
class GameFileDialog : public FileDialog {
public:
    std::optional<platform::Path> AskForFileToOpen(FileQuestion const& question) override;
    std::optional<platform::Path> AskForFileToSave(FileQuestion const& question) override;
};

}  // namespace tarmavox
