/*
 * Checks how a directory and a file name become a path when the player's folder and the shipped
 * one may both hold the file. Each test gets both roots inside a fresh temporary folder and
 * creates files between lookups, so a lookup has to notice files that appeared since the last one.
 */
#include "game/base/directories.h"

#include <gtest/gtest.h>

#include "game/base/language.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

class DirectoriesTest : public testing::Test {
protected:
    DirectoriesTest() { SetDataRoots(folder / "player", folder / "shipped"); }
    // The language outlives the fixture, so a test that sets German must not leave it to the next
    // one.
    ~DirectoriesTest() override { SetLanguage(kEnglish); }

    TemporaryFolder folder;
};

TEST_F(DirectoriesTest, ThePlayersOwnFileHidesTheShippedOne) {
    auto const shipped = folder.Make("shipped/sound/Horn.wav");
    // Neither the case of the name nor, below, a backslash in it may keep the file from being
    // found.
    EXPECT_EQ(GetPath(DirSounds, "horn.WAV"), shipped);
    auto const own = folder.Make("player/Sound/horn.wav");
    EXPECT_EQ(GetPath(DirSounds, "horn.WAV"), own);
    EXPECT_EQ(GetPath(DirRoot, "sound\\horn.wav"), own);
}

TEST_F(DirectoriesTest, NewFilesGoIntoThePlayersFolder) {
    folder.Make("shipped/games/used cars/taxi.car");
    EXPECT_EQ(GetPath(DirSettings, "tarmavox.cfg"), folder / "player/tarmavox.cfg");
    EXPECT_EQ(GetSavePath(DirUsedCars, "taxi.car"), folder / "player/games/used cars/taxi.car");
    // A name that climbs out of its folder yields an empty path.
    EXPECT_EQ(GetPath(DirCities, "..\\..\\secret.pvx"), platform::Path());
}

TEST_F(DirectoriesTest, ASoundThatALanguageLacksIsTheEnglishOne) {
    auto const english = folder.Make("shipped/sound/english/hello.wav");
    ASSERT_TRUE(SetLanguage(4));
    EXPECT_EQ(GetPath(DirLocalizedSounds, "hello.wav"), english);
    auto const german = folder.Make("shipped/sound/German/hello.wav");
    EXPECT_EQ(GetPath(DirLocalizedSounds, "hello.wav"), german);
    EXPECT_EQ(GetPath(DirLocalizedSounds, "hello.wav", kEnglish), english);
}

TEST_F(DirectoriesTest, ListsJoinTheShippedAndThePlayersFiles) {
    folder.Make("shipped/cities/Beta.pvx");
    folder.Make("shipped/cities/alpha.PVX");
    folder.Make("shipped/cities/readme.txt");
    // This makes old.pvx a folder, which matches the pattern but must not be listed as a file.
    folder.Make("shipped/cities/old.pvx/x");
    auto const own = folder.Make("player/cities/BETA.pvx");
    auto const files = ListFiles(DirCities, "*.pvx");
    ASSERT_EQ(files.size(), 2u);
    // The order ignores case: by character codes, BETA would come before alpha.
    EXPECT_EQ(files[0].name, "alpha.PVX");
    EXPECT_EQ(files[1].path, own);
    EXPECT_EQ(ListFiles(DirRoot, "Cities\\*.txt").size(), 1u);
    EXPECT_EQ(ListFolders(DirRoot, "*.*").size(), 1u);
    EXPECT_TRUE(ListFiles(DirSkins, "*.*").empty());
}

}  // namespace
}  // namespace tarmavox
