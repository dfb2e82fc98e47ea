/*
 * Holds an icon and a count for each weapon and draws a column of cells that follows the
 * selection. SetIcons fixes the length of the list, and SetAmmo ignores numbers outside it, so
 * counts must come after the icons.
 */
#include "game/dashboard/cockpit/weapon_strip.h"

#include <algorithm>

namespace tarmavox {

namespace {

constexpr Rect kCounter{42, 5, 73, 25};
constexpr std::uint8_t kSelectionColor = 89;

}  // namespace

WeaponStrip::WeaponStrip() : emptyCell_(LoadGameBitmap("noweap.bmp")) {}

void WeaponStrip::SetIcons(std::vector<std::string> const& files) {
    weapons_.clear();
    for (std::string const& file : files) {
        CBackBuffer const icon{std::filesystem::path(file)};
        // A missing picture still takes a place, or the later weapons would get wrong numbers.
        weapons_.push_back({icon.HasPicture() ? icon : emptyCell_});
    }
}

void WeaponStrip::SetAmmo(int weapon, int count) {
    if (weapon >= 0 && weapon < static_cast<int>(weapons_.size())) weapons_[weapon].ammo = count;
}

int WeaponStrip::FirstShown(int cells) const {
    int const surplus = static_cast<int>(weapons_.size()) - cells;
    // Keeps the selection near the middle: with 10 weapons and 4 cells, weapon 5 gives 3, while
    // weapon 9 gives 7, held at 6.
    int const first = std::max(selected_ - cells / 2, 0);
    return surplus >= 0 ? std::min(first, surplus) : first;
}

void WeaponStrip::Draw(CBackBuffer& target, Point at, int cells, DashDigits const& digits) const {
    int const first = FirstShown(cells);
    for (int weapon = first; weapon < first + cells; ++weapon, at.y += emptyCell_.Height()) {
        if (weapon >= static_cast<int>(weapons_.size())) {
            emptyCell_.Blt(target, at);
            continue;
        }
        weapons_[weapon].icon.Blt(target, at);
        digits.Draw(target, {at.x + kCounter.left + 1, at.y + kCounter.top}, weapons_[weapon].ammo, 10);
        if (weapon == selected_) target.FrameRect(kCounter.Moved(at.x, at.y), kSelectionColor, 2);
    }
}

}  // namespace tarmavox
