// The counter at which parts are chosen: a list of their pictures, and the chosen one large, with BUY and
// SELL.
#pragma once

#include "game/screens/garage/graphic_list_box.h"
#include "game/screens/garage/screen_parts.h"
#include "game/screens/garage/trading.h"

namespace tarmavox {

// Covers the screen until it tells kScreenDone. What buying and selling mean is up to who runs the counter.
class ShopWindow : public PaintedWindow {
public:
    // It opens at the wanted item if the car has that, else at the first.
    ShopWindow(int id, GraphicWindowOwner& owner, CCarConfig& car, PartSlot slot, UniqueId const& wanted);
    void Initialize() override;

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnKeyDown(int key, int modifiers) override;

protected:
    virtual bool CanBuy(UniqueId const& id) const = 0;
    virtual bool CanSell(UniqueId const& id) const = 0;
    virtual void Buy(UniqueId const& id) = 0;
    virtual void Sell(UniqueId const& id) = 0;

    CCarConfig& car_;

private:
    UniqueId GetSelectedItemId() const;
    void ShowItem();
    void UpdateButtons();
    void Finish();

    std::vector<UniqueId> items_;
    UniqueId wanted_;
    GraphicListBoxWindow& list_;
    ButtonWindow &buy_, &sell_;
};

// The garage's counter, where parts cost money.
class BuySellWindow : public ShopWindow {
public:
    static constexpr int kId = 10002;
    BuySellWindow(GraphicWindowOwner& owner, CCarConfig& car, PartSlot slot, UniqueId const& wanted)
        : ShopWindow(kId, owner, car, slot, wanted) {}

protected:
    bool CanBuy(UniqueId const& id) const override { return CanBuySelected(car_, id); }
    bool CanSell(UniqueId const& id) const override { return CanSellCurrent(car_, id); }
    void Buy(UniqueId const& id) override { BuyItem(car_, id); }
    void Sell(UniqueId const& id) override { SellItem(car_, id); }
};

}  // namespace tarmavox
