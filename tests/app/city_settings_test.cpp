// What the command line and the settings file say about the city's life.
#include <gtest/gtest.h>

#include "game/app/settings.h"
#include "game/app/start_up.h"
#include "game/base/directories.h"
#include "game/citylife/camera_parms.h"
#include "game/formats/preferences.h"
#include "game/world/world_settings.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

// The first valid digit wins, as 4 does before 1. A digit outside the range, such as 5, leaves the
// usual 2, and so does a 4 without a dash or slash.
TEST(CitySettingsTest, ADigitChoosesHowBusyTheCityIs) {
    struct {
        std::vector<std::string> line;
        int level;
    } const cases[] = {{{}, 2}, {{"-1"}, 1}, {{"/3"}, 3}, {{"-4", "-1"}, 4}, {{"-5"}, 2}, {{"-g", "4"}, 2}};
    for (auto const& c : cases) {
        ParseCommandLine(CommandLine(c.line));
        EXPECT_EQ(CitySettings().activityLevel, c.level) << testing::PrintToString(c.line);
        // Otherwise the level of one case could pass for the default of the next.
        CitySettings() = {};
    }
}

TEST(CitySettingsTest, TheCamerasBlockComesBackOnlyWhole) {
    constexpr std::uint32_t kRecord = 0x5FFFFFF;
    TemporaryFolder const folder;
    SetDataRoots(folder / "player", folder / "shipped");
    CameraPrefs const usual = GetCameraPrefs(), own{1, 2, 3, 4, 5, 6, 7, 8, -9};
    // Clears the preferences and the camera in memory before loading, so that its own values can
    // come back only from the saved file.
    auto const startAgain = [&] {
        Preferences() = {};
        SetCameraPrefs(usual);
        CreatePreferences();
        return GetCameraPrefs();
    };
    EXPECT_EQ(startAgain(), usual);
    SetCameraPrefs(own);
    SavePreferences();
    EXPECT_EQ(startAgain(), own);

    // The camera has nine values. With only eight stored, none of them may be used.
    Preferences().SetWords(kRecord, std::span(own).first(8));
    ASSERT_TRUE(Preferences().Save());
    EXPECT_EQ(startAgain(), usual);
    Preferences() = {};
}

}  // namespace
}  // namespace tarmavox
