/*
 * Builds all menus once from a single table and afterwards only shows, hides and marks what is in
 * them. The constructor makes a menu or an item of each row and keeps it with a mask of the tool
 * windows it belongs to; mAssignMenu() goes by that mask when the active window changes. Whether
 * an item is enabled or checked is asked of the client just before its menu opens. A chosen item
 * or its key goes to the client's Run() with the command's id.
 */
#include "winkivra/app/frame/menus.h"

#include "texts/kit/menus.h"
#include "winkivra/app/frame/mdi_client.h"

namespace winkivra {
namespace {

// One bit for each tool window, so that a row can name several: kMover | kEdit is 6, and kEvery is
// all three.
constexpr unsigned kPlace = 1, kMover = 2, kEdit = 4, kEvery = 7;

constexpr unsigned BitOf(MenuId menu) {
    // Whatever is neither of the first two counts as the edit window.
    return menu == MenuId::kPlace ? kPlace : menu == MenuId::kMover ? kMover : kEdit;
}

}  // namespace

// A row without a command opens a menu for the deeper rows below it; one without a label is a separator.
struct KitMenuBar::Row {
    // Depth 0 stands in the bar itself. A deeper row goes into the nearest menu above it that is
    // one level up, so the order of the rows decides where they land. Several keys are separated
    // by "; ".
    int depth;
    TextId label = {};
    CommandId command = {};
    unsigned menus = kEvery;
    char const* keys = "";
};

using enum CommandId;

// For example, the row for CmFileLoadCity has depth 2 and follows kLoadMenu at depth 1, which
// follows kFileMenu at depth 0, so it lands in the load menu inside the file menu.
KitMenuBar::Row const KitMenuBar::kRows[] = {
    {0, text::kFileMenu},
    {1, text::kLoadMenu},
    {2, text::kItemCityDots, CmFileLoadCity},
    {2, text::kItemSourceDots, CmFileLoadSource},
    {2, text::kItemWorkingDots, CmFileLoadWorking},
    {1, text::kSaveMenu},
    {2, text::kItemCity, CmFileSaveCity},
    {2, text::kItemWorking, CmFileSaveWorking},
    {1, text::kSaveAsMenu},
    {2, text::kItemCityDots, CmFileSaveCityAs},
    {2, text::kItemWorkingDots, CmFileSaveWorkingAs},
    {1, text::kNewMenu},
    {2, text::kItemCity, CmFileNewCity},
    {2, text::kItemWorking, CmFileNewWorking},
    {1},
    {1, text::kItemExportCity, CmExportCity, kPlace, "Alt+E"},
    {1, text::kItemExportTile, CmFileExportTile, kEdit},
    {1, {}, {}, kPlace | kEdit},
    {1, text::kItemPrintSetup, CmPrintSetup},
    {1, text::kItemPrintCity, CmPrintCity, kEvery, "Alt+P"},
    {1},
    {1, text::kItemExit, CmExit, kEvery, "Alt+F4; Alt+F9"},

    {0, text::kEditMenu, {}, kMover | kEdit},
    {1, text::kItemCopySelected, mMoverMoveSelected, kMover},
    {1, text::kItemCopyAll, mMoverMoveAll, kMover},
    {1, text::kItemUndo, CmUndo, kEdit, "Ctrl+Z"},
    {1, text::kItemCopy, CmEditCopy, kEdit, "Ctrl+C"},
    {1, text::kItemPaste, CmEditPaste, kEdit, "Ctrl+V"},
    {1, text::kItemClear, CmClearTile, kEdit},
    {1, text::kItemRevert, CmRevertTile, kEdit},
    {1, {}, {}, kEdit},
    {1, text::kItemRotate, CmRotate, kEdit},
    {1, text::kItemFlipHorz, CmFlipHorz, kEdit},
    {1, text::kItemFlipVert, CmFlipVert, kEdit},
    {1, {}, {}, kEdit},
    {1, text::kItemRename, CmRenameTile, kEdit},
    {1, text::kItemRevertName, CmRevertObjectName, kEdit},

    {0, text::kOptionsMenu},
    {1, text::kItemGridSettings, CmAdjustGrid, kEdit},
    {1, text::kItemSnap, CmSnapToGrid, kEdit},
    {1, text::kItemShowGrid, CmShowDrawGrid, kEdit},
    {1, text::kItemShowClip, CmShowClipGrid, kEdit},
    {1, text::kItemCycle, CmAnimateColors},
    {1, text::kItemIncrement, CmStepColorAnimation, kEvery, "Alt+T"},
    {1, text::kItemSound, CmSound},

    {0, text::kGroupMenu},
    {1, text::kItemResidential, CmTileGroupResidential},
    {1, text::kItemCommercial, CmTileGroupCommercial},
    {1, text::kItemIndustrial, CmTileGroupIndustrial},
    {1, text::kItemSpecial, CmTileGroupSpecial},
    {1, text::kItemPower, CmTileGroupPower},
    {1, text::kItemTransport, CmTileGroupTransportation},
    {1, text::kItemMisc, CmTileGroupMisc},
    {1, text::kItemAnimated1, CmTileGroupAnimatingI, kMover | kEdit},
    {1, text::kItemAnimated2, CmTileGroupAnimatingII, kMover | kEdit},
    {1, text::kItemConstruction, CmTileGroupConstruction},
    {1, text::kItemAll, CmTileGroupAll, kMover | kEdit},

    {0, text::kWindowMenu},
    {1, text::kItemCascade, CmCascade},
    {1},

    {0, text::kHelpMenu},
    {1, text::kItemContents, CmHelpIndex},
    {1, text::kItemUsingHelp, CmHelpUsingHelp},
    {1},
    {1, text::kItemAbout, CmHelpAbout},
};

KitMenuBar::KitMenuBar(winkivraMDIClient& client) : client_(client) {
    // The menu last opened at each depth. Three places serve depths 0 to 2; a deeper row in the
    // table needs a longer array.
    std::array<QMenu*, 3> open{};
    for (Row const& row : kRows) {
        // There is no parent at depth 0, so a row there must open a menu: MakeAction() uses the
        // parent without a check.
        QMenu* const parent = row.depth > 0 ? open[row.depth - 1] : nullptr;
        if (row.label == 0 || row.command != CommandId{}) {
            items_.emplace_back(MakeAction(row, parent), row.menus);
            continue;
        }
        QString const title = gKivraLoadString(row.label);
        QMenu* const menu = open[row.depth] = parent ? parent->addMenu(title) : addMenu(title);
        // The action that stands for the menu in its parent is what gets hidden, and the whole
        // menu goes with it.
        items_.emplace_back(menu->menuAction(), row.menus);
        connect(menu, &QMenu::aboutToShow, this, [this, menu] { ShowStates(*menu); });
        if (row.label == text::kEditMenu) editMenu_ = menu;
        if (row.label == text::kWindowMenu) windowMenu_ = menu;
    }
    // Used without a check, here and for the edit menu in mAssignMenu(), so the table must keep
    // both rows.
    windowMenu_->menuAction()->setStatusTip(gKivraLoadString(text::kHintWindow));
    connect(windowMenu_, &QMenu::aboutToShow, this, [this] { ListWindows(); });
}

QAction* KitMenuBar::MakeAction(Row const& row, QMenu* parent) {
    if (row.label == 0) return parent->addSeparator();
    int const number = static_cast<int>(row.command);
    QAction* const action = parent->addAction(gKivraLoadString(row.label));
    // The number marks the action as a command. ShowStates() reads it back and passes over
    // whatever has none.
    action->setData(number);
    // The hint for the status bar is the text whose id equals the command's number, so a new
    // command needs a text under that number.
    action->setStatusTip(gKivraLoadString(number));
    // "Alt+F4; Alt+F9" gives two keys for one item, and an empty string gives none.
    action->setShortcuts(QKeySequence::listFromString(row.keys));
    connect(action, &QAction::triggered, this, [this, id = row.command] { client_.Run(id); });
    // Keys must get through when the menu is shut: whether the command may run then, the client asks anew.
    connect(
        parent, &QMenu::aboutToHide, action, [action] { action->setEnabled(true); }, Qt::QueuedConnection);
    return action;
}

void KitMenuBar::mAssignMenu(MenuId menu) {
    // The edit menu's mask is 6: with the place window's bit, 6 & 1 is 0 and it is hidden; with
    // the mover's, 6 & 2 is 2 and it shows.
    for (auto const& [action, menus] : items_) action->setVisible(menus & BitOf(menu));
    // A hidden menu would keep its key, Alt+E, from the city's export.
    editMenu_->setTitle(menu == MenuId::kPlace ? QString() : gKivraLoadString(text::kEditMenu));
}

void KitMenuBar::ShowStates(QMenu const& menu) {
    for (QAction* const action : menu.actions()) {
        // Separators, submenus and the entries of the window list carry no command.
        if (!action->data().isValid()) continue;
        CommandId const id{action->data().toInt()};
        std::optional<bool> const isChecked = client_.IsChecked(id);
        action->setEnabled(client_.IsEnabled(id));
        // Set anew at each opening, because whether a command is a switch depends on what is
        // offered for it at that moment.
        action->setCheckable(isChecked.has_value());
        action->setChecked(isChecked.value_or(false));
    }
}

void KitMenuBar::ListWindows() {
    // Deleting an action also takes it out of its menu. Only the listed windows are in here, so
    // the fixed rows above stay, and the emptied list makes the numbers start at 1 again.
    qDeleteAll(std::exchange(windowList_, {}));
    for (winkivraMDIChild* const window : client_.Windows()) {
        // A single "&" would mark the next letter as a key: "A & B" has to be given as "A && B" to
        // show as written.
        QString const title = window->windowTitle().replace("&", "&&");
        QAction* const action =
            windowMenu_->addAction('&' + QString::number(windowList_.size() + 1) + ' ' + title);
        action->setCheckable(true);
        action->setChecked(window == client_.ActiveWindow());
        connect(action, &QAction::triggered, this, [this, window] { client_.Activate(*window); });
        windowList_.append(action);
    }
}

}  // namespace winkivra
