/*
 * Lists a car's parts under headings and translates a chosen row back into its slot and item.
 * rows_ runs parallel to the visible rows, so AddHeading and AddPart add to both at once.
 */
#include "game/screens/garage/parts_list.h"

#include <algorithm>

#include "game/base/language.h"
#include "game/screens/garage/screen_parts.h"
#include "texts/game/garage.h"

namespace tarmavox {

// Weapons A, B, A give (A, 2), (B, 1): a kind takes the place of its first appearance.
std::vector<std::pair<UniqueId, int>> CountWeapons(CCarConfig const& car) {
    std::vector<std::pair<UniqueId, int>> kinds;
    for (CCarConfig::Weapon const& weapon : car.weapons) {
        auto kind = std::ranges::find(kinds, weapon.id, &std::pair<UniqueId, int>::first);
        // The iterator is taken anew from emplace, because growing the vector may invalidate the
        // old one.
        if (kind == kinds.end()) kind = kinds.emplace(kind, weapon.id, 0);
        ++kind->second;
    }
    return kinds;
}

PartsListWindow::PartsListWindow(Rect const& rect, int id) : FittingListBoxWindow(rect, id) {
    SetFont(16);
    SetBorder(false);
    SetBackgroundColor(kNoFill);
    SetSelectionColor(kNoFill);
    SetTextColors({213, 213, 213}, {249, 249, 249});
    FitHeightToRows();
    AddScrollBar(kGarageScrollBar);
}

void PartsListWindow::FillPartsList(CCarConfig const& car) {
    // Read before Clear, so that the list can be scrolled back to it at the end.
    int const topRow = GetTopRow();
    // While this is set, ChosenRow answers nothing, so messages sent during the filling can't open
    // the shop.
    filling_ = true;
    rows_.clear();
    Clear();
    AddHeading(PartSlot::kTires, text::kTiresHeading);
    AddPart(car.tires.id);
    AddHeading(PartSlot::kEngine, text::kEngineHeading);
    AddPart(car.engine.id);
    AddHeading(PartSlot::kGuns, text::kWeaponsHeading);
    for (auto const& [weapon, count] : CountWeapons(car))
        for (int copy = 0; copy < count; ++copy) AddPart(weapon);
    AddHeading(PartSlot::kMods, text::kModsHeading);
    for (UniqueId const& mod : car.mods) AddPart(mod);
    AddPart(car.armor.id);
    SetTopRow(topRow);
    filling_ = false;
}

void PartsListWindow::AddHeading(PartSlot slot, int textId) {
    rows_.push_back({slot, {}});
    InsertRow('\t' + std::string(LocalText(textId)));
}

void PartsListWindow::AddPart(UniqueId const& id) {
    ItemRecord const* const item = Catalogue().FindItem(id);
    if (!item) return;
    // A part takes the slot of the row before it, so a heading must come first. The armor, added
    // after the mods, thus counts as kMods. An unknown item has already returned, adding to
    // neither list.
    rows_.push_back({rows_.back().slot, id});
    InsertRow(item->name);
}

std::optional<ItemListRow> PartsListWindow::ChosenRow(int message, int row) const {
    if (filling_ || message != kActivated || row == kNoRow) return std::nullopt;
    return rows_[row];
}

}  // namespace tarmavox
