// The street of the shipped cities that costs most to draw, which other pictures are measured against.
#pragma once

#include <memory>

#include "game/base/directories.h"
#include "game/engine/polygon_queue.h"
#include "game/engine/view.h"
#include "game/world/city_import.h"
#include "game/world/roads/roads.h"
#include "tests/by_hand/city_flight/flight.h"

namespace tarmavox {

struct Street {
    platform::Path file;  // the city's
    std::unique_ptr<CityGrids> city;
    Viewpoint view;
};

// The place where a driver has the most polygons before him. Every few tiles are enough: streets are long.
inline Street FindDensestStreet(platform::Path const& data = platform::ProgramFolder().parent_path() /
                                                             "data") {
    SetDataRoots(data, data);
    Street densest;
    int most = 0;
    CityFlight flight(Hour::kDay);
    SetVisibilityPass(false);  // else many polygons are spared before they are counted
    for (FoundFile const& file : ListFiles(DirCities, "*.pvx")) {
        auto city = LoadCity(file.path);
        if (!city) continue;
        flight.Enter(*city);
        bool isDensest = false;
        for (Tile tile{2, 2}; tile.y < kCitySide;
             tile = tile.x < kCitySide - 6 ? tile + Tile{6, 0} : Tile{2, tile.y + 6}) {
            std::optional<Tile> const road = SnapToRoad(tile);
            for (int heading = 0; road && heading < 3600; heading += 900) {
                Viewpoint const view{road->x + .5, road->y + .5, 12, double(heading), 0};
                flight.Draw(view);
                int const polygons = PolygonQueueCounters().queued;
                if (polygons <= most) continue;
                most = polygons;
                densest.view = view;
                isDensest = true;
            }
        }
        if (!isDensest) continue;
        densest.file = file.path;
        densest.city = std::move(city);
    }
    SetVisibilityPass(true);
    return densest;
}

}  // namespace tarmavox
