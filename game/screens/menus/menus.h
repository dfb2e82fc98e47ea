// The text menus in front of the game.
#pragma once

#include "game/screens/menus/menu_window.h"
#include "game/screens/screen_buttons.h"

namespace tarmavox {

inline constexpr int kMainMenuId = 2200, kNetworkMenuId = 2206, kJoinMenuId = 2210, kHostMenuId = 2211,
                     kSessionMenuId = 2213;

// Has a button that tells kMenuCancelled as Escape does.
class TarmavoxMenu : public UserMenuWindow {
public:
    TarmavoxMenu(MenuDescription description, int id, LeaveButton leaveButton);
    void Initialize() override;
    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;

private:
    LeaveButton leaveButton_;
};

// Its button leaves the game, and an area below its picture opens the credits.
class TarmavoxMainMenu : public TarmavoxMenu {
public:
    TarmavoxMainMenu();
    void Initialize() override;
    bool OnMouseDown(Point at, MouseButton button) override;
};

// Join a game or begin one.
class TarmavoxMenuTwo : public TarmavoxMenu {
public:
    TarmavoxMenuTwo();
};

// A list of connections to play over, or of the games that were found.
class TarmavoxNetworkMenu : public TarmavoxMenu {
public:
    TarmavoxNetworkMenu(std::vector<std::string> items, int id);
};

}  // namespace tarmavox
