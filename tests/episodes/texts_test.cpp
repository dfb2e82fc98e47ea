// All that the episodes say fits where it is shown, and can be heard.
#include "game/base/directories.h"
#include "game/career/player.h"
#include "game/career/scenarios/scenario_registry.h"
#include "game/display/font.h"
#include "game/formats/wave_file.h"
#include "tests/episodes/blind_game.h"

namespace tarmavox {
namespace {

// Bold unless a style is given; the titles in the list are measured with style 0.
int WidthOf(std::string const& text, int height, int style = kBold) {
    return MFont("Arial", height, 0, style).MeasureText(text)->width;
}

TEST_F(BlindGame, EveryTitleBriefingAndLineFitsItsPlace) {
    constexpr int kListWidth = 190, kScreenWidth = 639, kPanelWidth = 628;
    constexpr TextSize kTelevision{429, 198};
    for (int channel = 0; channel < kChannelCount; ++channel) {
        // An ASSERT, so a wrong count ends the test before the scenarios of that channel are
        // measured.
        ASSERT_EQ(ScenarioRegistry().GetChannelScenarios(channel)->size(), 6u);
        for (auto const& [title, scenario] : *ScenarioRegistry().GetChannelScenarios(channel)) {
            SCOPED_TRACE(title);
            EXPECT_LE(WidthOf(title, 14, 0), kListWidth);
            MFont const usual("Arial", 16, 0, kBold);
            // FitText works on a copy. If the line height is the same afterwards, the text had
            // room at the usual size and the font was not made smaller.
            MFont fitted = usual;
            fitted.FitText(scenario.m_introText, kTelevision);
            EXPECT_EQ(fitted.LineHeight(), usual.LineHeight());
            for (auto const& [id, group] : scenario.m_eventGroups)
                EXPECT_LE(WidthOf(group.m_message0, 18), kScreenWidth);
            for (ScenarioEvent const& event : scenario.m_events) {
                EXPECT_LE(WidthOf(event.m_message0, 18), kScreenWidth);
                // The label is measured with a direction behind it, so the panel must have room
                // for both.
                EXPECT_LE(WidthOf(event.m_label + " Southwest", 16), kPanelWidth);
            }
        }
    }
}

// An event without a sound passes. For the others the file must open from the folder of sounds,
// and a failure prints its name.
TEST_F(BlindGame, EverySoundOfAnEpisodeIsShipped) {
    for (int channel = 0; channel < kChannelCount; ++channel)
        for (auto const& [title, scenario] : *ScenarioRegistry().GetChannelScenarios(channel))
            for (ScenarioEvent const& event : scenario.m_events)
                EXPECT_TRUE(event.m_sound.empty() || WaveFile::Open(GetPath(DirSounds, event.m_sound)))
                    << event.m_sound;
}

}  // namespace
}  // namespace tarmavox
