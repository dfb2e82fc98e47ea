/*
 * Checks the campaign's money and points, its points goal, the names of a career city's files and
 * the reading of a saved career. The tests share one current campaign, so those that change it
 * begin with StartSingleCityCampaign. The goal test also reads its numbers from a tweak file in a
 * temporary folder, which has to be made, registered and loaded in that order before a goal is
 * asked for.
 */
#include "game/citylife/records/campaign.h"

#include <gtest/gtest.h>

#include "game/base/directories.h"
#include "game/formats/kiff.h"
#include "game/formats/tweaks.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

TEST(CampaignTest, MoneyAndPointsStayWithinTheirLimits) {
    StartSingleCityCampaign("town.pvx");
    EXPECT_EQ(CurrentCampaign().player.money, 1000);
    AddMoney(-5000);
    AddPoints(-1);
    EXPECT_EQ(CurrentCampaign().player.money, 0);
    EXPECT_EQ(CurrentCampaign().player.points, 0);
    // The first round lifts both totals from 0 to INT32_MAX; the second would overflow a 32-bit
    // integer and has to stop at the limit instead.
    for (int i = 0; i < 2; ++i) AddMoney(INT32_MAX), AddPoints(INT32_MAX);
    EXPECT_EQ(CurrentCampaign().player.money, INT32_MAX);
    EXPECT_EQ(CurrentCampaign().player.points, INT32_MAX);
}

TEST(CampaignTest, TheGoalOfASingleCityLiesBetweenThoseOfTheCareer) {
    TemporaryFolder const folder;
    SetDataRoots(folder / "player", folder / "shipped");
    folder.Make("shipped/tweak/zor3d.twk",
                "[city0]\nNumCtrl=11\nCtrl9_Value=100\n[city29]\nNumCtrl=11\nCtrl9_Value=400\n");
    InitTweaks();
    RegisterCityTableTweaks();
    LoadTweakFile("zor3d.twk");
    StartSingleCityCampaign("town.pvx");
    for (int const difficulty : {0, 1, 2, 3}) {
        CurrentCampaign().levels.levels[0] = difficulty;
        // Difficulty 0 gives the 100 of city0 and difficulty 3 the 400 of city29, with 200 and 300
        // at even steps between them.
        EXPECT_EQ(GetPointsGoal(), 100 * (1 + difficulty));
    }
    // The loop has left the difficulty at 3, whose goal is 400, so too few points can't be the
    // reason for the refusal below.
    AddPoints(400);
    EXPECT_FALSE(CareerGoalReached()) << "a single city is no career";
    CurrentCampaign().levels.levels[0] = INT32_MAX;
    EXPECT_EQ(GetPointsGoal(), INT32_MAX);
    InitTweaks();
}

TEST(CampaignTest, ACareersCityHasTwoFilms) {
    EXPECT_EQ(BuildCareerFileName(CareerFile::kCity, "city3"), "city3.pvx");
    EXPECT_EQ(BuildCareerFileName(CareerFile::kSmallFilm, "city3"), "city3_s.smk");
    EXPECT_EQ(BuildCareerFileName(CareerFile::kBigFilm, "city3"), "city3_b.smk");
}

// A saved career in a city that doesn't exist would reach beyond the table of cities.
TEST(CampaignTest, ASavedCareerNamesOneOfThirtyCities) {
    for (int const city : {0, 29, 30, -1}) {
        ByteWriter record;
        record.Zeros(12);
        // The city's number lies at byte 12 and the money at 12 + 4 + 4 + 64 = 84.
        record.U32Le(city);
        record.Zeros(4 + 64);
        record.U32Le(777);  // money
        record.Zeros(20);
        KiffWriter file({"HVRN"_tag, "CRER"_tag, 1});
        file.Add("CINF"_tag, record.Data());
        auto const campaign = ReadSavedCampaign(*KIFF::FromBytes(file.Finish()));
        EXPECT_EQ(campaign.has_value(), city >= 0 && city < 30) << city;
        if (campaign) {
            EXPECT_EQ(campaign->player.money, 777);
        }
    }
}

}  // namespace
}  // namespace tarmavox
