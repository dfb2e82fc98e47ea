/*
 * Keeps a list of files with the recipe of each, read once at construction and written back whole
 * by Save. Questions are answered from the list as it was read, while new recipes go to a second
 * map, so remembering a file does not change what WasMadeFrom says in the same run.
 */
#include "content/recipes.h"

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>

namespace content {

std::string Fingerprint(std::string_view text) {
    // This is 64-bit FNV-1a; the product wraps around. The cast keeps bytes above 127 from
    // spreading their sign over the upper bits.
    std::uint64_t sum = 14695981039346656037u;
    for (char const c : text) sum = (sum ^ static_cast<unsigned char>(c)) * 1099511628211u;
    return std::to_string(sum);
}

std::string CodeFingerprint(std::string_view folder) {
    // The set sorts the paths, since a directory is listed in no fixed order and the sum depends
    // on the order.
    std::set<std::filesystem::path> files;
    for (auto const& entry :
         std::filesystem::directory_iterator(std::string(CONTENT_SOURCE "/../").append(folder)))
        if (entry.is_regular_file()) files.insert(entry.path());
    std::string text;
    for (auto const& path : files) {
        std::ifstream file(path, std::ios::binary);
        text.append(std::istreambuf_iterator(file), {});
    }
    return Fingerprint(text);
}

// Each line of the list holds a recipe and the file made from it.
Recipes::Recipes(std::string listFile) : listFile_(std::move(listFile)) {
    std::ifstream list(listFile_);
    // A recipe ends at the first space, so it must not contain one; a file name may, as it takes
    // the rest of the line.
    for (std::string recipe, file; list >> recipe && std::getline(list >> std::ws, file);)
        last_[file] = recipe;
    now_ = last_;  // another program may have made the others
}

bool Recipes::WasMadeFrom(std::string const& file, std::string const& recipe) const {
    auto const last = last_.find(file);
    return !recipe.empty() && last != last_.end() && last->second == recipe;
}

void Recipes::Remember(std::string const& file, std::string const& recipe) {
    if (recipe.empty()) return;
    std::scoped_lock const lock(remembering_);
    now_[file] = recipe;
}

// Takes no lock, so calls of Remember have to be over by then.
void Recipes::Save() const {
    std::ofstream list(listFile_);
    for (auto const& [file, recipe] : now_) list << recipe << ' ' << file << '\n';
}

}  // namespace content
