/*
 * Lists the city files, each with the function that makes its bytes when called.
 */
#include "content/cities/cities.h"

#include "content/cities/designs.h"

namespace content {

std::span<CityFile const> CityFiles() {
    // Static, because the span only points to these entries and would dangle if they ended with
    // the call.
    static constexpr CityFile kFiles[] = {
        {"cities/zezediza.pvx", MakeZezediza},  // the one that the game falls back on
        {"cities/portantenna.pvx", MakePortAntenna}, {"cities/upperstatic.pvx", MakeUpperStatic},
        {"cities/sliproad.pvx", MakeSlipRoad},       {"cities/mowerdale.pvx", MakeMowerdale},
        {"cities/fivebars.pvx", MakeFiveBars},       {"cities/islareplay.pvx", MakeIslaReplay},
    };
    return kFiles;
}

}  // namespace content
