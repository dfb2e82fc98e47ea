/*
 * Keeps two copies of the city, one for play to change and one as imported; both are set together.
 */
#include "game/world/city_grids.h"

namespace tarmavox {
namespace {

CityGrids imported;
CityGrids current;

}  // namespace

CityGrids& City() {
    return current;
}
CityGrids const& ImportedCity() {
    return imported;
}

void SetCity(CityGrids const& city) {
    imported = city;
    current = city;
}

void ClearCityGrids() {
    static CityGrids const kEmpty;
    SetCity(kEmpty);
}

}  // namespace tarmavox
