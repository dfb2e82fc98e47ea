/*
 * Writes the generated tweak file into an empty data folder, loads it and checks that the points
 * goal of a single-city campaign grows with the level.
 */
#include "content/tweaks.h"

#include <gtest/gtest.h>

#include "game/base/directories.h"
#include "game/citylife/records/campaign.h"
#include "game/formats/tweaks.h"
#include "platform/files.h"
#include "tests/base/temporary_folder.h"

namespace content {
namespace {

TEST(TweaksTest, HarderLevelsOfAFreeDriveAskForMorePoints) {
    tarmavox::TemporaryFolder const folder;
    std::filesystem::create_directories(folder / "tweak");
    platform::WriteFile(folder / "tweak/zor3d.twk", MakeTweakFile());
    // The file is loaded below by its bare name, so the data roots have to lead to this folder
    // first.
    tarmavox::SetDataRoots(folder / "", folder / "");
    tarmavox::InitTweaks();
    tarmavox::RegisterCityTableTweaks();
    tarmavox::LoadTweakFile("zor3d.twk");
    tarmavox::StartSingleCityCampaign("town.pvx");
    // Even level 0 has to ask for more than 1 point.
    int before = 1;
    for (int level = 0; level < 4; ++level) {
        tarmavox::CurrentCampaign().levels.levels[0] = level;
        EXPECT_GT(tarmavox::GetPointsGoal(), before) << level;
        before = tarmavox::GetPointsGoal();
    }
    EXPECT_GE(tarmavox::GetCityBonus(), 1000);
}

}  // namespace
}  // namespace content
