/*
 * Tests the run-length packing and the city files built on it. MakeForm and PackedMisc put files
 * together byte by byte, so that sections can be left out, reordered or damaged, while BusyCity
 * fills a whole city for the round trip through WriteCityImage and ReadCityImage. The damaged
 * inputs must be refused, not read in part.
 */
#include <gtest/gtest.h>

#include "game/formats/run_length.h"
#include "tests/world/test_city.h"

namespace tarmavox {
namespace {

Bytes AsBytes(std::initializer_list<int> values) {
    Bytes bytes;
    for (int const value : values) bytes.push_back(static_cast<std::byte>(value));
    return bytes;
}
Bytes Repeat(int value, std::size_t count) {
    return Bytes(count, static_cast<std::byte>(value));
}

struct SectionData {
    Tag tag;
    Bytes data;
};
Bytes MakeForm(std::vector<SectionData> const& sections) {
    ByteWriter out;
    out.Tag("FORM"_tag);
    // Holds the place of the length, which is known only at the end. It is patched in at offset 4
    // and leaves out the first 8 bytes, the tag and the length itself.
    out.U32Be(0);
    out.Tag("PVDH"_tag);
    for (auto const& section : sections) {
        out.Tag(section.tag);
        out.U32Be(static_cast<std::uint32_t>(section.data.size()));
        out.Put(section.data);
    }
    out.PatchU32Be(4, static_cast<std::uint32_t>(out.Size() - 8));
    return out.Release();
}
// The section is 4800 bytes before packing: the format number and 4796 zeros. The tests take 290
// as good and 291 as bad.
Bytes PackedMisc(std::uint32_t format) {
    ByteWriter out;
    out.U32Be(format);
    out.Zeros(4796);
    return PackRuns(out.Data());
}

// A city in which no two values are alike by accident.
std::unique_ptr<CityGrids> BusyCity() {
    auto city = FlatCity();
    int n = 0;
    for (int x = 0; x < kCitySide; ++x) {
        for (int y = 0; y < kCitySide; ++y, ++n) {
            // Three tiles in a row share a value (n of 3, 4 and 5 all give 7), so the packer meets
            // short runs here, while in BitsMap each tile differs from the next.
            city->BuildMap[x][y] = static_cast<std::uint8_t>(n / 3 * 7);
            city->BitsMap[x][y] = static_cast<std::uint8_t>(n * 31);
            city->AltMap[x][y] = static_cast<std::uint16_t>(n * 3);
        }
    }
    city->TrafficMap[1][2] = 12;
    city->ROGMap[31][31] = 9;
    city->MicroRecord[3] = {{1, 2}, {300, 400, 65535}};
    city->LabelArray[0] = {2, 'H', 'i'};
    city->GraphData[15][51] = -70000;
    city->MiscInfo[2] = 3;
    city->CityStr = "Port Busy";
    // These come last because they work from the fields set above.
    ComputeGraphMax(*city);
    RefreshMiscInfo(*city);
    return city;
}

TEST(RunLengthTest, PacksAndUnpacks) {
    // A small first byte announces that many plain bytes; a large one repeats the next byte, 0x81
    // twice and 0xFF 128 times. So 129 equal bytes need a full run and one plain byte.
    struct {
        Bytes plain, packed;
    } const cases[] = {
        {AsBytes({0x41, 0x42, 0x43, 0x43}), AsBytes({2, 0x41, 0x42, 0x81, 0x43})},
        {Repeat(7, 128), AsBytes({0xFF, 7})},
        {Repeat(7, 129), AsBytes({0xFF, 7, 1, 7})},
        {AsBytes({0, 1, 2}), AsBytes({2, 0, 1, 1, 2})},
        {{}, {}},
    };
    for (auto const& c : cases) {
        EXPECT_EQ(PackRuns(c.plain), c.packed);
        Bytes target(c.plain.size());
        EXPECT_TRUE(UnpackRuns(c.packed, target));
        EXPECT_EQ(target, c.plain);
    }
}

TEST(RunLengthTest, DamagedDataIsRefusedAndNeverLeavesTheTarget) {
    struct {
        char const* name;
        // In the third case 0x87 already fills the 8 bytes of the target, and the plain byte after
        // it finds no room.
        Bytes packed;
    } const cases[] = {
        {"a literal without its bytes", AsBytes({5, 1, 2})},
        {"a run without its byte", AsBytes({0x81})},
        {"more than fits", AsBytes({0x87, 1, 1, 1})},
        {"a literal longer than the room", AsBytes({9, 1, 2, 3, 4, 5, 6, 7, 8, 9})},
    };
    for (auto const& c : cases) {
        Bytes target(8);
        EXPECT_FALSE(UnpackRuns(c.packed, target)) << c.name;
    }
    // A run that is longer than the room is cut and accepted, unlike plain bytes: 128 sixes fill a
    // target of 4.
    Bytes target(4);
    EXPECT_TRUE(UnpackRuns(AsBytes({0xFF, 6}), target));
    EXPECT_EQ(target, Repeat(6, 4));
}

TEST(CityFileTest, AWrittenCityReadsBackWhole) {
    auto const city = BusyCity();
    Bytes const file = WriteCityImage(*city);
    EXPECT_TRUE(IsCityImage(file));
    // The name given here must not replace the one in the file.
    auto const again = ReadCityImage(file, "other");
    ASSERT_TRUE(again);
    EXPECT_TRUE(*again == *city);
    EXPECT_EQ(WriteCityImage(*again), file);
}

TEST(CityFileTest, SectionsMayBeMissingAndInAnyOrder) {
    Bytes buildings = Repeat(0, 16384);
    // The map is stored column by column, so x 5 and y 9 lie at 128 * 5 + 9 = 649.
    buildings[128 * 5 + 9] = std::byte{200};
    std::vector<SectionData> const sections{{"XBLD"_tag, PackRuns(buildings)},
                                            {"JUNK"_tag, Repeat(1, 50)},
                                            {"CNAM"_tag, Repeat(0, 32)},
                                            {"MISC"_tag, PackedMisc(290)}};
    auto const city = ReadCityImage(MakeForm(sections), "zezediza");
    ASSERT_TRUE(city);
    EXPECT_EQ(city->BuildMap[5][9], 200);
    // The stored name is all zeros, hence empty, and the given one takes its place.
    EXPECT_EQ(city->CityStr, "zezediza");
    EXPECT_EQ(city->LabelArray[7], CityLabel{});
    EXPECT_EQ(city->GraphMax[10], 150);
}

TEST(CityFileTest, NamesAndLabelsAreCutToTheirRoom) {
    // The first byte is a length: 255 is cut to the 31 that follow it. In the same way each label
    // of 25 bytes claims 200 and keeps 23, with a zero at its end.
    Bytes name = Repeat('n', 32);
    name[0] = std::byte{255};
    auto const city =
        ReadCityImage(MakeForm({{"CNAM"_tag, name}, {"XLAB"_tag, PackRuns(Repeat(200, 6400))}}), "");
    ASSERT_TRUE(city);
    EXPECT_EQ(city->CityStr, std::string(31, 'n'));
    EXPECT_EQ(city->LabelArray[255][0], 23);
    EXPECT_EQ(city->LabelArray[255][24], 0);
}

TEST(CityFileTest, DamagedFilesAreRefused) {
    Bytes const good = MakeForm({{"MISC"_tag, PackedMisc(290)}, {"ALTM"_tag, Repeat(1, 32768)}});
    ASSERT_TRUE(ReadCityImage(good, ""));
    // Offset 0 is the form's tag, 4 its length, 8 its type and 16 the length of the first section,
    // so each change below hits one field.
    auto const changed = [&](std::size_t at, int value) {
        Bytes bytes = good;
        bytes[at] = static_cast<std::byte>(value);
        return bytes;
    };
    // The last three cases are one byte over the room: 33 for 32, 32769 for 32768 and 16385 for
    // 16384.
    struct {
        char const* name;
        Bytes file;
    } const cases[] = {
        {"empty", {}},
        {"cut short", Bytes(good.begin(), good.end() - 1)},
        {"no form", changed(0, 'f')},
        {"another form type", changed(8, 'p')},
        {"a negative section length", changed(16, 0x80)},
        {"a form that ends inside a section", changed(7, 0)},
        {"another format number", MakeForm({{"MISC"_tag, PackedMisc(291)}})},
        {"too long a name", MakeForm({{"CNAM"_tag, Repeat('n', 33)}})},
        {"too long an altitude map", MakeForm({{"ALTM"_tag, Repeat(0, 32769)}})},
        {"a packed map that is too long", MakeForm({{"XBLD"_tag, PackRuns(Repeat(0, 16385))}})},
    };
    for (auto const& c : cases) EXPECT_FALSE(ReadCityImage(c.file, "")) << c.name;
    EXPECT_FALSE(IsCityImage(changed(16, 0x80)));
    EXPECT_FALSE(IsCityImage(Bytes(good.begin(), good.end() - 1)));
}

}  // namespace
}  // namespace tarmavox
