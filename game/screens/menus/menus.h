// The text menus in front of the game.
#pragma once

#include <optional>

#include "game/screens/menus/menu_window.h"
#include "game/screens/menus/name_plate.h"
#include "game/screens/screen_buttons.h"
#include "texts/game/menus.h"

namespace tarmavox {

inline constexpr int kMainMenuId = 2200, kRaceMenuId = 2203, kNameAndCarMenuId = 2204, kNetworkMenuId = 2206,
                     kJoinMenuId = 2210, kHostMenuId = 2211, kSessionMenuId = 2213;

// What a menu of fixed texts offers.
struct MenuItems {
    int windowId, firstTextId, count;
};
inline constexpr MenuItems kMainMenu{kMainMenuId, text::kFirstMainMenuItem, 5},
    kRaceMenu{kRaceMenuId, text::kFirstRaceMenuItem, 4},
    kNameAndCarMenu{kNameAndCarMenuId, text::kFirstNameMenuItem, 3},
    kNetworkMenu{kNetworkMenuId, text::kFirstNetworkMenuItem, 2};

// Has a button that tells kMenuCancelled as Escape does.
class TarmavoxMenu : public UserMenuWindow {
public:
    TarmavoxMenu(MenuDescription description, int id, LeaveButton leaveButton);
    void Initialize() override;
    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;

private:
    LeaveButton leaveButton_;
};

// Its button leaves the game. On the main menu itself the plate below the picture opens the credits.
class TarmavoxMainMenu : public TarmavoxMenu {
public:
    explicit TarmavoxMainMenu(MenuItems const& items = kMainMenu);
    void Initialize() override;
    bool OnMouseDown(Point at, MouseButton button) override;
    bool DecidesForGood() const override { return true; }

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    std::optional<NamePlate> credits_;
};

// Its button leads back to the main menu.
class TarmavoxMenuTwo : public TarmavoxMenu {
public:
    explicit TarmavoxMenuTwo(MenuItems const& items);
};

// The connections to play over.
class TarmavoxNetworkMenu : public TarmavoxMenu {
public:
    TarmavoxNetworkMenu(std::vector<std::string> items, int id);
};

}  // namespace tarmavox
