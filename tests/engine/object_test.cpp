/*
 * Follows objects from the model to the textured group: creating, finding, cloning and copying
 * them, lending out meshes, and giving faces their textures. Live objects are found by id through
 * a register that the whole program shares, so the tests depend on objects leaving it when their
 * pointer is destroyed. The textured tests build a library of small pictures and tiled pages in
 * memory, the group test a model file that it then damages.
 */
#include "game/engine/models/object.h"

#include <gtest/gtest.h>

#include "game/engine/engine_error.h"
#include "game/engine/models/mesh_cache.h"
#include "game/engine/models/object_group.h"
#include "game/engine/textures/texture_file.h"
#include "game/engine/view.h"
#include "tests/engine/shapes.h"

namespace tarmavox {
namespace {

using namespace shapes;

// Objects with the same id are searched in the order of their creation. One that carries kNotFound
// is passed over but keeps its place, so it comes first again as soon as it may be found.
TEST(ObjectTest, TheOldestObjectOfAnIdIsFound) {
    ObjectPtr first = CreateObject(Box(7, 2, 2, 2));
    ObjectPtr const second = CreateObject(Box(7, 2, 2, 2));
    EXPECT_EQ(FindObject(7), first.get());
    first->flags |= ObjectFlag::kNotFound;
    EXPECT_EQ(FindObject(7), second.get());
    SetObjectState(*first, ObjectState::Findable);
    EXPECT_EQ(FindObject(7), first.get());
    first.reset();
    EXPECT_EQ(FindObject(7), second.get()) << "a freed object isn't found any more";
    EXPECT_EQ(FindObject(8), nullptr);
}

TEST(ObjectTest, FacesKnowWhichWayTheyLie) {
    Model model = Box(1, 2, 2, 2);
    // The ninth vertex is the tip of a slanted face, whose normal runs along none of the axes.
    model.vertices.push_back(At(0, 9, 0));
    model.faces.push_back(Face({4, 8, 5}, 1));
    ObjectPtr const box = CreateObject(model);
    // So the front, which lies at negative z, has a normal towards positive z, and the roof's
    // points down and goes without kPlus.
    constexpr std::uint32_t kPlus = FaceFlag::kNormalPositive;
    // Normals point into the box.
    std::uint32_t const directions[] = {FaceFlag::kNormalZ | kPlus, FaceFlag::kNormalX, FaceFlag::kNormalZ,
                                        FaceFlag::kNormalX | kPlus, FaceFlag::kNormalY, FaceFlag::kOblique};
    // The mask keeps the bits for the direction, so that other flags of the face can't upset the
    // comparison.
    for (int i = 0; i < 6; ++i) EXPECT_EQ(box->faces[i].flags & 0x7C000000, directions[i]) << i;
}

TEST(ObjectTest, AClonesVerticesAreThoseOfItsModel) {
    ObjectPtr const model = CreateObject(Box(1, 2, 2, 2));
    // The clone uses the model's own vertices, so the model has to live longer. Here it does,
    // because it is declared first and destroyed last. Texture points belong to the clone itself.
    ObjectPtr const clone = CloneObject(*model), copy = CopyObject(*model);
    model->vertices[0] = At(50, 0, 0);
    EXPECT_EQ(clone->vertices[0], At(50, 0, 0));
    EXPECT_NE(copy->vertices[0], At(50, 0, 0));
    clone->faces[0].texturePoints[0] = {9_fx, 9_fx};
    EXPECT_NE(model->faces[0].texturePoints[0], clone->faces[0].texturePoints[0]);
}

TEST(ObjectTest, VerticesGivenWithTheOriginAreMovedBack) {
    Model model = Box(1, 2, 2, 2);
    model.flags = ObjectFlag::kRecentre;
    model.origin = At(10, 0, 0);
    ObjectPtr const object = CreateObject(model);
    // The vertex was given as (-1, 0, -1). Taking the origin of 10 away leaves x = -11, and the
    // origin itself is then cleared so that it isn't applied twice.
    EXPECT_EQ(object->vertices[0], At(-11, 0, -1));
    EXPECT_EQ(object->origin, Vector3{});
}

TEST(ObjectTest, AStripHangsDown) {
    ObjectPtr const rope = CreateLineStripObject(3, 120, 4_fx);
    // Three points make two pieces, each joining a point to the next one. With 4 between them the
    // third hangs at -8.
    ASSERT_EQ(rope->faces.size(), 2u);
    EXPECT_EQ(rope->vertices[2], At(0, -8, 0));
    EXPECT_EQ(rope->faces[1].vertices[1], 2);
    EXPECT_EQ(rope->faces[1].colour, 120);
}

TEST(MeshCacheTest, CopiesAreLentOutAgain) {
    ObjectPtr const model = CreateObject(Box(70, 2, 2, 2));
    VRObject* const meshes[] = {GetMesh(70), GetMesh(70), GetMesh(70)};
    EXPECT_NE(meshes[0], meshes[1]);
    EXPECT_NE(meshes[0]->vertices.data(), model->vertices.data()) << "the first may change its vertices";
    EXPECT_EQ(meshes[1]->vertices.data(), model->vertices.data());

    // A mesh goes back to the store of the id that is named, so under 71 it isn't available to
    // those who ask for 70.
    ReleaseMesh(71, meshes[1]);
    EXPECT_NE(GetMesh(70), meshes[1]) << "given back under another id";
    ReleaseMesh(70, meshes[2]);
    ReleaseMesh(70, meshes[1]);
    EXPECT_EQ(GetMesh(70), meshes[1]);
    EXPECT_EQ(GetMesh(70), meshes[2]);
    EXPECT_EQ(GetMesh(72), nullptr);
    // The store outlives the test and some of its meshes use the model's vertices, so it must be
    // emptied before the model goes.
    FreeAllMeshes();
}

class TexturedGroupTest : public testing::Test {
protected:
    // Textures 0 and 1 are small pictures, the others pages of 32 x 32 tiles.
    static std::unique_ptr<TextureLibrary> Library() {
        // The pictures are numbered 0 to 58. A page of 256 x 256 holds 8 x 8 tiles of 32, numbered
        // 0 to 63.
        std::vector<TextureFilePicture> pictures(59, {256, 256, 0, std::vector<std::uint8_t>(256 * 256)});
        pictures[0] = pictures[1] = {5, 3, 0, std::vector<std::uint8_t>(15)};
        auto library = LoadTextureLibrary(WriteTextureFile(pictures));
        for (int page = 2; page < 59; ++page) SplitTexturePage(*library, TileSize::Side32, page);
        return library;
    }
    static ObjectGroup Group(TextureId texture, int polygonType = 13) {
        Model box = Box(1, 2, 2, 2);
        for (ModelFace& face : box.faces) face = Textured(face, polygonType, texture);
        ObjectGroup group;
        group.push_back(CreateObject(box));
        return group;
    }
    std::unique_ptr<TextureLibrary> library_ = Library();
};

TEST_F(TexturedGroupTest, TexturesAreStretchedOverTheirFaces) {
    ObjectGroup const picture = Group(1), tile = Group(PageTile(3, 5));
    ASSERT_TRUE(AssignTexturesToGroup(const_cast<ObjectGroup&>(picture), *library_));
    ASSERT_TRUE(AssignTexturesToGroup(const_cast<ObjectGroup&>(tile), *library_));
    // The picture has 5 x 3 texels, so its far corner is at 4 and 2. A tile may go up to a
    // sixteenth before its end: 32 - 0.0625 = 31.9375.
    EXPECT_EQ(picture[0]->faces[0].texturePoints[2], (TexturePoint{4_fx, 2_fx})) << "the last texel";
    EXPECT_EQ(tile[0]->faces[0].texturePoints[2], (TexturePoint{31.9375_fx, 31.9375_fx}))
        << "not the first texel of the next tile";
    EXPECT_EQ(tile[0]->faces[0].texture->id, PageTile(3, 5));
}

TEST_F(TexturedGroupTest, AMissingTextureLeavesTheColour) {
    // Number 59 is just past the last picture and tile 64 just past the last tile. Both leave the
    // face without a texture but count as success, while from 60 on the whole group is refused.
    for (TextureId const id : {TextureId{59}, PageTile(59, 0), PageTile(3, 64)}) {
        ObjectGroup group = Group(id);
        EXPECT_TRUE(AssignTexturesToGroup(group, *library_));
        EXPECT_EQ(group[0]->faces[0].texture, nullptr);
    }
    for (TextureId const id : {TextureId{60}, PageTile(60, 0)}) {
        ObjectGroup group = Group(id);
        EXPECT_FALSE(AssignTexturesToGroup(group, *library_));
        EXPECT_EQ(LastEngineError(), EngineError::NoSuchTexture);
    }
}

TEST_F(TexturedGroupTest, WallsShowThePageForTheirSide) {
    ObjectGroup walls = Group(PageTile(2, 7), 18), others = Group(PageTile(40, 7));
    AssignTexturesToGroup(walls, *library_);
    AssignTexturesToGroup(others, *library_);
    // Faces of one box that were given the same tile end up on different pages, depending on their
    // side and polygon type. The tile number within the page stays the same.
    auto const shown = [](ObjectGroup const& group, int face) { return group[0]->faces[face].texture->id; };
    EXPECT_EQ(shown(walls, 0), PageTile(2, 7));
    EXPECT_EQ(shown(walls, 1), PageTile(34, 7));
    EXPECT_EQ(shown(walls, 2), PageTile(56, 7));
    EXPECT_EQ(shown(others, 2), PageTile(36, 7));

    Texture const* const repainted = GetTexture(*library_, PageTile(9, 9));
    // Stands for a texture that the game has set itself. Changing between the sets of pages
    // mustn't touch it.
    walls[0]->faces[4].texture = repainted;
    ShowTexturePages(*library_, TexturePages::Hardware);
    EXPECT_EQ(shown(walls, 0), PageTile(2, 7));
    EXPECT_EQ(shown(walls, 2), PageTile(56, 7));
    // The call before this one changed nothing that is checked, since without kLitTexture a face
    // keeps its page. With the flag the four sides share page 34, and the software pages bring the
    // one for each side back.
    for (VRFace& face : walls[0]->faces) face.flags |= FaceFlag::kLitTexture;
    ShowTexturePages(*library_, TexturePages::Hardware);
    for (int face = 0; face < 4; ++face) EXPECT_EQ(shown(walls, face), PageTile(34, 7));
    EXPECT_EQ(walls[0]->faces[4].texture, repainted) << "the game's own choice stays";
    ShowTexturePages(*library_, TexturePages::Software);
    EXPECT_EQ(shown(walls, 2), PageTile(56, 7));
}

TEST(ObjectGroupTest, ADamagedGroupLeavesNothingBehind) {
    ModelFile file;
    file.groups = {{"A", {Box(91, 1, 1, 1), Box(92, 1, 1, 1)}}};
    Bytes bytes = WriteModelFile(file);
    {
        ObjectGroup const group = LoadObjectGroup(bytes, "a");
        ASSERT_EQ(group.size(), 2u);
        EXPECT_EQ(FindObject(92), group[1].get());
    }
    std::string const tag = "FACE";
    auto const asByte = [](char c) { return static_cast<std::byte>(c); };
    Bytes needle;
    for (char const c : tag) needle.push_back(asByte(c));
    // The last tag belongs to the second model. The first has been read by the time the error
    // shows, so its object has to be freed again.
    auto const last = std::find_end(bytes.begin(), bytes.end(), needle.begin(), needle.end());
    *last = asByte('f');
    EXPECT_TRUE(LoadObjectGroup(bytes, "a").empty());
    EXPECT_EQ(FindObject(91), nullptr);
}

}  // namespace
}  // namespace tarmavox
