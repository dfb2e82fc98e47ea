#include "content/help.h"

#include <gtest/gtest.h>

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

}  // namespace
}  // namespace content
