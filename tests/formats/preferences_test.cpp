/*
 * Checks that PreferenceManager keeps items by number in memory, writes them to a KIFF file on
 * Save and finds them again after a restart. Each test gets a fresh folder and a path in it where
 * no file exists yet. OpenFile comes before Save, since it also tells the manager where to write,
 * even when it returns false for a missing file. The expected file sizes are sums of the header,
 * the warning chunk and the items.
 */
#include "game/formats/preferences.h"

#include <gtest/gtest.h>

#include "game/formats/kiff.h"
#include "platform/files.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

constexpr std::uint32_t kVolumes = 0x04FFFFFF, kFolder = 0x06EEEEEE;

class PreferencesTest : public testing::Test {
protected:
    TemporaryFolder folder;
    std::filesystem::path file = folder / "tarmavox.cfg";
};

TEST_F(PreferencesTest, SettingsSurviveARestart) {
    PreferenceManager before;
    // False means that nothing was read; the path is remembered all the same, as the Save below
    // shows.
    EXPECT_FALSE(before.OpenFile(file));
    EXPECT_FALSE(before.Save()) << "nothing to save yet";
    before.SetWords(kVolumes, std::vector{1, -2, 3});
    before.SetText(kFolder, "cities");
    // Setting an item again replaces it whole, so the third word from before must not return.
    before.SetWords(kVolumes, std::vector{10, -20});
    ASSERT_TRUE(before.Save());
    // Save reports false when nothing has changed since the last one.
    EXPECT_FALSE(before.Save());

    PreferenceManager after;
    ASSERT_TRUE(after.OpenFile(file));
    // The sevens show which words GetWords fills: two are stored, so the third keeps its 7.
    std::int32_t volumes[] = {7, 7, 7};
    after.GetWords(kVolumes, volumes);
    EXPECT_EQ(std::vector(volumes, volumes + 3), (std::vector{10, -20, 7}));
    EXPECT_EQ(after.GetText(kFolder), "cities");
    EXPECT_EQ(after.GetText(kFolder + 1), "");
}

TEST_F(PreferencesTest, TheFileBeginsWithItsNameAndAWarning) {
    PreferenceManager preferences;
    preferences.OpenFile(file);
    preferences.SetItemData(1, {});
    ASSERT_TRUE(preferences.Save());
    // 28 bytes of header, 48 for the warning chunk and 8 for the head of an item without data.
    EXPECT_EQ(std::filesystem::file_size(file), 28u + 48 + 8);
    auto const bytes = *platform::ReadFile(file);
    std::string const text(reinterpret_cast<char const*>(bytes.data()), bytes.size());
    EXPECT_EQ(text.substr(8, 8), "HVRNPREF");
    // The warning chunk's head takes bytes 28 to 35, so its 40 characters begin at 36.
    EXPECT_EQ(text.substr(36, 40), "\n\n***Don't try to edit this file***!!!\n\n");
}

TEST_F(PreferencesTest, AForeignFileGivesNothingAndAFailedSaveCanBeRepeated) {
    KiffWriter foreign({0, "SCUT"_tag, 0});
    // The item has a number the manager would know, so its absence below shows that the file's
    // kind is checked before its chunks are used.
    foreign.Add(kVolumes, Bytes(4));
    foreign.Save(file);
    PreferenceManager preferences;
    EXPECT_FALSE(preferences.OpenFile(file));
    EXPECT_FALSE(preferences.GetItemData(kVolumes));

    std::filesystem::remove(file);
    // This turns the file's path into a folder with something in it, which cannot be written as a
    // file.
    folder.Make("tarmavox.cfg/in the way");
    preferences.SetText(kFolder, "x");
    EXPECT_FALSE(preferences.Save());
    std::filesystem::remove_all(file);
    // No item was set in between: the failed Save must have left the change waiting.
    EXPECT_TRUE(preferences.Save());
}

TEST_F(PreferencesTest, OwnersHearOfTheirItemOnly) {
    PreferenceManager preferences;
    int heard = 0;
    // The sink reads the item while it is being told of it, so the new value must be stored before
    // sinks are called. Two words give 8 bytes.
    preferences.AddSink(kVolumes, [&] { heard += preferences.GetItemData(kVolumes)->size(); });
    preferences.SetWords(kVolumes, std::vector{1, 2});
    preferences.SetText(kFolder, "x");
    EXPECT_EQ(heard, 8);
    EXPECT_EQ(preferences.RemoveSink(kVolumes), 1);
    preferences.SetWords(kVolumes, std::vector{3});
    EXPECT_EQ(heard, 8);
}

TEST_F(PreferencesTest, WhatIsRemovedLeavesTheFileWithTheNextSave) {
    PreferenceManager preferences;
    preferences.OpenFile(file);
    preferences.SetItemData(kVolumes, {});
    preferences.SetItemData(kFolder, {});
    ASSERT_TRUE(preferences.Save());
    // Removing an item counts as a change for the next Save; removing it twice finds nothing.
    EXPECT_TRUE(preferences.RemoveItem(kFolder));
    EXPECT_FALSE(preferences.RemoveItem(kFolder));
    ASSERT_TRUE(preferences.Save());
    EXPECT_EQ(std::filesystem::file_size(file), 76u + 8);
    preferences.RemoveAll();
    ASSERT_TRUE(preferences.Save());
    // What stays is the header and the warning, 28 + 48 bytes.
    EXPECT_EQ(std::filesystem::file_size(file), 76u);
}

}  // namespace
}  // namespace tarmavox
