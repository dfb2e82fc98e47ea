#include "winkivra/app/frame/menus.h"

#include "texts/kit/menus.h"
#include "winkivra/app/frame/mdi_client.h"

namespace winkivra {
namespace {

constexpr unsigned kPlace = 1, kMover = 2, kEdit = 4, kEvery = 7;

constexpr unsigned BitOf(MenuId menu) {
    return menu == MenuId::kPlace ? kPlace : menu == MenuId::kMover ? kMover : kEdit;
}

}  // namespace

// A row without a command opens a menu for the deeper rows below it; one without a label is a separator.
struct KitMenuBar::Row {
    int depth;
    TextId label = {};
    CommandId command = {};
    unsigned menus = kEvery;
    char const* keys = "";
};

using enum CommandId;

KitMenuBar::Row const KitMenuBar::kRows[] = {
    {0, text::kFileMenu},
    {1, text::kLoadMenu},
    {2, text::kItemCityDots, kLoadCity},
    {2, text::kItemSourceDots, kLoadSource},
    {2, text::kItemWorkingDots, kLoadWorking},
    {1, text::kSaveMenu},
    {2, text::kItemCity, kSaveCity},
    {2, text::kItemWorking, kSaveWorking},
    {1, text::kSaveAsMenu},
    {2, text::kItemCityDots, kSaveCityAs},
    {2, text::kItemWorkingDots, kSaveWorkingAs},
    {1, text::kNewMenu},
    {2, text::kItemCity, kNewCity},
    {2, text::kItemWorking, kNewWorking},
    {1},
    {1, text::kItemExportCity, kExportCity, kPlace, "Alt+E"},
    {1, text::kItemExportTile, kExportTile, kEdit},
    {1, {}, {}, kPlace | kEdit},
    {1, text::kItemPrintSetup, kPrintSetup},
    {1, text::kItemPrintCity, kPrintCity, kEvery, "Alt+P"},
    {1},
    {1, text::kItemExit, kExit, kEvery, "Alt+F4; Alt+F9"},

    {0, text::kEditMenu, {}, kMover | kEdit},
    {1, text::kItemCopySelected, kCopySelected, kMover},
    {1, text::kItemCopyAll, kCopyAll, kMover},
    {1, text::kItemUndo, kUndo, kEdit, "Ctrl+Z"},
    {1, text::kItemCopy, kCopy, kEdit, "Ctrl+C"},
    {1, text::kItemPaste, kPaste, kEdit, "Ctrl+V"},
    {1, text::kItemClear, kClear, kEdit},
    {1, text::kItemRevert, kRevert, kEdit},
    {1, {}, {}, kEdit},
    {1, text::kItemRotate, kRotate, kEdit},
    {1, text::kItemFlipHorz, kFlipHorz, kEdit},
    {1, text::kItemFlipVert, kFlipVert, kEdit},
    {1, {}, {}, kEdit},
    {1, text::kItemRename, kRename, kEdit},
    {1, text::kItemRevertName, kRevertName, kEdit},

    {0, text::kOptionsMenu},
    {1, text::kItemGridSettings, kGridSettings, kEdit},
    {1, text::kItemSnap, kSnapToGrid, kEdit},
    {1, text::kItemShowGrid, kShowGrid, kEdit},
    {1, text::kItemShowClip, kShowClipRegion, kEdit},
    {1, text::kItemCycle, kCycleColors},
    {1, text::kItemIncrement, kIncrementCycle, kEvery, "Alt+T"},
    {1, text::kItemSound, kSound},

    {0, text::kGroupMenu},
    {1, text::kItemResidential, kResidential},
    {1, text::kItemCommercial, kCommercial},
    {1, text::kItemIndustrial, kIndustrial},
    {1, text::kItemSpecial, kSpecial},
    {1, text::kItemPower, kPower},
    {1, text::kItemTransport, kTransportation},
    {1, text::kItemMisc, kMisc},
    {1, text::kItemAnimated1, kAnimated1, kMover | kEdit},
    {1, text::kItemAnimated2, kAnimated2, kMover | kEdit},
    {1, text::kItemConstruction, kConstruction},
    {1, text::kItemAll, kAllObjects, kMover | kEdit},

    {0, text::kWindowMenu},
    {1, text::kItemCascade, kCascade},
    {1},

    {0, text::kHelpMenu},
    {1, text::kItemContents, kHelpContents},
    {1, text::kItemUsingHelp, kUsingHelp},
    {1},
    {1, text::kItemAbout, kAbout},
};

KitMenuBar::KitMenuBar(winkivraMDIClient& client) : client_(client) {
    std::array<QMenu*, 3> open{};
    for (Row const& row : kRows) {
        QMenu* const parent = row.depth > 0 ? open[row.depth - 1] : nullptr;
        if (row.label == TextId::kNone || row.command != CommandId{}) {
            items_.emplace_back(MakeAction(row, parent), row.menus);
            continue;
        }
        QString const title = gKivraLoadString(row.label);
        QMenu* const menu = open[row.depth] = parent ? parent->addMenu(title) : addMenu(title);
        items_.emplace_back(menu->menuAction(), row.menus);
        connect(menu, &QMenu::aboutToShow, this, [this, menu] { ShowStates(*menu); });
        if (row.label == text::kEditMenu) editMenu_ = menu;
        if (row.label == text::kWindowMenu) windowMenu_ = menu;
    }
    windowMenu_->menuAction()->setStatusTip(gKivraLoadString(text::kHintWindow));
    connect(windowMenu_, &QMenu::aboutToShow, this, [this] { ListWindows(); });
}

QAction* KitMenuBar::MakeAction(Row const& row, QMenu* parent) {
    if (row.label == TextId::kNone) return parent->addSeparator();
    int const number = static_cast<int>(row.command);
    QAction* const action = parent->addAction(gKivraLoadString(row.label));
    action->setData(number);
    action->setStatusTip(gKivraLoadString(TextId{number}));
    action->setShortcuts(QKeySequence::listFromString(row.keys));
    connect(action, &QAction::triggered, this, [this, id = row.command] { client_.Run(id); });
    // Keys must get through when the menu is shut: whether the command may run then, the client asks anew.
    connect(
        parent, &QMenu::aboutToHide, action, [action] { action->setEnabled(true); }, Qt::QueuedConnection);
    return action;
}

void KitMenuBar::AssignMenu(MenuId menu) {
    for (auto const& [action, menus] : items_) action->setVisible(menus & BitOf(menu));
    // A hidden menu would keep its key, Alt+E, from the city's export.
    editMenu_->setTitle(menu == MenuId::kPlace ? QString() : gKivraLoadString(text::kEditMenu));
}

void KitMenuBar::ShowStates(QMenu const& menu) {
    for (QAction* const action : menu.actions()) {
        if (!action->data().isValid()) continue;
        CommandId const id{action->data().toInt()};
        std::optional<bool> const isChecked = client_.IsChecked(id);
        action->setEnabled(client_.IsEnabled(id));
        action->setCheckable(isChecked.has_value());
        action->setChecked(isChecked.value_or(false));
    }
}

void KitMenuBar::ListWindows() {
    qDeleteAll(std::exchange(windowList_, {}));
    for (winkivraMDIChild* const window : client_.Windows()) {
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
