// How the kit speaks to its user: message boxes, the status bar, and signs of waiting.
#pragma once

#include "winkivra/app/shared/texts.h"

namespace winkivra {

// What dialogs open over; none before the frame stands.
QWidget* MainWindow();

// Without a caption the box has the program's title. The result is the button that was pressed.
QMessageBox::StandardButton gKivraMessage(QString const& text, TextId caption = {},
                                          QMessageBox::StandardButtons buttons = QMessageBox::Ok);
QMessageBox::StandardButton gKivraMessage(TextId text, TextId caption = {},
                                          QMessageBox::StandardButtons buttons = QMessageBox::Ok);
void gErrorOut(QString const& text, TextId caption = {});
// Says so when the file can't be opened for reading.
bool gOpenHFile(std::filesystem::path const& file);

// The status bar's text. A hint covers it for a while; an empty hint uncovers it.
void SetStatusText(QString const& text);
void SetStatusHint(QString const& hint);

// The hourglass shows for as long as this lives.
class WaitCursor {
public:
    WaitCursor() { QApplication::setOverrideCursor(Qt::WaitCursor); }
    ~WaitCursor() { QApplication::restoreOverrideCursor(); }
    WaitCursor(WaitCursor const&) = delete;
};

// The one progress meter. While it is open another Begin does nothing; while it isn't, neither do the others.
void gBeginWaitWindow(int total, QString const& text, QString const& title);
void gUpdateWaitWindow();
void gEndWaitWindow();

}  // namespace winkivra
