/*
 * Splits filter texts into pairs and passes questions about files on to one registered dialog,
 * which is held as a plain pointer and never deleted here.
 */
#include "game/base/file_dialog.h"

#include <algorithm>

namespace tarmavox {

namespace {

FileDialog* fileDialog = nullptr;

}  // namespace

std::vector<FileFilter> ParseFileFilters(std::string_view text) {
    auto const next = [&text] {
        std::string part(text.substr(0, text.find('?')));
        // The last part may lack its question mark, so the step past it is limited to what is
        // left.
        text.remove_prefix(std::min(part.size() + 1, text.size()));
        return part;
    };
    std::vector<FileFilter> filters;
    while (true) {
        std::string description = next(), pattern = next();
        // The doubled question mark at the end yields an empty description, which ends the list.
        if (description.empty() || pattern.empty()) return filters;
        filters.push_back({std::move(description), std::move(pattern)});
    }
}

void SetFileDialog(FileDialog* dialog) {
    fileDialog = dialog;
}

std::optional<platform::Path> ShowOpenFileDialog(FileQuestion const& question) {
    return fileDialog ? fileDialog->AskForFileToOpen(question) : std::nullopt;
}

std::optional<platform::Path> ShowSaveFileDialog(FileQuestion const& question) {
    return fileDialog ? fileDialog->AskForFileToSave(question) : std::nullopt;
}

}  // namespace tarmavox
