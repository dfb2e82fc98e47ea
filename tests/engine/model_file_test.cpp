/*
 * Writes small model files in memory, reads them back by group name, by model id and by palette
 * name, and then shortens them or changes single bytes and expects the reader to refuse. A failed
 * read gives an empty result and leaves its reason in LastEngineError. The damaging tests poke at
 * fixed offsets, which hold as long as a box with eight vertices is the first model of the first
 * group.
 */
#include "game/engine/models/model_file.h"

#include <gtest/gtest.h>

#include "game/engine/engine_error.h"
#include "tests/engine/shapes.h"

namespace tarmavox {
namespace {

using namespace shapes;

// One face names a tile of a page and another a plain texture, so that both kinds of texture id
// have to survive the round trip.
Model TexturedBox() {
    Model box = Box(12, 10, 20, 30);
    box.faces[0] = Textured(box.faces[0], 18, PageTile(5, 63), 3, 2);
    box.faces[1] = Textured(box.faces[1], 13, 200);
    return box;
}

ModelFile TestFile() {
    ModelFile file;
    file.groups = {{"Props", {Box(11, 1, 1, 1), TexturedBox()}}, {"Empty", {}}};
    file.palettes = {{"Night", {}}, {"Day", {}}};
    // The mark sits high up in the second palette, so a reader that took the first one or stopped
    // early would be noticed.
    file.palettes[1].colours[767] = 42;
    return file;
}

// The read happens while the argument is evaluated, so LastEngineError still belongs to it here.
// No other engine call may come between the two.
template <typename Result>
void ExpectError(Result const& result, EngineError error, char const* what) {
    EXPECT_FALSE(result) << what;
    EXPECT_EQ(LastEngineError(), error) << what;
}

TEST(ModelFileTest, ModelsAndPalettesComeBackFromTheirFile) {
    Bytes const file = WriteModelFile(TestFile());
    EXPECT_EQ(ReadModelGroup(file, "PROPS"), TestFile().groups[0].models) << "letter case doesn't matter";
    EXPECT_EQ(ReadModelGroup(file, "Empty"), std::vector<Model>{});
    EXPECT_EQ(ReadModel(file, 12), TexturedBox());
    EXPECT_EQ(ReadModelPalette(file, "day")->at(767), 42);

    // "Prop" is the beginning of a stored name, which mustn't be enough for a match.
    ExpectError(ReadModelGroup(file, "Prop"), EngineError::NoSuchName, "group");
    ExpectError(ReadModel(file, 13), EngineError::NoSuchId, "id");
    ExpectError(ReadModelPalette(file, "Dawn"), EngineError::NoSuchName, "palette");
}

TEST(ModelFileTest, AShortenedFileIsRefused) {
    ModelFile models = TestFile();
    // Palettes are dropped because a cut that touched nothing else needn't keep this group from
    // being read. Lengths within the last 16 bytes aren't tried.
    models.palettes.clear();
    Bytes const file = WriteModelFile(models);
    for (std::size_t length = 0; length + 16 < file.size(); ++length) {
        EXPECT_FALSE(ReadModelGroup(std::span(file).first(length), "Props")) << length;
    }
}

// The first model begins behind the directory, its first face behind its eight vertices.
constexpr std::size_t kModel = 28;
// A vertex takes 12 bytes, so this is 28 + 136 + 96 = 260. Another number of vertices in the first
// box would move it.
constexpr std::size_t kFace = kModel + 136 + 12 * 8;

TEST(ModelFileTest, ARecordThatCantBeTrueIsRefused) {
    struct {
        std::size_t at;
        int value;
        char const* what;
    } const cases[] = {
        {kFace + 3, 'F', "a face with another tag"},
        {kFace + 18, 30, "a polygon type that doesn't exist"},
        {kFace + 9, 0xFF, "a negative number of corners"},
        {kFace + 21, 0, "vertex 0, though they count from 1"},
        {kFace + 21, 9, "a vertex beyond the last"},
        {kModel + 9, 0x80, "a negative number of vertices"},
        {kModel + 11, 0x80, "a negative number of faces"},
    };
    // The file is written afresh for each case, so exactly one byte is wrong when the reader
    // refuses it.
    for (auto const& c : cases) {
        Bytes file = WriteModelFile(TestFile());
        file[c.at] = static_cast<std::byte>(c.value);
        ExpectError(ReadModelGroup(file, "Props"), EngineError::BadRecord, c.what);
    }
}

TEST(ModelFileTest, AFileWithoutModelsSaysSo) {
    Bytes file = WriteModelFile(TestFile());
    file[12] = std::byte{'g'};
    ExpectError(ReadModelGroup(file, "Props"), EngineError::NoSection, "no such section");
    file = WriteModelFile(TestFile());
    // This changes where the section is said to begin: it now points at the first model, where no
    // section starts.
    file[16] = std::byte{kModel};
    ExpectError(ReadModelGroup(file, "Props"), EngineError::BadRecord, "no section where it should be");
}

// A model with one face and the drawing order that older tools wrote behind it.
Bytes WithFaceOrder(std::initializer_list<int> nodes, int nodeCount) {
    Model model = Box(1, 2, 2, 2);
    model.faces.resize(1);
    ModelFile models;
    models.groups = {{"A", {model}}};
    Bytes file = WriteModelFile(models);
    std::size_t const end = kFace + 21 + 10 * 4;
    ByteWriter order;
    order.Zeros(8);
    order.U16Le(nodeCount);
    for (int const face : nodes) {
        order.U16Le(face);
        if (face != 0xFFFF) order.Zeros(16);
    }
    // The tables behind the model keep their place, so the model is written again at the end of the file.
    Bytes moved(file.begin() + kModel, file.begin() + end);
    moved[12] |= std::byte{ObjectFlag::kHasFaceOrder};
    std::size_t const offsetField = end + 17;
    // This must be taken before anything is appended, as it is where the copy will begin. It is
    // stored in four bytes, the lowest first.
    auto const offset = file.size();
    for (int i = 0; i < 4; ++i) file[offsetField + i] = static_cast<std::byte>(offset >> 8 * i);
    file.insert(file.end(), moved.begin(), moved.end());
    file.insert(file.end(), order.Data().begin(), order.Data().end());
    return file;
}

TEST(ModelFileTest, TheOldDrawingOrderIsPassedOver) {
    // The nodes form a tree, each followed by its two branches, with 0xFFFF for an empty one. Here
    // face 0 has nothing on its first side and a second node on the other, whose branches are both
    // empty: two nodes in all, as announced.
    EXPECT_TRUE(ReadModelGroup(WithFaceOrder({0, 0xFFFF, 0, 0xFFFF, 0xFFFF}, 2), "A"));
    EXPECT_TRUE(ReadModelGroup(WithFaceOrder({0xFFFF}, 0), "A"));
    EXPECT_FALSE(ReadModelGroup(WithFaceOrder({1, 0xFFFF, 0xFFFF}, 1), "A")) << "there is no face 1";
    EXPECT_FALSE(ReadModelGroup(WithFaceOrder({0, 0, 0, 0, 0, 0}, 2), "A")) << "more nodes than announced";
    EXPECT_FALSE(ReadModelGroup(WithFaceOrder({0, 0xFFFF}, 1), "A")) << "a branch is missing";
}

}  // namespace
}  // namespace tarmavox
