// The garage's panel with its three pages: repairs, gas and ammunition.
#pragma once

#include <array>

#include "game/display/widgets/list_box.h"
#include "game/screens/garage/screen_parts.h"
#include "game/screens/garage/services.h"

namespace tarmavox {

// Tells kActivated after every service, with 1 when the dents have gone.
class ServiceWindow : public PaintedWindow {
public:
    static constexpr int kId = 10003;
    enum Tab { kRepairs, kGas, kAmmunition };

    explicit ServiceWindow(CCarConfig& car);

    void SetTab(Tab tab);
    // After the car or the money has changed.
    void Refresh();

    bool OnChildMessage(GraphicWindow& sender, int senderId, int message, int value) override;
    bool OnMouseDown(Point at, MouseButton button) override;

private:
    enum ChildId { kSomeId = 1, kAllId, kBuyId, kSellId, kAmmoListId, kFirstCheckId };

    void AddAmmoList();
    void DrawRepairValues();
    void DrawGasValues();
    void FillAmmoList();
    void UpdateServiceButtons();
    void Enable(ChildId button, bool enabled);
    CCarConfig::Ammo* SelectedAmmo();
    // True when the dents have gone.
    bool Repair(RepairChoice choice);
    void TradeAmmo(int button);

    CCarConfig& car_;
    Tab tab_ = kRepairs;
    RepairChoice checked_;
    ListBoxWindow* ammoList_ = nullptr;  // on its page
    int ammoRow_ = kNoRow;               // without one the first is meant
};

}  // namespace tarmavox
