/*
 * Runs a modal counter over a list of catalogue items, while derived classes decide what may be
 * bought or sold and what that does. Row numbers of the list are indexes into items_, which is
 * filled once in the constructor and not changed afterwards. A selection repaints the details;
 * buying and selling go to the virtual functions, and the keys and marks are then worked out
 * again. Done and Escape both end in Finish.
 */
#include "game/screens/garage/shop_window.h"

#include <algorithm>

#include "game/base/debug.h"
#include "game/career/car_service.h"
#include "game/display/window_manager.h"
#include "platform/keys.h"
#include "texts/game/garage.h"

namespace tarmavox {
namespace {

enum ChildId { kListId = 10, kBuyId = 31, kSellId, kDoneId };

constexpr Rect kList{78, 59, 241, 505}, kName{279, 317, 505, 334}, kPrice{520, 317, 580, 334},
    kDescription{279, 343, 584, 408};
constexpr Point kPicture{260, 58};
constexpr int kListBackground = 51;
constexpr Color kDescriptionColor{95, 99, 99};

}  // namespace

ShopWindow::ShopWindow(int id, GraphicWindowOwner& owner, CCarConfig& car, PartSlot slot,
                       UniqueId const& wanted)
    : PaintedWindow("buysell.bmp", {0, 0}, id, &owner),
      car_(car),
      items_(ItemsFor(slot, car)),
      wanted_(slot == PartSlot::kEngine  ? car.engine.id
              : slot == PartSlot::kTires ? car.tires.id
                                         : wanted),
      list_(Add<GraphicListBoxWindow>(kList, kListId)),
      buy_(AddKey({304, 427}, kBuyId, text::kBuy)),
      sell_(AddKey({405, 427}, kSellId, text::kSell)) {
    AddKey({505, 427}, kDoneId, text::kDone);
}

// This work can't move into the constructor: UpdateButtons calls CanBuy and CanSell, which are
// pure virtual until the derived object exists.
void ShopWindow::Initialize() {
    list_.SetBackgroundColor(kListBackground);
    list_.AddScrollBar(kGarageScrollBar);
    for (UniqueId const& id : items_) list_.AddPicture(Catalogue().FindItem(id)->largeBitmap);
    if (HasItem(car_, wanted_))
        list_.Select(static_cast<int>(std::ranges::find(items_, wanted_) - items_.begin()));
    UpdateButtons();
    WindowManager().PushModalWindow(*this);
    WindowManager().PushKeyFocusWindow(*this);
    DebugPrintf("The shop offers %zu items", items_.size());
}

UniqueId ShopWindow::GetSelectedItemId() const {
    // Without a selected row the id is empty, which callers test before they trade.
    return list_.GetSelected() == kNoRow ? UniqueId() : items_[list_.GetSelected()];
}

void ShopWindow::ShowItem() {
    // Wiping before the lookup clears the previous item's details even when there is no new one to
    // show.
    Wipe();
    ItemRecord const* const item = Catalogue().FindItem(GetSelectedItemId());
    if (!item) return;
    Write(item->name, kName, {16, kWhite});
    Write(Dollars(item->price, " "), kPrice, {16, kWhite});
    Write(item->description, kDescription, {16, kDescriptionColor});
    LoadGameBitmap(item->smallBitmap).Blt(image_, kPicture);
}

void ShopWindow::UpdateButtons() {
    UniqueId const id = GetSelectedItemId();
    SetEnabled(buy_, id && CanBuy(id));
    SetEnabled(sell_, id && CanSell(id));
    for (int row = 0; row < list_.GetRowCount(); ++row) list_.SetMarked(row, HasItem(car_, items_[row]));
}

void ShopWindow::Finish() {
    // The owner is told while the window is still open; closing comes last.
    Tell(kScreenDone);
    Close();
}

bool ShopWindow::OnChildMessage(GraphicWindow&, int senderId, int message, int) {
    if (message != kActivated) return false;
    // Leaves at once, so that UpdateButtons doesn't touch a window that has just been closed.
    if (senderId == kDoneId) return Finish(), true;
    if (senderId == kListId) ShowItem();
    if (senderId == kBuyId) Buy(GetSelectedItemId());
    if (senderId == kSellId) Sell(GetSelectedItemId());
    UpdateButtons();
    return true;
}

bool ShopWindow::OnKeyDown(int key, int modifiers) {
    if (key == platform::kKeyEscape) return Finish(), true;
    // The window holds the key focus itself, so the list gets its keys only by being handed them
    // here.
    return list_.OnKeyDown(key, modifiers);
}

}  // namespace tarmavox
