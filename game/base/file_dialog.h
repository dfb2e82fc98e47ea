// Asking the player for a file. The box itself belongs to a room that draws, which hands it down at start-up.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/directories.h"

namespace tarmavox {

struct FileFilter {
    std::string description;  // "Career Games (*.tmv)"
    std::string pattern;      // "*.tmv"
};

// Filters as the text files hold them: "Career Games (*.tmv)?*.tmv?All Files (*.*)?*.*??".
std::vector<FileFilter> ParseFileFilters(std::string_view text);

struct FileQuestion {
    std::string title;
    std::vector<FileFilter> filters;
    DirectoryKind kind = DirRoot;
    std::string folder;  // below the folder of that kind: "" or "games\\careers\\"
    std::string name;    // what a new file is called unless the player changes it
};

class FileDialog {
public:
    virtual ~FileDialog() = default;
    // Nothing when the player cancels.
    virtual std::optional<platform::Path> AskForFileToOpen(FileQuestion const& question) = 0;
    // Asks before it lets an existing file be replaced.
    virtual std::optional<platform::Path> AskForFileToSave(FileQuestion const& question) = 0;
};

// The dialog must outlive its use; without one every question counts as cancelled.
void SetFileDialog(FileDialog* dialog);
std::optional<platform::Path> ShowOpenFileDialog(FileQuestion const& question);
std::optional<platform::Path> ShowSaveFileDialog(FileQuestion const& question);

}  // namespace tarmavox
