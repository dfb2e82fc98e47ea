// The parts of a car under their four headings.
#pragma once

#include "game/screens/fitting_list.h"
#include "game/screens/garage/trading.h"

namespace tarmavox {

struct ItemListRow {
    PartSlot slot;
    UniqueId item;  // none for a heading
};

class PartsListWindow : public FittingListBoxWindow {
public:
    PartsListWindow(Rect const& rect, int id);

    // Tells of no row while it is filled, and stays scrolled as far as it was.
    void FillPartsList(CCarConfig const& car);
    // The row of a message that says that the player has chosen one.
    std::optional<ItemListRow> ChosenRow(int message, int row) const;

private:
    void AddHeading(PartSlot slot, int textId);
    void AddPart(UniqueId const& id);

    std::vector<ItemListRow> rows_;
    bool filling_ = false;
};

// The kinds of weapons that a car carries, in their order, and how many of each.
std::vector<std::pair<UniqueId, int>> CountWeapons(CCarConfig const& car);

}  // namespace tarmavox
