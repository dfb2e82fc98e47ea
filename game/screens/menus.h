// The text menus in front of the game.
#pragma once

#include "game/screens/menu_window.h"

namespace tarmavox {

inline constexpr int kMainMenuId = 2200, kNetworkMenuId = 2206, kJoinMenuId = 2210, kHostMenuId = 2211,
                     kSessionMenuId = 2213;

// Has a button that leaves the game and an area that opens the credits.
class TarmavoxMainMenu : public UserMenuWindow {
public:
    TarmavoxMainMenu();
    void Initialize() override;
    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnMouseDown(Point at, MouseButton button) override;
};

// The menus of the network game have a button that leads back.
class TarmavoxMenuTwo : public UserMenuWindow {
public:
    using UserMenuWindow::UserMenuWindow;
    void Initialize() override;
    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
};

MenuDescription DescribeNetworkMenu();
// A list of services or of games.
MenuDescription DescribeNetworkList(std::vector<std::string> items);

}  // namespace tarmavox
