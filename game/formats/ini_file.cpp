/*
 * Splits the text into sections and keys once, in the constructor, and answers lookups from that.
 * Names are stored in small letters, and Find converts what it is asked for in the same way.
 */
#include "game/formats/ini_file.h"

#include <sstream>

#include "game/base/letters.h"
#include "game/base/parse.h"
#include "platform/files.h"

namespace tarmavox {

namespace {

std::string_view Trim(std::string_view text) {
    constexpr std::string_view kBlanks = " \t\r";
    // Removing \r lets files with Windows line ends read like others.
    std::size_t const start = text.find_first_not_of(kBlanks);
    return start == text.npos ? "" : text.substr(start, text.find_last_not_of(kBlanks) + 1 - start);
}

std::string_view WithoutQuotes(std::string_view text) {
    // A lone quote mark is both first and last character, so the size is tested too.
    bool const quoted =
        text.size() > 1 && text.front() == text.back() && (text.front() == '"' || text.front() == '\'');
    return quoted ? text.substr(1, text.size() - 2) : text;
}

}  // namespace

IniFile IniFile::Open(std::filesystem::path const& path) {
    auto const bytes = platform::ReadFile(path).value_or(std::vector<std::byte>());
    return IniFile(std::string(reinterpret_cast<char const*>(bytes.data()), bytes.size()));
}

IniFile::IniFile(std::string const& text) {
    std::istringstream lines(text);
    // Takes the keys above the first header. A std::map doesn't move its elements, so the pointer
    // holds while sections are added.
    auto* section = &sections_[""];
    for (std::string whole; std::getline(lines, whole);) {
        std::string_view const line = Trim(whole);
        std::size_t const equals = line.find('=');
        if (line.starts_with('[')) {
            // For "[Video]" the bracket is at 6 and 5 characters are taken. Without a closing
            // bracket the count is huge and the rest of the line is the name.
            section = &sections_[ToLower(Trim(line.substr(1, line.find(']') - 1)))];
        } else if (!line.starts_with(';') && equals != line.npos) {
            // Only the first equals sign divides, so "a=b=c" gives "b=c". Quotes go after the
            // trimming, which keeps blanks inside them.
            section->try_emplace(ToLower(Trim(line.substr(0, equals))),
                                 WithoutQuotes(Trim(line.substr(equals + 1))));
        }
    }
}

std::optional<std::string> IniFile::Find(std::string_view section, std::string_view key) const {
    auto const keys = sections_.find(ToLower(section));
    if (keys == sections_.end()) return std::nullopt;
    auto const found = keys->second.find(ToLower(key));
    return found == keys->second.end() ? std::nullopt : std::optional(found->second);
}

int IniFile::Integer(std::string_view section, std::string_view key, int otherwise) const {
    auto const value = Find(section, key);
    // The default is for a missing key only; a value that is there goes to ParseNumber, whatever
    // it holds.
    return value ? ParseNumber<int>(*value) : otherwise;
}

}  // namespace tarmavox
