/*
 * Runs print commands through the application's own dialogs and compares rendered pages with a
 * drawing of the whole map. Each test sets up its answers to the coming dialogs first and chooses
 * the command last, because the answers must be waiting when the dialogs open. The Print helper
 * carries most jobs from the first button to the finished file, which it counts and deletes.
 */
#include <QFile>
#include <QTextBrowser>

#include "tests/winkivra_app/kit_fixture.h"
#include "winkivra/app/city/city_canvas.h"
#include "winkivra/app/city/place_window.h"
#include "winkivra/app/print/printout.h"

namespace winkivra {
namespace {

class PrintingTest : public KitTest {
protected:
    void SetUp() override { Start(Shipped() / "cities/sliproad.pvx"); }

    platform::Path Pdf() const { return Home() / "city.pdf"; }
    static void ClickMap(QWidget& dialog, QPoint at) {
        QTest::mouseClick(dialog.findChild<QWidget*>("pages"), Qt::LeftButton, {}, at);
    }
    // Prints after these buttons and these clicks on the map, and counts the pages of the file.
    qsizetype Print(QStringList const& buttons, QList<QPoint> const& clicks = {}) {
        OnDialog([=](QWidget& dialog) {
            for (QString const& label : buttons) Click(dialog, label);
            for (QPoint const at : clicks) ClickMap(dialog, at);
            Click(dialog, "Print");
        });
        // The name is given without an ending, yet the file is looked for at Pdf(), so the job has
        // to add ".pdf" itself.
        OnFileDialog(Home() / "city");
        Choose(CommandId::CmPrintCity);
        QFile file(FromPath(Pdf()));
        // The line break in the pattern keeps "/Type /Pages", the page tree, out of the count. A
        // file that can't be opened counts as 0 pages.
        qsizetype const pages = file.open(QFile::ReadOnly) ? file.readAll().count("/Type /Page\n") : 0;
        // A file left behind would make the next job in the same test ask whether to replace it.
        file.remove();
        return pages;
    }
};

TEST_F(PrintingTest, TheMarkedPagesGoIntoAFile) {
    EXPECT_EQ(Print({}, {{400, 100}}), 1);
    EXPECT_EQ(Print({"2x"}, {{9, 9}, {9, 300}, {200, 9}, {9, 9}}), 6);
    EXPECT_EQ(Print({"4x", "Entire Map"}, {{9, 9}}), 28);
    EXPECT_EQ(std::ranges::count(sounds, kSoundRefused), 1);

    // With no page there is no question for a name.
    OnDialog([](QWidget& dialog) {
        ClickMap(dialog, {9, 9});
        ClickMap(dialog, {400, 9});
        Click(dialog, "Print");
    });
    Choose(CommandId::CmPrintCity);
}

TEST_F(PrintingTest, ACancelledJobLeavesNoFile) {
    QTimer canceller;
    // The timer ticks from before the print dialog opens, so the first ticks find no progress box
    // and do nothing.
    canceller.callOnTimeout([this] {
        auto* const box = App().Frame()->findChild<QDialog*>("printing");
        if (!box) return;
        // The main window has to refuse to close while a job runs.
        EXPECT_FALSE(App().Frame()->close());
        Shoot("printing", box);
        Click(*box, "Cancel");
    });
    canceller.start(1);
    EXPECT_EQ(Print({"4x"}), 0);
    EXPECT_FALSE(QApplication::overrideCursor());
}

TEST_F(PrintingTest, AFailedJobIsReported) {
    // A folder with something in it now stands where the file should go, so even a Yes to
    // replacing it can't lead to a written file.
    create_directories(Pdf() / "inside");
    OnDialog([](QWidget& dialog) {
        ClickMap(dialog, {9, 9});
        Click(dialog, "Print");
    });
    OnFileDialog(Home() / "city");
    OnMessage("already exists", QMessageBox::Yes);
    OnMessage("could not be printed");
    Choose(CommandId::CmPrintCity);
}

TEST_F(PrintingTest, TheSetupOpens) {
    OnDialog([](QWidget& dialog) {
        EXPECT_EQ(dialog.windowTitle(), "Print Setup");
        Click(dialog, "OK");
    });
    Choose(CommandId::CmPrintSetup);
}

TEST_F(PrintingTest, ThePrintDialogLeadsToSetupAndHelp) {
    OnDialog([this](QWidget& dialog) {
        // Set up from inside the outer handler, just before the click that opens the second
        // dialog.
        OnDialog([](QWidget& setup) { Click(setup, "OK"); });
        Click(dialog, "Setup");
        Click(dialog, "Help");
        auto const* const page = dialog.findChild<QTextBrowser*>();
        EXPECT_TRUE(page && page->isVisible() && page->toPlainText().startsWith("Printing"));
        Click(dialog, "Cancel");
    });
    Choose(CommandId::CmPrintCity);
}

TEST_F(PrintingTest, ThePagesJoinToTheWholeCity) {
    CityView const& view = Client().GetPlaceWindow()->Canvas().View();
    platform::Surface whole(kSheetWidth, kSheetHeight);
    view.DrawInto(whole, kSheetOrigin, kLargeView);
    auto const pages = PagesAtScale(2);
    // Every page is marked, so the printout's index and the index into pages mean the same page.
    cKivraPrintout const printout(view, 2, std::vector(pages.size(), true));
    for (int index = 0; printout.HasPage(index); ++index) {
        platform::Surface const page = *printout.PrintPage(index, [](int, int) { return true; });
        int wrongRows = 0;
        // Row(y + 1) serves as the end of row y, which relies on rows lying next to each other
        // without padding. Counting bad rows gives one failure for a page instead of one for each
        // row.
        for (int y = 0; y < page.Height(); ++y)
            wrongRows += !std::equal(page.Row(y), page.Row(y + 1),
                                     whole.Row(pages[index].top + y) + pages[index].left);
        EXPECT_EQ(wrongRows, 0) << "page " << index + 1;
    }
    EXPECT_EQ(PagesAtScale(1)[2], platform::Rect::Sized(1200, 0, 1200, 1500));
}

}  // namespace
}  // namespace winkivra
