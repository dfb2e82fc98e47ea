#include "platform/files.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <cstdlib>
#include <fstream>

namespace platform {
namespace {

class FilesTest : public testing::Test {
protected:
    FilesTest() {
        std::string name = (std::filesystem::temp_directory_path() / "tarmavox-files-XXXXXX").string();
        folder = mkdtemp(name.data());
    }
    ~FilesTest() override { std::filesystem::remove_all(folder); }

    void Make(char const* name) {
        Path const file = folder / name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << name;
    }

    Path folder;
};

TEST_F(FilesTest, NamesAreFoundWithAnySeparatorAndLetterCaseButNeverOutsideTheirFolder) {
    Make("Radio/Stations/jazz/J2.wav");
    Make("Radio/Stations/jazz/j2.WAV");
    Make("..safe/x");
    struct {
        char const* name;
        char const* found;
    } const cases[] = {
        {"radio\\stations\\JAZZ\\J2.wav", "Radio/Stations/jazz/J2.wav"},
        {"radio/.\\stations//jazz/j2.wav", "Radio/Stations/jazz/J2.wav"},
        {"RADIO", "Radio"},
        {"..Safe\\X", "..safe/x"},
        {"radio\\none", nullptr},
        {"", nullptr},
        {"radio\\..\\..\\etc", nullptr},
        {"..", nullptr},
        {"/etc/passwd", nullptr},
        {"\\radio", nullptr},
        {"C:\\radio", nullptr},
    };
    for (auto const& c : cases)
        EXPECT_EQ(FindFile(folder, c.name), c.found ? std::optional(folder / c.found) : std::nullopt)
            << c.name;
}

TEST_F(FilesTest, WhatComesAndGoesIsNoticedAtOnce) {
    Make("cars/old.car");
    EXPECT_FALSE(FindFile(folder, "CARS\\NEW.car"));
    Make("cars/new.car");
    EXPECT_EQ(FindFile(folder, "CARS\\NEW.car"), folder / "cars/new.car");
    std::filesystem::remove(folder / "cars/new.car");
    EXPECT_FALSE(FindFile(folder, "CARS\\NEW.car"));
}

TEST_F(FilesTest, ANewFileGoesIntoTheFolderThatExistsAndReplacesItsOldSelf) {
    Make("Cars/Hero.car");
    EXPECT_EQ(PlaceForFile(folder, "cars\\new\\a.car"), folder / "Cars/new/a.car");
    EXPECT_EQ(PlaceForFile(folder, "cars\\..\\..\\a.car"), std::nullopt);
    std::byte const bytes[] = {std::byte{1}, std::byte{0}, std::byte{255}};
    ASSERT_TRUE(WriteFile(*PlaceForFile(folder, "cars\\HERO.car"), bytes));
    ASSERT_TRUE(WriteFile(*PlaceForFile(folder, "cars\\deep\\new.car"), {}));
    EXPECT_TRUE(std::ranges::equal(*ReadFile(folder / "Cars/Hero.car"), bytes));
    EXPECT_EQ(ReadFile(folder / "Cars/deep/new.car")->size(), 0u);
    EXPECT_EQ(ListFolder(folder / "Cars", "*.*").size(), 2u);
}

TEST_F(FilesTest, AFailedWriteLeavesNothingBehind) {
    Make("saved/inner");
    EXPECT_FALSE(WriteFile(folder / "saved", std::vector<std::byte>(10)));
    EXPECT_FALSE(WriteFile(folder / "saved/inner/below", {}));
    EXPECT_EQ(ListFolder(folder, "*").size(), 1u);
    EXPECT_FALSE(ReadFile(folder / "saved"));
    EXPECT_FALSE(ReadFile(folder / "none"));
}

TEST_F(FilesTest, AKillInTheMiddleOfASaveLeavesTheOldFile) {
    std::vector<std::byte> const old(500, std::byte{1}), next(5000, std::byte{2});
    ASSERT_TRUE(WriteFile(folder / "kim.tmv", old));
    auto const saveUntilKilled = [&] {
        std::signal(SIGXFSZ, [](int) { std::raise(SIGKILL); });
        rlimit const small = {1000, 1000};
        setrlimit(RLIMIT_FSIZE, &small);
        WriteFile(folder / "kim.tmv", next);
    };
    EXPECT_EXIT(saveUntilKilled(), testing::KilledBySignal(SIGKILL), "");
    EXPECT_EQ(ReadFile(folder / "kim.tmv"), old);
    EXPECT_EQ(ListFolder(folder, "*.tmv").size(), 1u);  // the half one is in no list of careers

    EXPECT_TRUE(WriteFile(folder / "kim.tmv", next));
    EXPECT_EQ(ReadFile(folder / "kim.tmv"), next);
}

TEST_F(FilesTest, OnAFullDiskTheOldFileStays) {
    std::vector<std::byte> const old(500, std::byte{1});
    ASSERT_TRUE(WriteFile(folder / "career", old));
    // A limit to the length of files makes writing fail half-way, as a full disk does.
    auto* const signals = std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    rlimit const small = {1000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    bool const written = WriteFile(folder / "career", std::vector<std::byte>(5000));
    setrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, signals);
    EXPECT_FALSE(written);
    EXPECT_EQ(ReadFile(folder / "career"), old);
    EXPECT_EQ(ListFolder(folder, "*").size(), 1u);
}

TEST_F(FilesTest, FoldersListWhatMatchesInOrder) {
    for (char const* name : {"movie01.smk", "Movie02.SMK", "movie3.smk", "b", "A.smk/x"}) Make(name);
    struct {
        char const* pattern;
        std::vector<std::string> names;
    } const cases[] = {
        {"*.*", {"A.smk", "b", "movie01.smk", "Movie02.SMK", "movie3.smk"}},
        {"*.smk", {"A.smk", "movie01.smk", "Movie02.SMK", "movie3.smk"}},
        {"movie??.smk", {"movie01.smk", "Movie02.SMK"}},
        {"*.pvx", {}},
    };
    for (auto const& c : cases) {
        std::vector<std::string> names;
        for (FolderEntry const& entry : ListFolder(folder, c.pattern)) names.push_back(entry.name);
        EXPECT_EQ(names, c.names) << c.pattern;
    }
    EXPECT_TRUE(ListFolder(folder, "a.*").front().isFolder);
    EXPECT_TRUE(ListFolder(folder / "none", "*").empty());
}

TEST(FileNameTest, OnlyPlainNamesArePlain) {
    for (char const* name : {"town.pvx", "..a", "J\xFCrg 1:2"}) EXPECT_TRUE(IsPlainFileName(name)) << name;
    for (char const* name : {"", ".", "..", "a/b", "a\\b", "C:x", ". ."})
        EXPECT_FALSE(IsPlainFileName(name)) << name;
    EXPECT_FALSE(IsPlainFileName(std::string_view("a\0b", 3)));
}

}  // namespace
}  // namespace platform
