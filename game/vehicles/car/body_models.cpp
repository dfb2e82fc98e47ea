/*
 * Finds a body's model through its kind, an index into the vehicle specs, and the way back by
 * trying the catalogue's items.
 */
#include "game/vehicles/car/body_models.h"

#include "game/catalogue/item_catalogue.h"
#include "game/vehicles/parts/car_tables.h"

namespace tarmavox {

int GetBodyModelId(UniqueId const& bodyItem) {
    ItemRecord const* const item = Catalogue().FindItem(bodyItem, kBodyItem);
    auto const specs = NamedVehicleSpecs();
    bool const isBody = item && item->kind >= 0 && item->kind < std::ssize(specs);
    return isBody ? specs[item->kind].modelId : 418;
}

UniqueId FindBodyItemByModel(int modelId) {
    // When bodies share a model, the first in the catalogue's order is returned.
    for (auto const& [id, item] : Catalogue().Items())
        if (item.category == kBodyItem && GetBodyModelId(id) == modelId) return id;
    return {};
}

}  // namespace tarmavox
