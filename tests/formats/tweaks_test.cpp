/*
 * Checks the reading of ini files and, built on it, of tweak files that set registered variables.
 * TweaksTest points the data roots at two temporary folders and registers four of its own members
 * as one group; a test then writes a tweak file, loads it and looks at the members. Controls are
 * matched to variables by their place in the group.
 */
#include "game/formats/tweaks.h"

#include <gtest/gtest.h>

#include "game/base/directories.h"
#include "game/formats/ini_file.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

TEST(IniFileTest, SectionsAndKeysAreFoundInAnyLetterCase) {
    // The first of two equal keys wins, and a number ends where its digits do. Quotes keep the
    // blanks inside them, only the first equals sign divides, and a section name may lack its
    // closing bracket.
    IniFile const file(
        "stray=1\r\n[ Header ]\r\n; Pitch=9\r\nPitch = 12 pixels\r\npitch=13\r\nName = \" A = B "
        "\"\r\n[Detail 1\nHeight=-4");
    EXPECT_EQ(file.Integer("HEADER", "pitch", 0), 12);
    EXPECT_EQ(file.Find("header", "name"), " A = B ");
    EXPECT_EQ(file.Integer("Detail 1", "Height", 0), -4);
    EXPECT_EQ(file.Integer("Detail 2", "Height", 5), 5);
    EXPECT_EQ(file.Find("header", "stray"), std::nullopt);
}

class TweaksTest : public testing::Test {
protected:
    TweaksTest() {
        SetDataRoots(folder / "player", folder / "shipped");
        InitTweaks();
        RegisterTweakGroup("Camera Parms", {&whole, &fixed, &real, &other});
    }
    // The group holds the addresses of members of this object, so it must be dropped before they
    // are gone.
    ~TweaksTest() override { InitTweaks(); }

    TemporaryFolder folder;
    std::int32_t whole = 1, other = 4;
    Fixed fixed = 2_fx;
    double real = 3;
};

TEST_F(TweaksTest, ControlsAreReadByTheirType) {
    folder.Make("shipped/tweak/zor3d.twk", R"([camera parms]
NumCtrl=9
Ctrl0_Value=-12
Ctrl1_Value=-0.25
Ctrl1_DataType=fxpt
Ctrl2_Value=1.5
Ctrl2_DataType=double
Ctrl3_Value=1.5
Ctrl3_DataType=fxpt
Ctrl4_Value=99
)");
    LoadTweakFile("zor3d.twk");
    EXPECT_EQ(whole, -12);
    EXPECT_EQ(fixed, -0.25_fx);
    EXPECT_EQ(real, 1.5);
    // A fixed-point number has 16 bits of fraction; put into a whole number, 1.5 leaves its raw
    // value, 1.5 * 65536 = 98304. Ctrl4 has no variable to go to.
    EXPECT_EQ(other, 98304);
}

TEST_F(TweaksTest, WhatAFileLacksOrMistakesStaysAsItIs) {
    folder.Make("shipped/tweak/zor3d.twk", R"([Camera Parms]
NumCtrl=4
Ctrl0_Value=8
Ctrl0_DataType=double
Ctrl2_Value=8
Ctrl3_Value=much
)");
    LoadTweakFile("zor3d.twk");
    LoadTweakFile("missing.twk");
    // A double is not written over a whole number, nor a whole number over the double below.
    EXPECT_EQ(whole, 1);
    EXPECT_EQ(fixed, 2_fx);
    EXPECT_EQ(real, 3);
    // Unlike a missing value, one that is no number is stored, as zero.
    EXPECT_EQ(other, 0);
}

TEST_F(TweaksTest, AGroupCanBeReadFromAnotherFile) {
    folder.Make("shipped/tweak/zor3d.twk", "[Camera Parms]\nRedirect=mine.twk\nNumCtrl=1\nCtrl0_Value=5\n");
    // This file sends the reader back to the first, and the redirect is not followed again. It is
    // also found under another letter case and in the player's folder.
    folder.Make("player/tweak/Mine.twk", "[Camera Parms]\nRedirect=zor3d.twk\nNumCtrl=1\nCtrl0_Value=6\n");
    LoadTweakFile("zor3d.twk");
    EXPECT_EQ(whole, 6);
}

}  // namespace
}  // namespace tarmavox
