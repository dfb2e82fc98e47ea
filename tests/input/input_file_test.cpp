/*
 * Checks that key and joystick bindings survive being saved to a KIFF file and loaded again, and
 * what LoadInputBindings makes of files that are missing, foreign, cut or old. A missing file
 * gives no list at all, a foreign one gives the usual bindings. From a damaged file the readable
 * bindings are kept and completed with usual ones, while an intact current file is taken exactly
 * as it is, even if it leaves actions without a key.
 */
#include "game/input/input_file.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "game/formats/kiff.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

TEST(InputFileTest, BindingsComeBackAsTheyWereSaved) {
    TemporaryFolder const folder;
    // One binding is for the keyboard, device 0, the other for another device, and their last two
    // values differ, so that a mix-up would show.
    Binding fire{0, static_cast<int>(Action::Fire), 'F', 0, 0, 3};
    Binding horn{2, static_cast<int>(Action::NextWeapon), 7, 0, 1, 0};
    ASSERT_TRUE(SaveInputBindings({fire, horn}, folder / "input.cfg"));
    EXPECT_EQ(LoadInputBindings(folder / "input.cfg"), (BindingList{fire, horn}));
}

TEST(InputFileTest, WhatNoPlayerCouldBindIsLeftOut) {
    TemporaryFolder const folder;
    Binding const good{0, static_cast<int>(Action::Accelerate), 'A', 0, 0, 3};
    Binding const escape{0, static_cast<int>(Action::Fire), platform::kKeyEscape, 0, 0, 0};
    // 70'000 does not fit in 16 bits, so a control cut down to that size would come back as some
    // other number.
    Binding const faraway{0, static_cast<int>(Action::Fire), 70'000, 0, 0, 0};
    ASSERT_TRUE(SaveInputBindings({escape, good, faraway}, folder / "input.cfg"));
    // The good binding stands between the two bad ones: a bad one is skipped without ending the
    // list.
    EXPECT_EQ(LoadInputBindings(folder / "input.cfg"), BindingList{good});
}

TEST(InputFileTest, FilesOfOtherKindsBringTheUsualBindings) {
    TemporaryFolder const folder;
    // No list lets the caller tell a missing file from one that could not be used.
    EXPECT_EQ(LoadInputBindings(folder / "missing.cfg"), std::nullopt);
    ASSERT_TRUE(KiffWriter({"HVRN"_tag, "PREF"_tag, 1}).Save(folder / "other.cfg"));
    EXPECT_EQ(LoadInputBindings(folder / "other.cfg"), DefaultDrivingBindings());
}

TEST(InputFileTest, TheUsualKeysWorkAlikeAfterTheyHaveBeenSaved) {
    TemporaryFolder const folder;
    ASSERT_TRUE(SaveInputBindings(DefaultDrivingBindings(), folder / "input.cfg"));
    BindingList const loaded = *LoadInputBindings(folder / "input.cfg");
    EXPECT_EQ(loaded, DefaultDrivingBindings());
    // Looked at on its own because the mask decides with which modifier keys the binding still
    // works.
    EXPECT_EQ(std::ranges::find(loaded, 'C', &Binding::control)->modifierMask, 3);
}

TEST(InputFileTest, ACutFileKeepsWhatIsLeftAndGetsTheUsualKeysThatAreFree) {
    TemporaryFolder const folder;
    Binding const fire{0, static_cast<int>(Action::Fire), 'C', 0, 0, 3};
    ASSERT_TRUE(SaveInputBindings({fire, DefaultDrivingBindings()[0]}, folder / "input.cfg"));
    // Five bytes less spoil the last binding, but the one on C before it stays whole.
    std::filesystem::resize_file(folder / "input.cfg", std::filesystem::file_size(folder / "input.cfg") - 5);
    BindingList const loaded = *LoadInputBindings(folder / "input.cfg");
    auto const keysOf = [&](Action action) {
        std::vector<int> keys;
        for (Binding const& binding : loaded)
            if (binding.device == 0 && binding.action == static_cast<int>(action))
                keys.push_back(binding.control);
        return keys;
    };
    // Fire has a key from the file, so its usual one is not added.
    EXPECT_EQ(keysOf(Action::Fire), std::vector<int>{'C'});
    EXPECT_EQ(keysOf(Action::Accelerate), std::vector<int>{platform::kKeyUp});
    // The usual key for this action is C, which Fire already holds. It goes without a key rather
    // than taking one that the player chose.
    EXPECT_EQ(keysOf(Action::ChangeCamera), std::vector<int>{});
}

TEST(InputFileTest, OnlyKeysSavedBeforeAnActionExistedGetItsUsualOne) {
    TemporaryFolder const folder;
    Binding const fire{0, static_cast<int>(Action::Fire), 'C', 0, 0, 3};
    ASSERT_TRUE(SaveInputBindings({fire}, folder / "input.cfg"));
    // This file is whole and of the current version, so the actions missing from it are taken as
    // left unbound on purpose.
    EXPECT_EQ(LoadInputBindings(folder / "input.cfg"), BindingList{fire});

    // A file of version 0 knew none of today's actions.
    ASSERT_TRUE(KiffWriter({"SCUT"_tag, "SCUT"_tag, 0}).Save(folder / "older.cfg"));
    EXPECT_EQ(LoadInputBindings(folder / "older.cfg"), DefaultDrivingBindings());
}

}  // namespace
}  // namespace tarmavox
