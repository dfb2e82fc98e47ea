/*
 * Runs a print job from the dialog to the paper and keeps the printer's settings between jobs.
 * CmPrintCity() asks for scale and pages, makes the printout, and sends it either to the printer
 * or through PrintToFile() into a PDF; both ways end in Print(). Print() first renders all pages
 * into memory and only then puts them on paper, so cancelling during the rendering leaves nothing
 * half printed. The job runs on the calling thread, and its progress box handles waiting events at
 * each step so that Cancel can be noticed.
 */
#include "winkivra/app/print/printer.h"

#include <QBuffer>
#include <QPageSetupDialog>
#include <QPdfWriter>
#include <QPrintDialog>
#include <QPrinter>
#include <QPrinterInfo>
#include <QProgressBar>

#include "game/base/debug.h"
#include "texts/kit/city.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/print/print_city_dialog.h"
#include "winkivra/app/shared/file_dialogs.h"
#include "winkivra/app/shared/messages.h"
#include "winkivra/app/shared/pictures.h"
#include "winkivra/engine/city_document.h"

namespace winkivra {
namespace {

// The box that stands while a job runs.
class TKivraPrintDialog : public QDialog {
public:
    TKivraPrintDialog(QString const& title, QString const& printer) : QDialog(MainWindow()) {
        setObjectName("printing");
        setWindowTitle(gKivraLoadString(text::kPrinting));
        setModal(true);
        auto* const column = new QVBoxLayout(this);
        for (QLabel* const line : {first_, second_, page_}) {
            line->setTextFormat(Qt::PlainText);
            column->addWidget(line, 0, Qt::AlignHCenter);
        }
        first_->setText(gKivraLoadString(text::kNowPrinting, {title}));
        second_->setText(printer);
        bar_->setMinimumWidth(40 * fontMetrics().averageCharWidth());
        column->addWidget(bar_);
        connect(cancel_, &QDialogButtonBox::rejected, this, &QDialog::reject);
        column->addWidget(cancel_);
    }

    // False when the user has cancelled.
    bool ShowProgress(TextId doing, int pageNumber, int done, int total) {
        page_->setText(gKivraLoadString(doing, {QString::number(pageNumber)}));
        bar_->setMaximum(total);
        bar_->setValue(done);
        // The constructor doesn't show the box, so it first appears with the first report of
        // progress.
        show();
        // The job keeps the event loop from running, so a click on Cancel gets through only here.
        // It sets hourglass_, which the next line then sees.
        QApplication::processEvents();
        return !hourglass_;
    }

    // This also turns reject() into nothing, so that Escape and the window's close button can't
    // cancel either.
    void GreyCancel() { cancel_->setEnabled(false); }

private:
    // Doesn't call QDialog::reject(), which would close the box. The cancelling is only noted, and
    // the job ends when it next asks ShowProgress().
    void reject() override {
        if (cancel_->isEnabled()) CmCancel();
    }

    // The box stays until the job has stopped.
    void CmCancel() {
        first_->setText(gKivraLoadString(text::kCancelingPrint));
        second_->setText(gKivraLoadString(text::kMayTakeAMoment));
        hourglass_.emplace();
        // Lays out and paints the new text at once, since the job may go on for a while before
        // events are handled again.
        layout()->activate();
        repaint();
    }

    // These are created without a parent; adding them to the column in the constructor hands them
    // to the dialog.
    QLabel *first_ = new QLabel, *second_ = new QLabel, *page_ = new QLabel;
    QProgressBar* bar_ = new QProgressBar;
    QDialogButtonBox* cancel_ = new QDialogButtonBox(QDialogButtonBox::Cancel);
    std::optional<WaitCursor> hourglass_;  // from the cancelling on
};

}  // namespace

TKivraPrinter::TKivraPrinter() = default;
// Defined here because the header only declares QPrinter, and the unique_ptr needs the whole class
// to delete it.
TKivraPrinter::~TKivraPrinter() = default;

QPrinter& TKivraPrinter::Device() {
    if (!device_) device_ = std::make_unique<QPrinter>(QPrinter::HighResolution);
    return *device_;
}

// Asked afresh each time, because Setup() can change the output format.
bool TKivraPrinter::WritesPdf() {
    return Device().outputFormat() == QPrinter::PdfFormat;
}

QString TKivraPrinter::mGetPrinterString() {
    if (WritesPdf()) return gKivraLoadString(text::kPdfPrinter);
    QPrinterInfo const info(Device());
    if (info.location().isEmpty()) return info.printerName();
    return gKivraLoadString(text::kPrinterOnPort, {info.printerName(), info.location()});
}

// With no printer to choose there is only the paper.
void TKivraPrinter::Setup(QWidget* owner) {
    std::unique_ptr<QDialog> dialog;
    if (QPrinterInfo::availablePrinterNames().isEmpty()) {
        dialog = std::make_unique<QPageSetupDialog>(&Device(), owner);
    } else {
        auto choice = std::make_unique<QPrintDialog>(&Device(), owner);
        choice->setOptions(QPrintDialog::PrintToFile | QPrintDialog::PrintShowPageSize);
        // It prints nothing yet.
        if (auto* const buttons = choice->findChild<QDialogButtonBox*>())
            buttons->setStandardButtons(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
        dialog = std::move(choice);
    }
    dialog->setWindowTitle(gKivraLoadString(text::kPrintSetupTitle));
    // The dialogs put accepted settings straight into Device(), so the result isn't needed.
    dialog->exec();
}

void TKivraPrinter::CmPrintCity(CityView const& view, std::string const& cityName) {
    cPrintCityDialog dialog(view, *this);
    if (dialog.exec() != QDialog::Accepted) return;
    // The scale and the marks come from the same dialog, so they fit each other.
    cKivraPrintout const printout(view, dialog.Scale(), dialog.PageMarks());
    // With no page marked the job ends here without a message.
    if (!printout.HasPage(0)) return;
    Device().setDocName(FromWestern(cityName));
    // The format is asked only now, since the user may have opened the printer setup from the
    // dialog.
    Outcome const outcome =
        WritesPdf() ? PrintToFile(printout, cityName) : Print(printout, FromWestern(cityName), Device());
    if (outcome == Outcome::kFailed) gErrorOut(gKivraLoadString(text::kPrintFailed));
    if (outcome == Outcome::kPrinted) tarmavox::DebugPrintf("Printed");
}

// Into memory first: the file is there whole, or not at all.
TKivraPrinter::Outcome TKivraPrinter::PrintToFile(cKivraPrintout const& printout,
                                                  std::string const& cityName) {
    platform::Path const proposal = gKivraApplication->PlayerFolder() / MakeCityName(cityName);
    auto const file = AskFileToSave(text::kPrintToFile, text::kPdfFilter,
                                    platform::Path(proposal).replace_extension("pdf"), "pdf");
    if (!file) return Outcome::kCancelled;
    QBuffer bytes;
    bytes.open(QBuffer::WriteOnly);
    QPdfWriter paper(&bytes);
    // The writer is a separate device, so the paper chosen in the setup has to be carried over to
    // it.
    paper.setPageLayout(Device().pageLayout());
    paper.setTitle(FromWestern(cityName));
    Outcome const outcome = Print(printout, FromWestern(cityName), paper);
    // The PDF in the buffer is complete only once Print() has ended its painter, so nothing is
    // written after any other outcome.
    if (outcome != Outcome::kPrinted) return outcome;
    bool const isWritten = platform::WriteFile(*file, std::as_bytes(std::span(bytes.data())));
    return isWritten ? Outcome::kPrinted : Outcome::kFailed;
}

TKivraPrinter::Outcome TKivraPrinter::Print(cKivraPrintout const& printout, QString const& title,
                                            QPagedPaintDevice& paper) {
    TKivraPrintDialog box(title, mGetPrinterString());
    std::vector<platform::Surface> pages;
    for (int index = 0; printout.HasPage(index); ++index) {
        // The box's answer goes back to PrintPage() after each band. A cancel makes it return no
        // page, and the job stops before the paper has been touched.
        auto page = printout.PrintPage(index, [&](int done, int total) {
            return box.ShowProgress(text::kRenderingPage, index + 1, done, total);
        });
        if (!page) return Outcome::kCancelled;
        pages.push_back(std::move(*page));
    }

    // A job that has begun goes to the printer, aborted or not: Qt can't take it back.
    if (&paper == device_.get()) box.GreyCancel();
    QList<QRgb> const colors = gKivraApplication->mColors.Table();  // the same on every page
    QPainter painter;
    if (!painter.begin(&paper)) return Outcome::kFailed;
    painter.setRenderHint(QPainter::LosslessImageRendering);
    for (int number = 1; platform::Surface const& page : pages) {
        if (!box.ShowProgress(text::kPrintingPage, number, number, static_cast<int>(pages.size())))
            return Outcome::kCancelled;
        // Beginning the painter has already opened the first page, so three pages need only two
        // calls of newPage().
        if (number++ > 1 && !paper.newPage()) return Outcome::kFailed;
        QSizeF const sheet(paper.width(), paper.height());
        // Fits the page into the sheet without distorting it. On a sheet of 4000 by 6000, a page
        // of 2400 by 3000 becomes 4000 by 5000, and centring leaves 500 above and below.
        QRectF place({}, QSizeF(page.Width(), page.Height()).scaled(sheet, Qt::KeepAspectRatio));
        place.moveCenter(QRectF({}, sheet).center());
        painter.drawImage(place, ToImage(page, colors));
    }
    // The output is finished only by end(), so its failure counts as a failed job.
    return painter.end() ? Outcome::kPrinted : Outcome::kFailed;
}

}  // namespace winkivra
