/*
 * Checks which failures end the program with status 3, and what they print first.
 */
#include "game/base/fatal.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace tarmavox {
namespace {

TEST(FatalTest, AFailureIsToldByItsTextOrItsNumberAndEndsTheProgram) {
    unsetenv("XDG_CURRENT_DESKTOP");  // nobody is here to answer a box
    auto const ended = testing::ExitedWithCode(3);
    // Plain 29 returns to the caller; with INT32_MIN added, the same 29 ends the program.
    FatalErrorBox(29, AfterBox::kTerminate);
    EXPECT_EXIT(FatalErrorBox(INT32_MIN + 29, AfterBox::kTerminate), ended, "Error: An unrecoverable error");
    EXPECT_EXIT(FatalErrorBox(INT32_MIN + 499, AfterBox::kTerminate), ended, "Error Code: 499");
    EXPECT_EXIT(FatalAppError("Unable to load resources"), ended, "Unable to load resources");
}

}  // namespace
}  // namespace tarmavox
