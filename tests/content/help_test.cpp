#include "content/help.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>

#include "game/base/language_names.h"

namespace content {
namespace {

TEST(HelpTest, PagesOfAllLanguagesNameActionsByTheirNumbers) {
    for (auto const& language : tarmavox::kLanguageNames) {
        tarmavox::Bytes const page = MakeHelp(language.name);
        std::string_view const text(reinterpret_cast<char const*>(page.data()), page.size());
        EXPECT_NE(text.find("\n{5}  "), text.npos) << language.name;  // accelerate
    }
}

// Whoever takes a key away, or gives a second one, would read the others for the wrong things.
TEST(HelpTest, ALineExplainsTheKeysOfOneActionAtMost) {
    for (auto const& language : tarmavox::kLanguageNames) {
        tarmavox::Bytes const page = MakeHelp(language.name);
        std::istringstream text({reinterpret_cast<char const*>(page.data()), page.size()});
        for (std::string line; std::getline(text, line);)
            EXPECT_LE(std::ranges::count(line, '{'), 1) << language.name << ": " << line;
    }
}

}  // namespace
}  // namespace content
