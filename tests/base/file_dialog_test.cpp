/*
 * Checks that a text of descriptions and patterns, parted by question marks, becomes a list of
 * filters.
 */
#include "game/base/file_dialog.h"

#include <gtest/gtest.h>

#include "game/base/language.h"

namespace tarmavox {
namespace {

TEST(FileDialogTest, FiltersComeFromTheTextFiles) {
    auto const filters = ParseFileFilters(LocalText(45));
    ASSERT_EQ(filters.size(), 2u);
    EXPECT_EQ(filters[0].description, "Career Games (*.tmv)");
    EXPECT_EQ(filters[1].pattern, "*.*");
    // A description without a pattern gives no filter, but the last pattern needs no closing mark.
    for (char const* unfinished : {"", "?", "Cars", "Cars?"})
        EXPECT_TRUE(ParseFileFilters(unfinished).empty());
    EXPECT_EQ(ParseFileFilters("Cars?*.car").size(), 1u);
}

}  // namespace
}  // namespace tarmavox
