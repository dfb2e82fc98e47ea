/*
 * Checks how arguments are sorted into switches, their values and the file to open. Value tells a
 * missing switch, nullopt, from one given without a value, an empty string.
 */
#include "game/app/command_line.h"

#include <gtest/gtest.h>

#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

// A following word becomes the value of l, but another switch or a town file doesn't, and b takes
// no separate word at all. A path with a leading slash is no switch h.
TEST(CommandLineTest, ASwitchIsAnArgumentOfItsOwn) {
    struct {
        std::vector<std::string> line;
        char letter;
        std::optional<std::string> value;
    } const cases[] = {
        {{"-w"}, 'w', ""},
        {{"/W"}, 'w', ""},
        {{"\\w"}, 'W', ""},
        {{"w"}, 'w', std::nullopt},
        {{"-o2", "-w"}, 'o', "2"},
        {{"-l", "german"}, 'l', "german"},
        {{"-lgerman"}, 'l', "german"},
        {{"-l", "-w"}, 'l', ""},
        {{"-l", "town.pvx"}, 'l', ""},
        {{"-b", "2"}, 'b', ""},
        {{"/home/player/town.pvx"}, 'h', std::nullopt},
        {{"/home/player"}, 'h', std::nullopt},
    };
    for (auto const& c : cases)
        EXPECT_EQ(CommandLine(c.line).Value(c.letter), c.value) << c.line.front() << ' ' << c.letter;
}

// An argument counts as the file only if it exists and has the right ending, in capitals or not.
TEST(CommandLineTest, TheFileMayStandAnywhere) {
    TemporaryFolder const folder;
    std::string const town = folder.Make("My Town.PVX").string();
    EXPECT_EQ(CommandLine({"-w", "-l", "german", town}).File(), town);
    EXPECT_EQ(CommandLine({(folder / "missing.pvx").string(), town}).File(), town);
    EXPECT_EQ(CommandLine({folder.Make("notes.txt").string()}).File(), "");
}

}  // namespace
}  // namespace tarmavox
