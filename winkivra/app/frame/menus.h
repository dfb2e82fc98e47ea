// The frame's menus, which follow the active tool window.
#pragma once

#include <QMenuBar>

#include "winkivra/app/frame/commands.h"
#include "winkivra/app/shared/qt.h"

namespace winkivra {

class winkivraMDIClient;

class KitMenuBar : public QMenuBar {
public:
    explicit KitMenuBar(winkivraMDIClient& client);
    void mAssignMenu(MenuId menu);

private:
    struct Row;
    static Row const kRows[];

    QAction* MakeAction(Row const& row, QMenu* parent);
    void ShowStates(QMenu const& menu);
    void ListWindows();

    winkivraMDIClient& client_;
    std::vector<std::pair<QAction*, unsigned>> items_;  // and the menus that each stands in
    QMenu* editMenu_ = nullptr;
    QMenu* windowMenu_ = nullptr;
    QList<QAction*> windowList_;
};

}  // namespace winkivra
