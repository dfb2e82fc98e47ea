/*
 * Checks how a city gets from a file into the running world, and how course, network and damaged
 * files are handled. The fixture makes a private data folder, points the data roots at it and
 * installs a host that remembers the current file name and a log. Tests write images there, set
 * host_.file and call LoadCityWorld, or call the file functions directly. City and host are
 * global, so the quiet host is put back at the end.
 */
#include "game/world/city_world.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "game/base/directories.h"
#include "game/formats/lzari.h"
#include "game/world/cells.h"
#include "game/world/city_import.h"
#include "game/world/course/course_files.h"
#include "game/world/land/terrain.h"
#include "game/world/network_city_file.h"
#include "platform/files.h"
#include "tests/stand_ins/quiet_world.h"
#include "tests/world/test_city.h"
#include "tests/world/test_models.h"

namespace tarmavox {
namespace {

struct FakeHost : QuietCityHost {
    std::filesystem::path file;
    std::vector<std::string> log;

    std::filesystem::path GetCityFileName() const override { return file; }
    void SetCityFileName(std::filesystem::path const& name) override { file = name; }
    void LogCity(Travel travel, std::string_view city, std::string_view name) override {
        log.push_back(std::string(travel == Travel::kEnters ? "enters " : "leaves ") + std::string(city) +
                      ", " + std::string(name));
    }
    // Accepts whatever file it is given, so a change of city started by the game always goes
    // through.
    bool EnterCityFile(std::filesystem::path const& name) override {
        file = name;
        return true;
    }
};

class CityWorldTest : public testing::Test {
protected:
    // The process id in the name keeps test processes that run at the same time out of each
    // other's folder.
    CityWorldTest() : folder_(std::filesystem::temp_directory_path() / ("world" + std::to_string(getpid()))) {
        std::filesystem::create_directories(folder_ / "cities");
        SetDataRoots(folder_, folder_);
        SetCityHost(&host_);
        auto city = SampleCity();
        city->CityStr = "Sample";
        image_ = WriteCityImage(*city);
    }
    ~CityWorldTest() override {
        // host_ dies with the fixture, so the global pointer must leave it first.
        SetCityHost(&quietCityHost);
        std::filesystem::remove_all(folder_);
    }
    std::filesystem::path Write(std::string const& name, Bytes const& bytes) {
        auto const file = folder_ / "cities" / name;
        EXPECT_TRUE(platform::WriteFile(file, bytes));
        return file;
    }

    TestModels models_;
    FakeHost host_;
    std::filesystem::path folder_;
    Bytes image_;
};

TEST_F(CityWorldTest, ACityIsEnteredAndLeft) {
    host_.file = Write("Sample.pvx", image_);
    EXPECT_TRUE(LoadCityWorld());
    // Loading writes the first line of the log and this call the second.
    LogCurrentCity();
    EXPECT_EQ(host_.log,
              (std::vector<std::string>{"enters Sample, Sample.pvx", "leaves Sample, Sample.pvx"}));
    // A 4 wide cell shows that loading also built the grid, not just the map.
    EXPECT_EQ(CellAt({11, 11}).size, 4);
}

TEST_F(CityWorldTest, ADamagedCityGivesWayToTheGamesOwn) {
    host_.file = Write("Sample.pvx", image_);
    ASSERT_TRUE(LoadCityWorld());
    Bytes damaged = image_;
    // Half an image cannot be loaded. With no other city in the folder the load fails, and the
    // city and cells loaded before must stay as they were.
    damaged.resize(damaged.size() / 2);
    host_.file = Write("Damaged.pvx", damaged);
    EXPECT_FALSE(LoadCityWorld());
    EXPECT_EQ(City().CityStr, "Sample");
    EXPECT_EQ(CellAt({11, 11}).size, 4);

    // Once this file exists the same call succeeds: the host is moved to it and the city carries
    // its name.
    Write("zezediza.pvx", WriteCityImage(*FlatCity()));
    EXPECT_TRUE(LoadCityWorld());
    EXPECT_EQ(host_.file.filename(), "zezediza.pvx");
    EXPECT_EQ(City().CityStr, "zezediza");
}

TEST_F(CityWorldTest, ACourseFileKeepsTheCityAsItWas) {
    host_.file = Write("Sample.pvx", image_);
    ASSERT_TRUE(LoadCityWorld());
    // Changes the working map only. The course has to store the imported one, which is what the
    // file is compared with below.
    City().BuildMap[20][20] = 0;  // demolished while playing
    auto const course = folder_ / "mine.tvc";
    ASSERT_TRUE(WriteCourseFile(course));
    EXPECT_TRUE(IsCourseFile(course));
    EXPECT_FALSE(IsNetworkCityFile(course));
    auto const again = LoadCity(course);
    ASSERT_TRUE(again);
    EXPECT_TRUE(*again == ImportedCity());
    // The path is a folder, so it cannot be written as a file.
    EXPECT_FALSE(WriteCourseFile(folder_ / "cities"));

    Bytes bytes = *platform::ReadFile(course);
    // A course that lost its last 100 bytes must be refused, not loaded in part.
    bytes.resize(bytes.size() - 100);
    EXPECT_FALSE(LoadCity(Write("cut.tvc", bytes)));
}

TEST_F(CityWorldTest, TheCityOfAnotherPlayerIsKnownByItsContent) {
    auto const file = Write("Sample.pvx", image_);
    auto signature = *ComputeFileSignature(file);
    EXPECT_EQ(FindCityFile("Sample.pvx", signature), file);
    // The extension may be missing, but letter case counts, and a signature that differs in one
    // place rules the file out.
    EXPECT_EQ(FindCityFile("Sample", signature), file);
    EXPECT_FALSE(FindCityFile("sample.pvx", signature));
    ++signature[3];
    EXPECT_FALSE(FindCityFile("Sample.pvx", signature));

    ByteWriter small;
    for (int const word : {7, 1000}) small.U32Le(word);
    // Ten bytes make two whole 32-bit words and a rest of two bytes. The expected signature begins
    // with 2, as many as there are whole words, and the 99 leaves no trace in it.
    small.U16Le(99);
    EXPECT_EQ(ComputeFileSignature(Write("small", small.Data())), (FileSignature{2, 2000, 0, 0, 0, 0}));
    EXPECT_EQ(ComputeFileSignature(folder_ / "missing"), std::nullopt);
}

TEST_F(CityWorldTest, NetworkCitiesAreUnpacked) {
    ByteWriter file;
    file.Tag(kNetworkCityMark);
    file.Zeros(40);
    // The mark alone makes this a network city file. Its content unpacks to 1000 zero bytes, which
    // are no city, so loading still fails.
    file.Put(LzariCompress(Bytes(1000)));
    auto const name = Write("short.pvn", file.Data());
    EXPECT_TRUE(IsNetworkCityFile(name));
    EXPECT_FALSE(LoadCity(name));
}

TEST_F(CityWorldTest, AHugeFileIsRefusedUnread) {
    host_.file = Write("Huge.pvx", image_);
    std::filesystem::resize_file(host_.file, std::uintmax_t{1} << 40);  // a hole: it takes no room
    // The size is now 2 to the power of 40 bytes, one tebibyte. Each of the three functions has to
    // refuse it before reading it into memory.
    EXPECT_FALSE(LoadCityWorld());
    EXPECT_FALSE(ValidateCityFile(host_.file));
    EXPECT_FALSE(ComputeFileSignature(host_.file));
}

}  // namespace
}  // namespace tarmavox
