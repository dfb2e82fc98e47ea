/*
 * Finds, lists, reads and writes files under names whose case and separators may differ from those
 * on the disk. A name is split into parts, and each part is looked up in the folder found for the
 * part before, first exactly and then by its lower-case form. The spellings of each folder are
 * kept for all threads behind one mutex. Writing goes to a fresh file that then takes the place of
 * the old one.
 */
#include "platform/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <mutex>
#include <unordered_map>

#include "platform/one_line.h"
#include "platform/tell_once.h"

namespace platform {

namespace fs = std::filesystem;

namespace {

char Lower(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) c = Lower(c);
    return lower;
}

// Any name with a colon in second place counts, whatever the letter before it.
bool HasDrive(std::string_view name) {
    return name.size() > 1 && name[1] == ':';
}

// The names between the separators of either kind. Nothing when the path is absolute or climbs.
std::optional<std::vector<std::string>> SplitName(std::string_view name) {
    std::vector<std::string> parts;
    if (name.empty() || name.front() == '/' || name.front() == '\\' || HasDrive(name)) return std::nullopt;
    // System calls would take the path to end at the zero byte.
    if (name.find('\0') != name.npos) return std::nullopt;
    while (!name.empty()) {
        std::size_t const end = std::min(name.find_first_of("/\\"), name.size());
        std::string const part(name.substr(0, end));
        if (part == "..") return std::nullopt;
        if (!part.empty() && part != ".") parts.push_back(part);
        name.remove_prefix(std::min(end + 1, name.size()));
    }
    return parts;
}

// The names in a folder by their lower-case forms; of names that differ only in case, the first.
using NamesByLower = std::unordered_map<std::string, std::string>;

NamesByLower ReadNames(Path const& folder) {
    NamesByLower names;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        std::string name = entry->path().filename().string();
        std::string& known = names[Lower(name)];
        // Folders are read in no fixed order, so the smallest name is taken to get the same one
        // each time: "Data" goes before "data", as capitals have lower codes.
        if (known.empty() || name < known) known = std::move(name);
    }
    return names;
}

// A name's spelling in a folder, or nothing. Folders are read again only when they have changed.
std::optional<std::string> FindSpelling(Path const& folder, std::string const& name) {
    struct Folder {
        fs::file_time_type changed;
        NamesByLower names;
    };
    static std::mutex mutex;
    static std::unordered_map<std::string, Folder> folders;
    // A change this soon after another may carry the same time, so what was read meanwhile isn't kept.
    constexpr auto kSettled = std::chrono::milliseconds(100);

    std::error_code error;
    // Taken before the names are read: if the folder changes in between, the time kept is the
    // older one, and the next call reads again.
    auto const changed = fs::last_write_time(folder, error);
    if (error) return std::nullopt;
    std::lock_guard const lock(mutex);
    auto const [known, isNew] = folders.try_emplace(folder.native());
    if (isNew || known->second.changed != changed) {
        bool const settled = fs::file_time_type::clock::now() - changed > kSettled;
        // The lowest time matches no real one. A folder changed 30 ms ago is therefore read again
        // at the next call, one changed a second ago only after another change.
        known->second = {settled ? changed : fs::file_time_type::min(), ReadNames(folder)};
    }
    auto const found = known->second.names.find(Lower(name));
    return found == known->second.names.end() ? std::nullopt : std::optional(found->second);
}

// The entry of a folder with that name: the exact one if it stands there, else the first in any case.
std::optional<Path> FindEntry(Path const& folder, std::string const& name) {
    std::error_code error;
    Path const exact = folder / name;
    if (fs::exists(exact, error)) return exact;
    auto const spelling = FindSpelling(folder, name);
    return spelling ? std::optional(folder / *spelling) : std::nullopt;
}

// Both texts in lower case.
bool Matches(std::string_view pattern, std::string_view name) {
    if (pattern.empty()) return name.empty();
    // A star stands for nothing, or takes one character and stays for the rest.
    if (pattern.front() == '*')
        return Matches(pattern.substr(1), name) || (!name.empty() && Matches(pattern, name.substr(1)));
    return !name.empty() && (pattern.front() == '?' || pattern.front() == name.front()) &&
           Matches(pattern.substr(1), name.substr(1));
}

bool WriteAll(int file, std::span<const std::byte> bytes) {
    while (!bytes.empty()) {
        // May write only a part, or be interrupted by a signal before it has written anything; the
        // loop goes on with what is left.
        ssize_t const written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes = bytes.subspan(static_cast<std::size_t>(written));
    }
    // The content must be on the disk before WriteFile renames the file, or a power cut could
    // leave the name with nothing behind it.
    return fsync(file) == 0;
}

// A new name is on the disk only when its folder is. Some file systems can't be asked, and do it themselves.
void SyncFolderOf(Path const& file) {
    Path const folder = file.has_parent_path() ? file.parent_path() : ".";
    int const handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0) return;
    fsync(handle);
    close(handle);
}

}  // namespace

Path ProgramFolder() {
    std::error_code error;
    // On Linux this link leads to the running program. Where it can't be read, the current folder
    // has to do.
    Path const program = fs::read_symlink("/proc/self/exe", error);
    return error ? fs::current_path(error) : program.parent_path();
}

Path PlayerFolder() {
    auto const variable = [](char const* name) {
        char const* value = std::getenv(name);
        return Path(value ? value : "");
    };
    // This variable names the folder itself, while "tarmavox" is added to the other two places.
    Path folder = variable("TARMAVOX_HOME");
    if (folder.empty()) {
        Path data = variable("XDG_DATA_HOME");
        // An unset variable gives an empty path, which isn't absolute either, so both cases end up
        // below HOME.
        if (!data.is_absolute()) data = variable("HOME") / ".local" / "share";
        folder = data / "tarmavox";
    }
    std::error_code ignored;  // what can't be made can't be written to, and writing reports it
    fs::create_directories(folder, ignored);
    return folder;
}

Path ShippedFolder() {
    return ProgramFolder() / "data";
}

// Every part must exist. A name such as "." has no parts and gives the folder itself.
std::optional<Path> FindFile(Path const& folder, std::string_view name) {
    auto const parts = SplitName(name);
    if (!parts) return std::nullopt;
    std::optional<Path> found = folder;
    for (std::string const& part : *parts) {
        found = FindEntry(*found, part);
        if (!found) return std::nullopt;
    }
    return found;
}

std::optional<Path> PlaceForFile(Path const& folder, std::string_view name) {
    auto const parts = SplitName(name);
    if (!parts || parts->empty()) return std::nullopt;
    Path place = folder;
    // What exists keeps its spelling on the disk, and the rest is taken as given: "SAVE/New.sav"
    // becomes "save/New.sav" if only the folder "save" is there. Nothing is created here.
    for (std::string const& part : *parts) place = FindEntry(place, part).value_or(place / part);
    return place;
}

std::vector<FolderEntry> ListFolder(Path const& folder, std::string_view pattern) {
    // As under DOS, "*.*" means all names, also those without a dot.
    std::string const wanted = pattern == "*.*" ? "*" : Lower(pattern);
    std::vector<FolderEntry> entries;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        std::error_code unreadable;
        std::string const name = entry->path().filename().string();
        if (Matches(wanted, Lower(name))) entries.push_back({name, entry->is_directory(unreadable)});
    }
    // The second half of the pair settles the order of names that differ only in case.
    std::ranges::sort(entries, {}, [](FolderEntry const& e) { return std::pair(Lower(e.name), e.name); });
    return entries;
}

std::optional<std::vector<std::byte>> ReadFile(Path const& file) {
    std::error_code error;
    // A folder could be opened as a stream too, so it is ruled out first.
    if (!fs::is_regular_file(file, error)) return std::nullopt;
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    // The stream was opened at its end, so its position is the size. A failed tellg gives -1,
    // which turns into a huge number and is refused as well.
    if (!in || static_cast<std::size_t>(in.tellg()) > kLargestFile) return std::nullopt;
    std::vector<std::byte> bytes(static_cast<std::size_t>(in.tellg()));
    in.seekg(0);
    if (!in.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size())))
        return std::nullopt;
    return bytes;
}

bool WriteFile(Path const& file, std::span<const std::byte> bytes) {
    static std::atomic<int> count = 0;
    std::error_code error;
    if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);
    Path fresh = file;
    // It lies in the same folder, because rename can't cross file systems. Process number and
    // count keep programs and threads apart: "a.sav.new4321-0".
    fresh += ".new" + std::to_string(getpid()) + "-" + std::to_string(count++);
    fs::remove(fresh, error);  // a program that was killed may have had our number
    int const out = open(fresh.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
    bool done = out >= 0 && WriteAll(out, bytes);
    // close comes first in the condition, so that the file is closed even when writing has failed.
    if (out >= 0) done = close(out) == 0 && done;
    // Replaces an old file in one step: whoever opens the name gets either the old content or the
    // new, never half of it.
    if (done && std::rename(fresh.c_str(), file.c_str()) == 0) {
        SyncFolderOf(file);
        return true;
    }
    TellOnce("can't write " + file.string() + ": " + std::strerror(errno));
    fs::remove(fresh, error);
    return false;
}

bool IsPlainFileName(std::string_view name) {
    // The length is given because the third character is a zero, at which the text would otherwise
    // end.
    constexpr std::string_view kForbidden("/\\\0", 3);
    // A name needs something other than dots and spaces, which rules out the empty one, "." and
    // "..".
    return name.size() <= 255 && !HasDrive(name) && name.find_first_of(kForbidden) == name.npos &&
           name.find_first_not_of(". ") != name.npos && std::ranges::none_of(name, IsControlCharacter);
}

}  // namespace platform
