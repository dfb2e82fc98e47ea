/*
 * Lays out a column of text items over a picture and moves one highlight among them by keys,
 * letters and mouse. Initialize makes the items and takes over the input. All ways to move the
 * highlight go through SelectItem, which checks the index and plays the click. Choosing goes
 * through ActivateItem, which tells the parent the command. The items are no child windows, so
 * this window draws them and finds the one under the mouse itself.
 */
#include "game/screens/menus/menu_window.h"

#include <algorithm>

#include "game/base/directories.h"
#include "game/base/language.h"
#include "game/display/window_manager.h"
#include "game/sound/sound_effects.h"
#include "platform/keys.h"

namespace tarmavox {

namespace {

constexpr int kEnglish2 = 2;  // the second English; other languages have longer texts
constexpr int kScreenWidth = 640, kScreenHeight = 480;  // of a menu without its picture
constexpr int kSmallFont = 20, kSmallFontDrop = 3;
constexpr Point kShadow{2, 2};

}  // namespace

std::vector<std::string> MenuTexts(int firstTextId, int count) {
    std::vector<std::string> texts;
    for (int i = 0; i < count; ++i) texts.emplace_back(LocalText(firstTextId + i));
    return texts;
}

// The base reads the background before the description is moved into its member, because bases are
// initialized before members.
UserMenuWindow::UserMenuWindow(MenuDescription description, int id)
    : GraphicWindow(description.background, {0, 0}, id, nullptr, StandardColors::transparent),
      description_(std::move(description)),
      click_(GetPath(DirSounds, "menu.wav"), LoadMode::kStreamedWhenLarge) {
    if (!image_.HasPicture()) SetSize(kScreenWidth, kScreenHeight);
    // Languages numbered above 2 get letters of height 20 whatever the description asks for, and
    // start 3 pixels lower: 75 becomes 78. The spacing stays.
    if (CurrentLanguage() <= kEnglish2) return;
    description_.firstItemY += kSmallFontDrop;
    description_.fontHeight = kSmallFont;
}

void UserMenuWindow::Initialize() {
    for (std::string const& text : description_.items) {
        // The number of items made so far is the index of this one, as it joins the list only at
        // the end of the loop. With 75 and a spacing of 44 the third item stands at 163.
        int const top = description_.firstItemY + GetItemCount() * description_.itemSpacing;
        Rect const line{description_.itemX, top, Width(), Height()};
        std::unique_ptr<TextWindow> item;
        if (description_.inMenuFont)
            item = std::make_unique<MenuTextWindow>(line, GetItemCount(), text);
        else
            item = std::make_unique<TextWindow>(line, GetItemCount(), text);
        item->SetFont(description_.fontHeight);
        // Needs the final font. The line reached to the window's edges until now, and its text's
        // size is what HitTestItem goes by.
        item->SizeToText();
        items_.push_back(std::move(item));
    }
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
}

Color UserMenuWindow::ColorOf(int index) const {
    return index == selected_ ? description_.highlightColor : description_.normalColor;
}

void UserMenuWindow::DrawContent(CBackBuffer& target, Rect const& area) {
    GraphicWindow::DrawContent(target, area);
    for (int i = 0; i < GetItemCount(); ++i) {
        // Each item is drawn twice, in black as its shadow and then in its own colour on top.
        items_[i]->SetTextColor(kBlack);
        items_[i]->Draw(target, {area.left + kShadow.x, area.top + kShadow.y});
        items_[i]->SetTextColor(ColorOf(i));
        items_[i]->Draw(target, {area.left, area.top});
    }
}

bool UserMenuWindow::SelectItem(int index) {
    // An index out of range is expected here: HitTestItem gives -1 beside the items, and the keys
    // can give -1, too. The highlight then stays and no click sounds.
    if (index < 0 || index >= GetItemCount() || index == selected_) return false;
    selected_ = index;
    click_.SetVolume(EffectsVolume());
    click_.PlayOnce();
    return true;
}

void UserMenuWindow::ActivateItem() {
    if (GetItemCount() > 0) Tell(kItemChosen, GetSelectedCommand());
}

// Down and Page Down wrap from the last item to the first, and Up wraps back. Page Up doesn't
// wrap: on the first item it asks for -1 and reports the key as not handled. In an empty menu last
// is -1, and SelectItem refuses whatever comes of it.
bool UserMenuWindow::OnKeyDown(int key, int) {
    int const last = GetItemCount() - 1;
    switch (key) {
        case platform::kKeyDown:
        case platform::kKeyPageDown:
            SelectItem(selected_ < last ? selected_ + 1 : 0);
            return true;
        case platform::kKeyUp:
            SelectItem(selected_ > 0 ? selected_ - 1 : last);
            return true;
        case platform::kKeyPageUp:
            return SelectItem(selected_ - 1);
        case platform::kKeyHome:
            SelectItem(0);
            return true;
        case platform::kKeyEnd:
            SelectItem(last);
            return true;
        case platform::kKeyEnter:
            ActivateItem();
            return true;
        case platform::kKeyEscape:
            Tell(kMenuCancelled, GetSelectedCommand());
            return true;
        default:
            return false;
    }
}

// The search starts at the first item each time, so of two items with the same first letter only
// the upper one can be reached. Capitals matter. A match counts as handled even if it is
// highlighted already.
bool UserMenuWindow::OnChar(std::uint8_t character) {
    auto const begins = [=](std::string const& text) {
        return text.starts_with(static_cast<char>(character));
    };
    auto const found = std::ranges::find_if(description_.items, begins);
    if (found == description_.items.end()) return false;
    SelectItem(static_cast<int>(found - description_.items.begin()));
    return true;
}

int UserMenuWindow::HitTestItem(Point at) const {
    for (int i = 0; i < GetItemCount(); ++i) {
        Rect line = items_[i]->GetRect();
        // A right edge of 0 means that the description gives no column, and the text's own width
        // counts. Top and bottom are always the item's.
        if (description_.hitRight) line.left = description_.hitLeft, line.right = description_.hitRight;
        if (line.Contains(at)) return i;
    }
    return -1;
}

bool UserMenuWindow::OnMouseMove(Point at) {
    SelectItem(HitTestItem(at));
    return true;
}

// The first click on an item highlights it, the next one chooses it. Moving there has highlighted it, too.
bool UserMenuWindow::OnMouseDown(Point at, MouseButton) {
    int const index = HitTestItem(at);
    // For an index in range SelectItem fails only on the highlighted item, and that is the one to
    // choose.
    if (index >= 0 && !SelectItem(index)) ActivateItem();
    return true;
}

}  // namespace tarmavox
