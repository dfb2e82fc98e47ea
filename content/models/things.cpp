/*
 * Finds a thing by its exact name, going through the shelves for the ground first and those for
 * roofs after, and tells which of the two it stands on.
 */
#include "content/models/things.h"

namespace content {

Found FindThing(std::string_view name) {
    struct Shelf {
        std::span<Thing const> things;
        StandsOn on;
    };
    for (Shelf const& shelf : {Shelf{YardProps(), StandsOn::Ground},
                               {TurnedYardThings(), StandsOn::Ground},
                               {YardWork(), StandsOn::Ground},
                               {PowerStations(), StandsOn::Ground},
                               {PublicPlaces(), StandsOn::Ground},
                               {Transport(), StandsOn::Ground},
                               {Arcologies(), StandsOn::Ground},
                               {RoofProps(), StandsOn::Roof},
                               {TurnedRoofThings(), StandsOn::Roof},
                               {GiantWares(), StandsOn::Roof},
                               {RoofWork(), StandsOn::Roof},
                               {RoofPlaces(), StandsOn::Roof},
                               {RoofTransport(), StandsOn::Roof}}) {
        for (Thing const& thing : shelf.things) {
            // The first match wins, so a name on two shelves yields the earlier. The pointer leads
            // into the shelf's own storage, not into this list.
            if (thing.name == name) return {&thing, shelf.on};
        }
    }
    // An unknown name gives a null `thing` with `on` still at Ground, so test `thing` first.
    return {};
}

}  // namespace content
