// The menu over a running drive.
#pragma once

#include "game/citylife/records/campaign.h"
#include "game/screens/menus/menu_window.h"

namespace tarmavox {

class HovraniPlayMenu : public UserMenuWindow {
public:
    static constexpr int kId = 2003;
    enum Command { kGraphics, kSound, kControls, kLeaveCity, kContinue };

    // In a career of thirty cities it lacks the first item. An episode is played in a single city.
    explicit HovraniPlayMenu(CampaignKind kind = CurrentCampaign().kind);

protected:
    void DrawContent(CBackBuffer& target, Rect const& area) override;

private:
    CBackBuffer icons_;
};

}  // namespace tarmavox
