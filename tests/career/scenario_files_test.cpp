// What the game finds in its folders: the scenarios of the channels, and their sounds.
#include "game/career/scenarios/scenario_registry.h"
#include "game/career/scenarios/scenario_sounds.h"
#include "tests/sound/sound_fixture.h"

namespace tarmavox {
namespace {

class ScenarioFilesTest : public SoundFixture {
protected:
    // The registry lists a scenario by the name stored in it, so file name and name are given
    // separately.
    void PutScenario(std::string const& file, std::string const& name, std::string const& intro) const {
        CScenario scenario;
        scenario.m_name = name;
        scenario.m_introText = intro;
        Bytes const bytes = scenario.Write();
        // The size is passed along because the bytes may contain zeros, at which a plain C string
        // would end.
        folder.Make(file.c_str(), std::string(reinterpret_cast<char const*>(bytes.data()), bytes.size()));
    }
};

// Of the five files, b.scn repeats the name in a.scn and is dropped, and e.scn can't be read. Race
// and race differ by case and both stay, which with the last name makes 3.
TEST_F(ScenarioFilesTest, AChannelListsTheShippedAndThePlayersScenariosByName) {
    PutScenario("shipped/scenarios/Doofus/a.scn", "race", "small");
    PutScenario("shipped/scenarios/Doofus/b.scn", "race", "the same name again");
    PutScenario("player/scenarios/doofus/C.SCN", "Race", "capital");
    PutScenario("player/scenarios/doofus/d.scn", "\xC4rger", "");
    folder.Make("player/scenarios/doofus/e.scn", "no scenario");
    CScenarioRegistry registry;
    registry.Build();
    // Added between two calls of Build. None of the texts expected below is the one from this
    // file.
    PutScenario("player/scenarios/Race/late.scn", "late", "late");
    registry.Build();

    EXPECT_EQ(registry.GetChannelScenarios(1)->size(), 3u);
    EXPECT_EQ(registry.GetChannelScenarios(5), nullptr);
    struct {
        int channel, index;
        // Index -3 is taken as 0, where the capital R sorts first. Index 2 has an empty intro and
        // index 3 lies past the end, and both give the stock text.
        char const* text;
    } const cases[] = {{1, -3, "capital"},        {1, 1, "small"},           {1, 2, "To Be Announced"},
                       {1, 3, "To Be Announced"}, {4, 0, "To Be Announced"}, {9, 0, "To Be Announced"}};
    for (auto const& c : cases)
        EXPECT_EQ(registry.GetScenarioIntroTextAt(c.channel, c.index), c.text) << c.index;
}

TEST_F(ScenarioFilesTest, AFifthSoundTakesThePlaceOfTheOneThatBeganLongestAgo) {
    for (char const name : std::string("abcde"))
        Put((std::string("shipped/sound/talk/") + name + ".wav").c_str(), Steady(44100, 1000));
    ScenarioSoundCache sounds;
    // The cache holds four sounds. Playing a again makes b the one that began longest ago, so e
    // takes the place of b.
    for (char const name : std::string("abcdae"))
        EXPECT_TRUE(sounds.Play(std::string("talk\\") + name + ".wav"));
    EXPECT_TRUE(sounds.Holds("talk\\a.wav"));
    EXPECT_FALSE(sounds.Holds("talk\\b.wav"));
    EXPECT_GT(Listen().left, 100);
    // Replacing the cache with an empty one has to stop the sounds it held.
    sounds = {};
    EXPECT_NEAR(Listen().left, 0, 4);
}

TEST_F(ScenarioFilesTest, OnlySoundsBelowTheSoundFolderArePlayed) {
    Put("shipped/sound/in.wav", Steady(100, 1000));
    // This file does exist, so it's refused for where it lies and not for being missing. Even
    // ../sound/in.wav is refused, though it leads back to a sound that may be played. An empty
    // name counts as played.
    std::string const outside = Put("shipped/out.wav", Steady(100, 1000));
    ScenarioSoundCache sounds;
    EXPECT_TRUE(sounds.Play(""));
    EXPECT_TRUE(sounds.Play("in.wav"));
    for (std::string const name :
         {"..\\out.wav", "../sound/in.wav", "/in.wav", "c:in.wav", outside.c_str(), "none.wav"})
        EXPECT_FALSE(sounds.Play(name)) << name;
}

}  // namespace
}  // namespace tarmavox
