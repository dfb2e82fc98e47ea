/*
 * Works the kit through its main window with menu commands, keys, drops and dialogs, then checks
 * the sets, windows, files and preferences that result. Answers to dialogs are queued before the
 * action that opens them and in the order they will open, because the action waits for them. A
 * dialog without an answer fails the test, so a test that queues nothing also shows that nothing
 * is asked. Start replaces the running kit with a new one on the same home folder, which is how a
 * later run gets to read what an earlier one wrote.
 */
#include <fstream>
#include <QLineEdit>
#include <QMenuBar>
#include <QMimeData>
#include <QPlainTextEdit>
#include <QProgressBar>
#include <QTextBrowser>

#include "game/base/bytes.h"
#include "tests/winkivra_app/kit_fixture.h"
#include "winkivra/app/city/place_window.h"
#include "winkivra/app/painter/edit_window.h"
#include "winkivra/app/shared/messages.h"

namespace winkivra {
namespace {

using enum CommandId;

// Every object is one row of four pixels.
tarmavox::Bytes DosSet() {
    // The header is 12 bytes of text, a 4-byte size, 12 zeros and the 4-byte place of the index:
    // 32 in all, which is kIndexAt. The size covers the header and kShapeSlots entries of 8 bytes.
    // Both constants must change with what is written below.
    constexpr int kIndexAt = 32, kEntrySize = 8;
    tarmavox::ByteWriter out;
    out.Text("LARGE.DAT", 12);
    out.U32Le(kIndexAt + kShapeSlots * kEntrySize);
    out.Zeros(12);
    out.U32Le(kIndexAt);
    // All slots get the same eight bytes, so the one shape written after the index serves them
    // all.
    for (int slot = 0; slot < kShapeSlots; ++slot)
        for (int const byte : {0, 0, 0, 0, 2, 32, 0, 0}) out.U8(byte);
    for (int const byte : {16, 0, 12, 4, 1, 2, 3, 4, 0, 0}) out.U8(byte);
    return out.Release();
}

class FrameTest : public KitTest {
protected:
    // Makes missing folders on the way. The stream is a temporary that closes at the end of its
    // statement, so the file is complete when its path is returned.
    platform::Path Put(std::string const& name, std::string const& text) {
        create_directories((Home() / name).parent_path());
        std::ofstream(Home() / name) << text;
        return Home() / name;
    }

    // A set whose first object has another name.
    platform::Path PutSet(std::string const& name, std::string const& objectName) {
        // Works on a copy, so the kit's own working set keeps its name and doesn't count as
        // changed.
        auto const set = std::make_unique<cEditableTileSet>(App().mWorkingSet);
        set->mNameATile(0, objectName);
        EXPECT_TRUE(set->mWriteToKIFFFile(Home() / name));
        return Home() / name;
    }

    // Qt passes a drop to the widget that accepted the drag when it entered, so the enter event
    // has to go first. Neither event owns the data, which must outlive both.
    void Drop(std::vector<platform::Path> const& files) {
        QList<QUrl> urls;
        for (auto const& file : files) urls.append(QUrl::fromLocalFile(FromPath(file)));
        QMimeData data;
        data.setUrls(urls);
        QDragEnterEvent enter({9, 9}, Qt::CopyAction, &data, Qt::LeftButton, {});
        QDropEvent drop({9, 9}, Qt::CopyAction, &data, Qt::LeftButton, {});
        QApplication::sendEvent(App().Frame(), &enter);
        QApplication::sendEvent(App().Frame(), &drop);
        QApplication::processEvents();
    }

    void Key(Qt::Key key, Qt::KeyboardModifiers with = {}) {
        QApplication::processEvents();  // a window that has just opened takes the focus first
        App().Frame()->activateWindow();
        // Shortcuts work in the active window, and activation may take a while. A failure here
        // leaves this helper alone; the calling test goes on.
        ASSERT_TRUE(QTest::qWaitFor([this] { return QApplication::activeWindow() == App().Frame(); }));
        QTest::keyClick(App().Frame(), key, with);
    }

    // Queues no answer about the object set, so it suits tests that leave the set unchanged.
    // Alt+F9 is sent as a key, not chosen from a menu.
    void QuitWithoutSaving() {
        OnMessage("quit?", QMessageBox::Yes);
        OnMessage("City?", QMessageBox::No);
        Key(Qt::Key_F9, Qt::AltModifier);
        EXPECT_FALSE(App().Frame()->isVisible());
    }
};

// Each row says which of the three menus hold the command. CmTileGroupAll, for one, must be
// missing from the place menu, which is why the last check asks for the residential group there
// and for the whole set elsewhere.
TEST_F(FrameTest, TheMenusFollowTheActiveWindow) {
    struct {
        CommandId command;
        bool inPlace, inMover, inEdit;
    } const cases[] = {
        {CmExportCity, true, false, false},  {CmFileExportTile, false, false, true},
        {mMoverMoveAll, false, true, false}, {CmUndo, false, false, true},
        {CmTileGroupAll, false, true, true}, {CmTileGroupConstruction, true, true, true},
    };
    EXPECT_EQ(Client().ActiveWindow()->menu, MenuId::kEdit);
    for (MenuId const menu : {MenuId::kPlace, MenuId::kMover, MenuId::kEdit}) {
        Activate(menu);
        for (auto const& c : cases) {
            bool const isThere = menu == MenuId::kPlace   ? c.inPlace
                                 : menu == MenuId::kMover ? c.inMover
                                                          : c.inEdit;
            EXPECT_EQ(Item(c.command) != nullptr, isThere) << int(c.command) << " in " << int(menu);
        }
        EXPECT_TRUE(Item(menu == MenuId::kPlace ? CmTileGroupResidential : CmTileGroupAll)->isChecked());
    }
}

// The name typed has no extension and gets .kif. The second save has no file dialog queued, so
// being asked again would fail the test; its message gives the bare name and no longer the full
// path.
TEST_F(FrameTest, AWorkingSetWithoutANameIsAskedForOne) {
    OnFileDialog(Home() / "kit/mine");
    OnMessage("Object Set saved as: " + FromPath(Home() / "kit/mine.kif"));
    Choose(CmFileSaveWorking);
    OnMessage("Object Set saved as: mine.kif");
    Choose(CmFileSaveWorking);
    EXPECT_EQ(mGetFileType(Home() / "kit/mine.kif"), FileType::kObjectSet);
}

TEST_F(FrameTest, EveryItemHasACommandAndAHint) {
    for (MenuId const menu : {MenuId::kPlace, MenuId::kMover, MenuId::kEdit}) {
        Activate(menu);
        for (QAction const* const item : App().Frame()->findChildren<QAction*>()) {
            // Separators and submenus carry no command, and the items of inactive windows are
            // hidden.
            if (!item->data().isValid() || !item->isVisible()) continue;
            CommandId const id{item->data().toInt()};
            EXPECT_TRUE(Client().IsOffered(id)) << int(id);
            // Checks both ways: these two items must lack a hint, and the others must have one.
            EXPECT_EQ(item->statusTip().isEmpty(), id == CmHelpIndex || id == CmHelpUsingHelp) << int(id);
        }
    }
}

// The group chosen for the place window must not show up in the mover's menu. After that each
// choice has to tick its own item and untick the rest.
TEST_F(FrameTest, TheGroupBelongsToTheActiveWindow) {
    Activate(MenuId::kPlace);
    Choose(CmTileGroupTransportation);
    EXPECT_EQ(Client().GetPlaceWindow()->mGetSelectedSet(), kGroupTransportMilitary);
    Activate(MenuId::kMover);
    EXPECT_FALSE(Item(CmTileGroupTransportation)->isChecked());
    // Relies on the group commands being numbered without a gap from residential to all. An id
    // between them that is no item would give a null action below.
    for (int id = int(CmTileGroupResidential); id <= int(CmTileGroupAll); ++id) {
        Choose(CommandId{id});
        for (int other = int(CmTileGroupResidential); other <= int(CmTileGroupAll); ++other)
            EXPECT_EQ(Item(CommandId{other})->isChecked(), other == id) << id;
    }
}

TEST_F(FrameTest, ToolWindowsStayOpenAndComeBackInOrder) {
    winkivraMDIChild* const city = Client().GetPlaceWindow();
    QRect const place = city->geometry();
    EXPECT_FALSE(city->close());
    city->setGeometry(300, 300, 400, 300);
    Choose(CmCascade);
    EXPECT_TRUE(city->isVisible());
    // Cascading brings back the window's first place and size, not those set just above.
    EXPECT_EQ(city->geometry(), place);

    // The last of its buttons in the menu bar isn't one that closes.
    city->showMaximized();
    // Qt moves the buttons of a maximized child window into the corner of the menu bar. The click
    // lands 4 pixels from the right edge, on the last of them.
    QWidget* const buttons = App().Frame()->menuBar()->cornerWidget();
    ASSERT_TRUE(buttons);
    QTest::mouseClick(buttons, Qt::LeftButton, {}, {buttons->width() - 4, buttons->height() / 2});
    EXPECT_FALSE(city->isMaximized());
}

// The first step leaves the palette as it is; later ones move it. Press 2 puts colour 172 at 171
// and colour 218 at 219, press 7 puts 177 and 213 there, so the two ranges run in opposite
// directions. Colour 224 belongs to a slower range that first moves at press 7, when 224 takes 225
// and the other end, 239, takes 224.
TEST_F(FrameTest, StoppedColoursAreStepped) {
    Put("winkivra.ini", "[KIVRA]\nCycleColors=0\n");
    Start();
    // A reference that follows the palette as it changes. It has to be taken after Start, which
    // replaces the kit it points into.
    auto const& now = App().mGetPalette();
    Choose(CmStepColorAnimation);
    EXPECT_TRUE(now == KitPalette());
    for (int press = 2; press <= 7; ++press) {
        EXPECT_EQ(now[224], KitPalette()[224]) << press;
        // The first step came from the menu and the rest come from the key, so both ways are
        // covered.
        Key(Qt::Key_T, Qt::AltModifier);
        EXPECT_EQ(now[171], KitPalette()[170 + press]);
        EXPECT_EQ(now[219], KitPalette()[220 - press]);
    }
    EXPECT_EQ(now[224], KitPalette()[225]);
    EXPECT_EQ(now[239], KitPalette()[224]);

    Choose(CmAnimateColors);
    EXPECT_FALSE(Item(CmStepColorAnimation)->isEnabled());
    // A copy this time, to hold against the palette that goes on changing.
    auto const before = now;
    EXPECT_TRUE(QTest::qWaitFor([&] { return now != before; }));
}

// Each row of refusals gets one question further: No to the first, Cancel at the second, Cancel at
// the third. After each the kit must still be open.
TEST_F(FrameTest, QuittingAsksThreeQuestions) {
    using enum QMessageBox::StandardButton;
    // An unchanged set would not be asked about, and there would be two questions instead of
    // three.
    App().mWorkingSet.mNameATile(0, "Mine");
    QString const questions[] = {"Are you sure you want to quit?", "save your Object Set?",
                                 "save your City?"};
    std::vector<QMessageBox::StandardButton> const refusals[] = {{No}, {Yes, Cancel}, {Yes, No, Cancel}};
    for (auto const& answers : refusals) {
        for (std::size_t i = 0; i < answers.size(); ++i) OnMessage(questions[i], answers[i]);
        Choose(CmExit);
        EXPECT_TRUE(App().Frame()->isVisible());
    }
    // A save that fails keeps the kit running too.
    create_directories(Home() / "taken.kif/inside");
    // The folder taken.kif isn't empty, so the name counts as taken and yet no file can be written
    // there.
    OnMessage(questions[0], Yes);
    OnMessage(questions[1], Yes);
    OnFileDialog(Home() / "taken");
    OnMessage("taken.kif already exists", Yes);
    OnMessage("Error Writing File");
    Choose(CmExit);
    EXPECT_TRUE(App().Frame()->isVisible());
    // Preferences are written when the kit really quits, and none of these attempts got that far.
    EXPECT_FALSE(exists(Home() / "winkivra.ini"));
}

// The file starts with a line that makes no sense, mixes its line ends, puts spaces round an
// equals sign, has a word for a switch and a number beyond 32 bits. The kit has to start all the
// same and take both switches as on, then remember them as off. The mayor's name must survive
// being read and written again.
TEST_F(FrameTest, PreferencesComeBackInTheNextRun) {
    Put("winkivra.ini",
        "\xff\xfe=[\n[REGISTRATION]\r\nMayor Name = Ada\n[KIVRA]\nSound=loud\nGridWidth=99999999999\n");
    Start();
    EXPECT_TRUE(Item(CmSound)->isChecked() && Item(CmAnimateColors)->isChecked());
    Choose(CmSound);
    Choose(CmAnimateColors);
    QuitWithoutSaving();
    Start();
    EXPECT_FALSE(Item(CmSound)->isChecked() || Item(CmAnimateColors)->isChecked());
    EXPECT_EQ(App().mPreferences.mGetIniString("REGISTRATION", "Mayor Name"), "Ada");
    EXPECT_EQ(App().mPreferences.mGetIniString("Version", "KIVRA"), "256");
    App().mKivraSound(kSoundClick);
    // With the sound switched off, a sound that is asked for must not reach the fixture, which
    // plays the speaker.
    EXPECT_TRUE(sounds.empty());
}

// A folder that isn't empty stands where the preferences go. Unlike a failed save of a set, this
// is reported and then the kit closes anyway.
TEST_F(FrameTest, PreferencesThatCannotBeKeptAreReported) {
    create_directories(Home() / "winkivra.ini/inside");
    OnMessage("quit?", QMessageBox::Yes);
    OnMessage("City?", QMessageBox::No);
    OnMessage("Error Writing File");
    Choose(CmExit);
    EXPECT_FALSE(App().Frame()->isVisible());
}

// The first start finds the language chosen but no module for it, says so and goes on. The second
// finds a module with three lines, each a number, a name and a text.
TEST_F(FrameTest, ALanguageModuleStandsInForEnglish) {
    Put("winkivra.ini", "[Localize]\nLanguage=DEU\n");
    OnMessage("Could Not Load Language DLL");
    Start();
    Put("kit/KIVRADEU.txt",
        "41019 kItemExit = &Schließen\n40018 kNotAnIffFile = Keine Stadt\n32001 kFirst = Hochhaus\n");
    Start();
    EXPECT_EQ(Item(CmExit)->text(), "&Schließen");
    // The module has no line for this item, so it keeps its English text.
    EXPECT_EQ(Item(CmSound)->text(), "Sound");
    EXPECT_TRUE(Client().mGetEditWindow()->windowTitle().contains("Hochhaus"));
    App().mWorkingSet.mNameATile(0, "Mine");
    Client().mDoDibs();
    // A name the user gave goes before the module's name for that object.
    EXPECT_TRUE(Client().mGetEditWindow()->windowTitle().contains("Mine"));
    OnMessage("Keine Stadt");
    Client().OpenFromCommandLine(Put("letter.pvx", "Dear Mayor, this is no city."));
}

// The source set and the working set are loaded apart: the first load must leave the working set's
// name alone.
TEST_F(FrameTest, SetsAreLoadedAndRenewed) {
    std::string const builtIn = App().mWorkingSet.mGetLongName(0);
    OnFileDialog(PutSet("theirs.kif", "Theirs"));
    Choose(CmFileLoadSource);
    EXPECT_EQ(App().mSourceSet.mGetLongName(0), "Theirs");
    EXPECT_EQ(App().mWorkingSet.mGetLongName(0), builtIn);

    OnFileDialog(PutSet("mine.kif", "Mine"));
    Choose(CmFileLoadWorking);
    EXPECT_EQ(App().mWorkingSet.mGetLongName(0), "Mine");

    // The change makes each load ask about saving. The question comes back on every turn and once
    // more before the new set, so a failed load must also leave the set marked as changed.
    App().mWorkingSet.mNameATile(1, "Changed");
    // Two files start like a set of either kind and then break off; the third is no set from its
    // first byte.
    for (char const* const start : {"KIFF and no more", "LARGE.DAT and no more", "a letter"}) {
        OnMessage("Object Set?", QMessageBox::No);
        OnFileDialog(Put("bad.kif", start));
        OnMessage("Not a valid *.KIF file");
        Choose(CmFileLoadWorking);
        EXPECT_EQ(App().mWorkingSet.mGetLongName(0), "Mine");
        EXPECT_EQ(App().mWorkingSet.File(), Home() / "mine.kif");
    }

    OnMessage("Object Set?", QMessageBox::No);
    // A new set has the built-in names and no file.
    Choose(CmFileNewWorking);
    EXPECT_EQ(App().mWorkingSet.mGetLongName(0), builtIn);
    EXPECT_TRUE(App().mWorkingSet.File().empty());
}

// The first New queues no answers, so it must ask nothing. One changed pixel is enough for the
// next one to ask, and saving or loading the set ends that again.
TEST_F(FrameTest, OnlyAChangedSetIsAskedAbout) {
    Choose(CmFileNewWorking);
    platform::Surface drawing = BlankDrawing();
    drawing.Row(100)[60] = 40;
    App().mWorkingSet.mReadShapeFromDib(0, drawing);
    OnMessage("Object Set?", QMessageBox::Yes);
    OnFileDialog(Home() / "mine");
    // The set had no file yet, so saving it from the question leads through the file dialog.
    OnMessage("saved as");
    Choose(CmFileNewWorking);
    OnFileDialog(Home() / "mine.kif");
    Choose(CmFileLoadWorking);
    Choose(CmFileNewWorking);
}

// A DOS set opened from OLD.TIL is saved as OLD.KIF beside it. That file exists, so the first save
// asks before replacing it; by the second it is the set's own file and there is no question.
TEST_F(FrameTest, ADosSetIsNeverWrittenOver) {
    platform::Path const dosFile = Home() / "OLD.TIL";
    ASSERT_TRUE(platform::WriteFile(dosFile, DosSet()));
    Put("OLD.KIF", "precious");
    Start(dosFile);
    EXPECT_EQ(App().mWorkingSet.ObjectShape(0).height, 2);
    OnMessage("OLD.KIF already exists", QMessageBox::Yes);
    OnMessage("saved as: OLD.KIF");
    Choose(CmFileSaveWorking);
    OnMessage("saved as: OLD.KIF");
    Choose(CmFileSaveWorking);
    EXPECT_EQ(mGetFileType(dosFile), FileType::kDosSet);
    EXPECT_EQ(mGetFileType(Home() / "OLD.KIF"), FileType::kObjectSet);
}

// The name typed is old, which doesn't exist, but old.kif would be written and does. No leads back
// to the file dialog, and the empty answer then gives up the save. The 8 bytes are those of
// "precious", still untouched.
TEST_F(FrameTest, TheOverwriteQuestionIsForTheNameThatIsWritten) {
    Put("old.kif", "precious");
    OnFileDialog(Home() / "old");
    OnMessage("old.kif already exists", QMessageBox::No);
    OnFileDialog({});
    Choose(CmFileSaveWorkingAs);
    EXPECT_EQ(file_size(Home() / "old.kif"), 8u);
}

TEST_F(FrameTest, FilesAreDroppedAndNamedOnTheCommandLine) {
    // Of two sets dropped together the first becomes the source set. On the command line, further
    // down, a set becomes the working set instead.
    Drop({PutSet("first.kif", "First"), PutSet("second.kif", "Second")});
    EXPECT_EQ(App().mSourceSet.mGetLongName(0), "First");

    copy_file(Shipped() / "cities/sliproad.pvx", Home() / "my own town.pvx");
    OnMessage("save your City?", QMessageBox::No);
    Drop({Home() / "my own town.pvx"});
    EXPECT_EQ(Client().ActiveWindow()->windowTitle(), "Dirar & Arazi - my own town.pvx");

    // A folder is no city. The question about the old city comes before the attempt to open the
    // new one, so both answers are needed.
    OnMessage("save your City?", QMessageBox::No);
    OnMessage("Error opening file");
    Drop({Home()});

    Start(Home() / "second.kif");
    EXPECT_EQ(App().mWorkingSet.mGetLongName(0), "Second");
    Start(Home() / "my own town.pvx");
    EXPECT_EQ(Client().ActiveWindow()->windowTitle(), "Dirar & Arazi - my own town.pvx");
}

// The é typed is kept as the single byte E9, and the name is cut after 22 bytes, the last of them
// a space. Reverting brings back the name the object had at first.
TEST_F(FrameTest, AnObjectIsRenamedInTheWesternCodePage) {
    std::string const builtIn = App().mWorkingSet.mGetLongName(0);
    OnDialog([this](QWidget& dialog) {
        Shoot("rename", &dialog);
        dialog.findChild<QLineEdit*>()->setText("Café with a name that goes on and on");
        Click(dialog, "OK");
    });
    Choose(CmRenameTile);
    EXPECT_EQ(App().mWorkingSet.mGetLongName(0), "Caf\xe9 with a name that ");
    Choose(CmRevertObjectName);
    EXPECT_EQ(App().mWorkingSet.mGetLongName(0), builtIn);
}

TEST_F(FrameTest, HelpOpensAtTheActiveWindowAndAllItsLinksLead) {
    Choose(CmHelpUsingHelp);
    QWidget* const help = App().Frame()->findChild<QDialog*>("help");
    auto* const pages = help->findChild<QTextBrowser*>();
    EXPECT_TRUE(pages->toPlainText().startsWith("Using help"));
    for (winkivraMDIChild* const window : Client().Windows()) {
        Activate(window->menu);
        Key(Qt::Key_F1);
        // A help page starts with the title of its window, without the part after the dash that
        // names a document.
        EXPECT_TRUE(pages->toPlainText().startsWith(window->windowTitle().section(" - ", 0, 0)))
            << int(window->menu);
    }
    Click(*help, "Back");
    EXPECT_TRUE(pages->toPlainText().startsWith("Vazu & Divu"));

    Choose(CmHelpIndex);
    QStringList links{"contents.html"};
    // Visits the pages by their links, starting from the contents. The list grows while it is
    // walked, and a page already in it isn't added again, so pages that link to each other don't
    // keep the loop going. The pattern stops at #, so a link into the middle of a page counts as
    // that page.
    for (qsizetype next = 0; next < links.size(); ++next) {
        pages->setSource(QUrl(links[next]));
        EXPECT_GT(pages->toPlainText().size(), 200) << qPrintable(links[next]);
        for (auto const& link : QRegularExpression("href=\"([^\"#]+)").globalMatch(pages->toHtml()))
            if (!links.contains(link.captured(1))) links.append(link.captured(1));
    }
    EXPECT_EQ(links.size(), 6);
}

TEST_F(FrameTest, TheAboutBoxShowsTheShippedNotes) {
    OnDialog([](QWidget& dialog) {
        EXPECT_TRUE(dialog.findChild<QPlainTextEdit*>()->toPlainText().contains("tile kit"));
        Click(dialog, "OK");
    });
    Choose(CmHelpAbout);
}

// An update without an open meter must do no harm, and neither must a total of 0. The second meter
// opens inside the first, so it takes two ends to give the normal cursor back.
TEST_F(FrameTest, TheMeterStopsAtItsTotal) {
    gUpdateWaitWindow();
    gBeginWaitWindow(0, "Busy", "Kivra");
    gBeginWaitWindow(50, "Busier", "Kivra");
    for (int step = 0; step < 3; ++step) gUpdateWaitWindow();
    EXPECT_EQ(App().Frame()->findChild<QProgressBar*>()->text(), "100%");
    gEndWaitWindow();
    gEndWaitWindow();
    EXPECT_FALSE(QApplication::overrideCursor());
}

TEST(SetFilesTest, ADosSetIsSavedBesideItsFile) {
    EXPECT_EQ(mAttachKif("SETS/OLD.TIL"), "SETS/OLD.KIF");
    // The dot in the folder's name is no extension, so .KIF is added at the end of the file's
    // name.
    EXPECT_EQ(mAttachKif("MY.DIR/OLDCITY"), "MY.DIR/OLDCITY.KIF");
}

}  // namespace
}  // namespace winkivra
