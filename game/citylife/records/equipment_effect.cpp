/*
 * Walks the cells around a tile in a spiral and calls an effect for the movers linked there.
 * UseEquipmentAround starts it at the current helicopter's cabin, with its body excluded, and
 * either passes on the caller's effect or sends each item reached the order to make way.
 */
#include "game/citylife/records/equipment_effect.h"

#include <algorithm>

#include "game/citylife/cell_effects.h"
#include "game/citylife/follow_camera.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/world/cells.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

namespace {

constexpr std::uint16_t kLeftAlone = MoverFlag::kUntouchable | 0x40;

void ApplyInCell(CellItem* item, CellItem const* excluded, ItemEffect const& apply) {
    while (item) {
        // An effect may take its item out of the cell.
        CellItem* next = item->next;
        if (item->flags & MoverFlag::kTenParts) {
            // The parts must follow one another in the cell's list. next is already the second
            // part, so kParts - 1 more moves bring it to the first item after the last part.
            for (int part = 1; part < VehicleRecord::kParts && next; ++part) next = next->next;
        } else if (item != excluded && !(item->flags & kLeftAlone)) {
            apply(*item);
        }
        item = next;
    }
}

}  // namespace

void ApplyEffectInSpiral(int effectKind, Tile centre, CellItem const* excluded, ItemEffect const& apply) {
    if (effectKind != CellEffect::kAttention && effectKind != CellEffect::kMakeWay) return;
    constexpr Tile kDirections[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
    int const longest = effectKind == CellEffect::kAttention ? 2 : 4;
    // Two legs of each length, and a third of the longest.
    for (int leg = 0; leg <= 2 * longest; ++leg) {
        // For kAttention the legs are 1, 1, 2, 2 and 2 cells long, 8 in all; for kMakeWay they add
        // up to 24. A cell is handled before the step out of it, so the centre comes first and the
        // cell reached last is left out: a square of 3 or 5 cells a side without one corner.
        int const length = std::min(leg / 2 + 1, longest);
        for (int step = 0; step < length; ++step) {
            ApplyInCell(CellAt(centre).movers, excluded, apply);
            centre = centre + kDirections[leg % 4];
        }
    }
}

void UseEquipmentAround(ItemEffect const& apply) {
    // In any other view mode nothing is reached.
    if (GetViewMode() != ViewMode::kCity) return;
    auto const& parts = CurrentVehicleRecord().parts;
    ApplyEffectInSpiral(CellEffect::kMakeWay, WorldToTile(parts[VehicleRecord::kCabin].position),
                        &parts[VehicleRecord::kBody], apply);
}

void UseEquipmentAround(int argument) {
    CellItem const& body = CurrentVehicleRecord().parts[VehicleRecord::kBody];
    UseEquipmentAround(
        [&](CellItem& item) { DispatchCellItemEffect(CellEffect::kMakeWay, &body, item, -1, argument); });
}

}  // namespace tarmavox
