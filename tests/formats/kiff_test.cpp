/*
 * Checks the bytes a KiffWriter produces and what KIFF gives back from them, for intact files as
 * well as cut or damaged ones. TwoChunks supplies a small file that the tests either read as it is
 * or first spoil at known offsets.
 */
#include "game/formats/kiff.h"

#include <gtest/gtest.h>

#include "tests/base/temporary_folder.h"

namespace tarmavox {
namespace {

std::span<const std::byte> AsBytes(std::string_view text) {
    return std::as_bytes(std::span(text));
}

// After the 28 bytes of header the chunks take 8 + 5 and 8 + 6 bytes, so the second begins at 41
// and the file ends at 55.
Bytes TwoChunks() {
    KiffWriter writer({"SCUT"_tag, "SCUT"_tag, 0x10000});
    writer.Add("ONE "_tag, AsBytes("first"));
    writer.Add("TWO "_tag, AsBytes("second"));
    return writer.Finish();
}

TEST(KiffTest, AFileIsLaidOutAsItAlwaysWas) {
    KiffWriter writer({"SCUT"_tag, "KEYS"_tag, 0x10000});
    writer.Add("ABCD"_tag, AsBytes("xy"));
    // Tags and numbers go lowest byte first, so SCUT appears as TUCS. 0x26 is the length of the
    // whole file, 38, and 0x0A counts the chunk's 8-byte head along with its two bytes of data.
    std::string_view const expected(
        "KIFF\2\0\0\0TUCSSYEK\0\0\1\0\x26\0\0\0\1\0\0\0"
        "DCBA\x0A\0\0\0xy",
        38);
    EXPECT_TRUE(std::ranges::equal(writer.Finish(), AsBytes(expected)));
}

TEST(KiffTest, ChunksAreFoundById) {
    auto const file = KIFF::FromBytes(TwoChunks());
    EXPECT_EQ(file->Header().type, "SCUT"_tag);
    EXPECT_TRUE(file->IsComplete());
    EXPECT_TRUE(std::ranges::equal(*file->Find("TWO "_tag), AsBytes("second")));
    EXPECT_FALSE(file->Find("TOW "_tag));
}

TEST(KiffTest, WhatStandsBeforeTheDamageIsKept) {
    struct {
        std::size_t length;
        std::uint32_t secondLength;
        std::size_t chunks;
    } const cases[] = {
        {55, 14, 2}, {54, 14, 1}, {42, 14, 1}, {28, 14, 0}, {55, 7, 1}, {55, 0, 1}, {55, 0xFFFFFFFF, 1},
    };
    for (auto const& c : cases) {
        ByteWriter damaged;
        damaged.Put(TwoChunks());
        // The second chunk's length stands at 45, behind its four-byte id. Its true value is 14; 7
        // and 0 are less than the head alone, and 0xFFFFFFFF runs past the end.
        damaged.PatchU32Le(45, c.secondLength);
        Bytes bytes = damaged.Release();
        bytes.resize(c.length);
        EXPECT_EQ(KIFF::FromBytes(bytes)->Chunks().size(), c.chunks) << c.length << ", " << c.secondLength;
    }
    // One byte less than a header gives no file at all, while 28 bytes gave a file without chunks.
    EXPECT_FALSE(KIFF::FromBytes(Bytes(27)));
    EXPECT_FALSE(KIFF::Open("/no/such/file"));
}

TEST(KiffTest, AChunkTooLongToStepOverIsTheLast) {
    KiffWriter writer({});
    // With its head this chunk takes 32768 bytes and is stepped over. The next takes 32769: it can
    // still be read itself, but nothing behind it is found.
    writer.Add(1, Bytes(32760));
    writer.Add(2, Bytes(32761));
    writer.Add(3, {});
    auto const file = KIFF::FromBytes(writer.Finish());
    EXPECT_EQ(file->Find(2)->size(), 32761u);
    EXPECT_FALSE(file->Find(3));
}

}  // namespace
}  // namespace tarmavox
