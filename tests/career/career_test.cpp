/*
 * Writes, reads, cuts and corrupts career files in a temporary folder, and checks what the reader
 * and the shared player object make of them. The fixture points the data roots at that folder, so
 * a career created for Kim is saved in the very file that Damage replaces. Episodes run in a fixed
 * order: StartEpisode, changes of cash, FinishEpisode on the channel, then EndEpisode on the
 * player, after which the career file has been written if it could be. The tests that use the
 * player end with Reset, so that no career is carried over to the next one.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <span>

#include "game/base/directories.h"
#include "game/career/career_file.h"
#include "game/career/player.h"
#include "game/catalogue/item_catalogue.h"
#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

class CareerTest : public testing::Test {
protected:
    CareerTest() {
        if (Catalogue().Items().empty()) Catalogue().BuildCatalog();
        // Has to come before GetSavePath, whose answer depends on the roots.
        SetDataRoots(folder_ / "player", folder_ / "shipped");
        file_ = GetSavePath(DirRoot, "games/careers/Kim.tmv");
    }
    // Sets a damaged frame, a mod and some gas to values other than the defaults, so that a part
    // lost between writing and reading shows up.
    static CCarConfig SomeCar(std::string const& name) {
        CCarConfig car;
        car.name = name;
        car.frame.id = Catalogue().FindFirst(kBodyItem);
        car.frame.maximum = 50;
        car.frame.damage[2] = 7;
        car.mods = {Catalogue().FindItemIdByName("radar")};
        car.gas = 90;
        return car;
    }

    // Without waiting for the disk, unlike the game. A new file isn't flushed when it's closed.
    void Damage(std::span<std::byte const> bytes) const {
        std::filesystem::remove(file_);
        // The stream is a temporary, so it's closed at the end of this statement and the caller
        // can read the file at once.
        std::ofstream(file_, std::ios::binary)
            .write(reinterpret_cast<char const*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    }

    TemporaryFolder folder_;
    std::filesystem::path file_;
};

TEST_F(CareerTest, ANewCareerIsAWholeFileOfItsStatedLength) {
    CareerRecord career;
    ASSERT_TRUE(WriteCareerFile(career, file_));
    EXPECT_EQ(std::filesystem::file_size(file_), 1255u);
    EXPECT_TRUE(ReadCareerFile(file_));
}

// Negative cash, channel 2, a car without a name and the second car as the selected one all differ
// from a fresh record, so a field that was dropped couldn't pass by chance. The second finished
// episode is left wholly empty and has to come back too.
TEST_F(CareerTest, ACareerIsReadBackAsItWas) {
    CareerRecord career;
    career.playerName = "Kim";
    career.totals.won = 1;
    career.channel = 2;
    CChannel& channel = career.channels[2];
    channel.SetCash(-7);
    channel.AddCar(SomeCar("Thunder"));
    channel.AddCar(SomeCar(""));
    channel.SelectCar(1);
    channel.finished = {{{.kills = 3, .rating = 44, .won = 1}, "Zippy 1"}, {}};
    ASSERT_TRUE(WriteCareerFile(career, file_));
    auto const copy = ReadCareerFile(file_);
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->playerName, "Kim");
    EXPECT_EQ(copy->totals, career.totals);
    EXPECT_EQ(copy->channel, 2);
    EXPECT_EQ(copy->channels[2].totals, channel.totals);
    EXPECT_EQ(copy->channels[2].finished, channel.finished);
    EXPECT_EQ(copy->channels[2].SelectedCarIndex(), 1);
    ASSERT_EQ(copy->channels[2].Cars().size(), 2u);
    CCarConfig const& car = copy->channels[2].Cars()[0];
    EXPECT_EQ(car.name, "Thunder");
    EXPECT_EQ(car.frame.id, Catalogue().FindFirst(kBodyItem));
    EXPECT_EQ(car.frame.damage[2], 7);
    EXPECT_EQ(car.mods.size(), 1u);
    EXPECT_EQ(car.gas, 90);
}

TEST_F(CareerTest, ADamagedFileChangesNothing) {
    ASSERT_TRUE(Player().CreateCareer("Kim", GameKind::kCareer));
    Player().Channel().AddCar(SomeCar("Thunder"));
    Player().SetCash(500);
    ASSERT_TRUE(Player().SaveCareer());
    Bytes const whole = *platform::ReadFile(file_);
    // Cuts the file to 0, 11, 22 and so on, always shorter than the whole, so every load has to
    // fail.
    for (std::size_t length = 0; length < whole.size(); length += 11) {
        Damage(std::span(whole).first(length));
        ASSERT_FALSE(Player().LoadCareer(file_)) << length;
    }
    // Starts at the header's length and puts 0xFF in one byte at a time, each time in a new copy.
    // Nothing is expected of the result, because a changed value may still make a readable file.
    for (std::size_t at = 20; at < whole.size(); ++at) {
        Bytes wrong = whole;
        wrong[at] = std::byte{0xFF};
        Damage(wrong);
        Player().LoadCareer(file_);  // whatever it says, it does no harm
    }
    // After all those loads, the intact file still has to bring back the 500 saved at the start.
    Damage(whole);
    EXPECT_TRUE(Player().LoadCareer(file_));
    EXPECT_EQ(Player().GetCash(), 500);
    Player().Reset();
}

// Spoils the id of one chunk after another. The reader may refuse the file, but if it accepts it,
// each channel must still have its car, its gas and its episode. That's why every channel gets one
// of each.
TEST_F(CareerTest, NoWrongChunkIdLosesACarOrAnEpisodeUnnoticed) {
    CareerRecord career;
    for (CChannel& channel : career.channels) {
        channel.AddCar(SomeCar("Thunder"));
        channel.finished = {{{.won = 1}, "Pilot"}};
    }
    ASSERT_TRUE(WriteCareerFile(career, file_));
    Bytes const whole = *platform::ReadFile(file_);
    auto const file = KIFF::FromBytes(whole);
    // The first chunk's id lies at 28. A chunk is 8 bytes of head and then its data without
    // padding, so one with 12 bytes of data moves this on by 20.
    std::size_t at = 28;
    for (KiffChunk const& chunk : file->Chunks()) {
        Bytes wrong = whole;
        // Flipping the top bit turns an ASCII letter into a byte outside ASCII, so the id can't
        // become another one made of plain letters.
        wrong[at] ^= std::byte{0x80};
        Damage(wrong);
        if (auto const read = ReadCareerFile(file_)) {
            for (CChannel const& channel : read->channels) {
                ASSERT_EQ(channel.finished.size(), 1u) << at;
                ASSERT_EQ(channel.Cars().size(), 1u) << at;
                ASSERT_EQ(channel.Cars()[0].gas, 90) << at;
            }
        }
        at += 8 + chunk.data.size();
    }

    Bytes otherLength = whole;
    // Makes the length in the header wrong while every chunk stays intact.
    otherLength[20] ^= std::byte{1};
    Damage(otherLength);
    EXPECT_TRUE(ReadCareerFile(file_)) << "the header's length decides nothing";
}

TEST_F(CareerTest, ACarWhoseValuesAreOutOfOrderIsRefused) {
    KiffWriter writer({});
    WriteCarRecord(SomeCar("Thunder"), writer);
    auto const file = KIFF::FromBytes(writer.Finish());
    using Chunks = std::vector<KiffChunk>;
    // Leaves out the first chunk, because ReadCarRecord expects the run that follows it.
    Chunks const record(file->Chunks().begin() + 1, file->Chunks().end());
    auto const find = [](Chunks& chunks, Tag id) { return std::ranges::find(chunks, id, &KiffChunk::id); };
    // Applies one change to a fresh copy of the record, so no case affects the next, and tells
    // whether the car can still be read.
    auto const isRead = [&](auto change) {
        Chunks chunks = record;
        change(chunks);
        ChunkRun run = chunks;
        return ReadCarRecord(run).has_value();
    };
    // A chunk with an unknown id in the middle is passed over. The next three show that known
    // chunks may not swap places, be missing or come twice.
    EXPECT_TRUE(isRead([&](Chunks& c) { c.insert(find(c, "MILE"_tag), {"NEWS"_tag, {}}); }));
    EXPECT_FALSE(isRead([&](Chunks& c) { std::iter_swap(find(c, "MAXG"_tag), find(c, "GAS "_tag)); }));
    EXPECT_FALSE(isRead([&](Chunks& c) { c.erase(find(c, "MILE"_tag)); }));
    EXPECT_FALSE(isRead([&](Chunks& c) { c.insert(c.end() - 1, KiffChunk(*find(c, "CMID"_tag))); }));
}

TEST(StatisticsTest, HugeCountersStopAtTheirLimits) {
    constexpr int kMost = std::numeric_limits<int>::max();
    CEpisode episode{{.earnings = kMost, .kills = kMost, .cash = kMost - 1}, ""};
    // Cash is one below the limit here, so adding 5 has to stop at the limit instead of
    // overflowing. Adding the episode to itself then tries the same with every counter.
    episode.AddEarnings(5);
    episode.CountKill();
    episode.Add(episode);
    EXPECT_EQ(episode.cash, kMost);
    EXPECT_EQ(episode.kills, kMost);
    EXPECT_EQ(episode.ComputeRating(), 33);
}

TEST(StatisticsTest, ALossNeverTakesThePlaceOfAWin) {
    CChannel channel;
    // The win comes first and both runs have the same name, so the second RecordEpisode has to
    // leave the kept result alone.
    for (CStatistics const run : {CStatistics{.kills = 1, .frags = 9, .completed = 1, .won = 1},
                                  CStatistics{.kills = 1, .completed = 1}}) {
        channel.episode = {run, "Pilot"};
        channel.RecordEpisode();
    }
    EXPECT_EQ(channel.GetEpisodeInfo("Pilot"), EpisodeResult::kWon);
}

TEST_F(CareerTest, ALostEpisodeCostsNothingButItsResultIsNoted) {
    ASSERT_TRUE(Player().CreateCareer("Kim", GameKind::kCareer));
    Player().SelectChannel(1);
    Player().SetCash(500);
    // Puts the 500 in the file before the first loss, so there is a saved state to compare with.
    Player().SaveCareer();
    // In the second round the file is removed during the episode. The 500 must then come from
    // memory, and the load at the end succeeds only if the file was written anew.
    for (bool const fileIsGone : {false, true}) {
        Player().SetScenarioSettings({.startMoney = 100});
        Player().StartEpisode("Zippy 1");
        Player().Channel().SpendCash(250);
        if (fileIsGone) std::filesystem::remove(file_);
        Player().Channel().FinishEpisode(false);
        Player().EndEpisode();
        EXPECT_EQ(Player().GetCash(), 500);
        EXPECT_EQ(Player().Channel().GetEpisodeInfo("Zippy 1"), EpisodeResult::kLost);
        ASSERT_TRUE(Player().LoadCareer(file_));
        EXPECT_EQ(Player().GetCash(), 500);
    }
    Player().Reset();
}

TEST_F(CareerTest, AWinThatCouldNotBeSavedOutlastsTheNextLoss) {
    ASSERT_TRUE(Player().CreateCareer("Kim", GameKind::kCareer));
    Bytes const beforeTheWin = *platform::ReadFile(file_);
    for (bool const won : {true, false}) {
        Player().StartEpisode(won ? "First" : "Second");
        Player().Channel().AddCash(700);
        Player().Channel().FinishEpisode(won);
        Player().EndEpisode();
        // The file goes back to its state before the win while the player object still holds it.
        // The loss that follows must save 700: neither 0, as in the old file, nor 1400 with the
        // lost episode's earnings.
        if (won) Damage(beforeTheWin);  // as a full disk leaves it
    }
    ASSERT_TRUE(Player().LoadCareer(file_));
    EXPECT_EQ(Player().GetCash(), 700);
    EXPECT_EQ(Player().Channel().GetEpisodeInfo("First"), EpisodeResult::kWon);
    Player().Reset();
}

TEST_F(CareerTest, AWinThatCouldNotBeSavedIsSavedLater) {
    ASSERT_TRUE(Player().CreateCareer("Kim", GameKind::kCareer));
    std::filesystem::path const folder = file_.parent_path();
    std::filesystem::remove_all(folder);
    // A plain file under the folder's name keeps the folder from being made, so the save after the
    // win has to fail.
    std::ofstream(folder) << "in the way";
    Player().StartEpisode("First");
    Player().Channel().AddCash(700);
    Player().Channel().FinishEpisode(true);
    Player().EndEpisode();
    EXPECT_FALSE(Player().RetrySave());

    std::filesystem::remove(folder);
    std::filesystem::create_directories(folder);
    // The win was kept in memory, and with the folder back the same call that failed above writes
    // it.
    EXPECT_TRUE(Player().RetrySave());
    ASSERT_TRUE(Player().LoadCareer(file_));
    EXPECT_EQ(Player().GetCash(), 700);
    Player().Reset();
}

// Each case finishes the only scenario in the list, which is therefore also the last. The movies
// are compared in order: channel 4 shows its newspaper before the finale, the other winners after
// their own movie. Channel 2 loses first and then wins the same scenario, and the win must decide
// what is shown.
TEST_F(CareerTest, TheLastScenarioOfAChannelEndsItsStory) {
    ASSERT_TRUE(Player().CreateCareer("Kim", GameKind::kCareer));
    struct {
        int channel;
        bool won;
        std::vector<std::string> movies;
    } const cases[] = {{2, false, {"mix_balose.smk"}},
                       {2, true, {"mix_bawin.smk", "paperba.smk"}},
                       {1, true, {"mix_zippywin.smk", "paperzippy.smk"}},
                       {3, true, {"mix_grannywin.smk", "papergranny.smk"}},
                       {4, true, {"paperracer.smk", "mix_finale.smk"}}};
    for (auto const& c : cases) {
        Player().SelectChannel(c.channel);
        Player().StartEpisode("Last");
        Player().Channel().FinishEpisode(c.won);
        Player().EndEpisode();
        EXPECT_EQ(Player().GetEpisodeMovies({"Last"}, ""), c.movies) << c.channel;
    }
    Player().SelectChannel(0);
    // With no list of scenarios, the name that is passed picks the movie.
    EXPECT_EQ(Player().GetEpisodeMovies({}, "the_granny_one"),
              std::vector<std::string>{"mix_grannylose.smk"});
    Player().Reset();
}

TEST_F(CareerTest, ANameThatIsNoFileNameMakesNoCareer) {
    // The name becomes part of a file name, so an empty one, the parent folder, both kinds of
    // slash and a colon are all refused.
    for (char const* const name : {"", "..", "a/b", "a\\b", "c:x"})
        EXPECT_FALSE(Player().CreateCareer(name, GameKind::kCareer)) << name;
    Player().Reset();
}

}  // namespace
}  // namespace tarmavox
