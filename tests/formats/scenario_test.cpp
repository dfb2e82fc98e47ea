/*
 * Checks how a CScenario is turned into a KIFF file and read back chunk by chunk. FileOf builds
 * files from hand-made chunks, with Words for their numbers, and Read parses such a file and
 * expects success. WithEverything gives a filled scenario that serves as the subject of the round
 * trip, as the base into which single faults are put, and as the state that a refused file must
 * leave untouched. Reading depends on the order of chunks in places: events count only after the
 * chunk that announces their number.
 */
#include "game/formats/scenario.h"

#include <gtest/gtest.h>

#include <functional>

#include "game/formats/kiff.h"

namespace tarmavox {
namespace {

using namespace std::string_literals;

struct Chunk {
    Tag id;
    std::string data;
};

// Each number becomes four bytes, lowest first: 0x70006 gives 06 00 07 00 and -1 gives four times
// FF.
std::string Words(std::initializer_list<int> words) {
    std::string bytes;
    for (int const word : words)
        for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(word >> shift);
    return bytes;
}

// The default type is the one that CScenario reads; the refusal test passes another.
Bytes FileOf(std::vector<Chunk> const& chunks, Tag type = "TMSC"_tag) {
    KiffWriter file({"MRDL"_tag, type, 100});
    for (Chunk const& chunk : chunks) file.Add(chunk.id, std::as_bytes(std::span(chunk.data)));
    return file.Finish();
}

CScenario Read(std::vector<Chunk> const& chunks) {
    CScenario scenario;
    EXPECT_TRUE(scenario.Read(FileOf(chunks)));
    return scenario;
}

// The values go by position, so a member added or moved in CScenario shifts those behind it.
// Different values in neighbouring members let the comparison show when one is read into another's
// place. The checkpoint at 127 stands on the highest coordinate allowed, since 128 is refused
// below.
CScenario WithEverything() {
    CScenario scenario{"town.pvx", "a",    "b",
                       "c",        "d",    "e",
                       "f",        "Name", 60,
                       -5,         2,      3,
                       4,          5,      0,
                       7,          8,      {1, 2, 3, 4, 5, 6},
                       {},         {},     {{3, 5}, {127, 0}},
                       {},         {}};
    scenario.m_aiGroups = {{2, 1, 6, -1, -1, 9, ScenarioAIGroup::kByEventGroup, 4, 40, 70, 11, 12, 3, 422}};
    scenario.m_events = {
        {1, ScenarioEvent::kArea, -20, 500, {0, -3, 2, 300, 4}, 2, "line", "banner", "x.wav", "label"},
        {-7, ScenarioEvent::kRogueHome, 0, 0, {}, 0, "", "", "only.wav", ""}};
    scenario.m_packages = {{2, 22, 1, 2, 3, 4, -1, {"0", "1", "2", "", "4", "5"}}};
    scenario.m_eventGroups = {{1, {ScenarioEventGroup::kFail, 1, "lost", "", ""}}, {-7, {}}};
    return scenario;
}

TEST(ScenarioFileTest, WhatIsWrittenIsReadAgain) {
    CScenario read;
    ASSERT_TRUE(read.Read(WithEverything().Write()));
    EXPECT_EQ(read, WithEverything());
}

TEST(ScenarioFileTest, ARaceIsWrittenChunkByChunk) {
    CScenario race;
    race.m_city = "a.pvx";
    race.m_name = "R";
    race.m_laps = 1;
    race.m_checkpoints = {{3, 5}};
    race.m_aiGroups = {{1, 1, 2, 6, 7, 0, ScenarioAIGroup::kByTime, 0, 80, 75, 8, 9, 3, 0}};
    race.m_episodeSettings = {0, 1, 50000, 1, 1, 2};
    race.m_eventGroups[4] = {ScenarioEventGroup::kFail, 1, "x", "y", ""};
    std::string const zero = Words({0}), empty = "\0"s;
    // The files are compared whole, so the order of chunks counts too. #EVS and #PKG are written
    // even when they are zero, and then no items follow. In ANAI the neighbours 6 and 7 share one
    // word, 7 * 65536 + 6 = 0x70006, as do 8 and 9, which makes twelve words out of fourteen
    // members. CHCK holds 3 and 5 in two bytes each. In EVTG the key 4, a further word and two
    // bytes come before the texts, which end with a zero each; one more zero closes the chunk.
    EXPECT_EQ(race.Write(), FileOf({{"CITY"_tag, "a.pvx\0"s},
                                    {"NAME"_tag, "R\0"s},
                                    {"TIME"_tag, zero},
                                    {"CHKB"_tag, zero},
                                    {"BNUS"_tag, zero},
                                    {"LOCX"_tag, zero},
                                    {"LOCY"_tag, zero},
                                    {"PACK"_tag, zero},
                                    {"AMMO"_tag, zero},
                                    {"LAPS"_tag, Words({1})},
                                    {"IANM"_tag, empty},
                                    {"ITXT"_tag, empty},
                                    {"WANM"_tag, empty},
                                    {"WTXT"_tag, empty},
                                    {"LANM"_tag, empty},
                                    {"LTXT"_tag, empty},
                                    {"PRGN"_tag, zero},
                                    {"#AIS"_tag, Words({1})},
                                    {"ANAI"_tag, Words({1, 1, 2, 0x70006, 0, 0, 0, 80, 75, 0x90008, 3, 0})},
                                    {"#EVS"_tag, zero},
                                    {"LABL"_tag, empty},
                                    {"#CHK"_tag, Words({1})},
                                    {"CHCK"_tag, "\3\0\5\0"s},
                                    {"EPSD"_tag, Words({0, 1, 50000, 1, 1, 2})},
                                    {"#PKG"_tag, zero},
                                    {"EVTG"_tag, Words({4, 1}) + "\1\0x\0y\0\0\0"s}}));
}

TEST(ScenarioFileTest, AFileWithoutChunksIsAnUnnamedScenario) {
    CScenario expected;
    // The name has to be set here because it comes from reading a file without NAME, not from the
    // constructor.
    expected.m_name = "Unnamed Scenario";
    EXPECT_EQ(Read({}), expected);
    EXPECT_EQ(expected.m_episodeSettings, (EpisodeSettings{0, 0, 0, 1, 1, 0}));
}

TEST(ScenarioFileTest, OnlyARaceStartsOnItsFirstCheckpoint) {
    // Without laps the start stays at the 9 from LOCX. With two laps the first checkpoint, at 3,
    // takes its place.
    for (int const laps : {0, 2}) {
        CScenario const read = Read({{"LOCX"_tag, Words({9})},
                                     {"LAPS"_tag, Words({laps})},
                                     {"#CHK"_tag, Words({1})},
                                     {"CHCK"_tag, "\3\0\5\0"s}});
        EXPECT_EQ(read.m_startX, laps ? 3u : 9u);
    }
}

TEST(ScenarioFileTest, EventsAreReadAsFarAsTheyMakeSense) {
    // Event 99 comes before any count and is dropped, 98 is forgotten when the second count starts
    // the list again, and 97 is one more than the three announced. In an event the fifth word is
    // the number of parameters, which follow it; then come a number and a word that tells whether
    // texts follow.
    CScenario const read = Read({{"EVNT"_tag, Words({99})},
                                 {"#EVS"_tag, Words({1})},
                                 {"EVNT"_tag, Words({98})},
                                 {"#EVS"_tag, Words({3})},
                                 {"EVNT"_tag, Words({1, 0, 0, 0, 3, 7, 8, 9, -5, 0}) + "unread\0"s},
                                 {"EVNT"_tag, Words({2, 0, 0, 0, 0, 1, 1}) + "a\0b\0\xCD\xCD"s},
                                 {"EVNT"_tag, Words({3, 0, 0, 0, 1'000'000'000, 6})},
                                 {"EVNT"_tag, Words({97})},
                                 {"LABL"_tag, "one\1\1no end"s}});
    // In event 1 the -5 arrives as 1, and the zero behind it leaves the text unread. In event 2
    // the two bytes after the second text are not taken for a third. Event 3 announces a thousand
    // million parameters but gets the one that is there. Labels are dealt out in order and end
    // with \1: the second is empty, and the last is dropped because its end is missing.
    std::vector<ScenarioEvent> const expected = {
        {1, ScenarioEvent::kKills, 0, 0, {7, 8, 9}, 1, "", "", "", "one"},
        {2, ScenarioEvent::kKills, 0, 0, {}, 1, "a", "b", "", ""},
        {3, ScenarioEvent::kKills, 0, 0, {6}, 0, "", "", "", ""}};
    EXPECT_EQ(read.m_events, expected);
}

TEST(ScenarioFileTest, TextsEndWithTheirSeparatorOrTheirChunk) {
    // NAME and the EVTG texts have no closing zero here, so they run to the end of their chunks.
    // Two groups share the key 1, and the first one stays.
    CScenario const read = Read({{"NAME"_tag, "no end"},
                                 {"#PKG"_tag, Words({2})},
                                 {"APAK"_tag, Words({0, 0, 0, 0, 0}) + "a\1b\1c\1d\1e\1f\1junk"},
                                 {"APAK"_tag, Words({0, 0, 0, 0, 0}) + "a\1rest"},
                                 {"EVTG"_tag, Words({1, 0}) + "\0\0first"s},
                                 {"EVTG"_tag, Words({1, 0}) + "\0\0second"s}});
    using Texts = std::array<std::string, 6>;
    EXPECT_EQ(read.m_name, "no end");
    // The file has the second and third texts in the opposite order from m_texts.
    EXPECT_EQ(read.m_packages[0].m_texts, (Texts{"a", "c", "b", "d", "e", "f"}));
    // The last text has no separator behind it, so it fills the remaining places as well.
    EXPECT_EQ(read.m_packages[1].m_texts, (Texts{"a", "rest", "rest", "rest", "rest", "rest"}));
    EXPECT_EQ(read.m_eventGroups.at(1).m_message0, "first");
}

TEST(ScenarioFileTest, ARefusedFileChangesNothing) {
    // Write does not check what it is given, so a bad value reaches the file. As the unchanged
    // scenario can be read, the refusal must come from the one change.
    auto const changed = [](std::function<void(CScenario&)> change) {
        CScenario scenario = WithEverything();
        change(scenario);
        return scenario.Write();
    };
    Bytes cutShort = WithEverything().Write();
    cutShort.resize(100);
    struct {
        char const* fault;
        Bytes file;
    } const cases[] = {
        {"cut short", cutShort},
        {"a career", FileOf({}, "TMSG"_tag)},
        {"four thousand million events", FileOf({{"#EVS"_tag, Words({-1})}})},
        {"a checkpoint short", FileOf({{"#CHK"_tag, Words({2})}, {"CHCK"_tag, Words({0})}})},
        {"start", changed([](CScenario& s) { s.m_startY = 128; })},
        {"checkpoint", changed([](CScenario& s) { s.m_checkpoints[1].x = 128; })},
        {"driver", changed([](CScenario& s) { s.m_aiGroups[0].m_startX = -2; })},
        {"home", changed([](CScenario& s) { s.m_aiGroups[0].m_homeY = 128; })},
        {"address", changed([](CScenario& s) { s.m_packages[0].m_tile2X = 65535; })},
    };
    for (auto const& c : cases) {
        // The scenario is filled beforehand, so a Read that stored some chunks before it found the
        // fault would be noticed.
        CScenario scenario = WithEverything();
        EXPECT_FALSE(scenario.Read(c.file)) << c.fault;
        EXPECT_EQ(scenario, WithEverything()) << c.fault;
    }
}

}  // namespace
}  // namespace tarmavox
