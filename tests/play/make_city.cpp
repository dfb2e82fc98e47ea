// Writes a city of the tests to a file that the game can be started with:
//   make_city CITY.pvx [tiles|town]
#include <fstream>
#include <string_view>

#include "tests/by_hand/city_flight/tile_city.h"
#include "tests/world/test_city.h"

int main(int count, char** arguments) {
    if (count != 2 && count != 3) return 2;
    std::string_view const kind = count == 3 ? arguments[2] : "";
    auto const city = kind == "tiles"  ? tarmavox::TileCity()
                      : kind == "town" ? tarmavox::TownCity()
                                       : tarmavox::SampleCity();
    tarmavox::Bytes const bytes = tarmavox::WriteCityImage(*city);
    std::ofstream file(arguments[1], std::ios::binary);
    file.write(reinterpret_cast<char const*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    return file.flush() ? 0 : 1;
}
