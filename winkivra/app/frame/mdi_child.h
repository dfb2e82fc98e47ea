// What the three tool windows have in common. They close only together with the program.
#pragma once

#include "winkivra/app/frame/commands.h"
#include "winkivra/app/frame/help_window.h"
#include "winkivra/app/shared/texts.h"
#include "winkivra/engine/objects.h"

namespace winkivra {

class winkivraMDIClient;

enum class WhichSet { kSource = 1, kWorking };

// A tool window puts its contents in with setWidget(), and offers its commands to the client.
class winkivraMDIChild : public QMdiSubWindow {
public:
    winkivraMDIChild(winkivraMDIClient& client, TextId title, MenuId menu, HelpContext help);

    // The window's object group.
    virtual int mGetSelectedSet() const { return mSelectedSet; }
    virtual void mSelectSet(int group) { mSelectedSet = group; }

    // The window came to the front, or another did. When it comes its menus are up and the status bar is
    // empty.
    virtual void EvMDIActivate(bool /*isActive*/) {}
    // The cycling colours have moved: repaint what shows them.
    virtual void ColorsChanged() {}
    // Any object of the set may have other pictures now.
    virtual void SetChanged(WhichSet) {}
    // One object of the working set has other pictures.
    virtual void ObjectChanged(int /*object*/) {}
    // One has another name.
    virtual void ObjectRenamed(int /*object*/) {}
    // The working set is about to be written: put into it what the window still holds.
    virtual void StoreWork() {}
    // The user quits: put the window's switches into the application's preferences.
    virtual void StorePreferences() {}

    MenuId const menu;
    HelpContext const help;

protected:
    void closeEvent(QCloseEvent* event) override;

    winkivraMDIClient& mClient;
    int mSelectedSet = kGroupResidential;
};

}  // namespace winkivra
