#include "winkivra/app/frame/mdi_child.h"

#include <QProxyStyle>

#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"

namespace winkivra {
namespace {

// Qt gives every title bar with an icon a close box too.
class NoCloseBox : public QProxyStyle {
    QRect subControlRect(ComplexControl control, QStyleOptionComplex const* option, SubControl part,
                         QWidget const* widget) const override {
        QRect const place = QProxyStyle::subControlRect(control, option, part, widget);
        if (control != CC_TitleBar || part == SC_TitleBarSysMenu || part == SC_TitleBarLabel) return place;
        return part == SC_TitleBarCloseButton ? QRect() : place.translated(place.width() + 2, 0);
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
    static auto* const style = new NoCloseBox;
    style->setParent(qApp);
    setStyle(style);
    // Close is the last entry of the window's own menu, after a separator.
    for (QAction* const action : systemMenu()->actions().last(2)) delete action;
}

void winkivraMDIChild::closeEvent(QCloseEvent* event) {
    event->setAccepted(gKivraApplication->mQuitConfirmed);
}

}  // namespace winkivra
