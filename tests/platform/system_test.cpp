/*
 * Checks that the user's language follows the locale variables of the environment and that the
 * description of the machine is filled in plausibly.
 */
#include "platform/system.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace platform {
namespace {

TEST(SystemTest, TheLanguageIsThatOfTheLocale) {
    // LC_ALL goes before LC_MESSAGES and that before LANG, and an empty one counts as unset. "C",
    // "x" and "english" name no two-letter language, so they give "en".
    struct {
        char const *all, *messages, *language, *expected;
    } const cases[] = {
        {"", "", "de_AT.UTF-8", "de"}, {"", "sv", "de_AT.UTF-8", "sv"},
        {"C", "", "fr_FR", "en"},      {"", "", "", "en"},
        {"", "", "C.UTF-8", "en"},     {"", "", "x", "en"},
        {"", "", "english", "en"},
    };
    for (auto const& c : cases) {
        setenv("LC_ALL", c.all, 1), setenv("LC_MESSAGES", c.messages, 1), setenv("LANG", c.language, 1);
        EXPECT_EQ(UserLanguage(), c.expected) << c.all << " " << c.messages << " " << c.language;
    }
}

TEST(SystemTest, TheMachineIsDescribed) {
    Machine const machine = DescribeMachine();
    EXPECT_NE(machine.system, "");
    EXPECT_NE(machine.processor, "");
    EXPECT_GT(machine.totalMemoryMb, 100);
    EXPECT_GE(machine.totalMemoryMb, machine.freeMemoryMb);
}

}  // namespace
}  // namespace platform
