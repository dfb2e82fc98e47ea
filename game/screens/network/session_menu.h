// The games that were found. It tells kItemChosen with the number of one, or kMenuCancelled.
#pragma once

#include "game/display/widgets/list_box.h"
#include "game/screens/menus/menus.h"

namespace tarmavox {

class SessionMenu : public TarmavoxMenu {
public:
    explicit SessionMenu(std::vector<std::string> names);
    void Initialize() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

private:
    void Choose(int row);

    std::vector<std::string> names_;
    ListBoxWindow* list_ = nullptr;
    int lastRow_ = kNoRow;
};

}  // namespace tarmavox
