/*
 * Runs the editor's main dialog with clicks and keys and checks what the player gets: saved bytes,
 * labels, map colours and the boxes that open. Each test has its own dialog and folders from
 * EditorTest. A dialog that a button will open has to be announced before the press, in the order
 * of opening, because the press returns only when that dialog is closed. An unexpected dialog
 * fails the test, and so does an announced one that stays away. The functions at the top build the
 * files that the tests compare with or load.
 */
#include <sys/resource.h>

#include <csignal>

#include "tests/trovane/editor_fixture.h"
#include "trovane/course/city_map.h"

namespace trovane {
namespace {

using namespace std::string_literals;
namespace fs = std::filesystem;

constexpr std::uint32_t kWhite = 0xFFFFFF;

// A file that doesn't exist gives an empty string, so this can be called repeatedly while waiting
// for one to appear.
std::string Content(Path const& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Four bytes for each number, the lowest first: 300 becomes 2C 01 00 00.
std::string Words(std::initializer_list<std::size_t> words) {
    std::string bytes;
    for (std::size_t const word : words)
        for (int const shift : {0, 8, 16, 24}) bytes += static_cast<char>(word >> shift);
    return bytes;
}

// The length counts the tag and itself, eight bytes, as well as the data: a chunk with one word
// says 12. The tag is given in the order in which it stands in the file.
std::string Chunk(char const* storedTag, std::string const& data) {
    return storedTag + Words({data.size() + 8}) + data;
}

// A race over three tiles of the ring with two laps and two racers at Medium. The city is just a
// name here, so a test can put in one that differs in case or doesn't exist.
CScenario RaceIn(std::string const& city) {
    CScenario race;
    race.m_city = city;
    race.m_checkpoints = {{12, 10}, {30, 15}, {12, 20}};
    RaceSettings{"Other", 60, 5, 2, 2, Difficulty::kMedium}.ApplyTo(race);
    return race;
}

// Pins down the file format byte by byte, then loads the file and saves it again to see that
// nothing is lost or added.
TEST_F(EditorTest, ASavedRaceIsTheseBytes) {
    LoadCity();
    Type("Race Title", "Käse & Co€");
    Type("Time Limit", "300");
    Type("Checkpoint Time Bonus", "15");
    // From one lap, no racers and Easy, these keys lead to two laps, three racers and Hard.
    Key("Laps", Qt::Key_Up);
    Key("Racers", Qt::Key_Up, 3);
    Key("Race Difficulty", Qt::Key_Down, 2);
    Click({12, 10});
    Click({30, 15});
    Save("cheese.v2");

    // One byte for each letter, an ampersand doubled and a zero at the end. The s behind the
    // literals keeps that zero in the string.
    std::string const title = "K\xE4se && Co\x80\0"s, none = "\0"s;
    // The racers aren't all alike: the second of the three gets the faster numbers.
    std::string const slow = Chunk("IANA", Words({1, 1, 2, 0, 0, 0, 0, 80, 75, 0, 3, 0}));
    std::string const fast = Chunk("IANA", Words({1, 1, 2, 0, 0, 0, 0, 200, 180, 0, 4, 0}));
    std::string const chunks =
        Chunk("YTIC", "Ring.pvx\0"s) + Chunk("EMAN", title) + Chunk("EMIT", Words({300})) +
        Chunk("BKHC", Words({15})) + Chunk("SUNB", Words({0})) + Chunk("XCOL", Words({0})) +
        Chunk("YCOL", Words({0})) + Chunk("KCAP", Words({0})) + Chunk("OMMA", Words({15})) +
        Chunk("SPAL", Words({2})) + Chunk("MNAI", none) +
        Chunk("TXTI", "User created race course: " + title) + Chunk("MNAW", "mix_racerwinx.smk\0"s) +
        Chunk("TXTW", none) + Chunk("MNAL", "mix_racerlose.smk\0"s) + Chunk("TXTL", none) +
        Chunk("NGRP", Words({0})) + Chunk("SIA#", Words({3})) + slow + fast + slow +
        Chunk("SVE#", Words({0})) + Chunk("LBAL", none) + Chunk("KHC#", Words({2})) +
        Chunk("KCHC", "\x0C\0\x0A\0"s) + Chunk("KCHC", "\x1E\0\x0F\0"s) +
        Chunk("DSPE", Words({0, 1, 50000, 1, 1, 2})) + Chunk("GKP#", Words({0}));
    // The size in the header is that of the whole file. The part before the chunks takes 4 + 4 + 8
    // + 12 = 28 bytes.
    std::string const file = "KIFF" + Words({2}) + "LDRMCSMT" + Words({100, 28 + chunks.size(), 1}) + chunks;
    EXPECT_EQ(Content(Saved("cheese.v2.scn")), file);
    EXPECT_EQ(Shown("Race Title"), "Käse & Co€");

    Open();
    Load("cheese");
    EXPECT_EQ(Shown("Race Title"), "Käse & Co€");
    EXPECT_FALSE(IsModified());
    // The same name in capitals has to find the existing file, ask about it and write to it under
    // its old spelling. The dot in the name must not pass for the start of an extension.
    OnSaveDialog("CHEESE.V2");
    OnBox("Replace Scenario?", QMessageBox::Yes, "cheese.v2.scn");
    Press("Save Scenario");
    EXPECT_EQ(Content(Saved("cheese.v2.scn")), file);
}

// Letters go in one by one and a refused one is skipped, not the rest after it. The title drops
// the Cyrillic letter and stops at 20, the time limit keeps five digits and the bonus two, and ten
// steps up leave the racers at 8.
TEST_F(EditorTest, TheFieldsKeepTheirLimits) {
    Type("Race Title", "aЖb01234567890123456789");
    Type("Time Limit", "-1x234567");
    Type("Checkpoint Time Bonus", "1.23");
    Key("Laps", Qt::Key_Down);
    Key("Racers", Qt::Key_Up, 10);
    EXPECT_EQ(Shown("Race Title"), "ab012345678901234567");
    EXPECT_EQ(Shown("Time Limit"), "12345");
    EXPECT_EQ(Shown("Checkpoint Time Bonus"), "12");
    EXPECT_EQ(Shown("Laps"), "1");
    EXPECT_EQ(Shown("Racers"), "8");
    // Return in a field must not press a button or close the dialog.
    Key("Race Title", Qt::Key_Return);
    EXPECT_TRUE(dialog->isVisible());
}

// Walks once around the focus chain and writes the shortcut letter for a push button and an
// underscore for anything else that Tab reaches.
TEST_F(EditorTest, TabFollowsTheEye) {
    QStringList order;
    for (QWidget* at = dialog->nextInFocusChain(); at != dialog.get(); at = at->nextInFocusChain()) {
        // A widget with a focus proxy hands its focus on, and counting both would list one stop
        // twice.
        if (!(at->focusPolicy() & Qt::TabFocus) || at->focusProxy()) continue;
        auto const* const button = qobject_cast<QPushButton*>(at);
        order << (button ? button->shortcut().toString().right(1) : "_");
    }
    EXPECT_EQ(order.join("").toStdString(), "C______NSL_DEXA");
}

// Tile (15, 15) is no road, so the fourth click adds nothing and three labels remain.
TEST_F(EditorTest, LabelsAndRouteFollowTheLaps) {
    MakeRace();
    Click({15, 15});
    EXPECT_EQ(Labels(), "START, Checkpoint 1, FINISH");
    EXPECT_EQ(ColorOf({20, 20}), kRouteColor);
    // The left side of the ring belongs only to the way from the last checkpoint back to the
    // first: 14 steps by x = 10. That way is driven only if there is a second lap.
    EXPECT_EQ(ColorOf({10, 15}), kWhite);
    Key("Laps", Qt::Key_Up);
    EXPECT_EQ(Labels(), "START/ FINISH, Checkpoint 1, Checkpoint 2");
    EXPECT_EQ(ColorOf({10, 15}), kRouteColor);
    Key("Laps", Qt::Key_Down);
    EXPECT_EQ(ColorOf({10, 15}), kWhite);
}

TEST_F(EditorTest, TheSelectedCheckpointIsMovedAndDeleted) {
    // With no city loaded, neither the clicks nor the button may open a box.
    Click({12, 10});
    Click({12, 10}, Qt::RightButton);
    Press("Delete Checkpoint");
    MakeRace();
    Key("Checkpoints", Qt::Key_Down);
    // The selected checkpoint is the one from (30, 15); the others keep their places. It moves
    // twice, and the third click changes nothing because (15, 15) is no road.
    for (Tile const tile : {Tile{20, 10}, {25, 10}, {15, 15}}) Click(tile, Qt::RightButton);
    EXPECT_EQ(ColorOf({12, 10}), kCheckpointColor);
    EXPECT_EQ(ColorOf({25, 10}), kSelectedCheckpointColor);
    // The mark is larger than its tile and reaches up and left to (24, 9).
    EXPECT_EQ(ColorOf({24, 9}), kSelectedCheckpointColor);
    // White means that the route doesn't pass here either: from (25, 10) to (12, 20) it is 27
    // steps back by the left side and 33 by the right.
    EXPECT_EQ(ColorOf({26, 10}), kWhite);
    Press("Delete Checkpoint");
    EXPECT_EQ(Labels(), "START, FINISH");
    EXPECT_EQ(ColorOf({25, 10}), kWhite);
    EXPECT_EQ(ColorOf({12, 20}), kCheckpointColor);
}

TEST_F(EditorTest, TheStatusLineNamesWhatIsUnderTheMouse) {
    // The event goes straight to the map without a real mouse, so even a place beyond the edge
    // arrives: tile 128 is at pixel 386 of a map 384 wide.
    auto const statusAt = [&](Tile tile) {
        QMouseEvent move(QEvent::MouseMove, PlaceOf(tile), QPoint(), Qt::NoButton, {}, {});
        QApplication::sendEvent(&Map(), &move);
        return dialog->findChild<QLabel*>("status")->text().toStdString();
    };
    EXPECT_EQ(statusAt({12, 10}), "");
    LoadCity();
    EXPECT_EQ(statusAt({12, 10}), "12,10 - Road Here");
    EXPECT_EQ(statusAt({15, 15}), "15,15 - City hall");
    EXPECT_EQ(statusAt({127, 0}), "127,0 - No Road Here");
    EXPECT_EQ(statusAt({128, 0}), "");
}

TEST_F(EditorTest, EveryChangeCounts) {
    // The city is spelt in another case than its file. It must still be found, and the difference
    // must not count as a change.
    RaceIn("ring.PVX").Save(Saved("other.scn"));
    std::function<void()> const changes[] = {
        [&] {
            Click({20, 10});
        },
        [&] {
            Click({20, 10}, Qt::RightButton);
        },
        [&] { Press("Delete Checkpoint"); },
        [&] { Type("Race Title", "New"); },
        [&] { Type("Time Limit", "1"); },
        [&] { Type("Checkpoint Time Bonus", "1"); },
        [&] { Key("Laps", Qt::Key_Up); },
        [&] { Key("Racers", Qt::Key_Up); },
        [&] { Key("Race Difficulty", Qt::Key_Up); },
    };
    for (auto const& change : changes) {
        Open();
        Load("other");
        // Selects a checkpoint, which moving and deleting need. Selecting alone must leave the
        // race unmodified, as the next line checks.
        Key("Checkpoints", Qt::Key_Down);
        EXPECT_FALSE(IsModified());
        change();
        EXPECT_TRUE(IsModified()) << "change " << &change - changes;
    }
}

// Seven ways to leave a changed race, each with six outcomes of the question whether to save it.
// An action may go on only after No or after a save that worked; otherwise the race must stay,
// still unsaved.
TEST_F(EditorTest, OnlyNoOrASavedRaceLetsThePlayerGoOn) {
    struct Action {
        char const* name;
        char const* nextDialog;  // when it goes on
    } const actions[] = {{"New", nullptr},
                         {"Load Scenario", "Select Scenario file"},
                         {"Load City File", "Select City File"},
                         {"Enter Tarmavox", "Tarmavox Launch Failed"},
                         {"Exit", nullptr},
                         {"close box", nullptr},
                         {"Escape", nullptr}};
    enum Answer { kNo, kSaved, kBackedOut, kRefused, kSaveCancelled, kSaveFailed };
    for (auto const& [name, nextDialog] : actions) {
        for (Answer const answer : {kNo, kSaved, kBackedOut, kRefused, kSaveCancelled, kSaveFailed}) {
            SCOPED_TRACE(name + ", answer "s + std::to_string(answer));
            // An earlier round may have left this file, and saving would then bring a question
            // about replacing it that isn't announced.
            fs::remove(Saved("ring.scn"));
            Open();
            MakeRace();
            // This title counts as none, so Yes leads to a refusal and no save dialog opens.
            if (answer == kRefused) Type("Race Title", "Untitled");
            OnBox("Save Scenario?", answer == kNo          ? QMessageBox::No
                                    : answer == kBackedOut ? QMessageBox::Cancel
                                                           : QMessageBox::Yes);
            if (answer == kSaved) OnSaveDialog("ring");
            if (answer == kRefused) OnBox("Race Untitled");
            if (answer == kSaveCancelled) OnSaveDialog("");
            if (answer == kSaveFailed) {
                // No file can be created there, so the write fails after the name was accepted.
                OnSaveDialog("/proc/ring");
                OnBox("Save Failed");
            }
            bool const goesOn = answer == kNo || answer == kSaved;
            // Starting the game fails because its folder holds no program, and that box stands for
            // having gone on.
            if (goesOn && nextDialog) OnDialog(nextDialog, &QWidget::close);

            if (name == "close box"s)
                dialog->close();
            else if (name == "Escape"s)
                Key("Race Title", Qt::Key_Escape);
            else
                Press(name);

            // Reports a missing dialog under the trace of this round and clears the queue, so the
            // next round starts without leftovers.
            ExpectAllOpened();
            EXPECT_EQ(exists(Saved("ring.scn")), answer == kSaved);
            // An action without a next dialog either closes the window or empties the list of
            // checkpoints. In the others the next dialog is dismissed, so the race is still there.
            EXPECT_EQ(!dialog->isVisible() || Labels().empty(), goesOn && !nextDialog);
            if (!goesOn) {
                EXPECT_TRUE(IsModified());
            }
        }
    }
}

// Without a city the first New asks nothing. A changed field is enough for the question before a
// city is loaded, and the loading keeps that field. The second New sets it back to Easy and brings
// back the title picture.
TEST_F(EditorTest, NewAsksWheneverThereIsACity) {
    QImage const titlePicture = Map().grab().toImage();
    Press("New");
    Key("Race Difficulty", Qt::Key_Down);
    OnBox("Save Scenario?", QMessageBox::No);
    LoadCity();
    EXPECT_EQ(Shown("Race Difficulty"), "Medium");
    OnBox("Save Scenario?", QMessageBox::No);
    Press("New");
    EXPECT_EQ(Shown("Race Difficulty"), "Easy");
    EXPECT_EQ(Map().grab().toImage(), titlePicture);
}

TEST_F(EditorTest, ARaceNeedsATitleAndACheckpoint) {
    LoadCity();
    // The title is checked first. In small letters "untitled" passes as a title, so the second
    // round gets as far as the missing checkpoints.
    for (auto const& [title, box] : {std::pair("", "Race Untitled"), {"untitled", "No Checkpoints"}}) {
        Type("Race Title", title);
        OnBox(box);
        Press("Save Scenario");
    }
}

// The old file must survive a write that starts and can't finish, and the race must still count as
// unsaved.
TEST_F(EditorTest, AWriteThatFailsHalfWayLeavesTheOldFile) {
    MakeRace();
    root.Make("player/scenarios/movie/ring.scn", "old");
    OnSaveDialog("ring");
    OnBox("Replace Scenario?", QMessageBox::Yes);
    OnBox("Save Failed", QMessageBox::Ok, "ring.scn");
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    // The process may write no file beyond 100 bytes, which a race exceeds. The hard limit stays
    // as it was, so the soft one can be raised again.
    rlimit const fullDisk{100, usual.rlim_max};
    // Going over the limit sends this signal, which ends the process by default. Ignored, it
    // leaves the write to fail with an error.
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &fullDisk);
    Press("Save Scenario");
    // Comes right after the press, so the limit holds for nothing but this save.
    setrlimit(RLIMIT_FSIZE, &usual);
    EXPECT_EQ(Content(Saved("ring.scn")), "old");
    EXPECT_TRUE(IsModified());
}

// One press runs through all of it: after the refused shipped file, and again after the declined
// replacement, the save dialog opens anew.
TEST_F(EditorTest, ShippedAndUnwantedFilesAreNotReplaced) {
    Path const shipped = root.Make("data/scenarios/Movie/a.scn", "shipped");
    // The folder is spelt in other cases than the usual one. The new file must land in it, not in
    // a second folder beside it.
    Path const own = root.Make("player/SCENARIOS/Movie/b.scn", "own");
    MakeRace();
    OnSaveDialog(shipped.c_str());
    OnBox("Save Failed");
    OnSaveDialog("b");
    OnBox("Replace Scenario?", QMessageBox::No);
    Save("c");
    EXPECT_EQ(Content(shipped), "shipped");
    EXPECT_EQ(Content(own), "own");
    EXPECT_TRUE(exists(own.parent_path() / "c.scn"));
}

// The shared title is only a notice. The race is saved all the same and no longer counts as
// modified.
TEST_F(EditorTest, ASecondRaceOfOneTitleIsPointedOut) {
    RaceIn("Ring.pvx").Save(root / "data/scenarios/Movie/other.scn");
    Load("other");
    OnSaveDialog("mine");
    OnBox("Same Title", QMessageBox::Ok, "other.scn");
    Press("Save Scenario");
    EXPECT_FALSE(IsModified());
}

// Five scenarios and a city that fail in different ways. The box must name the file at fault,
// which for three of the scenarios is the city, and the open race must look the same afterwards.
TEST_F(EditorTest, WhatCannotBeReadIsNamedAndChangesNothing) {
    // A good city outside the folder for cities, so that only the path can be the reason to refuse
    // it.
    fs::copy(root / "data/cities/Ring.pvx", root / "data/outside.pvx");
    root.Make("player/cities/broken.pvx", Content(root / "data/outside.pvx").substr(0, 200));
    root.Make("player/scenarios/movie/junk.scn", "junk");
    RaceIn("broken.pvx").Save(Saved("broken.scn"));
    RaceIn("missing.pvx").Save(Saved("missing.scn"));
    RaceIn("../outside.pvx").Save(Saved("climbing.scn"));
    CScenario endless = RaceIn("Ring.pvx");
    endless.m_checkpoints.resize(20'000);
    endless.Save(Saved("endless.scn"));
    // The race is saved before the attempts, so no question about saving comes between them.
    MakeRace();
    Save("ring");
    QImage const map = Map().grab().toImage();

    for (auto const& [picked, named] : {std::pair("junk", "junk.scn"),
                                        {"broken", "broken.pvx"},
                                        {"missing", "missing.pvx"},
                                        {"climbing", "outside.pvx"},
                                        {"endless", "endless.scn"}}) {
        OnPicker("Select Scenario file", picked);
        OnBox("Load Failed", QMessageBox::Ok, named);
        Press("Load Scenario");
    }
    OnPicker("Select City File", "broken");
    OnBox("Load Failed", QMessageBox::Ok, "broken.pvx");
    Press("Load City File");
    EXPECT_EQ(Shown("Race Title"), "Ring");
    EXPECT_EQ(Map().grab().toImage(), map);
}

TEST_F(EditorTest, ALoadedRaceLosesOnlyItsCheckpointsOffTheMap) {
    CScenario race = RaceIn("ring.PVX");
    race.m_name = "A title of more than twenty letters";
    // One tile is just past the edge, the other far out, and both stand before the good ones, so
    // the start of the race also has to move to the first that is left.
    race.m_checkpoints.insert(race.m_checkpoints.begin(), {{128, 0}, {0, 65535}});
    race.Save(Saved("stray.scn"));
    Load("stray");
    EXPECT_EQ(Labels(), "START/ FINISH, Checkpoint 1, Checkpoint 2");
    EXPECT_EQ(ColorOf({10, 15}), kRouteColor);
    // The limit of 20 letters holds for typing; a longer title from a file is shown whole.
    EXPECT_EQ(Shown("Race Title"), race.m_name);
    EXPECT_EQ(Shown("Race Difficulty"), "Medium");
    // With this title the race equals the one from RaceIn(), so the files can be compared whole.
    // The saved city name must also have taken the spelling of the real file.
    Type("Race Title", "Other");
    Save("mended");
    EXPECT_EQ(platform::ReadFile(Saved("mended.scn")), RaceIn("Ring.pvx").Write());
}

// Neither a double click nor Return may accept a list without an entry; Escape then closes it, or
// the press would never return.
TEST_F(EditorTest, AnEmptyPickerCanOnlyBeCancelled) {
    OnDialog("Select Scenario file", [](QWidget& picker) {
        QTest::mouseDClick(picker.findChild<QListWidget*>()->viewport(), Qt::LeftButton);
        QTest::keyClick(&picker, Qt::Key_Return);
        EXPECT_TRUE(picker.isVisible());
        QTest::keyClick(&picker, Qt::Key_Escape);
    });
    Press("Load Scenario");
}

TEST_F(EditorTest, TheGameStartsInItsFolderWithTheEditorsEnvironment) {
    // The script stands in the game's place and writes the platform variable and its arguments to
    // a relative path. The file thus shows the folder, the inherited environment and, by holding
    // nothing more than "offscreen", that no arguments were passed.
    fs::permissions(root.Make("tarmavox", "#!/bin/sh\nprintf %s \"$QT_QPA_PLATFORM$*\" >started"),
                    fs::perms::owner_all);
    Press("Enter Tarmavox");
    // The program runs beside the test, so its file is polled for up to a minute.
    EXPECT_TRUE(QTest::qWaitFor([&] { return Content(root / "started") == "offscreen"; }, 60'000));
    EXPECT_TRUE(dialog->isVisible());
}

}  // namespace
}  // namespace trovane
