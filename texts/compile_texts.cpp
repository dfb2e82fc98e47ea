// Checks the text files of all languages and writes them as C++ tables, in bytes of the Western code page.
// The names of the English texts become headers, one for each section.
// compile_texts FOLDER FUNCTION OUTPUT HEADER_FOLDER
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <optional>
#include <sstream>
#include <vector>

#include "game/base/banner_text.h"
#include "game/base/format_text.h"
#include "game/base/language_names.h"
#include "game/base/letters.h"
#include "platform/text.h"

namespace {

using tarmavox::LanguageName;

// The value is in UTF-8 until Quoted converts it. The line serves error messages, and sections and
// names count only in the English texts.
struct Text {
    std::string value;
    int line;
    std::string section, name;
};
using Texts = std::map<int, Text>;

// Errors are counted rather than ending the run, so one run reports them all. main writes nothing
// while there are any.
int errors = 0;

void Error(std::string const& file, int line, std::string const& what) {
    std::cerr << file << ":" << line << ": error: " << what << "\n";
    ++errors;
}

// \n is a line break, \s a blank that would be lost at the start or end of a line, \\ a backslash.
std::optional<std::string> Unescape(std::string_view written) {
    std::string text;
    for (std::size_t i = 0; i < written.size(); ++i) {
        if (written[i] != '\\') {
            text += written[i];
            continue;
        }
        // A backslash at the very end gives '\0' here, which is refused like any unknown escape.
        char const escape = ++i < written.size() ? written[i] : '\0';
        if (escape != 'n' && escape != 's' && escape != '\\') return std::nullopt;
        text += escape == 'n' ? '\n' : escape == 's' ? ' ' : '\\';
    }
    return text;
}

// "kName = text" leaves the text and gives the name.
std::string TakeName(std::string& written) {
    // In "kHello = Hi" the first blank is at 6, so the name is "kHello" and nine characters go,
    // which leaves "Hi". A text such as "keep left" has no " = " at its first blank and stays as
    // it is.
    std::size_t const end = written.find(' ');
    if (!written.starts_with('k') || end == std::string::npos || written.compare(end, 3, " = ") != 0)
        return {};
    std::string const name = written.substr(0, end);
    written.erase(0, end + 3);
    return name;
}

Texts ReadTexts(std::string const& file) {
    Texts texts;
    std::ifstream in(file);
    if (!in) Error(file, 0, "can't be read");
    std::string line, section;
    for (int number = 1; std::getline(in, line); ++number) {
        // In a blank line nothing is found, and npos + 1 is 0, so the whole line goes.
        line.erase(line.find_last_not_of(" \t\r") + 1);
        if (line.empty() || line.front() == '#') continue;
        if (line.front() == '[' && line.back() == ']') {
            section = line.substr(1, line.size() - 2);
            continue;
        }
        std::istringstream parts(line);
        int id = -1;
        std::string written;
        // std::ws eats the blanks after the id, and the trimming above those at the end, so a text
        // can only keep such blanks as \s.
        if (!(parts >> id) || !std::getline(parts >> std::ws, written)) {
            Error(file, number, "expected an id and a text");
            continue;
        }
        // The name has to go before the escapes are read and the characters checked, as it is no
        // part of the text.
        std::string const name = TakeName(written);
        if (!name.empty() && section.empty()) Error(file, number, "a name outside of any section");
        auto const text = Unescape(written);
        if (!text) Error(file, number, "only \\n, \\s and \\\\ may follow a backslash");
        // A character that the code page lacks doesn't survive the way there and back, so the
        // result differs.
        if (platform::ToUtf8(platform::FromUtf8(written)) != written)
            Error(file, number, "a character that the Western code page lacks");
        // The first text with an id stays. One with a bad escape is entered as empty, so its id
        // still counts as taken and isn't named as missing.
        if (!texts.try_emplace(id, Text{text.value_or(""), number, section, name}).second)
            Error(file, number, "the id " + std::to_string(id) + " stands here twice");
    }
    return texts;
}

// English is checked against itself too, which always passes.
void CheckAgainstEnglish(std::string const& file, Texts const& texts, Texts const& english) {
    for (auto const& [id, text] : texts) {
        auto const original = english.find(id);
        if (original == english.end()) {
            Error(file, text.line, "English has no text " + std::to_string(id));
        } else if (tarmavox::TextMarks(text.value) != tarmavox::TextMarks(original->second.value)) {
            Error(file, text.line, "the % marks differ from the English text: " + original->second.value);
        }
    }
}

// The letters of banners know no accents. A number in one has two digits at most.
void CheckBanners(std::string const& file, Texts const& texts, Texts const& english) {
    for (auto const& [id, text] : texts) {
        auto const original = english.find(id);
        // The English section decides, so the sections in the other files have no effect here.
        if (original == english.end() || original->second.section != "banners") continue;
        // 99 stands in for the number, so the width is checked with two digits. In the code page
        // each letter is one byte.
        if (!tarmavox::IsBannerText(platform::FromUtf8(tarmavox::FormatText(text.value, 99))))
            Error(file, text.line,
                  "a banner has letters from a to z, digits and blanks, " +
                      std::to_string(tarmavox::kWidestBanner) + " at most");
    }
}

// These show in English, so the build goes on.
void NameMissing(std::string const& file, Texts const& texts, Texts const& english) {
    std::vector<int> ids;
    for (auto const& [id, text] : english)
        if (!texts.contains(id)) ids.push_back(id);
    if (ids.empty()) return;
    std::cout << file << " lacks " << ids.size() << " texts:";
    int runs = 0;
    // Ids come in rising order from the map, so neighbours form runs: 4, 5, 6 and 9 are shown as
    // "4-6 9". After 20 runs the rest is cut short.
    for (std::size_t first = 0, last; first < ids.size(); first = last + 1) {
        if (++runs > 20) {
            std::cout << " ...";
            break;
        }
        last = first;
        while (last + 1 < ids.size() && ids[last + 1] == ids[last] + 1) ++last;
        std::cout << " " << ids[first];
        if (last > first) std::cout << "-" << ids[last];
    }
    std::cout << "\n";
}

// As C++ source. A byte in three octal digits ends there, whatever follows.
std::string Quoted(std::string const& text) {
    std::string quoted = "\"";
    // Goes over the bytes of the code page, not those of UTF-8. Question marks are escaped as
    // well, since two of them can begin a trigraph.
    for (char const c : platform::FromUtf8(text)) {
        auto const code = static_cast<unsigned char>(c);
        if (code >= ' ' && code < 127 && c != '"' && c != '\\' && c != '?') {
            quoted += c;
        } else {
            quoted += '\\';
            // The top two bits, then three and three: 233 gives 3, 5 and 1, written as \351.
            for (int const digit : {code >> 6, code >> 3 & 7, code & 7})
                quoted += static_cast<char>('0' + digit);
        }
    }
    return quoted + "\"";
}

// A header that comes out as it was isn't touched, so that a new text compiles only its own section's users.
void WriteHeaders(std::filesystem::path const& folder, Texts const& english) {
    std::map<std::string, std::string> sections;
    for (auto const& [id, text] : english) {
        if (text.section.empty()) continue;
        // Makes the entry even if the text has no name, so each section gets a header, if an empty
        // one.
        std::string& names = sections[text.section];
        if (!text.name.empty())
            names += "inline constexpr int " + text.name + " = " + std::to_string(id) + ";\n";
    }
    std::filesystem::create_directories(folder);
    for (auto const& [section, names] : sections) {
        std::filesystem::path const file = folder / (section + ".h");
        std::string const header = "#pragma once\n\nnamespace tarmavox::text {\n" + names + "}\n";
        std::ostringstream old;
        // A file that doesn't exist yet leaves this empty, which differs from any header, so it is
        // written.
        old << std::ifstream(file).rdbuf();
        // The file is opened for writing, and thereby emptied, only after the comparison has found
        // a difference.
        if (old.str() != header && !(std::ofstream(file) << header)) Error(file, 0, "can't be written");
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 5) {
        std::cerr << "compile_texts FOLDER FUNCTION OUTPUT HEADER_FOLDER\n";
        return 2;
    }
    std::string const folder = arguments[1], function = arguments[2], output = arguments[3];
    Texts english;
    std::map<int, std::string> table;
    // English has to come first in the list: the other languages are checked against it, and while
    // it is empty each of their texts would be an error.
    for (LanguageName const& language : tarmavox::kLanguageNames) {
        std::string const file = folder + "/" + tarmavox::ToLower(language.name) + ".txt";
        bool const isEnglish = language.number == tarmavox::kEnglish;  // the others may come later
        // English is read even if its file is missing, so that ReadTexts reports it. Another
        // language without a file just adds nothing.
        Texts const texts = isEnglish || std::filesystem::exists(file) ? ReadTexts(file) : Texts();
        if (isEnglish) english = texts;
        CheckAgainstEnglish(file, texts, english);
        CheckBanners(file, texts, english);
        if (!texts.empty()) NameMissing(file, texts, english);
        for (auto const& [id, text] : texts)
            table[tarmavox::MoveToLanguage(id, language.number)] = text.value;
    }
    if (errors == 0) WriteHeaders(arguments[4], english);
    // Asked again because WriteHeaders may have added errors.
    if (errors > 0) return 1;

    std::ofstream out(output);
    out << "#include <span>\n\n#include \"weapon_api/text_entry.h\"\n\nnamespace tarmavox {\n\n"
           "static TextEntry const kTexts[] = {\n";
    // The map keeps the entries sorted by the id that MoveToLanguage gave them.
    for (auto const& [id, text] : table) out << "    {" << id << ", " << Quoted(text) << "},\n";
    out << "};\n\nstd::span<TextEntry const> " << function
        << "() { return kTexts; }\n\n}  // namespace tarmavox\n";
    // Flushing first lets a failed write, as on a full disk, show in the exit code.
    return out.flush() ? 0 : 1;
}
