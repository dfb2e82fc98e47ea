// The whole kit on a screen that nobody sees, worked with mouse and keys, in a player's folder of its own.
#pragma once

#include <gtest/gtest.h>

#include <deque>
#include <QTemporaryDir>
#include <QTest>

#include "winkivra/app/frame/application.h"
#include "winkivra/app/frame/main_frame.h"
#include "winkivra/app/frame/mdi_client.h"

namespace winkivra {

class KitTest : public testing::Test, private Speaker {
protected:
    void SetUp() override { Start(); }
    void TearDown() override;
    // Ends the kit, if it runs, and starts it in the same player's folder.
    void Start(std::optional<platform::Path> const& commandLineFile = {});

    winkivraApp& App() { return *app_; }
    winkivraMDIClient& Client() { return *app_->mClient; }
    platform::Path Home() const { return ToPath(home_.path()); }
    static platform::Path Shipped() { return KIT_TEST_DATA; }
    QString Status() { return app_->Frame()->sb->Shown(); }

    // Brings a tool window to the front.
    void Activate(MenuId window);
    // The item as its open menu shows it; none when the present menus lack it.
    QAction* Item(CommandId command);
    // Clicks the item.
    void Choose(CommandId command);
    // A button of a tool box, by its number.
    void Press(int button);
    // From the first point over all others, with the left button.
    static void Drag(QWidget* widget, QList<QPoint> const& points, Qt::KeyboardModifiers keys = {});
    static void MoveMouse(QWidget* widget, QPoint to, Qt::MouseButtons held = {},
                          Qt::KeyboardModifiers keys = {});

    // What will be done in the dialogs and pop-up menus that open next, in order. One that nobody expects, or
    // one that never opens, fails the test.
    void OnDialog(std::function<void(QWidget&)> work) { steps_.push_back(std::move(work)); }
    void OnMessage(QString const& partOfText, QMessageBox::StandardButton answer = QMessageBox::Ok);
    void OnFileDialog(platform::Path const& answer);  // an empty one cancels
    void OnMenu(QString const& item);
    // Clicks a dialog's button or radio button by its text, without the "&".
    static void Click(QWidget& dialog, QString const& label);

    // Saves a picture of the frame, or of a dialog, when KIT_SHOTS names a folder.
    void Shoot(QString const& name, QWidget* widget = nullptr);

    std::vector<int> sounds;  // as they were played

private:
    void Play(int number, platform::Path const&) override { sounds.push_back(number); }
    void WorkOpenDialog();

    QTemporaryDir home_;
    std::unique_ptr<winkivraApp> app_;
    std::deque<std::function<void(QWidget&)>> steps_;
    QList<QWidget*> beingWorked_;
    QTimer watch_;
};

}  // namespace winkivra
