/*
 * Shows message boxes, writes to the status bar and runs the progress meter. The message functions
 * end in Show, which logs the text and waits for an answer. The meter lives in one global pointer:
 * Begin creates it, Update moves it one step, and End destroys it, which also takes its hourglass
 * away. Boxes and meter open over the main frame, or without a parent while there is none.
 */
#include "winkivra/app/shared/messages.h"

#include <QFile>
#include <QProgressBar>
#include <QScreen>

#include "game/base/debug.h"
#include "texts/kit/frame.h"
#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/main_frame.h"

namespace winkivra {
namespace {

// The progress window. It can't be closed by the user, since Escape and the close button both end
// in the empty reject; it goes when gMeter is reset.
class TDoneMeter : public QDialog {
public:
    explicit TDoneMeter(QString const& title) : QDialog(MainWindow()) {
        setObjectName("meter");
        setWindowTitle(title);
        setAttribute(Qt::WA_ShowWithoutActivating);
        auto* const layout = new QVBoxLayout(this);
        layout->addWidget(text_, 0, Qt::AlignHCenter);
        layout->addWidget(bar_);
        bar_->setMinimumWidth(40 * fontMetrics().averageCharWidth());
    }

    void Setup(QString const& text, int total) {
        text_->setText(text);
        // A range from 0 to 0 would turn the bar into a busy indicator without end, so an empty
        // job counts as one step.
        bar_->setRange(0, std::max(total, 1));
        bar_->setValue(0);
        adjustSize();
        // At the start the middle of the screen belongs to the splash picture.
        QRect const room = screen()->availableGeometry();
        if (!parentWidget()) move(room.center().x() - width() / 2, room.top());
        show();
        // The work keeps the event loop from running, so the window is painted only here and at
        // each update. User input stays queued, lest a click start another command in the middle
        // of the work.
        QApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    }

    // The bar takes no number beyond its total.
    void UpdateNumerator(int done) {
        bar_->setValue(done);
        QApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    }
    int Numerator() const { return bar_->value(); }

private:
    void reject() override {}

    // Sets the hourglass when the meter is made and removes it when the meter is destroyed.
    WaitCursor hourglass_;
    QLabel* text_ = new QLabel;
    QProgressBar* bar_ = new QProgressBar;
};

std::unique_ptr<TDoneMeter> gMeter;

QMessageBox::StandardButton Show(QMessageBox::Icon icon, QString const& text, TextId caption,
                                 QMessageBox::StandardButtons buttons) {
    tarmavox::DebugPrintf("Message: %s", qPrintable(text));
    QMessageBox box(icon, gKivraLoadString(caption == 0 ? text::kProgramTitle : caption), text, buttons,
                    MainWindow());
    // Otherwise Qt might take a text with angle brackets, such as a file's name, for rich text.
    box.setTextFormat(Qt::PlainText);
    // Override cursors are stacked: the arrow covers an hourglass while the box is open, and the
    // restore uncovers it again.
    QApplication::setOverrideCursor(Qt::ArrowCursor);
    int const answer = box.exec();
    QApplication::restoreOverrideCursor();
    return static_cast<QMessageBox::StandardButton>(answer);
}

}  // namespace

QWidget* MainWindow() {
    return gKivraApplication ? gKivraApplication->Frame() : nullptr;
}

QMessageBox::StandardButton gKivraMessage(QString const& text, TextId caption,
                                          QMessageBox::StandardButtons buttons) {
    return Show(buttons == QMessageBox::Ok ? QMessageBox::Information : QMessageBox::Question, text, caption,
                buttons);
}

QMessageBox::StandardButton gKivraMessage(TextId text, TextId caption, QMessageBox::StandardButtons buttons) {
    return gKivraMessage(gKivraLoadString(text), caption, buttons);
}

void gErrorOut(QString const& text, TextId caption) {
    Show(QMessageBox::Warning, text, caption, QMessageBox::Ok);
}

bool gOpenHFile(std::filesystem::path const& file) {
    // Files are read whole. No city or set comes near this, but a film that is dropped by mistake may.
    constexpr qint64 kLargestFile = 64 << 20;
    std::error_code error;
    QFile in(FromPath(file));
    // With an error code the test returns false for a file that is missing or can't be reached,
    // instead of throwing. The file is closed again on return, so the caller has to open it for
    // itself.
    if (is_regular_file(file, error) && in.size() <= kLargestFile && in.open(QFile::ReadOnly)) return true;
    gErrorOut(gKivraLoadString(text::kErrorOpeningFile, {FromPath(file)}), text::kErrorTitle);
    return false;
}

void SetStatusText(QString const& text) {
    // The application object must exist by now, though its frame needn't.
    if (auto* const frame = gKivraApplication->Frame()) frame->sb->SetText(text);
}

void SetStatusHint(QString const& hint) {
    if (auto* const frame = gKivraApplication->Frame()) frame->sb->showMessage(hint);
}

void gBeginWaitWindow(int total, QString const& text, QString const& title) {
    if (gMeter) return;
    gMeter = std::make_unique<TDoneMeter>(title);
    gMeter->Setup(text, total);
}

void gUpdateWaitWindow() {
    if (gMeter) gMeter->UpdateNumerator(gMeter->Numerator() + 1);
}

void gEndWaitWindow() {
    gMeter.reset();
}

}  // namespace winkivra
