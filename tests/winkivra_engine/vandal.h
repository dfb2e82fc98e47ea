// Every tool in the hands of someone who doesn't look.
#pragma once

#include <algorithm>

#include "tests/winkivra_engine/plain_city.h"
#include "winkivra/engine/buildings.h"
#include "winkivra/engine/demolition.h"
#include "winkivra/engine/highways.h"
#include "winkivra/engine/networks.h"
#include "winkivra/engine/objects.h"

namespace winkivra {

// Makes the given number of random edits, each with one of sixteen tools. The seed fixes the
// sequence, so a failure can be repeated from the same city and seed. What the tools return is
// ignored, so a refused edit counts as well. The builder has no wanted kind and takes the
// highest-numbered bridge allowed.
inline void Vandalize(City& city, std::uint32_t seed, int edits) {
    TestBuilder builder;
    tarmavox::ClassicRandom random(seed);
    auto const pick = [&](int count) { return random.Next() % count; };
    // Often at an edge of the map, where most goes wrong.
    auto const place = [&] {
        // One time in four the result lies within three tiles of an edge. With toEdge at 2 that is
        // tile 2 or kCitySide - 3.
        int const toEdge = pick(4);
        return pick(4) ? pick(kCitySide) : pick(2) ? toEdge : kCitySide - 1 - toEdge;
    };
    // A braced list is evaluated from left to right, so x is always drawn before y.
    auto const anywhere = [&] { return Tile{place(), place()}; };
    for (int i = 0; i < edits; ++i) {
        Tile const at = anywhere();
        // At most 15 tiles away in each direction, then held on the map: from x = 5 a draw of 0
        // gives -10, which becomes 0.
        Tile const near{std::clamp(at.x + pick(31) - 15, 0, 127), std::clamp(at.y + pick(31) - 15, 0, 127)};
        switch (pick(16)) {
            case 0:
                AddDirt(city, at);
                break;
            case 1:
                SubDirt(city, at);
                break;
            case 2:
                AddLine(city, Network::kRoad, at, near, builder);
                break;
            case 3:
                AddLine(city, Network::kRail, at, near, builder);
                break;
            case 4:
                AddLine(city, Network::kWire, at, near, builder);
                break;
            case 5:
                AddLine(city, Network::kPipe, at, near, builder);
                break;
            case 6:
                AddLine(city, Network::kSubway, at, near, builder);
                break;
            case 7:
                AddHiway(city, at, near, builder);
                break;
            case 8:
                AddTunnel(city, at);
                break;
            case 9:
                AddOnramp(city, at);
                break;
            case 10:
                AddJuncture(city, at);
                break;
            case 11:
                AddBuilding(city, at, pick(kObjectCount), pick(10));
                break;
            case 12:
                AddZone(city, at, near, pick(10));
                break;
            case 13:
                AddTree(city, at);
                break;
            case 14:
                DropWater(city, at);
                break;
            case 15:
                // One demolition in four goes underground.
                DozerDemolish(city, at, {.underground = pick(4) == 0});
                break;
        }
    }
}

}  // namespace winkivra
