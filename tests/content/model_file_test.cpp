// The builder's files, read back by the engine that draws them.
#include "game/engine/models/model_file.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "content/models/catalogue.h"
#include "content/models/city.h"
#include "content/textures/library.h"
#include "game/engine/textures/texture_file.h"

namespace content {
namespace {

namespace FaceFlag = tarmavox::FaceFlag;

// Reads the three files once and keeps the models for all tests, which must not change them. A
// file that can't be read is left out silently here; the count in the next test is what shows the
// gap.
std::vector<tarmavox::Model> const& Models() {
    static auto const all = [] {
        std::vector<tarmavox::Model> models;
        for (int file = 1; file <= 3; ++file) {
            auto group = tarmavox::ReadModelGroup(MakeModelFile(file), "zor3d" + std::to_string(file));
            if (group) std::ranges::move(*group, std::back_inserter(models));
        }
        return models;
    }();
    return all;
}

// Together the checks prove that the numbers run from 0 to kModels - 1 without a gap: none occurs
// twice, there are kModels of them, and the highest is kModels - 1.
TEST(ModelsTest, EveryNumberHasOneModel) {
    std::set<std::uint32_t> ids;
    for (tarmavox::Model const& model : Models()) {
        EXPECT_TRUE(ids.insert(model.id).second) << model.id;
        EXPECT_FALSE(model.faces.empty()) << model.id;
    }
    EXPECT_EQ(ids.size(), kModels);
    EXPECT_EQ(*ids.rbegin(), kModels - 1);
}

// The drawers expect it of every polygon: one plane, and corners that turn only one way.
TEST(ModelsTest, PolygonsAreFlatAndConvex) {
    auto const at = [](tarmavox::Model const& model, tarmavox::ModelCorner const& corner) {
        auto const& vertex = model.vertices[corner.vertex];
        return Vec{vertex.x.ToDouble(), vertex.y.ToDouble(), vertex.z.ToDouble()};
    };
    for (tarmavox::Model const& model : Models()) {
        for (tarmavox::ModelFace const& face : model.faces) {
            std::size_t const count = face.corners.size();
            // Fewer than three corners span no plane, so there is nothing to check.
            if (count < 3) continue;
            Vec const first = at(model, face.corners[0]);
            // The edge to the last corner comes first in the product, so the normal points against
            // the direction in which the corners turn. For the square (0,0), (1,0), (1,1), (0,1)
            // it is (0, 0, -1).
            Vec const inward =
                Unit(Cross(at(model, face.corners[count - 1]) - first, at(model, face.corners[1]) - first));
            for (std::size_t corner = 0; corner < count; ++corner) {
                Vec const point = at(model, face.corners[corner]),
                          next = at(model, face.corners[(corner + 1) % count]);
                Vec const afterNext = at(model, face.corners[(corner + 2) % count]);
                // The distance from the plane through the first corner. The small allowance covers
                // the rounding of fixed-point vertices.
                ASSERT_LT(std::abs(Dot(point - first, inward)), .1) << "model " << model.id;
                // Each turn must point away from inward: in the square above, the product is -1 at
                // each corner. A dent turns the other way and gives a positive value. If the dent
                // is at the first corner, inward itself flips and the other corners fail instead.
                ASSERT_LT(Dot(Cross(next - point, afterNext - next), inward), .05) << "model " << model.id;
            }
        }
    }
}

TEST(ModelsTest, TexturesThatModelsNameExist) {
    // value() and at() throw when the library can't be read or a number is too high, which gtest
    // reports as a failure.
    auto const textures = tarmavox::ReadTextureFile(MakeTextureLibrary()).value();
    for (tarmavox::Model const& model : Models()) {
        for (tarmavox::ModelFace const& face : model.faces) {
            if (face.texture == tarmavox::kNoTexture) continue;
            // Page 0 means a texture of its own, found by its number. Any other page is itself the
            // texture to look up, and the number is then a tile on it.
            int const page = tarmavox::TexturePage(face.texture),
                      number = tarmavox::TextureNumber(face.texture);
            auto const& image = textures.at(static_cast<std::size_t>(page ? page : number));
            EXPECT_GT(image.width, 8u) << "model " << model.id << " shows texture " << number;
            if (page) {
                EXPECT_TRUE(image.width == 256 && number < 64) << model.id;
                // The range of u and v is checked just for whole textures, not for tiles on a
                // page.
                continue;
            }
            // A whole texture doesn't repeat.
            for (auto const& corner : face.corners) {
                double const u = corner.texture.u.ToDouble(), v = corner.texture.v.ToDouble();
                EXPECT_TRUE(u >= 0 && u <= 1 && v >= 0 && v <= 1) << model.id;
            }
        }
    }
}

// Whoever paints a car asks the body's first face for the texture to replace.
TEST(ModelsTest, CarsShowTheirPaintOnTheirFirstFace) {
    struct {
        std::uint32_t body;
        TextureNumber paint;
    } const cars[] = {{418, TextureNumber::SportPaint},
                      {419, TextureNumber::CompactPaint},
                      {420, TextureNumber::RacePaint},
                      {421, TextureNumber::SedanPaint},
                      {422, TextureNumber::VanPaint}};
    for (auto const& car : cars) {
        // Searches by id, because a model's place in the list depends on the order within the
        // files.
        auto const model = std::ranges::find(Models(), car.body, &tarmavox::Model::id);
        ASSERT_NE(model, Models().end());
        EXPECT_EQ(model->faces.front().texture, IdOf(car.paint)) << car.body;
    }
}

// The same tile hides the gates of four buildings, which must have one each.
TEST(ModelsTest, GatesThatStandOpenHaveTheirOwnTexture) {
    for (std::uint32_t const id : {7, 187, 189, 190}) {
        auto const model = std::ranges::find(Models(), id, &tarmavox::Model::id);
        EXPECT_EQ(std::ranges::count(model->faces, tarmavox::PageTile(2, 0), &tarmavox::ModelFace::texture),
                  1)
            << id;
    }
}

// Each call builds anew, so a random generator or another state that ran on from the first build
// would show up as a difference.
TEST(ModelsTest, TwoBuildsGiveTheSameBytes) {
    for (int file = 1; file <= 3; ++file) EXPECT_EQ(MakeModelFile(file), MakeModelFile(file)) << file;
    EXPECT_EQ(MakeSkyFile(Hour::Night), MakeSkyFile(Hour::Night));
}

}  // namespace
}  // namespace content
