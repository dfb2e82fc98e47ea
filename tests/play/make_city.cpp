// Writes a city of the tests to a file that the game can be started with:
//   make_city CITY.pvx [tiles|town|street|ring|garages|hangar|railway|flat]
#include <fstream>
#include <string_view>

#include "tests/by_hand/city_flight/tile_city.h"
#include "tests/world/test_city.h"

namespace tarmavox {
namespace {

// One street round a block of five tiles a side, with a junction in its west and houses all around.
std::unique_ptr<CityGrids> RingCity() {
    auto city = FlatCity();
    PlaceBuilding(*city, {59, 59}, 112, 7);
    for (int const k : {60, 64}) {
        LayRoad(*city, {60, k}, {64, k});
        LayRoad(*city, {k, 60}, {k, 64});
    }
    auto& codes = city->BuildMap;
    codes[60][64] = 35, codes[60][60] = 36, codes[64][60] = 37, codes[64][64] = 38, codes[60][62] = 40;
    return city;
}

// A short street, beyond whose ends one can't miss a garage.
std::unique_ptr<CityGrids> GarageCity() {
    auto city = FlatCity();
    PlaceBuilding(*city, {54, 54}, 124, 21);
    LayRoad(*city, {64, 64}, {64, 65});
    return city;
}

// Wherever a drive begins here, a hangar is near.
std::unique_ptr<CityGrids> HangarCity() {
    auto city = FlatCity();
    PlaceBuilding(*city, {65, 64}, 246, 2);
    LayRoad(*city, {64, 64}, {64, 65});
    return city;
}

// A short street with a railway round it.
std::unique_ptr<CityGrids> RailwayCity() {
    auto city = FlatCity();
    LayRoad(*city, {64, 64}, {64, 65});
    auto& codes = city->BuildMap;
    for (int y = 62; y <= 67; ++y) codes[62][y] = codes[66][y] = 44;
    for (int x = 62; x <= 66; ++x) codes[x][62] = codes[x][67] = 45;
    codes[62][67] = 50, codes[62][62] = 51, codes[66][62] = 52, codes[66][67] = 53;
    return city;
}

// One short street, on which all cars start. Level crossings far away count as roads, so that it gets
// packages.
std::unique_ptr<CityGrids> StreetCity() {
    auto city = FlatCity();
    LayRoad(*city, {60, 60}, {60, 67});
    for (int x = 10; x < 22; ++x) city->BuildMap[x][10] = 69;
    return city;
}

}  // namespace
}  // namespace tarmavox

int main(int count, char** arguments) {
    if (count != 2 && count != 3) return 2;
    std::string_view const kind = count == 3 ? arguments[2] : "";
    auto const city = kind == "tiles"     ? tarmavox::TileCity()
                      : kind == "ring"    ? tarmavox::RingCity()
                      : kind == "garages" ? tarmavox::GarageCity()
                      : kind == "hangar"  ? tarmavox::HangarCity()
                      : kind == "railway" ? tarmavox::RailwayCity()
                      : kind == "flat"    ? tarmavox::FlatCity()
                      : kind == "street"  ? tarmavox::StreetCity()
                      : kind == "town"    ? tarmavox::TownCity()
                                          : tarmavox::SampleCity();
    tarmavox::Bytes const bytes = tarmavox::WriteCityImage(*city);
    std::ofstream file(arguments[1], std::ios::binary);
    file.write(reinterpret_cast<char const*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    return file.flush() ? 0 : 1;
}
