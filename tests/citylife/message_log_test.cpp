/*
 * Checks the game's log: how an entry becomes a sentence, how many entries are kept, who gets to
 * see them and how they are read from a saved game. Entries go through AddEntry, where the Keep
 * argument decides between showing and storing, or come from the CLOG records of a file.
 */
#include "game/citylife/records/message_log.h"

#include <gtest/gtest.h>

#include "game/formats/kiff.h"

namespace tarmavox {
namespace {

TEST(MessageLogTest, EntriesReadAsSentences) {
    // A number of -1 leaves the number out, as in "Rescue:" beside "Rescue 3:". For a city the
    // first value chooses between entering, 0, and leaving, 1, and only entering names the file.
    struct {
        LogRecord entry;
        char const* text;
    } const cases[] = {
        {{LogKind::kText, -1, {}, "Hello"}, "Hello"},
        {{LogKind::kStarted, 3, {336, 1, 0}}, "Rescue 3: Started Directly "},
        {{LogKind::kEnded, -1, {336, 20, 300}}, "Rescue: Ended, Award: 20 Points, 300 Bucks"},
        {{LogKind::kCity, 0, {0}, "Millrun", "millrun.pvx"}, "Entered City: Millrun, millrun.pvx"},
        {{LogKind::kCity, 0, {1}, "Millrun", "millrun.pvx"}, "Exited City: Millrun"},
        {{LogKind::kAdvancement, -1, {500}}, "Career Advancement, Award: 500 Bucks"},
    };
    for (auto const& c : cases) EXPECT_EQ(FormatRecord(c.entry), c.text);
}

TEST(MessageLogTest, TheOldestHundredGoWhenFiveHundredAreKept) {
    MessageLog log;
    for (int i = 0; i < 501; ++i) log.AddEntry({LogKind::kAdvancement, -1, {i}});
    EXPECT_EQ(log.Entries().size(), 401u);
    // Adding the 501st entry drops entries 0 to 99, so 401 are left and the first of them holds
    // 100.
    EXPECT_EQ(log.Entries().front().values[0], 100);
}

TEST(MessageLogTest, ANoticeIsShownAndNotKeptAndATravelKeptAndNotShown) {
    MessageLog log;
    std::string shown;
    log.SetListener([&](std::string const& text) { shown = text; });
    log.AddEntry({LogKind::kNotice, -1, {675}}, MessageLog::Keep::kNo);
    EXPECT_EQ(shown, "Object Textures On");
    EXPECT_TRUE(log.Entries().empty());
    log.AddEntry({LogKind::kCity, 0, {0}, "Millrun", "millrun.pvx"}, MessageLog::Keep::kUnseen);
    // The listener still holds the notice's text, which shows that it was not called for the
    // travel.
    EXPECT_EQ(shown, "Object Textures On");
    EXPECT_EQ(log.Entries().size(), 1u);
}

// Their texts need no end mark, and their records may be shorter than their kind asks for.
TEST(MessageLogTest, SavedEntriesAreReadWithinTheirOwnBytes) {
    ByteWriter text;
    for (int const word : {1, 1234, -1, 0}) text.U32Le(word);
    text.Put(std::as_bytes(std::span(std::string_view("No end mark"))));
    ByteWriter shortRecord;
    // The record stops after its third word, where the values of an ended mission would follow;
    // those must come out empty instead of being read from beyond its end.
    for (int const word : {6, 1234, 2}) shortRecord.U32Le(word);
    ByteWriter unknown;
    for (int const word : {12, 1234, 2}) unknown.U32Le(word);
    KiffWriter file({"HVRN"_tag, "USER"_tag, 1});
    for (ByteWriter const* record : {&text, &shortRecord, &unknown}) file.Add("CLOG"_tag, record->Data());

    MessageLog log;
    log.LoadFromFile(*KIFF::FromBytes(file.Finish()));
    // Three records went in; the one with the unknown kind 12 is passed over without stopping the
    // reading.
    ASSERT_EQ(log.Entries().size(), 2u);
    EXPECT_EQ(log.Entries()[0].text, "No end mark");
    EXPECT_EQ(log.Entries()[1], (LogRecord{LogKind::kEnded, 2, {}, "", "", 1234}));
}

}  // namespace
}  // namespace tarmavox
