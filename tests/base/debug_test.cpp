/*
 * Pins that splitting a line appends its words to the vector, returns the number added, and
 * ignores repeated and trailing blanks.
 */
#include "game/base/debug.h"

#include <gtest/gtest.h>

namespace tarmavox {
namespace {

TEST(DebugTest, ACommandLineSplitsAtBlanks) {
    std::vector<std::string> words{"kept"};
    EXPECT_EQ(SplitWords("server  host mode ", words), 3);
    EXPECT_EQ(words, (std::vector<std::string>{"kept", "server", "host", "mode"}));
    EXPECT_EQ(SplitWords("", words), 0);
}

}  // namespace
}  // namespace tarmavox
