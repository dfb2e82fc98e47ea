// The car's weapons, one above the other, with their ammunition.
#pragma once

#include <string>
#include <vector>

#include "game/dashboard/cockpit/digits.h"

namespace tarmavox {

class WeaponStrip {
public:
    WeaponStrip();
    // One file for each weapon; all counters go back to 0.
    void SetIcons(std::vector<std::string> const& files);
    void SetAmmo(int weapon, int count);
    void Select(int weapon) { selected_ = weapon; }

    void Draw(CBackBuffer& target, Point at, int cells, DashDigits const& digits) const;
    // The weapon in the first cell.
    int FirstShown(int cells) const;

private:
    struct Weapon {
        CBackBuffer icon;
        int ammo = 0;
    };
    CBackBuffer emptyCell_;
    std::vector<Weapon> weapons_;
    int selected_ = 0;
};

}  // namespace tarmavox
