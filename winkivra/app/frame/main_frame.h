// The kit's main window: menus above, the tool windows in the middle, the status bar below.
#pragma once

#include <QStatusBar>

#include "winkivra/app/frame/commands.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

class KitMenuBar;
class winkivraMDIClient;

class cKivraStatusBar : public QStatusBar {
public:
    cKivraStatusBar();
    void SetText(QString const& text);
    // The hint while there is one, else the text.
    QString Shown() const { return currentMessage().isEmpty() ? text_ : currentMessage(); }

private:
    void paintEvent(QPaintEvent* event) override;

    QString text_;
};

class winkivraMDIFrame : public QMainWindow {
public:
    winkivraMDIFrame();
    ~winkivraMDIFrame() override;

    winkivraMDIClient* Client() const { return client_; }
    void AssignMenu(MenuId menu);

    cKivraStatusBar* const sb = new cKivraStatusBar;

private:
    void closeEvent(QCloseEvent* event) override;
    void changeEvent(QEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dropEvent(QDropEvent* event) override;

    winkivraMDIClient* client_;
    KitMenuBar* menus_;
};

}  // namespace winkivra
