/*
 * Reads city files of several kinds into grids, choosing the reader by the mark in the first
 * bytes. Loading gives a city of its own and touches nothing shared; only ImportCityFile puts it
 * in the present city's place, once reading has succeeded.
 */
#include "game/world/city_import.h"

#include <fstream>

#include "game/formats/city_file.h"
#include "game/formats/tile_codes.h"
#include "game/world/city_grids.h"
#include "game/world/course/course_file.h"
#include "game/world/network_city_file.h"
#include "platform/files.h"
#include "platform/text.h"

namespace tarmavox {
namespace {

using std::filesystem::path;

bool StartsWith(path const& file, Tag mark) {
    Bytes first(4);
    std::ifstream in(file, std::ios::binary);
    in.read(reinterpret_cast<char*>(first.data()), 4);
    // A file that can't be opened or has fewer than four bytes fails the count and matches no
    // mark.
    return in.gcount() == 4 && ByteReader(first).Tag() == mark;
}

// Two kinds of building keep in mind on which sides the land rises beside them.
void MarkRaisedNeighbours(CityGrids& city) {
    struct {
        Tile step;
        int mark;
    } constexpr kSides[] = {{{0, 1}, 1}, {{-1, 0}, 2}, {{0, -1}, 4}, {{1, 0}, 8}};
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y) {
            if (!StandsOnOpenGround(city.BuildMap[x][y])) continue;
            for (auto const& side : kSides) {
                Tile const neighbour = Tile{x, y} + side.step;
                if (IsOnMap(neighbour) &&
                    LandAltitude(city.AltMap[neighbour.x][neighbour.y]) > LandAltitude(city.AltMap[x][y])) {
                    // The marks add up: higher land at y + 1 and at x - 1 gives 1 + 2 = 3. Sides
                    // beyond the map's edge add nothing.
                    city.TerrainMap[x][y] |= side.mark;
                }
            }
        }
    }
}

}  // namespace

std::unique_ptr<CityGrids> ReadAnyCity(std::span<const std::byte> bytes, std::string_view fallbackName) {
    Tag const mark = ByteReader(bytes).Tag();
    // Returned as read: the marks for raised neighbours are set only for the other two kinds.
    if (mark == kCourseMark) return ReadCourseFile(bytes, fallbackName);
    auto city = mark == kNetworkCityMark ? LoadNetworkCityFile(bytes) : ReadCityImage(bytes, fallbackName);
    if (city) MarkRaisedNeighbours(*city);
    return city;
}

std::unique_ptr<CityGrids> LoadCity(path const& file) {
    auto const bytes = platform::ReadFile(file);
    // The file's name without its ending serves a city that has no name.
    return bytes ? ReadAnyCity(*bytes, platform::FromUtf8(file.stem().string())) : nullptr;
}

bool ImportCityFile(path const& file) {
    auto const city = LoadCity(file);
    if (city) SetCity(*city);
    return city != nullptr;
}

bool ValidateCityFile(path const& file) {
    auto const bytes = platform::ReadFile(file);
    return bytes && IsCityImage(*bytes);
}

bool IsNetworkCityFile(path const& file) {
    return StartsWith(file, kNetworkCityMark);
}
bool IsCourseFile(path const& file) {
    return StartsWith(file, kCourseMark);
}

}  // namespace tarmavox
