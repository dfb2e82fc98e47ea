/*
 * Tests the reading of resource forks through ResFile and NResFile, on a small fork that Fork
 * builds in memory and a temporary folder holds. Objects that open the same fork share one map and
 * one reading position, and a fork that is cut short must not open at all.
 */
#include "game/formats/flat_file.h"

#include <gtest/gtest.h>

#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

// Two types: "PICT" with the resources 7 and 8, "snd " with -1.
std::string Fork() {
    ByteWriter out;
    // The data start at 16 and the map at 20, after 4 bytes of data. The map's length is 30 + 16 +
    // 36 = 82: its head, two types of 8 bytes and three references of 12.
    for (unsigned const word : {16u, 20u, 4u, 30u + 2 * 8 + 3 * 12, 0xCAFEF00Du}) out.U32Be(word);
    out.Zeros(28);
    // Counts are stored one lower than they are: 1 stands for two types, and 1 << 16 below for two
    // pictures.
    out.U16Be(1);
    for (unsigned const word : {"PICT"_tag, 1u << 16, "snd "_tag, 0u}) out.U32Be(word);
    for (unsigned const id : {7u, 8u, 0xFFFFu})
        for (unsigned const word : {id << 16 | 5, 0x20'01'02'03u, 0u}) out.U32Be(word);
    return {reinterpret_cast<char const*>(out.Data().data()), out.Size()};
}

TEST(FlatFileTest, ThoseThatOpenOneForkShareItsMapAndTheirPlace) {
    TemporaryFolder const folder;
    ResFile one;
    NResFile other;
    ASSERT_EQ(one.Open(folder.Make("fork", Fork())), FlatError::kNone);
    // The other spelling must lead to the same fork, while the same object may not open it twice.
    ASSERT_EQ(other.Open(folder / "FORK"), FlatError::kNone);
    EXPECT_EQ(one.Open(folder / "fork"), FlatError::kAlreadyOpen);
    EXPECT_EQ(one.Map(), other.Map());
    // Moves the shared position to the data. The other object reads on from there after this one
    // has closed, and the map outlives the closing too.
    one.Seek(16);
    one.Close();

    ASSERT_EQ(other.Map()->types.size(), 2u);
    EXPECT_EQ(other.Map()->types[0].references.size(), 2u);
    auto const& sound = other.Map()->types[1].references.at(0);
    EXPECT_EQ(std::tuple(sound.id, sound.attributes, sound.dataOffset), std::tuple(-1, 0x20, 0x010203u));
    std::uint32_t word = 0;
    EXPECT_EQ(other.ReadLong(word), FlatError::kNone);
    EXPECT_EQ(word, 0xCAFEF00D);
    // Three bytes are left, one too few for a long.
    other.Seek(Fork().size() - 3);
    EXPECT_EQ(other.ReadLong(word), FlatError::kShortRead);
    std::uint16_t half = 0;
    other.Seek(16);
    EXPECT_EQ(other.ReadShort(half), FlatError::kNone);
    EXPECT_EQ(half, 0xCAFE);
    EXPECT_EQ(one.ReadLong(word), FlatError::kNotOpen);
    EXPECT_EQ(one.Open(folder / "missing"), FlatError::kCannotOpen);
    EXPECT_EQ(one.GetError(), FlatError::kCannotOpen);
}

TEST(FlatFileTest, AResourceIsGivenBackAndTheOthersStay) {
    TemporaryFolder const folder;
    ResFile file;
    EXPECT_EQ(file.ReleaseResource(nullptr), FlatError::kNotOpen);
    ASSERT_EQ(file.Open(folder.Make("fork", Fork())), FlatError::kNone);
    auto& pictures = file.Map()->types[0].references;
    // Each gets a buffer of its own, since ReleaseResource finds the resource by the address of
    // its data.
    pictures[0].loaded = pictures[1].loaded = Bytes(10);
    EXPECT_EQ(file.ReleaseResource(pictures[1].loaded.data()), FlatError::kNone);
    EXPECT_EQ(pictures[0].loaded.size(), 10u);
    EXPECT_TRUE(pictures[1].loaded.empty());
}

TEST(FlatFileTest, AForkThatIsCutAnywhereStaysClosed) {
    TemporaryFolder const folder;
    // Each length from nothing to one byte less than the whole, so the cut falls once at every
    // place in the head, the data and the map.
    for (std::size_t length = 0; length < Fork().size(); ++length) {
        ResFile file;
        EXPECT_EQ(file.Open(folder.Make("fork", Fork().substr(0, length))), FlatError::kShortRead) << length;
        EXPECT_EQ(file.Close(), FlatError::kNotOpen);
    }
}

}  // namespace
}  // namespace tarmavox
