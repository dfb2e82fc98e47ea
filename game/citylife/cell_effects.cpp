/*
 * Passes an effect on to the code that owns the item, chosen by the item's flags. The tests run in
 * order and the first match ends the matter.
 */
#include "game/citylife/cell_effects.h"

#include "game/citylife/effects/projectiles.h"
#include "game/citylife/people/population.h"
#include "game/citylife/records/vehicle_records.h"
#include "game/citylife/traffic/traffic.h"
#include "game/citylife/transit/boats.h"
#include "game/citylife/transit/planes.h"
#include "game/world/mover_flags.h"

namespace tarmavox {

void DispatchCellItemEffect(int kind, CellItem const* source, CellItem& item, int incident, int argument) {
    // Must come first, so that it overrides the other flags.
    if (item.flags & MoverFlag::kUntouchable) return;
    if (item.flags & MoverFlag::kTenParts) return DamageVehicleRecordFuel(kind, item);
    if (item.flags & MoverFlag::kPerson) return PersonReactToEffect(kind, item);
    // Road vehicles alone get the source, the incident and the argument.
    if (AutomobileClass* const car = RoadVehicleOf(item))
        return car->OnEvent(kind, source, incident, argument);
    // Trains ignore all effects.
    if (item.flags & MoverFlag::kTrain) return;
    if (item.flags & MoverFlag::kPlane) return DispatchPlaneEffect(kind, item);
    if (item.flags & MoverFlag::kBoat) return DispatchBoatEffect(kind, item);
    // A hot piece answers to nothing but a release.
    if (item.flags & MoverFlag::kHot && kind == CellEffect::kRelease) RemoveFallingPiece(item);
}

}  // namespace tarmavox
