// Text files with sections of "key=value" lines: tweak files, font descriptions.
#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace tarmavox {

// Sections and keys are found in any letter case. Of two equal keys in a section the first counts.
class IniFile {
public:
    // A file that can't be read is like an empty one.
    static IniFile Open(std::filesystem::path const& path);
    explicit IniFile(std::string const& text);

    std::optional<std::string> Find(std::string_view section, std::string_view key) const;
    int Integer(std::string_view section, std::string_view key, int otherwise) const;

private:
    std::map<std::string, std::map<std::string, std::string>> sections_;
};

}  // namespace tarmavox
