/*
 * Builds a tree of radio stations out of small files and checks which stations the radio finds,
 * what it keeps of its saved settings and what a station's programme gives out. Settings go
 * through Preferences: Save writes the words, Initialize reads them and Shutdown writes them back.
 * Programmes run against a standing clock, so a station's opening pause ends when a test sleeps
 * past it. The last test joins the two and listens to a radio that is turned down for voices.
 */
#include "game/sound/radio.h"

#include <algorithm>
#include <set>

#include "game/formats/preferences.h"
#include "platform/sound/sound_device.h"
#include "platform/steady_clock.h"
#include "tests/sound/sound_fixture.h"

namespace tarmavox {
namespace {

// Radio must use the same id, or it would not see what Save writes.
constexpr std::uint32_t kSettingsId = 0x5245494F;

class RadioTest : public SoundFixture {
protected:
    // Four folders hold a call sign file; in order of their names they are stations 0 bluegrass, 1
    // jazz, 2 mix and 3 rock. The folder "unnamed" has none and must not count.
    RadioTest() {
        for (char const* file :
             {"bluegrass/KYAL.id", "jazz/KJAZ.id", "mix/KMIX.id", "rock/KROC.id1", "rock/music/a.wav",
              "unnamed/x.wav", "jazz/music/b.wav", "bluegrass/music/f.wav", "mix/music/never.wav",
              "mix/dj/English/c.wav", "mix/jingle/English/d.wav"})
            folder.Make(("shipped/sound/radio/stations/" + std::string(file)).c_str());
        folder.Make("shipped/sound/radio/commercl/English/e.wav");
    }
    static void Save(std::vector<std::int32_t> const& words) { Preferences().SetWords(kSettingsId, words); }
};

TEST_F(RadioTest, AFolderWithACallSignIsAStation) {
    // The third word is the station; 99 lies past the four there are and becomes the last, 3.
    Save({10000, 1, 99, 1, 1, 1, 1});
    Radio radio;
    radio.Initialize();
    EXPECT_EQ(radio.GetStationCount(), 4);
    EXPECT_EQ(radio.Settings().station, 3);
    // Case is ignored and the shorter of the two names decides: "KM" finds KMIX, "KROCKS" finds
    // KROC, and an empty name fits the first station. The order of the cases matters, as the
    // unknown "WJAZ" must leave the 3 chosen just before it.
    struct {
        char const* name;
        bool found;
        int station;
    } const cases[] = {
        {"kjaz", true, 1}, {"KM", true, 2}, {"KROCKS", true, 3}, {"WJAZ", false, 3}, {"", true, 0}};
    for (auto const& c : cases) {
        EXPECT_EQ(radio.SelectStationByName(c.name), c.found) << c.name;
        EXPECT_EQ(radio.Settings().station, c.station) << c.name;
    }
    EXPECT_TRUE(radio.HasGenre(4));
    EXPECT_FALSE(radio.HasGenre(2));
    EXPECT_TRUE(radio.SelectStationByGenre(10));
    EXPECT_EQ(radio.Settings().station, 0);
    EXPECT_TRUE(radio.SelectStation(-3));
}

// The first three words are volume, switch and station. The switch counts as on only at 1, and a
// volume of 50 reads as switched off whatever the switch says. 90000 is cut to 10000, station -5
// becomes 0, and a list with too few words is dropped whole, leaving the defaults.
TEST_F(RadioTest, SettingsAreSavedAndNonsenseIsNot) {
    struct {
        std::vector<std::int32_t> saved;
        int volume;
        bool switchedOn;
        int station;
    } const cases[] = {
        {{5000, 1, 1, 1, 1, 1, 1}, 5000, true, 1},
        {{50, 1, 1, 1, 1, 1, 1}, 50, false, 1},
        {{5000, 7, 0, 1, 1, 1, 1}, 5000, false, 0},
        {{90000, 1, -5, 1, 1, 1, 1}, 10000, true, 0},
        {{5000, 1, 1}, 10000, true, 0},
    };
    for (auto const& c : cases) {
        Save(c.saved);
        Radio radio;
        radio.Initialize();
        EXPECT_EQ(radio.Settings().volume, c.volume);
        EXPECT_EQ(radio.Settings().switchedOn, c.switchedOn);
        EXPECT_EQ(radio.Settings().station, c.station);
    }
    {
        Radio radio;
        radio.Initialize();
        radio.SetSettings({.volume = 700, .station = 2, .commercials = false});
        radio.Shutdown();
    }
    std::array<std::int32_t, 7> words{};
    Preferences().GetWords(kSettingsId, words);
    // Fields that were not named keep their defaults; the 0 in the fifth place is commercials.
    EXPECT_EQ(words, (std::array<std::int32_t, 7>{700, 1, 2, 1, 0, 1, 1}));
}

TEST_F(RadioTest, WithoutStationsTheRadioStaysOff) {
    std::filesystem::remove_all(folder / "shipped");
    Radio radio;
    radio.Initialize();
    radio.TurnOn(true);
    radio.Update();
    EXPECT_FALSE(radio.IsOn());
    EXPECT_FALSE(radio.SelectStation(0));
}

// One wait of four seconds serves all of these programmes.
TEST_F(RadioTest, AProgrammeHasPausesMusicAndWhatThePlayerWants) {
    // The expected sets show where items come from: mixed music takes the other stations' folders,
    // so never.wav in mix's own is not heard. Without announcements the dj's c.wav drops out,
    // without commercials the jingle d.wav and the commercial e.wav.
    struct {
        char const* folder;
        RadioStation::Music music;
        RadioSettings settings;
        std::set<std::string> expected;
    } const cases[] = {
        {"mix", RadioStation::Music::kMixed, {}, {"a.wav", "b.wav", "c.wav", "d.wav", "e.wav", "f.wav"}},
        {"mix",
         RadioStation::Music::kMixed,
         {.announcements = false},
         {"a.wav", "b.wav", "d.wav", "e.wav", "f.wav"}},
        {"mix", RadioStation::Music::kMixed, {.commercials = false}, {"a.wav", "b.wav", "c.wav", "f.wav"}},
        {"rock", RadioStation::Music::kOwn, {.commercials = false}, {"a.wav"}},
        {"unknown", RadioStation::Music::kOwn, {.commercials = false}, {}},
    };
    // Each gives its first item; what that is, chance decides.
    constexpr int kListeners = 200;
    platform::StandingClock const clock;
    std::vector<std::vector<RadioStation>> stations;
    for (auto const& c : cases) {
        // The reference holds until the next emplace_back, which may move the outer vector's
        // elements.
        auto& same = stations.emplace_back(kListeners, RadioStation("", ""));
        for (RadioStation& station : same) {
            station = RadioStation(c.folder, "");
            station.Start(c.settings, c.music);
            EXPECT_FALSE(station.Next(c.settings, false)) << "the pause begins";
            EXPECT_FALSE(station.Next(c.settings, false));
        }
    }
    // Copied after Start, from a station that has music to give, so its silence can come only from
    // being disabled.
    RadioStation offTheAir = stations[3][0];
    offTheAir.SetEnabled(false);
    platform::SleepMs(4001);
    for (int turn = 0; turn < 20; ++turn) EXPECT_FALSE(offTheAir.Next({}, false));
    for (std::size_t i = 0; i < stations.size(); ++i) {
        std::set<std::string> heard;
        for (RadioStation& station : stations[i]) {
            std::optional<platform::Path> file;
            // A turn may yield nothing even after the pause, so each station gets up to 20 for its
            // first file.
            for (int turn = 0; turn < 20 && !file; ++turn) file = station.Next(cases[i].settings, false);
            if (file) heard.insert(file->filename());
        }
        EXPECT_EQ(heard, cases[i].expected) << i;
    }
}

TEST_F(RadioTest, TheRadioMakesRoomForVoices) {
    std::filesystem::remove_all(folder / "shipped");
    folder.Make("shipped/sound/radio/stations/only/KONE.id");
    Put("shipped/sound/radio/stations/only/music/a.wav", Steady(10 * 44100, 10000));
    Save({10000, 1, 0, 1, 1, 1, 1});
    platform::StandingClock const clock;
    Radio radio;
    radio.Initialize();
    radio.TurnOn(true);
    platform::SleepMs(4001);
    // Waits for the stream first, then uses up a tenth of a second of the ten that the file lasts.
    auto const loss = [] {
        platform::WaitForStreams();
        return Loss(Listen().left, 10000);
    };
    for (int turn = 0; turn < 8; ++turn) radio.Update();  // past what the station doesn't have
    ASSERT_EQ(loss(), 0);
    // Ducks are counted but their loss isn't added up: after two and one release the radio is
    // still 1000 down, not 2000.
    radio.Duck(true);
    radio.Duck(true);
    radio.Duck(false);
    EXPECT_EQ(loss(), 1000);
    // While ducked, a volume of 9500 doesn't lower the radio further to a loss of 1500; its own
    // 500 shows after the last release.
    radio.SetVolume(9500);
    EXPECT_EQ(loss(), 1000);
    radio.Duck(false);
    EXPECT_EQ(loss(), 500);
    radio.Duck(false);
    radio.TurnOn(false);
    EXPECT_FALSE(radio.IsOn());
    EXPECT_NEAR(Listen().left, 0, 3);
}

}  // namespace
}  // namespace tarmavox
