/*
 * Runs the kit for the tests and plays the part of its user. A timer looks for an open menu or
 * modal dialog and gives it to the first step waiting in steps_, which OnMessage, OnFileDialog and
 * OnMenu fill in advance. A dialog without a step fails the test, and so does a step still waiting
 * at TearDown. The remaining helpers send mouse events to the kit's real widgets, and main sets up
 * the surroundings that Qt reads when it starts.
 */
#include "tests/winkivra_app/kit_fixture.h"

#include <QFileDialog>
#include <QLineEdit>
#include <QMenuBar>

namespace winkivra {
namespace {

// Depends on each item having been made as a child of its menu; for another parent it gives null.
QMenu* MenuOf(QAction const& item) {
    return qobject_cast<QMenu*>(item.parent());
}

void ClickItem(QMenu& menu, QAction* item) {
    QTest::mouseClick(&menu, Qt::LeftButton, {}, menu.actionGeometry(item).center());
}

}  // namespace

void KitTest::Start(std::optional<platform::Path> const& commandLineFile) {
    // Connected once, as a second connection on a restart would work each dialog twice. The work
    // runs in an event of its own because Qt doesn't fire a timer again while its handler is still
    // running, and a step may open another dialog that needs the timer.
    if (!watch_.isActive())
        watch_.callOnTimeout([this] { QTimer::singleShot(0, &watch_, [this] { WorkOpenDialog(); }); });
    watch_.start(5);
    // The old kit goes before the new one is made, so two never share the home folder.
    app_.reset();
    app_ = std::make_unique<winkivraApp>(Home(), Shipped(), static_cast<Speaker&>(*this));
    app_->InitMainWindow();
    if (commandLineFile) Client().OpenFromCommandLine(*commandLineFile);
    app_->Frame()->showNormal();
    app_->Frame()->resize(1280, 900);
    app_->Frame()->activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(app_->Frame()));
}

void KitTest::TearDown() {
    EXPECT_TRUE(steps_.empty()) << steps_.size() << " expected dialogs never opened";
    app_.reset();
}

void KitTest::WorkOpenDialog() {
    QWidget* const popup = QApplication::activePopupWidget();
    // A menu may open above a modal dialog and is then served first. Popups of other kinds are
    // passed over.
    QWidget* const open = qobject_cast<QMenu*>(popup) ? popup : QApplication::activeModalWidget();
    // A step runs events while it works, so the timer comes back to the same dialog before the
    // step is done.
    if (!open || beingWorked_.contains(open) || open->objectName() == "printing") return;
    if (steps_.empty()) {
        auto const* const box = qobject_cast<QMessageBox*>(open);
        ADD_FAILURE() << "Nobody expected " << qPrintable(box ? box->text() : open->windowTitle());
        // Hiding it lets the code that waits for the dialog go on, so the test fails instead of
        // hanging.
        return open->hide();
    }
    // Taken out of the queue before it runs, so that a dialog opened by this step finds its own
    // step in front.
    auto const work = std::move(steps_.front());
    steps_.pop_front();
    beingWorked_.append(open);
    work(*open);
    beingWorked_.removeLast();
}

void KitTest::OnMessage(QString const& partOfText, QMessageBox::StandardButton answer) {
    // Captures copies, as the step runs long after this call has returned.
    OnDialog([=](QWidget& dialog) {
        auto* const box = qobject_cast<QMessageBox*>(&dialog);
        if (box && box->text().contains(partOfText) && box->button(answer))
            return QTest::mouseClick(box->button(answer), Qt::LeftButton);
        ADD_FAILURE() << qPrintable(box ? box->text() : dialog.windowTitle()) << " instead of "
                      << qPrintable(partOfText);
        dialog.hide();
    });
}

void KitTest::OnFileDialog(platform::Path const& answer) {
    OnDialog([=](QWidget& dialog) {
        // This is the name of the field in Qt's own file dialog; a dialog of the system would have
        // no such child. An empty answer closes the dialog without choosing.
        auto* const name = dialog.findChild<QLineEdit*>("fileNameEdit");
        EXPECT_TRUE(name) << qPrintable(dialog.windowTitle()) << " is no file dialog";
        if (!name || answer.empty()) return dialog.hide();
        name->setText(FromPath(answer));
        QTest::keyClick(name, Qt::Key_Return);
    });
}

void KitTest::OnMenu(QString const& item) {
    OnDialog([=](QWidget& popup) {
        for (QAction* const action : popup.actions())
            if (action->text() == item) return ClickItem(static_cast<QMenu&>(popup), action);
        ADD_FAILURE() << "No menu with " << qPrintable(item);
        popup.hide();
    });
}

void KitTest::Click(QWidget& dialog, QString const& label) {
    // Clicks near the left edge, since a check box or radio button wider than its text doesn't
    // react in its middle.
    for (QAbstractButton* const button : dialog.findChildren<QAbstractButton*>())
        if (button->text().remove('&') == label)
            return QTest::mouseClick(button, Qt::LeftButton, {}, {8, button->height() / 2});
    ADD_FAILURE() << "No button " << qPrintable(label);
    dialog.hide();
}

void KitTest::Activate(MenuId menu) {
    for (winkivraMDIChild* const window : Client().Windows())
        if (window->menu == menu) Client().Activate(*window);
    QApplication::processEvents();
}

QAction* KitTest::Item(CommandId command) {
    for (QAction* const item : app_->Frame()->menuBar()->findChildren<QAction*>()) {
        // Several menus may hold the same command; the visible item is the one of the active
        // window.
        if (item->data() != static_cast<int>(command) || !item->isVisible()) continue;
        // Announces the menu as opening it would, so that whatever listens can bring ticks and
        // enabled states up to date before the caller reads them.
        Q_EMIT MenuOf(*item)->aboutToShow();
        return item;
    }
    return nullptr;
}

void KitTest::Choose(CommandId command) {
    QAction* const item = Item(command);
    ASSERT_TRUE(item) << "The menus lack " << static_cast<int>(command);
    QMenu* const menu = MenuOf(*item);
    // Keeps the timer from taking this menu for one that a step should answer. A dialog opened by
    // the command is still worked while ClickItem runs.
    beingWorked_.append(menu);
    menu->popup({});
    ClickItem(*menu, item);
    menu->hide();
    beingWorked_.removeLast();
    app_->Frame()->activateWindow();  // what a window manager does after a dialog
    QApplication::processEvents();
}

void KitTest::Press(int number) {
    auto* const button = app_->Frame()->findChild<QToolButton*>(QString::number(number));
    ASSERT_TRUE(button && button->isVisible()) << "No button " << number;
    QTest::mouseClick(button, Qt::LeftButton);
}

void KitTest::MoveMouse(QWidget* widget, QPoint to, Qt::MouseButtons held, Qt::KeyboardModifiers keys) {
    QMouseEvent move(QEvent::MouseMove, to, widget->mapToGlobal(to), Qt::NoButton, held, keys);
    QApplication::sendEvent(widget, &move);
}

// The rest is posted before the press, since a tool may wait for it inside the press.
void KitTest::Drag(QWidget* widget, QList<QPoint> const& points, Qt::KeyboardModifiers keys) {
    // Qt takes ownership of a posted event, hence the new. Three points make a press at the first,
    // moves to the second and third, and a release at the third.
    auto const post = [&](QEvent::Type type, QPoint at, Qt::MouseButton button, Qt::MouseButtons held) {
        QApplication::postEvent(widget,
                                new QMouseEvent(type, at, widget->mapToGlobal(at), button, held, keys));
    };
    MoveMouse(widget, points.first(), {}, keys);
    post(QEvent::MouseButtonPress, points.first(), Qt::LeftButton, Qt::LeftButton);
    for (QPoint const point : points.sliced(1)) post(QEvent::MouseMove, point, Qt::NoButton, Qt::LeftButton);
    post(QEvent::MouseButtonRelease, points.last(), Qt::LeftButton, {});
    QApplication::processEvents();
    // The second round delivers what the first one posted.
    QApplication::processEvents();
}

void KitTest::Shoot(QString const& name, QWidget* widget) {
    // Pictures are taken when KIT_SHOTS names a folder; otherwise this does nothing.
    QString const folder = qEnvironmentVariable("KIT_SHOTS");
    if (!folder.isEmpty()) (widget ? widget : app_->Frame())->grab().save(folder + '/' + name + ".png");
}

}  // namespace winkivra

int main(int count, char** arguments) {
    QTemporaryDir const settings;  // of Qt's file dialog
    qputenv("XDG_CONFIG_HOME", settings.path().toLocal8Bit());
    // Whatever printers this machine has, the tests find none, and waste no paper.
    qputenv("CUPS_SERVER", settings.filePath("no printers").toLocal8Bit());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_LOGGING_RULES", "default.warning=false");  // of what that platform can't do
    // Takes the test options out of the arguments before Qt sees them. The variables above must be
    // set by the time the application is made.
    testing::InitGoogleTest(&count, arguments);
    QApplication const qt(count, arguments);
    // Tests close the main window and go on, so its closing must not end the event loop.
    QApplication::setQuitOnLastWindowClosed(false);
    return RUN_ALL_TESTS();
}
