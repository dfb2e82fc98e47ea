// The base of all text menus: a column of items over a picture, one of them highlighted.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/display/widgets/text_window.h"
#include "game/sound/digital_sound.h"

namespace tarmavox {

// What menus tell besides their widgets' messages. The value is the command of the highlighted item.
enum MenuMessage : int {
    kItemChosen = 1001,
    kMenuCancelled = 1002,
    kCreditsWanted = 10'000'002,
};

struct MenuDescription {
    std::string_view background;
    std::vector<std::string> items{};
    int firstCommand = 0;
    Color normalColor{55, 190, 41}, highlightColor{183, 231, 163};
    int itemX = 0, firstItemY = 0;
    int fontHeight = 36, itemSpacing = 44;
    bool inMenuFont = true;  // else in that of the language
    // Where a line takes the mouse, whatever the length of its text. Empty: on its text.
    int hitLeft = 0, hitRight = 0;
};

// The texts with these numbers, one after another.
std::vector<std::string> MenuTexts(int firstTextId, int count);

// While it stands, only it and what it contains take keys and mouse.
class UserMenuWindow : public GraphicWindow {
public:
    UserMenuWindow(MenuDescription description, int id);

    void Initialize() override;

    // False when the highlight doesn't move.
    bool SelectItem(int index);
    int GetSelectedIndex() const { return selected_; }
    int GetSelectedCommand() const { return description_.firstCommand + selected_; }
    int GetItemCount() const { return static_cast<int>(items_.size()); }

    bool OnChar(std::uint8_t character) override;
    bool OnKeyDown(int key, int modifiers) override;
    bool OnMouseDown(Point at, MouseButton button) override;
    bool OnMouseMove(Point at) override;

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    void ActivateItem();
    int HitTestItem(Point at) const;  // -1: none
    Color ColorOf(int index) const;

    MenuDescription description_;
    // No children: the menu itself takes the mouse.
    std::vector<std::unique_ptr<TextWindow>> items_;
    int selected_ = 0;
    DigitalSound click_;
};

}  // namespace tarmavox
