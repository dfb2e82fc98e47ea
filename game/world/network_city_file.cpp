/*
 * Turns a city of the network edition into the grids the game plays with. LoadNetworkCityFile
 * passes over the header and unpacks the rest; ReadNetworkCityBody reads that from front to back
 * and spreads it over MiscInfo and the maps. Places in the body follow only from what was read
 * before, so the order of the reads is the format: adding, dropping or moving one shifts all that
 * come after it.
 */
#include "game/world/network_city_file.h"

#include <initializer_list>

#include "game/formats/city_values.h"
#include "game/formats/lzari.h"

namespace tarmavox {
namespace {

constexpr int kMiscNeighbours = 438;  // four times name, population, value, fame
constexpr int kMiscBudget = 479;      // 16 entries of 27 values
constexpr int kBudgetSize = 1818;
constexpr std::size_t kHeaderSize = 44;
constexpr std::size_t kLargestBody = 16 << 20;

template <std::size_t kSide>
void ReadMap(ByteReader& in, std::array<std::array<std::uint8_t, kSide>, kSide>& map) {
    for (auto& row : map) {
        for (std::uint8_t& value : row) value = in.U8();
    }
}

// An entry of 28 values becomes three totals and twelve months with two values each.
void ReadBudget(ByteReader in, CityGrids& city) {
    for (int entry = 0; entry < 16; ++entry) {
        std::array<std::uint32_t, 28> values;
        for (std::uint32_t& value : values) value = in.U32Le();
        std::uint32_t* to = &city.MiscInfo[kMiscBudget + 27 * entry];
        // The totals stand last in the file but first in the city, and value 27 is dropped. Month
        // 2 then fills places 7 and 8 of its entry from values 2 and 14.
        for (int i = 24; i < 27; ++i) *to++ = values[i];
        for (int month = 0; month < 12; ++month) {
            *to++ = values[month];
            *to++ = values[12 + month];
        }
    }
}

// A table of columns: all names, then all of each further value. The game knows four neighbours.
void ReadNeighbours(ByteReader& in, CityGrids& city) {
    std::size_t const count = in.U32Le();
    in.Skip(32 * count);
    auto const column = [&](int field, std::size_t width) {
        // The whole column is taken even when there are more than four neighbours, so that the
        // next column starts in the right place.
        ByteReader values(in.Take(width * count));
        for (std::size_t i = 0; i < count && i < 4; ++i) {
            // Neighbour 1 with field 2 lands at 438 + 4 + 2 = 444.
            city.MiscInfo[kMiscNeighbours + 4 * i + field] = width == 2 ? values.U16Le() : values.U32Le();
        }
    };
    // These calls follow the order of the columns in the file, which has field 2 before field 1.
    column(0, 2);
    column(2, 4);
    column(1, 4);
    column(3, 4);
}

void SkipRecords(ByteReader& in, std::size_t size) {
    std::size_t const count = in.U32Le();
    in.Skip(count * size);
}

}  // namespace

std::unique_ptr<CityGrids> LoadNetworkCityFile(std::span<const std::byte> file) {
    ByteReader in(file);
    if (in.Take(kHeaderSize).empty()) return nullptr;
    auto const body = LzariExpand(in.Take(in.Left()), kLargestBody);
    return body ? ReadNetworkCityBody(*body) : nullptr;
}

std::unique_ptr<CityGrids> ReadNetworkCityBody(std::span<const std::byte> body) {
    auto city = std::make_unique<CityGrids>();
    auto& misc = city->MiscInfo;
    ByteReader in(body);
    auto const words16 = [&](int first, int count) {
        for (int i = 0; i < count; ++i) misc[first + i] = in.U16Le();
    };
    auto const words32 = [&](std::initializer_list<int> places) {
        for (int const place : places) misc[place] = in.U32Le();
    };
    // Four bytes are read for each value though only the lower two are kept; reading less would
    // put the reader out of step.
    auto const lowHalves = [&](int first, int count, int step = 1) {
        for (int i = 0; i < count; ++i) misc[first + i * step] = in.U32Le() & 0xFFFF;
    };
    misc[kMiscFormat] = kCityFormat;

    SkipRecords(in, 5794);
    // ReadBudget uses 16 x 28 x 4 = 1792 of these bytes. Taking all 1818 here also passes the
    // other 26.
    ReadBudget(ByteReader(in.Take(kBudgetSize)), *city);
    ReadNeighbours(in, *city);
    SkipRecords(in, 20);
    city->CityStr = in.Text(32);
    in.Skip(4);
    words16(454, 8);
    words16(462, 17);
    words32({5, 6, 1035});
    lowHalves(388, 50);
    words32({1070});
    misc[3] = in.U16Le();
    in.Skip(6);
    misc[8] = in.U16Le();
    for (auto* map : {&city->TrafficMap, &city->PolluteMap, &city->ValueMap, &city->CrimeMap})
        ReadMap(in, *map);
    for (auto* map : {&city->PoliceMap, &city->FireMap, &city->PopMap, &city->ROGMap}) ReadMap(in, *map);
    ReadMap(in, city->BitsMap);
    ReadMap(in, city->BuildMap);
    in.Skip(sizeof(TileMap));
    for (auto* map : {&city->ZoneMap, &city->TerrainMap, &city->UnderMap, &city->TextMap}) ReadMap(in, *map);
    for (auto& row : city->AltMap) {
        for (std::uint16_t& value : row) value = in.U16Le();
    }
    in.Skip(16);
    lowHalves(kMiscTileCounts, 256);
    lowHalves(22, 2);
    words32({20, 21});
    // Three runs of 20 values are interleaved: the first goes to 31, 34 and so on to 88, the
    // second to 32 to 89, the third to 33 to 90.
    for (int const ratio : {31, 32, 33}) {
        for (int i = 0; i < 20; ++i) misc[ratio + 3 * i] = in.U32Le();
    }
    lowHalves(912, 1);
    for (int i = 0; i < 50; ++i) {
        for (std::uint8_t& value : city->LabelArray[i]) value = in.U8();
    }
    for (MicroRecordEntry& record : city->MicroRecord) {
        record.bytes[0] = in.U8();
        in.Skip(1);
        record.bytes[1] = in.U8();
        for (std::uint16_t& word : record.words) word = in.U16Le();
    }
    for (int const place : {26, 25, 24, 27}) misc[place] = in.U8();
    in.Skip(4);
    for (int const place : {1044, 1018, 1030, 1031}) lowHalves(place, 1);
    words32({1045, 1046, 1047});
    for (int const place : {1037, 1036, 1039, 1043}) lowHalves(place, 1);
    lowHalves(91, 11, 3);
    for (int i = 0; i < 11; ++i) {
        // Unlike lowHalves this keeps the sign: a low half of 0xFFFF becomes 0xFFFFFFFF, not
        // 65535. The places 93 to 123 lie between those filled just above.
        misc[93 + 3 * i] = static_cast<std::uint32_t>(static_cast<std::int16_t>(in.U32Le()));
    }
    for (std::int32_t& value : city->GraphMax) value = in.I32Le();
    for (auto& graph : city->GraphData) {
        for (std::int32_t& value : graph) value = in.I32Le();
    }
    // The reader is asked once for all reads above. After a failure the partly filled city is
    // given up, before its labels are touched.
    if (!in.Ok()) return nullptr;
    TidyLabels(*city);
    return city;
}

}  // namespace tarmavox
