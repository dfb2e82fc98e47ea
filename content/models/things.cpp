#include "content/models/things.h"

namespace content {

Found FindThing(std::string_view name) {
    struct Shelf {
        std::span<Thing const> things;
        Place place;
    };
    for (Shelf const& shelf : {Shelf{YardProps(), Place::Ground},
                               {TurnedYardThings(), Place::Ground},
                               {YardWork(), Place::Ground},
                               {PowerStations(), Place::Ground},
                               {PublicPlaces(), Place::Ground},
                               {Transport(), Place::Ground},
                               {Arcologies(), Place::Ground},
                               {RoofProps(), Place::Roof},
                               {TurnedRoofThings(), Place::Roof},
                               {GiantWares(), Place::Roof},
                               {RoofWork(), Place::Roof},
                               {RoofPlaces(), Place::Roof},
                               {RoofTransport(), Place::Roof}}) {
        for (Thing const& thing : shelf.things) {
            if (thing.name == name) return {&thing, shelf.place};
        }
    }
    return {};
}

}  // namespace content
