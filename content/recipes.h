// Remembers what the files of the last build were made from, so that only what changed is made again.
#pragma once

#include <map>
#include <mutex>
#include <string>
#include <string_view>

namespace content {

// A short name for a long text.
std::string Fingerprint(std::string_view text);
// Of all files in a folder of the builder, "sound" for example, without its subfolders.
std::string CodeFingerprint(std::string_view folder);

class Recipes {
public:
    explicit Recipes(std::string listFile);

    // An empty recipe is never remembered.
    bool WasMadeFrom(std::string const& file, std::string const& recipe) const;
    void Remember(std::string const& file, std::string const& recipe);
    void Save() const;

private:
    std::string listFile_;
    std::map<std::string, std::string> last_, now_;
    std::mutex remembering_;
};

}  // namespace content
