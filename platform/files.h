// Files and folders. Names arrive with backslashes and in any letter case and are found all the same.
#pragma once

#include <cstddef>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

using Path = std::filesystem::path;

// The folder of the running program.
Path ProgramFolder();
// The player's own folder: TARMAVOX_HOME, else under the XDG data folder. Made when missing.
Path PlayerFolder();
// The data shipped beside the program.
Path ShippedFolder();

// The file or folder below `folder` whose name matches without regard to letter case, "a\\b" and "a/b" alike.
// Nothing when it doesn't exist, or when the name would lead out of the folder.
std::optional<Path> FindFile(Path const& folder, std::string_view name);
// The path a new file of that name gets; existing folders on the way keep their spelling.
std::optional<Path> PlaceForFile(Path const& folder, std::string_view name);

struct FolderEntry {
    std::string name;
    bool isFolder = false;
};
// What matches a pattern like "*.pvx", sorted by name without regard to case. "*.*" matches every name.
std::vector<FolderEntry> ListFolder(Path const& folder, std::string_view pattern);

// No file that is read whole is anywhere near so large: one that is, is refused unread.
inline constexpr std::size_t kLargestFile = 16 << 20;
std::optional<std::vector<std::byte>> ReadFile(Path const& file);
// The one way by which our programs write a file. The new one is made beside the old one, and replaces it
// only when it is whole and on the disk.
bool WriteFile(Path const& file, std::span<const std::byte> bytes);

// Whether a name that came from a file or another player is a plain file name: no separators, no drive,
// not made of dots alone.
bool IsPlainFileName(std::string_view name);

}  // namespace platform
