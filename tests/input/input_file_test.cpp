#include "game/input/input_file.h"

#include <gtest/gtest.h>

#include "game/formats/kiff.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

TEST(InputFileTest, BindingsComeBackAsTheyWereSaved) {
    TemporaryFolder const folder;
    Binding fire{0, static_cast<int>(Action::Fire), 'F', 0, 0, 0};
    Binding horn{2, static_cast<int>(Action::NextWeapon), 7, 0, 1, 0};
    ASSERT_TRUE(SaveInputBindings({fire, horn}, folder / "input.cfg"));
    EXPECT_EQ(LoadInputBindings(folder / "input.cfg"), (BindingList{fire, horn}));
}

TEST(InputFileTest, WhatNoPlayerCouldBindIsLeftOut) {
    TemporaryFolder const folder;
    Binding const good{0, static_cast<int>(Action::Accelerate), 'A', 0, 0, 3};
    Binding const escape{0, static_cast<int>(Action::Fire), platform::kKeyEscape, 0, 0, 0};
    Binding const faraway{0, static_cast<int>(Action::Fire), 70'000, 0, 0, 0};
    ASSERT_TRUE(SaveInputBindings({escape, good, faraway}, folder / "input.cfg"));
    EXPECT_EQ(LoadInputBindings(folder / "input.cfg"), BindingList{good});
}

TEST(InputFileTest, FilesOfOtherKindsBringNoBindings) {
    TemporaryFolder const folder;
    EXPECT_EQ(LoadInputBindings(folder / "missing.cfg"), std::nullopt);
    ASSERT_TRUE(KiffWriter({"HVRN"_tag, "PREF"_tag, 1}).Save(folder / "other.cfg"));
    EXPECT_EQ(LoadInputBindings(folder / "other.cfg"), BindingList{});
}

}  // namespace
}  // namespace tarmavox
