#include "winkivra/app/frame/mdi_child.h"

#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/mdi_client.h"

namespace winkivra {

winkivraMDIChild::winkivraMDIChild(winkivraMDIClient& client, TextId title, MenuId ownMenu,
                                   HelpContext ownHelp)
    : QMdiSubWindow(nullptr, Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowMinMaxButtonsHint),
      menu(ownMenu),
      help(ownHelp),
      mClient(client) {
    setWindowTitle(gKivraLoadString(title));
    // Close is the last entry of the window's own menu, after a separator.
    for (QAction* const action : systemMenu()->actions().last(2)) delete action;
}

void winkivraMDIChild::closeEvent(QCloseEvent* event) {
    event->setAccepted(gKivraApplication->mQuitConfirmed);
}

}  // namespace winkivra
