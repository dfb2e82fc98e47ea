/*
 * Makes the base of the tool windows, which can be minimized and maximized but are closed only as
 * the program quits. The close box is taken out of the title bar and of the menu bar's buttons by
 * a style, and the Close entry out of the window's menu by the constructor. A close request by any
 * other way is refused in closeEvent until quitting has been confirmed.
 */
#include "winkivra/app/frame/mdi_child.h"

#include <QMenuBar>
#include <QProxyStyle>
#include <QStyleOption>

#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"

namespace winkivra {
namespace {

// Qt gives every title bar with an icon a close box too, and every maximized window one in the menu bar.
class NoCloseBox : public QProxyStyle {
    QRect subControlRect(ComplexControl control, QStyleOptionComplex const* option, SubControl part,
                         QWidget const* widget) const override {
        if (control == CC_MdiControls) {
            QStyleOptionComplex const others = WithoutClose(*option);
            // The close button, no longer among the parts, gets an empty rectangle and so can't be
            // hit.
            return part & others.subControls ? QProxyStyle::subControlRect(control, &others, part, widget)
                                             : QRect();
        }
        QRect const place = QProxyStyle::subControlRect(control, option, part, widget);
        if (control != CC_TitleBar || part == SC_TitleBarSysMenu || part == SC_TitleBarLabel) return place;
        // The remaining buttons move right into the gap, by their own width and 2 more: one that
        // is 16 wide at x = 60 goes to 78.
        return part == SC_TitleBarCloseButton ? QRect() : place.translated(place.width() + 2, 0);
    }

    void drawComplexControl(ComplexControl control, QStyleOptionComplex const* option, QPainter* painter,
                            QWidget const* widget) const override {
        if (control != CC_MdiControls)
            return QProxyStyle::drawComplexControl(control, option, painter, widget);
        QStyleOptionComplex const others = WithoutClose(*option);
        QProxyStyle::drawComplexControl(control, &others, painter, widget);
    }

    QSize sizeFromContents(ContentsType type, QStyleOption const* option, QSize const& size,
                           QWidget const* widget) const override {
        // The size is measured without the close button too, or the menu bar would keep an empty
        // space for it.
        if (type != CT_MdiControls) return QProxyStyle::sizeFromContents(type, option, size, widget);
        QStyleOptionComplex const others = WithoutClose(*static_cast<QStyleOptionComplex const*>(option));
        return QProxyStyle::sizeFromContents(type, &others, size, widget);
    }

    // Works on its own copy, so the caller's option stays unchanged.
    static QStyleOptionComplex WithoutClose(QStyleOptionComplex option) {
        option.subControls &= ~SC_MdiCloseButton;
        return option;
    }
};

}  // namespace

winkivraMDIChild::winkivraMDIChild(winkivraMDIClient& client, TextId title, MenuId ownMenu,
                                   HelpContext ownHelp)
    : QMdiSubWindow(nullptr, Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowMinMaxButtonsHint),
      menu(ownMenu),
      help(ownHelp),
      mClient(client) {
    setWindowTitle(gKivraLoadString(title));
    // One style serves all these windows. setStyle doesn't take ownership, so the application is
    // made its parent and deletes it at the end.
    static auto* const style = new NoCloseBox;
    style->setParent(qApp);
    setStyle(style);
    // A maximized window has its buttons in the corner of the frame's menu bar, outside this
    // window, where its style doesn't reach. They are looked up after every change of state and
    // given the style there; without a main window or corner widget nothing happens.
    connect(this, &QMdiSubWindow::windowStateChanged, this, [this] {
        auto* const frame = qobject_cast<QMainWindow*>(window());
        if (QWidget* const buttons = frame ? frame->menuBar()->cornerWidget() : nullptr)
            buttons->setStyle(style);
    });
    // Close is the last entry of the window's own menu, after a separator.
    for (QAction* const action : systemMenu()->actions().last(2)) delete action;
}

void winkivraMDIChild::closeEvent(QCloseEvent* event) {
    event->setAccepted(gKivraApplication->mQuitConfirmed);
}

}  // namespace winkivra
