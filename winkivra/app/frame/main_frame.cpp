#include "winkivra/app/frame/main_frame.h"

#include <QMimeData>

#include "texts/kit/frame.h"
#include "winkivra/app/frame/mdi_client.h"
#include "winkivra/app/frame/menus.h"

namespace winkivra {
namespace {

// Of several files only the first is opened.
QString DroppedFile(QDropEvent const& drop) {
    return drop.mimeData()->urls().value(0).toLocalFile();
}

}  // namespace

cKivraStatusBar::cKivraStatusBar() {
    setSizeGripEnabled(false);
}

// The text changes with every move of the mouse, so it is painted here: a label would lay out the frame anew.
void cKivraStatusBar::SetText(QString const& text) {
    if (std::exchange(text_, text) != text) update();
}

void cKivraStatusBar::paintEvent(QPaintEvent*) {
    QPainter(this).drawText(rect().adjusted(6, 0, -6, 0), Qt::AlignVCenter | Qt::TextSingleLine, Shown());
}

winkivraMDIFrame::winkivraMDIFrame()
    : client_(new winkivraMDIClient(*this)), menus_(new KitMenuBar(*client_)) {
    setWindowTitle(gKivraLoadString(text::kProgramTitle));
    setMenuBar(menus_);
    setCentralWidget(client_);
    setStatusBar(sb);
    setAcceptDrops(true);
    setContextMenuPolicy(Qt::NoContextMenu);
    resize(1024, 740);
}

winkivraMDIFrame::~winkivraMDIFrame() {
    delete client_;  // while the menus and the status bar still stand
}

void winkivraMDIFrame::AssignMenu(MenuId menu) {
    menus_->mAssignMenu(menu);
}

void winkivraMDIFrame::closeEvent(QCloseEvent* event) {
    event->setAccepted(client_->CanClose());
}

void winkivraMDIFrame::changeEvent(QEvent* event) {
    if (event->type() == QEvent::WindowStateChange) client_->RunTimer(!isMinimized());
    QMainWindow::changeEvent(event);
}

void winkivraMDIFrame::dragEnterEvent(QDragEnterEvent* event) {
    if (DroppedFile(*event).isEmpty() || client_->IsBusy()) return;
    event->setDropAction(Qt::CopyAction);
    event->accept();
}

void winkivraMDIFrame::dropEvent(QDropEvent* event) {
    event->setDropAction(Qt::CopyAction);
    event->accept();
    // Questions may follow, and the program that the file came from waits until the drop is over.
    QTimer::singleShot(0, client_, [this, file = ToPath(DroppedFile(*event))] { client_->AddFiles(file); });
}

}  // namespace winkivra
