/*
 * Writes the body of a network city field by field and checks where ReadNetworkCityBody puts the
 * values. The fields under test hold numbers that tell their place and the rest is zero, so a map
 * read from a wrong offset shows another map's number. A body one byte short or with a huge first
 * count must be refused.
 */
#include <gtest/gtest.h>

#include "game/world/network_city_file.h"
#include "tests/world/test_city.h"

namespace tarmavox {
namespace {

Bytes Repeat(int value, std::size_t count) {
    return Bytes(count, static_cast<std::byte>(value));
}

// The body of a network-edition file in which the maps say where they lie.
Bytes NetworkBody(std::uint32_t firstCount = 1) {
    ByteWriter out;
    out.U32Le(firstCount);
    out.Zeros(5794);
    out.Zeros(1818);
    out.U32Le(2);  // neighbours
    out.Zeros(2 * 32 + 2 * 2);
    // Three fields with one number for each of the two neighbours. The second neighbour owns 12,
    // 22 and 32, which MiscInfo holds in the order 22, 12, 32.
    for (int const value : {11, 12, 21, 22, 31, 32}) out.U32Le(value);
    out.U32Le(0);
    out.Text("Net City", 32);
    out.Zeros(4 + 16 + 34 + 12 + 200 + 4 + 10);
    out.Zeros(4 * 4096 + 4 * 1024);
    for (int map = 1; map <= 7; ++map) out.Put(Repeat(map, 16384));
    // Each tile holds its own index, x * 128 + y, so 2,3 holds 259.
    for (int i = 0; i < 128 * 128; ++i) out.U16Le(i);
    out.Zeros(16 + 1024 + 8 + 8 + 240 + 4 + 1250 + 1350 + 4 + 48 + 44 + 44);
    // The first 16 numbers are the graphs' maxima, so the first graph's data begins with 16.
    for (int i = 0; i < 16 + 16 * 52; ++i) out.U32Le(i);
    return out.Release();
}

TEST(NetworkCityTest, TheMapsFindTheirPlaces) {
    auto const city = ReadNetworkCityBody(NetworkBody());
    ASSERT_TRUE(city);
    EXPECT_EQ(city->CityStr, "Net City");
    EXPECT_EQ(city->BitsMap[0][0], 1);
    EXPECT_EQ(city->BuildMap[127][127], 2);
    EXPECT_EQ(city->ZoneMap[5][5], 4);
    EXPECT_EQ(city->TerrainMap[0][1], 5);
    EXPECT_EQ(city->TextMap[0][1], 7);
    EXPECT_EQ(city->AltMap[2][3], 259);
    EXPECT_EQ(city->GraphMax[1], 1);
    EXPECT_EQ(city->GraphData[0][0], 16);
    // The second neighbour's population, value and fame.
    EXPECT_EQ(city->MiscInfo[443], 22u);
    EXPECT_EQ(city->MiscInfo[444], 12u);
    EXPECT_EQ(city->MiscInfo[445], 32u);
}

TEST(NetworkCityTest, ABodyThatEndsEarlyIsRefused) {
    Bytes body = NetworkBody();
    body.pop_back();
    EXPECT_FALSE(ReadNetworkCityBody(body));
    EXPECT_FALSE(ReadNetworkCityBody(NetworkBody(0xFFFFFFFF)));
}

}  // namespace
}  // namespace tarmavox
